#pragma once

#include "document/Page.h"
#include "view/Tool.h"

// Puts a text frame where the user clicks and opens it for typing.
class TextTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  QCursor CursorAt(PointF) const override { return Qt::IBeamCursor; }
};

// Opens the topmost text there for typing. False when there is none.
bool EditTextAt(CKaliqView& view, PointF at);
void EditTextFrame(CKaliqView& view, const ObjectId& id);
