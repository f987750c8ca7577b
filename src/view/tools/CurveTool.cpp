#include "view/tools/CurveTool.h"

#include "controls/PictureCursor.h"
#include "document/Selecting.h"
#include "document/editing/StyleEditing.h"
#include "objects/curve/BrushStrokes.h"
#include "platform/FreehandStroke.h"
#include "platform/PlaneGeometry.h"
#include "platform/Settings.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"
#include "view/overlay/DynamicGuideline.h"
#include "view/tools/TextTool.h"

namespace {

// In pixels.
constexpr double kSamePlace = 3, kEndOfCurve = 5, kEndOfStroke = 3, kAxisSnap = 6, kCloses = 4,
                 kStillClick = 2;

// Kinds whose points all lie on the curve or pull it one by one: more can follow.
constexpr bool IsPointChain(CurveKind kind) {
  switch (kind) {
    case CurveKind::Cloud:
    case CurveKind::Spline:
    case CurveKind::Polyline:
    case CurveKind::BSpline:
    case CurveKind::Pencil:
      return true;
    default:
      return false;
  }
}

// Points that give the last piece by themselves; 0 where a new point changes the ones before it too.
constexpr size_t PieceLength(CurveKind kind) {
  return kind == CurveKind::Bezier ? 4 : kind == CurveKind::Polyline ? 2 : 0;
}

}  // namespace

// --- Every curve ---

CurveTool::CurveTool(CKaliqView& view, CurveKind kind)
    : Tool(view),
      m_kind(kind),
      m_cursor(PictureCursor(
          kind == CurveKind::Pencil ? QStringLiteral("document-edit") : QStringLiteral("draw-calligraphic"),
          {3, 18})),
      m_brushCursor(PictureCursor(QStringLiteral("draw-brush"), {3, 18})) {
  if (kind != CurveKind::Pencil) Options().lastCurve = kind;
}

bool CurveTool::HasBrush() const {
  const BrushKind kind = Options().style.brush.m_brushKind;
  return kind != BrushKind::None && TakesBrush(m_kind, kind);
}

bool CurveTool::IsDrawing() const {
  return !m_points.empty() && (m_step || !m_kept || m_kept == ActivePage().SharedState());
}

bool CurveTool::HasLeft(PointF from, PointF to, double pixels) const {
  const float reach = m_view.PageLength(pixels);
  return std::abs(to.x - from.x) > reach || std::abs(to.y - from.y) > reach;
}

std::unique_ptr<CCurveObject> CurveTool::CreateCurve(const std::vector<PointF>& points) const {
  const DrawingStyle& style = Options().style;
  auto curve = std::make_unique<CCurveObject>();
  curve->m_curveKind = m_kind;
  curve->SetPoints(points, m_view.PageLength(kCloses));
  style.GiveLineTo(*curve);
  curve->m_fillColor = style.fillColor;
  curve->m_brushWidth = static_cast<float>(CurrentSettings().brushWidth);
  if (HasBrush()) {
    GiveBrush(*curve, style.brush);
    const bool isPen = style.brush.m_brushKind == BrushKind::Calligraphy;
    const ColorRef usual =
        isPen ? ColorOfOptions(&Settings::penBrushColor, style.outlineColor) : style.outlineColor;
    // Without edges in another colour.
    curve->m_fillColor = curve->m_outlineColor = style.strokeColor.value_or(usual);
  }
  return curve;
}

bool CurveTool::IsAtEndOf(const CCurveObject& curve, PointF at) const {
  double reach = kEndOfCurve;
  if (m_kind == CurveKind::Pencil) {
    // The strokes of a small letter lie close together.
    const RectF size = curve.PagePath().Bounds();
    reach = std::min(kEndOfStroke, std::max(size.width, size.height) * m_view.Zoom() / 5);
  }
  return !HasLeft(curve.PagePoints().back(), at, reach);
}

void CurveTool::Begin(PointF at) {
  Finish();
  m_hasJustFinished = false;
  m_points = {at};
  const auto* current = dynamic_cast<const CCurveObject*>(ActivePage().Current());
  if (!current || current->m_locked || current->m_closed || !GoesOnWith(current->m_curveKind)) return;
  std::vector<PointF> points = current->PagePoints();
  if (current->HasBakeableLook() || points.empty() || !IsAtEndOf(*current, at)) return;
  m_points = std::move(points);
  m_firstCount = m_points.size();
  m_curve = current->m_id;
}

void CurveTool::Show(const std::vector<PointF>& points) {
  if (m_step && !m_step->IsOpen()) m_step.reset();
  if (!m_step) {
    m_step.emplace(ActivePage());
    if (m_isOnPage) m_step->JoinPrevious();
  }
  if (m_step->Find(m_curve)) {
    CCurveObject& curve = m_step->Modify<CCurveObject>(m_curve);
    curve.m_closed = false;
    curve.SetPoints(points, m_view.PageLength(kCloses));
  } else {
    m_curve = m_step->Add(CreateCurve(points)).m_id;
  }
  m_step->Select(m_curve);
  m_step->Show();
}

bool CurveTool::Keep() {
  Show(m_points);
  m_step->Commit();
  m_step.reset();
  m_kept = ActivePage().SharedState();
  m_isOnPage = true;
  // One that no file could keep didn't come to the page.
  const auto* curve = static_cast<const CCurveObject*>(ActivePage().Find(m_curve));
  return !curve || curve->m_closed;
}

void CurveTool::Finish() {
  m_step.reset();
  m_points.clear();
  m_curve.clear();
  m_kept.reset();
  m_isOnPage = false;
  m_firstCount = 1;
  m_isPressed = false;
  m_hover.reset();
  m_view.UpdateOverlay();
}

bool CurveTool::Cancel() {
  const bool wasDrawing = IsDrawing();
  Finish();
  return wasDrawing;
}

void CurveTool::FinishByClick() {
  Finish();
  m_hasJustFinished = true;
}

bool CurveTool::DoubleClick(const ToolEvent&) { return Cancel() || std::exchange(m_hasJustFinished, false); }

bool CurveTool::TakeColor(ColorRef color) {
  if (!IsDrawing() || !m_isOnPage) return false;
  EditStep step(ActivePage());
  TakeFillColor(step.Modify(m_curve), color);
  step.JoinPrevious();
  step.Commit();
  m_kept = ActivePage().SharedState();
  if (HasBrush()) Options().style.strokeColor = color;
  return true;
}

bool CurveTool::TakeBack() {
  if (!IsDrawing()) return false;
  if (m_kind == CurveKind::Pencil) return Cancel();
  const bool isDragged = m_step.has_value();
  m_step.reset();
  m_isPressed = false;
  // An anchor comes with the press, other points when the button is released.
  if (isDragged && m_kind != CurveKind::Bezier) return true;
  if (!m_isOnPage) return Cancel();
  const size_t added = m_kind == CurveKind::Bezier ? 3 : 1;
  Forget({m_points.end() - static_cast<ptrdiff_t>(added), m_points.end()});
  m_points.resize(m_points.size() - added);
  if (m_points.size() > m_firstCount) {
    Keep();
    return true;
  }
  // The first click stays, and the next one goes on from there.
  ActivePage().Undo();
  if (!ActivePage().Find(m_curve)) m_curve.clear();
  m_kept = ActivePage().SharedState();
  m_isOnPage = false;
  m_view.UpdateOverlay();
  return true;
}

void CurveTool::PaintOverlay(QPainter& painter) const {
  if (!IsDrawing()) return Tool::PaintOverlay(painter);
  PaintOnPage(painter, [this](Canvas& canvas) {
    const float pixel = m_view.PageLength(1);
    if (m_hover && !m_isPressed) {
      std::vector<PointF> next = PointsTo(*m_hover);
      if (const size_t piece = PieceLength(m_kind); piece > 0 && next.size() > piece)
        next.erase(next.begin(), next.end() - static_cast<ptrdiff_t>(piece));
      canvas.Stroke(CCurveObject(m_kind, std::move(next)).PagePath(), Pen(0xFF0080FF, pixel));
    }
    CCurveObject(m_kind, m_points).DrawNodes(canvas, {}, pixel);
  });
  if (!m_hover) return;
  const std::vector<PointF> next = PointsTo(*m_hover);
  PaintDynamicGuideline(painter, m_view, m_kind, next, next.size() - 1);
}

// --- Point by point ---

PointCurveTool::PointCurveTool(CKaliqView& view)
    : CurveTool(view, static_cast<CurveKind>(view.Surroundings().Tools().shapeToDraw.subKind)) {}

bool PointCurveTool::GoesOnWith(CurveKind kind) const { return IsPointChain(m_kind) && IsPointChain(kind); }

std::vector<PointF> PointCurveTool::PointsTo(PointF at) const {
  std::vector<PointF> points = m_points;
  if (m_kind == CurveKind::Polyline) {
    const PointF last = points.back();
    const float snap = m_view.PageLength(kAxisSnap);
    if (std::abs(at.x - last.x) <= snap) at.x = last.x;
    if (std::abs(at.y - last.y) <= snap) at.y = last.y;
  }
  points.push_back(at);
  return points;
}

bool PointCurveTool::IsComplete() const {
  if (IsPointChain(m_kind)) return false;
  return m_points.size() >= (m_kind == CurveKind::StraightLine ? 2 : 3);
}

void PointCurveTool::Press(const ToolEvent& event) {
  if (!IsDrawing()) Begin(event.at);
  m_isPressed = true;
  m_from = event.at;
}

void PointCurveTool::Move(const ToolEvent& event) {
  m_hover = event.at;
  if (m_isPressed && HasLeft(m_from, event.at, kSamePlace)) Show(PointsTo(event.at));
  m_view.UpdateOverlay();
}

void PointCurveTool::Release(const ToolEvent& event) {
  if (!m_isPressed) return;
  m_isPressed = false;
  m_hover = event.at;
  if (HasLeft(m_points.back(), event.at, kSamePlace)) {
    m_points = PointsTo(event.at);
    if (Keep() || IsComplete()) FinishByClick();
  }
  m_view.UpdateOverlay();
}

// --- Bezier curves ---

BezierTool::BezierTool(CKaliqView& view) : CurveTool(view, CurveKind::Bezier) {}

std::vector<PointF> BezierTool::PointsTo(PointF at) const {
  std::vector<PointF> points = m_points;
  points.insert(points.end(), {m_handle, at, at});
  return points;
}

void BezierTool::Press(const ToolEvent& event) {
  m_isPressed = true;
  m_from = event.at;
  m_addsAnchor = false;
  if (!IsDrawing()) {
    Begin(event.at);
    m_isPressed = true;
    m_handle = m_points.back();
  } else if (HasLeft(m_points.back(), event.at, kSamePlace)) {
    m_points = PointsTo(event.at);
    m_handle = event.at;
    m_addsAnchor = true;
    Show(m_points);
  } else {
    m_handle = m_points.back();
  }
  m_view.UpdateOverlay();
}

void BezierTool::Move(const ToolEvent& event) {
  m_hover = event.at;
  if (m_isPressed && HasLeft(m_from, event.at, kSamePlace)) {
    m_handle = event.at;
    if (m_addsAnchor) {
      // Both control points lie on one line through the anchor.
      m_points[m_points.size() - 2] = m_points.back() * 2 - m_handle;
      Show(m_points);
    }
  }
  m_view.UpdateOverlay();
}

void BezierTool::Release(const ToolEvent& event) {
  if (!m_isPressed) return;
  Move(event);
  m_isPressed = false;
  if (m_addsAnchor && Keep()) FinishByClick();
  m_view.UpdateOverlay();
}

void BezierTool::PaintOverlay(QPainter& painter) const {
  CurveTool::PaintOverlay(painter);
  if (!IsDrawing() || m_handle == m_points.back()) return;
  PaintOnPage(painter, [this](Canvas& canvas) {
    const float pixel = m_view.PageLength(1), end = m_view.PageLength(2.5);
    VectorPath arm, ends;
    arm.AddLine(m_points.back(), m_handle);
    ends.AddEllipse(RectF{m_handle.x, m_handle.y, 0, 0}.Inflated(end, end));
    if (m_isPressed && m_addsAnchor) {
      const PointF before = m_points[m_points.size() - 2];
      arm.AddLine(m_points.back(), before);
      ends.AddEllipse(RectF{before.x, before.y, 0, 0}.Inflated(end, end));
    }
    canvas.Stroke(arm, Pen(0xFF0080FF, pixel));
    canvas.Fill(ends, SolidBrush{0xFF0080FF});
  });
}

// --- Pencil ---

PencilTool::PencilTool(CKaliqView& view) : CurveTool(view, CurveKind::Pencil) {}

bool PencilTool::GoesOnWith(CurveKind kind) const { return IsPointChain(kind); }

std::vector<PointF> PencilTool::PointsTo(PointF at) const {
  std::vector<PointF> stroke = m_stroke;
  if (stroke.back() != at) stroke.push_back(at);
  return PointsWith(stroke);
}

// The hand follows what it sees, so the same stroke is as smooth at every zoom.
std::vector<PointF> PencilTool::PointsWith(std::span<const PointF> stroke) const {
  FreehandStyle style = FreehandStyle::For(Options().freehandSmoothing, m_view.PageLength(1));
  // Only the end of what was drawn before bends with the stroke, unless that closes the curve.
  constexpr size_t kBends = 3;
  size_t settled = m_spline.size() - std::min(m_spline.size(), kBends);
  if (settled > 0 && !HasLeft(m_spline.front(), stroke.back(), kCloses)) settled = 0;
  if (m_before.empty() && settled == 0) style.closing = m_view.PageLength(kCloses);
  const std::vector<PointF> drawn = PointsOfStroke(stroke, style, std::span(m_spline).subspan(settled));
  std::vector<PointF> points = m_before;
  points.insert(points.end(), m_spline.begin(), m_spline.begin() + static_cast<ptrdiff_t>(settled));
  points.insert(points.end(), drawn.begin() + (m_before.empty() ? 0 : 1), drawn.end());
  return points;
}

void PencilTool::Press(const ToolEvent& event) {
  Begin(event.at);
  m_isPressed = true;
  m_from = event.at;
  m_before.clear();
  m_spline.clear();
  m_stroke = {m_points.back()};
  if (m_points.size() < 2) return;
  const CurveKind kind = static_cast<const CCurveObject&>(*ActivePage().Current()).m_curveKind;
  (kind == CurveKind::Pencil ? m_spline : m_before) = m_points;
}

void PencilTool::Move(const ToolEvent& event) {
  if (!m_isPressed || event.at == m_stroke.back()) return;
  // A hand that only clicks isn't quite still either.
  if (!IsShown() && !HasLeft(m_from, event.at, kStillClick)) return;
  m_stroke.push_back(event.at);
  // Long scribbles stay as quick as short ones: what was drawn long ago is settled.
  if (constexpr size_t kMany = 1000; m_stroke.size() > kMany) {
    m_before = PointsWith(std::span(m_stroke).first(kMany / 2));
    m_spline.clear();
    m_stroke.erase(m_stroke.begin(), m_stroke.begin() + kMany / 2 - 1);
  }
  m_points = PointsWith(m_stroke);
  Show(m_points);
}

void PencilTool::Release(const ToolEvent& event) {
  if (!m_isPressed) return;
  Move(event);
  const bool hasDrawn = IsShown();
  if (hasDrawn) Keep();
  Finish();
  if (!hasDrawn) PickAt(event);
}

// Clicks draw nothing here.
bool PencilTool::DoubleClick(const ToolEvent& event) { return Cancel() || EditTextAt(m_view, event.at); }
