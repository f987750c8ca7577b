#include "view/tools/PlacingTool.h"

#include "view/FileDrop.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

void TakeUp(CKaliqView& view, PickedItem item) {
  view.Surroundings().Tools().itemToPlace = std::move(item);
  view.SetTool(ToolId::Place);
}

}  // namespace

void TakeUp(CKaliqView& view, CSymbolObject symbol) {
  TakeUp(view, PickedItem{.symbol = std::make_shared<CSymbolObject>(std::move(symbol))});
}

void TakeUp(CKaliqView& view, const QString& pictureFile) {
  TakeUp(view, PickedItem{.pictureFile = pictureFile});
}

void PlacingTool::Press(const ToolEvent& event) {
  PlaceItem(m_view.Surroundings(), Options().itemToPlace, event.at);
  m_view.ResetToolState();
}
