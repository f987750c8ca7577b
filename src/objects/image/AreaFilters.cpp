#include "objects/image/AreaFilters.h"

#include <cstring>

#include "objects/image/PictureRandom.h"
#include "objects/image/PixelLoops.h"
#include "platform/Blur.h"
#include "platform/Geometry.h"

namespace {

// The picture as it was, for reading while it changes. With units of several pixels, neighbours lie a unit
// apart, and each pixel is the mean of one unit about it, unless edges are to stay.
class Source {
public:
  explicit Source(const QImage& image, float unit = 1, bool isAveraged = true)
      : m_image(Averaged(image, isAveraged ? unit : 1)),
        m_bits(m_image.constBits()),
        m_line(m_image.bytesPerLine()),
        width(m_image.width()),
        height(m_image.height()),
        step(std::max(1, qRound(unit))) {}

  bool Contains(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  QRgb At(int x, int y) const { return reinterpret_cast<const QRgb*>(m_bits + y * m_line)[x]; }
  // Beyond the picture its edge goes on.
  QRgb Nearest(int x, int y) const { return At(std::clamp(x, 0, width - 1), std::clamp(y, 0, height - 1)); }
  // Of the nine about a pixel, row by row.
  QRgb Neighbour(int x, int y, int i) const {
    return Nearest(x + (i % 3 - 1) * step, y + (i / 3 - 1) * step);
  }

private:
  static QImage Averaged(const QImage& image, float unit) {
    QImage copy = image.copy();
    AverageBlurBitmap(copy, std::round(unit));
    return copy;
  }

  QImage m_image;
  const uchar* m_bits;
  qsizetype m_line;

public:
  const int width;
  const int height;
  const int step;
};

struct Sum {
  int red = 0;
  int green = 0;
  int blue = 0;

  void Add(QRgb pixel, int weight) {
    red += weight * qRed(pixel);
    green += weight * qGreen(pixel);
    blue += weight * qBlue(pixel);
  }
};

void BlurWith(QImage& image, const std::array<int, 9>& weights, int total, float unit) {
  const Source source(image, unit);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    Sum sum;
    for (int i = 0; i < 9; ++i) sum.Add(source.Neighbour(x, y, i), weights[i]);
    return WithColour(pixel, sum.red / total, sum.green / total, sum.blue / total);
  });
}

// Lines of pixels side by side, brought together so that all are reckoned with at once.
class Lanes {
public:
  static constexpr int kCount = 16;

  // `along` and `across` are the distances of pixels in bytes.
  Lanes(uchar* first, int length, int lanes, qsizetype along, qsizetype across)
      : m_first(first), m_length(length), m_lanes(lanes), m_along(along), m_across(across) {}

  // Every pixel gets the extreme of the window that begins so far before it. The cost is the same for every
  // width: a window is the end of one block and the beginning of the next.
  template <class Pick>
  void PickInWindow(int before, int size, Pick pick) {
    const auto length = static_cast<size_t>(m_length);
    std::vector<Row> pixels(length), toStart(length), toEnd(length);
    for (int i = 0; i < m_length; ++i)
      for (int lane = 0; lane < m_lanes; ++lane) std::memcpy(&pixels[i][4 * lane], PixelAt(i, lane), 4);
    for (int i = 0; i < m_length; ++i)
      toStart[i] = i % size == 0 ? pixels[i] : Picked(toStart[i - 1], pixels[i], pick);
    for (int i = m_length - 1; i >= 0; --i)
      toEnd[i] =
          i % size == size - 1 || i == m_length - 1 ? pixels[i] : Picked(toEnd[i + 1], pixels[i], pick);
    for (int i = 0; i < m_length; ++i) {
      const int from = std::max(i - before, 0), last = std::min(i - before + size, m_length) - 1;
      const bool isFirstBlock = i < before, isOneBlock = from / size == last / size;
      const Row best = isFirstBlock && isOneBlock ? toStart[last]
                       : isOneBlock               ? toEnd[from]
                                                  : Picked(toEnd[from], toStart[last], pick);
      // The last byte is the alpha, which stays.
      for (int lane = 0; lane < m_lanes; ++lane) std::memcpy(PixelAt(i, lane), &best[4 * lane], 3);
    }
  }

private:
  using Row = std::array<uchar, 4 * kCount>;

  uchar* PixelAt(int place, int lane) const { return m_first + place * m_along + lane * m_across; }
  template <class Pick>
  static Row Picked(const Row& a, const Row& b, Pick pick) {
    Row result;
    for (size_t i = 0; i < result.size(); ++i) result[i] = pick(a[i], b[i]);
    return result;
  }

  uchar* const m_first;
  const int m_length, m_lanes;
  const qsizetype m_along, m_across;
};

// The extreme of a square is that of its columns' extremes.
template <class Pick>
void PickInSquare(QImage& image, int size, float unit, Pick pick) {
  size = std::clamp(qRound(static_cast<float>(size) * unit), 1, 10'000);
  uchar* const bits = image.bits();
  const qsizetype line = image.bytesPerLine();
  for (const bool isAcross : {true, false}) {
    const int length = isAcross ? image.width() : image.height();
    const int count = isAcross ? image.height() : image.width();
    const qsizetype along = isAcross ? 4 : line, across = isAcross ? line : 4;
    const int groups = (count + Lanes::kCount - 1) / Lanes::kCount;
    ParallelFor(groups, RowGrain(length * Lanes::kCount), [&](int begin, int end) {
      for (int group = begin; group < end; ++group) {
        const int first = group * Lanes::kCount;
        Lanes lanes(bits + first * across, length, std::min(Lanes::kCount, count - first), along, across);
        lanes.PickInWindow(size / 2, size, pick);
      }
    });
  }
}

}  // namespace

void ApplyKernel3x3(QImage& image, const std::array<int, 9>& kernel, int divisor, int offset, float unit) {
  int whole = 0;
  for (const int weight : kernel) whole += weight;
  const Source source(image, unit);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    Sum sum;
    int used = 0;
    for (int i = 0; i < 9; ++i) {
      const int atX = x + (i % 3 - 1) * source.step, atY = y + (i / 3 - 1) * source.step;
      if (!source.Contains(atX, atY)) continue;
      // What sharpens or softens keeps the finest detail; edges are those of whole units.
      sum.Add(i == 4 && whole != 0 ? pixel : source.At(atX, atY), kernel[i]);
      used += kernel[i];
    }
    const auto value = [&](int total) {
      if (used == 0) return ToByte(offset + total);
      if (used == whole) return ToByte(offset + total / divisor);
      return ToByte(offset + total * whole / (used * divisor));
    };
    return WithColour(pixel, value(sum.red), value(sum.green), value(sum.blue));
  });
}

void Blur(QImage& image, float unit) { BlurWith(image, {1, 1, 1, 1, 1, 1, 1, 1, 1}, 9, unit); }
void GaussianBlur(QImage& image, float unit) { BlurWith(image, {1, 2, 1, 2, 4, 2, 1, 2, 1}, 16, unit); }

void Median(QImage& image, float unit) {
  const Source source(image, unit, false);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    std::array<QRgb, 9> around;
    for (int i = 0; i < 9; ++i) around[i] = source.Neighbour(x, y, i);
    std::ranges::nth_element(around, around.begin() + 4, {}, [](QRgb colour) {
      return 76 * qRed(colour) + 150 * qGreen(colour) + 29 * qBlue(colour);
    });
    return (pixel & 0xFF000000) | (around[4] & 0xFFFFFF);
  });
}

void Erode(QImage& image, int size, float unit) {
  PickInSquare(image, size, unit, [](uchar a, uchar b) { return std::min(a, b); });
}
void Dilate(QImage& image, int size, float unit) {
  PickInSquare(image, size, unit, [](uchar a, uchar b) { return std::max(a, b); });
}

void Contour(QImage& image, float unit) {
  const Source source(image, unit);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const QRgb own = source.At(x, y);
    int red = 0, green = 0, blue = 0;
    for (int i = 0; i < 9; ++i) {
      const QRgb other = source.Neighbour(x, y, i);
      red = std::max(red, qRed(other) - qRed(own));
      green = std::max(green, qGreen(other) - qGreen(own));
      blue = std::max(blue, qBlue(other) - qBlue(own));
    }
    return WithColour(pixel, 255 - red, 255 - green, 255 - blue);
  });
}

void Engrave(QImage& image, float unit) {
  constexpr std::array<int, 9> kKernel{1, 1, 0, 1, 0, -1, 0, -1, -1};
  const Source source(image, unit);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    Sum sum;
    for (int i = 0; i < 9; ++i) sum.Add(source.Neighbour(x, y, i), kKernel[i]);
    const auto fixed = [](int total) { return std::clamp(256 * (total + 128), 0, 65280); };
    const int light =
        (150 * fixed(sum.green) / 256 + 76 * fixed(sum.red) / 256 + 29 * fixed(sum.blue) / 256) / 256;
    return WithColour(pixel, light, light, light);
  });
}

void OilPaint(QImage& image, float levels, float unit) {
  const Source source(image, unit, false);
  const int rim = source.step;
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    if (x < rim || y < rim || x >= source.width - rim || y >= source.height - rim) return pixel;
    std::array<QRgb, 9> around;
    std::array<int, 9> shades;
    for (int i = 0; i < 9; ++i) {
      around[i] = source.Neighbour(x, y, i);
      const int light = (qRed(around[i]) + qGreen(around[i]) + qBlue(around[i])) / 3;
      shades[i] = std::min(255, Truncate(static_cast<float>(light) * levels / 255));
    }
    int best = 0, most = 0;
    for (const int shade : shades) {
      const auto count = static_cast<int>(std::ranges::count(shades, shade));
      if (count < most || (count == most && shade >= best)) continue;
      best = shade;
      most = count;
    }
    Sum sum;
    for (int i = 0; i < 9; ++i) sum.Add(around[i], shades[i] == best ? 1 : 0);
    return WithColour(pixel, sum.red / most, sum.green / most, sum.blue / most);
  });
}

void Jitter(QImage& image, int level, unsigned seed, float unit) {
  const Source source(image);
  const double reach = 2 * std::clamp(level, 0, 10'000) * unit;
  const GrainMap grains(unit);
  uchar* const bits = image.bits();
  const qsizetype line = image.bytesPerLine();
  ParallelFor(source.height, RowGrain(source.width), [&](int begin, int end) {
    for (int y = begin; y < end; ++y) {
      PictureRandom random(seed, grains.Of(y));
      auto* row = reinterpret_cast<QRgb*>(bits + y * line);
      int wayX = 0, wayY = 0;
      for (int x = 0; x < source.width; ++x) {
        if (grains.BeginsAt(x)) {
          wayX = Truncate((random.NextShare() - 0.5) * reach);
          wayY = Truncate((random.NextShare() - 0.5) * reach);
        }
        if (source.Contains(x + wayX, y + wayY)) row[x] = source.At(x + wayX, y + wayY);
      }
    }
  });
}

void Distort(QImage& image, Distortion distortion, float amount, float unit) {
  const int ribs = std::max(1, qRound(32 * unit));
  if (amount == 0) amount = 1;
  const Source source(image);
  const int centreX = source.width / 2, centreY = source.height / 2;
  const int reach = Truncate(std::hypot(centreX, centreY));
  ChangePixels(image, [&](QRgb, int x, int y) {
    const int dx = centreX - x, dy = centreY - y;
    const double radius = std::hypot(dx, dy);
    if (radius >= reach) return qRgb(0, 0, 0);
    double angle = std::atan2(dy, dx), from = radius;
    int fromX = x, fromY = y;
    switch (distortion) {
      case Distortion::Cylinder:
        fromX = Truncate(std::abs(angle * source.width / 6.2831852));
        fromY = Truncate(source.height * radius / reach);
        break;
      case Distortion::Bathroom:
        fromX = x + x % ribs - ribs / 2;
        break;
      case Distortion::Punch:
        from = radius * radius / reach;
        break;
      case Distortion::Pinch:
        from = std::sqrt(radius * reach);
        break;
      case Distortion::Twirl:
        angle += radius / (amount * unit);
        break;
    }
    if (distortion < Distortion::Cylinder) {
      fromX = centreX - Truncate(std::cos(angle) * from);
      fromY = centreY - Truncate(std::sin(angle) * from);
    }
    return source.Contains(fromX, fromY) ? source.At(fromX, fromY) : qRgb(0, 0, 0);
  });
}
