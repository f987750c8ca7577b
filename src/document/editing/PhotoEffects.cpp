#include "document/editing/PhotoEffects.h"

namespace {

using K = PixelEditKind;

template <K kind, int... values>
void Apply(CImageObject& image) {
  image.EditPixels({kind, {static_cast<float>(values)...}});
}

template <const std::array<int, 11>& kernel>
void Filter(CImageObject& image) {
  image.EditPixels({K::Kernel, std::vector<float>(kernel.begin(), kernel.end())});
}

void MakeRedder(CImageObject& image) { image.SetChannelGamma(2.295f, 0.994499f, 0.994499f); }

constexpr PhotoEffect kEffects[] = {
    {"Original", [](CImageObject&) {}},
    {"Sharpen", Filter<kSharpen>},
    {"More Contrast", Apply<K::Brightness, 0, 20>},
    {"More Saturate", Apply<K::Saturation, 25>},
    {"Jitter", Apply<K::Jitter, 5, 1>},
    {"Oil Paint", Apply<K::OilPaint, 10>},
    {"More Red", MakeRedder},
    {"Erode", Apply<K::Erode, 3>},
    {"Dilate", Apply<K::Dilate, 3>},
    {"Invert", Apply<K::Invert>},
    {"Decrease color", Apply<K::DecreaseColors>},
    {"Gray Scale", Apply<K::Grey>},
    {"Dither", Apply<K::Dither>},
    {"Edge", Filter<kEdges>},
    {"Emboss", Filter<kRelief>},
};

}  // namespace

std::span<const PhotoEffect> PhotoEffects() { return kEffects; }
