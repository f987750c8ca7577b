#include "objects/shape/ShapeTable.h"

#include <map>

namespace {

using Rows = std::span<const ShapeRow>;

// The files that hold a family's items; the order of items is that of their numbers.
std::map<ShapeFamily, std::vector<ShapeRow>> JoinFamilies() {
  const std::pair<ShapeFamily, std::vector<Rows (*)()>> families[] = {
      {ShapeFamily::Basic, {BasicShapes}},
      {ShapeFamily::BlockArrows, {BlockArrows, BentArrows}},
      {ShapeFamily::Stars, {Stars, RaysAndSnow}},
      {ShapeFamily::Banners, {Banners, Scrolls, TailedBanners}},
      {ShapeFamily::Shields, {Shields}},
      {ShapeFamily::Swirls, {Swirls}},
      {ShapeFamily::Plants, {Plants, StemFlowers}},
      {ShapeFamily::Leaves, {Leaves}},
      {ShapeFamily::Conifer, {Conifer}},
      {ShapeFamily::Buildings, {Buildings, DarkTowers, CurvedBlocks}},
      {ShapeFamily::CommonSymbols, {HouseholdSymbols, LeisureSymbols, EverydaySymbols}},
      {ShapeFamily::Solids, {Solids, RoundSolids, RegularSolids}},
      {ShapeFamily::Walls, {Walls, WallOpenings}},
      {ShapeFamily::HomeFurniture, {HomeFurniture}},
      {ShapeFamily::Fixtures, {Fixtures}},
      {ShapeFamily::OfficeFurniture, {OfficeFurniture}},
      {ShapeFamily::Electrical, {ElectricalSymbols}},
      {ShapeFamily::Stairs, {StairsAndLifts}},
      {ShapeFamily::GardenPlants, {GardenPlants}},
  };
  std::map<ShapeFamily, std::vector<ShapeRow>> joined;
  for (const auto& [family, files] : families) {
    std::vector<ShapeRow>& rows = joined[family];
    for (const auto& file : files) rows.insert(rows.end(), file().begin(), file().end());
    std::ranges::sort(rows, {}, &ShapeRow::subKind);
  }
  return joined;
}

}  // namespace

std::span<const ShapeRow> ShapeRows(ShapeFamily family) {
  static const std::map<ShapeFamily, std::vector<ShapeRow>> families = JoinFamilies();
  const auto found = families.find(family);
  return found == families.end() ? Rows() : found->second;
}

const ShapeRow* FindShapeRow(ShapeFamily family, int subKind) {
  const std::span<const ShapeRow> rows = ShapeRows(family);
  if (rows.empty() || subKind < rows.front().subKind || subKind > rows.back().subKind) return nullptr;
  return &rows[subKind - rows.front().subKind];
}

const ShapeRow* FindShapeRow(const CDiagramObject& object) {
  if (object.m_objectKind != ObjectKind::Shape) return nullptr;
  const auto& shape = static_cast<const CDrawObject&>(object);
  return FindShapeRow(shape.m_family, shape.m_subKind);
}
