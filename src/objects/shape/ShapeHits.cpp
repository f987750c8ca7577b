#include "objects/base/LineHits.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapeInside.h"
#include "objects/shape/ShapePainter.h"

// What a click hits is what the painters paint: areas by the rule that fills them, added parts, lines.
namespace {

float HitWidth(const Pen& pen) { return std::max(CDiagramObject::kEasyToHit, pen.width); }

struct Shown {
  const CDrawObject& shape;
  const ShapePaint& paint;
  PointF at;

  bool IsOn(PiecesFunction pieces) const {
    return std::ranges::any_of(PiecesOf(shape, pieces), [&](const ShapePiece& piece) {
      return (piece.brush && piece.path.Contains(at)) ||
             (piece.pen && IsOnStroke(piece.path, *piece.pen, at));
    });
  }

  bool IsOnFill(const VectorPath& outline) const {
    if (!HasFill(shape, paint)) return false;
    if (IsOn(paint.piecesBelow) || IsOn(paint.piecesAbove)) return true;
    if (paint.filledArea) return Placed(paint.filledArea, shape).Contains(at);
    return !paint.onlyPieces && outline.Contains(at);
  }
  bool IsOnLines(const VectorPath& outline) const {
    if (!IsStroked(shape, paint)) return false;
    float width = 0;
    for (const Pen& pen : PensOf(shape, paint)) width = std::max(width, HitWidth(pen));
    if ((width > 0 && outline.IsOnLine(at, width)) || IsOn(paint.detailBelow) || IsOn(paint.detailAbove))
      return true;
    return paint.hiddenEdges && !HasFill(shape, paint) &&
           Placed(paint.hiddenEdges, shape).IsOnLine(at, CDiagramObject::kEasyToHit);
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

bool CDrawObject::ShowsAt(PointF point) const {
  if (m_threeDMode != ThreeDMode::None) return CDiagramObject::HitTest(point);
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->paint.isShown) return false;
  const float reach = std::max(kEasyToHit, StrokeReach());
  if (!TransformedFrame().Inflated(reach, reach).Contains(point) && !row->paint.gap) return false;
  if (HasCopies()) return IsAnyCopy(&CDiagramObject::ShowsAt, point);
  VectorPath outline = FilledOutline(*this, row->paint);
  AddContourPaths(outline, *this);
  const Shown shown{*this, row->paint, point};
  // Nobody aims at the lines of a sofa.
  if (StandsOnFloors(*row) && IsInside(*this, row->paint, point)) return true;
  return shown.IsOnFill(outline) || shown.IsOnLines(outline) || WallGapOf(*this).Contains(point);
}

bool CDrawObject::HitTest(PointF point) const {
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->paint.isShown || m_threeDMode != ThreeDMode::None || HasCopies())
    return CDiagramObject::HitTest(point);
  if (ShowsAt(point)) return true;
  return IsInside(*this, row->paint, point);
}
