#include "document/editing/LinkEditing.h"

#include "document/Selecting.h"
#include "document/editing/Editing.h"
#include "document/editing/GroupEditing.h"
#include "platform/Identifiers.h"

namespace {

constexpr int kClips = 0, kOnlyTied = 3, kReleased = -1;

void Link(Page& page, const char* name, int mode) {
  EditStep step(page, QString::fromUtf8(name));
  const std::vector<ObjectPtr> members = page.SelectedObjects();
  if (members.size() < 2) return;
  const QString linkName = MakeObjectId();
  const Rect bounds = GetSelectionBounds(page);
  for (const ObjectPtr& member : members) {
    CDiagramObject& object = step.Modify(member->m_id);
    object.Link().m_linked = true;
    object.m_linkRole = member == members.front() ? 1 : 0;
    object.m_linkMode = mode;
    object.m_linkName = linkName;
    ChangeGroup(object, {true, bounds, linkName});
  }
  step.Commit();
}

}  // namespace

void ClipSelection(Page& page) { Link(page, "Clip", kClips); }

void LinkSelection(Page& page) { Link(page, "Link", kOnlyTied); }

void ReleaseClip(Page& page) {
  const CDiagramObject* current = page.Current();
  if (!current || !current->m_linked) return;
  const ObjectId id = current->m_id;
  const QString linkName = current->m_linkName;
  EditStep step(page, QStringLiteral("Release Clip"));
  for (const ObjectPtr& member : page.State().Objects()) {
    const bool isPartner = !linkName.isEmpty() && member->m_linkName == linkName;
    if (!member->m_linked || (member->m_id != id && !isPartner)) continue;
    CDiagramObject& object = step.Modify(member->m_id);
    object.m_linked = false;
    object.m_linkRole = 0;
    object.m_linkMode = kReleased;
    object.m_linkName.clear();
    ChangeGroup(object, {});
  }
  step.Commit();
}

void LinkBlendObjects(Page& page, PointF pressed, PointF released) {
  std::vector<ObjectPtr> found;
  for (const ObjectPtr& object : page.State().Objects()) {
    const RectF frame = ToFloat(object->m_rect);
    if (Kinds(Can::Blend).Has(object->m_objectKind) && page.State().IsVisible(*object) &&
        (frame.Contains(pressed) || frame.Contains(released)))
      found.push_back(object);
  }
  if (found.size() < 2) return;
  const QString name = MakeObjectId();
  EditStep step(page, QStringLiteral("Blend"));
  for (const ObjectPtr& object : found) {
    CDiagramObject& member = step.Modify(object->m_id);
    member.m_blendStart = object == found.front();
    member.m_blendEnd = !member.m_blendStart;
    member.m_blendName = name;
    // Of an object without fill the outline is all there is to see.
    if (member.m_fillOn) member.m_noOutline = true;
  }
  step.Commit();
}
