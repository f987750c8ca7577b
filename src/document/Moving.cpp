#include "document/Moving.h"

#include <algorithm>

#include <QTransform>

#include "objects/text/TextObject.h"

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
};

PointF TurnCentre(const CDiagramObject& object) {
  if (const auto* text = dynamic_cast<const CTextObject*>(&object)) return text->RotationPoint();
  return ToFloat(object.m_rect).Centre();
}

PointF Turned(PointF point, const CDiagramObject& object) {
  const PointF centre = TurnCentre(object);
  const QPointF way =
      QTransform().rotate(object.m_rotation).map(QPointF(point.x - centre.x, point.y - centre.y));
  return centre + PointF{static_cast<float>(way.x()), static_cast<float>(way.y())};
}

}  // namespace

std::optional<TurnedFrame> TurnedFrameOf(const CDiagramObject& object) {
  const bool isOnlyTurned =
      object.m_rotation % 360 != 0 && Kinds(Can::Turn).Has(object.m_objectKind) && !object.m_boundsOverride &&
      object.m_cornerMode == CornerMode::Off && object.m_repeatKind == RepeatKind::None &&
      object.m_envelopeMode == EnvelopeMode::Off && object.m_threeDMode == ThreeDMode::None;
  if (!isOnlyTurned) return {};
  const std::unique_ptr<CDiagramObject> upright = object.Clone();
  upright->m_rotation = 0;
  return TurnedFrame{upright->GetBoundRect(), TurnCentre(object), object.m_rotation};
}

void ResizeTurned(EditStep& step, const CDiagramObject& object, const Rect& frame) {
  const std::optional<TurnedFrame> before = TurnedFrameOf(object);
  if (!before) return ResizeObject(step, object, frame);
  const Rect& old = before->frame;
  const PointF kept = ToFloat(
      Point{frame.left == old.left ? old.left : old.right, frame.top == old.top ? old.top : old.bottom});
  CDiagramObject& resized = step.Modify(object.m_id);
  const PointF place = Turned(kept, resized);
  const int rotation = std::exchange(resized.m_rotation, 0);
  resized.MoveResizeTo(WithSize(frame));
  resized.m_rotation = rotation;
  const PointF way = place - Turned(kept, resized);
  resized.MoveBy(qRound(way.x), qRound(way.y));
}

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
  step.Modify(object.m_id).MoveResizeTo(WithSize(frame));
}

void ResizeGroup(EditStep& step, const std::vector<ObjectPtr>& members, const Rect& frame) {
  if (members.empty()) return;
  const Rect from = members.front()->m_boundsOverrideRect, to = WithSize(frame);
  const Scaling x(from.left, from.right, to.left, to.right), y(from.top, from.bottom, to.top, to.bottom);
  for (const ObjectPtr& object : members) {
    CDiagramObject& member = step.Modify(object->m_id);
    // Its own bounds count here, not the group's.
    member.m_boundsOverride = false;
    const Rect own = member.GetBoundRect();
    member.MoveResizeTo(WithSize({x(own.left), y(own.top), x(own.right), y(own.bottom)}));
    member.m_boundsOverride = true;
    member.m_boundsOverrideRect = to;
  }
}
