#include <array>

#include "objects/shape/galleries/PlantParts.h"
#include "objects/shape/galleries/plans/FloorPlan.h"

namespace {

constexpr Argb kLeafGreen = 0xFF00DC00, kDarkGreen = 0xFF005000;

void AddLobes(VectorPath& path, const Plant& plant) {
  std::vector<PointF> points;
  for (int i = 0; i < 5; ++i) {
    const float turn = 72.f * static_cast<float>(i);
    for (const auto& [distance, angle] : {PointF{0.5f, -92}, PointF{0.5f, -88}, PointF{0.175f, -54}})
      points.push_back(plant.At(distance, angle + turn));
  }
  path.AddClosedCurve(points);
}

// --- Twigs of the round shrubs ---

constexpr float kDot = 2;

void AddDot(VectorPath& path, const Plant& plant, PointF at) {
  const float size = kDot * plant.growth;
  path.AddEllipse({at.x - size / 2, at.y - size / 2, size, size});
}

// A line between two polar places, out and back.
void AddTwig(VectorPath& path, const Plant& plant, PointF from, PointF to) {
  AddStroke(path, plant.At(from.x, from.y), plant.At(to.x, to.y));
}

void AddSevenSpokes(VectorPath& path, const Plant& plant) {
  for (int i = 0; i < 7; ++i) {
    const float spoke = -90 + 360.f * static_cast<float>(i) / 7;
    AddTwig(path, plant, {0, 0}, {1, spoke});
    AddDot(path, plant, plant.At(1, spoke));
    for (const float side : {-1.f, 1.f}) {
      for (const auto& [from, to, spread] :
           {std::array{0.75f, 0.9f, 16.f}, std::array{0.45f, 0.55f, 12.f}, std::array{0.45f, 0.25f, 12.f}}) {
        AddTwig(path, plant, {from, spoke}, {to, spoke + side * spread});
        AddDot(path, plant, plant.At(to, spoke + side * spread));
      }
    }
  }
}

void AddNineSpokes(VectorPath& path, const Plant& plant) {
  for (int i = 0; i < 9; ++i) {
    const float spoke = -90 + 40.f * static_cast<float>(i);
    AddTwig(path, plant, {0, 0}, {1, spoke});
    for (const float side : {-1.f, 1.f}) {
      AddTwig(path, plant, {0.75f, spoke}, {0.95f, spoke + side * 12});
      AddTwig(path, plant, {0.6f, spoke}, {0.75f, spoke + side * 30});
      AddTwig(path, plant, {0, 0}, {0.55f, spoke + side * 30});
      AddDot(path, plant, plant.At(0.55f, spoke + side * 30));
    }
  }
}

void AddTwoSwirls(VectorPath& path, const Plant& plant) {
  Plant shifted = plant;
  for (const float shift : {-3.f, 6.f}) {
    shifted.centre.x += shift * plant.growth;
    AddSwirlShrub(path, shifted);
  }
}

// --- The gallery ---

std::vector<Pen> GreenLine(const CDrawObject& shape) { return {Pen(kDarkGreen, shape.m_growth)}; }
std::vector<Pen> NoLine(const CDrawObject&) { return {}; }

std::vector<ShapePiece> GreenLeaves(const CDrawObject& shape, const RectF& box, const FillShades&) {
  VectorPath leaves;
  shape.AddShapePath(leaves, box);
  return {{leaves, SolidBrush{kLeafGreen}}};
}

std::vector<ShapePiece> LeavesOverPot(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  std::vector<ShapePiece> pieces = Pot(shape, box, fill);
  ShapePiece leaves = GreenLeaves(shape, box, fill).front();
  leaves.path.SetRule(FillRule::Winding);
  pieces.push_back(std::move(leaves));
  return pieces;
}

template <PlantItem add>
std::vector<ShapePiece> Twigs(const CDrawObject& shape, const RectF& box, const FillShades&) {
  VectorPath twigs;
  add(twigs, Plant(box, shape.m_growth));
  return {{twigs, {}, Pen(kDarkGreen, shape.m_growth)}};
}

template <PlantItem add>
constexpr ShapeRow Item(int kind, const char* name, int size,
                        ShapePaint paint = PlanPaint(nullptr, nullptr, GreenLine)) {
  return {kind, name, {.shapeFlag = 0}, AddPlant<add>, {}, paint, PlanSize(size, size)};
}

// Twigs and leaves stick out of the circle.
template <PlantItem twigs>
constexpr ShapeRow Shrub(int kind, const char* name, int size) {
  ShapePaint paint = PlanPaint(nullptr, Twigs<twigs>, NoLine);
  paint.reachShare = 0.1f;
  return {kind, name, {.shapeFlag = 0}, AddWholeEllipse, {}, paint, PlanSize(size, size)};
}

constexpr ShapePaint kGreen = PlanPaint(GreenLeaves, nullptr, GreenLine),
                     kPotted = PlanPaint(LeavesOverPot, nullptr, GreenLine);

// As large as the box is wide, whatever its height.
void AddWideSunflower(VectorPath& path, const CDrawObject&, const RectF& box) {
  Plant plant(box);
  plant.radius = box.width / 2;
  AddSunflower(path, plant);
}

constexpr std::array<ShapeRow, 20> kRows{{
    Item<AddDoubleFlower>(230, "Flower", 100, kGreen),
    {231, "Sunflower", {.shapeFlag = 0}, AddWideSunflower, {}, kGreen, PlanSize(100, 100)},
    Item<AddLeafStar>(232, "Leaf star", 100, kGreen),
    Item<AddFivePetals>(233, "Five petals", 100, kGreen),
    Item<AddOpenFloweringPlant>(234, "Flowering plant", 120, kPotted),
    Item<AddAgave>(235, "Agave", 120, kPotted),
    Item<AddSwirlShrub>(236, "Swirl shrub", 160, kPotted),
    Item<AddFern>(237, "Fern", 160, kPotted),
    Item<AddPalm>(238, "Palm", 250),
    Item<AddFullFern>(239, "Full fern", 160),
    Item<AddBushyFern>(240, "Bushy fern", 200),
    Item<AddVine>(241, "Vine", 200),
    Item<AddRosette>(242, "Rosette", 120),
    Item<AddDenseShrub>(243, "Dense shrub", 200),
    Item<AddSucculent>(244, "Succulent", 120),
    Shrub<AddShrubSprigs>(245, "Hedge ball", 200),
    Shrub<AddSevenSpokes>(246, "Shrub, seven branches", 250),
    Shrub<AddNineSpokes>(247, "Shrub, nine branches", 250),
    Shrub<AddTwoSwirls>(248, "Leafy shrub", 200),
    Item<AddLobes>(249, "", 100),
}};

}  // namespace

std::span<const ShapeRow> GardenPlants() { return kRows; }
