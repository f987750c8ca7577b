#include <QLocale>

#include "Sheet.h"
#include "document/PagePainter.h"
#include "document/editing/CellCopies.h"
#include "document/editing/ChartEditing.h"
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
                          for (std::optional<double>& value : series.values)
                            value = value.value_or(0) * 103.5f;
                      }));
const SheetEntry tenSeries("chart-ten-series", AllKinds([](CGraphObject& chart) { Resize(chart, 10, 6); }));
const SheetEntry smallValues("chart-small", AllKinds([](CGraphObject& chart) {
                               Resize(chart, 3, 4);
                               for (ChartSeries& series : chart.series)
                                 for (std::optional<double>& value : series.values)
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

// Rows end with "/", cells with "|".
constexpr std::pair<const char*, const char*> kTables[] = {
    {"accounts",
     "Purchases in May||||||/No.|Date|Item|Net|VAT|Gross/1|04.05.2026|Paper|€120.00|€22.80|€142.80/"
     "2|07.05.2026|Ink|€310.50|€59.00|€369.50/3|12.05.2026|Credit note|(€85.00)|(€16.15)|(€101.15)/"
     "4|20.05.2026|Postage|€64.20|€12.20|€76.40/Total|||€409.70|€77.85|€487.55"},
    {"club",
     "Name|Born|Spring Cup|Summer Cup|Autumn Cup|Place/Anna Berg|12.03.2011|14|18|11|2/"
     "Ben Ott|30.08.2010|21|16|19|1/Cara Lind|02.01.2012|9|12|15|3/David Roth|17.11.2011|7|–|13|4/"
     "Emma Falk|25.05.2010|6|8|5|5"},
    {"shops",
     "Shop|Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec/Mill Lane|4,200|3,900|4,600|4,800|5,100|5,600|"
     "5,900|5,700|5,000|4,700|5,200|7,900/Harbour|3,100|2,950|3,300|3,900|4,700|6,100|7,200|7,400|5,200|"
     "3,600|3,100|4,000/Station|6,100|6,000|6,300|6,200|6,400|6,300|5,800|5,600|6,300|6,500|6,600|7,100/"
     "Old Town|2,400|2,300|2,700|3,000|3,400|3,700|3,900|4,000|3,500|2,900|3,300|5,800/West Park|1,800|"
     "1,750|1,900|2,100|2,350|2,400|2,300|2,250|2,150|2,000|2,100|2,900/Airport|8,200|7,900|8,400|8,800|"
     "9,300|9,900|10,400|10,600|9,500|8,900|8,300|9,700"},
    {"prices", "Item|2025|2026/Tea|2.40|2.60/Milk|1.15|1.25/Juice|3.10|2.95/Bread|4.20|4.60"},
    {"members", "Year|Children|Adults|Seniors/2022|84|212|60/2023|91|205|66/2024|103|231|71/2025|118|240|75"},
    {"months",
     "Month|Turnover/Jan|12,400.50/Feb|11,250.00/Mar|13,900.75/Apr|14,100.00/May|15,020.20/Jun|14,800.00/"
     "Jul|12,100.00/Aug|11,900.00/Sep|15,300.00/Oct|16,000.00/Nov|17,250.00/Dec|21,400.00/Total|175,421.45"},
    {"votes", "Party|Votes/Green|40/Blue|30/Red|20/Yellow|6/White|3/Others|1"},
};

std::unique_ptr<CTableObject> TableOf(const char* texts) {
  std::vector<QStringList> lines;
  for (const QString& row : QString::fromUtf8(texts).split(u'/')) lines.push_back(row.split(u'|'));
  return TableOfTexts(lines);
}

// Every kind as a new chart of the table.
std::function<Sheet()> NewCharts(const char* texts) {
  return [=] {
    return AllKinds([table = std::shared_ptr(TableOf(texts))](CGraphObject& chart) {
      chart.Settings() = ChartOfTable(*table, chart.chartKind);
      chart.showValues = true;
    })();
  };
}

const SheetEntry ofSales("chart-new", NewCharts("Quarter|North|South|West/1st|24|18.5|12/2nd|31|22|9/"
                                                "3rd|28|30.5|4/4th|45|26|1"));
const SheetEntry ofLosses("chart-new-losses",
                          NewCharts("Year|Shop|Online|Fairs/2022|€1,240.50|€380.00|-€85.00/"
                                    "2023|€1,310.00|€612.40|-€640.00/2024|€980.25|€1,105.00|€22.00/"
                                    "2025|-€410.00|€1,730.80|€140.00"));

const SheetEntry ofTables("chart-tables", [] {
  Sheet sheet{{}, 300, 300};
  for (const auto& [label, texts] : kTables) {
    const std::unique_ptr<CTableObject> table = TableOf(texts);
    sheet.rows.emplace_back();
    for (const int kind : {0, 1, 2, 7, 8, 21, 27}) {
      const ChartSettings settings = ChartOfTable(*table, kind);
      sheet.rows.back().push_back(Chart(label, kind, [=](CGraphObject& chart) {
        chart.Settings() = settings;
        chart.showValues = true;
      }));
    }
  }
  return sheet;
});

}  // namespace
