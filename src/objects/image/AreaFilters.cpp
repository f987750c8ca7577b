/*
 * Computes new pixels from the ones around them. Most filters make a Source first, which holds the
 * picture as it was, and then write into the image while reading only from that copy, so the order
 * in which pixels are done doesn't matter. Erode and Dilate need no Source: PickInSquare sends
 * Lanes over all rows and then over all columns, and each line is copied before it is written.
 * Lengths are multiplied by the unit, so that large pictures change like small ones.
 */
#include "objects/image/AreaFilters.h"

#include <cstring>
#include <numeric>

#include "objects/image/PictureRandom.h"
#include "objects/image/PixelLoops.h"
#include "platform/Blur.h"
#include "platform/Geometry.h"

namespace {

using Nine = std::array<QRgb, 9>;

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
  // Doesn't check the range: callers ask Contains first or use places that are known to lie
  // inside.
  QRgb At(int x, int y) const { return reinterpret_cast<const QRgb*>(m_bits + y * m_line)[x]; }
  // The nine about a pixel, row by row. Beyond the picture its edge goes on.
  Nine Around(int x, int y) const {
    // Near the border places fall together: at x = 0 the left column is the middle one again, so
    // border pixels count more than once.
    const int left = std::max(x - step, 0), right = std::min(x + step, width - 1);
    const int upper = std::max(y - step, 0), lower = std::min(y + step, height - 1);
    return {At(left, upper), At(x, upper),    At(right, upper), At(left, y),     At(x, y),
            At(right, y),    At(left, lower), At(x, lower),     At(right, lower)};
  }
  // Where this holds, Around doesn't have to move any place, and the nine are really different
  // pixels.
  bool HasAllAround(int x, int y) const {
    return x >= step && y >= step && x < width - step && y < height - step;
  }

private:
  // Shares the pixels until one of both changes.
  static QImage Averaged(QImage image, float unit) {
    AverageBlurBitmap(image, std::round(unit));
    return image;
  }

  // Must stay the first member, since the pointer and line length after it are read from it.
  // Holding the image also keeps its pixels alive when the filtered one gets its own copy on the
  // first write.
  QImage m_image;
  const uchar* m_bits;
  qsizetype m_line;

public:
  const int width;
  const int height;
  // At least 1, or the neighbours would be the pixel itself.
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

// Takes nine weights that add up to `total`. Flat areas then keep their colour, and no channel can
// leave 0 to 255.
template <int total, int... weights>
void BlurWith(QImage& image, float unit) {
  constexpr std::array kWeights{weights...};
  const Source source(image, unit);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const Nine around = source.Around(x, y);
    Sum sum;
    for (size_t i = 0; i < around.size(); ++i) sum.Add(around[i], kWeights[i]);
    return WithColour(pixel, sum.red / total, sum.green / total, sum.blue / total);
  });
}

// Lines of pixels side by side, brought together so that all are reckoned with at once.
class Lanes {
public:
  // Sixteen pixels of four bytes make a Row of fixed size, so Picked can treat all lanes in one
  // plain loop. Lanes beyond `m_lanes` stay zero and are not written back.
  static constexpr int kCount = 16;

  // `along` and `across` are the distances of pixels in bytes.
  Lanes(uchar* first, int length, int lanes, qsizetype along, qsizetype across)
      : m_first(first), m_length(length), m_lanes(lanes), m_along(along), m_across(across) {}

  // Every pixel gets the extreme of the window that begins so far before it. The cost is the same for every
  // width: a window is the end of one block and the beginning of the next.
  template <class Pick>
  void PickInWindow(int before, int size, Pick pick) {
    const auto length = static_cast<size_t>(m_length);
    // The whole line is read before anything is written, so results don't feed into later windows.
    std::vector<Row> pixels(length), toStart(length), toEnd(length);
    for (int i = 0; i < m_length; ++i)
      for (int lane = 0; lane < m_lanes; ++lane) std::memcpy(&pixels[i][4 * lane], PixelAt(i, lane), 4);
    // Blocks of `size` hold the extreme from their start up to each place, and from each place to
    // their end. For the least of 5 1 4 | 2 3 6 that is 5 1 1 | 2 2 2 and 1 1 4 | 2 3 6. The
    // window 4 2 3 then takes the lesser of 4, to the end of its first block, and 2, from the
    // start of the second.
    for (int i = 0; i < m_length; ++i)
      toStart[i] = i % size == 0 ? pixels[i] : Picked(toStart[i - 1], pixels[i], pick);
    for (int i = m_length - 1; i >= 0; --i)
      toEnd[i] =
          i % size == size - 1 || i == m_length - 1 ? pixels[i] : Picked(toEnd[i + 1], pixels[i], pick);
    for (int i = 0; i < m_length; ++i) {
      // The window is cut off at both ends of the line; pixels beyond it don't count.
      const int from = std::max(i - before, 0), last = std::min(i - before + size, m_length) - 1;
      // A window within one block either is cut off at the line's start, and then begins with the
      // block, or fills the block, or is cut off at the line's end. The first case can be read
      // from `toStart`, the others from `toEnd`.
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
  // At least 1, since the windows divide by it. A size of 3 at unit 2.5 becomes 8.
  size = std::clamp(Truncate(std::round(static_cast<float>(size) * unit)), 1, 10'000);
  // Taken once before the threads start, so that the image parts from any shared copy here and not
  // in the midst of the work.
  uchar* const bits = image.bits();
  const qsizetype line = image.bytesPerLine();
  // The second pass has to read what the first wrote: only both together cover the square.
  for (const bool isAcross : {true, false}) {
    const int length = isAcross ? image.width() : image.height();
    const int count = isAcross ? image.height() : image.width();
    const qsizetype along = isAcross ? 4 : line, across = isAcross ? line : 4;
    // Rounded up: 35 lines make three groups, the last with three lanes. No line belongs to two
    // groups, so threads don't write to the same pixels.
    const int groups = (count + Lanes::kCount - 1) / Lanes::kCount;
    ParallelFor(groups, RowGrain(length * Lanes::kCount), [&](int begin, int end) {
      for (int group = begin; group < end; ++group) {
        const int first = group * Lanes::kCount;
        Lanes lanes(bits + first * across, length, std::min(Lanes::kCount, count - first), along, across);
        // An even size reaches one farther back than ahead: 4 covers two before, the pixel and one
        // after.
        lanes.PickInWindow(size / 2, size, pick);
      }
    });
  }
}

}  // namespace

// `divisor` must not be 0. Kernels whose weights add up to 0 find edges and are not divided inside
// the picture; the others are. Pixels whose neighbours are not all inside take the slower way
// below.
void ApplyKernel3x3(QImage& image, const std::array<int, 9>& kernel, int divisor, int offset, float unit) {
  const int whole = std::accumulate(kernel.begin(), kernel.end(), 0);
  const double share = 1.0 / divisor;
  const Source source(image, unit);
  // The half keeps a whole quotient from falling below itself.
  const auto divided = [share](int total) {
    // 49 * (1.0 / 49) comes out just below 1 and would be cut to 0; 49.5 / 49 is cut to 1, while
    // 48.5 / 49 still gives 0.
    return static_cast<int>((total + (total < 0 ? -0.5 : 0.5)) * share);
  };
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    Sum sum;
    if (source.HasAllAround(x, y)) {
      Nine around = source.Around(x, y);
      // What sharpens or softens keeps the finest detail; edges are those of whole units.
      if (whole != 0) around[4] = pixel;
      for (size_t i = 0; i < around.size(); ++i) sum.Add(around[i], kernel[i]);
      const auto value = [&](int total) { return ToByte(offset + (whole == 0 ? total : divided(total))); };
      return WithColour(pixel, value(sum.red), value(sum.green), value(sum.blue));
    }
    // The weights that fell on pixels inside the picture.
    int used = 0;
    for (int i = 0; i < 9; ++i) {
      const int atX = x + (i % 3 - 1) * source.step, atY = y + (i / 3 - 1) * source.step;
      if (!source.Contains(atX, atY)) continue;
      sum.Add(i == 4 && whole != 0 ? pixel : source.At(atX, atY), kernel[i]);
      used += kernel[i];
    }
    const auto value = [&](int total) {
      // What is left has no sum to scale by, so the total is taken as it is.
      if (used == 0) return ToByte(offset + total);
      if (used == whole) return ToByte(offset + total / divisor);
      // Scales the result up for the weights left out. With nine ones and divisor 9, a corner uses
      // four: pixels of 100 give 400 * 9 / (4 * 9) = 100. A kernel that adds up to 0 gives just
      // the offset here, so the border doesn't show as an edge.
      return ToByte(offset + total * whole / (used * divisor));
    };
    return WithColour(pixel, value(sum.red), value(sum.green), value(sum.blue));
  });
}

void Blur(QImage& image, float unit) { BlurWith<9, 1, 1, 1, 1, 1, 1, 1, 1, 1>(image, unit); }
void GaussianBlur(QImage& image, float unit) { BlurWith<16, 1, 2, 1, 2, 4, 2, 1, 2, 1>(image, unit); }

namespace {

// Orders so many as bring the middle one of nine to its place, and no more.
int MedianOf(std::array<int, 9>& values) {
  const auto order = [&](size_t a, size_t b) {
    const int low = std::min(values[a], values[b]);
    values[b] = std::max(values[a], values[b]);
    values[a] = low;
  };
  // Sorts each group of three.
  for (const size_t first : {0, 3, 6}) {
    order(first + 1, first + 2);
    order(first, first + 1);
    order(first + 1, first + 2);
  }
  // From here on the greatest of the three lows goes to 6, the least of the three highs to 2 and
  // the middle one of the middles to 4. The other places are left in no useful order.
  order(0, 3);
  order(5, 8);
  order(4, 7);
  order(3, 6);
  order(1, 4);
  order(2, 5);
  order(4, 7);
  // The middle one of those three is the middle one of all nine.
  order(4, 2);
  order(6, 4);
  order(4, 2);
  return values[4];
}

}  // namespace

void Median(QImage& image, float unit) {
  // Not averaged, so that the result is a colour that occurs in the picture.
  const Source source(image, unit, false);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const Nine around = source.Around(x, y);
    // Sorted by lightness; the last digit tells which one it is.
    std::array<int, 9> lights;
    // The weights add up to 255, so the largest value is 255 * 255 * 16 + 8, well within an int.
    // Equally light pixels are ordered by their place among the nine.
    for (int i = 0; i < 9; ++i)
      lights[i] = (76 * qRed(around[i]) + 150 * qGreen(around[i]) + 29 * qBlue(around[i])) * 16 + i;
    // The remainder by 16 gives back the place of the chosen pixel; only its colour is taken, the
    // alpha stays.
    return (pixel & 0xFF000000) | (around[MedianOf(lights) % 16] & 0xFFFFFF);
  });
}

// A size that comes to 1 after scaling changes nothing, as each window holds just its own pixel.
void Erode(QImage& image, int size, float unit) {
  PickInSquare(image, size, unit, [](uchar a, uchar b) { return std::min(a, b); });
}
void Dilate(QImage& image, int size, float unit) {
  PickInSquare(image, size, unit, [](uchar a, uchar b) { return std::max(a, b); });
}

// Only neighbours lighter than the pixel darken it, so lines are drawn on the dark side of an
// edge. An own value of 100 beside 180 gives 255 - 80 = 175. The nine include the pixel itself, so
// the differences don't fall below 0 and flat areas turn white.
void Contour(QImage& image, float unit) {
  const Source source(image, unit);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const QRgb own = source.At(x, y);
    int red = 0, green = 0, blue = 0;
    for (const QRgb other : source.Around(x, y)) {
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
    const Nine around = source.Around(x, y);
    Sum sum;
    for (size_t i = 0; i < around.size(); ++i) sum.Add(around[i], kKernel[i]);
    // Values in 256ths, moved to mid grey and kept within 0 to 255. As the kernel adds up to 0, a
    // flat area has total 0 and comes out as light 127.
    const auto fixed = [](int total) { return std::clamp(256 * (total + 128), 0, 65280); };
    const int light =
        (150 * fixed(sum.green) / 256 + 76 * fixed(sum.red) / 256 + 29 * fixed(sum.blue) / 256) / 256;
    return WithColour(pixel, light, light, light);
  });
}

void OilPaint(QImage& image, float levels, float unit) {
  const Source source(image, unit, false);
  std::array<uchar, 256> shadeOf;
  // With 8 levels a light of 100 falls to shade 3, and only 255 itself reaches shade 8.
  for (size_t light = 0; light < shadeOf.size(); ++light)
    shadeOf[light] = static_cast<uchar>(std::min(255, Truncate(static_cast<float>(light) * levels / 255)));
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    // A border of one step keeps its pixels as they are.
    if (!source.HasAllAround(x, y)) return pixel;
    const Nine around = source.Around(x, y);
    std::array<uchar, 9> shades;
    for (size_t i = 0; i < around.size(); ++i)
      shades[i] = shadeOf[(qRed(around[i]) + qGreen(around[i]) + qBlue(around[i])) / 3];
    int best = 0, most = 0;
    for (const int shade : shades) {
      int count = 0;
      for (const int other : shades) count += other == shade;
      // Of shades that occur equally often the darker one wins, whatever their order. The first
      // shade counts at least itself, so `most` is above 0 when it divides below.
      if (count < most || (count == most && shade >= best)) continue;
      best = shade;
      most = count;
    }
    Sum sum;
    // The result is the mean of the real colours that share the winning shade, not the shade
    // itself.
    for (int i = 0; i < 9; ++i) sum.Add(around[i], shades[i] == best ? 1 : 0);
    return WithColour(pixel, sum.red / most, sum.green / most, sum.blue / most);
  });
}

void Jitter(QImage& image, int level, unsigned seed, float unit) {
  const Source source(image);
  // Twice the distance, because the share is taken from -0.5 up. At level 5 and unit 1 a share of
  // 0.75 moves by 2.5, cut to 2.
  const double reach = 2 * std::clamp(level, 0, 10'000) * unit;
  const GrainMap grains(unit);
  uchar* const bits = image.bits();
  const qsizetype line = image.bytesPerLine();
  ParallelFor(source.height, RowGrain(source.width), [&](int begin, int end) {
    for (int y = begin; y < end; ++y) {
      // Each row starts its own series, so the result doesn't depend on how rows are split among
      // threads. Rows with the same grain number draw the same moves and stay together.
      PictureRandom random(seed, grains.Of(y));
      auto* row = reinterpret_cast<QRgb*>(bits + y * line);
      int wayX = 0, wayY = 0;
      for (int x = 0; x < source.width; ++x) {
        if (grains.BeginsAt(x)) {
          wayX = Truncate((random.NextShare() - 0.5) * reach);
          wayY = Truncate((random.NextShare() - 0.5) * reach);
        }
        // Where the move would leave the picture, the pixel stays as it was.
        if (source.Contains(x + wayX, y + wayY)) row[x] = source.At(x + wayX, y + wayY);
      }
    }
  });
}

void Distort(QImage& image, Distortion distortion, float amount, float unit) {
  const int ribs = std::max(1, qRound(32 * unit));
  // Twirl divides by the amount.
  if (amount == 0) amount = 1;
  const Source source(image);
  const int centreX = source.width / 2, centreY = source.height / 2;
  const int reach = Truncate(std::hypot(centreX, centreY));
  ChangePixels(image, [&](QRgb, int x, int y) {
    // Measured from the pixel to the centre, which is why the way back below subtracts from the
    // centre.
    const int dx = centreX - x, dy = centreY - y;
    const double radius = std::hypot(dx, dy);
    // Beyond this circle all is black. A picture of a single pixel ends here as well, before
    // anything is divided by a reach of 0.
    if (radius >= reach) return qRgb(0, 0, 0);
    double angle = std::atan2(dy, dx), from = radius;
    int fromX = x, fromY = y;
    switch (distortion) {
      case Distortion::Cylinder:
        // Angles above and below the axis give the same column: a quarter turn either way in a
        // picture 400 wide reads column 100.
        fromX = Truncate(std::abs(angle * source.width / 6.2831852));
        fromY = Truncate(source.height * radius / reach);
        break;
      case Distortion::Bathroom:
        // Each rib shows a stretch twice its width. With ribs of 32, x = 32 reads 16 and x = 63
        // reads 78.
        fromX = x + x % ribs - ribs / 2;
        break;
      case Distortion::Punch:
        // At reach 100 a radius of 50 reads from 25, which enlarges the middle; the pinch reads
        // from 70 and shrinks it. Both leave the centre and the rim in place.
        from = radius * radius / reach;
        break;
      case Distortion::Pinch:
        from = std::sqrt(radius * reach);
        break;
      case Distortion::Twirl:
        // The turn grows with the distance from the centre: at amount 50 and unit 1, a radius of
        // 100 turns by 2 radians.
        angle += radius / (amount * unit);
        break;
    }
    // Relies on the order of the enumerators: those before Cylinder change angle or radius and
    // have to be turned back into a place, the others have set it directly.
    if (distortion < Distortion::Cylinder) {
      fromX = centreX - Truncate(std::cos(angle) * from);
      fromY = centreY - Truncate(std::sin(angle) * from);
    }
    return source.Contains(fromX, fromY) ? source.At(fromX, fromY) : qRgb(0, 0, 0);
  });
}
