#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/Tool.h"

// Drags out new shapes, one after another, until another tool is chosen.
class DrawTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }

private:
  Rect BoxTo(PointF at) const;
  // Makes the shape, or gives it another box.
  void Draw(const Rect& box);

  std::optional<EditStep> m_step;
  ObjectId m_shape;
  PointF m_from;
  bool m_isDragged = false;
};
