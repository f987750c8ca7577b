#include <QLocale>

#include "Sheet.h"
#include "document/PagePainter.h"
#include "objects/chart/ChartTable.h"
#include "objects/chart/GraphObject.h"

namespace {

SheetCell Chart(const QString& label, int kind, const std::function<void(CGraphObject&)>& change = {}) {
  return {label, [=](Canvas& canvas, const RectF& box) {
            CGraphObject chart;
            chart.chartKind = kind;
            chart.seriesCount = kind == 13 ? 2 : 3;
            chart.categoryCount = 4;
            chart.m_rect = Truncate(box);
            chart.FillSampleData();
            if (change) change(chart);
            chart.CorrectValues();
            chart.Render(canvas, PageState());
          }};
}

// Every kind, each changed alike.
std::function<Sheet()> AllKinds(const std::function<void(CGraphObject&)>& change = {}) {
  return [=] {
    Sheet sheet{{}, 300, 300};
    for (int kind = 0; kind < kChartKindCount; ++kind) {
      if (kind % 8 == 0) sheet.rows.emplace_back();
      sheet.rows.back().push_back(
          Chart(QStringLiteral("%1 %2").arg(kind).arg(ChartKinds()[kind].name), kind, change));
    }
    return sheet;
  };
}

void Resize(CGraphObject& chart, int series, int categories) {
  chart.seriesCount = series;
  chart.categoryCount = categories;
  chart.FillSampleData();
  chart.showValues = true;
}

const SheetEntry kinds("charts", AllKinds());
const SheetEntry values("chart-values", AllKinds([](CGraphObject& chart) { chart.showValues = true; }));
const SheetEntry year("chart-year", AllKinds([](CGraphObject& chart) {
                        Resize(chart, 3, 12);
                        for (int i = 0; i < 12; ++i)
                          chart.categories[i].label = QLocale::c().monthName(i + 1, QLocale::ShortFormat);
                        chart.categoryLabelsAreText = true;
                        for (ChartSeries& series : chart.series)
                          for (std::optional<float>& value : series.values)
                            value = value.value_or(0) * 103.5f;
                      }));
const SheetEntry tenSeries("chart-ten-series", AllKinds([](CGraphObject& chart) { Resize(chart, 10, 6); }));
const SheetEntry smallValues("chart-small", AllKinds([](CGraphObject& chart) {
                               Resize(chart, 3, 4);
                               for (ChartSeries& series : chart.series)
                                 for (std::optional<float>& value : series.values)
                                   value = value.value_or(0) * 0.00007f;
                             }));
const SheetEntry minimum("chart-minimum", AllKinds([](CGraphObject& chart) {
                           Resize(chart, 3, 4);
                           chart.valueAxisMin = 15;
                         }));
const SheetEntry titles("chart-titles", AllKinds([](CGraphObject& chart) {
                          Resize(chart, 3, 4);
                          chart.hideTitle = false;
                          chart.title = "Turnover";
                          chart.xAxisTitle = "Quarter";
                          chart.yAxisTitle = "Thousands";
                        }));

void NameAll(CGraphObject& chart, const QString& category, const QString& series) {
  for (int i = 0; i < chart.categoryCount; ++i) chart.categories[i].label = category + QString::number(i + 1);
  for (int i = 0; i < chart.seriesCount; ++i) chart.series[i].name = series + QString::number(i + 1);
  chart.categoryLabelsAreText = true;
}

void Title(CGraphObject& chart) {
  chart.hideTitle = false;
  chart.title = "Turnover of the shop";
  chart.yAxisTitle = "Thousands";
  chart.xAxisTitle = "Quarter";
}

void Many(CGraphObject& chart) {
  chart.categoryCount = 40;
  chart.seriesCount = 6;
  chart.FillSampleData();
}

void Values(CGraphObject& chart) { chart.showValues = true; }

void Uneven(CGraphObject& chart) {
  const float values[] = {47.5f, -12, 83, 31, -60, 5, 18, 22, 71, 9, 14, 90};
  for (int i = 0; i < 12; ++i) chart.series[i / 4].values[i % 4] = values[i];
}

const SheetEntry looks("chart-looks", [] {
  using Change = std::function<void(CGraphObject&)>;
  const std::pair<const char*, Change> changes[] = {
      {"titles", Title},
      {"titles, legend right",
       [](CGraphObject& chart) {
         Title(chart);
         chart.legendPosition = LegendPosition::Right;
         chart.titleLetters.m_bold = true;
       }},
      {"titles, legend below, y title above",
       [](CGraphObject& chart) {
         Title(chart);
         chart.legendPosition = LegendPosition::Bottom;
         chart.yAxisTitlePosition = AxisTitlePosition::Top;
       }},
      {"values", Values},
      {"long names", [](CGraphObject& chart) { NameAll(chart, "Northern region ", "A longer name "); }},
      {"turned names",
       [](CGraphObject& chart) {
         NameAll(chart, "Region ", "S");
         chart.xLabelAngle = -90;
       }},
      {"many", Many},
      {"uneven", Uneven},
      {"style one, minor lines",
       [](CGraphObject& chart) {
         chart.coordinateStyle = CoordinateStyle::One;
         chart.showMinorGridLines = true;
         chart.axisLineWidth = 2;
       }},
      {"money",
       [](CGraphObject& chart) {
         Uneven(chart);
         chart.yAxisPrefix = "$ ";
         chart.yAxisSuffix = "k";
         chart.barFillStyle = BarFillStyle::Tube;
         chart.gridLineStyle = ChartLineStyle::DotDot;
         chart.showMinorGridLines = true;
       }},
  };
  Sheet sheet{{}, 300, 300};
  for (const int kind : {0, 7, 8, 12, 15, 16, 27, 29, 22}) {
    sheet.rows.emplace_back();
    for (const auto& [label, change] : changes) sheet.rows.back().push_back(Chart(label, kind, change));
  }
  return sheet;
});

}  // namespace
