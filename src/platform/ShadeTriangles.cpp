#include "platform/ShadeTriangles.h"

#include "platform/TriangleRows.h"

namespace {

// Colours while a row is painted: whole numbers of 1/65536.
constexpr float kOne = 65536;
// Rounding never lifts a colour above its alpha, which would overflow when it is laid over others.
constexpr float kAlphaRounding = 0.75f, kColourRounding = 0.25f;

struct Steps {
  int part[4];

  explicit Steps(const Shade& shade) {
    for (int i = 0; i < 4; ++i) {
      const float highest = i == 0 ? 255 : shade.part[0];
      const float value = std::clamp(shade.part[i], 0.f, std::clamp(highest, 0.f, 255.f));
      part[i] = static_cast<int>((value + (i == 0 ? kAlphaRounding : kColourRounding)) * kOne);
    }
  }
  QRgb Pixel() const {
    return static_cast<QRgb>(part[0]) >> 16 << 24 | static_cast<QRgb>(part[1]) >> 16 << 16 |
           static_cast<QRgb>(part[2]) >> 16 << 8 | static_cast<QRgb>(part[3]) >> 16;
  }
};

void PaintRow(QRgb* pixels, int count, const Shade& first, const Shade& last) {
  Steps now(first);
  const Steps end(last);
  int step[4] = {};
  if (count > 1)
    for (int i = 0; i < 4; ++i) step[i] = (end.part[i] - now.part[i]) / (count - 1);
  for (int x = 0; x < count; ++x) {
    pixels[x] = now.Pixel();
    for (int i = 0; i < 4; ++i) now.part[i] += step[i];
  }
}

}  // namespace

ShadeTriangles::ShadeTriangles(QImage& picture)
    : m_pixels(reinterpret_cast<QRgb*>(picture.bits())),
      m_width(picture.width()),
      m_height(picture.height()),
      m_stride(static_cast<int>(picture.bytesPerLine() / 4)) {}

void ShadeTriangles::Paint(const ShadedPoint& a, const ShadedPoint& b, const ShadedPoint& c) {
  const Vector ab = b.at - a.at, ac = c.at - a.at;
  const double area = Cross(ab, ac);
  if (std::abs(area) < 1e-6) return;
  Shade slopeX, slopeY;
  for (int i = 0; i < 4; ++i) {
    const double toB = (b.shade.part[i] - a.shade.part[i]) / area,
                 toC = (c.shade.part[i] - a.shade.part[i]) / area;
    slopeX.part[i] = static_cast<float>(toB * ac.y - toC * ab.y);
    slopeY.part[i] = static_cast<float>(toC * ab.x - toB * ac.x);
  }
  const auto shadeAt = [&](double x, double y) {
    const auto right = static_cast<float>(x - a.at.x), below = static_cast<float>(y - a.at.y);
    Shade shade;
    for (int i = 0; i < 4; ++i)
      shade.part[i] = a.shade.part[i] + slopeX.part[i] * right + slopeY.part[i] * below;
    return shade;
  };
  ForEachTriangleRow({a.at, b.at, c.at}, m_width, m_height, [&](int row, int first, int last) {
    PaintRow(m_pixels + static_cast<size_t>(row) * m_stride + first, last - first + 1,
             shadeAt(first + 0.5, row + 0.5), shadeAt(last + 0.5, row + 0.5));
  });
}
