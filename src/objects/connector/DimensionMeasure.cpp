#include "objects/connector/DimensionLines.h"
#include "platform/Measure.h"

namespace {

double MeasuredLength(const CConnector& dimension, const DimensionRow& row) {
  const auto& p = dimension.m_points;
  const bool hasOwnLine = row.form == DimensionForm::Sideways || row.form == DimensionForm::Upright;
  const auto& [from, to] = hasOwnLine ? std::pair(p[2], p[3]) : std::pair(p[0], p[1]);
  return std::hypot(to.x - from.x, to.y - from.y);
}

}  // namespace

QString MeasureDimension(const CConnector& dimension) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return {};
  if (row->form == DimensionForm::Arc)
    return QString::number(static_cast<double>(SweepOf(dimension)), 'f', 2);
  return Measure::Current().Text(MeasuredLength(dimension, *row));
}
