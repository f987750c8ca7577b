#pragma once

#include "platform/PathBooleans.h"

// What two paths cover together, as polygons for painting: quick and safe on any input, no finer than
// `flatness`. Each path counts by its own fill rule.
VectorPath CombineAreas(const VectorPath& a, const VectorPath& b, PathOperation operation, float flatness);
