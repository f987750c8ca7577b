/*
 * Builds a compile-time table of gallery rows and hands it out as a read-only view. All rows share
 * one outline function, AddStairPath, so they differ only in kind number, name and size. The table
 * has static storage, so the returned span stays valid for the whole run.
 */
#include <array>

#include "objects/shape/galleries/FloorPlan.h"
#include "objects/shape/outlines/FloorPlanOutlines.h"

namespace {

// constexpr lets the whole table be built at compile time. Arguments are the kind, the name, then
// width before height.
constexpr ShapeRow Item(int kind, const char* name, int width, int height) {
  return {kind, name, {.shapeFlag = 0}, AddStairPath, {}, PlanPaint(), PlanSize(width, height)};
}

// Kinds run without a gap from 196 to 224, which makes 29 rows. A row too many fails to compile,
// while a row too few leaves a blank one at the end.
constexpr std::array<ShapeRow, 29> kRows{{
    Item(196, "L-shaped stair", 220, 260),
    Item(197, "Double flight", 270, 220),
    Item(198, "Stair with two rails", 270, 100),
    Item(199, "Stair with one rail", 270, 100),
    Item(200, "Spiral stair", 180, 180),
    Item(201, "Half-round stair", 300, 300),
    Item(202, "Curved stair", 200, 280),
    Item(203, "Winder", 100, 100),
    Item(204, "Half-round landing", 200, 200),
    Item(205, "Escalator", 400, 110),
    Item(206, "Platform", 200, 100),
    Item(207, "Partition", 200, 20),
    Item(208, "Corner partition", 160, 160),
    Item(209, "U-shaped partition", 160, 160),
    Item(210, "Curved partition", 160, 160),
    Item(211, "Long column", 90, 45),
    Item(212, "Round column", 45, 45),
    Item(213, "WC", 70, 45),
    Item(214, "Two WCs", 80, 120),
    Item(215, "Two wash basins", 65, 140),
    Item(216, "Two WC cubicles", 150, 190),
    Item(217, "Round wash basin", 55, 55),
    Item(218, "WC, long bowl", 70, 45),
    Item(219, "WC cubicle", 150, 95),
    Item(220, "Block", 100, 100),
    Item(221, "L-shaped block", 100, 100),
    Item(222, "Lift", 170, 170),
    Item(223, "Lift, door at the side", 170, 170),
    Item(224, "", 100, 60),
}};

}  // namespace

std::span<const ShapeRow> StairsAndLifts() { return kRows; }
