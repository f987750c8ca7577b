#include "view/tools/SelectTool.h"

#include <algorithm>

#include "document/Moving.h"
#include "document/Selecting.h"
#include "objects/chart/GraphObject.h"
#include "objects/image/ImageObject.h"
#include "objects/table/TableObject.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/overlay/SelectionOverlay.h"

namespace {

// More objects take too long to be made anew at every move of the mouse.
constexpr size_t kMostMadeAnew = 2000;
// On a page of more objects, the mouse's shape asks only those that are selected.
constexpr size_t kMostSearched = 10'000;
// What shows so many pixels all around a handle can be clicked beside it.
constexpr double kLargeAround = 20;

bool HasPicture(const CDiagramObject& object) {
  return static_cast<const CImageObject&>(object).HasPicture();
}

bool IsHandle(CMyRectTracker::Grip grip) {
  return grip != CMyRectTracker::Grip::None && grip != CMyRectTracker::Grip::Inside;
}

}  // namespace

const CDiagramObject* SelectTool::TrackedObject() const {
  const CDiagramObject* current = ActivePage().Current();
  const bool isTracked = current && IsOneThingSelected(ActivePage()) && !current->m_locked &&
                         IsHeldByFrame(*current) && ActivePage().State().IsSelectable(*current);
  return isTracked ? current : nullptr;
}

std::optional<CMyRectTracker> SelectTool::Tracker() const {
  const CDiagramObject* object = TrackedObject();
  std::optional<PlaceOnPage> place = FrameOfSeveral(ActivePage());
  if (!place && !object) return {};
  CMyRectTracker tracker(m_view, place ? CMyRectTracker::Look::Centred : LookFor(*object));
  tracker.SetPlace(place ? *place : PlaceOf(GroupOf(ActivePage().State(), *object)));
  // Photos aren't squeezed at a corner, so nothing is that is pulled with one. Word art never is.
  const bool isWordArt = !place && !object->IsGrouped() && object->m_objectKind == ObjectKind::TextArt;
  if (isWordArt || ShownObject(ActivePage(), {ObjectKind::Image, HasPicture})) tracker.KeepProportions();
  return tracker;
}

std::optional<CMyRectTracker> SelectTool::TrackerAt(PointF at) const {
  std::optional<CMyRectTracker> tracker = Tracker();
  const CMyRectTracker::Grip grip = tracker ? tracker->HitTest(at) : CMyRectTracker::Grip::None;
  if (!IsHandle(grip)) return tracker;
  const ObjectPtr other = OtherShownAt(ActivePage(), at, m_view.PageLength(1));
  if (other && IsBesideHandle(ActivePage(), *other, tracker->InsideAt(grip))) tracker->KeepToSquares();
  return tracker;
}

bool SelectTool::HasHandleAt(PointF at) const {
  std::optional<CMyRectTracker> tracker = TrackerAt(at);
  // Right beside a shape the next one is drawn.
  if (tracker) tracker->KeepToSquares();
  return tracker && IsHandle(tracker->HitTest(at));
}

QCursor SelectTool::CursorAt(PointF at) const {
  if (m_tracker.IsTracking()) return m_tracker.CursorAt(at);
  if (const std::optional<QCursor> cursor = m_connectorDrag.CursorAt(at)) return *cursor;
  if (const std::optional<CMyRectTracker> tracker = TrackerAt(at))
    if (const QCursor cursor = tracker->CursorAt(at); cursor.shape() != Qt::SizeAllCursor) return cursor;
  if (const std::optional<QCursor> cursor = m_cells.CursorAt(at)) return *cursor;
  // Asked at every move of the mouse, mostly far from what is selected.
  const PageState& page = ActivePage().State();
  const Selection& selected = ActivePage().Selected();
  const auto around = static_cast<int>(std::ceil(m_view.HitReach()));
  const auto isTaken = [&](const ObjectPtr& object) {
    return !object->m_locked && page.IsSelectable(*object) &&
           object->PaintedExtent(page).Inflated(around, around).Contains(Truncate(at)) &&
           IsHitAt(page, *object, at, m_view.HitReach());
  };
  if (std::ranges::none_of(*ActivePage().Answers().objects, isTaken)) return Qt::ArrowCursor;
  if (page.Objects().size() > kMostSearched) return Qt::SizeAllCursor;
  // Something else may lie on it.
  const ObjectPtr hit = FindObjectAt(page, at, m_view.HitReach(), selected.ids);
  return hit && !hit->m_locked && selected.Contains(hit->m_id) ? Qt::SizeAllCursor : Qt::ArrowCursor;
}

// --- Mouse ---

void SelectTool::Press(const ToolEvent& event) {
  Cancel();
  m_pressedAt = event.device;
  m_from = m_to = event.at;
  m_clicked.reset();
  if (m_connectorDrag.Press(event)) return;
  if (const std::optional<CMyRectTracker> tracker = TrackerAt(event.at)) {
    m_tracker = *tracker;
    if (m_tracker.Press(event.at) && m_tracker.IsResizing()) {
      m_stage = Stage::Pressed;
      return;
    }
    m_tracker.Cancel();
  }
  m_press = MeaningOfPress(ActivePage(), event.at, m_view.HitReach(), event.HasShift(),
                           event.HasShift() || event.HasControl());
  const Selection& selected = ActivePage().Selected();
  if (m_press.hit && m_press.hit->m_id == selected.current && m_cells.Press(event)) {
    m_stage = Stage::InTable;
    return;
  }
  ActivePage().Select(m_press.onPress);
  m_stage = m_press.drag == PressMeaning::Drag::Nothing ? Stage::Idle : Stage::Pressed;
  if (m_press.drag == PressMeaning::Drag::Move && m_connectorDrag.Press(event)) m_stage = Stage::Idle;
}

void SelectTool::PressRight(const ToolEvent& event) {
  if (m_stage == Stage::Idle) Tool::PressRight(event);
}

void SelectTool::BeginDrag() {
  Page& page = ActivePage();
  if (!m_tracker.IsTracking() && m_press.drag == PressMeaning::Drag::RubberBand) {
    page.SelectNone();
    m_stage = Stage::RubberBand;
    return;
  }
  m_step.emplace(page);
  m_dragged = m_step->Changeable(SelectedWithGroups(page));
  m_stage = m_dragged.empty() ? Stage::Idle : Stage::Dragging;
  if (m_dragged.empty()) return m_step.reset();
  if (m_tracker.IsTracking()) return;
  m_dragged = WithOpenings(page.State(), m_dragged);
  m_tracker.SetRect(GetSelectionBounds(page));
  m_tracker.BeginMove(m_from);
  if (m_dragged.size() <= kMostMadeAnew || !AreIndependent(page.State(), m_dragged)) return;
  QSet<ObjectId> ids;
  for (const ObjectPtr& object : m_dragged) ids.insert(object->m_id);
  m_whole = std::make_shared<const QSet<ObjectId>>(std::move(ids));
}

// Gives the objects their new places.
void SelectTool::Drag() {
  const Rect from = m_tracker.StartRect(), to = m_tracker.GetRect();
  m_step->StartOver();
  if (m_tracker.IsResizing()) return ResizeObjects(*m_step, m_dragged, to);
  MoveObjects(*m_step, m_dragged, to.left - from.left, to.top - from.top);
  StandInWall(*m_step, m_dragged, ActivePage().State(), m_view.HitReach());
}

void SelectTool::Move(const ToolEvent& event) {
  if (m_connectorDrag.IsUnderWay()) return m_connectorDrag.Move(event);
  if (m_stage == Stage::InTable) return m_cells.Move(event);
  m_to = event.at;
  if (m_stage == Stage::Pressed && event.IsDragFrom(m_pressedAt)) BeginDrag();
  if (m_stage == Stage::RubberBand) m_view.UpdateOverlay();
  if (m_stage != Stage::Dragging) return;
  if (!m_step->IsOpen()) {
    Cancel();
    return;
  }
  m_tracker.Drag(event.at, event.HasShift());
  if (m_whole) {
    const Rect from = m_tracker.StartRect(), to = m_tracker.GetRect();
    return m_view.ShowDragged(m_whole, {to.left - from.left, to.top - from.top});
  }
  Drag();
  m_step->Show();
}

// Whether the click on a handle was for what lies there. Who means something large doesn't aim at a painted
// handle, and who pulls that only with the next press still needs it.
bool SelectTool::IsOtherClicked() const {
  const ObjectPtr other = OtherShownAt(ActivePage(), m_from, m_view.HitReach());
  CMyRectTracker painted = m_tracker;
  painted.KeepToSquares();
  return other &&
         !(IsHandle(painted.HitTest(m_from)) && ShowsAround(*other, m_from, m_view.PageLength(kLargeAround)));
}

void SelectTool::Release(const ToolEvent& event) {
  if (m_connectorDrag.IsUnderWay()) return m_connectorDrag.Release(event);
  if (m_stage == Stage::InTable) {
    m_stage = Stage::Idle;
    return m_cells.Release(event);
  }
  Move(event);
  if (m_stage == Stage::Dragging && m_tracker.GetRect() != m_tracker.StartRect()) {
    if (m_whole) Drag();
    m_step->Commit();
  }
  if (m_stage == Stage::Pressed && m_press.clickSelects) ActivePage().Select(m_press.onClick);
  const bool isOnHandle = m_stage == Stage::Pressed && m_tracker.IsResizing();
  if (isOnHandle && IsOtherClicked()) {
    ToolEvent click = event;
    click.at = m_from;
    PickAt(click);
  } else if (isOnHandle) {
    // It reaches into the cell beside it.
    const bool adds = event.HasShift();
    m_press.opensText = MeaningOfPress(ActivePage(), m_from, m_view.HitReach(), adds, adds).opensText;
  }
  if (m_stage == Stage::RubberBand)
    SelectObjectsInRect(ActivePage(),
                        Covering(RectF{m_from.x, m_from.y, 0, 0}.United({m_to.x, m_to.y, 0, 0})));
  const auto* table = ActivePage().Current<CTableObject>();
  const std::optional<TextId> text =
      m_stage == Stage::Pressed && table ? table->TextAt(event.at) : std::nullopt;
  if (text) m_clicked = {table->m_id, *text};
  const bool opensText = m_stage == Stage::Pressed && m_press.opensText;
  Cancel();
  if (opensText) EditTableText(event.at);
}

// False where the topmost object is no table, or has no text there.
bool SelectTool::EditTableText(PointF at) {
  const ObjectPtr hit = FindObjectAt(ActivePage().State(), at, m_view.HitReach());
  return hit && hit->m_objectKind == ObjectKind::Table && EditTextAt(m_view, at);
}

bool SelectTool::DoubleClick(const ToolEvent& event) {
  return EditTextAt(m_view, event.at) || EditPickedCorner(m_view) || FillCardAt(event.at) ||
         EditChartAt(event.at);
}

// A card asks for its picture, also for another one.
bool SelectTool::FillCardAt(PointF at) {
  Page& page = m_view.ActivePage();
  const ObjectPtr hit = FindObjectAt(page.State(), at, m_view.HitReach());
  const auto* card = dynamic_cast<const CTableObject*>(hit.get());
  if (!card || !card->Traits().hasPicture || !page.State().IsEditable(*card)) return false;
  page.Select(card->m_id);
  m_view.Surroundings().RunCommand(CommandId::ApplyPicture);
  return true;
}

// Its numbers are what a chart is made of; titles and the legend have a dialog.
bool SelectTool::EditChartAt(PointF at) {
  Page& page = m_view.ActivePage();
  const ObjectPtr hit = FindObjectAt(page.State(), at, m_view.HitReach());
  if (!hit || hit->m_objectKind != ObjectKind::Chart || !page.State().IsEditable(*hit)) return false;
  page.Select(hit->m_id);
  const bool isLabel = static_cast<const CGraphObject&>(*hit).LabelAt(at).has_value();
  m_view.RunCommandAt(at, isLabel ? CommandId::EditChartLabels : CommandId::EditChartData);
  return true;
}

bool SelectTool::Cancel() {
  const bool wasInPart = m_cells.Cancel() | m_connectorDrag.Cancel();
  const bool wasAtWork = wasInPart || m_stage == Stage::Dragging || m_stage == Stage::RubberBand;
  m_stage = Stage::Idle;
  m_tracker.Cancel();
  m_press = {};
  m_step.reset();
  m_dragged.clear();
  if (std::exchange(m_whole, nullptr)) m_view.ShowDragged(nullptr);
  if (wasAtWork) m_view.UpdateOverlay();
  return wasAtWork;
}

void SelectTool::PaintOverlay(QPainter& painter) const {
  m_cells.PaintOverlay(painter);
  if (m_whole)
    m_tracker.Draw(painter);
  else
    PaintSelection(painter, m_view);
  m_connectorDrag.PaintOverlay(painter);
  if (m_stage == Stage::RubberBand)
    DrawRubberBand(painter, QRectF(m_view.ToDevice(m_from), m_view.ToDevice(m_to)).normalized());
}

bool SelectTool::KeyPress(QKeyEvent& event) {
  // A drag ends before anything that is picked.
  if (event.key() == Qt::Key_Escape && Cancel()) return true;
  return m_cells.KeyPress(event) || TypeIntoSelected(m_view, event, m_clicked);
}
