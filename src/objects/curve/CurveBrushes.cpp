#include "objects/curve/CurveObject.h"
#include "platform/Bezier.h"
#include "platform/PathBooleans.h"
#include "platform/PlaneGeometry.h"

void CCurveObject::Erase(const VectorPath& area) {
  if (!m_closed) return;
  SetPagePath(CombinePaths(PagePath(), area, PathOperation::Subtract), CurveKind::TypedPath);
  m_closed = true;
}

void CCurveObject::Smudge(const VectorPath& area, PointF start) {
  if (!m_closed) return;
  const VectorPath outline = PagePath();
  const bool pullsOut = outline.Contains(start);
  SetPagePath(CombinePaths(outline, area, pullsOut ? PathOperation::Unite : PathOperation::Subtract));
  m_closed = true;
}

void CCurveObject::Roughen(const VectorPath& area) {
  if (!m_closed) return;
  if (m_curveKind != CurveKind::Bezier) SetPagePath(PagePath(), CurveKind::Bezier);
  VectorPath outline = PagePath(), brush = area;
  outline.Flatten();
  brush.WindingOutline();
  for (const PointF crossing : IntersectPolygons(outline.Points(), brush.Points())) {
    AddNodeAtPoint(crossing);
    if (const int node = HitTestNode(crossing); node >= 0)
      RoughenNode(PagePoints()[static_cast<size_t>(node)]);
  }
}

int CCurveObject::GrabOutline(PointF at, float size) {
  // Neighbours farther away would bend half of the curve.
  constexpr float kFarthest = 150;
  if (!m_closed) return -1;
  if (m_curveKind != CurveKind::Bezier) SetPagePath(PagePath(), CurveKind::Bezier);
  int anchor = HitTestNode(at, {}, size / 2);
  if (anchor < 0) {
    const int segment = HitTestSegment(at, size);
    if (segment < 0) return -1;
    AddNode(segment, at);
    anchor = segment + 3;
  }
  const auto addHalfWay = [this](int segment) {
    const Bezier piece{m_points[segment], m_points[segment + 1], m_points[segment + 2],
                       m_points[segment + 3]};
    if (Length(piece.to - piece.from) <= kFarthest) return false;
    AddNode(segment, ToPoint(piece.At(0.5)) + Origin());
    return true;
  };
  const int last = PointCount() - 1;
  addHalfWay(anchor == last ? 0 : anchor);
  const bool isFirst = anchor == 0;
  if (addHalfWay((isFirst ? PointCount() - 1 : anchor) - 3) && !isFirst) anchor += 3;
  return anchor;
}
