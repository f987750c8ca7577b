#include "document/editing/GroupEditing.h"

#include "document/Selecting.h"
#include "platform/Identifiers.h"

namespace {

// A turned object turns about the middle of its group, one without a group about its own.
PointF Pivot(const CDiagramObject& object, const GroupStyle& group) {
  return ToFloat(group.m_boundsOverride ? group.m_boundsOverrideRect : object.m_rect).Centre();
}

PointF Turned(PointF point, int degrees, PointF pivot) {
  const QPointF turned = QTransform().rotate(degrees).map(QPointF(point.x - pivot.x, point.y - pivot.y));
  return pivot + PointF{static_cast<float>(turned.x()), static_cast<float>(turned.y())};
}

}  // namespace

void ChangeGroup(CDiagramObject& object, const GroupStyle& group) {
  if (object.m_rotation % 360 == 0) {
    object.Group() = group;
    return;
  }
  const PointF centre = ToFloat(object.m_rect).Centre();
  const PointF seen = Turned(centre, object.m_rotation, Pivot(object, object.Group()));
  object.Group() = {};
  const PointF pivot = group.m_boundsOverride ? Pivot(object, group) : seen;
  const PointF distance = Turned(seen, -object.m_rotation, pivot) - centre;
  object.MoveBy(qRound(distance.x), qRound(distance.y));
  object.Group() = group;
}

void GroupSelection(Page& page) {
  EditStep step(page, QStringLiteral("Group"));
  const std::vector<ObjectPtr> members = step.Changeable(WithGroups(page.State(), page.SelectedObjects()));
  const Rect bounds = BoundsOf(page.State(), members);
  if (members.empty() || bounds.IsEmpty()) return;
  const GroupStyle group{true, bounds, MakeObjectId()};
  for (CDiagramObject* object : step.ModifyAll(members)) ChangeGroup(*object, group);
  // Mostly all that was selected, which costs nothing to keep.
  Selection selection{page.Selected().ids, members.front()->m_id};
  const auto isSelected = [&](const ObjectPtr& member) { return selection.Contains(member->m_id); };
  if (selection.ids.size() != static_cast<qsizetype>(members.size()) ||
      !std::ranges::all_of(members, isSelected)) {
    selection.ids.clear();
    for (const ObjectPtr& member : members) selection.ids.insert(member->m_id);
  }
  step.Select(std::move(selection));
  step.Commit();
}

void UngroupCurrent(Page& page) {
  const CDiagramObject* current = page.Current();
  if (!current || !current->m_boundsOverride) return;
  EditStep step(page, QStringLiteral("Ungroup"));
  for (CDiagramObject* object : step.ModifyAll(GroupOf(page.State(), *current))) ChangeGroup(*object, {});
  step.Commit();
}

void LockSelection(Page& page, bool isLocked) {
  EditStep step(page, isLocked ? QStringLiteral("Lock") : QStringLiteral("Unlock"), EditReach::WithLocked);
  std::vector<ObjectPtr> objects = WithGroups(page.State(), page.SelectedObjects());
  std::erase_if(objects, [&](const ObjectPtr& object) { return object->m_locked == isLocked; });
  for (CDiagramObject* object : step.ModifyAll(objects)) object->m_locked = isLocked;
  step.Commit();
}
