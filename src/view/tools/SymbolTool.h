#pragma once

#include "objects/symbol/SymbolObject.h"
#include "view/Tool.h"

// Puts the symbol that the view holds ready where the user clicks, once.
class SymbolTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
};

// The next click places the symbol.
void TakeUpSymbol(CKaliqView& view, CSymbolObject symbol);
// Puts the symbol that the view holds ready on the page, its top left at the point.
void PlaceSymbol(CKaliqView& view, PointF at);
