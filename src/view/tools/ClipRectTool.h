#pragma once

#include "view/Tool.h"
#include "view/overlay/MyRectTracker.h"

// Draws, moves and resizes the page's clip rectangle, also with the arrow keys. Delete removes it and ends
// the tool.
class ClipRectTool final : public Tool {
public:
  explicit ClipRectTool(CKaliqView& view);

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  // No object is meant.
  void PressRight(const ToolEvent&) override {}
  bool KeyPress(QKeyEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF at) const override;
  void PaintOverlay(QPainter& painter) const override;

private:
  CMyRectTracker Tracker() const;
  void SetClipRect(const Rect& rect, bool joinsPrevious = false);

  CMyRectTracker m_tracker;
  PointF m_pressedAt;
  bool m_isDragged = false;
  // A new rectangle is drawn out from there.
  bool m_isDrawing = false;
  Point m_from;
};
