/*
 * Reshapes closed curves under a brush area: cutting away, pushing in or pulling out, roughening,
 * and grabbing a node to move. Areas and points come in page coordinates, while m_points are
 * relative to the origin. Erase and Smudge replace the whole path; the others work on nodes, which
 * they find again by position because adding nodes changes the indices.
 */
#include "objects/curve/CurveObject.h"
#include "objects/curve/NodeLinks.h"
#include "platform/Bezier.h"
#include "platform/PathBooleans.h"
#include "platform/PlaneGeometry.h"

namespace {

// Less than that nobody sees.
constexpr double kLeastChange = 0.1;

}  // namespace

bool CCurveObject::Erase(const VectorPath& area) {
  if (!m_closed) return false;
  const VectorPath outline = PagePath(), rest = CombinePaths(outline, area, PathOperation::Subtract);
  // A brush that misses leaves the curve untouched, so callers can tell from false that nothing
  // has changed.
  if (PathArea(outline) - PathArea(rest) < kLeastChange) return false;
  SetPagePath(rest, CurveKind::TypedPath);
  m_closed = true;
  return true;
}

bool CCurveObject::Smudge(const VectorPath& area, PointF start) {
  if (!m_closed) return false;
  const VectorPath outline = PagePath();
  // A stroke that starts inside pushes the outline outwards, one that starts outside dents it.
  const bool pullsOut = outline.Contains(start);
  const VectorPath smudged =
      CombinePaths(outline, area, pullsOut ? PathOperation::Unite : PathOperation::Subtract);
  if (std::abs(PathArea(outline) - PathArea(smudged)) < kLeastChange) return false;
  SetPagePath(smudged);
  m_closed = true;
  return true;
}

// One figure as a Bezier curve, several as they stand.
void CCurveObject::TakeNodes() {
  if (m_curveKind != CurveKind::Bezier || HasBakeableLook()) SetPagePath(PagePath());
}

bool CCurveObject::Roughen(const VectorPath& area) {
  if (!m_closed) return false;
  TakeNodes();
  VectorPath outline = PagePath(), brush = area;
  // Flattened copies serve to find the crossings; the curve's own nodes keep their handles.
  outline.Flatten();
  brush.WindingOutline();
  const std::vector<PointF> crossings = IntersectPolygons(outline.Points(), brush.Points());
  // The rest of the outline stays as it is.
  constexpr float kFarthest = 25;
  // Three separate rounds: all crossings must be nodes and their neighbours close by before the
  // first is moved, or roughening one would bend the outline at the next.
  for (const PointF crossing : crossings) AddNodeAtPoint(crossing);
  for (const PointF crossing : crossings) ShortenSegmentsAt(crossing, kFarthest);
  for (const PointF crossing : crossings) RoughenNode(HitTestNode(crossing));
  return !crossings.empty();
}

void CCurveObject::ShortenSegmentsAt(PointF anchor, float farthest) {
  const int node = HitTestNode(anchor);
  if (node < 0) return;
  std::vector<PointF> ends;
  for (const auto& [segment, end] : NodeLinks(NodePath()).SegmentsAt(node)) {
    const Bezier piece{m_points[segment], m_points[segment + 1], m_points[segment + 2], m_points[end]};
    // The node can be either end of a segment. Where it is the far end, the parameter is counted
    // back from 1.
    const bool endsHere = m_points[end] == m_points[node];
    // Halved until the place is near enough: on an evenly spaced straight piece 160 long, with 25
    // allowed, the distances are 160, 80, 40 and 20, so the share is 1/8.
    double share = 1;
    const auto place = [&] { return ToPoint(piece.At(endsHere ? 1 - share : share)); };
    while (Distance(place(), m_points[node]) > farthest) share /= 2;
    if (share < 1) ends.push_back(place() + Origin());
  }
  // Added after the loop, since new nodes would shift the indices that the links hold.
  for (const PointF at : ends) AddNodeAtPoint(at);
}

int CCurveObject::GrabOutline(PointF at, float size) {
  // Neighbours farther away would bend half of the curve.
  constexpr float kFarthest = 150;
  if (!m_closed) return -1;
  TakeNodes();
  PointF grabbed = at;
  // A node within half the size goes before a new one on the segment, so that repeated grabs don't
  // pile up nodes.
  if (const int node = HitTestNode(at, {}, size / 2); node >= 0)
    grabbed = PagePoints()[static_cast<size_t>(node)];
  else if (const int segment = HitTestSegment(at, size); segment >= 0)
    AddNode(segment, at);
  else
    return -1;
  // Takes the node's exact position, as `at` may lie a little beside the outline.
  grabbed = PagePoints()[static_cast<size_t>(HitTestNode(grabbed, {}, size))];
  ShortenSegmentsAt(grabbed, kFarthest);
  // Looked up once more, because the nodes added beside it may have moved its index.
  return HitTestNode(grabbed);
}
