#pragma once

#include <optional>

#include <QList>
#include <QString>

#include "platform/Colour.h"
#include "platform/Text.h"

// What a table is made of. Files keep the alignment, line and font codes as they stand here.

// A run of rows or columns under one more heading.
enum class HeadingGroup : int { None = 0, First = 1, Inside = 2, Last = 3 };

// The size of one grid line's worth of table.
struct BandSize {
  float size = 0;  // width of a column, height of a row
  // How much of it only its texts need, below 0 for a column that gave way to others. The rest is what
  // somebody gave it.
  float grown = 0;

  bool operator==(const BandSize&) const = default;
};

// A row or column. Its size belongs to the grid, its headings to the data that it counts.
struct TableBand : BandSize {
  static constexpr int kLongestHeading = 254;

  HeadingGroup group = HeadingGroup::None;
  QString heading;
  QString groupCaption;
  bool isHighlighted = false;
  int highlightStyle = 0;  // font style of the heading
  ColorRef highlightColor = 0;
  std::optional<ColorRef> headingFill;  // else that of all headings

  bool IsGrouped() const { return group != HeadingGroup::None; }
  // Whether the heading says more than the caption above it.
  bool HasOwnHeading() const {
    return !heading.isEmpty() && heading.compare(groupCaption, Qt::CaseInsensitive) != 0;
  }
  bool operator==(const TableBand&) const = default;
};

// "C1" and the like, as new rows and columns are called until somebody names them.
bool IsNumberOnly(const QString& heading, QChar letter, int count);

struct TableRow : TableBand {
  bool operator==(const TableRow&) const = default;
};

struct TableColumn : TableBand {
  int alignment = 0;  // of cells that have chosen none themselves

  bool operator==(const TableColumn&) const = default;
};

// A text with its own look, as cells and their merged and split forms have it.
struct CellContent {
  // Plain black says nothing, and so means the letters of the table.
  static constexpr ColorRef kOwnBlack = 0x010101;

  QString text;
  int fontStyle = 0;  // 1 bold, 2 italic, 3 both
  ColorRef textColor = 0;
  ColorRef backgroundColor = 0xFFFFFF;
  bool isFilled = false;
  int alignment = 1;          // 0 left, 1 centre, 2 right
  int verticalAlignment = 1;  // 0 top, 1 middle, 2 bottom
  bool underline = false;
  int sizeOffset = 0;  // added to the font size of the table
  // One sign of a pictorial font in place of the text.
  bool hasSymbol = false;
  int symbolFont = 0;  // 1 Webdings, 2 Wingdings, 3 Wingdings 2, 4 Wingdings 3
  int symbolCode = 0;

  bool ShowsSymbol() const { return hasSymbol && symbolFont != 0; }
  // Else its letters are those of the table.
  bool HasOwnLook() const { return fontStyle != 0 || textColor != 0 || underline || sizeOffset != 0; }
  bool operator==(const CellContent&) const = default;
};

struct TableCell : CellContent {
  // Cells without an alignment of their own take that of their column.
  bool hasOwnAlignment = false;
  // In a row or column of totals: what stands there, if anything, shows in place of the sum.
  bool hasOwnTotal = false;

  bool operator==(const TableCell&) const = default;
};

// Row by row. Copies of a table share each row until one of them writes to it, so that an undo step costs one
// row. Ask const tables where you only read: the others take a row for their own.
using TableCells = QList<QList<TableCell>>;

// Cells of a plain table that show one text together. Theirs lie hidden below.
struct MergedCell : CellContent {
  float fontSize = 10;
  int firstRow = -1;
  int firstColumn = -1;
  int lastRow = -1;
  int lastColumn = -1;

  bool operator==(const MergedCell&) const = default;
};

// One of the parts that a cell of a plain table is divided into.
struct SplitCell : CellContent {
  float fontSize = 10;
  bool isStacked = false;  // else the parts stand side by side
  int row = -1;
  int column = -1;
  // The share of the cell that the part covers.
  double start = 0;
  double end = 0;

  bool IsLast() const { return end > 0.999; }
  bool operator==(const SplitCell&) const = default;
};

constexpr TextAlign HorizontalAlign(int code) {
  return code == 0 ? TextAlign::Near : code == 1 ? TextAlign::Centre : TextAlign::Far;
}
constexpr TextAlign VerticalAlign(int code) {
  return code == 0 ? TextAlign::Near : code == 2 ? TextAlign::Far : TextAlign::Centre;
}
constexpr int FontStyleCode(bool isBold, bool isItalic) { return (isBold ? 1 : 0) + (isItalic ? 2 : 0); }
constexpr bool IsBoldStyle(int fontStyle) { return fontStyle == 1 || fontStyle == 3; }
constexpr bool IsItalicStyle(int fontStyle) { return fontStyle == 2 || fontStyle == 3; }

// The face of a cell's symbol font.
QString SymbolFaceOf(int symbolFont);
