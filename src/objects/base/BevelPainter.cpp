#include "objects/base/BevelPainter.h"

#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/OwnColours.h"
#include "platform/Blur.h"
#include "platform/ColourMath.h"

namespace {

constexpr int kFaceSteps = 40;

// What all styles work with: the outline, the bevel's size and colours.
struct Bevel {
  Bevel(const CDiagramObject& object, const BevelForm& bevelForm)
      : shape(object),
        form(bevelForm),
        box(object.OwnBox()),
        sizeX(static_cast<float>(object.m_effectOffsetX)),
        sizeY(static_cast<float>(object.m_effectOffsetY)),
        fill(ToArgb(object.m_fillColor)),
        edge(ToArgb(bevelForm.edgeColor.value_or(object.m_shadowColor))) {}

  // Insets never turn a box inside out.
  RectF Inset(const RectF& area, float times) const {
    return area.Inflated(-std::min(times * sizeX, area.width / 2 - 0.5f),
                         -std::min(times * sizeY, area.height / 2 - 0.5f));
  }
  RectF Inset(float times) const { return Inset(box, times); }
  VectorPath InsetOutline(float times) const {
    const RectF inner = Inset(times);
    return form.inset(inner.x - box.x, inner.y - box.y);
  }
  LinearGradientBrush Lit(const RectF& area, Argb from, Argb to, std::vector<float> factors = {}) const {
    std::vector<GradientStop> stops{{0, from}, {1, to}};
    if (!factors.empty()) stops = BlendStops(from, to, factors, {0, 0.5f, 1}, MixAsLight);
    LinearGradientBrush brush(area, static_cast<float>(shape.m_lightAngle), std::move(stops));
    brush.gammaCorrected = true;
    return brush;
  }
  Argb LighterFill() const { return 0xFF000000 | LightenColor(shape.m_fillColor, kFaceSteps); }
  // One colour in place of a plain fill, else the fill itself.
  void FillArea(Canvas& canvas, const VectorPath& area, const Brush& plain) const {
    if (IsPlainFill(shape))
      canvas.Fill(area, plain);
    else
      PaintFillWithin(canvas, shape, area);
  }

  const CDiagramObject& shape;
  const BevelForm& form;
  RectF box;
  float sizeX;
  float sizeY;
  Argb fill;
  Argb edge;
};

// Two rings along the outline; the middle stays clear, but for colours of the object's own. The first one
// goes on below the second, so that nothing shows between them.
void PaintRing(Canvas& canvas, const Bevel& bevel) {
  if (OwnColours::Of(bevel.shape)) PaintInside(canvas, bevel.shape, *bevel.shape.OutlinePath());
  const RectF innerBox = bevel.Inset(1);
  VectorPath outer = *bevel.shape.OutlinePath();
  VectorPath inner = bevel.InsetOutline(1), innermost = bevel.InsetOutline(2);
  const CanvasState state(canvas);
  if (outer.Rule() == FillRule::Winding) {
    // There a figure within another is no hole.
    canvas.Clip(innermost, ClipMode::Exclude);
  } else {
    outer.Append(innermost);
    inner.Append(innermost);
  }
  const Argb clear = WithAlpha(bevel.edge, 0);
  const bool isPlain = IsPlainFill(bevel.shape);
  if (!isPlain) PaintFillWithin(canvas, bevel.shape, outer);
  canvas.Fill(outer, bevel.Lit(innerBox, isPlain ? bevel.fill : clear, bevel.edge));
  if (!isPlain) PaintFillWithin(canvas, bevel.shape, inner);
  canvas.Fill(inner, bevel.Lit(innerBox, bevel.edge, isPlain ? bevel.fill : clear, {0, 1, 0}));
}

void PaintFront(Canvas& canvas, const Bevel& bevel, const VectorPath& front) {
  const int variant = bevel.shape.m_effectVariant;
  const std::vector<float> factors = variant == 9 ? std::vector<float>{0, 1, 0} : std::vector<float>{1, 0, 1};
  if (!IsPlainFill(bevel.shape)) {
    PaintFillWithin(canvas, bevel.shape, front);
    if (variant != 8) canvas.Fill(front, bevel.Lit(bevel.Inset(1), 0x00FFFFFF, 0x50FFFFFF, factors));
    return;
  }
  const Brush brush = variant == 8 ? Brush(SolidBrush{bevel.fill})
                                   : bevel.Lit(bevel.Inset(1), bevel.fill, bevel.LighterFill(), factors);
  canvas.Fill(front, brush);
  canvas.Stroke(front, Pen(bevel.fill, 1));
}

// Narrow slices between two ellipses, lighter and lighter away from the light's angle on both sides.
void PaintRoundFaces(Canvas& canvas, const Bevel& bevel) {
  constexpr int kStep = 2;
  const CDiagramObject& shape = bevel.shape;
  const RectF outer = *bevel.form.ellipse, inner = bevel.Inset(outer, 1);
  ColorRef color = shape.m_shadowColor;
  for (int away = 0; away <= 180; away += kStep) {
    VectorPath slices;
    for (const int angle : {shape.m_lightAngle + away, shape.m_lightAngle - away}) {
      const auto start = static_cast<float>(angle);
      slices.StartFigure();
      slices.AddArc(inner, start, kStep);
      slices.AddArc(outer, start + kStep, -kStep);
      slices.CloseFigure();
    }
    shape.ApplyTransforms(slices);
    canvas.Fill(slices, SolidBrush{ToArgb(color)});
    canvas.Stroke(slices, Pen(ToArgb(color), 1));
    color = ToColorRef(LightenColor(color, 1));
  }
  VectorPath front;
  front.AddEllipse(inner);
  shape.ApplyTransforms(front);
  PaintFront(canvas, bevel, front);
}

// A side face for each piece of the outline, each lighter than the one before until it would be too light.
void PaintFaces(Canvas& canvas, const Bevel& bevel) {
  constexpr int kLightest = 192;
  const CDiagramObject& shape = bevel.shape;
  if (bevel.form.ellipse) {
    PaintRoundFaces(canvas, bevel);
    return;
  }
  const VectorPath outer = *shape.OutlinePath(), inner = bevel.InsetOutline(1);
  const std::vector<PointF>&p = outer.Points(), &q = inner.Points();
  ColorRef color = shape.m_shadowColor;
  if (p.size() == q.size()) {
    for (const Segment& side : outer.Segments()) {
      const int from = side.start, to = side.end;
      VectorPath face;
      if (side.isCurve) {
        face.AddBezier(p[from], p[from + 1], p[from + 2], p[to]);
        face.AddBezier(q[to], q[from + 2], q[from + 1], q[from]);
      } else {
        face.AddLines(std::array{p[from], p[to], q[to], q[from]});
      }
      face.CloseFigure();
      canvas.Fill(face, SolidBrush{ToArgb(color)});
      // A face may be next to nothing wide: its miters would stick out.
      Pen seam(ToArgb(color), 1);
      seam.join = LineJoin::Bevel;
      canvas.Stroke(face, seam);
      const int step = side.isCurve ? shape.m_lightGradient / 2 : shape.m_lightGradient;
      const ColorRef lighter = ToColorRef(LightenColor(color, step));
      if (RedOf(lighter) < kLightest) color = lighter;
    }
  }
  PaintFront(canvas, bevel, inner);
}

void PaintPathGradient(Canvas& canvas, const Bevel& bevel) {
  const CDiagramObject& shape = bevel.shape;
  const VectorPath outline = *shape.OutlinePath();
  const bool isRound = bevel.form.takesGradientColors, isPlain = IsPlainFill(shape);
  if (!isPlain && !isRound) PaintOwnFill(canvas, shape, outline);
  PathGradientBrush gradient(outline, isRound ? ToArgb(shape.m_fillColor, shape.m_gradientAlpha) : 0xFFFFFFFF,
                             isRound   ? ToArgb(shape.m_secondColor, shape.m_secondAlpha)
                             : isPlain ? bevel.fill
                                       : 0x00FFFFFF);
  const float focus = shape.m_effectVariant == 10   ? 0.85f
                      : shape.m_effectVariant == 11 ? 0.75f
                      : shape.m_effectVariant == 12 ? 0.65f
                                                    : shape.m_gradientFocusScaleX;
  gradient.focusScale = {focus, focus};
  canvas.Fill(outline, gradient);
  canvas.Stroke(outline, Pen(ToArgb(shape.m_outlineColor), 1));
}

// How far the body stands from its own outline, away from the light.
PointF LightOffset(const CDiagramObject& shape) {
  const float size = static_cast<float>(shape.m_effectOffsetX);
  switch (shape.m_lightAngle) {
    case 0:
      return {-size, 0};
    case 180:
      return {size, 0};
    case 270:
      return {0, size};
    case 315:
      return {-size, size};
    default:
      return {size, size};
  }
}

// A picture of the shape, drawn by `draw`, blurred by the bevel's size and shown through the outline.
void PaintBlurredRelief(Canvas& canvas, const Bevel& bevel, const char* kind, auto draw) {
  constexpr float kMargin = 6;
  const CDiagramObject& shape = bevel.shape;
  const std::shared_ptr<const VectorPath> outline = shape.OutlinePath();
  const RectF area = ToFloat(Covering(outline->Bounds().Inflated(kMargin, kMargin)));
  const float scale = SoftPictureScale(canvas, area);
  PictureKey key(kind);
  const Point origin = Truncate(PointF{area.x, area.y});
  key.Add(*outline, origin).Add(scale).Add(bevel.sizeX).Add(bevel.edge).Add(bevel.form.hasEvenGround);
  key.Add(shape.m_lightAngle).Add(shape.m_lightIntensity);
  AddFill(key, shape, origin);
  const Picture picture = CachedPicture(key, [&] {
    QImage image = PaintSoftPicture(
        area, scale, [&](Canvas& own) { draw(own, area, *outline); }, QImage::Format_ARGB32,
        ToArgb(shape.m_outlineColor));
    if (image.isNull()) return Picture();
    GaussianBlurBits(image, bevel.sizeX * scale);
    return Picture(image);
  });
  const CanvasState state(canvas);
  canvas.Clip(*outline, ClipMode::Intersect);
  canvas.Draw(picture, area);
}

void PaintSoftEdge(Canvas& canvas, const Bevel& bevel) {
  PaintBlurredRelief(canvas, bevel, "soft edge",
                     [&](Canvas& own, const RectF& area, const VectorPath& outline) {
                       own.Fill(area, SolidBrush{bevel.edge});
                       bevel.FillArea(own, outline, SolidBrush{bevel.fill});
                       own.Stroke(outline, Pen(bevel.edge, 4));
                     });
}

void PaintRelief(Canvas& canvas, const Bevel& bevel) {
  PaintBlurredRelief(canvas, bevel, "relief", [&](Canvas& own, const RectF& area, const VectorPath& outline) {
    const int light = std::clamp(bevel.shape.m_lightIntensity, 0, 100) * 255 / 100;
    own.Fill(area, bevel.form.hasEvenGround ? Brush(SolidBrush{bevel.edge})
                                            : Brush(bevel.Lit(area, 0xFF000000, bevel.fill)));
    own.Fill(outline, SolidBrush{WithAlpha(0xFFFFFF, light)});
    own.Clip(outline, ClipMode::Intersect);
    const PointF offset = LightOffset(bevel.shape);
    own.Translate(offset.x, offset.y);
    bevel.FillArea(own, outline, SolidBrush{bevel.fill});
    own.Stroke(outline, Pen(bevel.edge, 4));
  });
}

void PaintReliefPlate(Canvas& canvas, const Bevel& bevel) {
  PaintRelief(canvas, bevel);
  const VectorPath plate = bevel.InsetOutline(0.5f);
  bevel.FillArea(canvas, plate, SolidBrush{bevel.fill});
  canvas.Stroke(plate, Pen(ToArgb(bevel.shape.m_outlineColor), 1));
}

void PaintInnerShadow(Canvas& canvas, const Bevel& bevel) { bevel.shape.FillShape(canvas); }

void PaintShadowPlate(Canvas& canvas, const Bevel& bevel) {
  const CDiagramObject& shape = bevel.shape;
  shape.FillShape(canvas);
  const VectorPath plate = bevel.InsetOutline(1);
  bevel.FillArea(canvas, plate, SolidBrush{ToArgb(shape.m_fillColor, shape.m_fillAlpha)});
  canvas.Stroke(plate, Pen(ToArgb(shape.m_outlineColor, shape.m_outlineAlpha), 1));
}

struct BevelRow {
  EffectKind kind;
  void (*paint)(Canvas& canvas, const Bevel& bevel);
};
constexpr BevelRow kBevels[] = {
    {EffectKind::BevelRing, PaintRing},
    {EffectKind::BevelRelief, PaintRelief},
    {EffectKind::BevelSideFaces, PaintFaces},
    {EffectKind::BevelPathGradient, PaintPathGradient},
    {EffectKind::BevelSoftEdge, PaintSoftEdge},
    {EffectKind::BevelInnerShadow, PaintInnerShadow},
    {EffectKind::BevelReliefPlate, PaintReliefPlate},
    {EffectKind::BevelShadowPlate, PaintShadowPlate},
};

}  // namespace

VectorPath InsetTowardsCentre(const VectorPath& outline, float distance) {
  const PointF centre = outline.Bounds().Centre();
  std::vector<PointF> points = outline.Points();
  for (PointF& point : points)
    point = Between(point, centre, std::min(1.f, distance / std::max(Distance(point, centre), 0.001f)));
  return VectorPath(std::move(points), outline.Types(), outline.Rule());
}

void PaintBevel(Canvas& canvas, const CDiagramObject& object, const BevelForm& form) {
  for (const BevelRow& row : kBevels)
    if (row.kind == form.kind.value_or(object.m_effectKind)) row.paint(canvas, Bevel(object, form));
}
