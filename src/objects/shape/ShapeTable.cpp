#include "objects/shape/ShapeTable.h"

#include <algorithm>
#include <vector>

namespace {

const std::vector<ShapeRow>& AllRows() {
  static const std::vector<ShapeRow> rows{
      {ShapeFamily::Basic,
       1,
       "Rectangle",
       {.sweepAngle = 360},
       [](VectorPath& path, const CDrawObject&, const RectF& box) { path.AddRectangle(box); }},
  };
  return rows;
}

}  // namespace

const ShapeRow* FindShapeRow(ShapeFamily family, int subKind) {
  for (const ShapeRow& row : ShapeRows(family))
    if (row.subKind == subKind) return &row;
  return nullptr;
}

std::span<const ShapeRow> ShapeRows(ShapeFamily family) {
  const std::vector<ShapeRow>& rows = AllRows();
  const auto of = [](const ShapeRow& row) { return row.family; };
  return {std::ranges::lower_bound(rows, family, {}, of), std::ranges::upper_bound(rows, family, {}, of)};
}
