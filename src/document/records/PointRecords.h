#pragma once

#include <span>
#include <vector>

#include <QByteArray>

#include "platform/Geometry.h"

// The points that follow a record: 12 bytes each, two coordinates and the type.
constexpr int kPointRecordSize = 12;

// −1 for a count that makes no sense.
qint64 PointRecordsLength(int count);
// Points beyond the end of the types are lines.
void WritePointRecords(std::span<const PointF> points, std::span<const std::uint8_t> types,
                       QByteArray& bytes);
void ReadPointRecords(std::span<const char> bytes, std::vector<PointF>& points,
                      std::vector<std::uint8_t>& types);
