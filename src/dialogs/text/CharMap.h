#pragma once

#include <optional>

#include <QDialog>

class CXCharGrid;
class NumberBox;
class QLabel;
class QListWidget;

struct SymbolCharacter {
  QString face;
  int code = 0;  // the font's own
};

// Picks a character of a pictorial font, and keeps outlines of them in the symbol library.
class CXCharMap final : public QDialog {
  Q_OBJECT

public:
  // Nothing when the user cancels.
  static std::optional<SymbolCharacter> Choose(QWidget* parent);

private:
  explicit CXCharMap(QWidget* parent);

  QString Face() const;
  void ShowSample();
  void AddSet();
  void RemoveSet();
  void StoreSets() const;
  void SaveSymbol();

  CXCharGrid* m_grid;
  QListWidget* m_sets;
  QLabel* m_sample;
  NumberBox* m_index;
  // Asked for once.
  QString m_file;
};
