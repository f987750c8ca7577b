#pragma once

#include "objects/curve/CurveObject.h"

// Curves that look like an object. One is enough for most; ribbons, clocks and cubes, copies of a repeat that
// lie one over the other and letters with a second outline need one for each piece.
using Curves = std::vector<std::unique_ptr<CCurveObject>>;

// What it shows of its outline, contours included, on the page and with few nodes.
VectorPath PageOutline(const CDiagramObject& object);
// With the object's look. Transforms are part of the outline. As a Bezier curve several figures hang together
// in one; a typed path keeps its points exactly. Without a kind the figures stay apart.
std::unique_ptr<CCurveObject> OneCurveOf(const CDiagramObject& object, std::optional<CurveKind> kind = {});

// Without holes where copies of a repeat lie one over the other.
VectorPath CoveredOutline(const CDiagramObject& object);
// Whether each copy of a repeat has a gradient of its own, which one outline could show only once.
bool GlowsInEachCopy(const CDiagramObject& object);
// Whether one outline in one colour would look otherwise.
bool HasPieces(const CDiagramObject& object);
// The lowest first, each with the object's effects and depth.
Curves CurvesOf(const CDiagramObject& object);
// The same as one picture: shadow and depth are those of the whole.
Curves CurvesOfWhole(const CDiagramObject& object);
