#include <array>

#include "objects/shape/galleries/FloorPlan.h"
#include "objects/shape/outlines/FloorPlanOutlines.h"

namespace {

constexpr ShapeRow Item(int kind, const char* name, int width, int height) {
  return {kind, name, {.shapeFlag = 0}, AddOfficePath, {}, PlanPaint(), PlanSize(width, height)};
}

constexpr std::array<ShapeRow, 36> kRows{{
    Item(121, "Conference table", 400, 210),
    Item(122, "Rectangular table", 180, 90),
    Item(123, "Narrow table", 180, 45),
    Item(124, "Conference table, rounded", 400, 210),
    Item(125, "Table, rounded ends", 200, 100),
    Item(126, "Square table", 90, 90),
    Item(127, "Conference table, boat-shaped", 400, 210),
    Item(128, "Boat-shaped table", 240, 110),
    Item(129, "Desk with rim", 80, 160),
    Item(130, "Round table for eight", 160, 160),
    Item(131, "Round table", 120, 120),
    Item(132, "Tall cabinet", 60, 100),
    Item(133, "Corner table", 80, 80),
    Item(134, "Curved corner desk", 160, 160),
    Item(135, "Corner desk, rounded", 180, 180),
    Item(136, "Corner desk", 180, 180),
    Item(137, "Filing cabinet", 60, 45),
    Item(138, "Double filing cabinet", 60, 90),
    Item(139, "One-seat sofa", 85, 95),
    Item(140, "Two-seat sofa", 85, 160),
    Item(141, "Three-seat sofa", 85, 220),
    Item(142, "Office chair", 60, 60),
    Item(143, "Office chair with arms", 65, 65),
    Item(144, "Lounge chair", 80, 80),
    Item(145, "Club chair", 75, 75),
    Item(146, "Club chair, thin arms", 75, 75),
    Item(147, "Round table for four", 110, 110),
    Item(148, "Tub chair", 75, 75),
    Item(149, "Club chair, one arm", 75, 75),
    Item(150, "Club chair, thick arms", 75, 75),
    Item(151, "Soft square table", 100, 100),
    Item(152, "Free-form table", 160, 110),
    Item(153, "Computer", 60, 60),
    Item(154, "Printer", 90, 90),
    Item(155, "Scanner", 60, 60),
    Item(156, "Copier", 140, 70),
}};

}  // namespace

std::span<const ShapeRow> OfficeFurniture() { return kRows; }
