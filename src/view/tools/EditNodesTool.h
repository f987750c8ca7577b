#pragma once

#include "objects/curve/CurveObject.h"
#include "view/tools/PointTool.h"

// Shows the nodes of the current curve. Nodes, control points and segments are dragged; what was pressed last
// is what the commands for points mean.
class EditNodesTool final : public PointTool {
public:
  using PointTool::PointTool;

  void PressRight(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  QCursor CursorAt(PointF at) const override;
  void PaintOverlay(QPainter& painter) const override;

private:
  void Take(const ToolEvent& press) override;
  bool HasTaken() const override { return m_isPressed && Curve(); }
  void LetGo() override { m_isPressed = false; }
  void Drag(EditStep& step, PointF to) override;

  // The curve whose nodes can be edited; null for none.
  const CCurveObject* Curve() const;
  // The node or control point there, −1 for none.
  int NodeAt(PointF at) const;
  int SegmentAt(PointF at) const;
  // Picks the node or the segment there. False where the path doesn't pass.
  bool Pick(PointF at);

  bool m_isPressed = false;
  PointF m_last;
  // What is dragged when it is no segment, and where it was taken.
  int m_node = -1;
  PointF m_grip;
};
