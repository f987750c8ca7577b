#include <atomic>

#include "objects/connector/DimensionLines.h"
#include "platform/Settings.h"

namespace {

struct UnitRow {
  double length;  // of a page unit
  int decimals;
};

// By MeasuringUnit.
constexpr std::array<UnitRow, 5> kUnits{{{1, 0},
                                         {25.4 / kUnitsPerInch, 3},
                                         {2.54 / kUnitsPerInch, 3},
                                         {1 / kUnitsPerInch, 3},
                                         {0.0254 / kUnitsPerInch, 3}}};

struct Measure {
  MeasuringUnit unit;
  int scale;
};

Measure MeasureOfSettings() { return {CurrentSettings().rulerUnit, CurrentSettings().drawingScale}; }

std::atomic<Measure>& CurrentMeasure() {
  static std::atomic<Measure> measure = MeasureOfSettings();
  return measure;
}

double MeasuredLength(const CConnector& dimension, const DimensionRow& row) {
  const auto& p = dimension.m_points;
  if (row.form == DimensionForm::Sideways) return std::abs(p[3].x - p[2].x);
  if (row.form == DimensionForm::Upright) return std::abs(p[3].y - p[2].y);
  return std::hypot(p[1].x - p[0].x, p[1].y - p[0].y);
}

}  // namespace

void TakeMeasureFromSettings() { CurrentMeasure() = MeasureOfSettings(); }

QString MeasureDimension(const CConnector& dimension) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return {};
  if (row->form == DimensionForm::Arc)
    return QString::number(static_cast<double>(SweepOf(dimension)), 'f', 2);
  const Measure measure = CurrentMeasure();
  const UnitRow& unit = kUnits[static_cast<size_t>(measure.unit)];
  const double length = MeasuredLength(dimension, *row) * measure.scale * unit.length;
  return unit.decimals == 0 ? QString::number(std::floor(length))
                            : QString::number(length, 'f', unit.decimals);
}
