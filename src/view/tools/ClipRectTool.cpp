#include "view/tools/ClipRectTool.h"

#include "document/EditStep.h"
#include "view/ArrowKeys.h"
#include "view/KaliqView.h"

ClipRectTool::ClipRectTool(CKaliqView& view) : Tool(view), m_tracker(view, CMyRectTracker::Look::ClipRect) {}

// Where the page has its clip rectangle, unless a drag is under way.
CMyRectTracker ClipRectTool::Tracker() const {
  CMyRectTracker tracker = m_tracker;
  if (!m_isDrawing && !tracker.IsTracking()) tracker.SetRect(ActivePage().Properties().clipRect);
  return tracker;
}

void ClipRectTool::SetClipRect(const Rect& rect, bool joinsPrevious) {
  if (rect == ActivePage().Properties().clipRect) return;
  EditStep step(ActivePage());
  step.Properties().clipRect = rect;
  if (joinsPrevious) step.JoinPrevious();
  step.Commit();
}

void ClipRectTool::Press(const ToolEvent& event) {
  Cancel();
  m_pressedAt = event.at;
  m_tracker = Tracker();
  if (m_tracker.Press(event.at)) return;
  m_isDrawing = true;
  m_from = Truncate(event.at);
  m_tracker.SetRect({});
}

void ClipRectTool::Move(const ToolEvent& event) {
  m_isDragged = m_isDragged || event.IsDragFrom(m_view.ToDevice(m_pressedAt));
  if (!m_isDragged) return;
  const Point at = Truncate(event.at);
  if (m_isDrawing)
    m_tracker.SetRect({m_from.x, m_from.y, at.x, at.y});
  else if (m_tracker.IsTracking())
    m_tracker.Drag(event.at);
  else
    return;
  m_view.UpdateOverlay();
}

void ClipRectTool::Release(const ToolEvent& event) {
  Move(event);
  // A mere click beside the rectangle keeps it.
  if ((m_isDrawing || m_tracker.IsTracking()) && !m_tracker.GetRect().IsEmpty())
    SetClipRect(m_tracker.GetRect());
  Cancel();
}

bool ClipRectTool::Cancel() {
  const bool wasAtWork = m_isDrawing || m_tracker.IsTracking();
  m_isDrawing = m_isDragged = false;
  m_tracker.Cancel();
  m_view.UpdateOverlay();
  return wasAtWork;
}

bool ClipRectTool::KeyPress(QKeyEvent& event) {
  if (event.key() == Qt::Key_Delete) {
    SetClipRect({});
    m_view.ResetToolState();
    return true;
  }
  const std::optional<ArrowKey> arrow = ArrowKeyOf(event);
  const Rect rect = ActivePage().Properties().clipRect;
  if (!arrow || rect.IsEmpty()) return false;
  SetClipRect(Nudged(rect, *arrow), event.isAutoRepeat());
  return true;
}

QCursor ClipRectTool::CursorAt(PointF at) const {
  const QCursor cursor = Tracker().CursorAt(at);
  return cursor.shape() == Qt::ArrowCursor ? QCursor(Qt::CrossCursor) : cursor;
}

void ClipRectTool::PaintOverlay(QPainter& painter) const { Tracker().Draw(painter); }
