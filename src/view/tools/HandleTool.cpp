#include "view/tools/HandleTool.h"

#include "document/Selecting.h"
#include "document/editing/RichFillEditing.h"
#include "objects/base/FillHandles.h"
#include "objects/base/WarpHandles.h"
#include "view/KaliqView.h"

namespace {

void PaintEnvelope(Canvas& canvas, const CDiagramObject& object, float pixel) {
  constexpr float kHalfSide = 4;
  Pen frame(0xFF0080FF, pixel);
  const CanvasState state(canvas);
  canvas.Transform(HandlesToPage(object));
  VectorPath handles;
  for (int i = 0; const PointF point : object.m_envelopePoints)
    if (HasEnvelopeHandle(object.m_envelopeMode, i++))
      handles.AddRectangle(RectF{point.x, point.y, 0, 0}.Inflated(kHalfSide * pixel, kHalfSide * pixel));
  canvas.Fill(handles, SolidBrush{0xFFFFFFFF});
  canvas.Stroke(handles, frame);
  frame.dashes = Dashes::kDash;
  canvas.Stroke(BuildEnvelopeOutline(object), frame);
}

bool HasEnvelope(const CDiagramObject& object) { return object.m_envelopeMode != EnvelopeMode::Off; }
bool IsBent(const CDiagramObject& object) {
  return HasEnvelope(object) || object.m_cornerMode != CornerMode::Off;
}
constexpr HandleKind kWarpHandles{.isShown = IsBent,
                                  .none = -1,
                                  .hitTest =
                                      [](const CDiagramObject& object, PointF at, float pixel) {
                                        return HasEnvelope(object) ? HitTestEnvelopeHandle(object, at, pixel)
                                                                   : HitTestCornerHandle(object, at, pixel);
                                      },
                                  .move =
                                      [](CDiagramObject& object, int handle, PointF to) {
                                        if (HasEnvelope(object))
                                          MoveEnvelopeHandle(object, handle, to);
                                        else
                                          MoveCornerHandle(object, handle, to);
                                      },
                                  .paint =
                                      [](Canvas& canvas, const CDiagramObject& object, int, float pixel) {
                                        if (HasEnvelope(object))
                                          PaintEnvelope(canvas, object, pixel);
                                        else
                                          DrawCornerFrame(canvas, object, pixel);
                                      }};

constexpr HandleKind kFillHandles{
    .isShown = TakesActiveFill,
    .none = 0,
    .hitTest = [](const CDiagramObject& object, PointF at,
                  float pixel) { return HitTestFillHandle(object, at, pixel); },
    .move = [](CDiagramObject& object, int handle, PointF to) { DragFillHandle(object, handle, to); },
    .paint = [](Canvas& canvas, const CDiagramObject& object, int grabbed,
                float pixel) { DrawFillHandles(canvas, object, grabbed, pixel); }};

}  // namespace

CornerWarpTool::CornerWarpTool(CKaliqView& view) : HandleTool(view, kWarpHandles) {}
ActiveFillTool::ActiveFillTool(CKaliqView& view) : HandleTool(view, kFillHandles) {}

const CDiagramObject* HandleTool::Target() const { return ShownObject(ActivePage(), m_kind.isShown); }

int HandleTool::HandleAt(const CDiagramObject& object, PointF at) const {
  // Hands land a little beside the squares, too.
  constexpr double kBeside = 1.5;
  const int exact = m_kind.hitTest(object, at, m_view.PageLength(1));
  return exact != m_kind.none ? exact : m_kind.hitTest(object, at, m_view.PageLength(kBeside));
}

void HandleTool::Take(const ToolEvent& press) {
  const CDiagramObject* current = Target();
  m_grabbed = current && !current->m_locked ? HandleAt(*current, press.at) : m_kind.none;
  if (m_grabbed == m_kind.none) return LeavePressToArrow(press);
  m_isPressed = true;
  m_view.UpdateOverlay();
}

void HandleTool::Drag(EditStep& step, PointF to) { m_kind.move(step.Modify(Target()->m_id), m_grabbed, to); }

QCursor HandleTool::CursorAt(PointF at) const {
  const CDiagramObject* current = Target();
  return current && HandleAt(*current, at) != m_kind.none ? Qt::SizeAllCursor : Qt::ArrowCursor;
}

void HandleTool::PaintOverlay(QPainter& painter) const {
  const CDiagramObject* current = Target();
  // Undo may have taken what had them.
  if (!current) return Tool::PaintOverlay(painter);
  PaintOnPage(painter,
              [&](Canvas& canvas) { m_kind.paint(canvas, *current, m_grabbed, m_view.PageLength(1)); });
}

bool ActiveFillTool::TakeColor(ColorRef color) {
  const CDiagramObject* current = Target();
  if (!current || m_grabbed == kFillHandles.none) return false;
  EditStep step(ActivePage());
  SetFillHandleColor(step.Modify(current->m_id), m_grabbed, color, 255);
  step.Commit();
  return true;
}
