#pragma once

#include "panes/Pane.h"

class LibraryTree;
class PictureList;
class QAction;
class QMimeData;
class QStackedWidget;
class SymbolList;
struct LibraryShelf;

// The pane of the picture libraries. What is chosen in it stands on the page with the next click, or where it
// is dropped.
class CDragDropView final : public Pane {
  Q_OBJECT

public:
  explicit CDragDropView(Workspace& workspace);

  void OpenedBy(CommandId command) override;

protected:
  void hideEvent(QHideEvent* event) override;

private:
  QWidget* MakeTools();
  void ShowShelf(const LibraryShelf& shelf);
  void ShowFolder();
  bool ShowsSymbols() const;
  void TakeUp(int item);
  std::unique_ptr<QMimeData> DragDataOf(int item) const;

  void Import();
  // What is chosen, else the folder.
  void Delete();
  bool IsOwnChosen() const;
  void UpdateDeletion();

  const LibraryShelf* m_shelf;
  LibraryTree* m_tree;
  SymbolList* m_symbols;
  PictureList* m_pictures;
  QStackedWidget* m_lists;
  QAction* m_deletionKey;
  QAction* m_import = nullptr;
  QAction* m_deletion = nullptr;
};
