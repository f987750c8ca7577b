#pragma once

#include <optional>
#include <vector>

#include "platform/VectorPath.h"

// A path taken apart into segments, so that nodes come and go without anybody counting points. A node is
// named by the index of its point in the path that it was made from; one call changes it, then the indices
// are others. What a call leaves alone keeps its points exactly.
class PathNodes {
public:
  explicit PathNodes(const VectorPath& path);

  VectorPath ToPath() const;

  // False where there is nothing to change, and the path stays as it is.

  // The outline runs on from the node before to the one after. The end of an open figure takes its segment
  // along.
  bool Delete(int node);
  // A closed figure opens there, an open one is shortened or falls in two.
  bool DeleteSegment(int start);
  // Moves the node between its two control points, by that share of the way. Where both lie on the node it
  // stays and they are pulled out, parallel to the line between its neighbours.
  bool Smooth(int node, float share);
  // A fillet or a chamfer in place of a corner between two straight sides.
  bool CutCorner(int node, bool isFillet, float length);

private:
  struct Figure {
    std::vector<Segment> segments;
    bool isClosed = false;
  };
  // The segments that end and start at a node; −1 for none.
  struct Place {
    size_t figure = 0;
    int before = -1;
    int after = -1;
  };
  std::optional<Place> Find(int node) const;

  std::vector<Figure> m_figures;
  FillRule m_rule;
};

// Whether it runs straight, as a line or as a Bezier with its control points on the way.
bool IsStraight(const Segment& segment);
// The corner between two straight sides that lies nearest to the place, by the index of its point. −1 where
// none lies within reach.
int StraightCornerAt(const VectorPath& path, PointF at, float reach);
bool HasStraightCorner(const VectorPath& path);
