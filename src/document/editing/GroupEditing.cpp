#include "document/editing/GroupEditing.h"

#include "document/PlaceOnPage.h"
#include "platform/Identifiers.h"

void GroupSelection(Page& page) {
  EditStep step(page);
  const std::vector<ObjectPtr> members = step.Changeable(SelectedWithGroups(page));
  if (members.size() < 2 || BoundsOf(page.State(), members) == Rect{}) return;
  const GroupStyle group{true, MakeObjectId(), CommonAngle(members)};
  for (CDiagramObject* object : step.ModifyAll(members)) object->Group() = group;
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

void MakeOneGroup(std::span<const std::unique_ptr<CDiagramObject>> objects) {
  if (objects.size() < 2) return;
  const GroupStyle group{true, MakeObjectId()};
  for (const std::unique_ptr<CDiagramObject>& object : objects) object->Group() = group;
}

void UngroupSelection(Page& page) {
  EditStep step(page);
  const std::vector<ObjectPtr> grouped = MeantObjects(page, &CDiagramObject::IsGrouped);
  for (CDiagramObject* object : step.ModifyAll(step.Changeable(WithGroups(page.State(), grouped))))
    object->Group() = {};
  step.Commit();
}

void LockSelection(Page& page, bool isLocked) {
  EditStep step(page, EditReach::WithLocked);
  std::vector<ObjectPtr> objects = SelectedWithGroups(page);
  std::erase_if(objects, [&](const ObjectPtr& object) { return object->m_locked == isLocked; });
  for (CDiagramObject* object : step.ModifyAll(objects)) object->m_locked = isLocked;
  step.Commit();
}
