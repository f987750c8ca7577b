#pragma once

#include "view/Tool.h"

// Tools that work on the selected shapes and curves wherever their path is clicked, click after click.
class PathClickTool : public Tool {
public:
  using Tool::Tool;

  // The second click would take what the first one left beside it.
  bool DoubleClick(const ToolEvent&) override { return true; }
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
  void PaintOverlay(QPainter& painter) const override;
};

// A click beside the path goes back to selecting.
class DeleteSegmentTool final : public PathClickTool {
public:
  using PathClickTool::PathClickTool;
  void Press(const ToolEvent& event) override;
};

class SmoothCornerTool final : public PathClickTool {
public:
  using PathClickTool::PathClickTool;
  void Press(const ToolEvent& event) override;
};
