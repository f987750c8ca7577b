#include "document/editing/ChartEditing.h"

#include "document/editing/Editing.h"
#include "objects/chart/ChartTable.h"
#include "platform/Settings.h"

const CGraphObject* CurrentChart(const Page& page) {
  return dynamic_cast<const CGraphObject*>(page.Current());
}

void PlaceChartAt(Page& page, int chartKind, Point at) {
  constexpr int kSide = 300;
  const Point corner{std::max(at.x, 0), std::max(at.y, 0)};
  auto chart = std::make_unique<CGraphObject>();
  chart->m_rect = {corner.x, corner.y, corner.x + kSide, corner.y + kSide};
  chart->chartKind = chartKind;
  // Two series are one set of points.
  constexpr int kPair = 2;
  const int least = TraitsOf(chartKind).seriesOfPoint;
  chart->seriesCount = least == kPair ? kPair : std::max(least, CurrentSettings().chartSeries);
  chart->categoryCount = CurrentSettings().chartSegments;
  chart->FillSampleData();
  EditStep step(page, QStringLiteral("Chart"));
  step.Select(step.Add(std::move(chart)).m_id);
  step.Commit();
}

void ChangeChart(Page& page, const ChartSettings& settings) {
  const CGraphObject* chart = CurrentChart(page);
  if (!chart || chart->Settings() == settings) return;
  EditCurrent(page, "Chart", KindBits(ObjectKind::Chart),
              [&](CDiagramObject& object) { static_cast<CGraphObject&>(object).Settings() = settings; });
}
