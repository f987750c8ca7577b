/*
 * Supplies furniture, and a car, for floor plans as a span over one constant table. The outlines
 * come from AddHomeFurniturePath, and PlanSize turns the real sizes in centimetres into page units
 * at 1 : 50.
 */
#include <array>

#include "objects/shape/galleries/FloorPlan.h"
#include "objects/shape/outlines/FloorPlanOutlines.h"

namespace {

// A row may name a separate outline function for the area to fill. Only the corner wardrobe does
// so, with AddCornerClosetArea; the others pass null.
constexpr ShapeRow Item(int kind, const char* name, int width, int height, OutlineFunction area = nullptr) {
  ShapePaint paint = PlanPaint();
  paint.filledArea = area;
  return {kind, name, {.shapeFlag = 0}, AddHomeFurniturePath, {}, paint, PlanSize(width, height)};
}

// The array's length is fixed: a row too many does not compile, but one too few would leave an
// empty row at the end, so change the number along with the rows.
constexpr std::array<ShapeRow, 29> kRows{{
    Item(50, "Dining table for eight", 260, 170),
    Item(51, "Oval table for six", 240, 170),
    Item(52, "Square table for four", 150, 150),
    Item(53, "Round table for four", 160, 160),
    Item(54, "Three-seat sofa", 220, 90),
    Item(55, "Two-seat sofa", 160, 90),
    Item(56, "Corner sofa", 260, 260),
    Item(57, "Armchair", 85, 85),
    Item(58, "Tub chair", 75, 75),
    Item(59, "Chair with arms", 60, 60),
    Item(60, "Chair", 50, 50),
    Item(61, "Lounger", 190, 90),
    Item(62, "Double bed", 160, 205),
    Item(63, "Single bed", 95, 205),
    Item(64, "Grand piano", 190, 150),
    Item(65, "Upright piano", 65, 150),
    Item(66, "Cupboard", 100, 60),
    Item(67, "Desk with chair", 110, 130),
    Item(68, "Computer desk", 140, 80),
    Item(69, "Wardrobe", 200, 60),
    Item(70, "Corner wardrobe", 180, 180, AddCornerClosetArea),
    Item(71, "Writing desk", 70, 140),
    Item(72, "Table", 160, 90),
    Item(73, "Round table", 120, 120),
    Item(74, "Bedside cabinet", 45, 45),
    Item(75, "Sideboard", 50, 160),
    Item(76, "Table tennis", 275, 155),
    Item(77, "Pool table", 140, 255),
    Item(78, "Car", 180, 430),
}};

}  // namespace

std::span<const ShapeRow> HomeFurniture() { return kRows; }
