#pragma once

#include <optional>

#include <QDialog>

#include "document/SymbolLibrary.h"

class SymbolList;

// Picks one symbol of the library.
class CSymbolSelectionDlg final : public QDialog {
  Q_OBJECT

public:
  // Stands on the symbol with that number in that file, where there is one. Nothing when the user cancels.
  static std::optional<LibrarySymbol> Choose(QWidget* parent, const QString& file, int id);

private:
  explicit CSymbolSelectionDlg(QWidget* parent);

  SymbolList* m_list;
};
