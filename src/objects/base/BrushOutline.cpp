#include "objects/base/BrushOutline.h"

#include <QDataStream>

#include "platform/PathRecords.h"

namespace {

void UseFileNumbers(QDataStream& stream) {
  stream.setByteOrder(QDataStream::LittleEndian);
  stream.setFloatingPointPrecision(QDataStream::SinglePrecision);
}

// What lies far beyond its frame comes from a damaged file. Along a line it would become endless.
bool LiesAbout(const VectorPath& path, const RectF& frame) {
  constexpr float kFarthest = 3;
  const RectF reach = frame.Inflated(kFarthest * frame.width, kFarthest * frame.height);
  return std::ranges::all_of(path.Points(), [&](PointF point) { return reach.Contains(point); });
}

}  // namespace

BrushOutline::BrushOutline(VectorPath path, float width, float height) {
  // Also false for what is no number.
  const bool hasExtent = width > 0 && height > 0 && width < 1e6f && height < 1e6f;
  if (hasExtent && !path.IsEmpty() && LiesAbout(path, {0, 0, width, height}))
    m_content = std::make_shared<const Content>(Content{std::move(path), width, height});
}

BrushOutline::BrushOutline(const QByteArray& bytes) {
  if (bytes.isEmpty()) return;
  QDataStream stream(bytes);
  UseFileNumbers(stream);
  float width = 0, height = 0;
  qint32 count = 0;
  stream >> width >> height >> count;
  if (stream.status() != QDataStream::Ok || count < 1 || count > kMostRecordPoints) return;
  std::vector<PointF> points(static_cast<size_t>(count));
  std::vector<std::uint8_t> types(points.size());
  for (PointF& point : points) stream >> point.x >> point.y;
  for (std::uint8_t& type : types) stream >> type;
  if (stream.status() == QDataStream::Ok)
    *this = BrushOutline(VectorPath(std::move(points), std::move(types)), width, height);
}

QByteArray BrushOutline::Bytes() const {
  QByteArray bytes;
  if (IsEmpty()) return bytes;
  QDataStream stream(&bytes, QDataStream::WriteOnly);
  UseFileNumbers(stream);
  stream << Width() << Height() << static_cast<qint32>(Path().PointCount());
  for (const PointF point : Path().Points()) stream << point.x << point.y;
  for (const std::uint8_t type : Path().Types()) stream << type;
  return bytes;
}

bool BrushOutline::operator==(const BrushOutline& other) const {
  if (m_content == other.m_content) return true;
  return m_content && other.m_content && Width() == other.Width() && Height() == other.Height() &&
         Path() == other.Path();
}
