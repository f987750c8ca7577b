/*
 * Paints the inside of an object, flat or on the front of its solid or stepped blend. Own colours,
 * where a painter asks for them, go before the fill style; that style then picks a brush or a
 * painter of its own. Geometry is worked out in the object's upright frame, counted from Origin(),
 * and Turned() takes it to where the finished outline already lies. Alpha reaches a fill by one
 * way only: in the colours of its brush, or over the whole once it is painted, so that nothing
 * fades twice.
 */
#include "objects/base/FillPainter.h"

#include <numbers>

#include "objects/base/EffectPainters.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/FillHandles.h"
#include "objects/base/OwnColours.h"
#include "platform/About.h"
#include "platform/PathUtilities.h"

namespace {

// Works the whole alpha into the stops, so a brush made of them must not be faded again. A stop of
// alpha 128 under a whole alpha of 128 comes to 128 * 128 / 255 = 64.
std::vector<GradientStop> OwnStops(const CDiagramObject& object) {
  std::vector<GradientStop> stops = StopsOf(object.m_gradientStops);
  for (GradientStop& stop : stops)
    stop.color = WithAlpha(stop.color, AlphaOf(stop.color) * object.m_wholeAlpha / 255);
  return stops;
}

// The rectangle that a linear gradient runs over: all that the object covers, without its flat shadow.
RectF GradientArea(const CDiagramObject& object, const Rect& covered) {
  const float room = 5 * object.m_growth;
  const Rect bounds = covered.United(object.GetEnvelopeBoundRect());
  // From here on the rectangle counts from Origin(), as the brush and the outline do.
  RectF area = ToFloat(bounds).MovedBy(-object.Origin().x, -object.Origin().y);
  if (object.m_effectKind == EffectKind::None) return area.Inflated(room, room);
  const float dx = static_cast<float>(object.m_effectOffsetX),
              dy = static_cast<float>(object.m_effectOffsetY);
  if (object.m_effectKind == EffectKind::FlatShadow) {
    switch (object.m_shadowDirection) {
      case ShadowDirection::BottomRight:
        area = area.MovedBy(-dx, -dy);
        break;
      case ShadowDirection::TopLeft:
        area = area.MovedBy(dx, dy);
        break;
      case ShadowDirection::BottomLeft:
        area = area.MovedBy(dx, -dy);
        break;
      case ShadowDirection::TopRight:
        area = area.MovedBy(-dx, dy);
        break;
      case ShadowDirection::AllRound:
        // Takes back in advance the growth by dx and dy at the end, so that only `room` is left on
        // each side.
        area = area.Inflated(-dx, -dy);
        break;
      default:
        break;
    }
  }
  return area.Inflated(dx + room, dy + room);
}

// Styles below the multi-stop one are variants of a blend with a middle: even ones from 10 on come back to
// their start colour, odd ones from 9 on start at the end colour.
std::vector<GradientStop> TwoColourStops(const CDiagramObject& object) {
  // The second colour is the start and the fill colour the end. SetupPathGradient has them the
  // other way round.
  const Argb first = ToArgb(object.m_secondColor, object.m_secondAlpha);
  const Argb second = ToArgb(object.m_fillColor, object.m_gradientAlpha);
  const int style = object.m_gradientStyle;
  if (style >= GradientStyle::kMultiStop) return {{0, first}, {1, second}};
  // A midpoint of 0 counts as not set and gives the half. With midpoint 30 and blend 50, style 1
  // has the shares 0, 0.5, 1 at 0, 0.3, 1; style 9 has 1, 0.5, 1 and style 10 has 0, 0.5, 0.
  const float middle =
      object.m_gradientMidPoint > 0 ? static_cast<float>(object.m_gradientMidPoint) / 100 : 0.5f;
  const float from = style >= 9 && style % 2 == 1 ? 1.0f : 0.0f,
              to = style >= 10 && style % 2 == 0 ? 0.0f : 1.0f;
  return BlendStops(first, second, {from, static_cast<float>(object.m_gradientMidBlend) / 100, to},
                    {0, std::clamp(middle, 0.0f, 1.0f), 1}, MixAsLight);
}

}  // namespace

// Area and angle give the axis first; handles that were placed then replace both its ends. They
// are kept as they lie before the turn, so the transform has to stay on the brush in either case.
LinearGradientBrush LinearFill(const CDiagramObject& object) {
  const RectF area = GradientArea(object, object.UprightBounds());
  // One stop alone makes no gradient: such a fill falls back on the two colours.
  const bool isMultiStop =
      object.m_gradientStyle == GradientStyle::kMultiStop && object.m_gradientStops.count > 1;
  LinearGradientBrush brush(area, static_cast<float>(object.m_gradientAngle),
                            isMultiStop ? OwnStops(object) : TwoColourStops(object));
  brush.gammaCorrected = true;
  brush.endColoursGoOn = true;
  if (object.m_fillAxisPlaced && object.m_fillKind == FillKind::LinearGradient) {
    brush.start = object.m_fillHandleStart - object.Origin();
    brush.end = object.m_fillHandleEnd - object.Origin();
  }
  brush.transform = object.Turned();
  return brush;
}

// Tells whether the three handles span an area instead of lying on one line. The cross product is
// compared with a thousandth of both lengths multiplied, which makes it a test of the angle and
// not of the size: (100, 0) and (0, 50) give 5000 against 5, (100, 0) and (50, 0) give 0. A side
// of length zero gives 0 > 0 and so false, which callers rely on when they divide by these
// lengths.
bool HasOwnPlace(const FillStyle& fill) {
  if (!fill.m_fillAxisPlaced) return false;
  // The midpoints of a gradient that was there before lie on its axis.
  constexpr float kFlat = 1e-3f;
  const PointF across = fill.m_fillHandleEnd - fill.m_fillHandleStart,
               down = fill.m_midpointHandle1 - fill.m_fillHandleStart;
  return std::abs(across.x * down.y - across.y * down.x) >
         kFlat * std::hypot(across.x, across.y) * std::hypot(down.x, down.y);
}

// A texture with a place of its own is stretched once over its handles; without one it is tiled by
// TextureFill.
bool ShowsPhoto(const FillStyle& fill) { return fill.m_fillKind == FillKind::Texture && HasOwnPlace(fill); }

// Rewrites the fill in the object's own frame so that it shows on the page as before. The rotation
// and flips must already be those it will be painted with, since they are undone here and Turned()
// puts them back.
void KeepFillOnPage(CDiagramObject& object, int degrees) {
  if (object.m_fillKind == FillKind::StepGradient) {
    // Two flips together are a half turn and mirror nothing; just one of them reverses the sense
    // of the angle.
    const bool isMirrored = object.m_flipHorizontal != object.m_flipVertical;
    const int angle = (isMirrored ? -object.m_gradientAngle : object.m_gradientAngle) +
                      (object.m_flipHorizontal ? 180 : 0) - object.m_rotation;
    // The remainder can be negative in C++, hence the second step: angle 30 on an object turned by
    // 90 gives -60 and is kept as 300.
    object.m_gradientAngle = (angle % 360 + 360) % 360;
  }
  // An axis that is placed already lies in the object's frame, and taking it there again would
  // turn it twice.
  if (object.m_fillKind != FillKind::LinearGradient || object.m_fillAxisPlaced) return;
  const RectF area = GradientArea(object, object.GetBoundRect());
  // Made only for the ends it works out from area and angle, so it needs no stops.
  const LinearGradientBrush brush(area, static_cast<float>(object.m_gradientAngle), {});
  // QTransform applies the left factor first: the axis turns about the middle of the area, then
  // the object's own turn is taken off.
  const QTransform toFrame = About(area.Centre(), QTransform().rotate(degrees)) * object.Turned().inverted();
  object.m_fillHandleStart = Mapped(toFrame, brush.start) + object.Origin();
  object.m_fillHandleEnd = Mapped(toFrame, brush.end) + object.Origin();
  object.m_fillAxisPlaced = true;
}

// Positions are clamped before sorting, and the sort is stable: stops at the same position keep
// their order, and with it the side on which each colour of a hard edge lies. A count of 0 or less
// gives an empty list.
std::vector<GradientStop> StopsOf(const GradientStops& stops) {
  std::vector<GradientStop> list;
  for (int i = 0; i < std::clamp(stops.count, 0, GradientStops::kCapacity); ++i)
    list.push_back({std::clamp(stops.positions[i], 0.0f, 1.0f), stops.colors[i]});
  std::ranges::stable_sort(list, {}, &GradientStop::position);
  return list;
}

namespace {

// Tiled from where the object's own points count, less the offset.
Brush TextureFill(const CDiagramObject& object) {
  // The offset is in units of the unscaled picture, so it is scaled as well: with offset 10 and
  // scale 2, picture point 10 lands at 20 - 20 = 0.
  const double scaleX = object.m_textureScaleX, scaleY = object.m_textureScaleY;
  const QTransform place(scaleX, 0, 0, scaleY, -object.m_textureOffsetX * scaleX,
                         -object.m_textureOffsetY * scaleY);
  return TextureBrush{{}, {}, place * TextureTurn(object), object.m_textureFile};
}

// Needs handles for which HasOwnPlace() holds, as it divides by both their lengths. The whole
// alpha is applied in the draw call, so this must not go through PaintFaded.
void PaintPhoto(Canvas& canvas, const CDiagramObject& object, const VectorPath& area) {
  const Point pixels = object.m_textureFile.Size();
  if (pixels == Point{}) return;
  const PointF corner = object.m_fillHandleStart - object.Origin(),
               across = object.m_fillHandleEnd - object.m_fillHandleStart,
               down = object.m_midpointHandle1 - object.m_fillHandleStart;
  const float width = std::hypot(across.x, across.y), height = std::hypot(down.x, down.y);
  const CanvasState state(canvas);
  // Clipped before the transform is set, because the area is already turned and the picture is
  // not.
  canvas.Clip(area, ClipMode::Intersect);
  // The axes have length one, so the picture keeps its size in page units; they need not be at
  // right angles, and then the picture is slanted.
  canvas.Transform(
      QTransform(across.x / width, across.y / width, down.x / height, down.y / height, corner.x, corner.y) *
      object.Turned());
  // The side that needs more pixels decides: 400 by 200 pixels over 100 by 100 units give 0.25 and
  // 0.5, so 0.5 times the canvas scale is loaded.
  const double scale =
      canvas.PictureScale() * std::max(width / ToFloat(pixels).x, height / ToFloat(pixels).y);
  canvas.Draw(object.m_textureFile.Load(scale), {0, 0, width, height}, {},
              static_cast<float>(object.m_wholeAlpha) / 255);
}

void FillRadialSpot(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline) {
  const SolidBrush ground{ToArgb(object.m_fillColor)};
  if (object.m_radialSpotRadius <= 0 || object.m_gradientStops.count < 1) return canvas.Fill(outline, ground);
  const float radius = object.m_radialSpotRadius;
  // Only the centre is mapped. A circle looks the same after turns and flips, so the radius can
  // stay.
  const PointF centre = Mapped(object.Turned(), object.m_radialSpotCentre);
  VectorPath spot;
  spot.AddEllipse({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius});
  PathGradientBrush gradient(spot, 0xFFFFFFFF, 0xFFFFFFFF);
  // StopsOf and not OwnStops: the whole alpha comes later, from PaintFaded.
  gradient.stops = StopsOf(object.m_gradientStops);
  const auto isOpaque = [](const GradientStop& stop) { return AlphaOf(stop.color) == 255; };
  if (std::ranges::all_of(gradient.stops, isOpaque)) {
    canvas.Fill(outline, ground);
  } else {
    // What shows through the spot lies below the object, and round the spot its rim goes on.
    const CanvasState around(canvas);
    canvas.Clip(spot, ClipMode::Exclude);
    canvas.Fill(outline, SolidBrush{gradient.stops.front().color});
  }
  const CanvasState state(canvas);
  // The spot may reach past the outline.
  canvas.Clip(outline, ClipMode::Intersect);
  canvas.Fill(spot, gradient);
}

// As one picture: what lies one over the other within the fill would show through.
void PaintFaded(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline,
                const std::function<void(Canvas&, const VectorPath&)>& fill) {
  const RectF area = ToFloat(Covering(outline.Bounds()));
  if (area.IsEmpty()) return;
  const float scale = SoftPictureScale(canvas, area);
  // The outline is not added to the key: the picture is filled up to its rectangle, and the
  // outline only clips it when it is drawn.
  PictureKey key("faded fill");
  AddFill(key, object, Truncate(PointF{area.x, area.y}));
  key.Add(scale).Add(area.width).Add(area.height);
  const Picture picture = CachedPicture(key, [&] {
    VectorPath all;
    all.AddRectangle(area);
    return Picture(PaintSoftPicture(area, scale, [&](Canvas& own) { fill(own, all); }));
  });
  const CanvasState state(canvas);
  canvas.Clip(outline, ClipMode::Intersect);
  canvas.Draw(picture, area, {}, static_cast<float>(object.m_wholeAlpha) / 255);
}

PathGradientBrush OutlineGradient(const CDiagramObject& object, const VectorPath& outline) {
  PathGradientBrush gradient(outline, 0xFFFFFFFF, 0xFFFFFFFF);
  object.SetupPathGradient(gradient);
  return gradient;
}

// Leaves the whole alpha out, which its caller sees to. The brush counts only for kinds without a
// painter of their own.
void FillOpaque(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, const Brush& brush) {
  if (object.m_fillKind == FillKind::RadialSpot)
    FillRadialSpot(canvas, object, outline);
  else if (object.m_fillKind == FillKind::StepGradient)
    FillStepGradient(canvas, object, outline);
  else
    canvas.Fill(outline, brush);
}

}  // namespace

// Kinds that FillOutline paints without the brush get the solid one here, too.
Brush FillBrush(const CDiagramObject& object) {
  if (object.m_fillKind == FillKind::LinearGradient) return LinearFill(object);
  if (object.m_fillKind == FillKind::Texture) return TextureFill(object);
  return SolidBrush{ToArgb(object.m_fillColor, object.m_fillAlpha)};
}

// Expects the outline already turned. A photo is taken out first, as it is a texture by kind but
// does its own fading.
void FillOutline(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline,
                 const Brush& brush) {
  if (ShowsPhoto(object)) return PaintPhoto(canvas, object, outline);
  switch (object.m_fillKind) {
    case FillKind::PathGradient:
      canvas.Fill(outline, OutlineGradient(object, outline));
      break;
    case FillKind::RadialSpot:
    case FillKind::StepGradient:
    case FillKind::Texture: {
      const auto fill = [&](Canvas& target, const VectorPath& area) {
        FillOpaque(target, object, area, brush);
      };
      if (object.m_wholeAlpha == 255)
        fill(canvas, outline);
      else
        PaintFaded(canvas, object, outline, fill);
      break;
    }
    default:
      canvas.Fill(outline, brush);
  }
}

// For other kinds and styles the brush stays as the caller made it. Position 0 of the stops is the
// rim, so of two colours the fill colour lies at the outline and the second at the centre.
void CDiagramObject::SetupPathGradient(PathGradientBrush& brush) const {
  if (m_fillKind != FillKind::PathGradient) return;
  if (m_gradientStyle == GradientStyle::kMultiStop) {
    if (IsPlaced(m_radialSpotCentre)) brush.centre = Mapped(Turned(), m_radialSpotCentre);
    if (m_gradientStops.count > 1) brush.stops = OwnStops(*this);
    brush.focusScale = {m_gradientFocusScaleX, m_gradientFocusScaleY};
  } else if (m_gradientStyle == GradientStyle::kTwoColours ||
             (m_objectKind == ObjectKind::Curve && m_gradientStyle == GradientStyle::kTwoColoursOfCurve)) {
    // The focus offsets are lengths here but shares of half the box in LobesOf: 0.5 in a box 200
    // wide moves this centre by 0.5 and that one by 50.
    brush.centre =
        Mapped(Turned(), OwnBox().Centre() + PointF{m_gradientFocusOffsetX, m_gradientFocusOffsetY});
    brush.stops = {{0, ToArgb(m_fillColor, m_gradientAlpha)}, {1, ToArgb(m_secondColor, m_secondAlpha)}};
    brush.focusScale = {m_gradientFocusScaleX, m_gradientFocusScaleY};
  }
}

// Centre and directions are given before the object's turn. Placed handles replace the centre and
// the first direction, while the number of lobes still comes from the style.
StepLobes LobesOf(const CDiagramObject& object) {
  const RectF box = object.OwnBox();
  StepLobes lobes = object.m_gradientStyle == 19   ? StepLobes{45, 4}
                    : object.m_gradientStyle == 20 ? StepLobes{90, 2}
                    : object.m_gradientStyle == 21 ? StepLobes{-90, 3}
                                                   : StepLobes{static_cast<float>(object.m_gradientAngle), 1};
  lobes.centre = {box.Centre().x + box.width / 2 * object.m_gradientFocusOffsetX,
                  box.Centre().y + box.height / 2 * object.m_gradientFocusOffsetY};
  if (!HasOwnPlace(object)) return lobes;
  const PointF way = object.m_fillHandleEnd - object.m_fillHandleStart;
  lobes.centre = object.m_fillHandleStart - object.Origin();
  lobes.first = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  return lobes;
}

void FillStepGradient(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline) {
  const StepLobes lobes = LobesOf(object);
  constexpr int kMostSteps = 256;
  const int wanted = object.m_gradientSteps;
  // Too few steps mean the finest blend, not the coarsest: 2 steps with four lobes become 256, as
  // does 0 with one lobe.
  const int steps = std::min(wanted < (lobes.count > 1 ? 3 : 1) ? 256 : wanted, kMostSteps);
  const PointF centre = lobes.centre;
  const PointF seen = Mapped(object.Turned(), centre);
  const RectF covered = outline.Bounds().United({seen.x, seen.y, 0, 0});
  // The pies must reach the farthest point of the outline even from a centre outside it, so the
  // centre is taken into the rectangle whose diagonal this is.
  const float reach = std::hypot(covered.width, covered.height);
  const RectF disc{centre.x - reach, centre.y - reach, 2 * reach, 2 * reach};
  // Each colour but the one on the axis shows on both sides of it, hence 2 * steps - 1 slices. One
  // lobe of 3 steps has slices of 72 degrees, and its pies sweep 360, 216 and 72 degrees.
  const float sector = 360.0f / static_cast<float>(lobes.count),
              slice = sector / static_cast<float>(2 * steps - 1);

  const CanvasState state(canvas);
  canvas.Clip(outline, ClipMode::Intersect);
  canvas.Transform(object.Turned());
  // Every colour paints over the one before it, from the outermost sector to the axis: no seams between
  // slices.
  for (int k = steps - 1; k >= 0; --k) {
    const auto part = [&](int from, int to) {
      // Step 0, on the axis, is the fill colour and the last step the second one. A single step
      // would divide by zero.
      return steps == 1 ? from : from + (to - from) * k / (steps - 1);
    };
    const ColorRef fill = object.m_fillColor, second = object.m_secondColor;
    const SolidBrush brush{
        ToArgb(MakeColorRef(part(RedOf(fill), RedOf(second)), part(GreenOf(fill), GreenOf(second)),
                            part(BlueOf(fill), BlueOf(second))))};
    const float half = (static_cast<float>(k) + 0.5f) * slice;
    VectorPath slices;
    for (int lobe = 0; lobe < lobes.count; ++lobe)
      slices.AddPie(disc, lobes.first + static_cast<float>(lobe) * sector - half, 2 * half);
    canvas.Fill(slices, brush);
  }
}

namespace {

bool IsSmoothGradient(const FillStyle& fill) {
  return fill.m_fillKind == FillKind::LinearGradient || fill.m_fillKind == FillKind::PathGradient;
}

// Whether the fill has other colours than the two that fade by themselves.
bool FadesAsWhole(const FillStyle& fill) {
  using enum FillKind;
  return fill.m_fillKind == RadialSpot || fill.m_fillKind == StepGradient || fill.m_fillKind == Texture ||
         (IsSmoothGradient(fill) && fill.m_gradientStyle == GradientStyle::kMultiStop);
}

}  // namespace

// For two colours that differ in alpha this is the larger one, so setting the result again with
// SetFillAlpha makes them equal.
int FillAlphaOf(const FillStyle& fill) {
  if (FadesAsWhole(fill)) return fill.m_wholeAlpha;
  if (fill.m_fillKind == FillKind::Pattern) return 255;
  return IsSmoothGradient(fill) ? std::max(fill.m_gradientAlpha, fill.m_secondAlpha) : fill.m_fillAlpha;
}

void SetFillAlpha(FillStyle& fill, int alpha) {
  // Clamped before the cast, which would otherwise wrap 300 round to 44.
  const auto value = static_cast<std::uint8_t>(std::clamp(alpha, 0, 255));
  fill.m_fillAlpha = value;
  if (FadesAsWhole(fill)) fill.m_wholeAlpha = value;
  if (IsSmoothGradient(fill)) fill.m_gradientAlpha = fill.m_secondAlpha = value;
}

static bool HasOneColour(const FillStyle& fill) {
  return !fill.m_fillOn || fill.m_fillKind == FillKind::None || fill.m_fillKind == FillKind::Solid;
}

bool IsPlainFill(const CDiagramObject& object) { return !OwnColours::Of(object) && HasOneColour(object); }

// Does not ask m_fillOn, and FillKind::None would end in the solid brush: the caller has to know
// that there is a fill to paint.
void PaintOwnFill(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline) {
  if (object.m_fillKind == FillKind::Pattern)
    PaintPatternFill(canvas, object, outline);
  else
    FillOutline(canvas, object, outline, FillBrush(object));
}

void PaintInside(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline) {
  if (const OwnColours* colours = OwnColours::Of(object))
    colours->FillInside(canvas, outline);
  else
    PaintOwnFill(canvas, object, outline);
}

// Paints the fill style itself, even where PaintInside would take own colours.
void PaintFillBelowStroke(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline) {
  const CanvasState state(canvas);
  if (!object.m_noOutline) canvas.GoWithStroke(object.m_outlineWidth);
  PaintOwnFill(canvas, object, outline);
}

// For an area that need not be the object's outline. A path gradient takes its shape from the
// outline it is built on, so the brush is made from the object's and only the filling uses the
// area.
void PaintOwnFillWithin(Canvas& canvas, const CDiagramObject& object, const VectorPath& area) {
  if (object.m_fillKind != FillKind::PathGradient) return PaintOwnFill(canvas, object, area);
  // Beyond its outline it paints nothing, and where parts of that overlap are no holes.
  VectorPath outline = *object.OutlinePath();
  // Both steps are needed: under the winding rule, overlapping figures that run in opposite
  // directions cancel out and would still leave a hole.
  AlignFigures(outline);
  outline.SetRule(FillRule::Winding);
  canvas.Fill(area, OutlineGradient(object, outline));
}

void PaintFillWithin(Canvas& canvas, const CDiagramObject& object, const VectorPath& area) {
  if (const OwnColours* colours = OwnColours::Of(object))
    colours->FillInside(canvas, area);
  else
    PaintOwnFillWithin(canvas, object, area);
}

namespace {

// From where the flat object lies to the front of its solid or stepped blend.
QTransform ToFront(const CDiagramObject& object) {
  if (object.m_threeDMode == ThreeDMode::SteppedBlend) {
    // Steps count from 0, so the last one is the front.
    const PointF way = StepOfBlend(object, object.BlendSteps() - 1);
    return QTransform::fromTranslate(way.x, way.y);
  }
  VectorPath corners;
  corners.AddRectangle(object.OutlinePath()->Bounds());
  const auto polygon = [&] {
    QPolygonF points;
    for (const PointF point : corners.Points()) points << QPointF(point.x, point.y);
    // quadToQuad takes exactly four points, and the path may carry more to close itself.
    return points.first(4);
  };
  // Has to be read before MoveToFront changes the corners, as the second call of polygon() reads
  // the same path.
  const QPolygonF flat = polygon();
  MoveToFront(object, corners);
  QTransform transform;
  QTransform::quadToQuad(flat, polygon(), transform);
  return transform;
}

// Gradients, textures and photos show on the front, too, also below the shades of a shape's pieces. One
// colour is there already.
void PaintFillOnFront(Canvas& canvas, const CDiagramObject& object) {
  const bool hasOwnFront =
                 object.m_threeDMode == ThreeDMode::SteppedBlend && object.m_threeDFront.IsShown(object),
             hidesFill = object.m_objectKind != ObjectKind::Shape && OwnColours::Of(object);
  if (hasOwnFront || hidesFill || HasOneColour(object)) return;
  const VectorPath outline = CoveredArea(object, *object.OutlinePath());
  const QTransform toFront = ToFront(object);
  const auto paint = [&](Canvas& own) {
    const CanvasState state(own);
    own.Transform(toFront);
    PaintOwnFill(own, object, outline);
  };
  // Without perspective the fill is drawn straight onto the canvas and no picture is needed.
  if (toFront.isAffine()) return paint(canvas);
  // Vector formats know no perspective.
  VectorPath front = outline;
  MoveToFront(object, front);
  const RectF area = ToFloat(Covering(front.Bounds()));
  const Point origin = Truncate(PointF{area.x, area.y});
  PictureKey key("fill in space");
  // Here the moved outline belongs in the key, since it shapes the picture itself.
  key.Add(front, origin);
  AddFill(key, object, origin);
  DrawKept(canvas, area, key, paint);
}

}  // namespace

// The body comes first and the fill over its front. False means that nothing was painted, also for
// an extrusion that has no mesh.
bool PaintInSpace(Canvas& canvas, const CDiagramObject& object) {
  const bool isBlend = object.m_threeDMode == ThreeDMode::SteppedBlend;
  const bool isSolid = object.m_threeDMode == ThreeDMode::Extrusion && object.ExtrusionMesh();
  if (isSolid) object.DrawExtrusion(canvas);
  if (isBlend) object.FillBlend(canvas);
  if (isSolid || isBlend) PaintFillOnFront(canvas, object);
  return isSolid || isBlend;
}
