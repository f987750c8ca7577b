#include "objects/image/AreaFilters.h"

#include "objects/image/PictureRandom.h"
#include "objects/image/PixelLoops.h"
#include "platform/Geometry.h"

namespace {

// The picture as it was, for reading while it changes.
class Source {
public:
  explicit Source(const QImage& image)
      : m_image(image.copy()),
        m_bits(m_image.constBits()),
        m_line(m_image.bytesPerLine()),
        width(m_image.width()),
        height(m_image.height()) {}

  bool Contains(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  QRgb At(int x, int y) const { return reinterpret_cast<const QRgb*>(m_bits + y * m_line)[x]; }
  // Beyond the picture its edge goes on.
  QRgb Nearest(int x, int y) const { return At(std::clamp(x, 0, width - 1), std::clamp(y, 0, height - 1)); }

private:
  QImage m_image;
  const uchar* m_bits;
  qsizetype m_line;

public:
  const int width;
  const int height;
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

void BlurWith(QImage& image, const std::array<int, 9>& weights, int total) {
  const Source source(image);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    Sum sum;
    for (int i = 0; i < 9; ++i) sum.Add(source.Nearest(x + i % 3 - 1, y + i / 3 - 1), weights[i]);
    return WithColour(pixel, sum.red / total, sum.green / total, sum.blue / total);
  });
}

// The extreme of a square is that of its columns' extremes.
template <class Pick>
void PickInSquare(QImage& image, int size, Pick pick) {
  size = std::clamp(size, 1, 1000);
  const int from = -(size / 2), to = size - size / 2;
  for (const bool isAcross : {true, false}) {
    const Source source(image);
    ChangePixels(image, [&](QRgb pixel, int x, int y) {
      int red = qRed(pixel), green = qGreen(pixel), blue = qBlue(pixel);
      for (int i = from; i < to; ++i) {
        // The edge that goes on adds no colour that isn't there.
        const QRgb other = isAcross ? source.Nearest(x + i, y) : source.Nearest(x, y + i);
        red = pick(red, qRed(other));
        green = pick(green, qGreen(other));
        blue = pick(blue, qBlue(other));
      }
      return WithColour(pixel, red, green, blue);
    });
  }
}

}  // namespace

void ApplyKernel3x3(QImage& image, const std::array<int, 9>& kernel, int divisor, int offset) {
  int whole = 0;
  for (const int weight : kernel) whole += weight;
  const Source source(image);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    Sum sum;
    int used = 0;
    for (int i = 0; i < 9; ++i) {
      const int atX = x + i % 3 - 1, atY = y + i / 3 - 1;
      if (!source.Contains(atX, atY)) continue;
      sum.Add(source.At(atX, atY), kernel[i]);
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

void Blur(QImage& image) { BlurWith(image, {1, 1, 1, 1, 1, 1, 1, 1, 1}, 9); }
void GaussianBlur(QImage& image) { BlurWith(image, {1, 2, 1, 2, 4, 2, 1, 2, 1}, 16); }

void Median(QImage& image) {
  const Source source(image);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    std::array<QRgb, 9> around;
    for (int i = 0; i < 9; ++i) around[i] = source.Nearest(x + i % 3 - 1, y + i / 3 - 1);
    std::ranges::nth_element(around, around.begin() + 4, {}, [](QRgb colour) {
      return 76 * qRed(colour) + 150 * qGreen(colour) + 29 * qBlue(colour);
    });
    return (pixel & 0xFF000000) | (around[4] & 0xFFFFFF);
  });
}

void Erode(QImage& image, int size) {
  PickInSquare(image, size, [](int a, int b) { return std::min(a, b); });
}
void Dilate(QImage& image, int size) {
  PickInSquare(image, size, [](int a, int b) { return std::max(a, b); });
}

void Contour(QImage& image) {
  const Source source(image);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    int red = 0, green = 0, blue = 0;
    for (int i = 0; i < 9; ++i) {
      const QRgb other = source.Nearest(x + i % 3 - 1, y + i / 3 - 1);
      red = std::max(red, qRed(other) - qRed(pixel));
      green = std::max(green, qGreen(other) - qGreen(pixel));
      blue = std::max(blue, qBlue(other) - qBlue(pixel));
    }
    return WithColour(pixel, 255 - red, 255 - green, 255 - blue);
  });
}

void Engrave(QImage& image) {
  constexpr std::array<int, 9> kKernel{1, 1, 0, 1, 0, -1, 0, -1, -1};
  const Source source(image);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    Sum sum;
    for (int i = 0; i < 9; ++i) sum.Add(source.Nearest(x + i % 3 - 1, y + i / 3 - 1), kKernel[i]);
    const auto fixed = [](int total) { return std::clamp(256 * (total + 128), 0, 65280); };
    const int light =
        (150 * fixed(sum.green) / 256 + 76 * fixed(sum.red) / 256 + 29 * fixed(sum.blue) / 256) / 256;
    return WithColour(pixel, light, light, light);
  });
}

void OilPaint(QImage& image, float levels) {
  const Source source(image);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    if (x < 1 || y < 1 || x > source.width - 2 || y > source.height - 2) return pixel;
    std::array<QRgb, 9> around;
    std::array<int, 9> shades;
    for (int i = 0; i < 9; ++i) {
      around[i] = source.At(x + i % 3 - 1, y + i / 3 - 1);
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

void Jitter(QImage& image, int level, unsigned seed) {
  const Source source(image);
  const double reach = 2 * std::clamp(level, 0, 10'000);
  uchar* const bits = image.bits();
  const qsizetype line = image.bytesPerLine();
  ParallelFor(source.height, RowGrain(source.width), [&](int begin, int end) {
    for (int y = begin; y < end; ++y) {
      PictureRandom random(seed, y);
      auto* row = reinterpret_cast<QRgb*>(bits + y * line);
      for (int x = 0; x < source.width; ++x) {
        const int fromX = x + Truncate((random.NextShare() - 0.5) * reach);
        const int fromY = y + Truncate((random.NextShare() - 0.5) * reach);
        if (source.Contains(fromX, fromY)) row[x] = source.At(fromX, fromY);
      }
    }
  });
}

void Distort(QImage& image, Distortion distortion, float amount) {
  constexpr int kRibs = 32;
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
        fromX = x + x % kRibs - kRibs / 2;
        break;
      case Distortion::Punch:
        from = radius * radius / reach;
        break;
      case Distortion::Pinch:
        from = std::sqrt(radius * reach);
        break;
      case Distortion::Twirl:
        angle += radius / amount;
        break;
    }
    if (distortion < Distortion::Cylinder) {
      fromX = centreX - Truncate(std::cos(angle) * from);
      fromY = centreY - Truncate(std::sin(angle) * from);
    }
    return source.Contains(fromX, fromY) ? source.At(fromX, fromY) : qRgb(0, 0, 0);
  });
}
