#include "objects/connector/DimensionLines.h"
#include "platform/Measure.h"

namespace {

double MeasuredLength(const CConnector& dimension, const DimensionRow& row) {
  const auto& p = dimension.m_points;
  if (row.form == DimensionForm::Sideways) return std::abs(p[3].x - p[2].x);
  if (row.form == DimensionForm::Upright) return std::abs(p[3].y - p[2].y);
  return std::hypot(p[1].x - p[0].x, p[1].y - p[0].y);
}

}  // namespace

QString MeasureDimension(const CConnector& dimension) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return {};
  if (row->form == DimensionForm::Arc)
    return QString::number(static_cast<double>(SweepOf(dimension)), 'f', 2);
  return Measure::Current().Text(MeasuredLength(dimension, *row));
}
