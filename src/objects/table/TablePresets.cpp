#include <array>

#include "objects/table/TableObject.h"
#include "platform/Settings.h"

namespace {

// Leaves a setting as it is.
constexpr int kKeep = -1;

constexpr int kSky = 0xFFEA9E, kSea = 0xA08727, kCream = 0xB8FFFF, kWhite = 0xFFFFFF;
constexpr int kSand = 0xF7EEE8, kOlive = 0x186769;
constexpr int kGrey = 0xB9B9B9, kIce = 0xF8E4D8, kPale = 0xF8E4C6, kSteel = 0xBD814F;

void Set(bool& flag, int value) {
  if (value != kKeep) flag = value != 0;
}
template <class Value>
void Set(Value& member, int value) {
  if (value != kKeep) member = static_cast<Value>(value);
}

// --- Styled grids ---

struct StyleRow {
  TableShapeId id;
  int bandColor2;
  int rowHeadings;
  int doubleFrame;
  int fillHeadingRow;
  int fillHeadingColumn;
  int rowLines;
  int columnLines;
  int headingFrame;
  int banding;
  int rowLineStyle;
  int columnLineStyle;
  int lineUnderHeadingRow;
  int lineAfterHeadingColumn;
  int outerBorder;
  int gradientFills = kKeep;
  int gradientBackground = 0;
};

// clang-format off
constexpr StyleRow kStyles[] = {
    // id, band 2, headings, double, fills, lines, frame, banding, line styles, heading rules, border, fades
    {1, kSea, 1, 0, 1, 1, 1, 0, 0, 0, 0, kKeep, 1, 0, 1},
    {2, kWhite, 1, 0, 1, 1, 1, 0, 0, 1, 5, kKeep, 1, 0, 1, 0},
    {3, kWhite, 1, 0, 1, 0, 1, 0, 0, 1, 5, kKeep, 1, 0, 0, 0},
    {4, kSea, 1, 0, 1, 1, 1, 0, 0, 0, 0, kKeep, 0, 1, 0, kKeep, 1},
    {5, kSea, 0, 0, 0, 0, 0, 0, 0, 0, 0, kKeep, 1, 0, 0},
    {6, kSea, 0, 0, 1, 0, 1, 0, 0, 0, 0, kKeep, 1, 0, 0},
    {7, kCream, 0, 0, 1, 0, 1, 0, 0, 0, 0, kKeep, 1, 0, 1, 0},
    {8, kCream, 0, 0, 1, 0, 1, 0, 0, 1, 0, kKeep, 1, 0, 1, 0},
    {9, kCream, 0, 0, 1, 0, 0, 0, 0, 1, 0, kKeep, 1, 0, 0, 0},
    {10, kWhite, 0, 0, 0, 0, 0, 1, 0, 1, kKeep, 0, 0, 0, 1, 0},
    {11, kWhite, 1, 0, 1, 1, 0, 1, 0, 1, kKeep, 0, 1, 0, 1, 0},
    {12, kWhite, 1, 0, 0, 1, 0, 0, 0, 1, kKeep, 0, 1, 1, 1, 0},
    {13, kSea, 1, 0, 0, 0, 0, 1, 0, 0, 5, 5, 1, 0, 1},
    {14, kSea, 1, 0, 1, 1, 1, 1, 0, 0, 5, 5, 1, 1, 1},
    {15, kSea, 1, 1, 0, 0, 1, 1, 0, 0, 5, 5, 1, 1, 1},
    {16, kSea, 0, 0, 1, 0, 1, 1, 0, 0, 5, 5, 1, 0, 0},
    {17, kSea, 0, 0, 1, 0, 1, 1, 0, 0, 5, 5, 1, 0, 1},
    {18, kSea, 1, 0, 1, 1, 1, 1, 2, 0, 5, 5, 1, 1, 1},
    {19, kSea, 1, 0, 1, 1, 1, 1, 2, 0, 5, 5, 1, 1, 1},
    {20, kSea, 1, 0, 0, 0, 0, 0, 0, 1, kKeep, 0, 1, 0, 1},
    {21, kSea, 1, 0, 1, 0, 0, 1, 0, 1, kKeep, 0, 1, 0, 0},
    {22, kSea, 1, 0, 0, 1, 0, 0, 0, 0, kKeep, 0, 0, 1, 0},
    {23, kSea, 0, 0, 1, 0, 0, 0, 0, 1, kKeep, 0, 1, 0, 1},
    {24, kSea, 0, 0, 0, 0, 0, 0, 0, 1, kKeep, 0, 0, 0, 0},
    {25, kSea, 0, 0, 0, 0, 0, 0, 0, 1, kKeep, 0, 0, 0, 0},
    {26, kSea, 1, 0, 0, 0, 1, 1, 0, 0, 5, 5, 1, 1, 1},
    {27, kSea, 1, 0, 0, 0, 1, 1, 0, 0, 5, 5, 1, 1, 0},
    {28, kSea, 1, 0, 1, 0, 0, 1, 0, 0, 5, 5, 1, 0, 1},
    {29, kSea, 1, 0, 0, 0, 0, 0, 0, 0, 5, 5, 1, 1, 1},
    {30, kSea, 1, 0, 0, 0, 0, 0, 0, 0, 5, 5, 0, 0, 1},
    {31, kKeep, 0, 0, 0, 0, 1, 1, 0, 0, 5, 5, 0, 0, 1},
    {32, kKeep, 0, 0, 0, 0, 1, 1, 0, 0, 5, 5, 0, 0, 1},
    {33, kKeep, 0, 0, 0, 0, 0, 0, 0, 0, 5, 5, 0, 0, 0, kKeep, kKeep},
};
// clang-format on

void ApplyStyle(CTableObject& table, const StyleRow& row) {
  const Settings& settings = CurrentSettings();
  table.m_columnHeadingFillColor = settings.tableColumnHeading;
  table.m_rowHeadingFillColor = row.id == 2 ? 0x00FFFF : settings.tableRowHeading;
  table.m_backgroundColor = settings.tableBackground;
  table.m_rowHeadingAlignment = static_cast<int>(settings.tableColumnAlignment);
  table.m_shadowShown = settings.tableShadow;
  // Its boxes are told by wider lines.
  table.m_borderWidth = row.id == TableShape::kNumberPuzzle ? 3 : 1;
  if (row.id < TableShape::kWordPuzzle) table.m_bandColor1 = kSky;
  Set(table.m_bandColor2, row.bandColor2);
  Set(table.m_rowHeadingsShown, row.rowHeadings);
  Set(table.m_doubleFrame, row.doubleFrame);
  Set(table.m_fillHeadingRow, row.fillHeadingRow);
  Set(table.m_fillHeadingColumn, row.fillHeadingColumn);
  Set(table.m_innerRowLines, row.rowLines);
  Set(table.m_innerColumnLines, row.columnLines);
  Set(table.m_headingFrame, row.headingFrame);
  Set(table.m_banding, row.banding);
  Set(table.m_rowLineStyle, row.rowLineStyle);
  Set(table.m_columnLineStyle, row.columnLineStyle);
  Set(table.m_lineUnderHeadingRow, row.lineUnderHeadingRow);
  Set(table.m_lineAfterHeadingColumn, row.lineAfterHeadingColumn);
  Set(table.m_outerBorder, row.outerBorder);
  Set(table.m_gradientFillRows, row.gradientFills);
  Set(table.m_gradientFillColumns, row.gradientFills);
  Set(table.m_gradientBackground, row.gradientBackground);
  if (row.id < TableShape::kNumberPuzzle) table.m_backgroundStyle = TableBackground::Uniform;
  if (row.id == 9) table.m_lastRowAsSum = false;
  table.m_noBackground = row.id == TableShape::kNumberPuzzle;

  const bool isPuzzle = row.id == TableShape::kWordPuzzle || row.id == TableShape::kNumberPuzzle;
  if (isPuzzle || row.id == TableShape::kHeadedGrid) table.m_titleHidden = true;
  if (row.id == TableShape::kMenu) table.m_titleHidden = false;
  if (row.id < TableShape::kWordPuzzle) return;
  table.m_columnHeadingsHidden = true;
  table.m_columnWidthMode = table.m_rowHeightMode = SizeMode::Identical;
}

// --- Boxes with text ---

struct BoxRange {
  TableShapeId first;
  TableShapeId last;
  int borderColor;
  int backgroundColor;
};
constexpr BoxRange kBoxes[] = {
    {34, 60, kOlive, kSand},   {65, 86, kOlive, kSand},      {91, 110, kOlive, kSand},
    {261, 290, kOlive, kSand}, {111, 135, 0, kSand},         {155, 164, 0, kSand},
    {165, 165, kOlive, kSand}, {166, 167, 0, kSand},         {171, 209, 0, kSand},
    {251, 256, 0, kSand},      {301, 385, kOlive, 0x5BD9D2}, {391, 409, kOlive, 0x5BD9D2},
};

void ApplyBox(CTableObject& table, const BoxRange& row) {
  table.m_columnWidthMode = table.m_rowHeightMode = SizeMode::Identical;
  table.m_columnHeadingFillColor = 0xE4E4D8;
  table.m_rowHeadingFillColor = kWhite;
  table.m_titleHidden = true;
  table.m_rowHeadingsShown = true;
  table.m_columnHeadingsHidden = false;
  table.m_fillHeadingRow = table.m_fillHeadingColumn = false;
  table.m_borderWidth = 1;
  table.m_bandColor1 = table.m_bandColor2 = 0xFFD9D9;
  table.m_rowLineStyle = table.m_columnLineStyle = 0;
  table.m_outerBorder = true;
  table.m_shadowShown = false;
  table.m_noBackground = false;
  table.m_backgroundStyle = TableBackground::Horizontal;
  table.m_borderColor = static_cast<ColorRef>(row.borderColor);
  table.m_backgroundColor = static_cast<ColorRef>(row.backgroundColor);
  // The only one with several cells has a plain background.
  table.m_gradientBackground = row.first != TableShape::kThreeRowBox;
}

// --- Plain table and designs ---

struct DesignRow {
  TableShapeId first;
  TableShapeId last;
  int rows;
  int columns;
  int columnHeadingFill;
  int rowHeadingFill;
  int rowHeadings;
  int columnHeadingsHidden;
  int fillHeadingRow;
  int fillHeadingColumn;
  int rowLines;
  int columnLines;
  int headingFrame;
  int banding;
  int headingLines;
  int outerBorder;
  int borderColor = kKeep;
  int backgroundColor = kKeep;
  int gradientBackground = kKeep;
  int backgroundStyle = kKeep;
  int arrowMode = kKeep;
};

// clang-format off
constexpr DesignRow kDesigns[] = {
    // ids, size, heading fills, headings, filled, lines, frame, banding, rules, border, colours, arrows
    {699, 699, kKeep, kKeep, 0x408000, kGrey, 0, 1, 0, 0, kKeep, kKeep, kKeep, kKeep, kKeep, kKeep, 0, kWhite, 0, 4},
    {700, 700, kKeep, kKeep, kGrey, kGrey, 1, kKeep, 0, 0, 1, 1, 0, 0, 1, 1},
    {701, 701, 6, 2, kGrey, kGrey, 1, 1, 0, 1, 0, 0, 0, 0, 0, 0, kKeep, kKeep, kKeep, kKeep, 1},
    {702, 702, 5, 2, kIce, kGrey, 1, 1, 0, 0, 1, 0, 0, 1, 0, 1, kSteel, kPale, 1},
    {703, 703, 6, 2, kGrey, kGrey, 1, 1, 0, 0, 1, 0, 0, 0, 0, 1, kSteel, kPale, 1},
    {704, 704, 6, 2, kGrey, kGrey, 1, 1, 0, 1, 0, 0, 0, 0, 0, 0, kKeep, kKeep, kKeep, kKeep, 1},
    {705, 705, 5, 2, kGrey, kGrey, 1, 1, 0, 1, 1, 0, 0, 1, 0, 0},
    {706, 706, 4, 1, kGrey, kGrey, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1},
    {707, 707, 5, 1, kGrey, kGrey, 1, 0, 0, 0, 1, 0, 0, 0, 0, 1},
    {708, 708, 4, 1, kGrey, kGrey, 1, 0, 0, 0, 1, 0, 0, 0, 0, 1},
    {709, 709, 5, 1, kGrey, kGrey, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1},
    {710, 710, 5, 1, kIce, kGrey, 1, 0, 0, 0, 1, 0, 0, 1, 0, 1, kSteel, kPale, 1, kKeep, 2},
    {711, 711, 8, 1, kIce, kGrey, 1, 0, 0, 0, 1, 0, 0, 1, 0, 1, kSteel, kPale, 1, kKeep, 2},
    {712, 712, 5, 1, kIce, kGrey, 1, 0, 0, 0, 1, 0, 0, 1, 0, 1, kSteel, kPale, 1, kKeep, 2},
    {713, 714, 3, 3, kGrey, kGrey, 1, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {715, 715, 3, 3, kGrey, kGrey, 0, 1, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {716, 716, 2, 3, kGrey, kGrey, 0, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {717, 717, 3, 3, kGrey, kGrey, 0, 1, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {718, 720, 3, 3, kGrey, kGrey, 1, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {721, 721, 6, 2, kGrey, kGrey, 1, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {722, 722, 6, 3, kGrey, kGrey, 1, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {723, 723, 3, 2, kGrey, kGrey, 1, 1, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {724, 724, 5, 2, kSky, 0xEA9EFF, 1, 1, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {725, 725, 1, 1, kGrey, kGrey, 1, kKeep, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, 0x64E9FF, 0, 4},
    {726, 726, 2, 1, kGrey, kGrey, 1, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {727, 728, 1, 1, kGrey, kGrey, 1, kKeep, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, 0x64E9FF, 0, 4},
    {729, 730, 6, 2, kGrey, kGrey, 1, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {731, 731, 5, 2, kGrey, kGrey, 1, 0, 1, 1, 1, 1, 2, 0, 1, 1, kKeep, kKeep, 0, 4},
    {751, 753, 3, 1, 0x505000, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1, kKeep, kSand},
    {754, 754, 2, 1, 0x505000, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1, kKeep, kSand},
    {755, 757, 3, 1, 0x505000, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1, kKeep, kSand},
    {758, 759, 2, 1, 0x505000, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1, kKeep, kSand},
    {760, 760, 3, 1, kKeep, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1},
    {761, 762, 1, 1, kKeep, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1},
    {763, 763, 3, 1, kKeep, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 0},
    {764, 765, 3, 1, kKeep, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1},
    {766, 768, 1, 1, kKeep, kKeep, 1, 0, 1, 1, 1, 0, 0, 0, 0, 1},
};
// clang-format on

void ApplyDesign(CTableObject& table, const DesignRow& row) {
  const TableShapeId id = table.m_shapeId;
  table.m_borderWidth = 1;
  table.m_noBackground = false;
  if (id != TableShape::kGridVariant && (id <= 712 || id >= 751)) table.m_titleHidden = true;
  if (id == TableShape::kPlainTable) {
    table.m_shadowShown = false;
    table.m_rowLineStyle = table.m_columnLineStyle = 0;
  } else {
    table.m_bandColor1 = kSky;
    table.m_bandColor2 = kSea;
    table.m_doubleFrame = false;
    table.m_rowLineStyle = table.m_columnLineStyle = 5;
  }
  Set(table.m_columnHeadingFillColor, row.columnHeadingFill);
  Set(table.m_rowHeadingFillColor, row.rowHeadingFill);
  Set(table.m_rowHeadingsShown, row.rowHeadings);
  Set(table.m_columnHeadingsHidden, row.columnHeadingsHidden);
  Set(table.m_fillHeadingRow, row.fillHeadingRow);
  Set(table.m_fillHeadingColumn, row.fillHeadingColumn);
  Set(table.m_innerRowLines, row.rowLines);
  Set(table.m_innerColumnLines, row.columnLines);
  Set(table.m_headingFrame, row.headingFrame);
  Set(table.m_banding, row.banding);
  Set(table.m_lineUnderHeadingRow, row.headingLines);
  Set(table.m_lineAfterHeadingColumn, row.headingLines);
  Set(table.m_outerBorder, row.outerBorder);
  Set(table.m_borderColor, row.borderColor);
  Set(table.m_backgroundColor, row.backgroundColor);
  Set(table.m_gradientBackground, row.gradientBackground);
  Set(table.m_backgroundStyle, row.backgroundStyle);
  Set(table.m_arrowMode, row.arrowMode);
  if (id == 709 || id >= 751) table.m_gradientFillRows = false;
  const bool keepsModes = id == TableShape::kGridVariant || (id >= 713 && id <= 731);
  if (!keepsModes) table.m_columnWidthMode = table.m_rowHeightMode = SizeMode::Identical;
}

template <class Rows>
auto RowFor(const Rows& rows, TableShapeId id) {
  const auto row = std::ranges::find_if(rows, [&](const auto& r) { return r.first <= id && id <= r.last; });
  return row == std::end(rows) ? nullptr : &*row;
}

// --- Sizes ---

struct SizeRow {
  TableShapeId first;
  TableShapeId last;
  int width;
  int height;
};
// The first that fits counts.
constexpr SizeRow kSizes[] = {
    {171, 256, 34, 34},   {113, 113, 210, 120}, {122, 126, 210, 120}, {158, 159, 210, 120},
    {163, 163, 210, 120}, {160, 161, 120, 210}, {701, 712, 200, 200}, {721, 724, 200, 200},
    {713, 720, 300, 160}, {729, 731, 300, 160}, {725, 728, 100, 100}, {751, 752, 150, 80},
    {755, 756, 150, 80},  {753, 754, 120, 150}, {757, 759, 120, 150}, {766, 767, 100, 40},
};
constexpr TableShapeId kSquares[] = {38,  47,  48,  50,  51,  55,  57,  70,  71,  79,  91,  98,
                                     99,  100, 101, 103, 104, 105, 268, 270, 279, 280, 284, 285,
                                     286, 287, 305, 306, 307, 308, 362, 363, 365, 366, 367, 368,
                                     370, 373, 374, 375, 378, 379, 380, 382, 383, 384, 768};

}  // namespace

void CTableObject::ApplyStylePreset(TableShapeId id) {
  m_shapeId = id;
  if (TableTraitsOf(id).IsStyledGrid()) {
    ApplyStyle(*this, kStyles[id - 1]);
    if (id == TableShape::kNumberPuzzle) SetCounts(9, 9);
    if (id == TableShape::kMenu) SetCounts(RowCount(), 2);
  } else if (const BoxRange* box = RowFor(kBoxes, id)) {
    ApplyBox(*this, *box);
    SetCounts(id == TableShape::kThreeRowBox ? 3 : 1, 1);
  } else if (const DesignRow* design = RowFor(kDesigns, id)) {
    ApplyDesign(*this, *design);
    if (design->rows != kKeep) SetCounts(design->rows, design->columns);
  }
}

void CTableObject::SetDefaultSize() {
  constexpr int kSquareSide = 40;
  SizeRow size{0, 0, 100, 55};
  if (const SizeRow* row = RowFor(kSizes, m_shapeId))
    size = *row;
  else if (std::ranges::count(kSquares, m_shapeId) > 0)
    size.width = size.height = kSquareSide;
  m_rect.right = m_rect.left + size.width;
  m_rect.bottom = m_rect.top + size.height;
  FitColumnWidths();
  FitRowHeights();
  if (Traits().design.heights == DesignHeights::Kept)
    m_rows.front().size = static_cast<float>(m_rect.Height()) / 2;
}
