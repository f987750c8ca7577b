#include <gtest/gtest.h>

#include <QImage>

#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/editing/ChartEditing.h"
#include "objects/chart/ChartLayout.h"
#include "objects/chart/GraphObject.h"

namespace {

ChartSettings Sample(int kind, int series = 3, int categories = 4) {
  ChartSettings chart;
  chart.chartKind = kind;
  chart.seriesCount = series;
  chart.categoryCount = categories;
  chart.FillSampleData();
  return chart;
}

// As it stands on a page.
ChartSettings Corrected(const ChartSettings& settings) {
  CGraphObject chart;
  chart.Settings() = settings;
  chart.CorrectValues();
  return chart.Settings();
}

QImage Paint(const ChartSettings& settings, int side = 300) {
  CGraphObject chart;
  chart.Settings() = Corrected(settings);
  chart.m_rect = {0, 0, side, side};
  QImage image(320, 320, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  Canvas canvas(painter);
  chart.Render(canvas, PageState());
  return image;
}

QStringList Numbers(const ChartScale& scale) {
  QStringList numbers;
  for (int i = 0; i <= scale.steps; ++i) numbers += scale.Text(scale.At(i));
  return numbers;
}

}  // namespace

TEST(Chart, NumbersItsValueAxisInEasySteps) {
  struct Case {
    int kind;
    std::vector<float> values;
    float least;
    float most;
    const char* numbers;
  };
  const Case cases[] = {
      {0, {10, 50}, 0, 0, "0 10 20 30 40 50"},
      {0, {80}, 0, 50, "0 16 32 48 64 80"},
      {0, {80}, 0, 100, "0 20 40 60 80 100"},
      {0, {47}, -10, 0, "0 10 20 30 40 50"},
      {0, {1, 2, 3}, 0, 0, "0 1 2 3 4 5"},
      {0, {1, 2.5, 3}, 0, 0, "0.00 0.60 1.20 1.80 2.40 3.00"},
      {0, {100}, 20, 0, "20 36 52 68 84 100"},
      {0, {5}, 20, 0, "0 1 2 3 4 5"},
      {0, {0, 0}, 0, 0, "0 1 2 3 4 5"},
      {0, {-20, 30}, 0, 0, "-20 -10 0 10 20 30"},
      {0, {3}, 0, 7, "0.00 1.40 2.80 4.20 5.60 7.00"},
      {9, {7}, 0, 0, "0% 20% 40% 60% 80% 100%"},
      {16, {-30, 40}, 0, 0, "-40 -32 -24 -16 -8 0 8 16 24 32 40"},
      {17, {5}, 0, 0, "-5% -4% -3% -2% -1% 0% 1% 2% 3% 4% 5%"},
  };
  for (const Case& one : cases) {
    ChartSettings chart;
    chart.chartKind = one.kind;
    chart.categoryCount = static_cast<int>(one.values.size());
    std::ranges::copy(one.values, chart.series[0].values.begin());
    chart.valueAxisMin = one.least;
    chart.valueAxisMax = one.most;
    EXPECT_EQ(Numbers(ValueScale(chart)).join(' ').toStdString(), one.numbers);
  }
  ChartSettings stacked = Sample(8, 2, 1);
  stacked.series[0].values[0] = 10;
  stacked.series[1].values[0] = 20;
  stacked.yAxisPrefix = QStringLiteral("$ ");
  EXPECT_EQ(Numbers(ValueScale(stacked)).last(), QStringLiteral("$ 30"));
}

TEST(Chart, KeepsTextsPlotAndLegendApart) {
  for (int kind = 0; kind < kChartKindCount; ++kind) {
    for (const LegendPosition legend : {LegendPosition::Right, LegendPosition::Top, LegendPosition::Bottom}) {
      for (const bool hasTitles : {false, true}) {
        ChartSettings chart = Sample(kind, 6, 12);
        chart.legendPosition = legend;
        chart.hideTitle = !hasTitles;
        chart.title = QStringLiteral("All that was sold in the shops of the north");
        if (hasTitles) chart.xAxisTitle = chart.yAxisTitle = QStringLiteral("Thousands");
        chart.yAxisSuffix = QStringLiteral(" euros");
        chart = Corrected(chart);
        const ChartLayout layout(chart, 300, 300);
        SCOPED_TRACE(testing::Message() << "kind " << kind << " legend " << static_cast<int>(legend)
                                        << (hasTitles ? " with titles" : ""));
        const RectF& plot = layout.frame;
        EXPECT_TRUE(plot.x >= 0 && plot.y >= 0 && plot.Right() <= 300 && plot.Bottom() <= 300);
        EXPECT_GT(plot.width, 80);
        EXPECT_GT(plot.height, 80);
        const auto isApart = [&](const RectF& box) {
          return box.Right() <= plot.x || box.x >= plot.Right() || box.Bottom() <= plot.y ||
                 box.y >= plot.Bottom();
        };
        for (const LegendEntry& entry : layout.legend) {
          EXPECT_TRUE(isApart(entry.swatch));
          EXPECT_TRUE(entry.swatch.x >= 0 && entry.text.x < 300 && entry.swatch.Bottom() <= 300);
        }
        for (const ChartText& text : layout.texts) EXPECT_TRUE(isApart(text.box)) << text.text.toStdString();
      }
    }
  }
}

TEST(Chart, PaintsAnyData) {
  for (int kind = -1; kind < kChartKindCount; ++kind) {
    for (const auto& [series, categories] : {std::pair(1, 1), {2, 1}, {1, 2}, {12, 60}}) {
      for (const float factor : {1.0f, 0.0f, -1.0f, 1e30f}) {
        ChartSettings chart = Sample(kind, series, categories);
        for (ChartSeries& one : chart.series)
          for (float& value : one.values) value *= factor;
        chart.showValues = true;
        Paint(chart, categories == 2 ? 1 : 300);
        if (categories == 60) break;
      }
    }
  }
}

TEST(Chart, ReachesTheGridLineOfAValue) {
  ChartSettings chart = Sample(0, 1, 1);
  chart.series[0].values[0] = 30;
  chart.valueAxisMax = 50;
  const ChartLayout layout(chart, 300, 300);
  const PointF top = layout.At(layout.Middle(0), layout.Height(30));
  const QImage image = Paint(chart);
  const QColor bar = ToQColor(ToArgb(chart.series[0].color));
  EXPECT_EQ(image.pixelColor(Truncate(top.x), Truncate(top.y) + 2), bar);
  EXPECT_NE(image.pixelColor(Truncate(top.x), Truncate(top.y) - 2), bar);
  EXPECT_FLOAT_EQ(layout.frame.Bottom() - top.y, layout.frame.height * 3 / 5);
}

TEST(Chart, TakesLabelsFromLists) {
  ChartData chart = Sample(1);
  chart.SetCategoryLabels(QStringLiteral("Spring,,Autumn,no comma"));
  EXPECT_EQ(chart.CategoryLabelList(), QStringLiteral("Spring,,Autumn,4,"));
  chart.SetSeriesNames(QStringLiteral("Bread,Rolls,"));
  EXPECT_EQ(chart.SeriesNameList(), QStringLiteral("Bread,Rolls,S3,"));
  chart.SetSeriesNames(QStringLiteral("x,").repeated(600));
  chart.SetCategoryLabels(QStringLiteral("x,").repeated(600));

  ChartData pie = Sample(2);
  pie.SetCategoryLabels(QStringLiteral("Sold:30 pieces,12.5,Left:none,"));
  EXPECT_EQ(pie.CategoryLabelList(), QStringLiteral("Sold:30.00,:12.50,Left:0.00,4:0.00,"));
}

TEST(Chart, ComesBackFromItsFileWithAllItsCategories) {
  Page page;
  PlaceChartAt(page, 1, {-5, 20});
  ASSERT_TRUE(CurrentChart(page));
  EXPECT_EQ(CurrentChart(page)->m_rect, (Rect{0, 20, 300, 320}));
  DocumentContents contents;
  contents.pages.push_back({page.SharedState(), {}});
  // Nothing of a plain chart needs more than its record.
  const QByteArray plain = WriteDocument(contents);
  EXPECT_EQ(plain.size(), 6332 + 4 + 92364);
  const auto floatAt = [&](qsizetype at) {
    float value;
    std::memcpy(&value, plain.constData() + 6332 + 4 + at, sizeof value);
    return value;
  };
  EXPECT_EQ(floatAt(1996 + 2308 + 308 + 4), 20);  // the second series' second value

  ChartSettings settings = *CurrentChart(page);
  settings.categoryCount = 300;
  settings.categories[299].label = QStringLiteral("a, b=c");
  settings.categories[299].value = 2.5f;
  ChangeChart(page, settings);
  contents.pages[0].state = page.SharedState();
  const ReadResult result = ReadDocument(WriteDocument(contents));
  const auto& back = static_cast<const CGraphObject&>(*result.contents.pages.at(0).state->Objects().at(0));
  EXPECT_EQ(back.CategoryLabelList(), CurrentChart(page)->CategoryLabelList());
  EXPECT_EQ(back.categories[299], settings.categories[299]);
  EXPECT_EQ(back.series, settings.series);
}
