#include "view/tools/SymbolTool.h"

#include "document/editing/Copying.h"
#include "platform/Settings.h"
#include "view/KaliqView.h"

namespace {

// The colour last chosen for fills. White would not show on the page, and nobody has chosen yet.
ColorRef ColorOfNewSymbols(const CKaliqView& view) {
  constexpr ColorRef kWhite = 0xFFFFFF;
  const ColorRef chosen = view.m_drawingStyle.fillColor;
  return chosen == kWhite ? CurrentSettings().symbolColor : chosen;
}

}  // namespace

void TakeUpSymbol(CKaliqView& view, CSymbolObject symbol) {
  view.m_symbolToPlace = std::make_shared<CSymbolObject>(std::move(symbol));
  view.SetTool(ToolId::SymbolRecord);
}

void PlaceSymbol(CKaliqView& view, PointF at) {
  if (!view.m_symbolToPlace) return;
  std::unique_ptr<CDiagramObject> symbol = std::move(CopiesOf({&view.m_symbolToPlace, 1}).front());
  const Point place = Truncate(at);
  symbol->MoveBy(place.x, place.y);
  symbol->m_fillColor = ColorOfNewSymbols(view);
  EditStep step(view.ActivePage(), QStringLiteral("Symbol"));
  step.Select(step.Add(std::move(symbol)).m_id);
  step.Commit();
}

void SymbolTool::Press(const ToolEvent& event) {
  PlaceSymbol(m_view, event.at);
  m_view.ResetToolState();
}
