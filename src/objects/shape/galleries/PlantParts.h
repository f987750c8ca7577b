#pragma once

#include "objects/shape/galleries/Outlines.h"

// Plants seen from above, made from a few rules, for the garden and for the gallery of plants. Distances
// count in half the smaller side of the box, angles are degrees clockwise from the right.
struct Plant {
  explicit Plant(const RectF& box, float growth = 1)
      : centre(box.Centre()), radius(HalfSmallerSide(box)), growth(growth) {}
  PointF At(float distance, float angle) const { return Polar(centre, distance * radius, angle); }

  PointF centre;
  float radius;
  float growth;  // of what has a size of its own
};

using PlantItem = void (*)(VectorPath& path, const Plant& plant);

template <PlantItem add>
void AddPlant(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  add(path, Plant(box, shape.m_growth));
}

// A plant seen from above stands over its pot, whose edge is 3 units wide.
std::vector<ShapePiece> Pot(const CDrawObject& shape, const RectF& box, const FillShades& fill);

// `count` petals around the centre, the first at the angle `first`; their sides lie at `middle`, `spread`
// degrees off the axis.
void AddPetals(VectorPath& path, const Plant& plant, int count, float first, float from, float middle,
               float to, float spread);

void AddDoubleFlower(VectorPath& path, const Plant& plant);
void AddSunflower(VectorPath& path, const Plant& plant);
void AddLeafStar(VectorPath& path, const Plant& plant);
void AddFivePetals(VectorPath& path, const Plant& plant);
void AddFloweringPlant(VectorPath& path, const Plant& plant);
// The leaves of its centre stand between the others.
void AddOpenFloweringPlant(VectorPath& path, const Plant& plant);
void AddAgave(VectorPath& path, const Plant& plant);
void AddRosette(VectorPath& path, const Plant& plant);
void AddSwirlShrub(VectorPath& path, const Plant& plant);
void AddDenseShrub(VectorPath& path, const Plant& plant);
void AddFern(VectorPath& path, const Plant& plant);
void AddPalm(VectorPath& path, const Plant& plant);
void AddFullFern(VectorPath& path, const Plant& plant);
void AddBushyFern(VectorPath& path, const Plant& plant);
void AddSucculent(VectorPath& path, const Plant& plant);
void AddVine(VectorPath& path, const Plant& plant);
// The dense shrub with a line for each leaf.
void AddShrubSprigs(VectorPath& path, const Plant& plant);
