#include "objects/chart/ChartDataTable.h"

#include "objects/chart/ChartTable.h"

namespace {

// Somebody typed it: it is not "R1" or "1" of a row, nor "S1" of a column.
bool IsTypedName(const QString& name, int place, bool ofRows) {
  return !IsBlankText(name) && !(ofRows && name == QString::number(place + 1)) &&
         !IsNumberOnly(name, ofRows ? u'R' : u'S', CTableObject::kMostRows);
}

bool HasTypedNames(const ChartData& chart, bool ofRows) {
  for (int i = 0; i < (ofRows ? chart.categoryCount : chart.seriesCount); ++i)
    if (IsTypedName(ofRows ? chart.categories[i].label : chart.series[i].name, i, ofRows)) return true;
  return false;
}

// --- Rows and columns that came or went ---

// The first one that is no longer where it was. Unless all behind it moved together, the change was at the
// end.
int PlaceOfChange(const DataTexts& before, const DataTexts& now, bool ofRows) {
  const int more = now.CountAll(ofRows) - before.CountAll(ofRows);
  const int common = std::min(now.CountAll(ofRows), before.CountAll(ofRows));
  int place = 0;
  while (place < common && (before.HoldsNames(place, ofRows) || before.IsSameBand(place, now, place, ofRows)))
    ++place;
  for (int i = place; i < common; ++i)
    if (!before.IsSameBand(i + std::max(-more, 0), now, i + std::max(more, 0), ofRows)) return common;
  return place;
}

// Moves what stands from `place` on; what comes in from the other end is handed over to be emptied.
template <class Items, class Empty>
void Shift(Items& items, int place, int more, Empty empty) {
  const auto first = items.begin() + std::min(place, static_cast<int>(items.size()));
  const auto count = std::min<ptrdiff_t>(std::abs(more), items.end() - first);
  std::rotate(first, more > 0 ? items.end() - count : first + count, items.end());
  const auto fresh = more > 0 ? first : items.end() - count;
  std::for_each(fresh, fresh + count, empty);
}

// Bands that came among those that the chart shows show, too.
int ShownAfter(int shown, int place, int more, int most) {
  if (more > 0) return place < shown ? std::min(shown + more, most) : shown;
  return std::max(shown - std::clamp(shown - place, 0, -more), 1);
}

void ShiftCategories(ChartData& chart, int place, int more) {
  Shift(chart.categories, place, more, [](ChartCategory& category) { category = {}; });
  for (ChartSeries& series : chart.series)
    Shift(series.values, place, more, [](std::optional<double>& value) { value.reset(); });
}

// Series take their colours along, but slices keep theirs.
void ShiftSeries(ChartData& chart, int place, int more) {
  const auto before = chart.series;
  Shift(chart.series, place, more, [](ChartSeries& series) {
    series.name.clear();
    series.values.fill({});
    series.isEmptied = false;
  });
  for (size_t i = 0; chart.IsPieKind() && chart.slicesAreCategories && i < before.size(); ++i)
    chart.series[i].color = before[i].color;
}

// Brings chart and earlier texts to the table's rows or columns.
void ShiftBands(CGraphObject& chart, DataTexts& before, const DataTexts& now, bool ofRows) {
  const int more = now.CountAll(ofRows) - before.CountAll(ofRows);
  if (more == 0) return;
  const int place = PlaceOfChange(before, now, ofRows);
  const int shownPlace = before.CountBefore(place, ofRows);
  const int shownMore = more > 0 ? more : shownPlace - before.CountBefore(place - more, ofRows);
  const int countBefore = before.Count(ofRows);
  before.Shift(place, more, now, ofRows);
  // What had no room before may have some now.
  const int grown = before.Count(ofRows) - countBefore;
  if (ofRows) {
    ShiftCategories(chart, shownPlace, shownMore);
    chart.categoryCount = ShownAfter(chart.categoryCount, shownPlace, grown, ChartData::kMostCategories);
  } else {
    ShiftSeries(chart, shownPlace, shownMore);
    chart.seriesCount = ShownAfter(chart.seriesCount, shownPlace, grown, ChartData::kMostSeries);
  }
}

// --- Texts ---

void ShowWhatWasTyped(ChartData& chart, const DataTexts& before, const DataTexts& now) {
  for (int row = -1; row < now.Rows(); ++row) {
    for (int column = -1; column < now.Columns(); ++column) {
      const QString& text = now.At(row, column);
      if (text.isEmpty() || text == before.At(row, column)) continue;
      chart.categoryCount = std::max(chart.categoryCount, row + 1);
      chart.seriesCount = std::max(chart.seriesCount, column + 1);
      if (column >= 0) continue;
      // A new name is there to be seen.
      chart.categoryLabelsAreText = true;
      if (chart.IsPieKind() && now.AreOfSheet() && !HasTypedNames(chart, false))
        chart.slicesAreCategories = true;
    }
  }
}

void MarkWhatWasEmptied(ChartData& chart, const DataTexts& before, const DataTexts& now) {
  const auto mark = [&](bool ofRows, int band, bool& isEmptied) {
    const auto says = [&](const DataTexts& texts) {
      for (int i = 0; i < texts.Count(!ofRows); ++i)
        if (!IsBlankText(ofRows ? texts.At(band, i) : texts.At(i, band))) return true;
      return false;
    };
    isEmptied = !says(now) && (isEmptied || says(before));
  };
  for (int i = 0; i < now.Rows(); ++i) mark(true, i, chart.categories[i].isEmptied);
  for (int i = 0; i < now.Columns(); ++i) mark(false, i, chart.series[i].isEmptied);
}

// An empty text takes no name away from the chart, unless the name stood there before. Headings stay before
// the names that had them, and those that somebody typed in the chart have none.
void TakeDataFrom(const DataTexts& table, const DataTexts* before, ChartData& chart) {
  chart.timeParts = table.TimeParts();
  if (table.Reading().titleAbove) chart.title = table.Title();
  const auto takeName = [&](QString& name, int row, int column) {
    const QString& text = table.At(row, column);
    if (before && (name == text || (text.isEmpty() && before->At(row, column).isEmpty()))) return;
    const QString heading = table.HeadingOf(row, column);
    const bool hadHeading = before && name == heading + before->At(row, column);
    name = hadHeading || table.NeedsHeadings() ? heading + text : text;
  };
  for (int column = 0; column < table.Columns(); ++column) {
    ChartSeries& series = chart.series[column];
    for (int row = 0; row < table.Rows(); ++row)
      series.values[row] = table.NumberIn(table.At(row, column), column);
    if (table.HasColumnNames()) takeName(series.name, -1, column);
  }
  for (int row = 0; row < table.Rows() && table.HasRowNames(); ++row)
    takeName(chart.categories[row].label, row, -1);
}

}  // namespace

void ChooseSlices(ChartData& chart, int kindBefore) {
  if (chart.IsPieKind() && TraitsOf(kindBefore).isPie) return;
  chart.slicesAreCategories = chart.IsPieKind() && HasTypedNames(chart, true);
}

// Those at the end that say nothing show as soon as somebody types there.
static int CountWithTexts(const DataTexts& table, bool ofRows) {
  int count = table.Count(ofRows);
  const auto isEmpty = [&](int band) {
    const QString& name = ofRows ? table.At(band, -1) : table.At(-1, band);
    bool isEmpty = name.isEmpty() || table.IsUntyped(name, ofRows);
    for (int i = 0; i < table.Count(!ofRows); ++i)
      isEmpty = isEmpty && (ofRows ? table.At(band, i) : table.At(i, band)).isEmpty();
    return isEmpty;
  };
  while (table.HasNumbers() && count > 1 && isEmpty(count - 1)) --count;
  return count;
}

// The chart's numbers look like those of the table.
static void TakeForm(const DataTexts& table, ChartData& chart) {
  const AmountForm form = table.Form();
  chart.decimalSign = form.decimalSign == u'.' ? QString() : QString(form.decimalSign);
  chart.groupSign = form.groupSign.isNull() ? QString() : QString(form.groupSign);
  chart.writtenDecimals = form.decimals;
  if (form.before.isEmpty() && form.after.isEmpty()) return;
  chart.yAxisPrefix = form.before;
  chart.yAxisSuffix = form.after;
}

static void GiveUpUnit(const DataTexts& table, ChartData& chart) {
  const AmountForm form = table.Form();
  if (chart.yAxisPrefix != form.before || chart.yAxisSuffix != form.after) return;
  chart.yAxisPrefix.clear();
  chart.yAxisSuffix.clear();
}

// Percents that are typed over plain numbers show as such, unless somebody chose another unit.
static void FollowForm(const DataTexts& before, const DataTexts& now, ChartData& chart) {
  if (before.Form() == now.Form()) return;
  GiveUpUnit(before, chart);
  if (chart.yAxisPrefix.isEmpty() && chart.yAxisSuffix.isEmpty()) TakeForm(now, chart);
}

void ShowWholeTable(const DataTexts& table, ChartSettings& chart) {
  TakeForm(table, chart);
  chart.categoryCount = std::clamp(CountWithTexts(table, true), 1, ChartData::kMostCategories);
  chart.seriesCount = std::clamp(CountWithTexts(table, false), 1, ChartData::kMostSeries);
  chart.categoryLabelsAreText = table.HasRowNames();
  if (table.Reading().titleAbove) chart.hideTitle = false;
  TakeDataFrom(table, nullptr, chart);
  constexpr int kNone = -1;
  ChooseSlices(chart, kNone);
}

// What parts thousands where the table doesn't tell. Whoever made the chart may have another language.
static QChar UsualSignOf(const CTableObject& table, const CGraphObject& chart) {
  if (chart.dataTexts) return chart.dataTexts->UsualSign();
  const QChar usual = UsualGroupSign(), other = usual == u'.' ? u',' : u'.';
  const auto isShown = [&](QChar sign) { return DataTexts(table, chart.Reading(), sign).AreShownBy(chart); };
  return !isShown(usual) && isShown(other) ? other : usual;
}

void ShowNewContents(const CTableObject& table, CGraphObject& chart, const TableReading& leftOut) {
  const QChar usualSign = UsualSignOf(table, chart);
  // The currency of the former contents goes with them.
  if (chart.dataTexts) GiveUpUnit(*chart.dataTexts, chart);
  chart.Reading() = FindReading(table, chart.chartKind, leftOut);
  chart.dataTexts = std::make_shared<const DataTexts>(table, chart.Reading(), usualSign);
  ShowWholeTable(*chart.dataTexts, chart);
}

void FollowTable(const CTableObject& table, CGraphObject& chart) {
  const QChar usualSign = UsualSignOf(table, chart);
  // While there are only texts, names can't be told from data that is still to come.
  if (chart.dataTexts && !chart.dataTexts->HasNumbers()) return ShowNewContents(table, chart);
  if (!chart.dataTexts) {
    chart.dataTexts = std::make_shared<const DataTexts>(table, chart.Reading(), usualSign);
    return TakeDataFrom(*chart.dataTexts, chart.dataTexts.get(), chart);
  }
  DataTexts before = *chart.dataTexts;
  chart.Reading() = before.ReadingIn(table);
  const DataTexts all(table, chart.Reading());
  before.TakeUntypedNames(all);
  ShiftBands(chart, before, all, true);
  ShiftBands(chart, before, all, false);
  chart.Reading() = before.ReadingIn(table);
  const auto now = std::make_shared<const DataTexts>(table, chart.Reading(), usualSign);
  ShowWhatWasTyped(chart, before, *now);
  MarkWhatWasEmptied(chart, before, *now);
  FollowForm(before, *now, chart);
  TakeDataFrom(*now, &before, chart);
  chart.dataTexts = now;
}
