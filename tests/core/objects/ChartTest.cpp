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
      {0, {0.003f}, 0, 0, "0.0000 0.0006 0.0012 0.0018 0.0024 0.0030"},
      {0, {0.06f}, 0, 0, "0.000 0.012 0.024 0.036 0.048 0.060"},
      // Only bars show the share of a stack by their length.
      {8, {30}, 20, 0, "0 6 12 18 24 30"},
      {19, {30}, 20, 0, "20 22 24 26 28 30"},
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

TEST(Chart, ShowsAsManyDecimalsAsAValueNeeds) {
  for (const auto& [value, text] :
       {std::pair(12.345, "12.35"), {0.05, "0.05"}, {0.0037, "0.0037"}, {0, "0.00"}})
    EXPECT_EQ(ValueText({}, value).toStdString(), text);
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
  struct Case {
    int kind;
    const char* before;
    const char* typed;
    const char* after;
  };
  const Case cases[] = {
      {1, "a|b|c", "Miller, Ann|b| Sales 2024 ", "Miller, Ann|b|Sales 2024"},
      {1, "a|b|c", "Spring, Summer,Autumn", "Spring|Summer|Autumn"},
      {1, "a|b|c", "Spring,,Autumn,", "Spring||Autumn"},
      {1, "a|b|c", "x|", "x|b|c"},
      {1, "a|b|c", " ", "a|b|c"},
      {1, "a", "Miller, Ann", "Miller, Ann"},
      {2, "a: 0.004|b: 1.00", "A: 0.004|b: 1.00", "A: 0.004|b: 1.00"},
      {2, "a: 0.004|b: 1.00", "Ratio 1:2: 2,400|c", "Ratio 1:2: 2400.00|c: 1.00"},
      {2, "a: 5.00|b: 1.00", "7|b: none", "a: 7.00|b: 0.00"},
      {2, "a: 5.00|b: 1.00", "Sold:30.00,Left:70.00,", "Sold: 30.00|Left: 70.00"},
  };
  const auto lines = [](const char* text) { return QString::fromUtf8(text).replace(u'|', u'\n'); };
  for (const Case& one : cases) {
    ChartData chart = Sample(one.kind, 1, static_cast<int>(lines(one.before).count(u'\n')) + 1);
    chart.SetCategoryLabels(lines(one.before));
    chart.SetCategoryLabels(lines(one.typed));
    EXPECT_EQ(chart.CategoryLabelList(), lines(one.after)) << one.typed;
  }
  ChartData chart = Sample(2);
  // Too small for the text's decimals; only the other line was touched.
  chart.categories[0].value = 1 / 3.f;
  chart.SetCategoryLabels(chart.CategoryLabelList().replace(QStringLiteral("2:"), QStringLiteral("Two:")));
  EXPECT_EQ(chart.categories[0].value, 1 / 3.f);
  EXPECT_EQ(chart.categories[1].label, QStringLiteral("Two"));
  chart.SetSeriesNames(QStringLiteral("x\n").repeated(600));
  chart.SetCategoryLabels(QStringLiteral("x\n").repeated(600));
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
