/*
 * Supplies the table of electrical symbols for floor plans as a span over one constant array. The
 * rows share the path function AddElectricalPath and differ in number, name, size and paint. Where
 * a symbol needs more than its thin lines, its paint names one of three functions that return a
 * further piece: solid black areas, lines with arrowheads, or the earth sign.
 */
#include <array>

#include "objects/shape/galleries/FloorPlan.h"
#include "objects/shape/outlines/FloorPlanOutlines.h"

namespace {

std::vector<ShapePiece> Black(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath black;
  AddElectricalBlack(black, shape, box);
  return {{black, SolidBrush{0xFF000000}}};
}

// The arrowheads come from the pen's end cap, not from the path, and the empty brush leaves the
// lines unfilled.
std::vector<ShapePiece> Arrows(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath arrows;
  AddElectricalArrows(arrows, shape, box);
  Pen pen = PlanPen(shape);
  pen.endCap = LineCap::Arrow;
  pen.endArrow = {4, 4};
  return {{arrows, {}, pen}};
}

std::vector<ShapePiece> Earth(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath sign;
  AddEarthSign(sign, shape, box);
  return {{sign, {}, PlanPen(shape)}};
}

// Symbols are as large as it takes to read them, not as the devices are.
constexpr ShapeRow Item(int kind, const char* name, int width, int height, ShapePaint paint = PlanPaint()) {
  // Width and height go in as page units, without PlanSize, so a 24 here is not 24 centimetres as
  // it would be for furniture.
  return {kind, name, {.shapeFlag = 0}, AddElectricalPath, {}, paint, {width, height}};
}

// The position of the argument decides the layer: Black is passed as the detail below, Arrows as
// the detail above.
constexpr ShapePaint kBlack = PlanPaint(Black), kArrows = PlanPaint(nullptr, Arrows);

constexpr std::array<ShapeRow, 31> kRows{{
    Item(161, "Light outlet", 20, 20),
    Item(162, "Lamp", 24, 24),
    Item(163, "Wall light", 24, 24),
    Item(164, "Light bar", 30, 48),
    Item(165, "Spotlight", 30, 24),
    Item(166, "Floodlight", 40, 24, kArrows),
    Item(167, "Bright lamp", 24, 24),
    Item(168, "Fluorescent tube", 48, 16),
    Item(169, "Fitting", 40, 24, kBlack),
    Item(170, "Slim fitting", 40, 24, kBlack),
    Item(171, "Dimmer", 24, 24, kArrows),
    Item(172, "Floor outlet", 24, 24, kBlack),
    Item(173, "Boxed outlet", 40, 24, kBlack),
    Item(174, "Switch", 24, 24),
    Item(175, "Two-way switch", 24, 24),
    Item(176, "Phone outlet", 24, 24, kBlack),
    Item(177, "Double phone outlet", 36, 24, kBlack),
    Item(178, "Television", 24, 16),
    Item(179, "Telephone", 32, 16),
    Item(180, "Horn", 30, 24),
    Item(181, "Thermostat", 24, 24),
    Item(182, "Fan", 24, 24),
    Item(183, "Chequered panel", 32, 24, kBlack),
    Item(184, "Ceiling outlet", 24, 24),
    Item(185, "Socket", 24, 24),
    Item(186, "Panel", 32, 24),
    Item(187, "Earth", 24, 24, PlanPaint(nullptr, Earth)),
    Item(188, "Smoke detector", 24, 24),
    Item(189, "Hatched panel", 32, 24),
    Item(190, "Junction box", 24, 24),
    Item(191, "Voltage box", 24, 24),
}};

}  // namespace

std::span<const ShapeRow> ElectricalSymbols() { return kRows; }
