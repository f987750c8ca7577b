#pragma once

#include <QDialog>
#include <QTableWidget>

// Picks a character that keyboards lack.
class CInsertSymbolDlg final : public QDialog {
  Q_OBJECT

public:
  explicit CInsertSymbolDlg(QWidget* parent);

  // The chosen one; empty when the user gives up.
  static QString Choose(QWidget* parent);

private:
  QTableWidget* m_grid;
};
