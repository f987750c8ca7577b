#include "objects/shape/ShapePainter.h"

#include "objects/base/FillPainter.h"

namespace {

ColorRef MixColours(ColorRef from, ColorRef to, int step, int steps) {
  const auto part = [&](int a, int b) { return a + (b - a) * step / steps; };
  return MakeColorRef(part(RedOf(from), RedOf(to)), part(GreenOf(from), GreenOf(to)),
                      part(BlueOf(from), BlueOf(to)));
}

void PaintPieces(Canvas& canvas, const CDrawObject& shape, PiecesFunction pieces, const Brush& brush) {
  if (!pieces) return;
  for (ShapePiece& piece : pieces(shape, shape.OwnBox(), brush)) {
    shape.ApplyTransforms(piece.path);
    canvas.Fill(piece.path, piece.brush);
  }
}

bool HasFill(const CDrawObject& shape, const ShapePaint& paint) {
  return shape.m_fillOn && (paint.takesFill || shape.m_fillKind == FillKind::Pattern);
}

void PaintFill(Canvas& canvas, const CDrawObject& shape, const ShapePaint& paint, const VectorPath& outline) {
  if (shape.m_fillKind == FillKind::Pattern && paint.takesPattern) {
    shape.PaintPatternFill(canvas);
    return;
  }
  const bool isPlain = shape.m_fillKind == FillKind::Texture && !paint.takesTexture;
  const Brush brush =
      isPlain ? Brush(SolidBrush{ToArgb(shape.m_fillColor, shape.m_fillAlpha)}) : FillBrush(shape);
  PaintPieces(canvas, shape, paint.piecesBelow, brush);
  if (paint.filledArea) {
    VectorPath area;
    paint.filledArea(area, shape, shape.OwnBox());
    shape.ApplyTransforms(area);
    FillOutline(canvas, shape, area, brush);
  } else if (!paint.onlyPieces) {
    if (paint.takesRadialFills) {
      FillOutline(canvas, shape, outline, brush);
    } else {
      canvas.Fill(outline, brush);
    }
  }
  PaintPieces(canvas, shape, paint.piecesAbove, brush);
}

}  // namespace

VectorPath OutlineIn(const CDrawObject& shape, const RectF& box) {
  VectorPath outline;
  shape.AddShapePath(outline, box);
  shape.ApplyTransforms(outline);
  return outline;
}

void CDrawObject::Render(Canvas& canvas, const ObjectLookup& page) const {
  if (m_threeDMode == ThreeDMode::Extrusion) {
    DrawExtrusion(canvas);
    return;
  }
  if (m_threeDMode == ThreeDMode::SteppedBlend) {
    FillBlend(canvas);
    return;
  }
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->paint.isShown) return;
  const ShapePaint& paint = row->paint;
  const CDrawObject* blendEnd = BlendEndOf(*this, page);
  const bool isFilled = HasFill(*this, paint);

  VectorPath outline = *OutlinePath();
  if (paint.isWinding) outline.SetRule(FillRule::Winding);
  AddContourPaths(outline, *this);
  DrawShadow(canvas, outline);
  if (isFilled) {
    PaintFill(canvas, *this, paint, outline);
    PaintContourSteps(canvas, *this);
    if (blendEnd) PaintBlendSteps(canvas, *this, *blendEnd, outline);
  }
  if (m_noOutline && !paint.isAlwaysStroked) return;
  if (!isFilled && blendEnd && paint.blendsOutlines) AddBlendPaths(outline, *this, *blendEnd);
  Pen pen = OutlinePen();
  canvas.Stroke(outline, pen);
  if (isFilled || !paint.hiddenEdges) return;
  VectorPath hidden;
  paint.hiddenEdges(hidden, *this, OwnBox());
  ApplyTransforms(hidden);
  pen.dashes = Dashes::kDash;
  canvas.Stroke(hidden, pen);
}

void CDrawObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  if (m_lensOn && m_lensScale > 0) PaintLens(canvas, *this, page);
  if (IsBevel(m_effectKind) && m_distortionKind == DistortionKind::None) {
    PaintBevel(canvas, *this);
  } else if (m_effectKind == EffectKind::Gloss) {
    PaintGloss(canvas, *this);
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

constexpr int kMostContours = 200;

}  // namespace

void AddContourPaths(VectorPath& outline, const CDrawObject& shape) {
  const int count = std::min(shape.m_contourCount, kMostContours);
  const float step = shape.m_contourStep;
  if (shape.m_contourFill != 0 || step <= 0 || count < 1) return;
  const RectF box = shape.OwnBox();
  const float parts = static_cast<float>(count) * step;
  ContourWalk walk(shape, box, box.width / parts, box.height / parts);
  const float shareX = static_cast<float>(shape.m_contourOffsetX) / 100,
              shareY = static_cast<float>(shape.m_contourOffsetY) / 100;
  for (int i = 0; i < count && walk.Next(walk.insetX * shareX, walk.insetY * shareY); ++i)
    outline.Append(OutlineIn(shape, walk.box));
}

void PaintContourSteps(Canvas& canvas, const CDrawObject& shape) {
  const int count = std::min(shape.m_contourCount, kMostContours);
  const float step = shape.m_contourStep;
  if (shape.m_contourFill == 0 || step <= 0 || count < 1) return;
  const RectF box = shape.OwnBox();
  const float parts = static_cast<float>(count);
  ContourWalk walk(shape, box, std::max(0.0f, (box.width - parts * step) / parts) / 2,
                   std::max(0.0f, (box.height - parts * step) / parts) / 2);
  const Argb centre = ToArgb(shape.m_secondColor, shape.m_secondAlpha);
  canvas.Fill(*shape.OutlinePath(), SolidBrush{centre});
  for (int i = 1; i < count && walk.Next(static_cast<float>(shape.m_contourOffsetX),
                                         static_cast<float>(shape.m_contourOffsetY));
       ++i) {
    const VectorPath outline = OutlineIn(shape, walk.box);
    canvas.Fill(outline,
                PathGradientBrush(
                    outline, ToArgb(MixColours(shape.m_fillColor, shape.m_secondColor, i, count)), centre));
  }
}

const CDrawObject* BlendEndOf(const CDrawObject& shape, const ObjectLookup& page) {
  if (!shape.m_blendStart || shape.m_blendName.isEmpty()) return nullptr;
  for (const ObjectPtr& object : page.Objects())
    if (object->m_blendEnd && object->m_blendName == shape.m_blendName)
      return dynamic_cast<const CDrawObject*>(object.get());
  return nullptr;
}

namespace {

// Calls `use` with each step's outline on the way from one shape to the other, one for each page unit between
// them.
void WalkBlend(const CDrawObject& shape, const CDrawObject& end, const VectorPath& outline, auto use) {
  constexpr int kMostSteps = 1000;
  const RectF from = ToFloat(shape.m_rect), to = ToFloat(end.m_rect);
  const PointF way = to.Centre() - from.Centre();
  const int steps = std::min(Truncate(std::max(std::abs(way.x), std::abs(way.y))), kMostSteps);
  if (from.IsEmpty()) return;
  for (int k = 0; k < steps; ++k) {
    const float share = static_cast<float>(k + 1) / static_cast<float>(steps);
    const PointF centre = Between(from.Centre(), to.Centre(), share);
    VectorPath copy = outline;
    copy.Transform(QTransform()
                       .translate(centre.x, centre.y)
                       .rotate((end.m_rotation - shape.m_rotation) * share)
                       .scale(std::lerp(1.0f, to.width / from.width, share),
                              std::lerp(1.0f, to.height / from.height, share))
                       .translate(-from.Centre().x, -from.Centre().y));
    use(copy, k, steps);
  }
}

}  // namespace

void AddBlendPaths(VectorPath& outline, const CDrawObject& shape, const CDrawObject& end) {
  const VectorPath own = outline;
  WalkBlend(shape, end, own, [&](const VectorPath& copy, int, int) { outline.Append(copy); });
}

void PaintBlendSteps(Canvas& canvas, const CDrawObject& shape, const CDrawObject& end,
                     const VectorPath& outline) {
  WalkBlend(shape, end, outline, [&](const VectorPath& copy, int step, int steps) {
    canvas.Fill(copy, SolidBrush{ToArgb(MixColours(shape.m_fillColor, end.m_fillColor, step, steps))});
    if (!end.m_noOutline) canvas.Stroke(copy, Pen(0xFF000000, 1));
  });
}

// The page's other objects through the shape, magnified about its centre. Lenses don't show lenses.
void PaintLens(Canvas& canvas, const CDrawObject& shape, const ObjectLookup& page) {
  const VectorPath& outline = *shape.OutlinePath();
  {
    const CanvasState state(canvas);
    canvas.Clip(outline, ClipMode::Intersect);
    canvas.Fill(outline, SolidBrush{ToArgb(page.PageColor())});
    const PointF centre = shape.OwnBox().Centre();
    canvas.Transform(QTransform()
                         .translate(centre.x, centre.y)
                         .scale(shape.m_lensScale, shape.m_lensScale)
                         .translate(-centre.x, -centre.y));
    for (const ObjectPtr& object : page.Objects()) {
      const auto* other = dynamic_cast<const CDrawObject*>(object.get());
      if (object.get() == &shape || (other && other->m_lensOn) || !page.IsVisible(*object)) continue;
      object->Draw(canvas, page);
    }
  }
  canvas.Stroke(outline, Pen(ToArgb(shape.m_outlineColor), shape.m_outlineWidth));
}
