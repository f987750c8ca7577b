#include "objects/image/ColourFilters.h"

#include "objects/image/PictureRandom.h"
#include "objects/image/PixelAdjustments.h"
#include "objects/image/PixelLoops.h"
#include "platform/ColourMath.h"
#include "platform/Geometry.h"

void Invert(QImage& image) {
  ChangePixels(image, [](QRgb pixel, int, int) { return pixel ^ 0xFFFFFF; });
}

void Sepia(QImage& image, int level) {
  const int warmth = std::clamp(level, 0, 100);
  ChangePixels(image, [=](QRgb pixel, int, int) {
    const int light = (76 * qRed(pixel) + 150 * qGreen(pixel) + 29 * qBlue(pixel)) / 256;
    return WithColour(pixel, std::min(255, light + 2 * warmth), std::min(255, light + warmth), light);
  });
}

void Colorize(QImage& image, ColorRef color) {
  const int intensity = static_cast<int>(RgbToHsi(color) >> 16 & 0xFF) * 256 / 255;
  const auto tint = [intensity](int value, int target) {
    return (value + (intensity * (target - value) * 256 >> 16)) & 0xFF;
  };
  ChangePixels(image, [&](QRgb pixel, int, int) {
    return WithColour(pixel, tint(qRed(pixel), RedOf(color)), tint(qGreen(pixel), GreenOf(color)),
                      tint(qBlue(pixel), BlueOf(color)));
  });
}

void Posterize(QImage& image, int levels) {
  const int step = 256 / std::clamp(levels, 2, 16);
  ChangePixels(image, [=](QRgb pixel, int, int) {
    return WithColour(pixel, qRed(pixel) / step * step, qGreen(pixel) / step * step,
                      qBlue(pixel) / step * step);
  });
}

void Solarize(QImage& image, int level) {
  const int limit = std::clamp(level, 0, 255);
  const auto change = [limit](int value) {
    if (value == 0 || value > limit) return 0;
    return std::min(255, (limit - value) * 256 / value * 255 / 256);
  };
  ChangePixels(image, [&](QRgb pixel, int, int) {
    return WithColour(pixel, change(qRed(pixel)), change(qGreen(pixel)), change(qBlue(pixel)));
  });
}

void Threshold(QImage& image, int level) {
  ConvertToGrayScale(image);
  ChangePixels(image, [=](QRgb pixel, int, int) {
    const int value = qRed(pixel) > level ? 255 : 0;
    return WithColour(pixel, value, value, value);
  });
}

void Dither(QImage& image, float unit) {
  const GrainMap grains(unit);
  constexpr int kOrder[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};
  ConvertToGrayScale(image);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const int value = kOrder[grains.Of(y) % 4][grains.Of(x) % 4] < qRed(pixel) * 16 / 255 ? 255 : 0;
    return WithColour(pixel, value, value, value);
  });
}

void AddNoise(QImage& image, unsigned seed, float unit) {
  const GrainMap grains(unit);
  uchar* const bits = image.bits();
  const qsizetype line = image.bytesPerLine();
  ParallelFor(image.height(), RowGrain(image.width()), [&](int begin, int end) {
    for (int y = begin; y < end; ++y) {
      PictureRandom random(seed, grains.Of(y));
      std::array<int, 3> change{};
      auto* row = reinterpret_cast<QRgb*>(bits + y * line);
      for (int x = 0; x < image.width(); ++x) {
        if (grains.BeginsAt(x))
          for (int& channel : change) channel = Truncate((random.NextShare() - 0.5) * 50);
        row[x] = WithColour(row[x], ToByte(qRed(row[x]) + change[0]), ToByte(qGreen(row[x]) + change[1]),
                            ToByte(qBlue(row[x]) + change[2]));
      }
    }
  });
}

void DecreaseColors(QImage& image, float unit) {
  constexpr int kSteps = 3;
  // Ahead, and below from left to right: sixteenths.
  constexpr int kAhead = 7, kBelow[] = {2, 4, 1};
  const QSize full = image.size();
  const QSize grains(std::max(1, Truncate(full.width() / std::max(1.0f, unit))),
                     std::max(1, Truncate(full.height() / std::max(1.0f, unit))));
  QImage dots = grains == full ? image
                               : image.scaled(grains, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                                     .convertToFormat(QImage::Format_ARGB32);
  const int width = dots.width();
  using Rest = std::array<int, 3>;
  std::vector<Rest> here(static_cast<size_t>(width) + 2), below(here.size());
  for (int y = 0; y < dots.height(); ++y) {
    auto* row = reinterpret_cast<QRgb*>(dots.scanLine(y));
    std::swap(here, below);
    std::ranges::fill(below, Rest{});
    for (int x = 0; x < width; ++x) {
      const Rest wanted{qRed(row[x]), qGreen(row[x]), qBlue(row[x])};
      Rest step;
      for (size_t channel = 0; channel < 3; ++channel) {
        const int value = ToByte(wanted[channel] + here[x + 1][channel] / 16);
        step[channel] = (value * kSteps + 127) / 255 * 255 / kSteps;
        const int error = value - step[channel];
        here[x + 2][channel] += kAhead * error;
        for (int i = 0; i < 3; ++i) below[x + i][channel] += kBelow[i] * error;
      }
      row[x] = WithColour(row[x], step[0], step[1], step[2]);
    }
  }
  if (grains == full) {
    image = dots;
    return;
  }
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const QRgb dot = dots.pixel(x * width / full.width(), y * dots.height() / full.height());
    return WithColour(pixel, qRed(dot), qGreen(dot), qBlue(dot));
  });
}

namespace {

// Noise in a box that goes on from its far sides at its near ones.
class NoiseField {
public:
  explicit NoiseField(unsigned seed) : m_values(static_cast<size_t>(kRows) * kColumns * kLayers) {
    PictureRandom random(seed);
    for (float& value : m_values) value = static_cast<float>(random.Next()) / 32768;
  }

  // Between the eight nearest values.
  float Smooth(float column, float row, float layer) const {
    const Place x(column, kColumns), y(row, kRows), z(layer, kLayers);
    float sum = 0;
    for (int i = 0; i < 2; ++i)
      for (int k = 0; k < 2; ++k) {
        const float* line = &m_values[(static_cast<size_t>(y.at[i]) * kColumns + x.at[k]) * kLayers];
        sum += y.share[i] * x.share[k] * (z.share[0] * line[z.at[0]] + z.share[1] * line[z.at[1]]);
      }
    return sum;
  }

private:
  static constexpr int kRows = 192, kColumns = 192, kLayers = 64;

  struct Place {
    int at[2];
    float share[2];

    Place(float value, int count) {
      const int whole = static_cast<int>(value);
      at[0] = whole % count;
      at[1] = (at[0] + count - 1) % count;
      share[0] = value - static_cast<float>(whole);
      share[1] = 1 - share[0];
    }
  };

  std::vector<float> m_values;
};

}  // namespace

void Smoke(QImage& image, unsigned seed, float unit, float strength) {
  const NoiseField field(seed);
  const int drift = static_cast<int>(seed % 10'000);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const float column = static_cast<float>(x) / unit + static_cast<float>(drift),
                row = static_cast<float>(y) / unit + static_cast<float>(drift / 10),
                layer = static_cast<float>(drift);
    float turbulence = 0;
    for (float size = 128; size >= 1; size /= 2)
      turbulence += size * field.Smooth(column / size, row / size, layer / size);
    const int thick = static_cast<int>(turbulence * 256);
    const int share = static_cast<int>(static_cast<float>(thick / 255) * strength);
    const auto mix = [&](int value) { return ToByte(((256 - share) * value + (share * thick >> 8)) >> 8); };
    return WithColour(pixel, mix(qRed(pixel)), mix(qGreen(pixel)), mix(qBlue(pixel)));
  });
}
