#include "platform/Blur.h"

#include <array>
#include <numeric>

#include "platform/Geometry.h"
#include "platform/Parallel.h"

namespace {

// The four channels of a pixel side by side, reckoned with at once.
using Channels [[gnu::vector_size(16)]] = int;

// --- Box average: a window slides along each row over sums that slide down the columns ---

// The part of a window from place − reach up to but not including place + reach that lies within `count`.
struct Window {
  int begin;
  int end;

  Window(int place, int reach, int count)
      : begin(std::max(0, place - reach)), end(std::min(place + reach, count)) {}
  int Length() const { return end - begin; }
};

class ColumnSums {
public:
  ColumnSums(const QImage& image, int reach, int row)
      : m_image(image),
        m_reach(reach),
        m_rows(row, reach, image.height()),
        m_sums(static_cast<size_t>(image.width())) {
    for (int y = m_rows.begin; y < m_rows.end; ++y) Add(y, 1);
  }

  void MoveTo(int row) {
    const Window next(row, m_reach, m_image.height());
    if (next.begin > m_rows.begin) Add(m_rows.begin, -1);
    if (next.end > m_rows.end) Add(m_rows.end, 1);
    m_rows = next;
  }

  int RowCount() const { return m_rows.Length(); }
  const Channels& At(int x) const { return m_sums[static_cast<size_t>(x)]; }

private:
  void Add(int y, int sign) {
    const uchar* pixels = m_image.constScanLine(y);
    int* const sums = reinterpret_cast<int*>(m_sums.data());
    for (size_t i = 0; i < 4 * m_sums.size(); ++i) sums[i] += sign * pixels[i];
  }

  const QImage& m_image;
  const int m_reach;
  Window m_rows;
  std::vector<Channels> m_sums;
};

// `Number` is exact enough for the means of such windows.
template <class Number>
void AverageRow(const ColumnSums& columns, int reach, int width, uchar* target) {
  using Numbers [[gnu::vector_size(4 * sizeof(Number))]] = Number;
  Channels sums{};
  Window window(0, reach, width);
  for (int x = window.begin; x < window.end; ++x) sums += columns.At(x);
  Number share = 0;
  for (int x = 0, length = 0; x < width; ++x, target += 4) {
    const Window next(x, reach, width);
    if (next.begin > window.begin) sums -= columns.At(window.begin);
    if (next.end > window.end) sums += columns.At(window.end);
    window = next;
    if (window.Length() != length) {
      length = window.Length();
      share = 1 / (static_cast<Number>(length) * static_cast<Number>(columns.RowCount()));
    }
    // The half keeps a whole mean from falling below itself.
    const Numbers means = (__builtin_convertvector(sums, Numbers) + Number(0.5)) * share;
    const Channels whole = __builtin_convertvector(means, Channels);
    for (int channel = 0; channel < 4; ++channel) target[channel] = static_cast<uchar>(whole[channel]);
  }
}

void KeepOpaquePixels(const QImage& source, int y, uchar* target) {
  const uchar* pixels = source.constScanLine(y);
  for (int x = 0; x < source.width(); ++x)
    if (pixels[4 * x + 3] == 255) std::copy_n(pixels + 4 * x, 4, target + 4 * x);
}

// --- Gaussian: a pile of centred boxes, each a difference of running sums ---

struct Box {
  int reach;  // it covers 2 · reach + 1 pixels
  float height;
};

// Up to 16 boxes hold the kernel as it is; a wider one is cut into 16 levels, which no eye can tell apart.
std::vector<Box> PileUp(const std::vector<float>& kernel) {
  constexpr int kMostBoxes = 16;
  const int reach = static_cast<int>(kernel.size() / 2);
  std::vector<Box> boxes;
  float below = 0;
  for (int outer = reach; outer >= 0;) {
    const int left = kMostBoxes - static_cast<int>(boxes.size());
    const int width = (outer + left) / left;
    float level = 0;
    for (int i = 0; i < width; ++i) level += kernel[reach + outer - i] / static_cast<float>(width);
    boxes.push_back({outer, level - below});
    below = level;
    outer -= width;
  }
  return boxes;
}

using FloatChannels [[gnu::vector_size(16)]] = float;

class GaussianLine {
public:
  GaussianLine(const std::vector<Box>& boxes, int length)
      : m_boxes(boxes),
        m_length(length),
        m_margin(boxes.front().reach),
        m_running(static_cast<size_t>(length) + 2 * m_margin + 1),
        m_scale(length) {
    // Near the ends only the weights within the line count.
    for (int p = 0; p < length; ++p) {
      float weight = 0;
      for (const auto& [reach, height] : boxes)
        weight += height * static_cast<float>(std::min(length, p + reach + 1) - std::max(0, p - reach));
      m_scale[p] = 1 / weight;
    }
  }

  // Pixels lie `step` bytes apart.
  void Blur(uchar* line, qsizetype step) {
    // Beyond both ends the sums stay as they are, as if nothing lay there.
    Channels* const running = &m_running[m_margin];
    for (int p = 0; p < m_length; ++p) {
      const uchar* pixel = line + p * step;
      running[p + 1] = running[p] + Channels{pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    std::fill_n(running + m_length + 1, m_margin, running[m_length]);

    for (int p = 0; p < m_length; ++p) {
      FloatChannels sum{};
      for (const auto& [reach, height] : m_boxes)
        sum += height * __builtin_convertvector(running[p + reach + 1] - running[p - reach], FloatChannels);
      const Channels rounded = __builtin_convertvector(sum * m_scale[p] + 0.5f, Channels);
      for (int channel = 0; channel < 4; ++channel)
        line[p * step + channel] = static_cast<uchar>(std::min(rounded[channel], 255));
    }
  }

private:
  const std::vector<Box>& m_boxes;
  const int m_length;
  const int m_margin;
  std::vector<Channels> m_running;
  std::vector<float> m_scale;
};

void BlurLines(uchar* pixels, int lines, qsizetype lineStep, int length, qsizetype pixelStep,
               const std::vector<Box>& boxes) {
  ParallelFor(lines, RowGrain(length), [&](int begin, int end) {
    GaussianLine line(boxes, length);
    for (int i = begin; i < end; ++i) line.Blur(pixels + i * lineStep, pixelStep);
  });
}

}  // namespace

void AverageBlurBitmap(QImage& image, float size, bool onlyTranslucent) {
  const int reach = std::clamp(Truncate(size), 0, 1 << 15) / 2;
  if (image.isNull() || reach == 0) return;
  image.convertTo(QImage::Format_ARGB32);
  QImage result(image.size(), QImage::Format_ARGB32);
  uchar* const target = result.bits();
  // Of so few pixels, single precision gives the same means.
  constexpr int kSmallReach = 30;
  const auto averageRow = reach <= kSmallReach ? AverageRow<float> : AverageRow<double>;
  ParallelFor(image.height(), std::max(RowGrain(image.width()), reach), [&](int begin, int end) {
    ColumnSums columns(image, reach, begin);
    for (int y = begin; y < end; ++y) {
      columns.MoveTo(y);
      uchar* const row = target + y * result.bytesPerLine();
      averageRow(columns, reach, image.width(), row);
      if (onlyTranslucent) KeepOpaquePixels(image, y, row);
    }
  });
  image = result;
}

std::vector<float> MakeGaussianKernel(float radius) {
  constexpr int kSamples = 50;
  const double deviation = std::abs(radius / 2) + 0.25, farthest = 2 * deviation;
  const auto density = [&](double distance) {
    return std::exp(-distance * distance / (2 * deviation * deviation));
  };
  const int reach = std::max(0, Truncate(std::ceil(farthest - 0.5)));
  std::vector<double> weights(2 * static_cast<size_t>(reach) + 1);
  // Each weight is the mean over its pixel's width; the middle one that of one more sample, past its edge.
  for (int sample = 0; sample <= kSamples; ++sample)
    weights[reach] += density(0.5 + sample / 50.0) / (kSamples + 1);
  for (int i = 1; i <= reach; ++i) {
    for (int sample = 1; sample <= kSamples; ++sample)
      if (const double distance = i - 0.5 + sample / 50.0; distance <= farthest)
        weights[reach + i] += density(distance) / kSamples;
    weights[reach - i] = weights[reach + i];
  }
  const double sum = std::accumulate(weights.begin(), weights.end(), 0.0);
  std::vector<float> kernel;
  for (const double weight : weights) kernel.push_back(static_cast<float>(weight / sum));
  return kernel;
}

void GaussianBlurBits(QImage& image, float radius, BlurDirection direction) {
  // Wider ones than any page come only from damaged files.
  constexpr float kWidest = 4000;
  const std::vector<Box> boxes = PileUp(MakeGaussianKernel(std::clamp(radius, -kWidest, kWidest)));
  if (image.isNull() || boxes.size() < 2) return;
  image.convertTo(QImage::Format_ARGB32);
  uchar* const pixels = image.bits();
  const qsizetype rowStep = image.bytesPerLine();
  if (direction != BlurDirection::Upright)
    BlurLines(pixels, image.height(), rowStep, image.width(), 4, boxes);
  if (direction != BlurDirection::Across) BlurLines(pixels, image.width(), 4, image.height(), rowStep, boxes);
}
