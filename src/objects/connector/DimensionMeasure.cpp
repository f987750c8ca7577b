#include "objects/connector/DimensionLines.h"

namespace {

double MeasuredLength(const CConnector& dimension, const DimensionRow& row) {
  // A line that was turned ends between whole units.
  const std::vector<PointF> exact = dimension.Exactly().points;
  const auto end = [&](size_t i) { return i < exact.size() ? exact[i] : ToFloat(dimension.m_points[i]); };
  const bool hasOwnLine = row.form == DimensionForm::Sideways || row.form == DimensionForm::Upright;
  return hasOwnLine ? Distance(end(2), end(3)) : Distance(end(0), end(1));
}

}  // namespace

QString MeasureDimension(const CConnector& dimension, Measure measure) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return {};
  if (row->form == DimensionForm::Arc) return DecimalText(static_cast<double>(SweepOf(dimension)), 2);
  return measure.Text(MeasuredLength(dimension, *row));
}
