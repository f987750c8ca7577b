#pragma once

#include "view/Tool.h"

// Drags a line from one object to the one that it blends into.
class BlendTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
  void PaintOverlay(QPainter& painter) const override;

private:
  bool m_isDragging = false;
  PointF m_from;
  PointF m_to;
};
