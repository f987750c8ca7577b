/*
 * Compares the blurs with slow, direct calculations of the same result. A repeatable noise picture
 * is blurred in place, while the untouched source serves to work out each expected pixel. The
 * averaging blur is checked on all channels, the Gaussian one through its kernel, along one line,
 * and by comparing its two directions with each other.
 */
#include <gtest/gtest.h>
#include <numeric>

#include "platform/Blur.h"

namespace {

// Every pixel another, translucent ones among them.
QImage Noise(int width, int height) {
  QImage image(width, height, QImage::Format_ARGB32);
  std::uint32_t value = 1;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      value = value * 1664525 + 1013904223;
      image.setPixel(x, y, value % 3 ? value : value | 0xFF000000);
    }
  return image;
}

// The window runs from x - reach up to, but not including, x + reach, so it is even in width and
// lies half a pixel off centre: a size of 9 gives a reach of 4 and 8 columns. At the border it
// shrinks, and the sum is divided by the pixels really there, rounding down. The reach must be at
// least 1, or the count would be 0.
Argb MeanAbout(const QImage& image, int reach, int x, int y) {
  int sums[4] = {}, count = 0;
  for (int j = std::max(0, y - reach); j < std::min(y + reach, image.height()); ++j)
    for (int i = std::max(0, x - reach); i < std::min(x + reach, image.width()); ++i, ++count)
      for (int channel = 0; channel < 4; ++channel) sums[channel] += image.pixel(i, j) >> 8 * channel & 0xFF;
  Argb mean = 0;
  for (int channel = 0; channel < 4; ++channel)
    mean |= static_cast<Argb>(sums[channel] / count) << 8 * channel;
  return mean;
}

}  // namespace

TEST(Blur, AveragesTheSourceAboutEachPixel) {
  for (const auto& [width, height, size] : {std::array{70, 40, 9}, {5, 3, 20}, {1, 1, 4}, {900, 300, 6}}) {
    const QImage source = Noise(width, height);
    QImage all = source, translucent = source;
    AverageBlurBitmap(all, static_cast<float>(size));
    AverageBlurBitmap(translucent, static_cast<float>(size), true);
    int wrong = 0;
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) {
        const Argb mean = MeanAbout(source, size / 2, x, y), pixel = source.pixel(x, y);
        wrong += all.pixel(x, y) != mean;
        // With the flag set, opaque pixels keep their colour, yet still count in the mean of their
        // translucent neighbours.
        wrong += translucent.pixel(x, y) != (AlphaOf(pixel) == 255 ? pixel : mean);
      }
    EXPECT_EQ(wrong, 0) << width << " x " << height;
  }
}

TEST(Blur, MakesTheGaussianKernel) {
  EXPECT_EQ(MakeGaussianKernel(0), std::vector<float>{1});
  // A radius of 4 gives 2 * 4 + 1 = 9 weights, with the pixel itself in the middle.
  EXPECT_EQ(MakeGaussianKernel(4).size(), 9u);
  const std::vector<float> kernel = MakeGaussianKernel(30);
  EXPECT_NEAR(std::accumulate(kernel.begin(), kernel.end(), 0.0), 1, 1e-5);
  EXPECT_EQ(kernel.front(), kernel.back());
}

// A line is convolved with the kernel, of which only the part within the picture counts.
TEST(Blur, ConvolvesWithTheGaussianKernel) {
  // A width of 3 with a radius of 4 cuts the kernel on both sides at each pixel; the long radius
  // is allowed a difference of one level.
  for (const auto& [width, radius, tolerance] : {std::array{3, 4, 0}, {60, 4, 0}, {400, 60, 1}}) {
    const QImage source = Noise(width, 2);
    QImage blurred = source;
    GaussianBlurBits(blurred, static_cast<float>(radius), BlurDirection::Across);
    const std::vector<float> kernel = MakeGaussianKernel(static_cast<float>(radius));
    const int reach = static_cast<int>(kernel.size() / 2);
    for (int x = 0; x < width; ++x) {
      double sum = 0, weight = 0;
      for (int i = std::max(0, x - reach); i <= std::min(width - 1, x + reach); ++i) {
        // Maps the neighbour to its weight: with a reach of 4, i = x - 4 takes weight 0 and i = x
        // weight 4.
        weight += kernel[i - x + reach];
        sum += kernel[i - x + reach] * qGreen(source.pixel(i, 1));
      }
      // Dividing by the weights used keeps the borders from darkening where part of the kernel
      // falls outside.
      EXPECT_NEAR(qGreen(blurred.pixel(x, 1)), std::floor(sum / weight + 0.5), tolerance) << x;
    }
  }
}

TEST(Blur, TheTwoDirectionsMirrorEachOther) {
  // Flipping top to bottom and then turning by 90 degrees swaps rows and columns, pixel (x, y)
  // going to (y, x). Blurring upright and then swapping must equal blurring the swapped picture
  // across, to the last bit.
  const QImage source = Noise(50, 80), turned = source.mirrored().transformed(QTransform().rotate(90));
  QImage upright = source, across = turned;
  GaussianBlurBits(upright, 7, BlurDirection::Upright);
  GaussianBlurBits(across, 7, BlurDirection::Across);
  EXPECT_EQ(upright.mirrored().transformed(QTransform().rotate(90)), across);
}
