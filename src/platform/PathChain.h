#pragma once

#include "platform/VectorPath.h"

// The path as one chain of Beziers: its start, then three points for each piece. Straight pieces have their
// control points at one and three quarters. Several figures hang together by lines that run there and back,
// so that the chain covers the same area.
std::vector<PointF> BezierChain(const VectorPath& path);
