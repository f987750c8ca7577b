#pragma once

#include "controls/ThumbnailList.h"
#include "document/SymbolLibrary.h"

// On a transparent ground, with so many pixels for a page unit.
QImage PaintSymbol(const VectorPath& outline, double scale, const QColor& color);

// Symbols of the library to choose from.
class SymbolList final : public ThumbnailList {
  Q_OBJECT

public:
  explicit SymbolList(QSize pictureSize, QWidget* parent = nullptr);

  // All categories, each under its name, for an empty one.
  void ShowCategory(const QString& category);
  // Null for a heading and for no place in the list.
  const LibrarySymbol* Find(int index) const;
  void ChooseSymbol(const QString& file, int id);

private:
  // By place in the list; headings have one without an outline.
  std::vector<LibrarySymbol> m_symbols;
};
