#pragma once

#include "objects/base/DiagramObject.h"

// The decorative flowers among the patterns.
constexpr int kFirstFlower = 18;
constexpr int kLastFlower = 26;

// One flower about a point of the pattern's grid. `isEven` chooses between the two petal colours.
void PaintFlower(Canvas& canvas, const CDiagramObject& object, PointF centre, bool isEven);

// The lines of every pattern are as thick as the outline, but no thicker than in its sample.
float PatternLineWidth(const CDiagramObject& object);

// The object's corners shrunk to a box of that size and moved to the centre: what to warp a part of a pattern
// onto, so that it leans like the object.
std::array<PointF, 4> MapCornersToRect(const CDiagramObject& object, PointF centre, float width,
                                       float height);

// The edge of a fir tree about the origin, 1 wide, to be drawn as a closed curve.
inline constexpr std::array<PointF, 15> kFirCrown{{{0, -0.5f},
                                                   {-0.125f, -0.4f},
                                                   {-0.05f, -0.4f},
                                                   {-0.25f, -0.2f},
                                                   {-0.1f, -0.2f},
                                                   {-0.375f, 0},
                                                   {-0.2f, 0},
                                                   {-0.5f, 0.2f},
                                                   {0.5f, 0.2f},
                                                   {0.2f, 0},
                                                   {0.375f, 0},
                                                   {0.1f, -0.2f},
                                                   {0.25f, -0.2f},
                                                   {0.05f, -0.4f},
                                                   {0.125f, -0.4f}}};
