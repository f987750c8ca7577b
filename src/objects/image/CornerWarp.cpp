#include "objects/image/CornerWarp.h"

#include "objects/image/PixelLoops.h"

CornerMap::CornerMap(const std::array<PointF, 4>& corners) : m_origin(corners[0]) {
  const auto way = [&](int corner) {
    return Vector{double(corners[corner].x) - m_origin.x, double(corners[corner].y) - m_origin.y};
  };
  m_across = way(1);
  m_down = way(2);
  m_both = {way(3).x - m_across.x - m_down.x, way(3).y - m_across.y - m_down.y};
}

PointF CornerMap::PlaceOf(double across, double down) const {
  const double x = m_across.x * across + m_down.x * down + m_both.x * across * down;
  const double y = m_across.y * across + m_down.y * down + m_both.y * across * down;
  return m_origin + PointF{static_cast<float>(x), static_cast<float>(y)};
}

CornerShare CornerMap::Find(double x, double y) const {
  const Vector way{x - m_origin.x, y - m_origin.y};
  const double square = m_both.Cross(m_down), linear = m_across.Cross(m_down) + way.Cross(m_both),
               constant = way.Cross(m_across);
  if (std::abs(square) < 1e-6) return linear == 0 ? CornerShare() : At(way, -constant / linear);
  const double root = linear * linear - 4 * constant * square;
  if (root < 0) return {};
  // Of nearly parallel edges one solution lies so far off that its distances tell nothing.
  const double sum = -(linear + std::copysign(std::sqrt(root), linear)) / 2;
  const CornerShare far = At(way, sum / square), near = At(way, sum != 0 ? constant / sum : 0);
  const auto off = [](const CornerShare& share) {
    return std::max(std::abs(share.across - 0.5), std::abs(share.down - 0.5));
  };
  return off(far) < off(near) ? far : near;
}

CornerShare CornerMap::At(Vector way, double down) const {
  const Vector line{m_across.x + m_both.x * down, m_across.y + m_both.y * down};
  const double across = std::abs(line.x) > std::abs(line.y) ? (way.x - m_down.x * down) / line.x
                        : line.y != 0                       ? (way.y - m_down.y * down) / line.y
                                                            : -1;
  const Vector column{m_down.x + m_both.x * across, m_down.y + m_both.y * across};
  const double area = std::abs(line.Cross(column));
  const double width = area / std::max(column.Length(), 1e-6), height = area / std::max(line.Length(), 1e-6);
  return {across, down, std::min(std::min(across, 1 - across) * width, std::min(down, 1 - down) * height)};
}

namespace {

// Between the four nearest pixels; beyond the picture its edge goes on.
std::array<double, 4> Sample(const QImage& image, double x, double y) {
  const double left = std::floor(x), top = std::floor(y);
  std::array<double, 4> sum{};
  for (int dy = 0; dy < 2; ++dy) {
    const double shareY = dy ? y - top : 1 - (y - top);
    const int row = std::clamp(static_cast<int>(top) + dy, 0, image.height() - 1);
    const auto* line = reinterpret_cast<const QRgb*>(image.constScanLine(row));
    for (int dx = 0; dx < 2; ++dx) {
      const double share = shareY * (dx ? x - left : 1 - (x - left));
      const QRgb pixel = line[std::clamp(static_cast<int>(left) + dx, 0, image.width() - 1)];
      for (int channel = 0; channel < 4; ++channel) sum[channel] += share * (pixel >> 8 * channel & 0xFF);
    }
  }
  return sum;
}

}  // namespace

Picture WarpToCorners(const Picture& picture, const std::array<PointF, 4>& corners, const RectF& box,
                      float scale) {
  std::array<PointF, 4> places;
  std::ranges::transform(corners, places.begin(), [&](PointF corner) {
    return (corner - PointF{box.x, box.y}) * scale;
  });
  QImage result(std::max(1, Truncate(std::ceil(box.width * scale))),
                std::max(1, Truncate(std::ceil(box.height * scale))), QImage::Format_ARGB32_Premultiplied);
  if (result.isNull() || picture.IsNull()) return {};
  const double longest = std::max(Distance(places[0], places[1]), Distance(places[2], places[3]));
  const QImage source = picture.PaintView(longest / picture.Width());
  const CornerMap map(places);
  ChangePixels(result, [&](QRgb, int x, int y) -> QRgb {
    const CornerShare share = map.Find(x + 0.5, y + 0.5);
    const double covered = std::clamp(share.inside + 0.5, 0.0, 1.0);
    if (!(covered > 0)) return 0;
    const auto colour =
        Sample(source, share.across * source.width() - 0.5, share.down * source.height() - 0.5);
    QRgb pixel = 0;
    for (int channel = 0; channel < 4; ++channel)
      pixel |= static_cast<QRgb>(colour[channel] * covered + 0.5) << 8 * channel;
    return pixel;
  });
  return Picture(result, picture.IsPhotograph());
}
