#include "objects/curve/CurveTable.h"
#include "platform/PathChain.h"

void CCurveObject::ConvertToBezier() {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || HasControlPoints() || m_curveKind == CurveKind::StraightLine) return;
  VectorPath path;
  row->build(path, *this);
  m_curveKind = CurveKind::Bezier;
  SetPointsAndTypes(BezierChain(path));
  RecalcBounds();
}

void CCurveObject::ConvertToTypedPath() {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || m_curveKind == CurveKind::TypedPath) return;
  VectorPath path;
  row->build(path, *this);
  m_curveKind = CurveKind::TypedPath;
  SetPointsAndTypes(path.Points(), path.Types());
  RecalcBounds();
}

void CCurveObject::ConvertOutlineToShape() {
  constexpr float kLeastWidth = 5;
  const float width = std::max(m_outlineWidth, kLeastWidth);
  VectorPath ring = PagePath();
  if (!m_closed) {
    ring.Widen(Pen(0xFF000000, width));
  } else {
    VectorPath inner = ring;
    inner.Reverse();
    const RectF box = ring.Bounds();
    const PointF centre = box.Centre();
    const auto shrunk = [&](float side) { return side > 2 * width ? 1 - 2 * width / side : 0; };
    inner.Transform(QTransform()
                        .translate(centre.x, centre.y)
                        .scale(shrunk(box.width), shrunk(box.height))
                        .translate(-centre.x, -centre.y));
    if (shrunk(box.width) > 0 && shrunk(box.height) > 0) ring.Append(inner);
  }
  ring.CloseAllFigures();
  SetPagePath(ring, CurveKind::TypedPath);
  m_outlineWidth = 1;
}

void CCurveObject::ClosePath() {
  m_closed = true;
  if (m_curveKind == CurveKind::TypedPath && !m_types.empty() && m_types.back() != PathPoint::kStart)
    m_types.back() |= PathPoint::kClosesFigure;
  // A closed chain ends where it begins.
  if (m_curveKind != CurveKind::Bezier || PointCount() < 4) return;
  VectorPath path = NodePath();
  SetPointsAndTypes(BezierChain(path));
}

void CCurveObject::OpenPath() {
  m_closed = false;
  m_fillOn = false;
  if (!m_types.empty()) m_types.back() &= PathPoint::kKindMask;
}
