#pragma once

#include <optional>

#include "document/EditStep.h"
#include "objects/curve/CurveObject.h"
#include "view/Tool.h"

// Shows the nodes of the current curve. Nodes, control points and segments are dragged; what was pressed last
// is what the commands for points mean.
class EditNodesTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void PressRight(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  QCursor CursorAt(PointF at) const override;
  bool Cancel() override;
  void PaintOverlay(QPainter& painter) const override;

private:
  // The curve whose nodes can be edited; null for none.
  const CCurveObject* Curve() const;
  // The node or control point there, −1 for none.
  int NodeAt(PointF at) const;
  int SegmentAt(PointF at) const;
  // Picks the node or the segment there. False where the path doesn't pass.
  bool Pick(PointF at);

  std::optional<EditStep> m_step;
  bool m_isPressed = false;
  QPointF m_pressedAt;
  PointF m_last;
  // What is dragged when it is no segment, and where it was taken.
  int m_node = -1;
  PointF m_grip;
};
