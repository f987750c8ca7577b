#pragma once

#include <utility>

#include "platform/Bezier.h"
#include "platform/VectorPath.h"

// How the points of a path hang together: anchors lie on the outline, control points belong to one of them.
class NodeLinks {
public:
  explicit NodeLinks(VectorPath path);

  bool IsAnchor(int point) const;
  // The segment that starts at the anchor. Its end is −1 where none starts.
  int SegmentEnd(int anchor) const;
  bool IsCurve(int anchor) const;
  // Whether a segment ends there and another starts.
  bool IsBetweenSegments(int anchor) const;
  // In a closed figure that comes back to its first point: the other of these two, else −1.
  int Twin(int anchor) const;
  // What moves with the anchor: its control points, and its twin with those of its own.
  std::vector<int> Followers(int anchor) const;
  // The curved segments that begin or end at the anchor, each by its ends.
  std::vector<std::pair<int, int>> SegmentsAt(int anchor) const;
  // Pairs of anchor and control point: on both segments at the anchor, seen from both ends.
  std::vector<std::pair<int, int>> ArmsAround(int anchor) const;

private:
  bool IsBezier(int point) const;
  int StartOfFigure(int point) const;
  int EndOfFigure(int point) const;
  bool IsClosed(int point) const;

  VectorPath m_path;
  std::vector<bool> m_isAnchor;
};

// Where the curve passes nearest to the point.
double NearestParameter(const Bezier& curve, Vector point);
