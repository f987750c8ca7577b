#pragma once

#include "panes/Pane.h"

class LibraryTree;
class SymbolList;

// The pane of the symbol library. What is chosen in it stands on the page with the next click, or where it is
// dropped.
class CDragDropView final : public Pane {
  Q_OBJECT

public:
  explicit CDragDropView(Workspace& workspace);

  void OpenedBy(CommandId command) override;

private:
  // Drops on the page.
  bool eventFilter(QObject* watched, QEvent* event) override;
  void TakeUp(int item);

  LibraryTree* m_tree;
  SymbolList* m_list;
};
