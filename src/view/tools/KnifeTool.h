#pragma once

#include "view/Tool.h"

// Cuts the selected shapes and curves in two: along a line between two clicks on an outline, or along a
// stroke through them. Afterwards the view selects again.
class KnifeTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  bool Cancel() override;
  bool TakeBack() override { return Cancel(); }
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
  void PaintOverlay(QPainter& painter) const override;

private:
  // True when the stroke so far divides anything.
  bool Cut();

  std::vector<PointF> m_stroke;
  bool m_isPressed = false;
  // The straight line to the mouse, between clicks.
  PointF m_mouse;
};
