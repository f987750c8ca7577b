#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/Tool.h"

// Picks objects and drags them.
class SelectTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;

private:
  struct Drag {
    Drag(Page& page, Point start) : step(page, QStringLiteral("Move")), from(start) {}

    EditStep step;
    Point from;
    Point moved;
  };

  std::optional<Drag> m_drag;
};
