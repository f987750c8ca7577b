#include "objects/base/LineHits.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapeInside.h"
#include "objects/shape/ShapePainter.h"

// What a click hits is what the painters paint: areas by the rule that fills them, added parts, lines.
namespace {

struct Shown {
  const CDrawObject& shape;
  const ShapePaint& paint;
  PointF at;
  float reach;

  bool IsOn(PiecesFunction pieces) const {
    return std::ranges::any_of(PiecesOf(shape, pieces), [&](const ShapePiece& piece) {
      return (piece.brush && IsInArea(piece.path, at, reach)) ||
             (piece.pen && IsOnStroke(piece.path, *piece.pen, at, reach));
    });
  }

  bool IsOnFill(const VectorPath& outline) const {
    if (!HasFill(shape, paint)) return false;
    if (IsOn(paint.piecesBelow) || IsOn(paint.piecesAbove)) return true;
    if (paint.filledArea) return IsInArea(Placed(paint.filledArea, shape), at, reach);
    return !paint.onlyPieces && IsInArea(outline, at, reach);
  }
  bool IsOnLines(const VectorPath& outline) const {
    if (!IsStroked(shape, paint)) return false;
    float width = 0;
    for (const Pen& pen : PensOf(shape, paint)) width = std::max({width, 2 * reach, pen.width});
    if ((width > 0 && outline.IsOnLine(at, width)) || IsOn(paint.detailBelow) || IsOn(paint.detailAbove))
      return true;
    return paint.hiddenEdges && !HasFill(shape, paint) &&
           Placed(paint.hiddenEdges, shape).IsOnLine(at, std::max(2 * reach, shape.m_outlineWidth));
  }
};

bool IsInside(const CDrawObject& shape, const ShapePaint& paint, PointF at) {
  if (!paint.isHitInBox) return FilledOutline(shape, paint).Contains(at);
  // A door's leaf stands out of its own.
  VectorPath outline, box;
  shape.AddShapePath(outline, shape.OwnBox());
  box.AddRectangle(shape.OwnBox().United(outline.Bounds()));
  shape.ApplyTransforms(box);
  return box.Contains(at);
}

}  // namespace

bool CDrawObject::ShowsAt(PointF point, float reach) const {
  if (m_threeDMode != ThreeDMode::None) return CDiagramObject::HitTest(point, reach);
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->paint.isShown) return false;
  const float farthest = std::max(reach, StrokeReach());
  if (!TransformedFrame().Inflated(farthest, farthest).Contains(point) && !row->paint.gap) return false;
  if (HasCopies()) return IsAnyCopy(&CDiagramObject::ShowsAt, point, reach);
  VectorPath outline = FilledOutline(*this, row->paint);
  AddContourPaths(outline, *this);
  const Shown shown{*this, row->paint, point, reach};
  // Nobody aims at the lines of a sofa.
  if (StandsOnFloors(*row) && IsInside(*this, row->paint, point)) return true;
  return shown.IsOnFill(outline) || shown.IsOnLines(outline) || WallGapOf(*this).Contains(point);
}

bool CDrawObject::HitTest(PointF point, float reach) const {
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->paint.isShown || m_threeDMode != ThreeDMode::None || HasCopies())
    return CDiagramObject::HitTest(point, reach);
  if (ShowsAt(point, reach)) return true;
  // A click asks all objects of the page.
  const bool isInReach = row->paint.isHitInBox || TransformedFrame().Inflated(1, 1).Contains(point);
  return isInReach && IsInside(*this, row->paint, point);
}
