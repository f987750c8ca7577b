#include "view/tools/PathBrushTool.h"

#include <ranges>

#include "document/editing/CurveEditing.h"
#include "platform/FreehandStroke.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

void PaintBrushCircle(Canvas& canvas, PointF at, int width, float pixel) {
  canvas.Stroke(StrokeArea({at}, {BrushTip::Round, width}), Pen(0xFF000000, pixel));
}

}  // namespace

const StrokeBrush& PathBrushTool::Brush() const { return Options().pathBrushes.*m_brush; }

void PathBrushTool::Press(const ToolEvent& event) {
  m_stroke = {event.at};
  m_view.UpdateOverlay();
}

void PathBrushTool::Move(const ToolEvent& event) {
  // Closer points would only show how a hand trembles.
  const float spacing = std::max(m_view.PageLength(4), static_cast<float>(Brush().width) / 5);
  if (!m_stroke.empty() && Distance(m_stroke.back(), event.at) >= spacing) m_stroke.push_back(event.at);
  m_hover = event.at;
  m_view.UpdateOverlay();
}

void PathBrushTool::Release(const ToolEvent& event) {
  if (m_stroke.empty()) return;
  // As far as the mouse went, but a click stays a dot.
  if (Distance(m_stroke.back(), event.at) >= m_view.PageLength(2)) m_stroke.push_back(event.at);
  // The mouse moves in whole pixels: without its steps the outline needs a third of the nodes.
  constexpr int kSmoothing = 60;
  std::vector<PointF> stroke = std::exchange(m_stroke, {});
  if (stroke.size() > 2)
    stroke = PointsOfStroke(stroke, FreehandStyle::For(kSmoothing, m_view.PageLength(1)));
  const int before = ActivePage().LastEdit();
  BrushAlong(ActivePage(), m_use, stroke, Brush());
  if (ActivePage().LastEdit() == before)
    m_view.Surroundings().ShowStatus(QStringLiteral("Only what is selected changes. Esc ends the tool."));
  m_view.UpdateOverlay();
}

bool PathBrushTool::KeyPress(QKeyEvent& event) {
  constexpr int kWidest = 50;
  const bool isWider = event.key() == Qt::Key_P, isNarrower = event.key() == Qt::Key_L;
  if (event.modifiers() != Qt::ShiftModifier || (!isWider && !isNarrower)) return false;
  int& width = Options().pathBrushes.eraser.width;
  width = std::clamp(width + (isWider ? 1 : -1), 1, kWidest);
  m_view.UpdateOverlay();
  return true;
}

bool PathBrushTool::Cancel() {
  m_view.UpdateOverlay();
  return !std::exchange(m_stroke, {}).empty();
}

void PathBrushTool::PaintOverlay(QPainter& painter) const {
  Tool::PaintOverlay(painter);
  PaintOnPage(painter, [this](Canvas& canvas) {
    if (!m_stroke.empty()) canvas.Fill(StrokeArea(m_stroke, Brush()), SolidBrush{0x600080FF});
    if (m_hover) PaintBrushCircle(canvas, *m_hover, Brush().width, m_view.PageLength(1));
  });
}

void LiquidTool::Press(const ToolEvent& event) {
  Cancel();
  const int width = Options().pathBrushes.liquidWidth;
  Selection selected = ActivePage().Selected();
  selected.path = {};
  m_step.emplace(ActivePage());
  for (const ObjectPtr& object :
       std::views::reverse(MeantObjects(ActivePage(), HasPathFor(PathUse::Brush)))) {
    if (!object->GetBoundRect().Inflated(width, width).Contains(Truncate(event.at))) continue;
    m_step->StartOver();
    std::vector<ObjectId> parts{object->m_id};
    if (HasPieces(*object)) parts = ReplaceByPieces(*m_step, *object);
    for (const ObjectId& id : std::views::reverse(parts)) {
      CCurveObject* curve = ReplaceByCurve(*m_step, id, CurveKind::TypedPath);
      m_anchor = curve ? curve->GrabOutline(event.at, static_cast<float>(width)) : -1;
      if (m_anchor < 0) continue;
      m_curve = id;
      selected.ids.unite(QSet<ObjectId>(parts.begin(), parts.end()));
      m_step->Select(std::move(selected));
      m_pressedAt = event.device;
      m_last = event.at;
      return;
    }
  }
  m_step.reset();
}

void LiquidTool::Move(const ToolEvent& event) {
  m_hover = event.at;
  m_view.UpdateOverlay();
  if (!m_step) return;
  if (!m_step->IsOpen()) {
    Cancel();
    return;
  }
  m_isDragged = m_isDragged || event.IsDragFrom(m_pressedAt);
  if (!m_isDragged) return;
  CCurveObject& curve = m_step->Modify<CCurveObject>(m_curve);
  curve.MoveNode(m_anchor, curve.PagePoints()[static_cast<size_t>(m_anchor)] + event.at - m_last);
  m_last = event.at;
  m_step->Show();
}

void LiquidTool::Release(const ToolEvent& event) {
  if (!m_step)
    return m_view.Surroundings().ShowStatus(
        QStringLiteral("Drag the outline of what is selected. Esc ends the tool."));
  if (event.at != m_last) Move(event);
  if (m_step && m_isDragged) m_step->Commit();
  Cancel();
}

bool LiquidTool::Cancel() {
  const bool wasDragging = m_step.has_value();
  m_step.reset();
  m_isDragged = false;
  return wasDragging;
}

void LiquidTool::PaintOverlay(QPainter& painter) const {
  Tool::PaintOverlay(painter);
  if (!m_hover) return;
  PaintOnPage(painter, [this](Canvas& canvas) {
    PaintBrushCircle(canvas, *m_hover, Options().pathBrushes.liquidWidth, m_view.PageLength(1));
  });
}
