/*
 * Supplies the floor plan symbols for bathrooms, kitchens and laundry as a span over one constant
 * table. The rows take their outline from AddFixturePath and their sizes from real measurements.
 * Two paints depart from the usual thin line: one dashes the outline, the other adds a dashed door
 * above it.
 */
#include <array>

#include "objects/shape/galleries/FloorPlan.h"
#include "objects/shape/outlines/FloorPlanOutlines.h"

namespace {

std::vector<ShapePiece> WashingDoor(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath door;
  AddWashingDoor(door, shape, box);
  // PlanPen returns a pen by value, so the dashes stay with the door and the machine keeps its
  // ThinLine outline.
  Pen pen = PlanPen(shape);
  pen.dashes = Dashes::kDash;
  return {{door, {}, pen}};
}

// Sizes are real centimetres, which PlanSize converts at 1 : 50. A bath of 175 is 3.5 centimetres
// long on the page.
constexpr ShapeRow Item(int kind, const char* name, int width, int height, ShapePaint paint = PlanPaint()) {
  return {kind, name, {.shapeFlag = 0}, AddFixturePath, {}, paint, PlanSize(width, height)};
}

// The third argument replaces the pens of the outline itself, where WashingDoor only adds a piece.
constexpr ShapePaint kDashed = PlanPaint(nullptr, nullptr, DashedLine);

constexpr std::array<ShapeRow, 33> kRows{{
    Item(81, "Sink", 60, 60),
    Item(82, "Double sink", 60, 90),
    Item(83, "Sink with side bowl", 60, 90),
    Item(84, "Shower", 90, 90),
    Item(85, "Corner shower", 90, 90),
    Item(86, "Long shower", 90, 180),
    Item(87, "Bath", 175, 80),
    Item(88, "Oval bath", 175, 80),
    Item(89, "Free-standing bath", 175, 80),
    Item(90, "Corner bath", 145, 145),
    Item(91, "Toilet", 70, 45),
    Item(92, "Toilet, open seat", 70, 55),
    Item(93, "Bidet", 65, 50),
    Item(94, "Toilet, long bowl", 70, 45),
    Item(95, "Utility sink", 60, 75),
    Item(96, "Wash basin, flat back", 55, 65),
    Item(97, "Wash basin", 55, 60),
    Item(98, "Round wash basin", 55, 55),
    Item(99, "Wash basin in counter", 60, 80),
    Item(100, "Double wash basin", 60, 130),
    Item(101, "Counter on three sides", 200, 200),
    Item(102, "Counter", 60, 120),
    Item(103, "Divided counter", 60, 120),
    Item(104, "Counter with unit", 80, 120),
    Item(105, "Cooktop", 60, 70),
    Item(106, "Cooktop, two burners", 55, 60),
    Item(107, "Cooker", 60, 110),
    Item(108, "Refrigerator", 75, 65),
    Item(109, "Freezer", 75, 65),
    Item(110, "Appliance space with front", 65, 60, kDashed),
    Item(111, "Appliance space", 60, 60, kDashed),
    Item(112, "Washing machine", 65, 60, PlanPaint(nullptr, WashingDoor)),
    Item(113, "Appliance", 60, 60),
}};

}  // namespace

std::span<const ShapeRow> Fixtures() { return kRows; }
