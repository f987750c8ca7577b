#include "objects/base/FillHandles.h"

#include <numbers>

#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"

namespace {

constexpr float kEndSide = 16;
constexpr float kEndInnerSide = 12;
constexpr float kMidpointSide = 8;
// Within this distance an end takes over the other's coordinate, so that an axis can be made exactly upright.
constexpr float kSnapDistance = 3;

struct FillHandle {
  int number;
  PointF centre;
  float side;
  Argb color;
  bool isEnd = false;

  RectF Box(float length) const { return {centre.x - length / 2, centre.y - length / 2, length, length}; }
};

bool IsLinear(const FillStyle& fill) { return fill.m_fillKind == FillKind::LinearGradient; }
bool HasStops(const FillStyle& fill) { return fill.m_gradientStyle == GradientStyle::kMultiStop; }
int StopCount(const FillStyle& fill) {
  return std::clamp(fill.m_gradientStops.count, 0, GradientStops::kCapacity);
}

// Stops count from the start of a linear gradient, from the end of every other.
PointF FirstStop(const FillStyle& fill) {
  return IsLinear(fill) ? fill.m_fillHandleStart : fill.m_fillHandleEnd;
}
PointF LastStop(const FillStyle& fill) {
  return IsLinear(fill) ? fill.m_fillHandleEnd : fill.m_fillHandleStart;
}

// In the order in which they are tried below the mouse.
std::vector<FillHandle> HandlesOf(const FillStyle& fill) {
  std::vector<FillHandle> handles;
  if (HasStops(fill)) {
    const GradientStops& stops = fill.m_gradientStops;
    const int count = StopCount(fill);
    for (int i = 0; i < count; ++i) {
      const bool isEnd = i == 0 || i == count - 1;
      const float position = i == 0 ? 0 : isEnd ? 1 : stops.positions[i];
      handles.push_back(
          {i + 1, Between(FirstStop(fill), LastStop(fill), position), kEndSide, stops.colors[i], isEnd});
    }
    return handles;
  }
  handles = {{1, fill.m_fillHandleStart, kEndSide, ToArgb(fill.m_secondColor, fill.m_secondAlpha), true},
             {2, fill.m_fillHandleEnd, kEndSide, ToArgb(fill.m_fillColor, fill.m_gradientAlpha), true},
             {3, fill.m_midpointHandle1, kMidpointSide, 0xFF0000FF}};
  if (IsLinear(fill)) handles.push_back({4, fill.m_midpointHandle2, kMidpointSide, 0xFFFF0000});
  return handles;
}

PointF Snapped(PointF point, PointF to) {
  if (std::abs(point.x - to.x) <= kSnapDistance) point.x = to.x;
  if (std::abs(point.y - to.y) <= kSnapDistance) point.y = to.y;
  return point;
}

// Of the part that a point takes of the axis, seen from one end. It never reaches the other.
float PartOfAxis(PointF from, PointF point, float length) {
  const float part = length > 0 ? Distance(from, point) / length : 0;
  return part > 1 ? 0.99f : part;
}

void DragStop(FillStyle& fill, int handle, PointF to) {
  const int count = StopCount(fill);
  PointF& first = IsLinear(fill) ? fill.m_fillHandleStart : fill.m_fillHandleEnd;
  PointF& last = IsLinear(fill) ? fill.m_fillHandleEnd : fill.m_fillHandleStart;
  if (handle == 1)
    first = Snapped(to, last);
  else if (handle == count)
    last = Snapped(to, first);
  else if (handle < count)
    fill.m_gradientStops.positions[handle - 1] = PartOfAxis(first, to, Distance(first, last));
}

void DragMidpoint(FillStyle& fill, PointF& midpoint, int& percent, PointF to) {
  const PointF start = fill.m_fillHandleStart, end = fill.m_fillHandleEnd;
  const float length = Distance(start, end);
  if (length == 0) return;
  const auto within = [](float at, float a, float b) {
    return std::clamp(at, std::min(a, b), std::max(a, b));
  };
  if (start.y == end.y)
    midpoint = {within(to.x, start.x, end.x), start.y};
  else if (start.x == end.x)
    midpoint = {start.x, within(to.y, start.y, end.y)};
  else
    midpoint = Between(end, start, PartOfAxis(end, to, length));
  percent = Truncate(100 * Distance(midpoint, start) / length);
}

void PutMidpointsOnAxis(FillStyle& fill);

void DragTwoColours(FillStyle& fill, int handle, PointF to) {
  if (handle == 3) DragMidpoint(fill, fill.m_midpointHandle1, fill.m_gradientMidPoint, to);
  if (handle == 4) DragMidpoint(fill, fill.m_midpointHandle2, fill.m_gradientMidBlend, to);
  if (handle > 2) return;
  if (handle == 1)
    fill.m_fillHandleStart = Snapped(to, fill.m_fillHandleEnd);
  else
    fill.m_fillHandleEnd = Snapped(to, fill.m_fillHandleStart);
  PutMidpointsOnAxis(fill);
}

// Whole degrees from 0 to 359, clockwise from the right.
int DirectionOf(PointF from, PointF to) {
  const double degrees = std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi;
  constexpr double kRounding = 1e-4;
  return Truncate(degrees < 0 ? degrees + 360 + kRounding : degrees + kRounding) % 360;
}

// A fill without an axis counts as a gradient from its colour to the same one: it looks no different.
void TakeAxis(FillStyle& fill) {
  using enum FillKind;
  if (fill.m_fillKind == LinearGradient || fill.m_fillKind == PathGradient || fill.m_fillKind == RadialSpot)
    return;
  fill.m_fillKind = LinearGradient;
  fill.m_gradientStyle = 1;
  fill.m_secondColor = fill.m_fillColor;
  fill.m_secondAlpha = fill.m_gradientAlpha = fill.m_fillAlpha;
  fill.m_fillOn = true;
  fill.m_fillAxisPlaced = false;
}

// Between two like colours nothing could be seen.
void TellEndsApart(FillStyle& fill) {
  constexpr ColorRef kWhite = 0xFFFFFF, kGrey = MakeColorRef(160, 160, 160);
  if (HasStops(fill) || fill.m_secondColor != fill.m_fillColor) return;
  fill.m_fillColor = fill.m_secondColor == kWhite ? kGrey : kWhite;
}

void PutMidpointsOnAxis(FillStyle& fill) {
  const auto onAxis = [&](int percent) {
    return Between(fill.m_fillHandleStart, fill.m_fillHandleEnd, static_cast<float>(percent) / 100);
  };
  fill.m_midpointHandle1 = onAxis(fill.m_gradientMidPoint);
  fill.m_midpointHandle2 = onAxis(fill.m_gradientMidBlend);
}

// Of a direction in the frame, from 0 to 359 degrees.
int AngleOnPage(const TurnStyle& turn, int degrees) {
  degrees = (degrees + turn.m_rotation) % 360;
  if (turn.m_flipHorizontal) degrees = 180 - degrees;
  if (turn.m_flipVertical) degrees = -degrees;
  return (degrees + 720) % 360;
}

// Whether that handle places the axis rather than a colour on it.
bool IsEnd(const FillStyle& fill, int handle) {
  return HasStops(fill) ? handle == 1 || handle == StopCount(fill) : handle <= 2;
}

// The angle and middle of all its slices would follow from another frame.
void PlaceSteps(CDiagramObject& object) {
  constexpr float kReach = 100;
  const StepLobes lobes = LobesOf(object);
  const float angle = lobes.first * std::numbers::pi_v<float> / 180;
  const PointF way{kReach * std::cos(angle), kReach * std::sin(angle)};
  object.m_fillHandleStart = lobes.centre + object.Origin();
  object.m_fillHandleEnd = object.m_fillHandleStart + way;
  object.m_midpointHandle1 = object.m_fillHandleStart + PointF{-way.y, way.x};
  object.m_fillAxisPlaced = true;
}

// So would the middle of two colours; a gradient of stops has a place for it.
void PlaceRoundMiddle(CDiagramObject& object) {
  const bool hasFocus = object.m_gradientFocusScaleX != 0 || object.m_gradientFocusScaleY != 0;
  if (object.m_gradientStyle != GradientStyle::kTwoColours || hasFocus) return;
  object.m_radialSpotCentre =
      object.OwnBox().Centre() + PointF{object.m_gradientFocusOffsetX, object.m_gradientFocusOffsetY};
  object.m_gradientStyle = GradientStyle::kMultiStop;
  GradientStops& stops = object.m_gradientStops;
  stops = {};
  stops.count = 2;
  stops.positions[1] = 1;
  stops.colors[0] = ToArgb(object.m_fillColor, object.m_gradientAlpha);
  stops.colors[1] = ToArgb(object.m_secondColor, object.m_secondAlpha);
  for (size_t i = 0; i < 2; ++i) stops.alphas[i] = static_cast<float>(AlphaOf(stops.colors[i]));
  object.m_wholeAlpha = 255;
}

// Counted in whole pixels of its picture.
void MoveTextureBy(CDiagramObject& object, PointF distance) {
  const PointF way = Mapped(TextureTurn(object).inverted(), distance);
  const auto pixels = [](float units, float scale) {
    return scale > 0 ? static_cast<int>(std::lround(std::clamp(units / scale, -1e8f, 1e8f))) : 0;
  };
  object.m_textureOffsetX -= pixels(way.x, object.m_textureScaleX);
  object.m_textureOffsetY -= pixels(way.y, object.m_textureScaleY);
}

}  // namespace

void KeepFillTurned(CDiagramObject& object) {
  const QTransform toPage = object.ToPage();
  if (object.m_fillKind == FillKind::PathGradient) PlaceRoundMiddle(object);
  if (object.m_fillKind == FillKind::StepGradient) PlaceSteps(object);
  if (object.m_fillKind == FillKind::LinearGradient) {
    object.Fill() = FillAsShown(object);
    object.m_fillAxisPlaced = true;
  } else {
    for (PointF* point : {&object.m_fillHandleStart, &object.m_fillHandleEnd, &object.m_midpointHandle1,
                          &object.m_midpointHandle2})
      if (object.m_fillAxisPlaced || IsPlaced(*point)) *point = Mapped(toPage, *point);
  }
  if (IsPlaced(object.m_radialSpotCentre))
    object.m_radialSpotCentre = Mapped(object.Turned(), object.m_radialSpotCentre);
  object.m_gradientAngle = AngleOnPage(object, object.m_gradientAngle);
}

void TakeTexture(CDiagramObject& object, const PictureFile& file) {
  object.m_textureFile = file;
  object.m_textureOffsetX = object.m_textureOffsetY = 0;
  object.m_textureScaleX = object.m_textureScaleY = 1;
  object.m_textureAngle = WholeTurnOf(object) % 360;
  object.m_textureMirrored = false;
}

QTransform TextureTurn(const FillStyle& fill) {
  return QTransform::fromScale(fill.m_textureMirrored ? -1 : 1, 1) * QTransform().rotate(fill.m_textureAngle);
}

void TurnWithTexture(CDiagramObject& object, const QTransform& onPage, const std::function<void()>& turn) {
  if (object.m_fillKind != FillKind::Texture || ShowsPhoto(object)) return turn();
  // Where its first pixel lies: there it must lie afterwards, too.
  const auto first = [&] {
    const PointF way{-static_cast<float>(object.m_textureOffsetX) * object.m_textureScaleX,
                     -static_cast<float>(object.m_textureOffsetY) * object.m_textureScaleY};
    return object.Origin() + Mapped(TextureTurn(object), way);
  };
  const PointF to = Mapped(onPage, first());
  turn();
  const QTransform after = TextureTurn(object) * onPage;
  object.m_textureMirrored = after.determinant() < 0;
  // Its second direction isn't turned round by that.
  object.m_textureAngle = qRound(std::atan2(-after.m21(), after.m22()) * 180 / std::numbers::pi);
  MoveTextureBy(object, to - first());
}

void MoveFillBy(CDiagramObject& object, PointF distance) {
  if (IsPlaced(object.m_radialSpotCentre)) object.m_radialSpotCentre += distance;
  if (!object.m_textureFile.IsEmpty()) MoveTextureBy(object, distance);
}

FillStyle FillAsShown(const CDiagramObject& object) {
  FillStyle shown = object.Fill();
  TakeAxis(shown);
  const PointF origin = object.Origin();
  if (IsLinear(shown) && !shown.m_fillAxisPlaced) {
    const LinearGradientBrush brush = LinearFill(object);
    shown.m_fillHandleStart = brush.start + origin;
    shown.m_fillHandleEnd = brush.end + origin;
  } else if (!IsLinear(shown)) {
    // The spot moves and grows with the object.
    constexpr float kBeyondEdge = 8;
    const RectF box = ToFloat(object.m_rect);
    const PointF way =
        IsPlaced(object.m_fillHandleStart) ? object.m_fillHandleEnd - object.m_fillHandleStart : PointF{1, 0};
    const PointF focus{box.width * object.m_gradientFocusOffsetX / 2,
                       box.height * object.m_gradientFocusOffsetY / 2};
    shown.m_fillHandleStart =
        IsPlaced(object.m_radialSpotCentre) ? object.m_radialSpotCentre + origin : box.Centre() + focus;
    const float radius = object.m_radialSpotRadius > 0
                             ? object.m_radialSpotRadius
                             : box.Right() + kBeyondEdge - shown.m_fillHandleStart.x;
    const float length = std::hypot(way.x, way.y);
    shown.m_fillHandleEnd =
        shown.m_fillHandleStart + (length > 0 ? way * (radius / length) : PointF{radius, 0});
  }
  const QTransform toPage = object.ToPage();
  for (PointF* point : {&shown.m_fillHandleStart, &shown.m_fillHandleEnd}) *point = Mapped(toPage, *point);
  PutMidpointsOnAxis(shown);
  return shown;
}

void InitFillHandles(CDiagramObject& object) {
  const PointF start = object.m_fillHandleStart, end = object.m_fillHandleEnd;
  if (start.x != -1 && start.y != -1 && end.x != -1 && end.y != -1) return;
  const RectF box = ToFloat(object.m_rect);
  const PointF centre = box.Centre();
  constexpr float kBeyondEdge = 8;
  if (IsLinear(object)) {
    const double reach = std::hypot(box.width, box.height) / 2 + kBeyondEdge;
    const double angle = object.m_gradientAngle * std::numbers::pi / 180;
    const PointF half{static_cast<float>(reach * std::cos(angle)),
                      static_cast<float>(reach * std::sin(angle))};
    object.m_fillHandleStart = centre - half;
    object.m_fillHandleEnd = centre + half;
  } else {
    object.m_fillHandleStart = centre + PointF{box.width * object.m_gradientFocusOffsetX / 2,
                                               box.height * object.m_gradientFocusOffsetY / 2};
    object.m_fillHandleEnd = {box.Right() + kBeyondEdge, centre.y};
    object.m_radialSpotRadius = Distance(object.m_fillHandleStart, object.m_fillHandleEnd);
    object.m_radialSpotCentre = object.m_fillHandleStart - object.Origin();
  }
  object.m_midpointHandle1 = object.m_midpointHandle2 =
      Between(object.m_fillHandleStart, object.m_fillHandleEnd, 0.5f);
}

int HitTestFillHandle(const CDiagramObject& object, PointF point, float pixel) {
  for (const FillHandle& handle : HandlesOf(FillAsShown(object)))
    if (handle.Box(handle.side * pixel).Contains(point)) return handle.number;
  return 0;
}

void DragFillHandle(CDiagramObject& object, int handle, PointF to) {
  if (handle <= 0) return;
  FillStyle fill = FillAsShown(object);
  if (HasStops(fill))
    DragStop(fill, handle, to);
  else
    DragTwoColours(fill, handle, to);
  const QTransform fromPage = object.ToPage().inverted();
  for (PointF* point :
       {&fill.m_fillHandleStart, &fill.m_fillHandleEnd, &fill.m_midpointHandle1, &fill.m_midpointHandle2})
    *point = Mapped(fromPage, *point);
  TellEndsApart(fill);
  object.Fill() = fill;
  // Colours on the axis leave it where it is.
  if (!IsEnd(object, handle)) return;
  object.m_fillAxisPlaced = IsLinear(object);
  object.m_gradientAngle = DirectionOf(object.m_fillHandleStart, object.m_fillHandleEnd);
  object.m_radialSpotCentre = object.m_fillHandleStart - object.Origin();
  object.m_radialSpotRadius = Distance(object.m_fillHandleStart, object.m_fillHandleEnd);
}

void SetFillHandleColor(CDiagramObject& object, int handle, ColorRef color, int alpha) {
  alpha = std::clamp(alpha, 0, 255);
  TakeAxis(object);
  if (HasStops(object)) {
    if (handle <= 0 || handle > StopCount(object)) return;
    object.m_gradientStops.colors[handle - 1] = ToArgb(color, alpha);
    object.m_gradientStops.alphas[handle - 1] = static_cast<float>(alpha);
  } else if (handle == 1) {
    object.m_secondColor = color;
    object.m_secondAlpha = static_cast<std::uint8_t>(alpha);
  } else if (handle == 2) {
    object.m_fillColor = color;
    object.m_gradientAlpha = static_cast<std::uint8_t>(alpha);
  }
}

void DrawFillHandles(Canvas& canvas, const CDiagramObject& object, int grabbed, float pixel) {
  const Pen blue(0xFF0000FF, pixel), black(0xFF000000, 2 * pixel);
  const FillStyle fill = FillAsShown(object);
  VectorPath axis;
  axis.AddLine(fill.m_fillHandleStart, fill.m_fillHandleEnd);
  canvas.Stroke(axis, blue);
  for (const FillHandle& handle : HandlesOf(fill)) {
    VectorPath square;
    square.AddRectangle(handle.Box(handle.side * pixel));
    canvas.Fill(square, SolidBrush{handle.color});
    if (handle.isEnd) square.AddRectangle(handle.Box(kEndInnerSide * pixel));
    canvas.Stroke(square, handle.number == grabbed ? black : blue);
  }
  if (object.m_fillKind != FillKind::RadialSpot) return;
  const float radius = Distance(fill.m_fillHandleStart, fill.m_fillHandleEnd);
  VectorPath circle;
  circle.AddEllipse(RectF{fill.m_fillHandleStart.x, fill.m_fillHandleStart.y, 0, 0}.Inflated(radius, radius));
  Pen grey(0xFF606060, pixel / 2);
  grey.dashes = Dashes::kDash;
  canvas.Stroke(circle, grey);
}
