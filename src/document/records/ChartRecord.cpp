#include "document/records/ChartRecord.h"

#include <charconv>

#include "objects/chart/ChartTable.h"
#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"
#include "platform/MemberPart.h"

namespace {

using C = CGraphObject;
using L = ColoredLetters;
using R = Record<CGraphObject, CDiagramObject>;
using F = NamedFields<CGraphObject, CDiagramObject>;

constexpr int kTextUnits = ChartSeries::kLongestText + 1;
constexpr int kColorSize = 4, kLineStyleSize = 4, kNameSize = kTextUnits * 2;
constexpr int kSeriesSize = kColorSize + kLineStyleSize + kNameSize + ChartSeries::kMostValues * 4;
constexpr int kValues = kColorSize + kLineStyleSize + kNameSize;
constexpr int kCategorySize = 8 + kNameSize;
// The others follow by name at the end of the file.
constexpr int kStoredCategories = 120;

// The record has floats. One stands for the shortest number that it could be: 0.1, not 0.100000001.
double NumberOf(float value) {
  char digits[64];
  double number = 0;
  std::from_chars(digits, std::to_chars(digits, std::end(digits), value).ptr, number);
  return number;
}

const C& Chart(const CDiagramObject& object) { return static_cast<const C&>(object); }
C& Chart(CDiagramObject& object) { return static_cast<C&>(object); }

constexpr RecordRow<CDiagramObject> kSeries{
    1996, kSeriesSize* ChartData::kMostSeries,
    [](const CDiagramObject& object, char* bytes) {
      for (const ChartSeries& series : Chart(object).series) {
        RecordEncoding::Put(series.color, bytes);
        RecordEncoding::Put(series.lineStyle, bytes + kColorSize);
        RecordEncoding::PutText(series.name, bytes + 8, kTextUnits);
        for (size_t i = 0; i < series.values.size(); ++i)
          RecordEncoding::Put(static_cast<float>(series.values[i].value_or(0)), bytes + kValues + 4 * i);
        bytes += kSeriesSize;
      }
    },
    [](CDiagramObject& object, const char* bytes) {
      C& chart = Chart(object);
      for (ChartSeries& series : chart.series) {
        const bool isShown = &series < chart.series.data() + chart.seriesCount;
        const auto color = RecordEncoding::Get<ColorRef>(bytes);
        series.lineStyle = RecordEncoding::Get<ChartLineStyle>(bytes + kColorSize);
        series.name = RecordEncoding::GetText(bytes + 8, kTextUnits);
        // One that was never filled in keeps the colour that it begins with: slices may need it.
        if (isShown || color != 0 || !series.name.isEmpty()) series.color = color;
        for (int i = 0; i < ChartSeries::kMostValues; ++i) {
          const double value = NumberOf(RecordEncoding::Get<float>(bytes + kValues + 4 * i));
          // Where the chart doesn't show it, nobody typed a 0.
          if (value != 0 || (isShown && i < chart.categoryCount)) series.values[i] = value;
        }
        bytes += kSeriesSize;
      }
    }};

constexpr RecordRow<CDiagramObject> kCategories{
    29692, kCategorySize* kStoredCategories,
    [](const CDiagramObject& object, char* bytes) {
      for (int i = 0; i < kStoredCategories; ++i, bytes += kCategorySize) {
        const ChartCategory& category = Chart(object).categories[i];
        RecordEncoding::Put(category.value, bytes);
        RecordEncoding::Put(category.reserved, bytes + 4);
        RecordEncoding::PutText(category.label, bytes + 8, kTextUnits);
      }
    },
    [](CDiagramObject& object, const char* bytes) {
      for (int i = 0; i < kStoredCategories; ++i, bytes += kCategorySize) {
        ChartCategory& category = Chart(object).categories[i];
        category.value = RecordEncoding::Get<float>(bytes);
        category.reserved = RecordEncoding::Get<int>(bytes + 4);
        category.label = RecordEncoding::GetText(bytes + 8, kTextUnits);
      }
    }};

constexpr RecordRow<CDiagramObject> kRows[] = {
    R::Field<&C::m_rect>(0),
    R::Field<&C::m_layerIndex>(20),
    R::Field<&C::chartKind>(544),
    R::Field<&C::borderWidth>(548),
    R::Field<&C::coordinateStyle>(552),
    R::Field<&C::borderColor>(556),
    R::Field<&C::backgroundColor>(560),
    R::Field<&C::barBorderColor>(564),
    R::Field<&C::axisColor>(568),
    R::Field<&C::gridLineColor>(572),
    R::Field<&C::m_cornerMode>(576),
    R::Field<&C::m_reservedFloat>(580),
    R::Field<&C::gridLineStyle>(584),
    R::Field<&C::m_reserved1>(588),
    R::Field<&C::shadowDirection>(592),
    R::Field<&C::fillStyle>(596),
    R::Field<&C::m_reserved2>(600),
    R::Field<&C::seriesLineWidth>(604),
    R::Field<&C::m_reserved3>(608),
    R::Field<&C::barFillStyle>(612),
    R::Field<&C::seriesCount>(616),
    R::Field<&C::categoryCount>(620),
    R::Field<&C::showValues>(624),
    R::Field<&C::legendPosition>(628),
    R::Field<&C::hideTitle>(632),
    R::Field<&C::firstCategoryNumber>(636),
    R::Field<&C::categoryNumberStep>(640),
    R::Field<&C::categoryLabelsAreText>(644),
    R::Field<&C::yAxisTitlePosition>(648),
    R::Field<&C::valuesAsIntegers>(652),
    R::Field<&C::m_locked>(656),
    R::Field<&C::valueAxisMax>(660),
    R::Field<&C::valueAxisMin>(664),
    R::Field<&C::plotWidthFactor>(668),
    R::Field<&C::plotHeightFactor>(672),
    R::Field<&C::plotOffsetX>(676),
    R::Field<&C::plotOffsetY>(680),
    R::Text<&C::title, 255>(684),
    R::Text<&C::xAxisTitle, 100>(1194),
    R::Text<&C::yAxisTitle, 100>(1394),
    R::Text<&C::yAxisPrefix, 100>(1594),
    R::Text<&C::yAxisSuffix, 100>(1794),
    kSeries,
    kCategories,
    R::Text<kPart<&C::titleLetters, &L::m_faceName>, 100>(91292),
    R::Converted<kPart<&C::titleLetters, &L::m_fontSize>, std::int32_t>(91492),
    R::Field<kPart<&C::titleLetters, &L::m_color>>(91496),
    R::Field<kPart<&C::titleLetters, &L::m_bold>>(91500),
    R::Field<kPart<&C::titleLetters, &L::m_italic>>(91504),
    R::Text<kPart<&C::axisTitleLetters, &L::m_faceName>, 100>(91508),
    R::Field<kPart<&C::axisTitleLetters, &L::m_color>>(91708),
    R::Converted<kPart<&C::axisTitleLetters, &L::m_fontSize>, std::int32_t>(91712),
    R::Field<kPart<&C::axisLabelLetters, &L::m_color>>(91716),
    R::Converted<kPart<&C::axisLabelLetters, &L::m_fontSize>, std::int32_t>(91720),
    R::Text<kPart<&C::axisLabelLetters, &L::m_faceName>, 100>(91724),
    R::Field<kPart<&C::valueLetters, &L::m_color>>(91924),
    R::Converted<kPart<&C::valueLetters, &L::m_fontSize>, std::int32_t>(91928),
    R::Text<kPart<&C::valueLetters, &L::m_faceName>, 100>(91932),
    R::Text<kPart<&C::legendLetters, &L::m_faceName>, 100>(92132),
    R::Field<kPart<&C::legendLetters, &L::m_color>>(92332),
    R::Field<&C::legendColor>(92336),
    R::Converted<kPart<&C::legendLetters, &L::m_fontSize>, std::int32_t>(92340),
    R::Field<&C::m_boundsOverride>(92344),
    R::Field<&C::m_boundsOverrideRect>(92348),
};

// Number and label of each category that the record has no room for, one after the other.
constexpr FieldRow<CDiagramObject> kMoreCategories{
    "categories",
    0,
    0,
    [](const CDiagramObject& a, const CDiagramObject& b) {
      // Labels beyond the last category show nowhere.
      const auto first = Chart(a).categories.begin() + kStoredCategories;
      const int count = std::max(0, Chart(a).categoryCount - kStoredCategories);
      return std::equal(first, first + count, Chart(b).categories.begin() + kStoredCategories);
    },
    [](const CDiagramObject& object, QByteArray& text) {
      const char* separator = "";
      for (int i = kStoredCategories; i < Chart(object).categoryCount; ++i) {
        const ChartCategory& category = Chart(object).categories[i];
        text += std::exchange(separator, ",");
        FieldText::PutNumber(text, category.value);
        text += ',' + category.label.toUtf8().toPercentEncoding();
      }
    },
    [](CDiagramObject& object, QByteArrayView text) {
      const QList<QByteArray> parts = text.toByteArray().split(',');
      for (int i = kStoredCategories, part = 0; i < ChartData::kMostCategories && part + 1 < parts.size();
           ++i, part += 2) {
        ChartCategory& category = Chart(object).categories[i];
        FieldText::Get(parts[part], category.value);
        FieldText::Get(parts[part + 1], category.label);
      }
    },
    nullptr};

// Lists that are made of the chart, and tell it what they hold.
template <auto get, auto take>
constexpr FieldRow<CDiagramObject> List(const char* name) {
  return {name,
          0,
          0,
          [](const CDiagramObject& a, const CDiagramObject& b) { return get(Chart(a)) == get(Chart(b)); },
          [](const CDiagramObject& object, QByteArray& text) { FieldText::Put(text, get(Chart(object))); },
          [](CDiagramObject& object, QByteArrayView text) {
            auto items = get(Chart(object));
            // What isn't sound stays outside the chart.
            typename decltype(items)::value_type none{};
            int numbers = 0;
            FieldText::ForEachNumber(none, [&](auto& number) { number = -1, ++numbers; });
            items.assign(static_cast<size_t>(text.count(',') + 1) / numbers, none);
            FieldText::Get(text, items);
            take(Chart(object), items);
          },
          nullptr};
}

// The record has a 0 where there is no value. For each run of such places in a series: the series, the first
// category and how many.
using Run = std::array<int, 3>;
std::vector<Run> GapsIn(const C& chart) {
  std::vector<Run> gaps;
  for (int series = 0; series < std::min(chart.seriesCount, ChartData::kMostSeries); ++series)
    for (int i = 0; i < std::min(chart.categoryCount, ChartData::kMostCategories); ++i) {
      if (chart.series[series].values[i]) continue;
      if (i == 0 || chart.series[series].values[i - 1]) gaps.push_back({series, i, 0});
      ++gaps.back()[2];
    }
  return gaps;
}

void TakeGaps(C& chart, const std::vector<Run>& gaps) {
  for (const auto [series, first, count] : gaps) {
    if (series < 0 || series >= ChartData::kMostSeries || first < 0) continue;
    for (int i = first; i < ChartData::kMostCategories && i - first < count; ++i)
      chart.series[series].values[i].reset();
  }
}

// Values that the record's floats can't hold: the series, the category and the value.
using PlacedValue = std::array<double, 3>;
std::vector<PlacedValue> ExactValuesIn(const C& chart) {
  std::vector<PlacedValue> exact;
  for (int series = 0; series < ChartData::kMostSeries; ++series)
    for (int i = 0; i < ChartData::kMostCategories; ++i)
      if (const double value = chart.series[series].values[i].value_or(0);
          value != 0 && NumberOf(static_cast<float>(value)) != value)
        exact.push_back({static_cast<double>(series), static_cast<double>(i), value});
  return exact;
}

void TakeExactValues(C& chart, const std::vector<PlacedValue>& exact) {
  for (const auto [series, category, value] : exact)
    if (series >= 0 && series < ChartData::kMostSeries && category >= 0 &&
        category < ChartData::kMostCategories)
      chart.series[static_cast<size_t>(series)].values[static_cast<size_t>(category)] = value;
}

template <std::vector<int> TableReading::*Bands>
std::vector<int> LeftOutOf(const C& chart) {
  return chart.*Bands;
}

template <std::vector<int> TableReading::*Bands>
void LeaveOut(C& chart, std::vector<int> bands) {
  std::ranges::sort(bands);
  const auto repeated = std::ranges::unique(bands);
  bands.erase(repeated.begin(), repeated.end());
  std::erase_if(bands, [](int band) { return band < 0 || band >= CTableObject::kMostRows; });
  chart.*Bands = bands;
}

template <auto Bands>
std::vector<int> EmptiedOf(const C& chart) {
  std::vector<int> places;
  for (int i = 0; i < std::ssize(chart.*Bands); ++i)
    if ((chart.*Bands)[static_cast<size_t>(i)].isEmptied) places.push_back(i);
  return places;
}

template <auto Bands>
void Empty(C& chart, const std::vector<int>& places) {
  for (const int place : places)
    if (place >= 0 && place < std::ssize(chart.*Bands))
      (chart.*Bands)[static_cast<size_t>(place)].isEmptied = true;
}

constexpr double kLargestValue = 1e30;

constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&C::chartKind>("chartKind", -1, kChartKindCount - 1),
    F::Field<&C::seriesCount>("seriesCount", 1, ChartData::kMostSeries),
    F::Field<&C::categoryCount>("categoryCount", 1, ChartData::kMostCategories),
    kMoreCategories,
    F::Field<&C::dataTableFrame>("dataTableFrame"),
    F::Field<&C::namesInFirstRow>("namesInFirstRow"),
    F::Field<&C::namesInFirstColumn>("namesInFirstColumn"),
    F::Field<&C::rowsAreSeries>("rowsAreSeries"),
    F::Field<&C::titleAbove>("titleAbove"),
    F::Field<&C::readsTimes>("readsTimes"),
    F::Field<&C::readsScales>("readsScales"),
    List<LeftOutOf<&C::leftOutRows>, LeaveOut<&C::leftOutRows>>("leftOutRows"),
    List<LeftOutOf<&C::leftOutColumns>, LeaveOut<&C::leftOutColumns>>("leftOutColumns"),
    List<EmptiedOf<&C::series>, Empty<&C::series>>("emptiedSeries"),
    List<EmptiedOf<&C::categories>, Empty<&C::categories>>("emptiedCategories"),
    F::Field<&C::title>("title"),
    F::Field<&C::xAxisTitle>("xAxisTitle"),
    F::Field<&C::yAxisTitle>("yAxisTitle"),
    F::Field<&C::yAxisPrefix>("yAxisPrefix"),
    F::Field<&C::yAxisSuffix>("yAxisSuffix"),
    F::Field<&C::decimalSign>("decimalSign"),
    F::Field<&C::groupSign>("groupSign"),
    F::Field<&C::writtenDecimals>("writtenDecimals", 0, 10),
    F::Field<&C::timeParts>("timeParts", 0, 3),
    F::Field<&C::valueAxisMax>("valueAxisMax", -kLargestValue, kLargestValue),
    F::Field<&C::valueAxisMin>("valueAxisMin", -kLargestValue, kLargestValue),
    F::Field<&C::firstCategoryNumber>("firstCategoryNumber"),
    F::Field<&C::categoryNumberStep>("categoryNumberStep"),
    F::Field<&C::categoryLabelsAreText>("categoryLabelsAreText"),
    F::Field<&C::slicesAreCategories>("slicesAreCategories"),
    F::Field<&C::fillStyle>("fillStyle", 0, kLastOf<ChartFillStyle>),
    F::Field<&C::barFillStyle>("barFillStyle"),
    F::Field<&C::coordinateStyle>("coordinateStyle"),
    F::Field<&C::borderWidth>("borderWidth", 0, 1000),
    F::Field<&C::axisLineWidth>("axisLineWidth", 1, 1000),
    F::Field<&C::seriesLineWidth>("seriesLineWidth", 1, 1000),
    F::Field<&C::gridLineStyle>("gridLineStyle", 0, kLastOf<ChartLineStyle>),
    F::Field<&C::showMinorGridLines>("showMinorGridLines"),
    F::Field<&C::pieThickness>("pieThickness", 0, 1000),
    F::Field<&C::shadowDirection>("shadowDirection"),
    F::Field<&C::borderColor>("borderColor"),
    F::Field<&C::backgroundColor>("backgroundColor"),
    F::Field<&C::barBorderColor>("barBorderColor"),
    F::Field<&C::axisColor>("axisColor"),
    F::Field<&C::gridLineColor>("gridLineColor"),
    F::Field<&C::legendColor>("legendColor"),
    F::Field<&C::hideTitle>("hideTitle"),
    F::Field<&C::showValues>("showValues"),
    F::Field<&C::valuesAsIntegers>("valuesAsIntegers"),
    F::Field<&C::valuesAllOrNone>("valuesAllOrNone"),
    F::Field<&C::legendPosition>("legendPosition", 0, kLastOf<LegendPosition>),
    F::Field<&C::yAxisTitlePosition>("yAxisTitlePosition", 1, kLastOf<AxisTitlePosition>),
    F::Field<&C::plotWidthFactor>("plotWidthFactor", -4, 100),
    F::Field<&C::plotHeightFactor>("plotHeightFactor", -3, 100),
    F::Field<&C::plotOffsetX>("plotOffsetX"),
    F::Field<&C::plotOffsetY>("plotOffsetY"),
    F::Field<kPart<&C::titleLetters, &L::m_faceName>>("titleFontName"),
    F::Field<kPart<&C::axisTitleLetters, &L::m_faceName>>("axisTitleFontName"),
    F::Field<kPart<&C::axisLabelLetters, &L::m_faceName>>("axisLabelFontName"),
    F::Field<kPart<&C::valueLetters, &L::m_faceName>>("valueFontName"),
    F::Field<kPart<&C::legendLetters, &L::m_faceName>>("legendFontName"),
    F::Field<kPart<&C::titleLetters, &L::m_fontSize>>("titleFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::axisTitleLetters, &L::m_fontSize>>("axisTitleFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::axisLabelLetters, &L::m_fontSize>>("axisLabelFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::valueLetters, &L::m_fontSize>>("valueFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::legendLetters, &L::m_fontSize>>("legendFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::titleLetters, &L::m_color>>("titleColor"),
    F::Field<kPart<&C::axisTitleLetters, &L::m_color>>("axisTitleColor"),
    F::Field<kPart<&C::axisLabelLetters, &L::m_color>>("axisLabelColor"),
    F::Field<kPart<&C::valueLetters, &L::m_color>>("valueLabelColor"),
    F::Field<kPart<&C::legendLetters, &L::m_color>>("legendTextColor"),
    F::Field<kPart<&C::titleLetters, &L::m_bold>>("titleBold"),
    F::Field<kPart<&C::titleLetters, &L::m_italic>>("titleItalic"),
    F::Field<&C::xLabelAngle>("xLabelAngle"),
    F::Field<&C::xLabelOffset>("xLabelOffset"),
    List<ExactValuesIn, TakeExactValues>("exactValues"),
    List<GapsIn, TakeGaps>("gaps"),
};

}  // namespace

constexpr ObjectRecord kChartRecord{
    .kind = ObjectKind::Chart,
    .size = 92364,
    .pageIndexOffset = 16,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CGraphObject>(); },
    .rows = kRows,
    .fields = kFields,
};
