#include "document/Moving.h"

#include <algorithm>

#include "document/PlaceOnPage.h"
#include "document/ResizeWithLetters.h"

namespace {

Rect WithSize(const Rect& frame) {
  Rect upright = frame.Upright();
  upright.right = std::max(upright.right, upright.left + 1);
  upright.bottom = std::max(upright.bottom, upright.top + 1);
  return upright;
}

// Maps one direction from an old extent to a new one.
struct Scaling {
  // The edge that stayed; the first one when both or neither moved.
  int anchor;
  int newAnchor;
  float ratio;

  Scaling(int oldFrom, int oldTo, int newFrom, int newTo) {
    const bool keepsEnd = newFrom != oldFrom && newTo == oldTo;
    anchor = keepsEnd ? oldTo : oldFrom;
    newAnchor = keepsEnd ? newTo : newFrom;
    ratio = oldTo == oldFrom ? 1 : static_cast<float>(double(newTo - newFrom) / (oldTo - oldFrom));
  }
  int operator()(int edge) const { return Truncate(newAnchor + double(edge - anchor) * ratio); }
  // Both directions at once.
  QTransform And(const Scaling& down) const {
    return QTransform::fromTranslate(-anchor, -down.anchor) * QTransform::fromScale(ratio, down.ratio) *
           QTransform::fromTranslate(newAnchor, down.newAnchor);
  }
};

// Each member keeps its angle and gets its size and place as the hand stretches what it sees.
void ResizeTurnedGroup(EditStep& step, const std::vector<ObjectPtr>& members, const PlaceOnPage& place,
                       const Rect& to, const Scaling& x, const Scaling& y) {
  const auto growth = [](int length, float ratio) { return std::max(qRound(length * ratio), 1) - length; };
  const QTransform stretch = place.toPage.inverted() * x.And(y) * place.toPage;
  GroupStyle group = members.front()->Group();
  const PointF middle = ToFloat(to).Centre(), way = Mapped(place.toPage, middle) - middle;
  group.m_boundsOverrideRect = to.MovedBy(qRound(way.x), qRound(way.y));

  const int angle = place.toPage.isIdentity() ? 0 : SeenAngle(*members.front());
  for (const ObjectPtr& object : members) {
    const int turn = std::abs(SeenAngle(*object) - angle);
    const bool liesOnSide = turn > 45 && turn < 135;
    CDiagramObject& member = step.Modify(object->m_id);
    member.Group() = {};
    const int rotation = std::exchange(member.m_rotation, 0);
    Rect own = member.GetBoundRect();
    own.right += growth(member.m_rect.Width(), (liesOnSide ? y : x).ratio);
    own.bottom += growth(member.m_rect.Height(), (liesOnSide ? x : y).ratio);
    ResizeWithLetters(member, own, std::min(x.ratio, y.ratio));
    member.m_rotation = rotation;
    member.Group() = group;
    MoveSeen(member, Mapped(stretch, SeenMiddle(*object)) - SeenMiddle(member));
  }
}

}  // namespace

void MoveObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int dx, int dy) {
  if (dx == 0 && dy == 0) return;
  for (CDiagramObject* object : step.ModifyAll(step.Changeable(objects))) object->MoveBy(dx, dy);
}

bool AreIndependent(const PageState& page, const std::vector<ObjectPtr>& objects) {
  if (!page.Properties().clipRect.IsEmpty()) return false;
  return objects.size() == page.Objects().size() ||
         std::ranges::none_of(page.Objects(), [](const ObjectPtr& object) {
           return object->HasLinks() || object->ShowsOthers() || !object->JoinedObjects().empty();
         });
}

void ResizeObject(EditStep& step, const CDiagramObject& object, const Rect& frame) {
  const PlaceOnPage before = PlaceOf(object);
  const Rect& old = before.frame;
  const PointF kept = ToFloat(
      Point{frame.left == old.left ? old.left : old.right, frame.top == old.top ? old.top : old.bottom});
  CDiagramObject& resized = step.Modify(object.m_id);
  if (before.toPage.isIdentity()) return resized.MoveResizeTo(WithSize(frame));
  const int rotation = std::exchange(resized.m_rotation, 0);
  resized.MoveResizeTo(WithSize(frame));
  resized.m_rotation = rotation;
  const PointF way = Mapped(before.toPage, kept) - Mapped(FrameToPage(resized), kept);
  resized.MoveBy(qRound(way.x), qRound(way.y));
}

void ResizeGroup(EditStep& step, const std::vector<ObjectPtr>& members, const Rect& frame) {
  const PlaceOnPage place = PlaceOf(members);
  const Rect from = place.frame, to = WithSize(frame);
  const Scaling x(from.left, from.right, to.left, to.right), y(from.top, from.bottom, to.top, to.bottom);
  if (std::ranges::any_of(members, [](const ObjectPtr& member) { return IsTurned(*member); }))
    return ResizeTurnedGroup(step, members, place, to, x, y);
  for (const ObjectPtr& object : members) {
    CDiagramObject& member = step.Modify(object->m_id);
    // Its own bounds count here, not the group's.
    member.m_boundsOverride = false;
    const Rect own = member.GetBoundRect();
    ResizeWithLetters(member, WithSize({x(own.left), y(own.top), x(own.right), y(own.bottom)}),
                      std::min(x.ratio, y.ratio));
    member.m_boundsOverride = true;
    member.m_boundsOverrideRect = to;
  }
}

void TurnObjects(EditStep& step, const std::vector<ObjectPtr>& members, int degrees) {
  if (members.empty() || degrees % 360 == 0) return;
  const PointF middle = TurnMiddle(*members.front());
  std::vector<CDiagramObject*> turned = step.ModifyAll(members);
  for (CDiagramObject* object : turned) TurnSeen(*object, degrees, middle);
  if (!members.front()->m_boundsOverride ||
      std::ranges::any_of(turned, [](const CDiagramObject* object) { return IsTurned(*object); }))
    return;
  // Nothing turns about the middle of the group any more. What was turned before it was grouped covers
  // another area than then.
  Rect bounds;
  for (const CDiagramObject* object : turned) bounds = bounds.United(object->OwnBounds());
  for (CDiagramObject* object : turned) object->m_boundsOverrideRect = bounds;
}
