#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/Tool.h"

// Turns all that is selected as one thing, about its centre.
class RotateTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF at) const override;
  void PaintOverlay(QPainter& painter) const override;

private:
  std::optional<EditStep> m_step;
  std::vector<ObjectPtr> m_turned;
  PointF m_pressedAt;
  bool m_isDragged = false;
  PointF m_centre;
  double m_startAngle = 0;  // of the mouse
  int m_startTurn = 0;      // of what is turned
};
