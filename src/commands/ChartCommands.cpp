#include "commands/ChartCommands.h"

#include "commands/EditCommand.h"
#include "dialogs/chart/ChartDialogs.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/chart/ChartDataTable.h"
#include "view/KaliqView.h"
#include "view/tools/TextTool.h"

namespace {

void OnInsertChart(Workspace& workspace) {
  constexpr Point kPlace{300, 100};
  const int kind = ChooseChartKind(workspace.Window());
  if (kind < 0) return;
  PlaceChartAt(workspace.ActivePage(), kind, NewPlace::Near(kPlace));
  workspace.View().ScrollToSelection();
}

void OnCreateChart(Workspace& workspace) {
  constexpr Point kSize{300, 300};
  Page& page = workspace.ActivePage();
  // Keeps the table while the dialog is open.
  const std::shared_ptr<const PageState> state = page.SharedState();
  const CTableObject* table = ShownTable(page);
  if (!table) return;
  const TableReading leftOut = LeaveOutUnpicked(*table, PickedIn(page, *table));
  std::vector<ChartSettings> charts{ChartOfTable(*table, kFirstKindOfTables, leftOut)};
  const auto readAsKind = [&](int before, ChartSettings& chart) {
    ReadAsKind(*table, leftOut, before, chart);
  };
  if (!EditInChartDialog(workspace.Window(), ChartDialog::Style, kSize, charts, 0, readAsKind)) return;
  const DataTexts data(*table, FindReading(*table, charts.front().chartKind, leftOut));
  CreateChartOfShownTable(page, charts.front());
  workspace.View().ScrollToSelection();
  if (const int count = data.CountWithoutRoom(false); count > 0)
    workspace.ShowStatus(
        QObject::tr("A chart has room for %1 series: %n more of the table don't show", nullptr, count)
            .arg(ChartData::kMostSeries));
  else if (const int rest = data.CountWithoutRoom(true); rest > 0)
    workspace.ShowStatus(
        QObject::tr("A chart has room for %1 segments: %n more of the table don't show", nullptr, rest)
            .arg(ChartData::kMostCategories));
}

// What is typed next replaces the first number.
void OnChartEditData(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CGraphObject* chart = ShownChart(page);
  if (!chart) return;
  const CDiagramObject* data = page.Find(chart->dataTable);
  if (data && !page.State().IsEditable(*data))
    return workspace.ShowStatus(
        page.State().WhyNotEditable(*data, QObject::tr("The table with the chart's data")));
  const ObjectId id = chart->m_id;
  const CTableObject* table = OpenDataOfShownChart(page);
  if (!table) return;
  workspace.View().ScrollToSelection();
  const TableReading& reading = static_cast<const CGraphObject&>(*page.Find(id));
  const TextId first = FirstNumberOf(*table, reading).Id();
  // Some designs have no text there.
  if (!table->FindText(first)) return;
  EditText(workspace.View(), table->m_id, first);
  if (CInplaceEditor* editor = CInplaceEditor::Current()) editor->selectAll();
}

template <ChartDialog dialog>
void EditChart(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CGraphObject* chart = ShownChart(page);
  if (!chart) return;
  const Point size{chart->m_rect.Width(), chart->m_rect.Height()};
  const std::optional<PointF> clicked = workspace.View().ContextPoint();
  auto [each, shown] = SettingsOf<ChartSettings>(page, ObjectKind::Chart);
  const auto readAsKind = [&, state = page.SharedState()](int before, ChartSettings& settings) {
    ReadAsKind(page, *chart, before, settings);
  };
  const auto label = dialog == ChartDialog::Labels && clicked ? chart->LabelAt(*clicked) : std::nullopt;
  if (!EditInChartDialog(workspace.Window(), dialog, size, each, shown, readAsKind, label)) return;
  ChangeCharts(page, [own = each.begin()](ChartSettings& settings) mutable { settings = *own++; });
}

constexpr auto kIsChart = When::CanTake<ObjectKind::Chart>;

constexpr Command kCommands[] = {
    {.id = CommandId::InsertChart,
     .text = "Chart",
     .prompt = "Insert a chart",
     .icon = "office-chart-bar",
     .run = OnInsertChart},
    {.id = CommandId::CreateChart,
     .text = "Create Chart",
     .prompt = "Show the numbers of the table as a chart",
     .icon = "office-chart-pie",
     .run = OnCreateChart,
     .enabled = When::CanTake<ObjectKind::Table>},
    {.id = CommandId::ChartStyle,
     .text = "Style",
     .prompt = "Choose the kind of chart",
     .icon = "office-chart-line",
     .run = EditChart<ChartDialog::Style>,
     .enabled = kIsChart},
    {.id = CommandId::ChartColor,
     .text = "Color",
     .prompt = "Choose the colors of the chart",
     .icon = "color-management",
     .run = EditChart<ChartDialog::Color>,
     .enabled = kIsChart},
    {.id = CommandId::ChartFont,
     .text = "Font",
     .prompt = "Choose the fonts of the chart",
     .icon = "gtk-select-font",
     .run = EditChart<ChartDialog::Font>,
     .enabled = kIsChart},
    {.id = CommandId::ChartOptions,
     .text = "Options",
     .prompt = "Choose what the chart shows",
     .icon = "configure",
     .run = EditChart<ChartDialog::Options>,
     .enabled = kIsChart},
    {.id = CommandId::ChartPosition,
     .text = "Position",
     .prompt = "Place the parts of the chart",
     .words = "legend",
     .icon = "transform-move",
     .run = EditChart<ChartDialog::Position>,
     .enabled = kIsChart},
    {.id = CommandId::ChartLineStyle,
     .text = "Line Style",
     .prompt = "Choose the lines of the chart",
     .icon = "format-border-style",
     .run = EditChart<ChartDialog::LineStyle>,
     .enabled = kIsChart},
    {.id = CommandId::EditChartLabels,
     .text = "Edit Label",
     .prompt = "Edit the labels",
     .icon = "edit-rename",
     .run = EditChart<ChartDialog::Labels>,
     .enabled = kIsChart},
    {.id = CommandId::EditChartData,
     .text = "Edit Data",
     .prompt = "Edit the numbers",
     .icon = "document-edit",
     .run = OnChartEditData,
     .enabled = kIsChart},
};

}  // namespace

std::span<const Command> ChartCommands() { return kCommands; }
