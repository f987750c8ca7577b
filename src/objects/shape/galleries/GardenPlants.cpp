/*
 * Supplies garden plants seen on a plan, with outlines from AddGardenPath and square sizes in real
 * centimetres. The paints sort them into plain plants, green ones, plants with a round pot or
 * flower, and shrubs with twigs. Detail functions return the coloured pieces in painting order,
 * and LeavesOverPot builds on GreenLeaves.
 */
#include <array>

#include "objects/shape/galleries/FloorPlan.h"
#include "objects/shape/outlines/FloorPlanOutlines.h"

namespace {

constexpr Argb kLeafGreen = 0xFF00DC00, kDarkGreen = 0xFF005000, kOlive = 0xFFB9B900, kWhite = 0xFFFFFFFF,
               kBlack = 0xFF000000;

// The shape is ignored, so these plants keep a dark green line whatever line colour the object
// has.
std::vector<Pen> GreenLine(const CDrawObject&) { return {Pen(kDarkGreen, 1)}; }
// An empty list means no pen for the outline; a shrub's lines are then those of its twigs.
std::vector<Pen> NoLine(const CDrawObject&) { return {}; }

std::vector<ShapePiece> GreenLeaves(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath leaves;
  // The leaves are the shape's own path filled once more, so they match the outline drawn above
  // them.
  shape.AddShapePath(leaves, box);
  return {{leaves, SolidBrush{kLeafGreen}}};
}

// Leaves over a round flower or pot, whose edge is 3 units wide.
std::vector<ShapePiece> LeavesOverPot(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  const PointF centre = box.Centre();
  // Half of the half side: in a box of 120 by 100 the radius is 25 and the pot 50 across.
  const float radius = HalfSmallerSide(box) / 2;
  const RectF pot{centre.x - radius, centre.y - radius, 2 * radius, 2 * radius};
  std::vector<ShapePiece> pieces;
  // The white disc goes first and the olive one, 3 units smaller all round, covers its middle,
  // which leaves the white edge.
  for (const auto& [inset, color] : {std::pair{0.f, kWhite}, std::pair{3.f, kOlive}}) {
    VectorPath disc;
    disc.AddEllipse(pot.Inflated(-inset, -inset));
    pieces.push_back({disc, SolidBrush{color}, Pen(kBlack, 1)});
  }
  ShapePiece leaves = GreenLeaves(shape, box, brush).front();
  // Leaves that overlap and run the same way round stay solid under this rule, where even-odd
  // would leave holes.
  leaves.path.SetRule(FillRule::Winding);
  pieces.push_back(std::move(leaves));
  return pieces;
}

std::vector<ShapePiece> Twigs(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath twigs;
  AddShrubTwigs(twigs, shape, box);
  return {{twigs, {}, Pen(kDarkGreen, 1)}};
}

constexpr ShapeRow Item(int kind, const char* name, int size,
                        ShapePaint paint = PlanPaint(nullptr, nullptr, GreenLine)) {
  return {kind, name, {.shapeFlag = 0}, AddGardenPath, {}, paint, PlanSize(size, size)};
}

// Twigs and leaves stick out of the circle.
constexpr ShapePaint ShrubPaint() {
  ShapePaint paint = PlanPaint(nullptr, Twigs, NoLine);
  paint.reachShare = 0.1f;
  return paint;
}

constexpr ShapePaint kGreen = PlanPaint(GreenLeaves, nullptr, GreenLine),
                     kPotted = PlanPaint(LeavesOverPot, nullptr, GreenLine), kShrub = ShrubPaint();

constexpr std::array<ShapeRow, 20> kRows{{
    Item(230, "Flower", 100, kGreen),
    Item(231, "Sunflower", 100, kGreen),
    Item(232, "Leaf star", 100, kGreen),
    Item(233, "Five petals", 100, kGreen),
    Item(234, "Flowering plant", 120, kPotted),
    Item(235, "Agave", 120, kPotted),
    Item(236, "Swirl shrub", 160, kPotted),
    Item(237, "Fern", 160, kPotted),
    Item(238, "Palm", 250),
    Item(239, "Full fern", 160),
    Item(240, "Bushy fern", 200),
    Item(241, "Vine", 200),
    Item(242, "Rosette", 120),
    Item(243, "Dense shrub", 200),
    Item(244, "Succulent", 120),
    Item(245, "Hedge ball", 200, kShrub),
    Item(246, "Shrub, seven branches", 250, kShrub),
    Item(247, "Shrub, nine branches", 250, kShrub),
    Item(248, "Leafy shrub", 200, kShrub),
    Item(249, "", 100),
}};

}  // namespace

std::span<const ShapeRow> GardenPlants() { return kRows; }
