#include "document/editing/ChartEditing.h"

#include "document/editing/Editing.h"
#include "document/editing/Placing.h"
#include "document/editing/TableEditing.h"
#include "objects/chart/ChartDataTable.h"
#include "objects/chart/ChartTable.h"
#include "platform/Settings.h"
#include "platform/TypedNumber.h"

namespace {

// Of a new chart.
constexpr int kSide = 300;

bool ReadsOtherwise(const CTableObject& table, const TableReading& leftOut, int kindBefore, int kind) {
  return FindReading(table, kindBefore, leftOut) != FindReading(table, kind, leftOut);
}

// What is left out stays so, but older pies left out all that they didn't cut.
TableReading LeftOutOf(const CGraphObject& chart) {
  return chart.readsScales ? chart.Reading() : TableReading();
}

// Other older charts may show a total, which no pie does.
bool ReadsOtherwise(const CTableObject& table, const CGraphObject& chart, int kindBefore, int kind) {
  return (!chart.readsScales && TraitsOf(kind).isPie != TraitsOf(kindBefore).isPie) ||
         ReadsOtherwise(table, LeftOutOf(chart), kindBefore, kind);
}

bool ShowsTable(const CDiagramObject& object, const CTableObject& table) {
  return object.m_objectKind == ObjectKind::Chart &&
         static_cast<const CGraphObject&>(object).dataTable == table.m_id;
}

// As people type it and the chart shows it. None for a number with more decimals, which could then be read
// as thousands.
std::optional<QString> ShortNumber(const ChartData& chart, double value) {
  constexpr int kCents = 2;
  const auto signOf = [](const QString& sign, QChar usual) { return sign.isEmpty() ? usual : sign.front(); };
  for (int decimals = chart.writtenDecimals < kCents ? 0 : kCents; decimals <= kCents; ++decimals) {
    const QString number = QString::number(value, 'f', decimals);
    if (number.toDouble() == value)
      return WithSigns(number, signOf(chart.decimalSign, u'.'), signOf(chart.groupSign, QChar()));
  }
  return {};
}

// In the new table of a chart that had another one.
void ShortenNumbers(const ChartData& chart, CTableObject& table) {
  std::vector<std::pair<TableCell*, QString>> texts;
  for (int row = 0; row < std::min(chart.categoryCount, table.DataRows()); ++row)
    for (int column = 0; column < std::min(chart.seriesCount, table.DataColumns()); ++column) {
      const std::optional<double> value = chart.series[column].values[row];
      if (!value) continue;
      const std::optional<QString> text = ShortNumber(chart, *value);
      if (!text) return;
      texts.emplace_back(&table.Cell(row, column), *text);
    }
  for (const auto& [cell, text] : texts) cell->text = text;
}

bool CoversObjects(const Page& page, const Rect& frame) {
  return std::ranges::any_of(page.State().Objects(), [&](const ObjectPtr& object) {
    return page.State().IsVisible(*object) && object->GetBoundRect().Intersects(frame) &&
           !IsBackground(page, *object);
  });
}

}  // namespace

const CGraphObject* ShownChart(const Page& page) {
  return ShownObject<CGraphObject>(page, ObjectKind::Chart);
}

void PlaceChartAt(Page& page, int chartKind, const NewPlace& place) {
  const Point corner{std::max(place.corner.x, 0), std::max(place.corner.y, 0)};
  auto chart = std::make_unique<CGraphObject>();
  chart->m_rect = {corner.x, corner.y, corner.x + kSide, corner.y + kSide};
  chart->chartKind = chartKind;
  // Two series are one set of points.
  constexpr int kPair = 2;
  const int least = TraitsOf(chartKind).seriesOfPoint;
  chart->seriesCount = least == kPair ? kPair : std::max(least, CurrentSettings().chartSeries);
  // People type a pie as a list.
  if (chart->IsPieKind()) chart->seriesCount = 1;
  chart->categoryCount = CurrentSettings().chartSegments;
  chart->FillSampleData();
  chart->valuesAllOrNone = true;
  PlaceNew(page, std::move(chart), place);
}

ChartSettings ChartOfTable(const CTableObject& table, int chartKind, const TableReading& leftOut) {
  ChartSettings chart;
  chart.chartKind = chartKind;
  chart.FillSampleData();
  chart.valuesAllOrNone = true;
  ShowWholeTable(DataTexts(table, FindReading(table, chart.chartKind, leftOut)), chart);
  return chart;
}

void ReadAsKind(const CTableObject& table, const TableReading& leftOut, int kindBefore,
                ChartSettings& chart) {
  if (!ReadsOtherwise(table, leftOut, kindBefore, chart.chartKind)) return ChooseSlices(chart, kindBefore);
  const ChartSettings fresh = ChartOfTable(table, chart.chartKind, leftOut);
  static_cast<ChartData&>(chart) = fresh;
  chart.hideTitle = fresh.hideTitle;
}

void ReadAsKind(const Page& page, const CGraphObject& chart, int kindBefore, ChartSettings& settings) {
  const auto* table = dynamic_cast<const CTableObject*>(page.Find(chart.dataTable));
  const auto isOther = [&](int kind) {
    return table && ReadsOtherwise(*table, chart, chart.chartKind, kind);
  };
  const int kind = settings.chartKind;
  if (isOther(kind)) {
    const std::unique_ptr<CDiagramObject> copy = chart.Clone();
    auto& shown = static_cast<CGraphObject&>(*copy);
    shown.Settings() = settings;
    ShowNewContents(*table, shown, LeftOutOf(chart));
    settings = shown.Settings();
    return;
  }
  if (isOther(kindBefore)) {
    // As the chart goes on to read its table.
    static_cast<ChartData&>(settings) = chart;
    settings.chartKind = kind;
    settings.hideTitle = chart.hideTitle;
  }
  settings.slicesAreCategories = chart.slicesAreCategories;
  ChooseSlices(settings, chart.chartKind);
}

void CreateChartOfShownTable(Page& page, const ChartSettings& settings) {
  const CTableObject* table = ShownTable(page);
  if (!table) return;
  auto chart = std::make_unique<CGraphObject>();
  chart->Settings() = settings;
  chart->dataTable = table->m_id;
  chart->Reading() = FindReading(*table, chart->chartKind, LeaveOutUnpicked(*table, PickedIn(page, *table)));
  chart->m_rect = FindPlaceBeside(page, {kSide, kSide}, table->GetBoundRect());
  EditStep step(page);
  step.Select(step.Add(std::move(chart)).m_id);
  step.Commit();
}

const CTableObject* OpenDataOfShownChart(Page& page) {
  constexpr int kWidth = 300, kHeight = 200, kLeastRowHeight = 15, kGap = 2;
  const CGraphObject* shown = ShownChart(page);
  if (!shown) return nullptr;
  if (const CDiagramObject* data = page.Find(shown->dataTable)) {
    page.Select(data->m_id);
    return static_cast<const CTableObject*>(data);
  }
  const int rows = std::min(shown->categoryCount + 1, kMostDataRows);
  const Point size{kWidth, std::max(kHeight, rows * kLeastRowHeight)};
  const Point corner{shown->m_rect.left, shown->m_rect.bottom + kGap};
  Rect frame{corner.x, corner.y, corner.x + size.x, corner.y + size.y};
  if (frame.right > page.m_size.x || frame.bottom > page.m_size.y || CoversObjects(page, frame))
    frame = FindPlaceBeside(page, size, shown->GetBoundRect());
  auto table = std::make_unique<CTableObject>(TableShape::kChartData, rows, shown->seriesCount + 1, frame);
  table->m_titleHidden = true;
  table->m_columnHeadingsHidden = false;
  table->m_rowHeadingsShown = true;
  table->m_backgroundColor = 0xFFFFFF;
  table->DistributeRows();
  EditStep step(page);
  if (!step.MayChange(shown->m_id)) return nullptr;
  auto& chart = step.Modify<CGraphObject>(shown->m_id);
  chart.readsTimes = chart.readsScales = true;
  WriteDataTo(*table, chart, page.m_size.x);
  if (chart.timeParts == 0 && !HasSampleData(chart)) ShortenNumbers(chart, *table);
  table->WidenToWords(page.m_size.x);
  // The first number comes next.
  const CellPick firstNumber{CellPick::Kind::Cells, table->CellsOf({})};
  const ObjectId id = step.Add(std::move(table)).m_id;
  chart.dataTable = id;
  step.Select(Selection{{id}, id, {}, firstNumber});
  step.Commit();
  return static_cast<const CTableObject*>(page.Find(id));
}

bool IsSheetOfChart(const Page& page, const CTableObject& table) {
  return table.m_shapeId == TableShape::kChartData &&
         std::ranges::any_of(page.State().Objects(),
                             [&](const ObjectPtr& object) { return ShowsTable(*object, table); });
}

const CGraphObject* ChartThatAwaitsData(const Page& page, const CTableObject& table, const CellPick& pick) {
  for (const ObjectPtr& object : page.State().Objects()) {
    if (!ShowsTable(*object, table)) continue;
    const auto& chart = static_cast<const CGraphObject&>(*object);
    const CellPick first{CellPick::Kind::Cells, table.CellsOf(FirstNumberOf(table, chart))};
    // A copied table begins with its names, so people put its corner on this one's.
    const CellPick corner{CellPick::Kind::Cells, {}};
    if (pick == first || pick == corner) return &chart;
  }
  return nullptr;
}

bool HasSampleData(const CGraphObject& chart) {
  // The kind may have changed since, and pies begin with other numbers.
  constexpr int kBars = 0, kPie = 2;
  return std::ranges::any_of(std::array{kBars, kPie}, [&](int kind) {
    ChartData sample = chart;
    sample.chartKind = kind;
    sample.FillSampleData();
    const auto isSame = [](const ChartSeries& a, const ChartSeries& b) {
      return a.name == b.name && a.values == b.values;
    };
    return std::ranges::equal(sample.series, chart.series, isSame) && sample.categories == chart.categories;
  });
}

void ShowNewContents(EditStep& step, const CTableObject& table, const CTableObject& plain) {
  for (const ObjectPtr& object : std::vector(step.Objects())) {
    if (!ShowsTable(*object, table)) continue;
    auto& chart = step.Modify<CGraphObject>(object->m_id);
    ShowNewContents(plain, chart);
    chart.Reading() = chart.dataTexts->ReadingIn(table);
  }
}

void ChangeCharts(Page& page, const std::function<void(ChartSettings&)>& change) {
  EditSelected(page, ObjectKind::Chart, [&](CDiagramObject& object) {
    auto& chart = static_cast<CGraphObject&>(object);
    const int kindBefore = chart.chartKind;
    change(chart);
    const auto* table = dynamic_cast<const CTableObject*>(page.Find(chart.dataTable));
    if (table && ReadsOtherwise(*table, chart, kindBefore, chart.chartKind))
      ShowNewContents(*table, chart, LeftOutOf(chart));
    else
      ChooseSlices(chart, kindBefore);
  });
}
