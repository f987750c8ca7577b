#include "objects/shape/ShapePainter.h"

#include "objects/base/BevelPainter.h"
#include "objects/base/Distortions.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"
#include "objects/base/ObjectCopies.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapeInside.h"
#include "platform/About.h"
#include "platform/PathBooleans.h"
#include "platform/PathSegments.h"
#include "platform/PictureCache.h"

bool TakesFill(const CDiagramObject& object) {
  const ShapeRow* row = FindShapeRow(object);
  return !row || row->paint.takesFill;
}

bool HasFill(const CDrawObject& shape, const ShapePaint& paint) {
  return shape.m_fillOn && (paint.takesFill || shape.m_fillKind == FillKind::Pattern);
}

VectorPath FilledOutline(const CDrawObject& shape, const ShapePaint& paint) {
  VectorPath outline = *shape.OutlinePath();
  if (paint.isWinding) outline.SetRule(FillRule::Winding);
  CloseHoles(outline);
  return outline;
}

bool HasInside(const VectorPath& outline) {
  constexpr double kLeastWidth = 0.5;
  double area = 0, length = 0;
  for (const PathFigure& figure : outline.Figures()) {
    double swept = 0;
    for (const Segment& segment : figure.Segments()) {
      swept += segment.Curve().AreaFrom(figure.points.front());
      length += Distance(segment.from, segment.to);
    }
    area += std::abs(swept);
  }
  return 2 * area > kLeastWidth * length;
}

bool HasInside(const CDrawObject& shape) { return HasInside(*shape.OutlinePath()); }

VectorPath OutlineIn(const CDrawObject& shape, const RectF& box) {
  VectorPath outline;
  shape.AddShapePath(outline, box);
  shape.ApplyTransforms(outline);
  return outline;
}

Pen EdgePen(const CDrawObject& shape) {
  Pen pen = shape.OutlinePen();
  if (pen.join == LineJoin::Miter) pen.join = LineJoin::ClippedMiter;
  pen.miterLimit = std::min(pen.miterLimit, 2.f);
  return pen;
}

Pen DetailPen(const CDrawObject& shape, float step) {
  constexpr float kWidestShare = 0.25f;
  Pen pen = EdgePen(shape);
  const float share = std::clamp(kWidestShare * step / std::max(pen.width, 0.01f), 0.f, 1.f);
  if (auto* brush = std::get_if<SolidBrush>(&pen.brush))
    brush->color = MixColours(brush->color & 0x00FFFFFF, brush->color, share);
  return pen;
}

bool IsStroked(const CDrawObject& shape, const ShapePaint& paint) {
  return !shape.m_noOutline || paint.isAlwaysStroked;
}

std::vector<Pen> PensOf(const CDrawObject& shape, const ShapePaint& paint) {
  return paint.pens ? paint.pens(shape) : std::vector{shape.OutlinePen()};
}

namespace {

void Append(std::vector<ShapePiece>& pieces, std::vector<ShapePiece> more) {
  std::ranges::move(more, std::back_inserter(pieces));
}

// `outline` is the shape's own, or holds copies of itself, too.
std::vector<ShapePiece> LinesOf(const CDrawObject& shape, const ShapePaint& paint,
                                const VectorPath& outline) {
  std::vector<ShapePiece> lines = PiecesOf(shape, paint.detailBelow);
  for (const Pen& pen : PensOf(shape, paint)) lines.push_back({.path = outline, .pen = pen});
  Append(lines, PiecesOf(shape, paint.detailAbove));
  return lines;
}

// Of bodies that one sees through: none, or all in one piece.
std::vector<ShapePiece> HiddenEdgesOf(const CDrawObject& shape, const ShapePaint& paint) {
  if (!paint.hiddenEdges || HasFill(shape, paint)) return {};
  Pen dashed = shape.OutlinePen();
  dashed.dashes = Dashes::kDash;
  return {{.path = Placed(paint.hiddenEdges, shape), .pen = dashed}};
}

// One colour alone is there already.
void PaintFront(Canvas& canvas, const CDrawObject& shape) {
  for (const ShapePiece& piece : PiecesOnFront(shape)) {
    if (piece.brush) canvas.Fill(piece.path, *piece.brush);
    if (piece.pen) canvas.Stroke(piece.path, *piece.pen);
  }
}

}  // namespace

std::vector<ShapePiece> ShownPieces(const CDrawObject& shape, const VectorPath& outline) {
  const ShapeRow* row = FindShapeRow(shape);
  if (!row || !row->paint.isShown) return {};
  const ShapePaint& paint = row->paint;
  std::vector<ShapePiece> pieces;
  if (HasFill(shape, paint)) {
    VectorPath area = outline;
    if (paint.isWinding) area.SetRule(FillRule::Winding);
    pieces = InsideOf(shape, paint, std::move(area));
  }
  if (!IsStroked(shape, paint)) return pieces;
  Append(pieces, LinesOf(shape, paint, outline));
  Append(pieces, HiddenEdgesOf(shape, paint));
  return pieces;
}

std::vector<ShapePiece> PiecesOnFront(const CDrawObject& shape) {
  const bool isPlain = !shape.HasOwnColours() && shape.m_repeatKind == RepeatKind::None;
  if (isPlain || !shape.CoversArea()) return {};
  const std::unique_ptr<CDiagramObject> flat = shape.Clone();
  // In older files the second colour is that of the sides.
  if (shape.m_threeDSide == kColourOfFill) flat->m_secondColor = FillStyle().m_secondColor;
  if (shape.m_threeDMode == ThreeDMode::SteppedBlend) flat->m_fillColor = shape.m_threeDFront.Or(shape);
  if (!shape.IsTilted()) flat->m_threeDMode = ThreeDMode::None;
  flat->SettleOnPage();
  std::vector<ShapePiece> pieces;
  flat->ForEachCopy([&](const CDiagramObject& copy) {
    Append(pieces, ShownPieces(static_cast<const CDrawObject&>(copy), *copy.OutlinePath()));
  });
  for (ShapePiece& piece : pieces) MoveToFront(shape, piece.path);
  return pieces;
}

void CDrawObject::Render(Canvas& canvas, const ObjectLookup& page) const {
  if (PaintInSpace(canvas, *this)) return PaintFront(canvas, *this);
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->paint.isShown) return;
  const ShapePaint& paint = row->paint;
  const CDiagramObject* blendEnd = BlendEndOf(*this, page);
  const bool isFilled = HasFill(*this, paint);

  VectorPath outline = *OutlinePath();
  if (paint.isWinding) outline.SetRule(FillRule::Winding);
  AddContourPaths(outline, *this);
  if (paint.takesShadow) DrawShadow(canvas, *this, outline);
  const bool isStroked = IsStroked(*this, paint);
  if (isFilled) {
    const CanvasState state(canvas);
    const std::vector<Pen> pens = PensOf(*this, paint);
    if (isStroked) canvas.GoWithStroke(pens.empty() ? m_outlineWidth : pens.back().width);
    PaintInsideOf(canvas, *this, InsideOf(*this, paint, outline));
    PaintContourSteps(canvas, *this);
    if (blendEnd) PaintBlendSteps(canvas, *this, *blendEnd, outline);
  }
  if (!isStroked) return;
  if (!isFilled && blendEnd) AddBlendPaths(outline, *this, *blendEnd);
  if (paint.gap) PaintWallGap(canvas, *this, page);
  PaintPieces(canvas, *this, LinesOf(*this, paint, outline));
  PaintPieces(canvas, *this, HiddenEdgesOf(*this, paint));
}

namespace {

BevelForm BevelFormOf(const CDrawObject& shape) {
  constexpr int kCircle = 3, kEllipse = 4;
  const RectF box = shape.OwnBox();
  BevelForm form;
  if (shape.HasOwnColours()) {
    form.outline = CoveredArea(shape, *shape.OutlinePath());
    form.inset = [outline = *form.outline](float dx, float dy) {
      VectorPath inner = outline;
      const RectF bounds = outline.Bounds();
      inner.Transform(
          About(bounds.Centre(), QTransform::fromScale(1 - 2 * dx / std::max(bounds.width, 1.f),
                                                       1 - 2 * dy / std::max(bounds.height, 1.f))));
      return inner;
    };
    return form;
  }
  form.inset = [&shape, box](float dx, float dy) { return OutlineIn(shape, box.Inflated(-dx, -dy)); };
  form.takesGradientColors = shape.m_subKind == kCircle || shape.m_subKind == kEllipse;
  return form;
}

}  // namespace

bool CDrawObject::HasOwnColours() const {
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row) return false;
  const ShapePaint& paint = row->paint;
  return paint.piecesBelow || paint.piecesAbove || paint.filledArea || paint.detailBelow || paint.detailAbove;
}

void CDrawObject::FillInside(Canvas& canvas, const VectorPath& area) const {
  const ShapePaint& paint = FindShapeRow(m_family, m_subKind)->paint;
  const CanvasState state(canvas);
  if (!(area == *OutlinePath())) canvas.Clip(area, ClipMode::Intersect);
  PaintInsideOf(canvas, *this, InsideOf(*this, paint, FilledOutline(*this, paint)));
}

bool CDrawObject::StrokeLines(Canvas& canvas, const VectorPath& outline) const {
  const ShapePaint& paint = FindShapeRow(m_family, m_subKind)->paint;
  if (IsStroked(*this, paint)) PaintPieces(canvas, *this, LinesOf(*this, paint, outline));
  return true;
}

void CDrawObject::AddColoursTo(PictureKey& key) const {
  const auto add = [&](const auto&... values) { (key.Add(values), ...); };
  add(m_family, m_subKind, m_shapeFlag, m_fillsFrame, m_startAngle, m_sweepAngle, m_adjust1, m_adjust2);
  add(m_fillOn, m_noOutline, m_outlineAlpha, m_dashStyle, m_compoundKind, m_lineCap, m_lineJoin, m_miterLimit,
      m_strokeExtra);
}

bool CDrawObject::CoversArea() const {
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  return row && HasFill(*this, row->paint) && HasInside(*this);
}

VectorPath CDrawObject::CoveredArea(const VectorPath& outline) const {
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row) return outline;
  const ShapePaint& paint = row->paint;
  VectorPath area = outline;
  if (paint.isWinding) area.SetRule(FillRule::Winding);
  CloseHoles(area);
  if (!HasOwnColours()) return area;
  std::vector<VectorPath> parts;
  const auto addLine = [&](const VectorPath& path, const Pen& pen) {
    VectorPath line = StrokeOutline(path, pen);
    line.SetRule(FillRule::Winding);
    parts.push_back(std::move(line));
  };
  if (IsStroked(*this, paint))
    for (const Pen& pen : PensOf(*this, paint)) addLine(outline, pen);
  for (ShapePiece& piece : InsideOf(*this, paint, std::move(area))) {
    if (piece.pen) addLine(piece.path, *piece.pen);
    if (piece.brush) parts.push_back(std::move(piece.path));
  }
  return UnitePaths(parts);
}

void CDrawObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  if (IsLens()) PaintLens(canvas, *this, page);
  if ((IsBevel(m_effectKind) || m_effectKind == EffectKind::InnerShadow) && !HasInside(*this))
    return Render(canvas, page);
  if (IsBevel(m_effectKind) && !Distorts(*this)) {
    PaintBevel(canvas, *this, BevelFormOf(*this));
  } else if (m_effectKind == EffectKind::Gloss) {
    PaintGloss(canvas, *this);
  } else if (m_effectKind == EffectKind::Blur) {
    VectorPath outline = *OutlinePath();
    AddContourPaths(outline, *this);
    DrawBlurEffect(canvas, *this, outline,
                   {PaintedArea().MovedBy(-Origin().x, -Origin().y),
                    [this](Canvas& own) { PaintContourSteps(own, *this); }});
  } else {
    CDiagramObject::DrawEffect(canvas, page);
  }
}

namespace {

struct ContourWalk {
  ContourWalk(const CDrawObject& shape, const RectF& frame, float firstX, float firstY)
      : box(frame),
        insetX(firstX),
        insetY(firstY),
        isEven(shape.m_contourEven != 0),
        step(shape.m_contourStep) {}

  // False when nothing is left.
  bool Next(float shiftX, float shiftY) {
    ++number;
    box = {box.x + insetX + shiftX, box.y + insetY + shiftY, box.width - 2 * insetX, box.height - 2 * insetY};
    if (!isEven) insetX = insetY = static_cast<float>(number) * 0.1f * step;
    return box.width > 0.5f && box.height > 0.5f;
  }

  RectF box;
  float insetX;
  float insetY;
  bool isEven;
  float step;
  int number = 0;
};

// What it covers when it is filled.
VectorPath FormOf(const CDiagramObject& shape) {
  if (shape.m_fillOn) return CoveredArea(shape, *shape.OutlinePath());
  const std::unique_ptr<CDiagramObject> filled = shape.Clone();
  filled->m_fillOn = true;
  return FormOf(*filled);
}

// What makes the contour for a box. Shapes of several pieces give only their form: all their lines would run
// into one another.
std::function<VectorPath(const RectF&)> ContoursOf(const CDrawObject& shape) {
  if (!shape.HasOwnColours()) return [&](const RectF& box) { return OutlineIn(shape, box); };
  VectorPath form = FormOf(shape);
  form.Transform(shape.Turned().inverted());
  return [&shape, form](const RectF& box) {
    const RectF frame = shape.OwnBox();
    VectorPath contour = form;
    contour.Transform(QTransform::fromTranslate(-frame.x, -frame.y) *
                      QTransform::fromScale(box.width / frame.width, box.height / frame.height) *
                      QTransform::fromTranslate(box.x, box.y) * shape.Turned());
    return contour;
  };
}

}  // namespace

void AddContourPaths(VectorPath& outline, const CDrawObject& shape) {
  const int count = std::min(shape.m_contourCount, kMostContours);
  const float step = shape.m_contourStep;
  if (shape.m_contourFill != 0 || !HasContour(shape)) return;
  const RectF box = shape.OwnBox();
  const float parts = static_cast<float>(count) * step;
  ContourWalk walk(shape, box, box.width / parts, box.height / parts);
  const float shareX = static_cast<float>(shape.m_contourOffsetX) / 100,
              shareY = static_cast<float>(shape.m_contourOffsetY) / 100;
  // Thick lines would run into one another.
  const float closest = shape.m_noOutline ? 0 : 3 * shape.m_outlineWidth;
  const auto contourIn = ContoursOf(shape);
  RectF last = box;
  for (int i = 0; i < count && walk.Next(walk.insetX * shareX, walk.insetY * shareY); ++i) {
    if (std::min(last.width - walk.box.width, last.height - walk.box.height) < closest) continue;
    last = walk.box;
    outline.Append(contourIn(last));
  }
}

void PaintContourSteps(Canvas& canvas, const CDrawObject& shape) {
  const int count = std::min(shape.m_contourCount, kMostContours);
  const float step = shape.m_contourStep;
  if (shape.m_contourFill == 0 || !HasContour(shape)) return;
  const RectF box = shape.OwnBox();
  const float parts = static_cast<float>(count);
  ContourWalk walk(shape, box, std::max(0.0f, (box.width - parts * step) / parts) / 2,
                   std::max(0.0f, (box.height - parts * step) / parts) / 2);
  const auto contourIn = ContoursOf(shape);
  std::vector<VectorPath> copies;
  for (int i = 1; i < count && walk.Next(static_cast<float>(shape.m_contourOffsetX),
                                         static_cast<float>(shape.m_contourOffsetY));
       ++i)
    copies.push_back(contourIn(walk.box));
  PaintContourRings(canvas, shape, copies);
}

// The page's other objects through the shape, magnified about its centre. Lenses don't show lenses.
void PaintLens(Canvas& canvas, const CDrawObject& shape, const ObjectLookup& page) {
  const VectorPath outline = *shape.OutlinePath();
  {
    const CanvasState state(canvas);
    canvas.Clip(outline, ClipMode::Intersect);
    canvas.Fill(outline, SolidBrush{ToArgb(page.PageColor())});
    canvas.Transform(About(Mapped(shape.Turned(), shape.OwnBox().Centre()),
                           QTransform().scale(shape.m_lensScale, shape.m_lensScale)));
    for (const ObjectPtr& object : page.Objects()) {
      const auto* other = dynamic_cast<const CDrawObject*>(object.get());
      if (object.get() == &shape || (other && other->m_lensOn) || !page.IsVisible(*object)) continue;
      object->Draw(canvas, page);
    }
  }
  canvas.Stroke(outline, Pen(ToArgb(shape.m_outlineColor), shape.m_outlineWidth));
}
