#include "objects/shape/ShapeTable.h"

namespace {

struct FamilyRow {
  ShapeFamily family;
  std::span<const ShapeRow> (*rows)();
};

constexpr FamilyRow kFamilies[] = {
    {ShapeFamily::Basic, BasicShapes},
    {ShapeFamily::BlockArrows, BlockArrows},
    {ShapeFamily::Stars, Stars},
    {ShapeFamily::Banners, Banners},
    {ShapeFamily::Shields, Shields},
    {ShapeFamily::Swirls, Swirls},
    {ShapeFamily::Plants, Plants},
    {ShapeFamily::Leaves, Leaves},
    {ShapeFamily::Conifer, Conifer},
    {ShapeFamily::Buildings, Buildings},
    {ShapeFamily::CommonSymbols, CommonSymbols},
    {ShapeFamily::Solids, Solids},
    {ShapeFamily::Walls, Walls},
    {ShapeFamily::HomeFurniture, HomeFurniture},
    {ShapeFamily::Fixtures, Fixtures},
    {ShapeFamily::OfficeFurniture, OfficeFurniture},
    {ShapeFamily::Electrical, ElectricalSymbols},
    {ShapeFamily::Stairs, StairsAndLifts},
    {ShapeFamily::GardenPlants, GardenPlants},
};

}  // namespace

std::span<const ShapeRow> ShapeRows(ShapeFamily family) {
  for (const FamilyRow& row : kFamilies)
    if (row.family == family) return row.rows();
  return {};
}

const ShapeRow* FindShapeRow(ShapeFamily family, int subKind) {
  const std::span<const ShapeRow> rows = ShapeRows(family);
  if (rows.empty() || subKind < rows.front().subKind || subKind > rows.back().subKind) return nullptr;
  return &rows[subKind - rows.front().subKind];
}
