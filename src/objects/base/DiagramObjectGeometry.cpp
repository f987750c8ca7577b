#include <array>

#include "objects/base/DiagramObject.h"

namespace {

constexpr float kHandleSide = 8;
// A list of points without any transform has bounds that much wider than itself on every side.
constexpr int kRoomAroundPoints = 2;

RectF HandleBox(PointF centre) {
  return {centre.x - kHandleSide / 2, centre.y - kHandleSide / 2, kHandleSide, kHandleSide};
}

template <class Points>
int HandleAt(const Points& handles, PointF point) {
  for (size_t i = 0; i < handles.size(); ++i)
    if (HandleBox(handles[i]).Contains(point)) return static_cast<int>(i);
  return -1;
}

// What is dragged to edit the corners: the corners themselves, or to skew the middles of the edges, clockwise
// from the top.
std::array<PointF, 4> CornerGrips(const WarpStyle& warp) {
  const auto& [topLeft, topRight, bottomLeft, bottomRight] = warp.m_cornerHandles;
  if (warp.m_cornerMode == CornerMode::Perspective) return warp.m_cornerHandles;
  return {Between(topLeft, topRight, 0.5f), Between(topRight, bottomRight, 0.5f),
          Between(bottomLeft, bottomRight, 0.5f), Between(topLeft, bottomLeft, 0.5f)};
}

// Kinds whose frame always is their place, whatever is done to their content.
bool IsBoundByFrame(ObjectKind kind) {
  return kind == ObjectKind::Chart || kind == ObjectKind::Table;
}

// Corners pulled onto one another throw an outline any distance. Sums of a few such places still fit into
// whole numbers.
int WholePlace(double place) {
  constexpr double kFarthest = 1e8;
  return Truncate(std::clamp(place, -kFarthest, kFarthest));
}
Rect WholeBounds(const RectF& bounds) {
  return {WholePlace(bounds.x), WholePlace(bounds.y), WholePlace(bounds.Right()),
          WholePlace(bounds.Bottom())};
}

}  // namespace

bool CDiagramObject::HasTransform() const {
  return m_cornerMode != CornerMode::Off || m_rotation != 0 || m_repeatKind != RepeatKind::None ||
         m_envelopeMode != EnvelopeMode::Off || m_distortionKind != DistortionKind::None ||
         m_threeDMode != ThreeDMode::None;
}

Rect CDiagramObject::OwnBounds() const {
  const bool isTransformed = HasTransform();
  if (IsBoundByFrame(m_objectKind) || (!isTransformed && !KeepsPoints())) return m_rect;
  const Point origin = Truncate(Origin());
  const Rect bounds = WholeBounds(TransformedFrame()).MovedBy(origin.x, origin.y);
  return isTransformed ? bounds : bounds.Inflated(kRoomAroundPoints, kRoomAroundPoints);
}

Rect CDiagramObject::GetEnvelopeBoundRect() const {
  if (m_envelopeMode == EnvelopeMode::Off) return m_rect;
  const auto [left, right] = std::ranges::minmax(m_envelopePoints, {}, &PointF::x);
  const auto [top, bottom] = std::ranges::minmax(m_envelopePoints, {}, &PointF::y);
  const Point origin = Truncate(Origin());
  return Rect{WholePlace(left.x), WholePlace(top.y), WholePlace(right.x), WholePlace(bottom.y)}.MovedBy(
      origin.x, origin.y);
}

void CDiagramObject::MoveBy(int dx, int dy) {
  const PointF distance = ToFloat(Point{dx, dy});
  if (!KeepsPoints()) {
    for (PointF& point : m_cornerHandles) point += distance;
    for (PointF& point : m_envelopePoints) point += distance;
    MoveFillBy(distance);
  }
  if (m_fillHandlesFollow || m_fillAxisPlaced)
    for (PointF* point : {&m_fillHandleStart, &m_fillHandleEnd, &m_midpointHandle1, &m_midpointHandle2})
      if (IsPlaced(*point)) *point += distance;
  m_rect = m_rect.MovedBy(dx, dy);
  if (m_boundsOverride) m_boundsOverrideRect = m_boundsOverrideRect.MovedBy(dx, dy);
}

Rect CDiagramObject::ResizedBounds() const {
  return !m_boundsOverride && m_envelopeMode != EnvelopeMode::Off ? GetEnvelopeBoundRect() : GetBoundRect();
}

void CDiagramObject::MoveResizeTo(const Rect& target) {
  const Rect before = ResizedBounds();
  if (before.Width() == target.Width() && before.Height() == target.Height()) {
    MoveBy(target.left - before.left, target.top - before.top);
    return;
  }
  const int room = !m_boundsOverride && !HasTransform() && KeepsPoints() ? kRoomAroundPoints : 0;
  ScaleFrame(ToFloat(before.Inflated(-room, -room)), ToFloat(target.Inflated(-room, -room)));
  if (m_boundsOverride)
    m_boundsOverrideRect = target;
  else
    KeepPulledEdges(before, target);
}

// Scales the frame and what belongs to it by the factors by which its bounds are pulled.
void CDiagramObject::ScaleFrame(const RectF& before, const RectF& after) {
  // A side without length has nothing to scale, and points scaled to nothing could never be pulled apart
  // again.
  const double least = KeepsPoints() ? 1 : 0;
  const auto factor = [&](double to, double from) { return from > 0 ? std::max(to, least) / from : 1; };
  const double pulledX = factor(after.width, before.width), pulledY = factor(after.height, before.height);
  // An object that lies on its side grows higher when it is pulled wider. One that turns with its group is
  // seen in the group's own frame.
  const int turn = std::abs(m_rotation % 180);
  const bool liesOnSide = turn > 45 && turn < 135 && !m_boundsOverride && !IsBoundByFrame(m_objectKind);
  const double scaleX = liesOnSide ? pulledY : pulledX, scaleY = liesOnSide ? pulledX : pulledY;

  const RectF frame = ToFloat(m_rect);
  const PointF spot = m_radialSpotCentre;
  const PointF oldOrigin = Origin(), oldCentre = frame.Centre();
  const double centreX = after.Centre().x + pulledX * (oldCentre.x - before.Centre().x);
  const double centreY = after.Centre().y + pulledY * (oldCentre.y - before.Centre().y);
  const double halfWidth = scaleX * frame.width / 2, halfHeight = scaleY * frame.height / 2;
  // A thousandth keeps an edge that is a whole number but for rounding from falling to the next one.
  const auto whole = [](double edge) { return WholePlace(edge + (edge < 0 ? -0.001 : 0.001)); };
  m_rect = {whole(centreX - halfWidth), whole(centreY - halfHeight), whole(centreX + halfWidth),
            whole(centreY + halfHeight)};
  ScaleContent(scaleX, scaleY);

  const auto scale = [&](PointF& point) {
    const PointF fromCentre = point + oldOrigin - oldCentre;
    point = PointF{static_cast<float>(centreX + scaleX * fromCentre.x),
                   static_cast<float>(centreY + scaleY * fromCentre.y)} -
            Origin();
  };
  std::ranges::for_each(m_cornerHandles, scale);
  if (m_envelopeMode != EnvelopeMode::Off) std::ranges::for_each(m_envelopePoints, scale);
  if (!KeepsPoints()) MoveFillBy(ToFloat(Point{m_rect.left, m_rect.top}) - PointF{frame.x, frame.y});
  if (IsPlaced(spot)) {
    m_radialSpotCentre = spot;
    scale(m_radialSpotCentre);
    m_radialSpotRadius *= static_cast<float>(std::sqrt(scaleX * scaleY));
  }
  if (!m_fillAxisPlaced) return;
  for (PointF* point : {&m_fillHandleStart, &m_fillHandleEnd, &m_midpointHandle1, &m_midpointHandle2}) {
    *point = *point - oldOrigin;
    scale(*point);
    *point += Origin();
  }
}

// Copies at fixed distances and bent outlines don't scale evenly: what the user didn't pull stays where it
// is.
void CDiagramObject::KeepPulledEdges(const Rect& before, const Rect& target) {
  const Rect now = ResizedBounds();
  const auto shift = [](int low, int high, int lowBefore, int highBefore, int lowNow, int highNow) {
    if (low == lowBefore) return low - lowNow;
    if (high == highBefore) return high - highNow;
    return (low + high - lowNow - highNow) / 2;
  };
  MoveBy(shift(target.left, target.right, before.left, before.right, now.left, now.right),
         shift(target.top, target.bottom, before.top, before.bottom, now.top, now.bottom));
}

bool CDiagramObject::HitTest(PointF point) const {
  if (IsBoundByFrame(m_objectKind)) return ToFloat(m_rect).Contains(point);
  if (m_threeDMode != ThreeDMode::None) return ToFloat(GetBoundRect()).Contains(point);
  return OutlinePath()->Contains(point - Origin());
}

int CDiagramObject::HitTestCornerHandle(PointF point) const {
  return HandleAt(CornerGrips(*this), point - Origin());
}

void CDiagramObject::MoveCornerHandle(int handle, PointF to) {
  if (handle < 0 || handle >= static_cast<int>(m_cornerHandles.size())) return;
  to = to - Origin();
  if (m_cornerMode != CornerMode::Skew) {
    m_cornerHandles[handle] = to;
    return;
  }
  // The edge slides along itself, its middle below the mouse.
  constexpr std::array<std::array<int, 2>, 4> kEdges{{{0, 1}, {1, 3}, {2, 3}, {0, 2}}};
  const bool isHorizontal = handle % 2 == 0;
  const PointF distance = to - CornerGrips(*this)[handle];
  for (const int corner : kEdges[handle])
    m_cornerHandles[corner] += isHorizontal ? PointF{distance.x, 0} : PointF{0, distance.y};
}

void CDiagramObject::DrawCornerFrame(Canvas& canvas) const {
  const auto& [topLeft, topRight, bottomLeft, bottomRight] = m_cornerHandles;
  VectorPath frame;
  frame.AddPolygon(std::array{topLeft, topRight, bottomRight, bottomLeft});
  for (const PointF grip : CornerGrips(*this)) frame.AddRectangle(HandleBox(grip));
  const auto addLine = [&](PointF from, PointF to) {
    frame.StartFigure();
    frame.AddLine(from, to);
  };
  constexpr int kGridCells = 8;
  for (int i = 1; i < kGridCells; ++i) {
    const float t = static_cast<float>(i) / kGridCells;
    addLine(Between(topLeft, topRight, t), Between(bottomLeft, bottomRight, t));
    addLine(Between(topLeft, bottomLeft, t), Between(topRight, bottomRight, t));
  }
  Pen pen(0xFF0080FF, 1);
  pen.dashes = Dashes::kDot;
  const CanvasState state(canvas);
  canvas.Translate(Origin().x, Origin().y);
  canvas.Stroke(frame, pen);
}

int CDiagramObject::HitTestEnvelopeHandle(PointF point) const {
  return HandleAt(m_envelopePoints, point - Origin());
}

void CDiagramObject::MoveEnvelopeHandle(int handle, PointF to) {
  if (handle < 0 || handle >= static_cast<int>(m_envelopePoints.size())) return;
  to = to - Origin();
  auto& points = m_envelopePoints;
  if (m_envelopeMode == EnvelopeMode::Free) {
    points[handle] = to;
  } else if (handle == 1 || handle == 5) {
    points[handle].y = to.y;
  } else if (handle == 3 || handle == 7) {
    points[handle].x = to.x;
  } else if (m_envelopeMode == EnvelopeMode::Straight && (handle == 2 || handle == 4)) {
    // The right side moves as a whole and stays as high as the left one.
    const float height = points[6].y - points[0].y;
    const float top = handle == 2 ? to.y : to.y - height;
    points[2] = {to.x, top};
    points[4] = {to.x, top + height};
    points[3] = {to.x, top + height / 2};
  }
}
