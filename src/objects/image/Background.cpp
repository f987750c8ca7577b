#include "objects/image/Background.h"

#include <numeric>
#include <optional>
#include <ranges>
#include <vector>

#include "objects/image/PixelLoops.h"
#include "platform/Blur.h"
#include "platform/ColourMath.h"
#include "platform/Geometry.h"

namespace {

class Background {
public:
  // Null where the picture is too small to have one.
  static std::optional<Background> Of(const QImage& image, float unit) {
    const int corner = Truncate(4 * unit);
    if (image.width() <= corner || image.height() <= corner) return {};
    return Background(image, corner, unit);
  }

  QRgb Colour() const { return m_colour; }
  bool IsAt(int x, int y) const {
    const QRgb colour = reinterpret_cast<const QRgb*>(m_bits + y * m_even.bytesPerLine())[x];
    const auto isBetween = [](int value, int low, int high) { return low <= value && value <= high; };
    return isBetween(qRed(colour), qRed(m_dark), qRed(m_light)) &&
           isBetween(qGreen(colour), qGreen(m_dark), qGreen(m_light)) &&
           isBetween(qBlue(colour), qBlue(m_dark), qBlue(m_light));
  }

private:
  Background(const QImage& image, int corner, float unit) : m_even(image) {
    constexpr int kTolerance = 30;
    AverageBlurBitmap(m_even, std::round(unit));
    m_bits = m_even.constBits();
    m_colour = m_even.pixel(corner, corner) & 0xFFFFFF;
    const Hsl24 colour = RgbToHsl(m_colour);
    const auto shaded = [colour](int amount) {
      return HslToRgb((colour & 0xFFFF00) |
                      static_cast<Hsl24>(ToByte(static_cast<int>(colour & 0xFF) + amount)));
    };
    m_dark = shaded(-kTolerance);
    m_light = shaded(kTolerance);
  }

  QImage m_even;
  const uchar* m_bits;
  QRgb m_colour, m_dark, m_light;
};

// Pixels by their place in the picture, row by row.
using Places = std::vector<size_t>;

// What is known of each pixel; rings of pixels lie round what stays, the outermost has this depth.
enum Depth : std::uint8_t { kInside = 0, kCleared = 1, kOutermost = 2, kSoft = 255 };

struct DepthMap {
  size_t width;
  std::vector<std::uint8_t> depths;

  template <class Visit>
  void ForEachBeside(size_t at, Visit visit) const {
    const size_t x = at % width;
    if (x > 0) visit(at - 1);
    if (x + 1 < width) visit(at + 1);
    if (at >= width) visit(at - width);
    if (at + width < depths.size()) visit(at + width);
  }
};

// From the picture's edge inwards. Answers the outermost ring of the rest.
template <class Test>
Places ClearFromEdge(DepthMap& map, Test isBackground) {
  Places front, rest;
  const auto start = [&](size_t at) {
    if (map.depths[at] != kInside || !isBackground(at)) return;
    map.depths[at] = kCleared;
    front.push_back(at);
  };
  const size_t count = map.depths.size();
  for (size_t x = 0; x < map.width; ++x) {
    start(x);
    start(count - 1 - x);
  }
  for (size_t row = 0; row < count; row += map.width) {
    start(row);
    start(row + map.width - 1);
  }
  while (!front.empty()) {
    Places next;
    for (const size_t at : front)
      map.ForEachBeside(at, [&](size_t beside) {
        if (map.depths[beside] != kInside) return;
        const bool isCleared = isBackground(beside);
        map.depths[beside] = isCleared ? kCleared : kOutermost;
        (isCleared ? next : rest).push_back(beside);
      });
    front = std::move(next);
  }
  return rest;
}

std::vector<Places> FindRings(DepthMap& map, Places outermost, int count) {
  std::vector<Places> rings{std::move(outermost)};
  while (static_cast<int>(rings.size()) < count) {
    Places next;
    for (const size_t at : rings.back())
      map.ForEachBeside(at, [&](size_t beside) {
        if (map.depths[beside] != kInside) return;
        map.depths[beside] = static_cast<std::uint8_t>(kOutermost + rings.size());
        next.push_back(beside);
      });
    rings.push_back(std::move(next));
  }
  return rings;
}

// The rings take the colours that lie further inside.
void SpreadOutwards(QRgb* pixels, const DepthMap& map, const std::vector<Places>& rings) {
  for (const Places& ring : rings | std::views::reverse)
    for (const size_t at : ring) {
      int red = 0, green = 0, blue = 0, count = 0;
      map.ForEachBeside(at, [&](size_t beside) {
        if (map.depths[beside] != kInside && map.depths[beside] <= map.depths[at]) return;
        red += qRed(pixels[beside]);
        green += qGreen(pixels[beside]);
        blue += qBlue(pixels[beside]);
        ++count;
      });
      if (count > 0) pixels[at] = WithColour(pixels[at], red / count, green / count, blue / count);
    }
}

// How much of a pixel belongs to what lies inside, where the background shows, too.
int ShareOf(QRgb inside, QRgb background, QRgb pixel) {
  // Of colours as near as this it can't be told.
  constexpr int kNear = 40;
  // What is left of the background's grain counts for nothing.
  constexpr double kGrain = 0.12;
  const auto way = [&](QRgb to) {
    return std::array{qRed(to) - qRed(background), qGreen(to) - qGreen(background),
                      qBlue(to) - qBlue(background)};
  };
  const std::array whole = way(inside), part = way(pixel);
  const int length = std::inner_product(whole.begin(), whole.end(), whole.begin(), 0);
  if (length < kNear * kNear) return 255;
  const double share = double(std::inner_product(whole.begin(), whole.end(), part.begin(), 0)) / length;
  return ToByte(qRound(255 * (share - kGrain) / (1 - 2 * kGrain)));
}

}  // namespace

void CutFromBackground(QImage& image, float unit) {
  const std::optional<Background> background = Background::Of(image, unit);
  if (!background) return;
  auto* const pixels = reinterpret_cast<QRgb*>(image.bits());
  const auto width = static_cast<size_t>(image.width());
  DepthMap map{width, std::vector<std::uint8_t>(width * image.height())};
  Places outermost = ClearFromEdge(map, [&](size_t at) {
    return qAlpha(pixels[at]) == 0 ||
           background->IsAt(static_cast<int>(at % width), static_cast<int>(at / width));
  });
  // A photo's outlines are as soft as this.
  constexpr int kMostRings = 100;
  const int ringCount = std::min(qRound(2 * unit) + 1, kMostRings);
  const std::vector<Places> rings = FindRings(map, std::move(outermost), ringCount);
  QImage inside = image.copy();
  auto* const colours = reinterpret_cast<QRgb*>(inside.bits());
  SpreadOutwards(colours, map, rings);
  for (const Places& ring : rings)
    for (const size_t at : ring) {
      bool isOpen = false;
      map.ForEachBeside(at, [&](size_t beside) {
        isOpen |= map.depths[beside] == kCleared || map.depths[beside] == kSoft;
      });
      const int share = isOpen ? ShareOf(colours[at], background->Colour(), pixels[at]) : 255;
      if (share == 255) continue;
      map.depths[at] = kSoft;
      pixels[at] = Faded(colours[at], share);
    }
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    return map.depths[y * width + x] == kCleared ? pixel & 0xFFFFFF : pixel;
  });
}

void ClearBackgroundColour(QImage& image, float unit) {
  const std::optional<Background> background = Background::Of(image, unit);
  if (!background) return;
  ChangePixels(image,
               [&](QRgb pixel, int x, int y) { return background->IsAt(x, y) ? pixel & 0xFFFFFF : pixel; });
}
