#include <array>

#include "objects/base/EffectPainters.h"
#include "objects/base/FillHandles.h"
#include "objects/base/LineHits.h"

namespace {

// A list of points without any transform has bounds that much wider than itself on every side.
constexpr int kRoomAroundPoints = 2;

// Corners pulled onto one another throw an outline any distance. Sums of a few such places still fit into
// whole numbers.
int WholePlace(double place) {
  constexpr double kFarthest = 1e8;
  return Truncate(std::clamp(place, -kFarthest, kFarthest));
}
// Halves go up, whatever computing left of them.
int NearestPlace(double place) { return WholePlace(std::floor(place + 0.5001)); }
// Of the plain outline of a shape. Round ones keep their form in any frame, so they don't scale as that does.
RectF FormOf(const CDiagramObject& object) {
  VectorPath outline;
  if (object.m_objectKind == ObjectKind::Shape) object.AddShapePath(outline, object.OwnBox());
  return outline.Bounds();
}

Rect WholeBounds(const RectF& bounds) {
  return {WholePlace(bounds.x), WholePlace(bounds.y), WholePlace(bounds.Right()),
          WholePlace(bounds.Bottom())};
}

}  // namespace

QTransform CDiagramObject::ToPage() const {
  if (m_copyPlace) return *m_copyPlace;
  if (!IsTurned() && !m_flipHorizontal && !m_flipVertical) return {};
  const PointF from = ToFloat(m_rect).Centre(), to = IsTurned() ? Middle() : from;
  QTransform turn = QTransform::fromTranslate(-from.x, -from.y);
  if (IsTurned()) turn *= QTransform().rotate(m_rotation);
  return turn * QTransform::fromScale(m_flipHorizontal ? -1 : 1, m_flipVertical ? -1 : 1) *
         QTransform::fromTranslate(to.x, to.y);
}

QTransform CDiagramObject::Turned() const {
  const PointF origin = Origin();
  return QTransform::fromTranslate(origin.x, origin.y) * ToPage() *
         QTransform::fromTranslate(-origin.x, -origin.y);
}

void CDiagramObject::MoveMiddleTo(PointF place) {
  // As fine as files need it: a half that is rounded only later would be a whole unit more after them.
  const auto rounded = [](float part) { return std::round(part * 1000) / 1000; };
  const PointF exact = place - ToFloat(m_rect).Centre(), way{rounded(exact.x), rounded(exact.y)};
  const Point whole{NearestPlace(way.x), NearestPlace(way.y)};
  MoveBy(whole.x, whole.y);
  m_rest = {rounded(way.x - static_cast<float>(whole.x)), rounded(way.y - static_cast<float>(whole.y))};
}

PointF CDiagramObject::SeenMiddle() const {
  return Mapped(Turned(), Follow(&Derived::upright).Centre()) + Origin();
}

RectF CDiagramObject::BoundsIn(const QTransform& fromPage) const {
  const PointF origin = Origin();
  // A solid may reach beyond its outline, and to the other side once that is turned.
  if (fromPage.isIdentity() && m_threeDMode == ThreeDMode::None)
    return TransformedFrame().MovedBy(origin.x, origin.y);
  VectorPath outline = *OutlinePath();
  outline.Transform(QTransform::fromTranslate(origin.x, origin.y) * fromPage);
  return outline.Bounds();
}

void CDiagramObject::ChangeFrame(const std::function<void()>& change) {
  const QTransform toPage = ToPage();
  const TurnStyle turn = std::exchange(OwnTurn(), {});
  change();
  OwnTurn() = turn;
  if (!toPage.isIdentity()) MoveMiddleTo(Mapped(toPage, ToFloat(m_rect).Centre()));
}

void CDiagramObject::TurnFirst() {
  if (m_repeatKind != RepeatKind::None || IsTilted() || m_threeDMode == ThreeDMode::Extrusion) return;
  if (ToPage().isIdentity()) return;
  KeepFillTurned(*this);
  m_firstRotation = WholeTurnOf(*this) % 360;
  m_rotation = 0;
  m_firstFlipHorizontal ^= std::exchange(m_flipHorizontal, false);
  m_firstFlipVertical ^= std::exchange(m_flipVertical, false);
}

bool CDiagramObject::IsReshaped() const {
  return m_cornerMode != CornerMode::Off || m_repeatKind != RepeatKind::None ||
         m_envelopeMode != EnvelopeMode::Off || m_distortionKind != DistortionKind::None ||
         m_threeDMode != ThreeDMode::None;
}

Rect CDiagramObject::BoundsOf(const RectF& outline, bool isTransformed) const {
  if (kUprightKinds.Has(m_objectKind) || (!isTransformed && !KeepsPoints())) return m_rect;
  const Point origin = Truncate(Origin());
  const Rect bounds = WholeBounds(outline).MovedBy(origin.x, origin.y);
  return isTransformed ? bounds : bounds.Inflated(kRoomAroundPoints, kRoomAroundPoints);
}

PointF CDiagramObject::LayFrameRound(std::span<const PointF> points) {
  if (points.empty()) return {};
  const auto [left, right] = std::ranges::minmax(points, {}, &PointF::x);
  const auto [top, bottom] = std::ranges::minmax(points, {}, &PointF::y);
  const PointF origin = Origin();
  m_rect = {Truncate(left.x + origin.x), Truncate(top.y + origin.y), Truncate(right.x + origin.x),
            Truncate(bottom.y + origin.y)};
  return origin - Origin();
}

Rect CDiagramObject::GetBoundRect() const {
  const bool isTransformed = IsReshaped() || IsTurned();
  return BoundsOf(isTransformed || KeepsPoints() ? TransformedFrame() : RectF(), isTransformed);
}

Rect CDiagramObject::SeenFrame() const {
  if (!KeepsPoints()) return GetBoundRect();
  const RectF seen = BoundsIn({});
  return {NearestPlace(seen.x), NearestPlace(seen.y), NearestPlace(seen.Right()),
          NearestPlace(seen.Bottom())};
}

Rect CDiagramObject::UprightBounds() const { return BoundsOf(Follow(&Derived::upright), IsReshaped()); }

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
      if (m_fillAxisPlaced || IsPlaced(*point)) *point += distance;
  m_rect = m_rect.MovedBy(dx, dy);
}

Rect CDiagramObject::ResizedBounds() const {
  return m_envelopeMode != EnvelopeMode::Off ? GetEnvelopeBoundRect() : GetBoundRect();
}

void CDiagramObject::MoveResizeTo(const Rect& target) {
  const Rect before = ResizedBounds();
  if (SizeOf(before) == SizeOf(target)) {
    MoveBy(target.left - before.left, target.top - before.top);
    return;
  }
  // What a group made smaller comes back to its size: the eye before a solid goes back with it.
  if (m_threeDMode == ThreeDMode::Extrusion) {
    const float ratio = std::min(static_cast<float>(target.Width()) / std::max(before.Width(), 1),
                                 static_cast<float>(target.Height()) / std::max(before.Height(), 1));
    m_growth = std::clamp(m_growth * ratio, std::min(m_growth, 1.f), std::max(m_growth, 1.f));
  }
  if (IsReshaped()) {
    // Bent outlines, copies at fixed distances and the depth of what stands in space don't grow as the frame.
    const auto sizeAfter = [this](Growth seen) {
      const std::unique_ptr<CDiagramObject> tried = Clone();
      tried->GrowFrame(seen);
      return SizeOf(tried->ResizedBounds());
    };
    const Growth grown = GrowFrame(m_pulled.GrowthTo(SizeOf(target), SizeOf(before), sizeAfter));
    m_pulled.Grow(grown, SizeOf(before), SizeOf(ResizedBounds()));
  } else {
    // Each edge goes as far as it was pulled, from where the points lie exactly.
    const RectF seen = KeepsPoints() ? BoundsIn({}) : ToFloat(before);
    const PointF way = ToFloat(Point{target.left - before.left, target.top - before.top});
    ScaleFrame(seen, {seen.x + way.x, seen.y + way.y,
                      seen.width + static_cast<float>(target.Width() - before.Width()),
                      seen.height + static_cast<float>(target.Height() - before.Height())});
  }
  KeepPulledEdges(before, target);
}

// So it grows higher when it is pulled wider.
bool CDiagramObject::LiesOnSide() const {
  const int turn = std::abs(m_rotation % 180);
  return turn > 45 && turn < 135;
}

Growth CDiagramObject::GrowFrame(Growth seen) {
  const RectF frame = ToFloat(m_rect);
  Growth growth = LiesOnSide() ? Growth{seen.down, seen.across} : seen;
  ScaleFrame(growth, {static_cast<float>(frame.x + growth.across * frame.width / 2),
                      static_cast<float>(frame.y + growth.down * frame.height / 2)});
  // Without points it is as large as its whole frame.
  if (!KeepsPoints() && frame.width > 0) growth.across = m_rect.Width() / frame.width;
  if (!KeepsPoints() && frame.height > 0) growth.down = m_rect.Height() / frame.height;
  return LiesOnSide() ? Growth{growth.down, growth.across} : growth;
}

void CDiagramObject::ScaleFrame(const RectF& before, const RectF& after) {
  // A side without length has nothing to scale, and points scaled to nothing could never be pulled apart
  // again.
  constexpr float kNoLength = 0.05f;
  const double least = KeepsPoints() ? 1 : 0;
  const auto factor = [&](double to, double from) {
    return from > kNoLength ? std::max(to, least) / from : 1;
  };
  const double pulledX = factor(after.width, before.width), pulledY = factor(after.height, before.height);
  const PointF way = ToFloat(m_rect).Centre() - before.Centre();
  ScaleFrame(
      LiesOnSide() ? Growth{pulledY, pulledX} : Growth{pulledX, pulledY},
      after.Centre() + PointF{static_cast<float>(pulledX * way.x), static_cast<float>(pulledY * way.y)});
}

void CDiagramObject::ScaleFrame(Growth growth, PointF middle) {
  const double scaleX = growth.across, scaleY = growth.down, centreX = middle.x, centreY = middle.y;
  const RectF frame = ToFloat(m_rect);
  const PointF spot = m_radialSpotCentre;
  const bool hasPlacedFill = m_fillAxisPlaced || IsPlaced(spot);
  const RectF form = hasPlacedFill ? FormOf(*this) : RectF();
  const PointF oldOrigin = Origin(), oldCentre = frame.Centre();
  const double halfWidth = scaleX * frame.width / 2, halfHeight = scaleY * frame.height / 2;
  m_rect = {NearestPlace(centreX - halfWidth), NearestPlace(centreY - halfHeight),
            NearestPlace(centreX + halfWidth), NearestPlace(centreY + halfHeight)};
  ScaleContent(
      QTransform::fromScale(scaleX, scaleY) *
      QTransform::fromTranslate(centreX - halfWidth - m_rect.left, centreY - halfHeight - m_rect.top));

  const auto scale = [&](PointF& point) {
    const PointF fromCentre = point + oldOrigin - oldCentre;
    point = PointF{static_cast<float>(centreX + scaleX * fromCentre.x),
                   static_cast<float>(centreY + scaleY * fromCentre.y)} -
            Origin();
  };
  std::ranges::for_each(m_cornerHandles, scale);
  if (m_envelopeMode != EnvelopeMode::Off) std::ranges::for_each(m_envelopePoints, scale);
  if (!KeepsPoints()) MoveFillBy(*this, ToFloat(Point{m_rect.left, m_rect.top}) - PointF{frame.x, frame.y});
  if (!hasPlacedFill) return;
  // What fills an outline grows as that does.
  constexpr double kRounding = 0.02;
  const RectF formNow = FormOf(*this);
  const double growthX = form.width > 0 ? formNow.width / form.width : scaleX;
  const double growthY = form.height > 0 ? formNow.height / form.height : scaleY;
  const bool hasOwnForm =
      std::abs(growthX / scaleX - 1) > kRounding || std::abs(growthY / scaleY - 1) > kRounding;
  const auto scaleFill = [&](PointF& point) {
    if (!hasOwnForm) return scale(point);
    point = {formNow.x + static_cast<float>(growthX) * (point.x - form.x),
             formNow.y + static_cast<float>(growthY) * (point.y - form.y)};
  };
  if (IsPlaced(spot)) {
    m_radialSpotCentre = spot;
    scaleFill(m_radialSpotCentre);
    m_radialSpotRadius *= static_cast<float>(std::sqrt(hasOwnForm ? growthX * growthY : scaleX * scaleY));
  }
  if (!m_fillAxisPlaced) return;
  for (PointF* point : {&m_fillHandleStart, &m_fillHandleEnd, &m_midpointHandle1, &m_midpointHandle2}) {
    *point = *point - oldOrigin;
    scaleFill(*point);
    *point += Origin();
  }
}

// Whatever doesn't scale evenly: what the user didn't pull stays where it is.
void CDiagramObject::KeepPulledEdges(const Rect& before, const Rect& target) {
  const Rect now = ResizedBounds();
  const Point way = WayBack(before, target, now);
  MoveBy(way.x, way.y);
}

bool CDiagramObject::HitTest(PointF point, float reach) const {
  if (kUprightKinds.Has(m_objectKind)) return ToFloat(m_rect).Contains(point);
  if (m_threeDMode != ThreeDMode::None) return ToFloat(GetBoundRect()).Contains(point);
  if (HasCopies()) return IsAnyCopy(&CDiagramObject::HitTest, point, reach);
  const float line = m_noOutline ? 0 : m_outlineWidth / 2;
  return IsInArea(*OutlinePath(), point - Origin(), std::max(reach, line));
}
