#pragma once

#include "platform/VectorPath.h"

// Bends letters that were set in the box (its left top at the origin) as the sub-style says: 7 to 10 along a
// curve, 12 to 14 into a perspective, 15 to 30 between two other edges than the straight ones. Other numbers
// leave them as they are.
void BendLetters(VectorPath& letters, int subStyle, const RectF& box);
