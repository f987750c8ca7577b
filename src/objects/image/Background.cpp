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

// A colour and the shades of it that count as the same.
class Tone {
public:
  explicit Tone(Rgb24 colour) : m_colour(colour & 0xFFFFFF) {
    constexpr int kTolerance = 30;
    const Hsl24 own = RgbToHsl(m_colour);
    const auto shaded = [own](int amount) {
      return HslToRgb((own & 0xFFFF00) | static_cast<Hsl24>(ToByte(static_cast<int>(own & 0xFF) + amount)));
    };
    m_dark = shaded(-kTolerance);
    m_light = shaded(kTolerance);
  }

  QRgb Colour() const { return m_colour; }
  bool Holds(QRgb colour) const {
    const auto isBetween = [](int value, int low, int high) { return low <= value && value <= high; };
    return isBetween(qRed(colour), qRed(m_dark), qRed(m_light)) &&
           isBetween(qGreen(colour), qGreen(m_dark), qGreen(m_light)) &&
           isBetween(qBlue(colour), qBlue(m_dark), qBlue(m_light));
  }

private:
  QRgb m_colour, m_dark, m_light;
};

// The picture without its grain, which differs from pixel to pixel.
class EvenPicture {
public:
  EvenPicture(const QImage& image, float unit) : m_even(image) {
    AverageBlurBitmap(m_even, std::round(unit));
    m_bits = m_even.constBits();
  }
  QRgb At(int x, int y) const { return reinterpret_cast<const QRgb*>(m_bits + y * m_even.bytesPerLine())[x]; }

private:
  QImage m_even;
  const uchar* m_bits;
};

// The pixel whose colour is the background's. Nothing where the picture is too small to have one.
std::optional<int> CornerOf(const QImage& image, float unit) {
  const int corner = Truncate(4 * unit);
  return image.width() > corner && image.height() > corner ? std::optional(corner) : std::nullopt;
}

// Pixels by their place in the picture, row by row.
using Places = std::vector<size_t>;

// What is known of each pixel; rings of pixels lie round what stays, the outermost has this depth.
enum Depth : std::uint8_t { kInside = 0, kCleared = 1, kOutermost = 2, kSoft = 255 };

struct DepthMap {
  size_t width;
  std::vector<std::uint8_t> depths;
  // What the background is like behind each pixel that it reaches.
  std::vector<QRgb> behind;

  template <class Visit>
  void ForEachBeside(size_t at, Visit visit) const {
    const size_t x = at % width;
    if (x > 0) visit(at - 1);
    if (x + 1 < width) visit(at + 1);
    if (at >= width) visit(at - width);
    if (at + width < depths.size()) visit(at + width);
  }
};

// From the picture's edge inwards. `follow` says whether a pixel is background, seen from the one before, and
// what `Ground` is like there; `outside` is that beyond the edge. What one neighbour refuses the others are
// asked of, too: their ground may have come nearer to its colour. `isEnclosed` says where else it begins.
// Answers the outermost ring of the rest.
template <class Ground, class Follow, class Test>
Places ClearFromEdge(DepthMap& map, const Ground& outside, Follow follow, Test isEnclosed) {
  struct Step {
    size_t at;
    Ground ground;
  };
  std::vector<Step> front;
  Places rest;
  const auto start = [&](size_t at) {
    Ground here = outside;
    if (map.depths[at] != kInside || !follow(outside, at, here, false)) return;
    map.depths[at] = kCleared;
    front.push_back({at, here});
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
  for (size_t at = 0; at < count; ++at)
    if (isEnclosed(at)) start(at);
  while (!front.empty()) {
    std::vector<Step> next;
    for (const Step& step : front)
      map.ForEachBeside(step.at, [&](size_t beside) {
        const bool isRefused = map.depths[beside] == kOutermost;
        if (map.depths[beside] != kInside && !isRefused) return;
        Ground here = step.ground;
        if (follow(step.ground, beside, here, isRefused)) {
          map.depths[beside] = kCleared;
          next.push_back({beside, here});
        } else if (!isRefused) {
          map.depths[beside] = kOutermost;
          rest.push_back(beside);
        }
      });
    front = std::move(next);
  }
  std::erase_if(rest, [&](size_t at) { return map.depths[at] == kCleared; });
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

// What is only a few pixels wide goes, too, as far as `isLike` says that it has the colour of what was
// cleared round it: a flood leaves such crumbs and spurs in shadows. Answers the outermost ring anew.
template <class IsLike>
Places ClearCrumbs(DepthMap& map, Places outermost, int ringCount, IsLike isLike) {
  const std::vector<Places> rings = FindRings(map, std::move(outermost), ringCount);
  std::vector<bool> isBroad(map.depths.size());
  for (const Places& ring : rings | std::views::reverse)
    for (const size_t at : ring)
      map.ForEachBeside(at, [&](size_t beside) {
        if (map.depths[beside] == kInside || (map.depths[beside] > map.depths[at] && isBroad[beside]))
          isBroad[at] = true;
      });
  Places crumbs;
  for (const Places& ring : rings)
    for (const size_t at : ring)
      if (!isBroad[at] && isLike(at)) crumbs.push_back(at);
  for (const size_t at : crumbs)
    map.ForEachBeside(at, [&](size_t beside) {
      if (map.depths[beside] != kCleared) return;
      map.depths[at] = kCleared;
      map.behind[at] = map.behind[beside];
    });
  Places rest;
  for (const Places& ring : rings)
    for (const size_t at : ring) {
      if (map.depths[at] == kCleared) continue;
      map.depths[at] = kInside;
      bool isOutermost = false;
      map.ForEachBeside(at, [&](size_t beside) { isOutermost |= map.depths[beside] == kCleared; });
      if (isOutermost) rest.push_back(at);
    }
  for (const size_t at : rest) map.depths[at] = kOutermost;
  return rest;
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

// What shows of the background through the outline of the rest goes, too.
void SoftenOutline(QImage& image, float unit, DepthMap& map, Places outermost) {
  auto* const pixels = reinterpret_cast<QRgb*>(image.bits());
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
        if (map.depths[beside] != kCleared && map.depths[beside] != kSoft) return;
        isOpen = true;
        map.behind[at] = map.behind[beside];
      });
      const int share = isOpen ? ShareOf(colours[at], map.behind[at], pixels[at]) : 255;
      if (share == 255) continue;
      map.depths[at] = kSoft;
      pixels[at] = Faded(colours[at], share);
    }
}

// --- Gentle shading ---

// What crops and erasers leave, which tells nothing of the background. What was cleared here keeps its
// colour.
constexpr QRgb kBlank = 0x00FFFFFF;
QRgb Cleared(QRgb pixel) {
  const QRgb clear = pixel & 0xFFFFFF;
  return clear == kBlank ? kBlank - 1 : clear;
}

using Parts = std::array<float, 3>;
Parts PartsOf(QRgb colour) {
  return {static_cast<float>(qRed(colour)), static_cast<float>(qGreen(colour)),
          static_cast<float>(qBlue(colour))};
}

// A background that becomes lighter or darker little by little.
class Shading {
public:
  struct Ground {
    // Nothing is known of it yet.
    bool isBlank = true;
    // Here, as far as it follows the picture, and where what can be seen begins.
    Parts colour = {}, edge = {};
    // The darkest on the slope that leads here.
    float low = 255;
  };

  Shading(const QImage& image, float unit, int corner)
      : m_image(image),
        m_pixels(reinterpret_cast<const QRgb*>(image.constBits())),
        m_width(static_cast<size_t>(image.width())),
        m_even(image, unit),
        m_usual(image.pixel(corner, corner) == kBlank ? UsualAtEdge() : m_even.At(corner, corner)),
        m_pace(std::min(1.0f, 1 / (kUnitsToFollow * unit))),
        m_reach(qRound(unit) + 1) {}

  bool Follow(const Ground& from, size_t at, Ground& here) const {
    const QRgb pixel = m_pixels[at];
    if (qAlpha(pixel) == 0) {
      if (pixel == kBlank) return true;
      const Parts parts = PartsOf(pixel);
      if (from.isBlank || IsNear(from.colour, parts)) {
        here.colour = from.isBlank ? parts : Nearer(from, parts);
        here.edge = here.colour;
        here.isBlank = false;
      }
      return true;
    }
    here.low = IsSteep(at) ? std::min(from.low, LightAt(at)) : LightAt(at);
    for (const QRgb colour :
         {m_even.At(static_cast<int>(at % m_width), static_cast<int>(at / m_width)), pixel}) {
      const Parts parts = PartsOf(colour);
      const bool isUsual = m_usual.Holds(colour);
      if (from.isBlank && isUsual) {
        here = {false, parts, parts, here.low};
        return true;
      }
      if (!from.isBlank && (isUsual || (IsNear(from.colour, parts) && IsShadeOf(from.edge, parts)))) {
        here.colour = Nearer(from, parts);
        return true;
      }
    }
    return false;
  }

  // Light grows little by little on paper; out of the dark and up a slope the way leads into a product.
  bool ClimbsOut(const Ground& from, size_t at) const {
    constexpr float kGrain = 12;
    return !from.isBlank && qAlpha(m_pixels[at]) > 0 && LightAt(at) > from.low + kGrain && IsSteep(at);
  }
  static bool IsInShade(const Ground& ground) {
    constexpr float kLeast = 30;
    return MeanOf(ground.edge) - ground.low > kLeast;
  }
  // In a hole of a product the ground is a shade darker at most. Gloss is lighter or has the product's
  // colour.
  bool IsUsualAt(size_t at) const {
    constexpr float kMostLight = 6, kMostColourInHole = 8;
    const Parts usual = PartsOf(m_usual.Colour());
    return LightAt(at) - MeanOf(usual) <= kMostLight && IsShadeOf(usual, EvenAt(at), kMostColourInHole);
  }
  float LightAt(size_t at) const { return MeanOf(EvenAt(at)); }

  // Whether a pixel looks like what was cleared round it. Thin lines don't, however pale.
  bool IsLikeCleared(const DepthMap& map, size_t at, int reach) const {
    const int x = static_cast<int>(at % m_width), y = static_cast<int>(at / m_width);
    Parts sum = {};
    float count = 0;
    for (int row = std::max(0, y - reach); row <= std::min(m_image.height() - 1, y + reach); ++row)
      for (int column = std::max(0, x - reach); column <= std::min(m_image.width() - 1, x + reach);
           ++column) {
        const size_t other = static_cast<size_t>(row) * m_width + static_cast<size_t>(column);
        if (map.depths[other] != kCleared || m_pixels[other] == kBlank) continue;
        const Parts parts = PartsOf(m_pixels[other]);
        for (size_t i = 0; i < sum.size(); ++i) sum[i] += parts[i];
        ++count;
      }
    if (count == 0) return false;
    for (float& part : sum) part /= count;
    return IsNear(sum, PartsOf(m_pixels[at]), kMostColour);
  }

  QRgb ColourOf(const Ground& ground) const {
    if (ground.isBlank) return m_usual.Colour();
    const auto part = [&](size_t i) { return ToByte(qRound(ground.colour[i])); };
    return qRgb(part(0), part(1), part(2)) & 0xFFFFFF;
  }

private:
  static constexpr float kUnitsToFollow = 8, kMostColour = 24;

  Parts EvenAt(size_t at) const {
    return PartsOf(m_even.At(static_cast<int>(at % m_width), static_cast<int>(at / m_width)));
  }
  static float MeanOf(const Parts& parts) { return (parts[0] + parts[1] + parts[2]) / 3; }
  // An outline, however soft: no shadow changes as much in so short a way.
  bool IsSteep(size_t at) const {
    constexpr float kSteep = 24;
    const int x = static_cast<int>(at % m_width), y = static_cast<int>(at / m_width);
    const auto lightAt = [&](int column, int row) {
      return MeanOf(PartsOf(
          m_even.At(std::clamp(column, 0, m_image.width() - 1), std::clamp(row, 0, m_image.height() - 1))));
    };
    return std::abs(lightAt(x + m_reach, y) - lightAt(x - m_reach, y)) > kSteep ||
           std::abs(lightAt(x, y + m_reach) - lightAt(x, y - m_reach)) > kSteep;
  }
  static bool IsNear(const Parts& from, const Parts& colour, float tolerance = 16) {
    for (size_t i = 0; i < colour.size(); ++i)
      if (std::abs(colour[i] - from[i]) > tolerance) return false;
    return true;
  }
  // Lighter or darker, but hardly more colourful.
  static bool IsShadeOf(const Parts& edge, const Parts& colour, float mostColour = kMostColour) {
    constexpr float kMost = 80;
    Parts way;
    for (size_t i = 0; i < way.size(); ++i) way[i] = colour[i] - edge[i];
    const float mean = (way[0] + way[1] + way[2]) / 3;
    return std::abs(mean) <= kMost &&
           std::ranges::all_of(way, [&](float part) { return std::abs(part - mean) <= mostColour; });
  }
  Parts Nearer(const Ground& from, const Parts& colour) const {
    Parts result = from.colour;
    for (size_t i = 0; i < result.size(); ++i) result[i] += (colour[i] - result[i]) * m_pace;
    return result;
  }

  // What most of the edge looks like, seen from all four sides.
  QRgb UsualAtEdge() const {
    std::vector<QRgb> edge;
    const int width = m_image.width(), height = m_image.height();
    const auto look = [&](int x, int y, int stepX, int stepY) {
      for (; x >= 0 && y >= 0 && x < width && y < height; x += stepX, y += stepY) {
        const QRgb pixel = m_pixels[static_cast<size_t>(y) * m_width + static_cast<size_t>(x)];
        if (pixel != kBlank) return edge.push_back(pixel);
      }
    };
    constexpr int kLooks = 200;
    for (int i = 0; i < kLooks; ++i) {
      const int x = width * i / kLooks, y = height * i / kLooks;
      look(x, 0, 0, 1);
      look(x, height - 1, 0, -1);
      look(0, y, 1, 0);
      look(width - 1, y, -1, 0);
    }
    QRgb usual = kBlank;
    std::ptrdiff_t most = 0;
    for (const QRgb colour : edge) {
      const Tone tone(colour);
      const std::ptrdiff_t count = std::ranges::count_if(edge, [&](QRgb other) { return tone.Holds(other); });
      if (count > most) usual = colour;
      most = std::max(most, count);
    }
    return usual;
  }

  const QImage& m_image;
  const QRgb* const m_pixels;
  const size_t m_width;
  const EvenPicture m_even;
  const Tone m_usual;
  const float m_pace;
  const int m_reach;
};

// Where a light part of a product begins behind something as dark as that.
struct Rim {
  size_t at;
  float light;
};

// A grey rim may have passed for the product's shadow. It comes back, rather with some of that than not at
// all, but softly; what leads to the picture's edge is paper. Answers the outermost ring anew.
Places BringBackRims(QRgb* pixels, DepthMap& map, Places outermost, std::vector<Rim> rims,
                     const Shading& shading, float unit) {
  constexpr float kAlike = 16, kSoftUnits = 3;
  const size_t count = map.depths.size();
  const auto isAtEdge = [&](size_t at) {
    return at < map.width || at + map.width >= count || at % map.width == 0 || (at + 1) % map.width == 0;
  };
  enum class Part : std::uint8_t { Unknown, Paper, Rim };
  std::vector<Part> parts(count);
  Places back;
  // Faint ones lead out onto the paper.
  std::ranges::stable_sort(rims, {}, &Rim::light);
  for (const Rim& rim : rims) {
    if (map.depths[rim.at] != kOutermost) continue;
    Places part{rim.at};
    bool isPaper = false;
    for (size_t i = 0; i < part.size(); ++i)
      map.ForEachBeside(part[i], [&](size_t beside) {
        if (map.depths[beside] != kCleared || std::abs(shading.LightAt(beside) - rim.light) > kAlike) return;
        isPaper |= parts[beside] == Part::Paper || isAtEdge(beside);
        if (parts[beside] != Part::Unknown) return;
        parts[beside] = Part::Rim;
        part.push_back(beside);
      });
    if (isPaper)
      for (const size_t at : part) parts[at] = Part::Paper;
    else
      back.insert(back.end(), part.begin() + 1, part.end());
  }

  for (const size_t at : back) map.depths[at] = kOutermost;
  outermost.insert(outermost.end(), back.begin(), back.end());
  std::erase_if(outermost, [&](size_t at) {
    bool isInside = true;
    map.ForEachBeside(at, [&](size_t beside) { isInside &= map.depths[beside] != kCleared; });
    if (isInside) map.depths[at] = kInside;
    return isInside;
  });
  Places ring;
  for (const size_t at : outermost)
    if (std::exchange(parts[at], Part::Unknown) == Part::Rim) ring.push_back(at);
  const int softRings = qRound(kSoftUnits * unit);
  for (int i = 1; i <= softRings; ++i) {
    Places next;
    for (const size_t at : ring) {
      pixels[at] = Faded(pixels[at], 255 * i / (softRings + 1));
      map.ForEachBeside(at, [&](size_t beside) {
        if (parts[beside] != Part::Rim) return;
        parts[beside] = Part::Unknown;
        next.push_back(beside);
      });
    }
    ring = std::move(next);
  }
  return outermost;
}

void Cut(QImage& image, float unit, bool alsoEnclosed) {
  const std::optional<int> corner = CornerOf(image, unit);
  if (!corner) return;
  auto* const pixels = reinterpret_cast<QRgb*>(image.bits());
  const Shading shading(image, unit, *corner);
  const auto width = static_cast<size_t>(image.width());
  const size_t count = width * static_cast<size_t>(image.height());
  DepthMap map{width, std::vector<std::uint8_t>(count), std::vector<QRgb>(count)};
  // One crumb hides another.
  constexpr int kPasses = 3, kWidestCrumb = 8;
  const int crumb = std::clamp(qRound(unit), 2, kWidestCrumb);
  const auto isLike = [&](size_t at) { return shading.IsLikeCleared(map, at, 2 * crumb); };
  std::vector<Rim> rims;
  const auto follow = [&](const Shading::Ground& from, size_t at, Shading::Ground& here, bool isRefused) {
    if (shading.ClimbsOut(from, at)) {
      if (!isRefused && shading.IsInShade(from)) rims.push_back({at, from.low});
      return false;
    }
    if (!shading.Follow(from, at, here) || (isRefused && !isLike(at))) return false;
    map.behind[at] = shading.ColourOf(here);
    return true;
  };
  Places outermost = ClearFromEdge(map, Shading::Ground(), follow,
                                   [&](size_t at) { return alsoEnclosed && shading.IsUsualAt(at); });
  outermost = BringBackRims(pixels, map, std::move(outermost), std::move(rims), shading, unit);
  for (int i = 0; i < kPasses; ++i) outermost = ClearCrumbs(map, std::move(outermost), crumb, isLike);
  SoftenOutline(image, unit, map, std::move(outermost));
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const size_t at = static_cast<size_t>(y) * width + static_cast<size_t>(x);
    // What is left of the rest's colour there would pass for background the next time.
    if (map.depths[at] == kSoft && qAlpha(pixel) == 0) return Cleared(map.behind[at]);
    return map.depths[at] == kCleared && pixel != kBlank ? Cleared(pixel) : pixel;
  });
}

}  // namespace

void CutFromBackground(QImage& image, float unit) { Cut(image, unit, false); }
void CutFromEnclosedBackground(QImage& image, float unit) { Cut(image, unit, true); }

void CutFromEvenBackground(QImage& image, float unit) {
  const std::optional<int> corner = CornerOf(image, unit);
  if (!corner) return;
  const EvenPicture even(image, unit);
  const Tone tone(even.At(*corner, *corner));
  const auto* const pixels = reinterpret_cast<const QRgb*>(std::as_const(image).constBits());
  const auto width = static_cast<size_t>(image.width());
  const size_t count = width * static_cast<size_t>(image.height());
  DepthMap map{width, std::vector<std::uint8_t>(count), std::vector<QRgb>(count, tone.Colour())};
  struct Anywhere {};
  const auto follow = [&](Anywhere, size_t at, Anywhere&, bool) {
    return qAlpha(pixels[at]) == 0 ||
           tone.Holds(even.At(static_cast<int>(at % width), static_cast<int>(at / width)));
  };
  Places outermost = ClearFromEdge(map, Anywhere(), follow, [](size_t) { return false; });
  SoftenOutline(image, unit, map, std::move(outermost));
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    return map.depths[y * width + x] == kCleared ? pixel & 0xFFFFFF : pixel;
  });
}

void ClearBackgroundColour(QImage& image, float unit) {
  const std::optional<int> corner = CornerOf(image, unit);
  if (!corner) return;
  const EvenPicture even(image, unit);
  const Tone tone(even.At(*corner, *corner));
  ChangePixels(
      image, [&](QRgb pixel, int x, int y) { return tone.Holds(even.At(x, y)) ? pixel & 0xFFFFFF : pixel; });
}
