#include <numeric>

#include "objects/table/designs/DesignTable.h"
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
  sizes.insert(sizes.begin() + gridIndex, {sizes[static_cast<size_t>(std::max(gridIndex - 1, 0))].size});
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

// Merged and split cells stay with the cells that they cover.
struct Span {
  int MergedCell::*first;
  int MergedCell::*last;
  int SplitCell::*place;
};
constexpr Span kRowSpan{&MergedCell::firstRow, &MergedCell::lastRow, &SplitCell::row};
constexpr Span kColumnSpan{&MergedCell::firstColumn, &MergedCell::lastColumn, &SplitCell::column};

void ShiftAfterInsert(CTableObject& table, const Span& span, int index) {
  for (MergedCell& merged : table.m_mergedCells) {
    if (merged.*span.first >= index) ++(merged.*span.first);
    if (merged.*span.last >= index) ++(merged.*span.last);
  }
  for (SplitCell& part : table.m_splitCells)
    if (part.*span.place >= index) ++(part.*span.place);
}

void ShiftAfterDelete(CTableObject& table, const Span& span, int index) {
  std::erase_if(table.m_mergedCells, [&](const MergedCell& merged) {
    return merged.*span.first == index && merged.*span.last == index;
  });
  std::erase_if(table.m_splitCells, [&](const SplitCell& part) { return part.*span.place == index; });
  for (MergedCell& merged : table.m_mergedCells) {
    if (merged.*span.first > index) --(merged.*span.first);
    if (merged.*span.last >= index) --(merged.*span.last);
  }
  for (SplitCell& part : table.m_splitCells)
    if (part.*span.place > index) --(part.*span.place);
}

QString Numbered(QChar letter, int number) { return letter + QString::number(number); }

}  // namespace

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
  if (HasItemColors(m_shapeId)) {
    const SeriesColors& colors = CurrentSettings().businessColors;
    const int count = std::min(RowCount() * ColumnCount(), static_cast<int>(colors.size()));
    for (int i = 0; i < count; ++i)
      Cell(i / ColumnCount(), i % ColumnCount()).backgroundColor = colors[static_cast<size_t>(i)];
  }
  DistributeColumns();
  DistributeRows();
  if (RulesOf(m_shapeId).heights == DesignHeights::Kept) m_rows.front().size /= 2;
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

void CTableObject::ScaleContent(double scaleX, double scaleY) {
  FitColumnWidths();
  const DesignHeights heights = RulesOf(m_shapeId).heights;
  if (heights == DesignHeights::Fitted || !(m_rows.front().size > 0)) FitRowHeights();
  if (heights == DesignHeights::Scaled)
    for (TableRow& row : m_rows) row.size *= static_cast<float>(scaleY);
  if (scaleX != 1) FitRowsToTexts();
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
      std::clamp(static_cast<float>(distance), std::min(NarrowestWidth(border.index) - width, 0.f),
                 std::max(next - NarrowestWidth(border.index + 1), 0.f));
  width += moved;
  next -= moved;
  m_columnWidthMode = SizeMode::Specified;
  FitRowsToTexts();
}

// --- Rows and columns ---

void CTableObject::InsertRow(int index) {
  if (RowCount() >= kMostRows) return;
  TableRow row;
  row.heading = Numbered(u'R', DataRows() + 1);
  InsertBand(m_rows, index, index + HeadingRows(), std::move(row));
  m_cells.insert(index, QList<TableCell>(ColumnCount()));
  ShiftAfterInsert(*this, kRowSpan, index + HeadingRows());
}

void CTableObject::InsertColumn(int index) {
  if (ColumnCount() >= kMostColumns) return;
  for (QList<TableCell>& row : m_cells) row.insert(index, TableCell());
  TableColumn column;
  column.heading = Numbered(u'C', DataColumns() + 1);
  column.alignment = m_columns[static_cast<size_t>(std::max(index - 1, 0))].alignment;
  InsertBand(m_columns, index, index + HeadingColumns(), std::move(column));
  ShiftAfterInsert(*this, kColumnSpan, index + HeadingColumns());
}

void CTableObject::DeleteRow(int index) {
  if ((IsTableDesign(m_shapeId) ? RowCount() : DataRows()) > 1) RemoveRow(index);
}

void CTableObject::DeleteColumn(int index) {
  if ((IsTableDesign(m_shapeId) ? ColumnCount() : DataColumns()) > 1) RemoveColumn(index);
}

void CTableObject::RemoveRow(int index) {
  m_cells.removeAt(index);
  DeleteBand(m_rows, index, std::min(index + HeadingRows(), RowCount() - 1));
  ShiftAfterDelete(*this, kRowSpan, index + HeadingRows());
}

void CTableObject::RemoveColumn(int index) {
  for (QList<TableCell>& row : m_cells) row.removeAt(index);
  DeleteBand(m_columns, index, std::min(index + HeadingColumns(), ColumnCount() - 1));
  ShiftAfterDelete(*this, kColumnSpan, index + HeadingColumns());
}
