#include "objects/base/BevelPainter.h"

#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/OwnColours.h"
#include "platform/Blur.h"
#include "platform/ColourMath.h"
#include "platform/SlantedSides.h"

namespace {

constexpr int kFaceSteps = 40;

// Letters end in a shade of their own.
ColorRef EdgeColourOf(const CDiagramObject& object) {
  constexpr int kDarker = 65;
  if (object.m_isLettering && object.m_effectKind == EffectKind::BevelRelief) return object.m_fillColor;
  if (object.m_isLettering && object.m_effectKind == EffectKind::BevelReliefPlate)
    return LightenWithinRange(object.m_fillColor, -kDarker);
  return object.m_shadowColor;
}

// What all styles work with: the outline, the bevel's size and colours.
struct Bevel {
  Bevel(const CDiagramObject& object, const BevelForm& bevelForm)
      : shape(object),
        form(bevelForm),
        outline(bevelForm.outline ? *bevelForm.outline : *object.OutlinePath()),
        box(object.OwnBox()),
        sizeX(static_cast<float>(object.m_effectOffsetX)),
        sizeY(static_cast<float>(object.m_effectOffsetY)),
        fill(ToArgb(object.m_fillColor)),
        edge(ToArgb(EdgeColourOf(object))) {}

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
  // Of the bevel's size, over colours that stay.
  float EdgeShare() const { return shape.m_isLettering ? 0.25f : 1; }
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
  VectorPath outline;
  RectF box;
  float sizeX;
  float sizeY;
  Argb fill;
  Argb edge;
};

// What lies within that distance of the outline, on both sides.
VectorPath EdgeArea(const VectorPath& outline, float distance) {
  VectorPath edge = outline;
  edge.Widen(Pen(0xFF000000, 2 * distance));
  edge.SetRule(FillRule::Winding);
  return edge;
}

// Two rings along the outline; the middle stays clear, but for colours of the object's own. The inner one
// goes on below the outer, so that nothing shows between them.
void PaintRing(Canvas& canvas, const Bevel& bevel) {
  const VectorPath& outline = bevel.outline;
  if (OwnColours::Of(bevel.shape)) PaintInside(canvas, bevel.shape, *bevel.shape.OutlinePath());
  const CanvasState state(canvas);
  canvas.Clip(outline, ClipMode::Intersect);
  const float size = std::max(bevel.sizeX, 0.5f);
  const VectorPath both = EdgeArea(outline, 2 * size), outer = EdgeArea(outline, size);
  const bool isPlain = IsPlainFill(bevel.shape);
  if (!isPlain) PaintFillWithin(canvas, bevel.shape, both);
  const RectF innerBox = bevel.Inset(1);
  const Argb ground = isPlain ? bevel.fill : WithAlpha(bevel.edge, 0);
  canvas.Fill(both, bevel.Lit(innerBox, bevel.edge, ground, {0, 1, 0}));
  if (!isPlain) PaintFillWithin(canvas, bevel.shape, outer);
  canvas.Fill(outer, bevel.Lit(innerBox, ground, bevel.edge));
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
  canvas.Stroke(front, Pen(bevel.fill, bevel.shape.m_growth));
}

// From 0 for a side that faces the light's angle to 1 for the one opposite.
float AwayFromLight(const CDiagramObject& shape, const SlantedSide& side) {
  return std::abs(std::remainder(side.facing - static_cast<float>(shape.m_lightAngle), 360.f)) / 180;
}

// Against the usual one. What goes beyond that counts half, or the lightest side would vanish on white paper.
float LightGradient(const CDiagramObject& shape) {
  constexpr float kUsual = 50;
  const auto gradient = static_cast<float>(std::clamp(shape.m_lightGradient, 0, 100));
  return std::min(gradient, (kUsual + gradient) / 2) / kUsual;
}

// Darkest towards the light's angle, lighter and lighter away from it on both sides. Pale colours have too
// little room above them: their darkest side is darker.
Argb ColourOf(const CDiagramObject& shape, const SlantedSide& side) {
  constexpr float kLighter = 90, kWhite = 255;
  const float lighter = kLighter * LightGradient(shape);
  const auto lightness = static_cast<float>(RgbToHsl(ToRgb24(shape.m_shadowColor)) & 0xFF);
  const float amount = lighter * AwayFromLight(shape, side) - std::max(0.f, lightness + lighter - kWhite);
  return ToArgb(LightenWithinRange(shape.m_shadowColor, Truncate(amount)));
}

void PaintSides(Canvas& canvas, const Bevel& bevel) {
  constexpr float kSeamPixels = 2;
  const float seam = std::min(kSeamPixels / std::max(canvas.Scale(), 0.01f), bevel.sizeX);
  const std::vector<SlantedSide> sides = SlantedSides(bevel.outline, bevel.sizeX - seam / 2);
  // Lines below all of them: else the front would show between two.
  for (const SlantedSide& side : sides) {
    Pen pen(ColourOf(bevel.shape, side), seam);
    pen.join = LineJoin::Bevel;
    canvas.Stroke(side.area, pen);
  }
  for (const SlantedSide& side : sides) canvas.Fill(side.area, SolidBrush{ColourOf(bevel.shape, side)});
}

// Letters are too thin for a front: their own colours show on the sides.
void ShadeSides(Canvas& canvas, const Bevel& bevel) {
  constexpr float kDarkest = 230, kLightest = 110;
  const float intensity = static_cast<float>(std::clamp(bevel.shape.m_lightIntensity, 0, 100)) / 100;
  for (const SlantedSide& side : SlantedSides(bevel.outline, bevel.sizeX)) {
    const float light = 2 * AwayFromLight(bevel.shape, side) - 1;
    canvas.Fill(side.area,
                SolidBrush{light < 0 ? WithAlpha(bevel.edge, Truncate(-light * kDarkest))
                                     : WithAlpha(0xFFFFFF, Truncate(light * kLightest * intensity))});
  }
}

void PaintSlantedSides(Canvas& canvas, const Bevel& bevel) {
  const CanvasState state(canvas);
  canvas.Clip(bevel.outline, ClipMode::Intersect);
  PaintFront(canvas, bevel, bevel.outline);
  bevel.shape.m_isLettering ? ShadeSides(canvas, bevel) : PaintSides(canvas, bevel);
}

void PaintPathGradient(Canvas& canvas, const Bevel& bevel) {
  const CDiagramObject& shape = bevel.shape;
  const VectorPath& outline = bevel.outline;
  const bool isRound = bevel.form.takesGradientColors, isPlain = IsPlainFill(shape);
  if (!isPlain && !isRound) PaintInside(canvas, shape, outline);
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
  canvas.Stroke(outline, Pen(ToArgb(shape.m_outlineColor), shape.m_growth));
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

// What `draw` paints about the outline, blurred and shown through it. The key names what else it depends on.
void DrawBlurred(Canvas& canvas, const VectorPath& outline, float blur, PictureKey key, Argb ground,
                 auto draw) {
  constexpr float kMargin = 6;
  const RectF area = ToFloat(Covering(outline.Bounds().Inflated(kMargin, kMargin)));
  const float scale = SoftPictureScale(canvas, area);
  key.Add(outline, Truncate(PointF{area.x, area.y})).Add(scale).Add(blur).Add(ground);
  const Picture picture = CachedPicture(key, [&] {
    QImage image = PaintSoftPicture(
        area, scale, [&](Canvas& own) { draw(own, area); }, QImage::Format_ARGB32_Premultiplied, ground);
    if (image.isNull()) return Picture();
    // Colours count by their opacity, or those beside a clear place would grow dark.
    image.reinterpretAsFormat(QImage::Format_ARGB32);
    GaussianBlurBits(image, blur * scale);
    image.reinterpretAsFormat(QImage::Format_ARGB32_Premultiplied);
    return Picture(image);
  });
  const CanvasState state(canvas);
  canvas.Clip(outline, ClipMode::Intersect);
  canvas.Draw(picture, area);
}

// Whatever is no single colour stays sharp below blurred edges: its colours would run into one another.
void PaintBelowEdges(Canvas& canvas, const CDiagramObject& shape) {
  PaintInside(canvas, shape, *shape.OutlinePath());
  if (const OwnColours* own = OwnColours::Of(shape)) own->StrokeLines(canvas, *shape.OutlinePath());
}

void PaintSoftEdge(Canvas& canvas, const Bevel& bevel) {
  const VectorPath& outline = bevel.outline;
  const bool isPlain = IsPlainFill(bevel.shape);
  if (!isPlain) PaintBelowEdges(canvas, bevel.shape);
  const Argb ground = isPlain ? ToArgb(bevel.shape.m_outlineColor) : 0;
  const float share = isPlain ? 1 : bevel.EdgeShare();
  PictureKey key("soft edge");
  key.Add(bevel.edge).Add(isPlain).Add(isPlain ? bevel.fill : 0).Add(share);
  DrawBlurred(canvas, outline, share * bevel.sizeX, key, ground, [&](Canvas& own, const RectF& area) {
    {
      const CanvasState whole(own);
      if (!isPlain) own.Clip(outline, ClipMode::Exclude);
      own.Fill(area, SolidBrush{bevel.edge});
    }
    if (isPlain) own.Fill(outline, SolidBrush{bevel.fill});
    own.Stroke(outline, Pen(bevel.edge, share * 4 * bevel.shape.m_growth));
  });
}

Argb LightOf(const CDiagramObject& shape) {
  return WithAlpha(0xFFFFFF, std::clamp(shape.m_lightIntensity, 0, 100) * 255 / 100);
}

void PaintLitEdges(Canvas& canvas, const Bevel& bevel) {
  const float share = bevel.EdgeShare();
  const PointF offset = LightOffset(bevel.shape) * share;
  const Argb light = LightOf(bevel.shape);
  PaintBelowEdges(canvas, bevel.shape);
  PictureKey key("lit edges");
  key.Add(offset.x).Add(offset.y).Add(light);
  DrawBlurred(canvas, bevel.outline, share * bevel.sizeX, key, 0, [&](Canvas& own, const RectF&) {
    for (const auto& [way, color] : {std::pair{1.f, light}, {-1.f, 0xB0000000}}) {
      const CanvasState whole(own);
      VectorPath moved = bevel.outline;
      moved.Translate(way * offset.x, way * offset.y);
      own.Clip(moved, ClipMode::Exclude);
      own.Fill(bevel.outline, SolidBrush{color});
    }
  });
}

void PaintRelief(Canvas& canvas, const Bevel& bevel) {
  if (!IsPlainFill(bevel.shape)) return PaintLitEdges(canvas, bevel);
  const VectorPath& outline = bevel.outline;
  const PointF offset = LightOffset(bevel.shape);
  const Argb light = LightOf(bevel.shape);
  PictureKey key("relief");
  key.Add(bevel.fill).Add(bevel.edge).Add(bevel.shape.m_isLettering);
  key.Add(bevel.shape.m_lightAngle).Add(offset.x).Add(offset.y).Add(light);
  const Argb ground = ToArgb(bevel.shape.m_outlineColor);
  DrawBlurred(canvas, outline, bevel.sizeX, key, ground, [&](Canvas& own, const RectF& area) {
    // Many small areas are shaded alike, not from one end of the whole to the other.
    own.Fill(area, bevel.shape.m_isLettering ? Brush(SolidBrush{bevel.edge})
                                             : Brush(bevel.Lit(area, 0xFF000000, bevel.fill)));
    own.Fill(outline, SolidBrush{light});
    own.Clip(outline, ClipMode::Intersect);
    own.Translate(offset.x, offset.y);
    own.Fill(outline, SolidBrush{bevel.fill});
    own.Stroke(outline, Pen(bevel.edge, 4 * bevel.shape.m_growth));
  });
}

void PaintReliefPlate(Canvas& canvas, const Bevel& bevel) {
  PaintRelief(canvas, bevel);
  const VectorPath plate = bevel.InsetOutline(0.5f);
  bevel.FillArea(canvas, plate, SolidBrush{bevel.fill});
  canvas.Stroke(plate, Pen(ToArgb(bevel.shape.m_outlineColor), bevel.shape.m_growth));
}

void PaintInnerShadow(Canvas& canvas, const Bevel& bevel) { bevel.shape.FillShape(canvas); }

void PaintShadowPlate(Canvas& canvas, const Bevel& bevel) {
  const CDiagramObject& shape = bevel.shape;
  shape.FillShape(canvas);
  const VectorPath plate = bevel.InsetOutline(1);
  bevel.FillArea(canvas, plate, SolidBrush{ToArgb(shape.m_fillColor, shape.m_fillAlpha)});
  canvas.Stroke(plate, Pen(ToArgb(shape.m_outlineColor, shape.m_outlineAlpha), shape.m_growth));
}

// --- Only of letters ---

// Rings about them, from the widest to the narrowest.
void PaintRings(Canvas& canvas, const CDiagramObject& shape, const VectorPath& letters) {
  constexpr int kLighter = 5, kFadingIn = 3;
  ColorRef color = shape.m_shadowColor;
  int alpha = 0;
  for (int width = std::clamp(shape.m_effectOffsetX, 0, 500); width > 0; --width) {
    if (shape.m_effectVariant == kLighter) color = LightenWithinRange(color, 3);
    if (shape.m_effectVariant != kLighter && shape.m_effectVariant != kFadingIn) break;
    Pen pen(ToArgb(color, shape.m_effectVariant == kLighter ? 255 : std::min(alpha, 255)),
            static_cast<float>(width));
    pen.join = LineJoin::Round;
    canvas.Stroke(letters, pen);
    alpha += 2;
  }
}

void PaintRingGlow(Canvas& canvas, const Bevel& bevel) {
  const CDiagramObject& shape = bevel.shape;
  const float reach = static_cast<float>(std::clamp(shape.m_effectOffsetX, 0, 500)) / 2 + 1;
  const RectF area = ToFloat(Covering(bevel.outline.Bounds().Inflated(reach, reach)));
  PictureKey key("ring glow");
  key.Add(bevel.outline, Truncate(PointF{area.x, area.y})).Add(shape.m_shadowColor);
  key.Add(shape.m_effectOffsetX).Add(shape.m_effectVariant);
  DrawKept(canvas, area, key, [&](Canvas& own) { PaintRings(own, shape, bevel.outline); });
  if (shape.m_fillOn) PaintOwnFill(canvas, shape, bevel.outline);
}

// A rim and a face whose colours run against each other.
void PaintRim(Canvas& canvas, const Bevel& bevel) {
  const CDiagramObject& shape = bevel.shape;
  VectorPath rim = bevel.outline;
  Pen wide(0xFF000000, std::clamp(bevel.sizeX, 1.f, 500.f));
  wide.join = LineJoin::Round;
  rim.Widen(wide);
  rim.SetRule(FillRule::Winding);
  constexpr std::array<float, 8> kAngles{90, 0, 90, 45, 135, 0, 90, 90};
  const int variant = shape.m_effectVariant;
  const float angle = variant > 0 && variant < static_cast<int>(kAngles.size()) ? kAngles[variant] : 90;
  const Argb second = ToArgb(shape.m_secondColor);
  const bool comesBack = variant == 4 || variant == 6 || variant == 7;
  const auto lit = [&](Argb from, Argb to) {
    LinearGradientBrush brush(rim.Bounds(), angle,
                              comesBack ? BlendStops(from, to, {0, 1, 0}, {0, 0.5f, 1}, MixAsLight)
                                        : std::vector<GradientStop>{{0, from}, {1, to}});
    brush.gammaCorrected = true;
    return brush;
  };
  canvas.Fill(rim, lit(bevel.fill, second));
  bevel.FillArea(canvas, bevel.outline, lit(second, bevel.fill));
}

// The other variants come from older documents.
void PaintSidesOfLetters(Canvas& canvas, const Bevel& bevel) {
  const int variant = bevel.shape.m_effectVariant;
  variant == 8 || variant == 9 ? PaintSlantedSides(canvas, bevel) : PaintRim(canvas, bevel);
}

struct BevelRow {
  using Paint = void (*)(Canvas& canvas, const Bevel& bevel);
  EffectKind kind;
  Paint paint, paintLetters;
};
constexpr BevelRow kBevels[] = {
    {EffectKind::BevelRing, PaintRing, PaintRingGlow},
    {EffectKind::BevelRelief, PaintRelief, PaintRelief},
    {EffectKind::BevelSideFaces, PaintSlantedSides, PaintSidesOfLetters},
    {EffectKind::BevelPathGradient, PaintPathGradient, PaintPathGradient},
    {EffectKind::BevelSoftEdge, PaintSoftEdge, PaintSoftEdge},
    {EffectKind::BevelInnerShadow, PaintInnerShadow, PaintSoftEdge},
    {EffectKind::BevelReliefPlate, PaintReliefPlate, PaintRelief},
    {EffectKind::BevelShadowPlate, PaintShadowPlate, PaintRelief},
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
    if (row.kind == object.m_effectKind)
      (object.m_isLettering ? row.paintLetters : row.paint)(canvas, Bevel(object, form));
}
