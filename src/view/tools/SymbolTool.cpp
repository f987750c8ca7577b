#include "view/tools/SymbolTool.h"

#include "document/editing/Copying.h"
#include "platform/Settings.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

// The colour last chosen for fills. White would not show on the page, and nobody has chosen yet.
ColorRef ColorOfNewSymbols(const ToolOptions& options) {
  constexpr ColorRef kWhite = 0xFFFFFF;
  const ColorRef chosen = options.style.fillColor;
  return chosen == kWhite ? CurrentSettings().symbolColor : chosen;
}

}  // namespace

void TakeUpSymbol(CKaliqView& view, CSymbolObject symbol) {
  view.Surroundings().Tools().symbolToPlace = std::make_shared<CSymbolObject>(std::move(symbol));
  view.SetTool(ToolId::SymbolRecord);
}

void PlaceSymbol(CKaliqView& view, PointF at) {
  const ToolOptions& options = view.Surroundings().Tools();
  if (!options.symbolToPlace) return;
  std::unique_ptr<CDiagramObject> symbol = std::move(CopiesOf({&options.symbolToPlace, 1}).front());
  const Point place = Truncate(at);
  symbol->MoveBy(place.x, place.y);
  symbol->m_fillColor = ColorOfNewSymbols(options);
  EditStep step(view.ActivePage(), QStringLiteral("Symbol"));
  step.Select(step.Add(std::move(symbol)).m_id);
  step.Commit();
}

void SymbolTool::Press(const ToolEvent& event) {
  PlaceSymbol(m_view, event.at);
  m_view.ResetToolState();
}
