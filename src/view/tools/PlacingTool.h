#pragma once

#include "objects/symbol/SymbolObject.h"
#include "view/Tool.h"

// Puts what was picked, from a library or the map of characters, where the user clicks, once.
class PlacingTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
};

// The next click places it.
void TakeUp(CKaliqView& view, CSymbolObject symbol);
void TakeUp(CKaliqView& view, const QString& pictureFile);
