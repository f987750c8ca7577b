#include "objects/shape/galleries/PlantParts.h"

#include <array>

namespace {

// A place on a leaf's edge: its share of the length, seen from the base under that angle to the leaf.
struct Edge {
  float length;
  float angle;
};
// Both edges from the base to the tip.
struct LeafShape {
  std::array<Edge, 3> left;
  std::array<Edge, 3> right;
};
constexpr LeafShape Even(float first, float second, float third, float angle1, float angle2, float angle3) {
  return {{{{first, -angle1}, {second, -angle2}, {third, -angle3}}},
          {{{first, angle1}, {second, angle2}, {third, angle3}}}};
}
constexpr LeafShape Even(float angle1, float angle2, float angle3) {
  return Even(0.12f, 0.4f, 0.75f, angle1, angle2, angle3);
}

constexpr LeafShape kStandard = Even(35, 20, 10), kSlender = Even(5, 4, 3), kBroad = Even(45, 30, 20),
                    kIvy = Even(45, 30, 15), kSword = Even(25, 20, 7),
                    kNarrow = Even(0.165f, 0.55f, 0.85f, 5, 12.375f, 5),
                    kSmall = Even(1 / 3.f, 1 / 3.f, 0.75f, 35, 20, 10),
                    kCurved = {{{{0.12f, -45}, {0.4f, -30}, {0.75f, -10}}},
                               {{{0.12f, -5}, {0.4f, 0}, {0.75f, 0}}}},
                    kSlightlyCurved = {{{{0.12f, -45}, {0.4f, -30}, {0.75f, -10}}},
                                       {{{0.12f, -10}, {0.4f, -5}, {0.75f, 0}}}};

void AddLeaf(VectorPath& path, PointF base, float direction, float length, const LeafShape& shape) {
  const auto at = [&](const Edge& edge) { return Polar(base, edge.length * length, direction + edge.angle); };
  // The tip stands twice, which makes it sharp.
  const PointF tip = Polar(base, length, direction);
  path.AddClosedCurve(std::array{base, at(shape.left[0]), at(shape.left[1]), at(shape.left[2]), tip, tip,
                                 at(shape.right[2]), at(shape.right[1]), at(shape.right[0])});
}

void AddLeaves(VectorPath& path, const Plant& plant, PointF base, std::initializer_list<float> directions,
               const LeafShape& shape) {
  constexpr float kLength = 0.35f;
  for (const float direction : directions) AddLeaf(path, base, direction, kLength * plant.radius, shape);
}

void AddCentreLeaves(VectorPath& path, const Plant& plant, float first, const LeafShape& shape) {
  AddLeaves(path, plant, plant.centre, {first, first + 72, first + 144, first + 216, first + 288}, shape);
}

// The leaves of the centre run into the sprigs around it, or lie between them.
void AddSprigs(VectorPath& path, const Plant& plant, float firstOfCentre) {
  for (int i = 0; i < 5; ++i) {
    const float axis = 72.f * static_cast<float>(i);
    AddLeaves(path, plant, plant.At(0.35f, axis), {axis - 60, axis, axis + 60}, kStandard);
  }
  AddCentreLeaves(path, plant, firstOfCentre, kStandard);
}

// Rings of small leaves.
struct Rings {
  float turn;  // of each ring against the last; odd rings turn the other way unless `isSpiral`
  bool isSpiral;
  int leafTurn;  // from leaf to leaf
  int leaves;    // on one ring; beyond 20 they share their bases
};
constexpr Rings kSwirl{10, true, 72, 20}, kDense{6, false, 60, 40};

// Calls `add` with the base and the direction of every leaf.
template <class Add>
void ForEachRingLeaf(const Plant& plant, const Rings& rings, Add add) {
  for (int ring = 0; ring < 9; ++ring) {
    const float turn = rings.turn * static_cast<float>(ring) * (rings.isSpiral || ring % 2 == 1 ? 1.f : -1.f);
    for (int i = 0; i < rings.leaves; ++i)
      add(plant.At(1 - static_cast<float>(ring) / 10, 18.f * static_cast<float>(i) + turn),
          static_cast<float>(i * rings.leafTurn % 360));
  }
}
constexpr float kRingLeaf = 0.15f;

void AddRings(VectorPath& path, const Plant& plant, const Rings& rings) {
  ForEachRingLeaf(plant, rings, [&](PointF base, float direction) {
    AddLeaf(path, base, direction, kRingLeaf * plant.radius, kSmall);
  });
}
// Fronds of leaves that bend a little towards the centre.
void AddFronds(VectorPath& path, const Plant& plant, int fronds, int step, int joints,
               const LeafShape& shape) {
  for (int joint = 1; joint <= joints + 1; ++joint) {
    const float distance = 1 - static_cast<float>(joint) / static_cast<float>(joints + 1);
    for (int i = 0; i < fronds; ++i) {
      const float axis = static_cast<float>(i * step);
      AddLeaves(path, plant, plant.At(distance, axis + 5.f * static_cast<float>(joint)),
                {axis - 60, axis, axis + 60}, shape);
    }
  }
}

void AddInnerFronds(VectorPath& path, const Plant& plant) {
  for (const float distance : {0.4f, 0.2f, 0.f})
    for (const float axis : {-60.f, 60.f, 180.f})
      AddLeaves(path, plant, plant.At(distance, axis), {axis, axis + 60, axis + 120}, kStandard);
}

}  // namespace

std::vector<ShapePiece> Pot(const CDrawObject& shape, const RectF& box, const FillShades&) {
  constexpr Argb kBlack = 0xFF000000, kWhite = 0xFFFFFFFF, kOlive = 0xFFB9B900;
  const PointF centre = box.Centre();
  const float radius = HalfSmallerSide(box) / 2;
  const RectF pot{centre.x - radius, centre.y - radius, 2 * radius, 2 * radius};
  std::vector<ShapePiece> pieces;
  for (const auto& [inset, color] : {std::pair{0.f, kWhite}, std::pair{3 * shape.m_growth, kOlive}}) {
    VectorPath disc;
    disc.AddEllipse(pot.Inflated(-inset, -inset));
    pieces.push_back({disc, SolidBrush{color}, Pen(kBlack, shape.m_growth)});
  }
  return pieces;
}

void AddPetals(VectorPath& path, const Plant& plant, int count, float first, float from, float middle,
               float to, float spread) {
  for (int i = 0; i < count; ++i) {
    const float axis = first + 360.f * static_cast<float>(i) / static_cast<float>(count);
    path.AddClosedCurve(std::array{plant.At(from, axis), plant.At(middle, axis - spread), plant.At(to, axis),
                                   plant.At(middle, axis + spread)});
  }
}

// --- Flowers and rosettes ---

void AddDoubleFlower(VectorPath& path, const Plant& plant) {
  AddPetals(path, plant, 8, 0, 0.06f, 0.85f, 1, 19.125f);
  AddPetals(path, plant, 8, 22.5f, 0.06f, 0.5f, 0.6f, 19.125f);
}

void AddSunflower(VectorPath& path, const Plant& plant) {
  AddPetals(path, plant, 18, 0, 0, 0.6f, 1, 10.8f);
  AddPetals(path, plant, 36, 0, 0, 0.3f, 0.5f, 2.7f);
}

void AddLeafStar(VectorPath& path, const Plant& plant) {
  for (int i = 0; i < 8; ++i)
    AddLeaf(path, plant.centre, 45.f * static_cast<float>(i), plant.radius, kNarrow);
}

void AddFivePetals(VectorPath& path, const Plant& plant) {
  AddPetals(path, plant, 5, 0, 0, 0.9f, 1, 22.464f);
}

void AddFloweringPlant(VectorPath& path, const Plant& plant) { AddSprigs(path, plant, 0); }
void AddOpenFloweringPlant(VectorPath& path, const Plant& plant) { AddSprigs(path, plant, -90); }

void AddAgave(VectorPath& path, const Plant& plant) {
  const auto add = [&](float direction, float length, const LeafShape& shape) {
    AddLeaf(path, plant.centre, direction, length * plant.radius, shape);
  };
  add(-25, 1, kCurved);
  add(35, 1, kSlightlyCurved);
  add(120, 1, kSword);
  add(-150, 0.8f, kSword);
  add(-100, 0.9f, kSword);
}

void AddRosette(VectorPath& path, const Plant& plant) {
  for (int i = 0; i < 8; ++i) {
    const float axis = 45.f * static_cast<float>(i);
    AddLeaves(path, plant, plant.At(0.35f, axis), {axis - 60, axis, axis + 60, axis + 120}, kBroad);
  }
  AddCentreLeaves(path, plant, -90, kBroad);
}

// --- Shrubs ---

void AddSwirlShrub(VectorPath& path, const Plant& plant) { AddRings(path, plant, kSwirl); }
void AddDenseShrub(VectorPath& path, const Plant& plant) { AddRings(path, plant, kDense); }
void AddShrubSprigs(VectorPath& path, const Plant& plant) {
  ForEachRingLeaf(plant, kDense, [&](PointF base, float direction) {
    path.StartFigure();
    path.AddLine(base, Polar(base, kRingLeaf * plant.radius, direction));
  });
}

// --- Ferns, palms and others ---

void AddFern(VectorPath& path, const Plant& plant) { AddFronds(path, plant, 3, 120, 4, kStandard); }
void AddPalm(VectorPath& path, const Plant& plant) { AddFronds(path, plant, 5, 72, 6, kSlender); }
void AddFullFern(VectorPath& path, const Plant& plant) {
  AddFern(path, plant);
  AddInnerFronds(path, plant);
}
void AddBushyFern(VectorPath& path, const Plant& plant) {
  AddFronds(path, plant, 8, 45, 4, kStandard);
  AddInnerFronds(path, plant);
}
void AddSucculent(VectorPath& path, const Plant& plant) { AddFronds(path, plant, 4, 90, 4, kBroad); }

void AddVine(VectorPath& path, const Plant& plant) {
  struct Cluster {
    float x, y, direction;
  };
  constexpr Cluster kClusters[] = {
      {0.30f, -0.30f, 30},  {-0.30f, 0.30f, 30},   {0.23f, 0.43f, 120},   {0.73f, -0.23f, -60},
      {0.53f, -0.73f, 240}, {0.23f, 0.30f, 100},   {-0.45f, -0.43f, 160}, {-0.63f, -0.30f, 68},
      {-0.23f, -0.73f, 90}, {-0.43f, 0.23f, 130},  {-0.83f, 0.43f, 98},   {-1.00f, -0.70f, -50},
      {-1.00f, 0.20f, 140}, {-0.66f, -1.00f, -90}, {0.00f, -1.00f, 140},  {0.00f, 0.00f, -90},
      {0.80f, 0.00f, 40},   {0.20f, 0.23f, 10},    {0.85f, 0.60f, -20},   {-1.00f, -0.13f, 68},
      {0.73f, -0.63f, 190}, {-0.83f, -0.53f, 80},  {0.00f, -0.13f, 58},   {-0.23f, -0.35f, 0}};
  for (const auto [x, y, direction] : kClusters)
    AddLeaves(path, plant, plant.centre + PointF{x, y} * plant.radius,
              {direction - 60, direction, direction + 60}, kIvy);
}
