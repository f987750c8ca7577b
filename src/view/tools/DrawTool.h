#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/Tool.h"

// Drags out a new shape.
class DrawTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }

private:
  std::optional<EditStep> m_step;
  Point m_from;
};
