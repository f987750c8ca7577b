/*
 * Turns curves of other kinds into Bezier chains or typed paths, and opens and closes them. A
 * conversion builds the path from the object as it stands, then sets the new kind, then the points
 * and types, and lastly the bounds; build reads the object, so it has to run before these change.
 */
#include "objects/curve/CurveTable.h"
#include "objects/curve/StrokeSpine.h"
#include "platform/CurveFitting.h"
#include "platform/PathChain.h"

void CCurveObject::ConvertToBezier() {
  const CurveRow* row = FindCurveRow(m_curveKind);
  // Curves that already have handles keep their nodes, and a straight line stays one.
  if (!row || HasHandles() || m_curveKind == CurveKind::StraightLine) return;
  VectorPath path;
  row->build(path, *this);
  // With a brush, the chain is made from the line that BrushLine gives.
  if (m_brushKind != BrushKind::None) path = BrushLine(*this, path);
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

VectorPath WithFewNodes(const VectorPath& outline, const CDiagramObject& bent) {
  const bool isTwirled = bent.m_distortionKind == DistortionKind::TwirlClockwise ||
                         bent.m_distortionKind == DistortionKind::TwirlCounterClockwise;
  // Fitting is kept for outlines that a twirl, an envelope or a corner mode has bent; others come
  // back point for point.
  const bool isBent =
      isTwirled || bent.m_envelopeMode != EnvelopeMode::Off || bent.m_cornerMode != CornerMode::Off;
  return isBent ? FitCurves(outline) : outline;
}

void CCurveObject::ClosePath() {
  m_closed = true;
  // A path that ends in a lone start point has no segment there that could carry the closing flag.
  if (m_curveKind == CurveKind::TypedPath && !m_types.empty() && m_types.back() != PathPoint::kStart)
    m_types.back() |= PathPoint::kClosesFigure;
  // A closed chain ends where it begins.
  if (m_curveKind != CurveKind::Bezier || PointCount() < 4) return;
  VectorPath path = NodePath();
  SetPointsAndTypes(BezierChain(path));
}

void CCurveObject::OpenPath() {
  m_closed = false;
  // An open path has no area, so the fill goes off with it; ClosePath doesn't turn it on again.
  m_fillOn = false;
  if (!m_types.empty()) m_types.back() &= PathPoint::kKindMask;
}
