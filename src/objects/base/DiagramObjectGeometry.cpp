#include <array>

#include "objects/base/FillHandles.h"

namespace {

// A list of points without any transform has bounds that much wider than itself on every side.
constexpr int kRoomAroundPoints = 2;

// Kinds whose frame always is their place, whatever is done to their content.
bool IsBoundByFrame(ObjectKind kind) { return kind == ObjectKind::Chart || kind == ObjectKind::Table; }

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
    MoveFillBy(*this, distance);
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
  if (!KeepsPoints()) MoveFillBy(*this, ToFloat(Point{m_rect.left, m_rect.top}) - PointF{frame.x, frame.y});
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
  if (m_threeDMode != ThreeDMode::None) return ToFloat(OwnBounds()).Contains(point);
  return OutlinePath()->Contains(point - Origin());
}
