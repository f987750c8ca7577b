#include "objects/table/designs/TileLayout.h"

#include <numeric>

Spans EvenSpans(float from, float to, int count, float gap) {
  const auto number = static_cast<float>(count);
  const float free = std::min(gap, (to - from) / number / 4);
  const float size = (to - from - free * (number - 1)) / number;
  Spans spans;
  for (int i = 0; i < count; ++i) spans.push_back({from + static_cast<float>(i) * (size + free), size});
  return spans;
}

float GapOf(const Spans& spans, float usual) {
  return spans.size() < 2 ? usual : spans[1].start - spans[0].start - spans[0].size;
}

HeadedSpan HeadedSpans(std::vector<float> sizes, float length, float gap) {
  if (sizes.size() == 1) sizes.push_back(sizes.front());
  // Half of the frame at most, however the sizes were stored.
  const float first = std::min(sizes.front(), length / 2);
  const float inset = std::min(5.f, first / 5);
  HeadedSpan spans{{0, first - (gap > 0 ? 2 * inset : inset)}, {}};
  const float start = first + 2 * inset;
  const auto count = static_cast<float>(sizes.size() - 1);
  const float all = std::accumulate(sizes.begin() + 1, sizes.end(), 0.f);
  const float free = std::min(gap, (length - start) / count / 4);
  const float room = length - start - free * (count - 1);
  float at = start;
  for (size_t i = 1; i < sizes.size(); ++i) {
    const float size = room * (all > 0 ? sizes[i] / all : 1 / count);
    spans.others.push_back({at, size});
    at += size + free;
  }
  return spans;
}

int TileRows(const CTableObject& table) { return std::max(table.RowCount() - 1, 1); }
int TileColumns(const CTableObject& table) { return std::max(table.ColumnCount() - 1, 1); }

TablePart TurnedTileCell(const CTableObject& table, int column, int row) {
  const TablePart turned{TablePart::Kind::Cell, column - table.HeadingRows(), row - table.HeadingColumns()};
  // A table with more rows than columns, or the other way round, runs out of those. The cell at the tile's
  // own place is then free.
  return table.HasPart(turned) ? turned : GridCell(table, row, column);
}

DesignItem CellTile(const CTableObject& table, TablePart cell, int column, int row, const RectF& box) {
  // A table of a single row or column has no place for headings: its cells are the tiles.
  cell.row = std::min(cell.row, table.RowCount() - 1);
  cell.column = std::min(cell.column, table.ColumnCount() - 1);
  DesignItem tile{RectangleShape(box), ItemColor(table, cell)};
  tile.field = FieldOn(cell, box, tile.color);
  tile.field->place = Point{column, row};
  return tile;
}

TablePart SecondHeading(const CTableObject& table, TablePart::Kind kind) {
  if (kind == TablePart::Kind::ColumnHeading) return {kind, 0, std::min(1, table.ColumnCount() - 1)};
  return {kind, std::min(1, table.RowCount() - 1), 0};
}

RectF Whole(const RectF& box) { return ToFloat(Truncate(box)); }

RectF Upwards(const RectF& box) {
  const PointF centre = box.Centre();
  return {centre.x - box.height / 2, centre.y - box.width / 2, box.height, box.width};
}
