#include "document/PlaceOnPage.h"

#include <algorithm>
#include <cmath>

#include "document/editing/Editing.h"
#include "objects/base/FillHandles.h"
#include "objects/text/TextObject.h"
#include "platform/About.h"

namespace {

// Nothing but a turn, and maybe a mirror, lies between its frame and what one sees.
bool KeepsFrame(const CDiagramObject& object) {
  return object.m_cornerMode == CornerMode::Off && object.m_repeatKind == RepeatKind::None &&
         object.m_envelopeMode == EnvelopeMode::Off && object.m_threeDMode == ThreeDMode::None;
}

bool IsMirroredAfterTurn(const CDiagramObject& object) {
  return Kinds(Can::Fill).Has(object.m_objectKind) && object.m_objectKind != ObjectKind::Symbol;
}
// It is seen to be turned the other way.
bool IsTurnedBack(const CDiagramObject& object) {
  return object.m_flipHorizontal != object.m_flipVertical && IsMirroredAfterTurn(object);
}

RectF SeenFrom(const QTransform& fromPage, const CDiagramObject& object) {
  VectorPath outline = *object.OutlinePath();
  const PointF origin = object.Origin();
  outline.Transform(QTransform::fromTranslate(origin.x, origin.y) * fromPage);
  return outline.Bounds();
}

// Less than a unit is only rounded.
void SeeMiddleAt(CDiagramObject& object, PointF place) {
  const PointF way = place - SeenMiddle(object);
  if (std::max(std::abs(way.x), std::abs(way.y)) >= 1) MoveSeen(object, way);
}

}  // namespace

bool IsTurned(const CDiagramObject& object) {
  return object.m_rotation % 360 != 0 && (Kinds(Can::Turn) | ObjectKind::Calendar).Has(object.m_objectKind);
}

QTransform FrameToPage(const CDiagramObject& object) {
  if (object.m_objectKind == ObjectKind::Symbol && (object.m_flipHorizontal || object.m_flipVertical)) {
    // Symbols are mirrored first.
    VectorPath outline;
    object.AddShapePath(outline, object.OwnBox());
    return About(outline.Bounds().Centre() + object.Origin(),
                 QTransform::fromScale(object.m_flipHorizontal ? -1 : 1, object.m_flipVertical ? -1 : 1)) *
           About(ToFloat(object.m_boundsOverride ? object.m_boundsOverrideRect : object.m_rect).Centre(),
                 QTransform().rotate(object.m_rotation));
  }
  if (Kinds(Can::Fill).Has(object.m_objectKind)) {
    const PointF origin = object.Origin();
    return QTransform::fromTranslate(-origin.x, -origin.y) * FillTurn(object) *
           QTransform::fromTranslate(origin.x, origin.y);
  }
  if (!IsTurned(object)) return {};
  const bool turnsWithGroup = object.m_boundsOverride && object.m_objectKind != ObjectKind::Calendar;
  const auto* text = dynamic_cast<const CTextObject*>(&object);
  const PointF centre = text ? text->RotationPoint()
                             : ToFloat(turnsWithGroup ? object.m_boundsOverrideRect : object.m_rect).Centre();
  return About(centre, QTransform().rotate(object.m_rotation));
}

int SeenAngle(const CDiagramObject& object) {
  if (!IsTurned(object)) return 0;
  return ((IsTurnedBack(object) ? -object.m_rotation : object.m_rotation) % 180 + 180) % 180;
}

PointF SeenMiddle(const CDiagramObject& object) {
  return Mapped(FrameToPage(object), ToFloat(object.m_rect).Centre());
}

PointF TurnMiddle(const CDiagramObject& object) {
  return object.m_boundsOverride ? ToFloat(object.m_boundsOverrideRect).Centre() : SeenMiddle(object);
}

void MoveSeen(CDiagramObject& object, PointF way) {
  if (object.m_boundsOverride && IsTurned(object)) {
    // The frame goes another way than what one sees, which turns about a middle that stays.
    constexpr int kFar = 1000;
    const PointF from = SeenMiddle(object);
    const auto seenWay = [&](int dx, int dy) {
      const Rect frame = std::exchange(object.m_rect, object.m_rect.MovedBy(dx, dy));
      const PointF seen = SeenMiddle(object) - from;
      object.m_rect = frame;
      return seen * (1.0f / kFar);
    };
    const PointF across = seenWay(kFar, 0), down = seenWay(0, kFar);
    const QTransform seen(across.x, across.y, down.x, down.y, 0, 0);
    if (std::abs(seen.determinant()) < 0.5) {
      // Mirrored at about 60 degrees, it could only be seen along a line. Turned by half and mirrored both
      // ways it looks the same.
      object.m_rotation += object.m_rotation < 180 ? 180 : -180;
      object.m_flipHorizontal = !object.m_flipHorizontal;
      object.m_flipVertical = !object.m_flipVertical;
      return MoveSeen(object, way + from - SeenMiddle(object));
    }
    way = Mapped(seen.inverted(), way);
  }
  const GroupStyle group = object.Group();
  object.MoveBy(qRound(way.x), qRound(way.y));
  object.Group() = group;
}

void TurnSeen(CDiagramObject& object, int degrees, PointF about) {
  if (kUprightKinds.Has(object.m_objectKind)) return;
  const PointF to = Mapped(About(about, QTransform().rotate(degrees)), SeenMiddle(object));
  const int turn = IsTurnedBack(object) ? -degrees : degrees;
  if (object.m_objectKind == ObjectKind::Connector)
    object.RotateQuarterTurn(turn);
  else
    object.m_rotation = (object.m_rotation + turn) % 360;
  SeeMiddleAt(object, to);
}

void MirrorSeen(CDiagramObject& object, bool isAcross) {
  const PointF from = SeenMiddle(object);
  const int rotation = object.m_rotation;
  if (isAcross)
    object.FlipHorizontally();
  else
    object.FlipVertically();
  // Photos alone lean as their pixels do, and texts, which stay readable, like the rest of their group.
  const bool leans = object.m_boundsOverride || object.m_objectKind != ObjectKind::Image;
  const bool leansBack = leans && !IsMirroredAfterTurn(object) && object.m_rotation == rotation;
  if (leansBack) object.m_rotation = -rotation;
  if (object.m_boundsOverride) {
    const PointF middle = TurnMiddle(object);
    SeeMiddleAt(object,
                isAcross ? PointF{2 * middle.x - from.x, from.y} : PointF{from.x, 2 * middle.y - from.y});
  } else if (leansBack) {
    SeeMiddleAt(object, from);
  }
}

PlaceOnPage PlaceOf(const CDiagramObject& object) {
  if (SeenAngle(object) % 90 == 0 || !KeepsFrame(object)) return {object.GetBoundRect()};
  const std::unique_ptr<CDiagramObject> upright = object.Clone();
  upright->m_rotation = 0;
  return {upright->GetBoundRect(), FrameToPage(object)};
}

PlaceOnPage PlaceOf(const std::vector<ObjectPtr>& members) {
  const CDiagramObject& first = *members.front();
  if (!first.m_boundsOverride) return PlaceOf(first);
  const int angle = SeenAngle(first);
  const auto liesLikeFirst = [&](const ObjectPtr& member) { return SeenAngle(*member) == angle; };
  if (angle % 90 == 0 || !std::ranges::all_of(members, liesLikeFirst)) return {SeenBounds(members)(first)};
  const QTransform toPage = About(ToFloat(first.m_boundsOverrideRect).Centre(), QTransform().rotate(angle));
  const QTransform fromPage = toPage.inverted();
  RectF frame = SeenFrom(fromPage, first);
  for (const ObjectPtr& member : members) frame = frame.United(SeenFrom(fromPage, *member));
  return {{qRound(frame.x), qRound(frame.y), qRound(frame.Right()), qRound(frame.Bottom())}, toPage};
}

SeenBounds::SeenBounds(const std::vector<ObjectPtr>& objects) {
  for (const ObjectPtr& object : objects)
    if (object->m_boundsOverride && IsTurned(*object)) m_turnedGroups.insert(object->Group(), {});
  if (m_turnedGroups.isEmpty()) return;
  for (const ObjectPtr& object : objects) {
    if (!object->m_boundsOverride) continue;
    if (const auto group = m_turnedGroups.find(object->Group()); group != m_turnedGroups.end())
      *group = group->United(object->OwnBounds());
  }
}

Rect SeenBounds::operator()(const CDiagramObject& object) const {
  if (!object.m_boundsOverride || m_turnedGroups.isEmpty()) return object.GetBoundRect();
  return m_turnedGroups.value(object.Group(), object.m_boundsOverrideRect);
}
