#pragma once

#include "objects/shape/galleries/Outlines.h"

// Simple solids among the basic shapes: their visible edges are figures of their own.
void AddGemPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddBowlPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddFrustumPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddFacetedConePath(VectorPath& path, const CDrawObject& shape, const RectF& box);

// Ellipses that the painters fill or dash again.
RectF BowlRim(const CDrawObject& shape, const RectF& box);
RectF FrustumTop(const CDrawObject& shape, const RectF& box);
RectF FrustumBase(const CDrawObject& shape, const RectF& box);

// It shows from above at 0 and from below its rim at 180, never between.
void CorrectBowl(CDrawObject& shape);
