#pragma once

#include <atomic>
#include <functional>
#include <optional>
#include <vector>

#include "objects/base/DiagramObject.h"
#include "objects/table/CellPick.h"
#include "objects/table/TableKinds.h"
#include "objects/table/TableParts.h"
#include "objects/table/TableStyles.h"
#include "objects/text/PlacedText.h"

// One text of a table that can be edited by itself. Cells and headings are named by their data: the first
// cell is {0, 0} wherever the headings put it. Merged and split cells by their place in the table's list.
struct TablePart {
  enum class Kind { Cell, ColumnHeading, RowHeading, Title, MergedCell, SplitCell };

  TextId Id() const { return {static_cast<int>(kind), row, column}; }
  static TablePart From(const TextId& id) { return {static_cast<Kind>(id.part), id.row, id.column}; }

  Kind kind = Kind::Cell;
  int row = 0;  // or the place in the list
  int column = 0;

  bool operator==(const TablePart&) const = default;
};

// A part where it stands on the page.
struct PlacedPart {
  TablePart part;
  Rect frame;
};

// A line between two rows or columns, counted from the first.
struct TableBorder {
  bool isRow = false;
  int index = 0;
};

struct DesignLayout;
class TableTotals;

// Free on both sides of every text in a cell.
constexpr int kCellPadding = 2;

constexpr GridRange CoveredBy(const MergedCell& merged) {
  return {merged.firstRow, merged.lastRow, merged.firstColumn, merged.lastColumn};
}

// Where the cells lie, from the table's top left corner, in whole units so that lines are sharp.
struct TableGrid {
  int top = 0;  // below the title
  int width = 0;
  int height = 0;
  // One more than there are columns and rows; from the grid's own corner.
  std::vector<int> columnEdges;
  std::vector<int> rowEdges;

  // Empty for cells that the grid doesn't have.
  Rect Cells(const GridRange& range) const;
  Rect Cell(int row, int column) const { return Cells({row, row, column, column}); }
  Rect Part(const SplitCell& part) const;
};

// One class serves all tables: a styled grid, a plain table, a box with text or a ready-made design, as its
// `TableShapeId` says. What each of these can is a row of TableKinds.cpp, which all others ask (`Traits()`).
//
// `TableGrid` tells where cells lie, `TablePart` names one text; painting, mouse and typing ask them. Rows
// and columns give texts their room (`TableRoom`): whatever changes how texts look does it inside
// `KeepWordsWhole`. A style decides which texts are headings (`TableRestyling`). A row or column of totals
// ends the data without being any: `TotalRows` tells of it, `TextOf` what shows there, `TableTotals` what it
// adds up to. Designs are a family each in designs/: their fields say where texts and items lie, for painting
// and clicks alike, and are laid out once for each state of the page.
//
// Rows, columns and cells are three arrays that always agree. With headings shown, the first row and column
// of the grid hold those, and each cell's data stands one place earlier than the grid shows it. So the last
// row and column of the data are then out of sight.
class CTableObject final : public CDiagramObject,
                           public TableColors,
                           public TableLines,
                           public TableFonts,
                           public TableLayout,
                           public TableFrame {
public:
  static constexpr int kMostRows = 1000;
  static constexpr int kMostColumns = 1000;
  // The title of a new table. It asks for one.
  static const QString kTitlePrompt;

  CTableObject();
  // As the user gets it: with the style's preset. The frame's size serves grids of even rows and columns.
  CTableObject(TableShapeId shapeId, int rowCount, int columnCount, const Rect& rect);

  TableShapeId m_shapeId = TableShape::kPlainTable;
  QString m_title;
  std::vector<TableRow> m_rows;
  std::vector<TableColumn> m_columns;
  std::vector<MergedCell> m_mergedCells;
  std::vector<SplitCell> m_splitCells;
  // Styles show merged cells, too: the first of the cells takes the room of all. Tables that had a style
  // before that could show them go without.
  bool m_styleKeepsMerged = false;
  // Of a picture card. Its first cell has the name.
  PictureFile m_picture;

  TableColors& Colors() { return *this; }
  const TableColors& Colors() const { return *this; }
  TableLines& Lines() { return *this; }
  const TableLines& Lines() const { return *this; }
  TableFonts& Fonts() { return *this; }
  const TableFonts& Fonts() const { return *this; }
  TableLayout& Layout() { return *this; }
  const TableLayout& Layout() const { return *this; }

  // What it can as what it is.
  const TableTraits& Traits() const { return TableTraitsOf(m_shapeId); }

  int RowCount() const { return static_cast<int>(m_rows.size()); }
  int ColumnCount() const { return static_cast<int>(m_columns.size()); }
  // Grid rows and columns that headings take: 0 or 1.
  int HeadingRows() const { return TakesHeadings() && !m_columnHeadingsHidden ? 1 : 0; }
  int HeadingColumns() const { return TakesHeadings() && m_rowHeadingsShown ? 1 : 0; }
  // Rows and columns of data that show.
  int DataRows() const { return RowCount() - HeadingRows(); }
  int DataColumns() const { return ColumnCount() - HeadingColumns(); }
  // The last ones of these that show totals: 0 or 1.
  int TotalRows() const { return Traits().hasTotals && m_lastRowAsSum && DataRows() > 0 ? 1 : 0; }
  int TotalColumns() const { return Traits().hasTotals && m_lastColumnAsSum && DataColumns() > 0 ? 1 : 0; }
  TableCell& Cell(int row, int column) { return m_cells[row][column]; }
  const TableCell& Cell(int row, int column) const { return m_cells[row][column]; }
  TableCells& Cells() { return m_cells; }
  const TableCells& Cells() const { return m_cells; }
  bool HasTitle() const { return !m_titleHidden && Traits().hasTitle; }
  // Whether somebody gave it one.
  bool HasOwnTitle() const;

  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  // In proportion, but words and amounts stay whole in a narrower table while other columns have room to
  // give.
  void MoveResizeTo(const Rect& target) override;
  // For picture cards only.
  void TakePicture(const PictureFile& file);
  std::vector<PictureFile*> Files() override;
  bool TakesDroppedPicture() const override { return Traits().hasPicture; }
  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override { Render(canvas, page); }
  void AddShapePath(VectorPath& path, const RectF& box) const override;
  bool TakesConnectors() const override { return !Traits().isLane; }

  // Of a ready-made design. Kept once that stands on a page.
  std::shared_ptr<const DesignLayout> LaidOut() const;

  // --- Style (TablePresets.cpp) ---
  // Sets what the style decides, and leaves the rest.
  void ApplyStylePreset(TableShapeId id);
  // What a new box or design measures.
  void SetDefaultSize();

  // --- Rows, columns and cells (TableBands.cpp) ---
  // Empty ones of even size.
  void InitCells(int rowCount, int columnCount);
  void InitDesignCells(int rowCount, int columnCount);
  // Adds or takes away at the end.
  void SetCounts(int rowCount, int columnCount);
  // Before the given data row or column; DataRows() and DataColumns() add one at the end.
  void InsertRow(int index);
  void InsertColumn(int index);
  // The same, and the frame grows with them.
  void GrowByRow(int index);
  void GrowByColumn(int index);
  // Nothing while the grid has only one.
  void DeleteRow(int index);
  void DeleteColumn(int index);
  // So that sizes add up to the frame; in proportion, or all alike.
  void FitColumnWidths();
  void FitRowHeights();
  void DistributeColumns();
  void DistributeRows();
  // A column's border takes from its neighbour as far as that one's words have room, and then moves all
  // behind it. A row's border moves all below.
  void DragBorder(const TableBorder& border, int distance);

  // --- Room for texts (TableRoom.cpp) ---
  // What needs no second line in a column; each holds for those before it, too.
  enum class OnOneLine { Words, Amounts, Texts };
  // Rows are as high as their texts need, but no lower than somebody made them; the table's height follows.
  void FitRowsToTexts();
  void FitRowsToText(const TablePart& part);
  // Columns in which a word or an amount would be broken become wider, and the table with them, until it
  // comes to the margin of the page; then other columns give way. Once somebody has set their widths, they
  // change for amounts alone, and the table stays as wide.
  void WidenToWords(const GridRange& cells, int pageWidth);
  void WidenToWords(const TablePart& part, int pageWidth);
  // Of all cells; rows follow their texts.
  void WidenToWords(int pageWidth);
  // Columns that break words, or also amounts or whole texts into lines, get width from those that have more
  // than theirs need. The table stays as wide.
  void ShareWidth(OnOneLine most);
  // Put around every change of how texts look: columns in which no word or amount is broken have none
  // afterwards either, whoever set their widths, and rows are as high as their texts.
  void KeepWordsWhole(int pageWidth, const std::function<void()>& change);
  // The title is as high as its letters need, but no lower than somebody made it.
  void GrowTitle(int needed);
  // What the column needs for its longest word.
  float NarrowestWidth(int gridColumn, OnOneLine what = OnOneLine::Words) const;
  // After reading a file, which says only how high rows are.
  void FindGrownRows();

  // --- Place (TableGeometry.cpp) ---
  TableGrid Grid() const;
  // In page units; empty for a part that is not shown.
  Rect FrameOf(const TablePart& part) const;
  // The same in a grid, from the table's corner. The caption of a group has half of its headings.
  Rect FrameIn(const TableGrid& grid, const TablePart& part) const;
  Rect GetRowOrColumnRect(bool isRow, int index) const;
  std::optional<PlacedPart> HitTestCell(PointF point) const;
  // What a cell of the grid shows: data, a heading, or a merged or split cell's first text. None for the
  // corner between the headings.
  std::optional<TablePart> PartInCell(int gridRow, int gridColumn) const;
  // All that these cells of the grid show, row by row: merged cells once, split ones with each of their
  // parts.
  std::vector<TablePart> PartsIn(const GridRange& range) const;
  GridRange AllCells() const { return {0, RowCount() - 1, 0, ColumnCount() - 1}; }
  // The cells below the part; a title stands above the first row.
  GridRange CellsOf(const TablePart& part) const;
  // The merged cell that a style shows there; null for none. Headings share none with what they name.
  const MergedCell* MergedInStyle(int gridRow, int gridColumn) const;
  bool ShowsMerged(const MergedCell& merged) const;
  // Of a cell's height or width, what at most is taken for its border: the rest is the cell.
  static constexpr double kBorderShare = 0.2;
  // Inner borders that the user may drag, within that distance and share of a cell.
  std::optional<TableBorder> HitTestBorder(PointF point, float reach, double share = kBorderShare) const;
  // The grid's cell there, or the nearest.
  std::pair<int, int> NearestCell(PointF point) const;
  Rect FrameOfCells(const GridRange& range) const;

  // --- Texts (TableTexts.cpp) ---
  // Of the table itself. Which of its texts the commands mean, the picked cells tell.
  std::vector<ObjectLetters> Letters() override;
  std::vector<ObjectText> Texts() const override;
  std::optional<ObjectText> FindText(const TextId& text) const override;
  std::optional<TextId> TextAt(PointF at, float reach = 0) const override;
  TextOnPage PlaceText(const TextId& text) const override;
  // The text of the part as it is set into that box.
  TextPiece PieceOf(const TablePart& part, const Rect& box) const;
  bool HasPart(const TablePart& part) const;
  // What shows there, also of a total.
  QString TextOf(const TablePart& part) const;
  void SetTextOf(const TablePart& part, const QString& text);
  int LongestTextOf(const TablePart& part) const;
  // Null for headings and the title, which have no look of their own.
  CellContent* ContentOf(const TablePart& part);
  const CellContent* ContentOf(const TablePart& part) const;
  // The cell that says how the text looks: its own, or in a design that of the item whose name it is.
  CellContent* LookOf(const TablePart& part);
  const CellContent* LookOf(const TablePart& part) const;
  // Cells that say nothing of their letters have those of the table. A change begins with the look that
  // shows, and whatever looks like the table afterwards goes on with it.
  void ChangeLook(const TablePart& part, const std::function<void(CellContent&)>& change);
  Font FontOf(const TablePart& part) const;
  ColorRef TextColorOf(const TablePart& part) const;
  TextFormat FormatOf(const TablePart& part) const;
  // The row or column that a heading names; null for other parts.
  TableBand* BandOf(const TablePart& part);
  const TableBand* BandOf(const TablePart& part) const;
  // Where a heading has no fill of its own, it shows that of all.
  ColorRef HeadingFillOf(const TablePart& part, ColorRef ofAll) const;
  // All headings of rows or columns have one fill again.
  void ForgetHeadingFills(bool ofRows);
  // What is painted below the text; none where the table's own ground shows.
  std::optional<ColorRef> GroundOf(const TablePart& part) const;
  // Whether it belongs to the row or column of totals, whatever shows there.
  bool IsAmongTotals(const TablePart& part) const;
  // Whether it shows a sum, or the name of sums, in place of a text. Nobody can write there
  // until it is left out.
  bool IsTotal(const TablePart& part) const;
  // Whether there are amounts to add; words among them add nothing. One in the last row stands in place of
  // its sum.
  bool IsNumericColumn(int column) const;

protected:
  void SetWords(const TextId& text, const QString& words) override;
  void ScaleContent(const QTransform& scale) override;
  RectF PaintedArea() const override;

private:
  // Copies start without it, since their fields are about to change.
  struct KeptLayout {
    KeptLayout() = default;
    KeptLayout(const KeptLayout&) {}

    std::once_flag once;
    std::shared_ptr<const DesignLayout> layout;
  };
  mutable KeptLayout m_layout;

  struct KeptTotals {
    KeptTotals() = default;
    KeptTotals(const KeptTotals&) {}

    std::atomic<std::shared_ptr<const TableTotals>> totals;
  };
  mutable KeptTotals m_totals;
  // The title's height that letters made of the given one, until somebody changes it.
  int m_grownTitle = 0;
  int m_givenTitle = 0;

  CTableObject(const CTableObject&) = default;
  void StoreItemSizes();
  void RemoveRow(int index);
  void RemoveColumn(int index);
  void FitRows(int first, int last);
  float WidthForWords(const TablePart& part, OnOneLine what = OnOneLine::Words) const;
  // They grow together, where the page has room for that.
  void WidenEvenCells(const TablePart& part, int rightmost);
  struct SpareWidth {
    int column;
    int width;
  };
  std::vector<float> NarrowestWidths(OnOneLine what) const;
  std::vector<SpareWidth> FindSpareWidth(int wanted, int exceptColumn,
                                         const std::function<float(int)>& narrowest) const;
  int TakeWidth(const std::vector<SpareWidth>& spare);
  void GiveBackWidth();
  // False when there is room enough, or none to be had. Rows stay as they are.
  bool WidenColumn(int gridColumn, float wanted, int rightmost, const std::function<float(int)>& narrowest);
  // Whether each row and column has a size of its own.
  bool HasOwnSizes() const { return Traits().IsGrid() && !Traits().hasEvenCells; }
  // What the texts of the row need, whatever height the user set.
  float HeightForTexts(const TableGrid& grid, int gridRow) const;
  bool TakesHeadings() const { return Traits().hasHeadings || Traits().IsDesign(); }
  // What somebody wrote there.
  QString WordsIn(const TablePart& part) const;
  std::shared_ptr<const TableTotals> Totals() const;
  QString TextOfTotal(const TablePart& part) const;
  // The cell that says what the sums beside it are, until somebody writes there.
  bool IsNameOfTotals(const TablePart& part) const;
  // Where the text of a box stands, from its top left corner.
  Rect LabelFrame(int row) const;
  Rect ClearOf(const Rect& signs, const Rect& label) const;
  // The part that says how the text looks.
  std::optional<TablePart> LookPartOf(const TablePart& part) const;

  TableCells m_cells;
};
