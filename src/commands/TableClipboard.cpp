#include "commands/TableClipboard.h"

#include "document/editing/TableEditing.h"
#include "view/Workspace.h"

namespace {

struct CopiedBands {
  // As it was then.
  ObjectPtr table;
  CellPick pick;
  bool isCut = false;
};

CopiedBands& Copied() {
  static CopiedBands copied;
  return copied;
}

bool HasPickedBands(const Page& page) {
  const CellPick::Kind kind = page.Selected().cells.kind;
  return CurrentTable(page) && (kind == CellPick::Kind::Rows || kind == CellPick::Kind::Columns);
}

void Keep(const Page& page, bool isCut) {
  const int position = page.State().PositionOf(page.Selected().current);
  Copied() = {page.State().Objects()[static_cast<size_t>(position)], page.Selected().cells, isCut};
}

}  // namespace

void NoteCopiedBands(Workspace& workspace) {
  Copied() = {};
  if (HasPickedBands(workspace.ActivePage())) Keep(workspace.ActivePage(), false);
}

bool CutBands(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  if (!HasPickedBands(page)) return false;
  Keep(page, true);
  ClearPickedTexts(page);
  return true;
}

bool PasteBands(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CopiedBands& copied = Copied();
  if (!HasPickedBands(page) || !copied.table) return false;
  PasteTableBands(page, static_cast<const CTableObject&>(*copied.table), copied.pick, copied.isCut);
  page.PickOfTable({});
  return true;
}

bool HasCopiedBands() { return Copied().table != nullptr; }
