#include "document/records/PointRecords.h"

#include <cstring>

#include "platform/VectorPath.h"

namespace {

struct PointRecord {
  PointF point;
  std::uint8_t type = PathPoint::kLine;
  std::uint8_t reserved[3] = {};
};
static_assert(sizeof(PointRecord) == kPointRecordSize);

}  // namespace

qint64 PointRecordsLength(int count) { return count < 0 ? -1 : qint64{count} * kPointRecordSize; }

void WritePointRecords(std::span<const PointF> points, std::span<const std::uint8_t> types,
                       QByteArray& bytes) {
  for (size_t i = 0; i < points.size(); ++i) {
    const PointRecord record{points[i], i < types.size() ? types[i] : PathPoint::kLine};
    bytes.append(reinterpret_cast<const char*>(&record), sizeof record);
  }
}

void ReadPointRecords(std::span<const char> bytes, std::vector<PointF>& points,
                      std::vector<std::uint8_t>& types) {
  points.clear();
  types.clear();
  for (; bytes.size() >= kPointRecordSize; bytes = bytes.subspan(kPointRecordSize)) {
    PointRecord record;
    std::memcpy(&record, bytes.data(), sizeof record);
    points.push_back(record.point);
    types.push_back(record.type);
  }
}
