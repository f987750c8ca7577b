#include "objects/shape/ShapeTable.h"

namespace {

struct FamilyRow {
  ShapeFamily family;
  std::span<const ShapeRow> (*rows)();
};

constexpr FamilyRow kFamilies[] = {
    {ShapeFamily::Basic, BasicShapes}, {ShapeFamily::BlockArrows, BlockArrows}, {ShapeFamily::Stars, Stars},
    {ShapeFamily::Banners, Banners},   {ShapeFamily::Shields, Shields},
};

}  // namespace

std::span<const ShapeRow> ShapeRows(ShapeFamily family) {
  for (const FamilyRow& row : kFamilies)
    if (row.family == family) return row.rows();
  return {};
}

const ShapeRow* FindShapeRow(ShapeFamily family, int subKind) {
  // Numbers run from 1 without a gap.
  const std::span<const ShapeRow> rows = ShapeRows(family);
  return subKind >= 1 && subKind <= static_cast<int>(rows.size()) ? &rows[subKind - 1] : nullptr;
}
