/*
 * Draws garden plants seen from above, chosen by m_subKind from 230 to 249. AddGardenPath gives
 * the outline: a table entry below 245, a plain circle for the round shrubs 245 to 248, and five
 * lobes for 249. What a round shrub shows inside its circle comes separately from AddShrubTwigs,
 * which builds on the same Plant places, given as distance and angle.
 */
#include <array>

#include "objects/shape/outlines/FloorPlanOutlines.h"
#include "objects/shape/outlines/PlantParts.h"

namespace {

void AddLobes(VectorPath& path, const Plant& plant) {
  std::vector<PointF> points;
  for (int i = 0; i < 5; ++i) {
    const float turn = 72.f * static_cast<float>(i);
    // Two points 4 degrees apart make a blunt lobe around -90, and the third, half way to the next
    // lobe at -90 + 36 = -54, draws the outline in.
    for (const auto& [distance, angle] : {PointF{0.5f, -92}, PointF{0.5f, -88}, PointF{0.175f, -54}})
      points.push_back(plant.At(distance, angle + turn));
  }
  path.AddClosedCurve(points);
}

using GardenItem = void (*)(VectorPath& path, const Plant& plant);
constexpr int kFirst = 230, kFirstRoundShrub = 245, kLastRoundShrub = 248, kLast = 249;
// Indexed by kind minus kFirst, so the 15 entries must keep filling the numbers 230 to 244 without
// a gap.
constexpr std::array<GardenItem, 15> kItems{AddDoubleFlower,   AddSunflower,  AddLeafStar,   AddFivePetals,
                                            AddFloweringPlant, AddAgave,      AddSwirlShrub, AddFern,
                                            AddPalm,           AddFullFern,   AddBushyFern,  AddVine,
                                            AddRosette,        AddDenseShrub, AddSucculent};

// --- Twigs of the round shrubs ---

constexpr float kDot = 2;

void AddDot(VectorPath& path, PointF at) { path.AddEllipse({at.x - kDot / 2, at.y - kDot / 2, kDot, kDot}); }

// A line between two polar places, out and back.
void AddTwig(VectorPath& path, const Plant& plant, PointF from, PointF to) {
  AddStroke(path, plant.At(from.x, from.y), plant.At(to.x, to.y));
}

void AddSevenSpokes(VectorPath& path, const Plant& plant) {
  for (int i = 0; i < 7; ++i) {
    const float spoke = -90 + 360.f * static_cast<float>(i) / 7;
    AddTwig(path, plant, {0, 0}, {1, spoke});
    AddDot(path, plant.At(1, spoke));
    for (const float side : {-1.f, 1.f}) {
      for (const auto& [from, to, spread] :
           {std::array{0.75f, 0.9f, 16.f}, std::array{0.45f, 0.55f, 12.f}, std::array{0.45f, 0.25f, 12.f}}) {
        AddTwig(path, plant, {from, spoke}, {to, spoke + side * spread});
        AddDot(path, plant.At(to, spoke + side * spread));
      }
    }
  }
}

void AddNineSpokes(VectorPath& path, const Plant& plant) {
  for (int i = 0; i < 9; ++i) {
    const float spoke = -90 + 40.f * static_cast<float>(i);
    AddTwig(path, plant, {0, 0}, {1, spoke});
    for (const float side : {-1.f, 1.f}) {
      // Spokes are 40 degrees apart, so twigs that swing out by 30 reach past the middle and
      // mingle with those of the neighbouring spoke.
      AddTwig(path, plant, {0.75f, spoke}, {0.95f, spoke + side * 12});
      AddTwig(path, plant, {0.6f, spoke}, {0.75f, spoke + side * 30});
      AddTwig(path, plant, {0, 0}, {0.55f, spoke + side * 30});
      AddDot(path, plant.At(0.55f, spoke + side * 30));
    }
  }
}

}  // namespace

void AddGardenPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int kind = shape.m_subKind;
  const Plant plant(box);
  if (kind >= kFirstRoundShrub && kind <= kLastRoundShrub) {
    path.AddEllipse(box);
  } else if (kind == kLast) {
    AddLobes(path, plant);
  } else if (kind >= kFirst && kind < kFirstRoundShrub) {
    kItems[kind - kFirst](path, plant);
  }
}

void AddShrubTwigs(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Plant plant(box);
  switch (shape.m_subKind - kFirstRoundShrub) {
    case 0:
      AddShrubSprigs(path, plant);
      break;
    case 1:
      AddSevenSpokes(path, plant);
      break;
    case 2:
      AddNineSpokes(path, plant);
      break;
    default:
      for (const float shift : {-3.f, 6.f}) {
        // The shifts add up: the first shrub lies 3 left of the centre, the second at -3 + 6, 3
        // right of it.
        plant.centre.x += shift;
        AddSwirlShrub(path, plant);
      }
      break;
  }
}
