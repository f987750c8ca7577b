#include <gtest/gtest.h>

#include <QImage>

#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/editing/ChartEditing.h"
#include "interchange/svg/SvgFile.h"
#include "objects/chart/ChartLayout.h"
#include "objects/chart/ChartTexts.h"
#include "objects/chart/ChartValues.h"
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

// At a place along the category axis.
bool HasTick(const ChartSettings& chart, float along) {
  const PointF middle = ChartLayout(chart, 300, 300).At(std::round(along), kTick / 2);
  const QImage image = Paint(chart);
  return std::ranges::any_of(std::array{-1, 0}, [&](int beside) {
    return image.pixelColor(Truncate(middle.x) + beside, Truncate(middle.y)) == Qt::black;
  });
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
  stacked.series[0].values[0] = -10;
  EXPECT_EQ(Numbers(ValueScale(stacked)).first(), QStringLiteral("-$ 12"));
}

TEST(Chart, ReachesAChosenEndInEasySteps) {
  const std::pair<float, const char*> cases[] = {
      {70, "0 10 20 30 40 50 60 70"}, {1400, "0 200 400 600 800 1000 1200 1400"},
      {100, "0 20 40 60 80 100"},     {75, "0 25 50 75"},
      {65, "0 13 26 39 52 65"},
  };
  for (const auto& [most, numbers] : cases) {
    ChartSettings chart = Sample(0, 1, 1);
    chart.series[0].values[0] = 50;
    chart.valueAxisMax = most;
    chart.valuesAllOrNone = true;
    EXPECT_EQ(Numbers(ValueScale(chart)).join(' ').toStdString(), numbers);
  }
}

TEST(Chart, ReachesBelowZeroInEasySteps) {
  const std::pair<std::vector<float>, const char*> cases[] = {
      {{-12, 68}, "-20 0 20 40 60 80"},
      {{-1.8f, 104.2f}, "-20 0 20 40 60 80 100 120"},
      {{-1, 2}, "-1 0 1 2"},
      {{-70}, "-70 -60 -50 -40 -30 -20 -10 0"},
  };
  for (const auto& [values, numbers] : cases) {
    ChartSettings chart = Sample(0, 1, static_cast<int>(values.size()));
    std::ranges::copy(values, chart.series[0].values.begin());
    chart.valuesAllOrNone = true;
    EXPECT_EQ(Numbers(ValueScale(chart)).join(' ').toStdString(), numbers);
  }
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
    EXPECT_TRUE(kind < 0 || TraitsOf(kind).paint) << TraitsOf(kind).name << " has no painter";
    for (const auto& [series, categories] : {std::pair(1, 1), {2, 1}, {1, 2}, {12, 60}}) {
      for (const float factor : {1.0f, 0.0f, -1.0f, 1e30f}) {
        ChartSettings chart = Sample(kind, series, categories);
        for (ChartSeries& one : chart.series)
          for (std::optional<double>& value : one.values)
            if (value) *value *= factor;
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
  // In new charts, or another one of its series.
  ChartSettings chart = Sample(0, 2, 2);
  chart.valuesAllOrNone = true;
  chart.series[0].values[1] = 2.5f;
  EXPECT_EQ(ValueText(chart, 20, false, 0).toStdString(), "20.0");
  EXPECT_EQ(ValueText(chart, 20, false, 1).toStdString(), "20");
}

TEST(Chart, GrowsBeyondTheValuesOfNarrowBars) {
  ChartSettings chart = Sample(0, 3, 6);
  chart.series[0].values[0] = 79;
  chart.showValues = true;
  EXPECT_EQ(ChartLayout(chart, 300, 300).scale.top, 80);
  chart.valuesAllOrNone = true;
  EXPECT_EQ(ChartLayout(chart, 300, 300).scale.top, 90);
  // Not over a chosen end, nor where the value finds room in its bar.
  chart.valueAxisMax = 80;
  EXPECT_EQ(ChartLayout(chart, 300, 300).scale.top, 80);
  chart.valueAxisMax = 0;
  EXPECT_EQ(ChartLayout(chart, 900, 300).scale.top, 80);
}

// Short bars hold no value, however wide they are.
TEST(Chart, LeavesRoomBelowSmallLosses) {
  for (const int kind : {0, 7}) {
    ChartSettings chart = Sample(kind, 1, 2);
    chart.series[0].values = {{700, -50}};
    chart.showValues = chart.valuesAllOrNone = true;
    const ChartLayout layout(chart, 300, 300);
    const TextSize size = MeasureText(ToFont(chart.valueLetters), QStringLiteral("-50"));
    EXPECT_GT(layout.Height(-50), kind == 7 ? size.width : size.height);
  }
}

TEST(Chart, SpansTheValuesOfAScatter) {
  struct Case {
    std::vector<float> values;
    const char* numbers;
    const char* older;
  };
  const Case cases[] = {
      {{2019, 2024, 2021}, "2019 2020 2021 2022 2023 2024", "0 500 1000 1500 2000 2500"},
      {{13, 48}, "10 15 20 25 30 35 40 45 50", "0 10 20 30 40 50"},
      {{2, 48}, "0 10 20 30 40 50", "0 10 20 30 40 50"},
      {{-30, -12}, "-30 -25 -20 -15 -10", "-30 -24 -18 -12 -6 0"},
      {{1.25f, 2.25f}, "1.20 1.40 1.60 1.80 2.00 2.20 2.40", "0.00 0.50 1.00 1.50 2.00 2.50"},
      {{7}, "0 1 2 3 4 5 6 7", "0 2 4 6 8 10"},
  };
  for (const Case& one : cases) {
    ChartSettings chart = Sample(13, 2, 3);
    for (size_t i = 0; i < 3; ++i)
      chart.series[0].values[i] = i < one.values.size() ? std::optional(one.values[i]) : std::nullopt;
    EXPECT_EQ(Numbers(CoordinateScale(chart, 0)).join(u' ').toStdString(), one.older);
    chart.valuesAllOrNone = true;
    EXPECT_EQ(Numbers(CoordinateScale(chart, 0)).join(u' ').toStdString(), one.numbers);
  }
}

TEST(Chart, PassesOverSeriesThatMakeNoPoints) {
  ChartSettings chart = Sample(13, 3, 2);
  chart.series[2].values = {{5000, 6000}};
  chart.valuesAllOrNone = true;
  EXPECT_LT(CoordinateScale(chart, 0).top, 100);
  EXPECT_EQ(ChartLayout(chart, 300, 300).legend.size(), 1u);
  chart.seriesCount = 4;
  EXPECT_GT(CoordinateScale(chart, 0).top, 100);
  EXPECT_EQ(ChartLayout(chart, 300, 300).legend.size(), 2u);
}

TEST(Chart, MeasuresValuesAsTheyAreWritten) {
  ChartSettings chart = Sample(0, 1, 1);
  chart.series[0].values[0] = 104.5f;
  chart.valuesAllOrNone = true;
  const float width = MeasureText(ToFont(chart.valueLetters), QStringLiteral("104.5")).width;
  BarRow row(chart, 100);
  row.width = row.step = width;
  EXPECT_FALSE(row.AreValuesWide(chart, ValueScale(chart)));
  chart.series[0].values[0] = -104.5f;
  EXPECT_TRUE(row.AreValuesWide(chart, ValueScale(chart)));
}

TEST(Chart, KeepsTurnedNamesWhole) {
  ChartSettings chart = Sample(0, 2, 5);
  chart.SetCategoryLabels(QStringLiteral("0-5\n6-10\n11-17\n18-64\n65+"));
  chart.title = chart.xAxisTitle = QStringLiteral("Age");
  chart.categoryLabelsAreText = chart.valuesAllOrNone = true;
  chart.hideTitle = false;
  for (const int size : {14, 16, 18, 20}) {
    chart.axisLabelLetters.m_fontSize = size;
    const ChartLayout layout(chart, 300, 300);
    EXPECT_NE(layout.categories.angle, 0);
    for (const CategoryLabels::Label& label : layout.categories.labels)
      EXPECT_EQ(label.text, chart.categories[label.category].label);
  }
}

TEST(Chart, KeepsNamesWholeBelowATitle) {
  ChartSettings chart = Sample(0, 2, 5);
  const QStringList names{QStringLiteral("Öffentlichkeitsarbeit"), QStringLiteral("Geschäftsleitung"),
                          QStringLiteral("Qualitätssicherung"), QStringLiteral("Verwaltung"),
                          QStringLiteral("Vertrieb")};
  chart.SetCategoryLabels(names.join(u'\n'));
  chart.categoryLabelsAreText = true;
  chart.hideTitle = false;
  for (const char* title : {"Budget", "Budget of all offices in Wales and Scotland, 2025"}) {
    chart.title = title;
    const ChartLayout layout(chart, 300, 300);
    for (int i = 0; i < names.size(); ++i) EXPECT_EQ(layout.categories.labels.at(i).text, names[i]);
    EXPECT_GE(layout.frame.height, 120);
  }
}

// On one line the first name would leave the chart.
TEST(Chart, KeepsNamesOnTwoLinesThatAreWholeThere) {
  ChartSettings chart = Sample(0, 2, 6);
  const QStringList names{QStringLiteral("Miete und Nebenkosten"),
                          QStringLiteral("Lebensmittel und Getränke"),
                          QStringLiteral("Versicherungen"),
                          QStringLiteral("Urlaub"),
                          QStringLiteral("Kleidung"),
                          QStringLiteral("Sonstiges")};
  chart.SetCategoryLabels(names.join(u'\n'));
  chart.categoryLabelsAreText = true;
  chart.legendPosition = LegendPosition::Right;
  const ChartLayout layout(chart, 300, 300);
  for (int i = 0; i < names.size(); ++i)
    EXPECT_EQ(QString(layout.categories.labels.at(i).text).replace(u'\n', u' '), names[i]);
}

TEST(Chart, ShowsAllValuesOrNone) {
  const auto showsAny = [](ChartSettings chart) {
    const QImage plain = Paint(chart);
    chart.showValues = true;
    return Paint(chart) != plain;
  };
  ChartSettings chart = Sample(0, 6, 12);
  // With an end of its own the axis leaves no room for them.
  chart.valueAxisMax = 200;
  EXPECT_TRUE(showsAny(chart));
  chart.valuesAllOrNone = true;
  EXPECT_FALSE(showsAny(chart));
  chart.seriesCount = 1;
  EXPECT_TRUE(showsAny(chart));
}

// In the usual size, also where neighbours are nearly alike.
TEST(Chart, FindsRoomForTheValuesOfOrdinaryData) {
  // Kind, series and categories.
  constexpr int kCases[][3] = {{0, 3, 7},   {0, 2, 12}, {15, 3, 7}, {15, 2, 12}, {16, 3, 7},
                               {16, 4, 7},  {17, 3, 7}, {34, 3, 4}, {34, 2, 12}, {42, 2, 12},
                               {43, 2, 12}, {44, 3, 4}, {44, 3, 7}};
  for (const auto& [kind, series, categories] : kCases) {
    ChartSettings chart = Sample(kind, series, categories);
    for (int i = 0; i < series; ++i)
      for (int category = 0; category < categories; ++category)
        chart.series[i].values[category] = 120 + 5 * (i + category % 3);
    chart.showValues = chart.valuesAllOrNone = true;
    FitValues(chart, {300, 300});
    const ChartLayout layout(chart, 300, 300);
    ChartValues values(chart, layout);
    AddBarValues(values);
    EXPECT_EQ(values.ValuesWithRoom().size(), series * categories) << kind << ' ' << categories;
  }
}

// Of growth rates, whose bars have but half of the plot.
TEST(Chart, ValuesLeaveTheLegendFree) {
  constexpr int kGrowth = 17;
  for (const auto& [categories, size] : {std::pair{7, TextSize{300, 250}}, {4, TextSize{220, 200}}}) {
    ChartSettings chart = Sample(kGrowth, 3, categories);
    for (int i = 0; i < 3; ++i)
      for (int category = 0; category < categories; ++category)
        chart.series[i].values[category] = 120 + 5 * (i + category % 3);
    chart.showValues = chart.valuesAllOrNone = true;
    FitValues(chart, size);
    const ChartLayout layout(chart, size.width, size.height);
    ChartValues values(chart, layout);
    AddBarValues(values);
    const RectF legend = AreaOf(layout.legend, ToFont(chart.legendLetters));
    EXPECT_EQ(values.ValuesWithRoom().size(), 3 * categories);
    for (const auto& value : values.ValuesWithRoom())
      EXPECT_FALSE(Covers({legend}, AreaOf(value.text, true)));
  }
}

TEST(Chart, MakesNoRoomForValuesThatFindNone) {
  for (const int kind : {0, 7, 16, 34}) {
    ChartSettings chart = Sample(kind, 6, 12);
    chart.valuesAllOrNone = true;
    const QImage plain = Paint(chart);
    chart.showValues = true;
    EXPECT_GT(ChartLayout(chart, 300, 300).scale.top, ValueScale(chart).top) << kind;
    EXPECT_EQ(Paint(chart), plain) << kind;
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
      {2, "a: 5.00|b: 1.00", "7|b: none", "a: 7.00|b:"},
      {2, "a: 5.00|b: 1.00", "Sold:30.00,Left:70.00,", "Sold: 30.00|Left: 70.00"},
      // What stands below the last one shows, too.
      {1, "a|b", "a|b|c", "a|b|c"},
      {2, "a: 5.00|b: 1.00", "a: 5.00|b: 1.00|c: 2", "a: 5.00|b: 1.00|c: 2.00"},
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
  chart.series[0].values[0] = 1 / 3.f;
  chart.SetCategoryLabels(chart.CategoryLabelList().replace(QStringLiteral("S2:"), QStringLiteral("Two:")));
  EXPECT_EQ(chart.series[0].values[0], 1 / 3.f);
  EXPECT_EQ(chart.series[1].name, QStringLiteral("Two"));
  chart.SetSeriesNames(QStringLiteral("x\n").repeated(600));
  chart.SetCategoryLabels(QStringLiteral("x\n").repeated(600));
}

TEST(Chart, ComesBackFromItsFileWithAllItsCategories) {
  Page page;
  PlaceChartAt(page, 1, {-5, 20});
  ASSERT_TRUE(ShownChart(page));
  EXPECT_EQ(ShownChart(page)->m_rect, (Rect{0, 20, 300, 320}));
  ChangeCharts(page, [](ChartSettings& chart) { chart.valuesAllOrNone = false; });
  DocumentContents contents;
  contents.pages.push_back({page.SharedState(), {}});
  // Nothing of a plain chart needs more than its record but how new ones write their numbers.
  const QByteArray plain = WriteDocument(contents);
  EXPECT_EQ(plain.size(), 6332 + 4 + 92364);
  const auto floatAt = [&](qsizetype at) {
    float value;
    std::memcpy(&value, plain.constData() + 6332 + 4 + at, sizeof value);
    return value;
  };
  EXPECT_EQ(floatAt(1996 + 2308 + 308 + 4), 20);  // the second series' second value

  ChartSettings settings = *ShownChart(page);
  settings.categoryCount = 300;
  settings.categories[299].label = QStringLiteral("a, b=c");
  settings.categories[299].value = 2.5f;
  settings.series[1].values[2].reset();
  ChangeCharts(page, [&](ChartSettings& chart) { chart = settings; });
  contents.pages[0].state = page.SharedState();
  const ReadResult result = ReadDocument(WriteDocument(contents));
  const auto& back = static_cast<const CGraphObject&>(*result.contents.pages.at(0).state->Objects().at(0));
  EXPECT_EQ(back.CategoryLabelList(), ShownChart(page)->CategoryLabelList());
  EXPECT_EQ(back.categories[299], settings.categories[299]);
  EXPECT_EQ(back.series, settings.series);
}

TEST(Chart, LooksTheSameWhenItIsOpenedAgain) {
  for (const int kind : {0, 8, 13}) {
    std::vector<QImage> looks;
    for (const bool isNew : {true, false}) {
      Page page;
      PlaceChartAt(page, kind, {0, 0});
      ChangeCharts(page, [&](ChartSettings& chart) {
        chart.showValues = true;
        chart.valuesAllOrNone = isNew;
      });
      looks.push_back(Paint(*ShownChart(page)));
      DocumentContents contents;
      contents.pages.push_back({page.SharedState(), {}});
      QByteArray file = WriteDocument(contents);
      EXPECT_EQ(file.contains("valuesAllOrNone=1"), isNew);
      // Some files have more names for the look of a new chart.
      file.replace("valuesAllOrNone=1", "valuesTakePercent=1 valuesAllOrNone=1");
      const ReadResult result = ReadDocument(file);
      const auto& back =
          static_cast<const CGraphObject&>(*result.contents.pages.at(0).state->Objects().at(0));
      EXPECT_EQ(Paint(back), looks.back()) << kind;
    }
    EXPECT_NE(looks[0], looks[1]) << kind;
  }
}

TEST(Chart, LeavesHalfOfItselfToThePlot) {
  for (int kind = 0; kind < kChartKindCount; ++kind) {
    for (const LegendPosition legend : {LegendPosition::Right, LegendPosition::Top, LegendPosition::Bottom}) {
      ChartSettings chart = Sample(kind, 6, 8);
      chart.legendPosition = legend;
      chart.categoryLabelsAreText = true;
      for (ChartCategory& category : chart.categories)
        category.label = QStringLiteral("I would rather go by bicycle if only there were safer lanes, too");
      for (ChartSeries& series : chart.series)
        series.name = QStringLiteral("Members who answered from Llanfairpwllgwyngyllgogerychwyrndrobwll");
      chart = Corrected(chart);
      const ChartLayout layout(chart, 300, 300);
      SCOPED_TRACE(testing::Message() << "kind " << kind << " legend " << static_cast<int>(legend));
      // Each step may lose a part of a unit.
      const auto lost = static_cast<float>(layout.scale.steps);
      EXPECT_GE(layout.frame.width + layout.depth + lost, 140);
      EXPECT_GE(layout.frame.height + layout.depth / 2 + lost, 140);
      EXPECT_FALSE(layout.legend.empty());
      for (const LegendEntry& entry : layout.legend) {
        const TextSize size = MeasureText(ToFont(chart.legendLetters), entry.name, entry.text.width);
        EXPECT_TRUE(entry.swatch.x >= 0 && entry.text.x + size.width <= 300);
        EXPECT_TRUE(entry.text.y - size.height / 2 >= 0 && entry.text.y + size.height / 2 <= 300);
      }
    }
  }
}

TEST(Chart, GivesAPlotThatIsMadeLargerNoLessRoom) {
  for (int kind = 0; kind < kChartKindCount; ++kind) {
    if (!TraitsOf(kind).HasAxes()) continue;
    for (const LegendPosition legend : {LegendPosition::Right, LegendPosition::Top}) {
      ChartSettings chart = Sample(kind);
      chart.legendPosition = legend;
      chart.valuesAllOrNone = true;
      const auto grow = [&](float ChartLook::*factor, float RectF::*length, float most) {
        const float usual = ChartLayout(chart, 300, 300).frame.*length;
        float before = usual;
        for (chart.*factor = 0.1f; chart.*factor < most; chart.*factor += 0.1f) {
          const float now = ChartLayout(chart, 300, 300).frame.*length;
          EXPECT_GE(now, before) << kind;
          before = now;
        }
        EXPECT_GT(before, usual) << kind;
        chart.*factor = 0;
      };
      grow(&ChartLook::plotWidthFactor, &RectF::width, 2);
      grow(&ChartLook::plotHeightFactor, &RectF::height, 1);
    }
  }
}

TEST(Chart, KeepsItsLegendBesideAPlotThatMoves) {
  struct Case {
    LegendPosition legend;
    PointF away;
    PointF near;
  };
  for (const auto& [legend, away, near] : {Case{LegendPosition::Right, {-20, 15}, {40, 0}},
                                           {LegendPosition::Top, {15, 20}, {0, -60}},
                                           {LegendPosition::Bottom, {15, -20}, {0, 60}}}) {
    ChartSettings chart = Sample(0);
    chart.legendPosition = legend;
    chart.valuesAllOrNone = true;
    const auto placeOf = [&](PointF moved) {
      chart.plotOffsetX = moved.x;
      chart.plotOffsetY = moved.y;
      return ChartLayout(chart, 300, 300).legend.back().swatch;
    };
    const RectF usual = placeOf({});
    EXPECT_EQ(placeOf(away), usual);
    // It makes way, but not out of the chart.
    const RectF pushed = placeOf(near);
    EXPECT_NE(pushed, usual);
    EXPECT_TRUE(pushed.x > 0 && pushed.y > 0 && pushed.Right() < 300 && pushed.Bottom() < 300);
  }
}

TEST(Chart, PieOfOneSeriesHasASliceForEachCategory) {
  ChartSettings chart = Sample(2, 1, 14);
  for (int i = 0; i < 14; ++i) chart.series[0].values[i] = 10;
  chart.series[0].values[3].reset();
  const ChartLayout layout(chart, 300, 300);
  ASSERT_EQ(layout.legend.size(), 14u);
  EXPECT_EQ(layout.legend[1].name, QStringLiteral("2"));
  EXPECT_EQ(layout.legend[1].color, chart.series[1].color);
  EXPECT_NE(layout.legend[13].color, layout.legend[1].color);
  // Slices begin at the left and run clockwise.
  const QImage image = Paint(chart);
  const PointF centre = layout.frame.Centre();
  const float radius = std::min(layout.frame.width, layout.frame.height) / 2;
  for (const auto& [slice, place] : {std::pair(0, 0.5), {2, 2.5}, {4, 3.5}, {13, 12.5}}) {
    const double angle = (180 + place * 360 / 13) * std::numbers::pi / 180;
    EXPECT_EQ(image.pixelColor(Truncate(centre.x + 0.8 * radius * std::cos(angle)),
                               Truncate(centre.y + 0.8 * radius * std::sin(angle))),
              ToQColor(ToArgb(layout.legend[slice].color)))
        << slice;
  }
}

TEST(Chart, HasNothingWhereNobodyTyped) {
  // One category between two others.
  for (const int kind : {0, 1, 7, 8, 14, 19, 27, 34, 35, 36, 37}) {
    ChartSettings chart = Sample(kind, 2, 5);
    for (ChartSeries& series : chart.series) series.values = {{10, 10, std::nullopt, 10, 10}};
    chart.valueAxisMax = 40;
    chart.showValues = true;
    ChartSettings empty = chart;
    for (ChartSeries& series : empty.series) series.values.fill({});
    const ChartLayout layout(chart, 300, 300);
    const QImage image = Paint(chart), background = Paint(empty);
    const auto isEmpty = [&](float along) {
      for (float height = 6; height < layout.Reach() - 6; ++height) {
        const PointF at = layout.At(along, height, layout.seriesStart);
        if (image.pixel(Truncate(at.x), Truncate(at.y)) != background.pixel(Truncate(at.x), Truncate(at.y)))
          return false;
      }
      return true;
    };
    EXPECT_TRUE(isEmpty(layout.Middle(2))) << kind;
    EXPECT_FALSE(isEmpty((layout.Middle(0) + layout.Middle(1)) / 2) && isEmpty(layout.Middle(1))) << kind;
  }
}

TEST(Chart, StacksLossesBelowZero) {
  for (const int kind : {8, 11, 19, 30, 31, 37}) {
    ChartSettings chart = Sample(kind, 4, 2);
    const float values[] = {20, -10, -30, 40};
    for (int i = 0; i < 4; ++i) chart.series[i].values = {{values[i], values[i]}};
    const ChartLayout layout(chart, 300, 300);
    EXPECT_EQ(Numbers(layout.scale).join(u' ').toStdString(), "-40 -20 0 20 40 60") << kind;
    const QImage image = Paint(chart);
    const float along = layout.traits.hasBars ? layout.Middle(0) : layout.Length() / 2;
    for (const auto& [series, height] : {std::pair(0, 10), {1, -5}, {2, -25}, {3, 40}}) {
      const PointF at = layout.At(along, layout.Height(height), 0);
      EXPECT_EQ(image.pixelColor(Truncate(at.x), Truncate(at.y)),
                ToQColor(ToArgb(chart.series[series].color)))
          << kind << ' ' << series;
    }
  }
}

// Most of the pie reaches around two small slices. Nothing stands on its upper face.
TEST(Chart, KeepsTheUpperFaceOfALargeSlice) {
  for (const int kind : {24, 26}) {
    ChartSettings chart = Sample(kind, 3, 1);
    for (const auto& [series, value] : {std::pair(0, 10.0f), {1, 85.0f}, {2, 5.0f}})
      chart.series[series].values[0] = value;
    const RectF plot = ChartLayout(chart, 300, 300).frame;
    const QImage image = Paint(chart);
    // To the left of the middle and a little below it.
    EXPECT_EQ(image.pixelColor(Truncate(plot.x + 0.24f * plot.width), Truncate(plot.y + 0.49f * plot.height)),
              ToQColor(ToArgb(chart.series[1].color)))
        << kind;
  }
}

// What lies there is taken instead.
TEST(Chart, ShowsNothingBesideItsPlotWithoutAGround) {
  CGraphObject chart;
  chart.m_rect = {100, 100, 500, 400};
  chart.Settings() = Sample(1);
  const ChartLayout layout(chart, 400, 300);
  const PointF corner{100, 100}, margin = corner + PointF{3, 3};
  EXPECT_TRUE(chart.ShowsAt(margin));
  chart.fillStyle = ChartFillStyle::None;
  EXPECT_FALSE(chart.ShowsAt(margin));
  EXPECT_TRUE(chart.HitTest(margin));
  EXPECT_TRUE(chart.ShowsAt(corner + layout.frame.Centre()));
  ASSERT_FALSE(layout.legend.empty());
  EXPECT_TRUE(chart.ShowsAt(corner + layout.legend.front().swatch.Centre()));
}

TEST(Chart, LeavesNamesOfHorizontalBarsTheirRoomBesideALegend) {
  for (const int kind : {7, 11, 29, 31}) {
    ChartSettings chart = Sample(kind, 2, 3);
    chart.legendPosition = LegendPosition::Right;
    const QStringList names{"Humboldt Street", "Market Square", "Old Harbour"},
        series{"Coffee and chocolate", "Cakes of the day"};
    for (int i = 0; i < 3; ++i) chart.categories[i].label = names[i];
    for (int i = 0; i < 2; ++i) chart.series[i].name = series[i];
    const ChartLayout layout(chart, 300, 300);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(layout.categories.labels.at(i).text, names[i]) << kind;
    for (int i = 0; i < 2; ++i) EXPECT_EQ(layout.legend.at(i).name, series[i]) << kind;
  }
}

TEST(Chart, NumbersOnlyThoseMinorLinesThatItCanTell) {
  const auto drawingTo = [](float most) {
    Page page;
    PlaceChartAt(page, 0, {0, 0});
    ChangeCharts(page, [&](ChartSettings& chart) {
      chart.series[0].values[0] = most;
      chart.seriesCount = 1;
      chart.categoryCount = 2;
      chart.showMinorGridLines = true;
    });
    return SvgFileOf(page.State(), {0, 0, 300, 300}, page.State().Objects());
  };
  // From 0 to 10, and to 20 in fives.
  EXPECT_TRUE(drawingTo(10).contains(">1<"));
  const QByteArray drawing = drawingTo(20);
  EXPECT_TRUE(drawing.contains(">5<"));
  EXPECT_FALSE(drawing.contains(">3<") || drawing.contains(">8<"));
}

TEST(Chart, HasTicksBelowTheMinorStepsOfAScatter) {
  for (const bool isNew : {true, false}) {
    ChartSettings chart = Sample(13, 2);
    chart.valuesAllOrNone = isNew;
    const float step =
        ChartLayout(chart, 300, 300).Length() / static_cast<float>(CoordinateScale(chart, 0).steps);
    EXPECT_TRUE(HasTick(chart, step));
    EXPECT_FALSE(HasTick(chart, step / 2));
    chart.showMinorGridLines = true;
    EXPECT_EQ(HasTick(chart, step / 2), isNew);
  }
}

TEST(Chart, KeepsTheTicksOfHiddenNames) {
  for (const bool isNew : {true, false}) {
    ChartSettings chart = Sample(1);
    chart.valuesAllOrNone = isNew;
    const float place = ChartLayout(chart, 300, 300).Middle(1);
    EXPECT_TRUE(HasTick(chart, place));
    chart.xLabelAngle = kHiddenLabels;
    EXPECT_EQ(HasTick(chart, place), isNew);
  }
}

// Also where only some of the numbers find room.
TEST(Chart, ShowsZeroAmongLosses) {
  for (const int kind : {0, 7, 11, 15}) {
    for (const float loss : {-10.0f, -20.0f, -30.0f, -40.0f}) {
      Page page;
      PlaceChartAt(page, kind, {0, 0});
      ChangeCharts(page, [&](ChartSettings& chart) {
        chart.series[0].values[0] = loss;
        chart.series[0].values[1] = 30;
        chart.yAxisSuffix = QStringLiteral(" thousand");
        chart.axisLabelLetters.m_fontSize = kind == 0 ? 40 : 12;
      });
      const QByteArray drawing = SvgFileOf(page.State(), {0, 0, 300, 300}, page.State().Objects());
      EXPECT_TRUE(drawing.contains(">0 thousand<")) << kind << ' ' << loss;
    }
  }
}
