#include "view/StatusTexts.h"

#include <array>

namespace {

struct UnitRow {
  double length;  // of a page unit
  const char* name;
};
constexpr std::array<UnitRow, 5> kUnits{{
    {1, "pixel"},
    {0.264583333, "millimeter"},
    {0.0264583333, "centimeter"},
    {1 / kUnitsPerInch, "inch"},
    {0.000264583333, "meter"},
}};

QString Length(double units, MeasuringUnit unit) {
  if (unit == MeasuringUnit::Pixel) return QString::number(Truncate(units));
  return QString::number(LengthIn(unit, units), 'f', 3);
}

}  // namespace

double LengthIn(MeasuringUnit unit, double pageUnits) {
  return pageUnits * kUnits[static_cast<size_t>(unit)].length;
}

QString MousePositionText(PointF at, MeasuringUnit unit) {
  return QStringLiteral("Left:%1 x Top:%2").arg(Length(at.x, unit), Length(at.y, unit));
}

QString FrameText(const Rect& frame, MeasuringUnit unit) {
  return QStringLiteral("Left:%1 x Top:%2   Width:%3 x Height:%4, Unit:%5")
      .arg(Length(frame.left, unit), Length(frame.top, unit), Length(frame.Width(), unit),
           Length(frame.Height(), unit), QLatin1String(kUnits[static_cast<size_t>(unit)].name));
}

QString ObjectStatusText(const Page& page, MeasuringUnit unit) {
  const CDiagramObject* current = page.Current();
  return current ? FrameText(current->m_rect, unit) : QString();
}

QString SelectionLayerText(const Page& page) {
  const CDiagramObject* current = page.Current();
  const int layer = current ? current->m_layerIndex : -1;
  if (layer < 0 || layer >= PageProperties::kLayerCount) return {};
  return QStringLiteral("Selected object(s) on ") + page.Properties().layers[static_cast<size_t>(layer)].name;
}
