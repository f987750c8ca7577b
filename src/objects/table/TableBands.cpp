#include <numeric>

#include "objects/table/designs/TableDesigns.h"
#include "platform/Settings.h"

namespace {

constexpr float kLowestRow = 5;

template <class Bands>
float TotalSize(const Bands& bands) {
  return std::accumulate(bands.begin(), bands.end(), 0.f,
                         [](float sum, const TableBand& band) { return sum + band.size; });
}

// Scales all sizes alike; the last takes what rounding leaves.
template <class Bands>
void FitSizes(Bands& bands, float length) {
  const float sum = TotalSize(bands);
  constexpr float kRounding = 1;
  // Whoever makes a table higher or lower wants its rows so.
  const bool isKept = std::abs(sum - length) <= kRounding;
  const bool hasSizes = sum > 0 && std::isfinite(sum);
  float total = 0;
  for (TableBand& band : bands) {
    const bool isLast = &band == &bands.back();
    band.size = isLast     ? length - total
                : hasSizes ? band.size * length / sum
                           : length / static_cast<float>(bands.size());
    total += band.size;
    if (!isKept) band.grown = 0;
  }
}

// Sizes belong to the grid and headings to the data, which stand apart by the heading row or column.
template <class Bands>
std::vector<BandSize> TakeSizes(const Bands& bands) {
  return std::vector<BandSize>(bands.begin(), bands.end());
}
template <class Bands>
void GiveSizes(Bands& bands, const std::vector<BandSize>& sizes) {
  for (size_t i = 0; i < bands.size(); ++i) static_cast<BandSize&>(bands[i]) = sizes[i];
}

template <class Band>
void InsertBand(std::vector<Band>& bands, int index, int gridIndex, Band band) {
  std::vector<BandSize> sizes = TakeSizes(bands);
  // Designs have items where tables have headings, and grow at the end.
  gridIndex = std::min(gridIndex, static_cast<int>(sizes.size()));
  // As high as the row above it is without long texts.
  const BandSize& above = sizes[static_cast<size_t>(std::max(gridIndex - 1, 0))];
  sizes.insert(sizes.begin() + gridIndex, {above.size - above.grown});
  const bool isInGroup =
      index < static_cast<int>(bands.size()) && bands[static_cast<size_t>(index)].group > HeadingGroup::First;
  if (isInGroup) {
    band.group = HeadingGroup::Inside;
    band.groupCaption = bands[static_cast<size_t>(index)].groupCaption;
  }
  bands.insert(bands.begin() + index, std::move(band));
  GiveSizes(bands, sizes);
}

// A group keeps its first and its last; one that is left alone ends.
template <class Band>
void MendGroups(std::vector<Band>& bands, size_t deleted) {
  const HeadingGroup group = bands[deleted].group;
  if (group == HeadingGroup::First && deleted + 1 < bands.size()) {
    HeadingGroup& next = bands[deleted + 1].group;
    if (next == HeadingGroup::Last)
      next = HeadingGroup::None;
    else if (next == HeadingGroup::Inside)
      next = HeadingGroup::First;
  }
  if (group == HeadingGroup::Last && deleted > 0) {
    HeadingGroup& previous = bands[deleted - 1].group;
    if (previous == HeadingGroup::First)
      previous = HeadingGroup::None;
    else if (previous == HeadingGroup::Inside)
      previous = HeadingGroup::Last;
  }
}

template <class Band>
void DeleteBand(std::vector<Band>& bands, int index, int gridIndex) {
  std::vector<BandSize> sizes = TakeSizes(bands);
  sizes.erase(sizes.begin() + gridIndex);
  MendGroups(bands, static_cast<size_t>(index));
  bands.erase(bands.begin() + index);
  GiveSizes(bands, sizes);
}

QString Numbered(QChar letter, int number) { return letter + QString::number(number); }

// What rows and columns differ in. Inserting and deleting are written once for both.
struct ColumnAxis;
struct RowAxis {
  using Across = ColumnAxis;
  static constexpr QChar kLetter = u'R';
  static constexpr int kMost = CTableObject::kMostRows;
  static constexpr int MergedCell::*kFirst = &MergedCell::firstRow;
  static constexpr int MergedCell::*kLast = &MergedCell::lastRow;
  static constexpr int SplitCell::*kPlace = &SplitCell::row;

  static std::vector<TableRow>& Bands(CTableObject& table) { return table.m_rows; }
  static int Headings(const CTableObject& table) { return table.HeadingRows(); }
  static int Totals(const CTableObject& table) { return table.TotalRows(); }
  static void InsertCells(CTableObject& table, int index) {
    table.Cells().insert(index, QList<TableCell>(table.ColumnCount()));
  }
  static void RemoveCells(CTableObject& table, int index) { table.Cells().removeAt(index); }
  static int CountAcross(const CTableObject& table) { return table.ColumnCount(); }
  template <class Table>
  static auto& CellAt(Table& table, int index, int across) {
    return table.Cell(index, across);
  }
  static TableRow BandAfter(const TableRow&) { return {}; }
};

struct ColumnAxis {
  using Across = RowAxis;
  static constexpr QChar kLetter = u'C';
  static constexpr int kMost = CTableObject::kMostColumns;
  static constexpr int MergedCell::*kFirst = &MergedCell::firstColumn;
  static constexpr int MergedCell::*kLast = &MergedCell::lastColumn;
  static constexpr int SplitCell::*kPlace = &SplitCell::column;

  static std::vector<TableColumn>& Bands(CTableObject& table) { return table.m_columns; }
  static int Headings(const CTableObject& table) { return table.HeadingColumns(); }
  static int Totals(const CTableObject& table) { return table.TotalColumns(); }
  static void InsertCells(CTableObject& table, int index) {
    for (QList<TableCell>& row : table.Cells()) row.insert(index, TableCell());
  }
  static void RemoveCells(CTableObject& table, int index) {
    for (QList<TableCell>& row : table.Cells()) row.removeAt(index);
  }
  static int CountAcross(const CTableObject& table) { return table.RowCount(); }
  template <class Table>
  static auto& CellAt(Table& table, int index, int across) {
    return table.Cell(across, index);
  }
  static TableColumn BandAfter(const TableColumn& previous) {
    TableColumn column;
    column.alignment = previous.alignment;
    return column;
  }
};

// Merged and split cells stay with the cells that they cover.
template <class Axis>
void ShiftAfterInsert(CTableObject& table, int index) {
  for (MergedCell& merged : table.m_mergedCells) {
    if (merged.*Axis::kFirst >= index) ++(merged.*Axis::kFirst);
    if (merged.*Axis::kLast >= index) ++(merged.*Axis::kLast);
  }
  for (SplitCell& part : table.m_splitCells)
    if (part.*Axis::kPlace >= index) ++(part.*Axis::kPlace);
}

template <class Axis>
void ShiftAfterDelete(CTableObject& table, int index) {
  std::erase_if(table.m_mergedCells, [&](const MergedCell& merged) {
    return merged.*Axis::kFirst == index && merged.*Axis::kLast == index;
  });
  std::erase_if(table.m_splitCells, [&](const SplitCell& part) { return part.*Axis::kPlace == index; });
  for (MergedCell& merged : table.m_mergedCells) {
    if (merged.*Axis::kFirst > index) --(merged.*Axis::kFirst);
    if (merged.*Axis::kLast >= index) --(merged.*Axis::kLast);
  }
  for (SplitCell& part : table.m_splitCells)
    if (part.*Axis::kPlace > index) --(part.*Axis::kPlace);
}

// A new row or column is written like its neighbour, but for one at the table's start, which may be a
// heading. Fills go on where the row or column that it crosses has the same one from end to end.
template <class Axis>
void ContinueLooks(CTableObject& table, int inserted) {
  constexpr int kFewest = 3;  // with the new one: a single cell says nothing of the others
  const int count = static_cast<int>(Axis::Bands(table).size());
  const bool comesAfter = inserted > 1 || (inserted == 1 && count < kFewest);
  const int neighbour = comesAfter ? inserted - 1 : inserted + 1;
  if (neighbour >= count) return;
  for (int across = 0; across < Axis::CountAcross(table); ++across) {
    TableCell look = Axis::CellAt(std::as_const(table), neighbour, across);
    bool isFilled = look.isFilled && count >= kFewest;
    for (int i = 0; i < count && isFilled; ++i) {
      const TableCell& cell = Axis::CellAt(std::as_const(table), i, across);
      isFilled = i == inserted || (cell.isFilled && cell.backgroundColor == look.backgroundColor);
    }
    // Without the fill nobody might see its letters.
    if (look.isFilled && !isFilled) {
      look.isFilled = false;
      look.backgroundColor = TableCell().backgroundColor;
      look.textColor = TableCell().textColor;
    }
    look.text.clear();
    look.hasSymbol = look.hasOwnTotal = false;
    Axis::CellAt(table, inserted, across) = std::move(look);
  }
}

template <class Axis>
void Insert(CTableObject& table, int index) {
  auto& bands = Axis::Bands(table);
  const int count = static_cast<int>(bands.size()), headings = Axis::Headings(table);
  if (count >= Axis::kMost) return;
  const auto& previous = bands[static_cast<size_t>(std::max(index - 1, 0))];
  auto band = Axis::BandAfter(previous);
  // Others have names, or none.
  if (IsNumberOnly(previous.heading, Axis::kLetter, count))
    band.heading = Numbered(Axis::kLetter, count - headings - Axis::Totals(table) + 1);
  Axis::InsertCells(table, index);
  InsertBand(bands, index, index + headings, std::move(band));
  if (table.Traits().IsGrid()) ContinueLooks<Axis>(table, index);
  ShiftAfterInsert<Axis>(table, index + headings);
}

// In a style the words of a merged cell stand in its first one: when that goes, the next one takes them over.
template <class Axis>
void HandOnMergedWords(CTableObject& table, int index) {
  using Across = typename Axis::Across;
  const int gridIndex = index + Axis::Headings(table);
  for (const MergedCell& merged : table.m_mergedCells) {
    if (merged.*Axis::kFirst != gridIndex || merged.*Axis::kLast == gridIndex ||
        table.MergedInStyle(merged.firstRow, merged.firstColumn) != &merged)
      continue;
    const int across = merged.*Across::kFirst - Across::Headings(table);
    auto& bands = Axis::Bands(table);
    const auto place = static_cast<size_t>(index);
    if (across < 0)
      bands[place + 1].heading = bands[place].heading;
    else
      Axis::CellAt(table, index + 1, across) = Axis::CellAt(std::as_const(table), index, across);
  }
}

template <class Axis>
void Remove(CTableObject& table, int index) {
  auto& bands = Axis::Bands(table);
  const int gridIndex = index + Axis::Headings(table);
  HandOnMergedWords<Axis>(table, index);
  Axis::RemoveCells(table, index);
  DeleteBand(bands, index, std::min(gridIndex, static_cast<int>(bands.size()) - 1));
  ShiftAfterDelete<Axis>(table, gridIndex);
}

// The last one that shows stays. Designs have items where tables have headings.
template <class Axis>
bool CanDelete(CTableObject& table) {
  const int hidden = table.Traits().IsDesign() ? 0 : Axis::Headings(table);
  return static_cast<int>(Axis::Bands(table).size()) - hidden > 1;
}

}  // namespace

bool IsNumberOnly(const QString& heading, QChar letter, int count) {
  bool isNumber = false;
  const int number = heading.startsWith(letter) ? heading.mid(1).toInt(&isNumber) : 0;
  return isNumber && number >= 1 && number <= count;
}

// --- Beginning ---

void CTableObject::InitCells(int rowCount, int columnCount) {
  InitDesignCells(rowCount, columnCount);
  for (size_t i = 0; i < m_rows.size(); ++i) m_rows[i].heading = Numbered(u'R', static_cast<int>(i) + 1);
  for (size_t i = 0; i < m_columns.size(); ++i)
    m_columns[i].heading = Numbered(u'C', static_cast<int>(i) + 1);
  TableCell cell;
  cell.alignment = 0;
  m_cells.fill(QList<TableCell>(ColumnCount(), cell));
}

void CTableObject::InitDesignCells(int rowCount, int columnCount) {
  m_rows.assign(static_cast<size_t>(std::clamp(rowCount, 1, kMostRows)), {});
  m_columns.assign(static_cast<size_t>(std::clamp(columnCount, 1, kMostColumns)), {});
  m_cells = TableCells(RowCount(), QList<TableCell>(ColumnCount()));
  m_mergedCells.clear();
  m_splitCells.clear();
  if (Traits().hasItemColors) {
    const SeriesColors& colors = CurrentSettings().businessColors;
    const int count = std::min(RowCount() * ColumnCount(), static_cast<int>(colors.size()));
    for (int i = 0; i < count; ++i)
      Cell(i / ColumnCount(), i % ColumnCount()).backgroundColor = colors[static_cast<size_t>(i)];
  }
  DistributeColumns();
  DistributeRows();
  if (Traits().design.heights == DesignHeights::Kept) m_rows.front().size /= 2;
}

void CTableObject::SetCounts(int rowCount, int columnCount) {
  if (rowCount == RowCount() && columnCount == ColumnCount()) return;
  while (RowCount() < rowCount) InsertRow(DataRows());
  while (ColumnCount() < columnCount) InsertColumn(DataColumns());
  while (RowCount() > std::max(rowCount, 1)) RemoveRow(RowCount() - 1);
  while (ColumnCount() > std::max(columnCount, 1)) RemoveColumn(ColumnCount() - 1);
  DistributeColumns();
  DistributeRows();
}

// --- Sizes ---

void CTableObject::FitColumnWidths() {
  FitSizes(m_columns, static_cast<float>(m_rect.Width()));
  StoreItemSizes();
}

void CTableObject::FitRowHeights() {
  FitSizes(m_rows, static_cast<float>(std::max(m_rect.Height() - (HasTitle() ? m_titleHeight : 0), 1)));
  StoreItemSizes();
}

void CTableObject::StoreItemSizes() {
  const DesignFamily* family = FindDesignFamily(m_shapeId);
  if (family && family->storeSizes) family->storeSizes(*this);
}

void CTableObject::DistributeColumns() {
  for (TableColumn& column : m_columns) static_cast<BandSize&>(column) = {1};
  FitColumnWidths();
}

void CTableObject::DistributeRows() {
  for (TableRow& row : m_rows) static_cast<BandSize&>(row) = {1};
  FitRowHeights();
}

void CTableObject::ScaleContent(const QTransform& scale) {
  FitColumnWidths();
  const DesignHeights heights = Traits().design.heights;
  if (heights == DesignHeights::Fitted || !(m_rows.front().size > 0)) FitRowHeights();
  if (heights == DesignHeights::Scaled)
    for (TableRow& row : m_rows) row.size *= static_cast<float>(scale.m22());
  // Branches that gave way to others at the edge of the page are as high now as somebody wants them.
  if (heights != DesignHeights::Fitted && scale.m22() != 1) m_rows.front().grown = 0;
  // Narrower columns and lower rows may have too little room for their texts.
  if (scale.m11() != 1 || scale.m22() < 1) FitRowsToTexts();
}

void CTableObject::DragBorder(const TableBorder& border, int distance) {
  const auto index = static_cast<size_t>(border.index);
  if (border.isRow) {
    float& height = m_rows[index].size;
    const int moved = std::max(distance, Truncate(std::min(kLowestRow - height, 0.f)));
    height += static_cast<float>(moved);
    m_rows[index].grown = 0;
    m_rect.bottom += moved;
    m_rowHeightMode = SizeMode::Specified;
    FitRows(border.index, border.index);
    return;
  }
  float &width = m_columns[index].size, &next = m_columns[index + 1].size;
  const float moved =
      std::max(static_cast<float>(distance), std::min(NarrowestWidth(border.index) - width, 0.f));
  const float taken = std::min(moved, std::floor(std::max(next - NarrowestWidth(border.index + 1), 0.f)));
  width += moved;
  next -= taken;
  m_columns[index].grown = m_columns[index + 1].grown = 0;
  m_rect.right += Truncate(moved - taken);
  m_columnWidthMode = SizeMode::Specified;
  FitRowsToTexts();
}

// --- Rows and columns ---

void CTableObject::InsertRow(int index) { Insert<RowAxis>(*this, index); }
void CTableObject::InsertColumn(int index) { Insert<ColumnAxis>(*this, index); }

void CTableObject::GrowByRow(int index) {
  const int count = RowCount();
  InsertRow(index);
  if (RowCount() == count) return;
  m_rect.bottom += std::max(Truncate(m_rows[static_cast<size_t>(index + HeadingRows())].size), 1);
  FitRowHeights();
}

void CTableObject::GrowByColumn(int index) {
  const int count = ColumnCount();
  InsertColumn(index);
  if (ColumnCount() == count) return;
  m_rect.right += std::max(Truncate(m_columns[static_cast<size_t>(index + HeadingColumns())].size), 1);
  FitColumnWidths();
}

void CTableObject::DeleteRow(int index) {
  if (CanDelete<RowAxis>(*this)) RemoveRow(index);
}
void CTableObject::DeleteColumn(int index) {
  if (CanDelete<ColumnAxis>(*this)) RemoveColumn(index);
}

void CTableObject::RemoveRow(int index) { Remove<RowAxis>(*this, index); }
void CTableObject::RemoveColumn(int index) { Remove<ColumnAxis>(*this, index); }
