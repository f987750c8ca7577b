#pragma once

#include <optional>

#include "document/EditStep.h"
#include "document/editing/PathEditing.h"
#include "view/Tool.h"

// Changes the outlines of what is selected along a stroke, stroke after stroke. Shift+P widens the eraser
// and Shift+L narrows it.
class PathBrushTool : public Tool {
public:
  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
  void PaintOverlay(QPainter& painter) const override;

protected:
  PathBrushTool(CKaliqView& view, PathBrush use, StrokeBrush PathBrushes::*brush)
      : Tool(view), m_use(use), m_brush(brush) {}

private:
  const StrokeBrush& Brush() const;

  const PathBrush m_use;
  StrokeBrush PathBrushes::*const m_brush;
  std::vector<PointF> m_stroke;
  std::optional<PointF> m_hover;
};

class EraseTool final : public PathBrushTool {
public:
  explicit EraseTool(CKaliqView& view) : PathBrushTool(view, PathBrush::Erase, &PathBrushes::eraser) {}
};
class SmudgeTool final : public PathBrushTool {
public:
  explicit SmudgeTool(CKaliqView& view) : PathBrushTool(view, PathBrush::Smudge, &PathBrushes::smudge) {}
};
class RoughenTool final : public PathBrushTool {
public:
  explicit RoughenTool(CKaliqView& view) : PathBrushTool(view, PathBrush::Roughen, &PathBrushes::eraser) {}
};

// Drags the topmost selected outline under a round brush.
class LiquidTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
  void PaintOverlay(QPainter& painter) const override;

private:
  std::optional<EditStep> m_step;
  ObjectId m_curve;
  int m_anchor = -1;
  QPointF m_pressedAt;
  bool m_isDragged = false;
  PointF m_last;
  std::optional<PointF> m_hover;
};
