#include "objects/table/MergedCells.h"
#include "objects/table/TableObject.h"
#include "objects/table/designs/TableDesigns.h"
#include "objects/table/outlines/TableOutlines.h"

namespace {

using Kind = TablePart::Kind;

template <class Bands>
std::vector<int> EdgesOf(const Bands& bands, int length) {
  std::vector<int> edges;
  edges.reserve(bands.size() + 1);
  float sum = 0;
  for (const TableBand& band : bands) {
    edges.push_back(std::min(Truncate(sum + 0.01f), length));
    sum += band.size;
  }
  edges.push_back(length);
  return edges;
}

// As even as whole units allow. `heading` is what the first one takes of the length, 0 when it is like the
// others.
std::vector<int> EvenEdges(int count, int length, double heading) {
  std::vector<int> edges{0};
  const bool hasHeading = heading > 0 && count > 1;
  const int start = hasHeading ? Truncate(length * heading) : 0, parts = hasHeading ? count - 1 : count;
  if (hasHeading) edges.push_back(start);
  for (int i = 1; i <= parts; ++i) edges.push_back(start + (length - start) * i / parts);
  return edges;
}

// The place between the edges, or the nearest.
int IndexAt(const std::vector<int>& edges, double position) {
  const auto after = std::upper_bound(edges.begin(), edges.end(), position);
  return std::clamp(static_cast<int>(after - edges.begin()) - 1, 0, static_cast<int>(edges.size()) - 2);
}

// The inner edge nearest to the position; none beyond the reach. A thin row keeps most of its height for its
// cells.
std::optional<int> InnerEdgeNear(const std::vector<int>& edges, double position, double reach, double share) {
  const auto at = static_cast<size_t>(IndexAt(edges, position));
  reach = std::min(reach, (edges[at + 1] - edges[at]) * share);
  std::optional<int> nearest;
  for (int i = 1; i + 1 < static_cast<int>(edges.size()); ++i) {
    const double distance = std::abs(position - edges[static_cast<size_t>(i)]);
    if (distance > reach) continue;
    reach = distance;
    nearest = i - 1;
  }
  return nearest;
}

// Without regard to the merged and split cells of plain tables, which are parts of their own.
std::optional<TablePart> PlainPartIn(const CTableObject& table, int gridRow, int gridColumn) {
  if (const MergedCell* merged = table.MergedInStyle(gridRow, gridColumn))
    std::tie(gridRow, gridColumn) = std::pair(merged->firstRow, merged->firstColumn);
  const int row = gridRow - table.HeadingRows(), column = gridColumn - table.HeadingColumns();
  // The corner has no text.
  if (row < 0 && column < 0) return {};
  if (row < 0) return TablePart{Kind::ColumnHeading, 0, column};
  return column < 0 ? TablePart{Kind::RowHeading, row, 0} : TablePart{Kind::Cell, row, column};
}

}  // namespace

Rect TableGrid::Cells(const GridRange& range) const {
  const auto has = [](const std::vector<int>& edges, int first, int last) {
    return first >= 0 && first <= last && last < static_cast<int>(edges.size()) - 1;
  };
  if (!has(rowEdges, range.firstRow, range.lastRow) || !has(columnEdges, range.firstColumn, range.lastColumn))
    return {};
  return Rect{columnEdges[static_cast<size_t>(range.firstColumn)],
              rowEdges[static_cast<size_t>(range.firstRow)],
              columnEdges[static_cast<size_t>(range.lastColumn) + 1],
              rowEdges[static_cast<size_t>(range.lastRow) + 1]}
      .MovedBy(0, top);
}

Rect TableGrid::Part(const SplitCell& part) const {
  Rect cell = Cell(part.row, part.column);
  const auto at = [](int from, int to, double share) { return from + Truncate((to - from) * share + 0.01); };
  const Rect whole = cell;
  if (part.isStacked) {
    cell.top = at(whole.top, whole.bottom, part.start);
    cell.bottom = at(whole.top, whole.bottom, part.end);
  } else {
    cell.left = at(whole.left, whole.right, part.start);
    cell.right = at(whole.left, whole.right, part.end);
  }
  return cell;
}

TableGrid CTableObject::Grid() const {
  TableGrid grid;
  grid.top = HasTitle() ? std::min(m_titleHeight, m_rect.Height()) : 0;
  grid.width = m_rect.Width();
  grid.height = m_rect.Height() - grid.top;
  if (Traits().hasEvenCells) {
    constexpr double kHeadingShare = 0.2;
    const double heading = m_shapeId == TableShape::kHeadedGrid ? kHeadingShare : 0;
    grid.columnEdges = EvenEdges(ColumnCount(), grid.width, heading);
    grid.rowEdges = EvenEdges(RowCount(), grid.height, heading);
  } else {
    grid.columnEdges = EdgesOf(m_columns, grid.width);
    grid.rowEdges = EdgesOf(m_rows, grid.height);
  }
  return grid;
}

Rect CTableObject::LabelFrame(int row) const {
  constexpr int kBand = 16, kUprightBand = 25;
  const int width = m_rect.Width(), height = m_rect.Height();
  if (m_shapeId == TableShape::kThreeRowBox) {
    const Rect rows[] = {
        {0, 0, width, kBand}, {0, kBand, width, height - kBand}, {0, height - kBand, width, height}};
    return row < 3 ? rows[row] : Rect{};
  }
  if (row != 0) return {};
  if (Traits().isUpright) {
    const int left = (kUprightBand - height) / 2, top = (height - kUprightBand) / 2;
    return {left, top, left + height, top + kUprightBand};
  }
  const OutlineRow* outline = FindTableOutline(m_shapeId);
  const RectF frame{0, 0, static_cast<float>(width), static_cast<float>(height)};
  if (!outline) return Truncate(frame);
  const Rect label = Truncate(LabelBoxOf(*outline, frame));
  return *outline->signs ? ClearOf(Truncate(NotatedBox(outline->signs, frame)), label) : label;
}

// A text that would run over the signs goes up from those at the bottom, and down from those in the corner,
// or beside them where it is too high for that.
Rect CTableObject::ClearOf(const Rect& signs, const Rect& label) const {
  const TablePart part{Kind::Cell};
  const TextSize size = MeasureText(FontOf(part), TextOf(part), static_cast<float>(label.Width()));
  const PointF centre = ToFloat(label).Centre();
  const Rect text =
      Covering({centre.x - size.width / 2, centre.y - size.height / 2, size.width, size.height});
  if (!text.Intersects(signs)) return label;
  if (signs.top > label.top + label.Height() / 2) return label.MovedBy(0, signs.top - text.bottom);
  const int down = signs.bottom - text.top;
  if (text.bottom + down <= label.bottom) return label.MovedBy(0, down);
  return {signs.right, label.top, label.right, label.bottom};
}

Rect CTableObject::FrameOf(const TablePart& part) const {
  if (!HasPart(part)) return {};
  if (Traits().IsBox())
    return part.column == 0 ? LabelFrame(part.row).MovedBy(m_rect.left, m_rect.top) : Rect{};
  if (Traits().IsDesign()) {
    const std::optional<DesignField> field = FindDesignField(*this, part);
    return field ? Truncate(TurnedBox(*field)).MovedBy(m_rect.left, m_rect.top) : Rect{};
  }
  const Rect frame = FrameIn(Grid(), part);
  return frame.IsEmpty() ? Rect{} : frame.MovedBy(m_rect.left, m_rect.top);
}

Rect CTableObject::FrameIn(const TableGrid& grid, const TablePart& part) const {
  if (part.kind == Kind::Title) return {0, 0, grid.width, grid.top};
  if (part.kind == Kind::SplitCell) return grid.Part(m_splitCells[static_cast<size_t>(part.row)]);
  Rect frame = grid.Cells(CellsOf(part));
  const TableBand* band = BandOf(part);
  if (band && band->IsGrouped() && part.kind == Kind::ColumnHeading) frame.top += frame.Height() / 2;
  if (band && band->IsGrouped() && part.kind == Kind::RowHeading) frame.left += frame.Width() / 2;
  return frame;
}

Rect CTableObject::FrameOfCells(const GridRange& range) const {
  return Grid().Cells(range).MovedBy(m_rect.left, m_rect.top);
}

Rect CTableObject::GetRowOrColumnRect(bool isRow, int index) const {
  const int lastRow = RowCount() - 1, lastColumn = ColumnCount() - 1;
  if (isRow) return FrameOfCells({index + HeadingRows(), index + HeadingRows(), 0, lastColumn});
  return FrameOfCells({0, lastRow, index + HeadingColumns(), index + HeadingColumns()});
}

std::pair<int, int> CTableObject::NearestCell(PointF point) const {
  const TableGrid grid = Grid();
  return {IndexAt(grid.rowEdges, point.y - static_cast<float>(m_rect.top + grid.top)),
          IndexAt(grid.columnEdges, point.x - static_cast<float>(m_rect.left))};
}

std::optional<PlacedPart> CTableObject::HitTestCell(PointF point) const {
  // Some items reach beyond the frame.
  if (Traits().IsDesign()) {
    const std::vector<DesignField> fields = DesignFields(*this);
    const DesignField* field = FieldAt(
        fields, {point.x - static_cast<float>(m_rect.left), point.y - static_cast<float>(m_rect.top)});
    if (!field) return {};
    return PlacedPart{field->part, Truncate(TurnedBox(*field)).MovedBy(m_rect.left, m_rect.top)};
  }
  if (!ToFloat(m_rect).Contains(point)) return {};
  const Point at = Truncate(point);
  if (Traits().IsBox()) {
    int row = RowCount() - 1;
    while (row > 0 && FrameOf({Kind::Cell, row, 0}).top > at.y) --row;
    return PlacedPart{{Kind::Cell, row, 0}, FrameOf({Kind::Cell, row, 0})};
  }
  const auto placed = [&](const TablePart& part) -> std::optional<PlacedPart> {
    const Rect frame = FrameOf(part);
    return frame.Contains(at) ? std::optional(PlacedPart{part, frame}) : std::nullopt;
  };
  if (auto title = placed({Kind::Title})) return title;
  for (int i = 0; i < static_cast<int>(m_splitCells.size()); ++i)
    if (auto part = placed({Kind::SplitCell, i})) return part;
  for (int i = 0; i < static_cast<int>(m_mergedCells.size()); ++i)
    if (auto part = placed({Kind::MergedCell, i})) return part;
  const auto [gridRow, gridColumn] = NearestCell(point);
  const std::optional<TablePart> part = PlainPartIn(*this, gridRow, gridColumn);
  return part ? placed(*part) : std::nullopt;
}

std::optional<TablePart> CTableObject::PartInCell(int gridRow, int gridColumn) const {
  if (Traits().IsPlainGrid()) {
    for (int i = 0; i < static_cast<int>(m_splitCells.size()); ++i) {
      const SplitCell& part = m_splitCells[static_cast<size_t>(i)];
      if (part.row == gridRow && part.column == gridColumn) return TablePart{Kind::SplitCell, i};
    }
    const GridRange cell{gridRow, gridRow, gridColumn, gridColumn};
    for (int i = 0; i < static_cast<int>(m_mergedCells.size()); ++i)
      if (CoveredBy(m_mergedCells[static_cast<size_t>(i)]).Overlaps(cell))
        return TablePart{Kind::MergedCell, i};
  }
  return PlainPartIn(*this, gridRow, gridColumn);
}

std::vector<TablePart> CTableObject::PartsIn(const GridRange& range) const {
  std::vector<TablePart> parts;
  for (int row = range.firstRow; row <= std::min(range.lastRow, RowCount() - 1); ++row)
    for (int column = range.firstColumn; column <= std::min(range.lastColumn, ColumnCount() - 1); ++column) {
      const std::optional<TablePart> part = PartInCell(row, column);
      if (!part) continue;
      const GridRange cells = CellsOf(*part);
      if (row != std::max(cells.firstRow, range.firstRow) ||
          column != std::max(cells.firstColumn, range.firstColumn))
        continue;
      parts.push_back(*part);
      for (int i = part->row + 1; part->kind == Kind::SplitCell && i < std::ssize(m_splitCells); ++i)
        if (CellsOf({Kind::SplitCell, i}) == cells) parts.push_back({Kind::SplitCell, i});
    }
  return parts;
}

const MergedCell* CTableObject::MergedInStyle(int gridRow, int gridColumn) const {
  if (!m_styleKeepsMerged || !Traits().hasTotals) return nullptr;
  const auto crosses = [](int first, int last, int headings) { return first < headings && last >= headings; };
  for (const MergedCell& merged : m_mergedCells) {
    const GridRange cells = CoveredBy(merged);
    // Damaged documents may have some that reach out of the table.
    if (!cells.Overlaps({gridRow, gridRow, gridColumn, gridColumn}) || !IsWithin(cells, AllCells())) continue;
    return crosses(cells.firstRow, cells.lastRow, HeadingRows()) ||
                   crosses(cells.firstColumn, cells.lastColumn, HeadingColumns())
               ? nullptr
               : &merged;
  }
  return nullptr;
}

bool CTableObject::ShowsMerged(const MergedCell& merged) const {
  return !Grid().Cells(CoveredBy(merged)).IsEmpty() &&
         (Traits().IsPlainGrid() || MergedInStyle(merged.firstRow, merged.firstColumn) == &merged);
}

GridRange CTableObject::CellsOf(const TablePart& part) const {
  const int row = part.row + HeadingRows(), column = part.column + HeadingColumns();
  const auto cellsFrom = [this](int gridRow, int gridColumn) {
    const MergedCell* merged = MergedInStyle(gridRow, gridColumn);
    return merged ? CoveredBy(*merged) : GridRange{gridRow, gridRow, gridColumn, gridColumn};
  };
  switch (part.kind) {
    case Kind::Cell:
      return cellsFrom(row, column);
    case Kind::ColumnHeading:
      return cellsFrom(0, column);
    case Kind::RowHeading:
      return cellsFrom(row, 0);
    case Kind::Title:
      return {-1, -1, 0, ColumnCount() - 1};
    case Kind::MergedCell:
      return CoveredBy(m_mergedCells[static_cast<size_t>(part.row)]);
    case Kind::SplitCell: {
      const SplitCell& split = m_splitCells[static_cast<size_t>(part.row)];
      return {split.row, split.row, split.column, split.column};
    }
  }
  return {};
}

std::optional<TableBorder> CTableObject::HitTestBorder(PointF point, float reach, double share) const {
  if (!HasOwnSizes()) return {};
  const TableGrid grid = Grid();
  const double x = point.x - static_cast<float>(m_rect.left),
               y = point.y - static_cast<float>(m_rect.top + grid.top);
  if (x < 0 || y < 0 || x >= grid.width || y >= grid.height) return {};
  const int atRow = IndexAt(grid.rowEdges, y), atColumn = IndexAt(grid.columnEdges, x);
  // Merged cells have none within them.
  const auto column = InnerEdgeNear(grid.columnEdges, x, reach, share);
  if (column && PartInCell(atRow, *column) != PartInCell(atRow, *column + 1))
    return TableBorder{false, *column};
  const auto row = InnerEdgeNear(grid.rowEdges, y, reach, share);
  if (row && PartInCell(*row, atColumn) != PartInCell(*row + 1, atColumn)) return TableBorder{true, *row};
  return {};
}
