#include "view/tools/TableTool.h"

#include "document/PressMeaning.h"
#include "document/Selecting.h"
#include "document/editing/ConnectorEditing.h"
#include "objects/table/TableObject.h"
#include "platform/Settings.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/tools/TextTool.h"

namespace {

constexpr int kSmallestSide = 10;

// Tables begin with a few rows and columns; boxes have those of their kind.
constexpr int kNewRows = 5, kNewColumns = 4;
constexpr int kDiagramWidth = 300, kDiagramHeight = 150;

// A group or subprocess is no step before or after what it consists of.
bool AreSteps(const CTableObject& former, const CTableObject& next) {
  return IsSameTableFamily(former.m_shapeId, next.m_shapeId) && !LiesWithin(former.m_rect, next.m_rect) &&
         !LiesWithin(next.m_rect, former.m_rect);
}

bool IsProcess(const CTableObject& table) { return table.Traits().steps == StepFamily::Process; }

}  // namespace

void TableTool::Draw(const Rect& box) {
  constexpr int kCellWidth = 60, kCellHeight = 20;
  const TableShapeId shapeId = Options().shapeToDraw.subKind;
  const Point from = Truncate(m_from);
  const TableTraits& traits = TableTraitsOf(shapeId);
  const bool isGrid = traits.IsGrid();
  Rect frame = box.IsEmpty() ? Rect{from.x, from.y, from.x + kNewColumns * kCellWidth,
                                    from.y + (kNewRows + 1) * kCellHeight}
                             : box;
  if (traits.hasEvenCells && box.IsEmpty()) frame.bottom = frame.top + frame.Width();
  auto table =
      std::make_unique<CTableObject>(shapeId, isGrid ? kNewRows : 1, isGrid ? kNewColumns : 1, frame);
  if (!isGrid && box.IsEmpty()) table->SetDefaultSize();
  // Their several boxes need room for words.
  if (traits.HasBranches() && box.IsEmpty())
    table->MoveResizeTo({from.x, from.y, from.x + kDiagramWidth, from.y + kDiagramHeight});
  if (isGrid) table->FitRowsToTexts();
  m_step->StartOver();
  const auto& added = static_cast<const CTableObject&>(m_step->Add(std::move(table)));
  const ObjectId id = added.m_id;
  const auto* former = dynamic_cast<const CTableObject*>(ActivePage().Find(m_former));
  if (CurrentSettings().autoConnector && former && AreSteps(*former, added))
    m_step->Add(ConnectObjects(*former, added, IsProcess(*former) && IsProcess(added)));
  m_step->Select(id);
  m_step->Show();
  m_last = id;
}

bool TableTool::EditLast(PointF at) {
  const CDiagramObject* last = ActivePage().Find(m_last);
  // Lanes are there for others to be put into.
  if (!last || !last->TakesConnectors()) return false;
  const std::optional<TextId> text = last->TextAt(at);
  if (!text) return false;
  Cancel();
  EditText(m_view, ObjectId(m_last), *text, at);
  return true;
}

bool TableTool::SelectStepAt(PointF at) {
  const ObjectPtr hit = FindObjectAt(ActivePage().State(), at, m_view.HitReach());
  const auto* step = dynamic_cast<const CTableObject*>(hit.get());
  const bool isStep = step && IsSameTableFamily(step->m_shapeId, Options().shapeToDraw.subKind);
  if (!isStep) return false;
  Cancel();
  ActivePage().Select(SelectionOf(ActivePage().State(), *step));
  m_last = step->m_id;
  return true;
}

bool TableTool::TakeTableAt(PointF at) {
  const ObjectPtr hit = FindObjectAt(ActivePage().State(), at, m_view.HitReach());
  if (hit && hit->m_objectKind == ObjectKind::Connector) {
    // A double click will write on it.
    Cancel();
    ActivePage().Select(SelectionOf(ActivePage().State(), *hit));
    return true;
  }
  if (!hit || hit->m_objectKind != ObjectKind::Table || !hit->TakesConnectors()) return false;
  m_last = hit->m_id;
  if (EditLast(at)) return true;
  Cancel();
  ActivePage().Select(SelectionOf(ActivePage().State(), *hit));
  m_view.ResetToolState();
  return true;
}

void TableTool::Begin(const ToolEvent& press) {
  m_from = press.at;
  m_pressedAt = press.device;
  m_isDragged = false;
  m_former = ActivePage().Selected().current;
  m_step.emplace(ActivePage());
}

void TableTool::Drag(const ToolEvent& move) {
  if (!m_step) return;
  if (!m_step->IsOpen()) {
    Cancel();
    return;
  }
  m_isDragged = m_isDragged || move.IsDragFrom(m_pressedAt);
  if (!m_isDragged) return;
  if (!move.IsDragFrom(m_view.ToDevice(m_from))) {
    // Back at its start nothing is left of it.
    m_step->StartOver();
    return m_step->Show();
  }
  const Point from = Truncate(m_from), to = Truncate(move.at);
  Rect box = Rect{from.x, from.y, to.x, to.y}.Upright();
  box.right = std::max(box.right, box.left + kSmallestSide);
  box.bottom = std::max(box.bottom, box.top + kSmallestSide);
  Draw(box);
}

void TableTool::End(const ToolEvent& release) {
  Drag(release);
  if (!m_step) return;
  // A click on a box or table is meant for it, not for another one on top of it.
  if (!m_isDragged && (EditLast(release.at) || SelectStepAt(release.at) || TakeTableAt(release.at))) return;
  if (!m_isDragged) Draw({});
  m_step->Commit();
  m_step.reset();
}

bool TableTool::DoubleClick(const ToolEvent& event) {
  return ActivePage().Current<CConnector>() && EditTextAt(m_view, event.at);
}

bool TableTool::KeyPress(QKeyEvent& event) { return TypeIntoSelected(m_view, event); }

bool TableTool::JoinsOthers() const { return TableTraitsOf(Options().shapeToDraw.subKind).isLane; }

bool TableTool::GiveUp() {
  const bool wasDrawing = m_step.has_value();
  m_step.reset();
  return wasDrawing;
}
