#pragma once

#include "objects/base/Styles.h"
#include "platform/VectorPath.h"

// Bends an outline as the distortion says. The box is the object's frame as its own points see it.
// A part of a larger outline is twirled with the whole, its teeth fit those beside it, and it bends less the
// smaller it is.
void DistortPath(VectorPath& path, const DistortionStyle& style, const RectF& box,
                 const VectorPath* whole = nullptr);

// Whether it bends anything: one that went back to nothing keeps its kind.
bool Distorts(const DistortionStyle& style);

// The zigzag of an ellipse: every other point of its outline moves towards the centre.
void ZigzagEllipse(VectorPath& path, const DistortionStyle& style, const RectF& box);
