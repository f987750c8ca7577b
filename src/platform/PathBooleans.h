#pragma once

#include <span>

#include "platform/VectorPath.h"

enum class PathOperation { Unite, Intersect, Subtract, Exclude };

// The exact area, with Beziers kept as Beziers. Each operand counts by its own fill rule; the result is to be
// filled by the alternate rule.
VectorPath CombinePaths(const VectorPath& a, const VectorPath& b, PathOperation operation);

// All at once, which is far quicker than one after another.
VectorPath UnitePaths(std::span<const VectorPath> paths);

// Area covered when filled, in square page units.
double PathArea(const VectorPath& path);
