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
  Petals(const CDrawObject& shape) : count(StepsAround(shape)), p(shape.m_adjust1), q(shape.m_adjust2) {}
  float Step() const { return 360 / static_cast<float>(count); }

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

void AddDouble(VectorPath& path, const Plant& plant, const Petals& petals) {
  AddPointed(path, plant, petals);
  AddPetals(path, plant, 2 * petals.count, 0, 0, 0.3f, 0.5f, 0.3f * petals.p * petals.Step());
}

void AddStarFlower(VectorPath& path, const Plant& plant, const Petals& petals) {
  AddSlenderPetals(path, plant, petals.count, petals.q, petals.p * petals.Step() / 2);
}

using RosetteItem = void (*)(VectorPath& path, const Plant& plant, const Petals& petals);

template <RosetteItem add>
void AddRosette(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  if (const Petals petals(shape); petals.count >= 1) add(path, Plant(box), petals);
}

// --- The gallery ---

// The lines of the leaves lie that far apart, in percent of half the smaller side.
template <int percent>
std::vector<Pen> LeafPen(const CDrawObject& shape) {
  return {DetailPen(shape, percent / 100.f * HalfSmallerSide(shape.OwnBox()))};
}
constexpr int kLeaves = 12, kSmallLeaves = 5;

constexpr ShapePaint kRosette{.takesPattern = false, .isWinding = true};

template <RosetteItem add>
constexpr ShapeRow Rosette(int kind, const char* name, float adjust1, float adjust2) {
  return {kind, name, {adjust1, adjust2}, AddRosette<add>, {.sweepForZero = 45}, kRosette};
}
template <PlantItem add, int leaves = kLeaves>
constexpr ShapeRow FromAbove(int kind, const char* name, PiecesFunction below = nullptr) {
  ShapePaint paint = kRosette;
  paint.piecesBelow = below;
  paint.pens = LeafPen<leaves>;
  return {kind, name, {.shapeFlag = 0}, AddPlant<add>, {}, paint};
}

constexpr std::array<ShapeRow, 14> kRows{{
    Rosette<AddPointed>(1, "Pointed rosette", 0.55f, 0.55f),
    Rosette<AddSlender>(2, "Slender rosette", 0.55f, 0.55f),
    Rosette<AddCrowned>(3, "Crowned flower", 0.85f, 0.25f),
    Rosette<AddDouble>(4, "Double rosette", 0.55f, 0.55f),
    // Looks like the one before.
    Rosette<AddDouble>(5, "", 0.55f, 0.55f),
    Rosette<AddStarFlower>(6, "Star flower", 0.55f, 0.55f),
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
