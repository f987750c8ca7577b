#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/Tool.h"

// Drags out the box with text, or the table, that was picked in a gallery. A click makes one of the usual
// size. Steps of a flow chart are joined as they come.
class TableTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  bool KeyPress(QKeyEvent& event) override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }

private:
  // The usual size for an empty one.
  void Draw(const Rect& box);
  // False where the last one that this tool drew has no text.
  bool EditDrawn(PointF at);

  std::optional<EditStep> m_step;
  // What was current before the new one.
  ObjectId m_former;
  ObjectId m_drawn;
  PointF m_from;
  QPointF m_pressedAt;
  bool m_isDragged = false;
};
