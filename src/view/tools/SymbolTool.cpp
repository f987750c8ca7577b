#include "view/tools/SymbolTool.h"

#include "document/editing/Copying.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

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
  symbol->m_fillColor = options.ColorThatShows();
  EditStep step(view.ActivePage(), QStringLiteral("Symbol"));
  step.Select(step.Add(std::move(symbol)).m_id);
  step.Commit();
}

void SymbolTool::Press(const ToolEvent& event) {
  PlaceSymbol(m_view, event.at);
  m_view.ResetToolState();
}
