#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/Tool.h"

// Drags what lies on the current object. One edit lasts from the first real move to the release.
class PointTool : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) final;
  void Move(const ToolEvent& event) final;
  void Release(const ToolEvent& event) final;
  bool Cancel() final;

protected:
  virtual void Take(const ToolEvent& press) = 0;
  virtual bool HasTaken() const = 0;
  virtual void LetGo() = 0;
  virtual void Drag(EditStep& step, PointF to) = 0;
  bool IsDragging() const { return m_step.has_value(); }
  // For another object that lies there; the arrow is back then.
  void PressRightBeside(const ToolEvent& event);

private:
  std::optional<EditStep> m_step;
  QPointF m_pressedAt;
};
