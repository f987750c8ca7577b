#pragma once

#include "interchange/svg/SvgSelector.h"
#include "platform/VectorPath.h"

// A drawing that stands on a node of a line, such as an arrowhead.
struct SvgMarker {
  const SvgNode* node;
  // From the node, with the way that it looks, into the line's own coordinates.
  QTransform place;
};

// Those at the first node of the path, at its last one and at all between them; null for none.
std::vector<SvgMarker> PlaceSvgMarkers(const VectorPath& path, const SvgNode* start, const SvgNode* middle,
                                       const SvgNode* end);
