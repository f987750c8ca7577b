#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/tools/BoxTool.h"

// Drags out the box with text, or the table, that was picked in a gallery. A click makes one of the usual
// size. Steps of a flow chart are joined as they come: each hangs on the selected one, and a click on another
// selects that.
class TableTool final : public BoxTool {
public:
  using BoxTool::BoxTool;

  bool DoubleClick(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;

private:
  void Begin(const ToolEvent& press) override;
  void Drag(const ToolEvent& move) override;
  void End(const ToolEvent& release) override;
  bool GiveUp() override;
  bool JoinsOthers() const override;

  // The usual size for an empty one.
  void Draw(const Rect& box);
  // False where the last one that this tool drew or selected has no text.
  bool EditLast(PointF at);
  // False where there is no other step.
  bool SelectStepAt(PointF at);
  // Opens the text there, or else selects the table or the line between two boxes. False where the topmost
  // object is neither.
  bool TakeTableAt(PointF at);

  std::optional<EditStep> m_step;
  // What was current before the new one.
  ObjectId m_former;
  ObjectId m_last;
  PointF m_from;
  QPointF m_pressedAt;
  bool m_isDragged = false;
};
