#include "document/Moving.h"

#include <algorithm>

#include "document/PlaceOnPage.h"
#include "document/Stretching.h"

namespace {

Rect WithSize(const Rect& frame) {
  Rect upright = frame.Upright();
  upright.right = std::max(upright.right, upright.left + 1);
  upright.bottom = std::max(upright.bottom, upright.top + 1);
  return upright;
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
  const bool isAskew = !PlaceOf(object).toPage.isIdentity();
  CDiagramObject& resized = step.Modify(object.m_id);
  if (isAskew)
    resized.ChangeFrame([&] { resized.MoveResizeTo(WithSize(frame)); });
  else
    resized.MoveResizeTo(WithSize(frame));
}

void ResizeGroup(EditStep& step, const std::vector<ObjectPtr>& members, const Rect& frame) {
  const PlaceOnPage place = PlaceOf(members);
  const QTransform stretch = place.toPage.inverted() * Stretch(place.frame, WithSize(frame)) * place.toPage;
  for (CDiagramObject* member : step.ModifyAll(step.Changeable(members))) StretchObject(*member, stretch);
}

void TurnObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int degrees) {
  const std::vector<ObjectPtr> turned = step.Changeable(objects);
  if (turned.empty() || degrees % 360 == 0) return;
  const PointF middle = MiddleOf(turned);
  for (CDiagramObject* object : step.ModifyAll(turned)) {
    TurnSeen(*object, degrees, middle);
    if (object->m_boundsOverride) object->m_groupAngle = (object->m_groupAngle + degrees) % 360;
  }
}

void MirrorObjects(EditStep& step, const std::vector<ObjectPtr>& objects, bool isAcross) {
  const std::vector<ObjectPtr> mirrored = step.Changeable(objects);
  if (mirrored.empty()) return;
  const PointF middle = MiddleOf(mirrored);
  for (CDiagramObject* object : step.ModifyAll(mirrored)) {
    MirrorSeen(*object, isAcross, middle);
    object->m_groupAngle = -object->m_groupAngle;
  }
}
