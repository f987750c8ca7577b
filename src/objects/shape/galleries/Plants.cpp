#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/galleries/PlantParts.h"

namespace {

// --- Rosettes: the angular step gives the number of petals, p their width and q where they are widest ---

// Petals with a slender base.
void AddSlenderPetals(VectorPath& path, const Plant& plant, int count, float widest, float spread) {
  for (int i = 0; i < count; ++i) {
    const float axis = 360.f * static_cast<float>(i) / static_cast<float>(count);
    const PointF tip = plant.At(1, axis);
    path.AddClosedCurve(std::array{plant.centre, plant.At(0.3f * widest, axis - 5),
                                   plant.At(widest, axis - spread), plant.At(0.85f, axis - 5), tip, tip,
                                   plant.At(0.85f, axis + 5), plant.At(widest, axis + spread),
                                   plant.At(0.3f * widest, axis + 5)});
  }
}

struct Petals {
  Petals(const CDrawObject& shape)
      : step(shape.m_sweepAngle), count(StepsAround(shape)), p(shape.m_adjust1), q(shape.m_adjust2) {}
  float Step() const { return 360 / static_cast<float>(count); }

  int step;
  int count;
  float p;
  float q;
};

void AddPointed(VectorPath& path, const Plant& plant, const Petals& petals) {
  AddPetals(path, plant, petals.count, 0, 0, petals.q, 1, 1.2f * petals.p * petals.Step());
}

void AddSlender(VectorPath& path, const Plant& plant, const Petals& petals) {
  AddSlenderPetals(path, plant, petals.count, petals.q, 1.2f * petals.p * petals.Step());
}

void AddCrowned(VectorPath& path, const Plant& plant, const Petals& petals) {
  const float spread = petals.p * petals.Step() / 2;
  AddPetals(path, plant, petals.count, 0, petals.q, petals.p, 1, spread);
  AddPetals(path, plant, petals.count, petals.Step() / 2, petals.q, 0.5f, 0.6f, spread);
}

// Counts in whole steps, so that the last petals may lie closer together.
void AddDouble(VectorPath& path, const Plant& plant, const Petals& petals) {
  const float spread = petals.p * static_cast<float>(petals.step);
  for (int i = 0; i < petals.count; ++i)
    AddPetals(path, plant, 1, static_cast<float>(i * petals.step), 0, petals.q, 1, 1.2f * spread);
  for (int i = 0; i < 2 * petals.count; ++i)
    AddPetals(path, plant, 1, static_cast<float>(i * (petals.step / 2)), 0, 0.3f, 0.5f, 0.3f * spread);
}

void AddStarFlower(VectorPath& path, const Plant& plant, const Petals& petals) {
  AddSlenderPetals(path, plant, petals.count, petals.q, petals.p * petals.Step() / 2);
}

using RosetteItem = void (*)(VectorPath& path, const Plant& plant, const Petals& petals);

template <RosetteItem add>
void AddRosette(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  if (const Petals petals(shape); petals.count >= 1) add(path, Plant(box), petals);
}

// As large as the box is wide, whatever its height.
template <RosetteItem add>
void AddWideRosette(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Plant plant(box);
  plant.radius = box.width / 2;
  if (const Petals petals(shape); petals.count >= 1) add(path, plant, petals);
}

// --- The gallery ---

// The lines of the leaves lie that far apart, in percent of half the smaller side.
template <int percent>
std::vector<Pen> LeafPen(const CDrawObject& shape) {
  return {DetailPen(shape, percent / 100.f * HalfSmallerSide(shape.OwnBox()))};
}
constexpr int kLeaves = 12, kSmallLeaves = 5;

constexpr ShapePaint kRosette{.isWinding = true};

constexpr ShapeRow Rosette(int kind, const char* name, OutlineFunction outline, ShapeParameter adjust1,
                           ShapeParameter adjust2) {
  return {kind, name, {adjust1, adjust2, 0, CountOf("Petals")}, outline, {.sweepForZero = 45}, kRosette};
}
template <PlantItem add, int leaves = kLeaves>
constexpr ShapeRow FromAbove(int kind, const char* name, PiecesFunction below = nullptr) {
  ShapePaint paint = kRosette;
  paint.piecesBelow = below;
  paint.pens = LeafPen<leaves>;
  return {kind, name, {.shapeFlag = 0}, AddPlant<add>, {}, paint};
}

constexpr std::array<ShapeRow, 14> kRows{{
    Rosette(1, "Pointed rosette", AddRosette<AddPointed>, {"Petal width", 0.55f, 0.1f, 1},
            {"Widest place", 0.55f, 0.1f, 0.9f}),
    Rosette(2, "Slender rosette", AddRosette<AddSlender>, {"Petal width", 0.55f, 0.1f, 1},
            {"Widest place", 0.55f, 0.1f, 0.9f}),
    Rosette(3, "Crowned flower", AddRosette<AddCrowned>, {"Petal width", 0.85f, 0.2f, 1},
            {"Inner radius", 0.25f, 0, 0.6f}),
    Rosette(4, "Double rosette", AddWideRosette<AddDouble>, {"Petal width", 0.55f, 0.1f, 1},
            {"Widest place", 0.55f, 0.1f, 0.9f}),
    // Looks like the one before.
    Rosette(5, "", AddWideRosette<AddDouble>, {"Petal width", 0.55f, 0.1f, 1},
            {"Widest place", 0.55f, 0.1f, 0.9f}),
    Rosette(6, "Star flower", AddRosette<AddStarFlower>, {"Petal width", 0.55f, 0.1f, 1},
            {"Widest place", 0.55f, 0.1f, 0.9f}),
    FromAbove<AddFloweringPlant>(13, "Flowering plant", Pot),
    FromAbove<AddAgave>(14, "Agave", Pot),
    FromAbove<AddSwirlShrub, kSmallLeaves>(15, "Swirl shrub", Pot),
    FromAbove<AddFern>(16, "Fern", Pot),
    FromAbove<AddDenseShrub, kSmallLeaves>(17, "Dense shrub"),
    FromAbove<AddFullFern>(18, "Full fern"),
    FromAbove<AddSucculent>(19, "Succulent"),
    FromAbove<AddVine>(20, "Vine"),
}};

}  // namespace

std::span<const ShapeRow> Plants() { return kRows; }
