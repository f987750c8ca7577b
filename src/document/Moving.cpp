#include "document/Moving.h"

#include <algorithm>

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

}  // namespace

void MoveObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int dx, int dy) {
  if (dx == 0 && dy == 0) return;
  for (const ObjectPtr& object : step.Changeable(objects)) step.Modify(object->m_id).MoveBy(dx, dy);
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
