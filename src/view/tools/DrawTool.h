#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/tools/BoxTool.h"

// Draws new shapes. A click makes none, but for the symbols of floor plans.
class DrawTool final : public BoxTool {
public:
  using BoxTool::BoxTool;

  bool DoubleClick(const ToolEvent& event) override;

private:
  void Begin(const ToolEvent& press) override;
  void Drag(const ToolEvent& move) override;
  void End(const ToolEvent& release) override;
  bool GiveUp() override;
  bool JoinsOthers() const override;

  // That can be drawn at this zoom.
  float SmallestSide() const;
  Rect BoxTo(PointF at) const;
  void DrawTo(PointF at);
  // Makes the shape, or gives it another box.
  void Draw(const Rect& box, const TurnStyle& turn = {});

  std::optional<EditStep> m_step;
  ObjectId m_shape;
  PointF m_from;
  bool m_isDragged = false;
};
