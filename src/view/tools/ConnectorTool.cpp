#include "view/tools/ConnectorTool.h"

#include "document/Selecting.h"
#include "document/editing/ConnectorEditing.h"
#include "objects/connector/DimensionLines.h"
#include "objects/shape/FloorPlan.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"
#include "view/overlay/ConnectorHandles.h"
#include "view/tools/TextTool.h"

namespace {

// In pixels.
constexpr double kSamePlace = 3, kShortestDrag = 8, kNumber = 12;

bool Grows(ConnectorKind kind) {
  const ConnectorRow* row = FindConnectorRow(kind);
  return row && IsDrawnPointByPoint(row->form);
}

}  // namespace

ConnectorTool::ConnectorTool(CKaliqView& view)
    : Tool(view), m_kind(static_cast<ConnectorKind>(Options().shapeToDraw.subKind)), m_grows(Grows(m_kind)) {}

bool ConnectorTool::IsDrawing() const {
  return m_stage != Stage::Idle && (m_step || !m_kept || m_kept == ActivePage().SharedState());
}

bool ConnectorTool::HasLeft(Point from, PointF at) const {
  const PointF way = at - ToFloat(from);
  return std::max(std::abs(way.x), std::abs(way.y)) >= m_view.PageLength(kSamePlace);
}

std::vector<Point> ConnectorTool::PointsTo(PointF at) const {
  std::vector<Point> points = m_points;
  const Point last = points.back();
  Point next = Truncate(at);
  if (m_grows && FindConnectorRow(m_kind)->form == ConnectorForm::Steps) {
    const bool isLevel = std::abs(next.y - last.y) < std::abs(next.x - last.x);
    next = isLevel ? Point{next.x, last.y} : Point{last.x, next.y};
  }
  points.push_back(next);
  return points;
}

// Of the line that was just measured. The next one of a row begins at its end, also where both are short.
bool ConnectorTool::IsOnNumber(PointF at) const {
  const PointF from = ToFloat(m_points[0]), to = ToFloat(m_points[1]);
  return Distance(at, Between(from, to, 0.5f)) <=
         std::min(m_view.PageLength(kNumber), Distance(from, to) / 4);
}

const CDiagramObject* ConnectorTool::TargetAt(Point at, std::optional<Point> otherEnd) const {
  return FindGlueTargetAt(ActivePage().State(), at, m_view.PageLength(1), otherEnd);
}

std::unique_ptr<CConnector> ConnectorTool::CreateConnector(const std::vector<Point>& points) const {
  const bool placesLine = IsDimension(m_kind) && points.size() > 2;
  auto connector =
      std::make_unique<CConnector>(m_kind, placesLine ? std::span(points).first(2) : std::span(points));
  if (placesLine) connector->PlaceLine(points[2]);
  Options().style.GiveLineTo(*connector);
  for (const size_t end : {0, 1}) {
    const Point at = end == 0 ? points.front() : points.back(),
                other = end == 0 ? points.back() : points.front();
    if (const CDiagramObject* target = TargetAt(at, other)) connector->Attach(end, *target, at);
  }
  return connector;
}

void ConnectorTool::Show(const std::vector<Point>& points) {
  if (m_step && !m_step->IsOpen()) m_step.reset();
  if (!m_step) {
    m_step.emplace(ActivePage());
    if (IsOnPage()) m_step->JoinPrevious();
  }
  m_step->StartOver();
  std::unique_ptr<CConnector> connector = CreateConnector(points);
  // It is one and the same object while it is drawn.
  if (!m_connector.isEmpty()) connector->m_id = m_connector;
  m_connector = connector->m_id;
  if (m_step->Find(m_connector)) m_step->Remove(m_connector);
  m_step->Add(std::move(connector));
  m_step->Select(m_connector);
  m_step->Show();
}

void ConnectorTool::Keep() {
  Show(m_points);
  m_step->Commit();
  m_step.reset();
  m_kept = ActivePage().SharedState();
}

void ConnectorTool::Finish() {
  m_step.reset();
  m_stage = Stage::Idle;
  m_points.clear();
  m_connector.clear();
  m_kept.reset();
  m_view.UpdateOverlay();
}

void ConnectorTool::Press(const ToolEvent& event) {
  m_hasJustPlaced = false;
  m_pressedAt = event.at;
  if (!IsDrawing()) Begin();
}

void ConnectorTool::Begin() {
  Finish();
  m_points = {Truncate(m_pressedAt)};
  m_stage = Stage::Drags;
}

void ConnectorTool::Move(const ToolEvent& event) {
  m_mouse = Truncate(event.at);
  m_view.UpdateOverlay();
  // Whoever drags measures the next thing, and this line stays where it was, unless it is pulled by its
  // number. But an angle is none before it has its second arm.
  if (m_stage == Stage::PlacesLine && FindDimensionRow(m_kind)->form != DimensionForm::Arc &&
      event.IsDrag() && Distance(m_pressedAt, event.at) > m_view.PageLength(kShortestDrag) &&
      !IsOnNumber(m_pressedAt))
    Begin();
  if (!IsDrawing()) {
    if (m_stage != Stage::Idle) Finish();
  } else if (m_step || HasLeft(m_points.back(), event.at)) {
    Show(PointsTo(event.at));
  }
}

void ConnectorTool::Release(const ToolEvent& event) {
  if (!IsDrawing()) return;
  const bool hasLeft = HasLeft(m_points.back(), event.at);
  if (m_stage == Stage::Drags && !hasLeft) {
    // A line of many points can begin with a click, where that picks nothing but the ground.
    const ObjectPtr hit = FindObjectAt(ActivePage().State(), event.at, m_view.HitReach());
    if (m_grows && (!hit || hit->m_locked || IsBareFloorAt(*hit, event.at, m_view.HitReach()))) {
      m_stage = Stage::Grows;
      return;
    }
    Finish();
    return PickAt(event);
  }
  // Another click on the first point.
  if (!hasLeft && m_points.size() < 2) return;
  if (hasLeft) m_points = PointsTo(event.at);
  Keep();
  const DimensionRow* dimension = FindDimensionRow(m_kind);
  if (m_grows && m_points.size() < size_t{CConnector::kMostPoints}) {
    m_stage = Stage::Grows;
  } else if (m_stage == Stage::Drags && dimension && HasThirdPoint(*dimension)) {
    m_stage = Stage::PlacesLine;
    m_view.Surroundings().ShowStatus(dimension->form == DimensionForm::Ticked
                                         ? QObject::tr("Click where the lines at its ends are to begin.")
                                         : QObject::tr("Click where the dimension line is to stand."));
  } else {
    m_hasJustPlaced = m_stage == Stage::PlacesLine;
    Finish();
  }
}

bool ConnectorTool::DoubleClick(const ToolEvent& event) {
  return Cancel() || std::exchange(m_hasJustPlaced, false) || EditTextAt(m_view, event.at);
}

bool ConnectorTool::Cancel() {
  const bool wasDrawing = IsDrawing();
  Finish();
  return wasDrawing;
}

bool ConnectorTool::TakeBack() {
  if (!IsDrawing()) return false;
  if (!IsOnPage()) return Cancel();
  m_step.reset();
  if (m_stage != Stage::Grows) {
    Finish();
    return false;
  }
  m_points.pop_back();
  if (m_points.size() > 1) {
    Keep();
    return true;
  }
  // The first click stays, and the next one goes on from there.
  ActivePage().Undo();
  m_connector.clear();
  m_kept = ActivePage().SharedState();
  m_view.UpdateOverlay();
  return true;
}

void ConnectorTool::PaintOverlay(QPainter& painter) const {
  Tool::PaintOverlay(painter);
  if (!m_mouse || IsDimension(m_kind)) return;
  const std::optional<Point> start = IsDrawing() ? std::optional(m_points.front()) : std::nullopt;
  if (const CDiagramObject* target = TargetAt(*m_mouse, start)) PaintGlueTarget(painter, m_view, *target);
}
