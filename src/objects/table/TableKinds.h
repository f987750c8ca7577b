#pragma once

#include <QString>

#include "platform/Geometry.h"

class CTableObject;

// What a table object is. Files and galleries count on these numbers.
using TableShapeId = int;
namespace TableShape {
constexpr TableShapeId kHeadedGrid = 19;
constexpr TableShapeId kChartData = 26;
constexpr TableShapeId kWordPuzzle = 31;
constexpr TableShapeId kNumberPuzzle = 32;
constexpr TableShapeId kMenu = 33;
constexpr TableShapeId kThreeRowBox = 165;
constexpr TableShapeId kFirstCallout = 391;
constexpr TableShapeId kLastCallout = 409;
constexpr TableShapeId kPlainTable = 699;
constexpr TableShapeId kGridVariant = 700;
constexpr TableShapeId kFirstDesign = 701;
constexpr TableShapeId kLastDesign = 768;
}  // namespace TableShape

enum class TableForm {
  Box,  // with an outline of its own and mostly one text
  StyledGrid,
  PlainGrid,  // its cells can be merged and split
  Design,     // texts and items that are laid out ready-made
};

// How a styled grid is painted.
enum class GridLook { RowBands, ColumnBands, Ruled, Headed, WordPuzzle, NumberPuzzle, Menu };

// Boxes of one family that are placed one after the other are steps of one chart.
enum class StepFamily { None, Flowchart, Process, Diagram, Any };

enum class DesignArrows {
  None,
  Direction,  // the items are arrows themselves, which can only be turned round
  Lines,
};

// What happens to the heights of a design's rows when the design gets another height.
enum class DesignHeights { Fitted, Scaled, Kept };

// What users can do to a ready-made design besides writing into it.
struct DesignRules {
  // Rows and columns in a design of one item; 0 where their number is fixed.
  int fewestRows = 0;
  int fewestColumns = 0;
  // By how much the frame grows for another row or column.
  PointF (*growth)(const CTableObject& table, bool isRow) = nullptr;
  DesignArrows arrows = DesignArrows::None;
  DesignHeights heights = DesignHeights::Fitted;
};

// Which context menu it has.
enum class TableMenu { Form, Cells, Items };

// The settings of a table that change how it looks. Dialogs leave out the others.
enum TableSetting : unsigned {
  kBorderSetting = 1,
  // Of a design's lines, or of those between the columns of a grid.
  kDashSetting = 1 << 1,
  kGroundSetting = 1 << 2,
  kShadowSetting = 1 << 3,
  kBand1Setting = 1 << 4,
  kBand2Setting = 1 << 5,
  kRowFillSetting = 1 << 6,
  kColumnFillSetting = 1 << 7,
  kFadingSetting = 1 << 8,
  kLetterSetting = 1 << 9,
  kRowLetterSetting = 1 << 10,
  kColumnLetterSetting = 1 << 11,
  kRowSizeSetting = 1 << 12,
  kColumnSizeSetting = 1 << 13,
  // Of whole columns; the items of designs have their own.
  kAlignmentSetting = 1 << 14,

  // --- Of grids and boxes alone ---
  kGroundStyleSetting = 1 << 15,
  kShadowSwitchSetting = 1 << 16,
  kRowLineSetting = 1 << 17,
  kRowLineWidthSetting = 1 << 18,
  kRowDashSetting = 1 << 19,
  kColumnLineSetting = 1 << 20,
  kColumnLineWidthSetting = 1 << 21,
  kRowFadingSetting = 1 << 22,
  kColumnFadingSetting = 1 << 23,
  kTitleSetting = 1 << 24,
  kTitleShapeSetting = 1 << 25,
  kTitleGroundSetting = 1 << 26,
};

// What tells the kinds of table object apart. Neighbours that can the same share a row.
struct TableTraits {
  TableShapeId first = 0;
  TableShapeId last = 0;
  TableForm form = TableForm::Box;
  TableMenu menu = TableMenu::Form;
  unsigned settings = ~0u;

  // --- Grids ---
  GridLook look = GridLook::Ruled;
  bool hasTitle = false;
  // The first row and column can name the others.
  bool hasHeadings = false;
  // The last row and column can show totals, and headings can stand below those of groups.
  bool hasTotals = false;
  // All cells are alike, whatever sizes the rows and columns have.
  bool hasEvenCells = false;
  bool takesHighlights = false;
  bool mergesCells = false;
  // Users can insert rows between others; add them at the end and delete them; do all that to columns.
  bool insertsRows = false;
  bool changesRows = false;
  bool changesColumns = false;

  // --- Boxes ---
  StepFamily steps = StepFamily::None;
  // Pools and lanes are grounds for other boxes. Nothing is joined to them.
  bool isLane = false;
  // Its text runs upwards.
  bool isUpright = false;

  // --- Designs ---
  DesignRules design = {};
  // Each item begins in a colour of its own.
  bool hasItemColors = false;
  // Shows the picture whose file the first cell names.
  bool hasPicture = false;

  bool IsBox() const { return form == TableForm::Box; }
  bool IsStyledGrid() const { return form == TableForm::StyledGrid; }
  bool IsPlainGrid() const { return form == TableForm::PlainGrid; }
  // Cells in rows and columns, whatever their look.
  bool IsGrid() const { return IsStyledGrid() || IsPlainGrid(); }
  bool IsDesign() const { return form == TableForm::Design; }
  // Arrowheads can be put on the lines between its items.
  bool TakesArrows() const { return design.arrows == DesignArrows::Lines; }
  // Boxes or circles that lines join to a common root.
  bool HasBranches() const { return design.heights != DesignHeights::Fitted; }
};

// A number that no kind has is that of a box without an outline.
const TableTraits& TableTraitsOf(TableShapeId id);

// Whether boxes that are placed one after the other are steps of one chart.
bool IsSameTableFamily(TableShapeId first, TableShapeId second);
// What cells of that style show of a text: puzzles only its first signs, if any.
QString ShownInCell(TableShapeId id, const QString& text);
