#include "document/editing/LinkEditing.h"

#include <limits>
#include <ranges>

#include "document/PlaceOnPage.h"
#include "document/editing/Editing.h"
#include "objects/curve/CurveObject.h"
#include "platform/Identifiers.h"

namespace {

constexpr int kClips = 0, kOnlyTied = 3, kReleased = -1;

// A shape that was drawn on a photo or a group is its frame: it goes below.
void PutFrameBelow(EditStep& step, std::vector<ObjectPtr>& members) {
  enum Rank { Frame, PartOfGroup, Photo };
  const auto rank = [](const ObjectPtr& member) {
    return member->m_objectKind == ObjectKind::Image ? Photo : member->IsGrouped() ? PartOfGroup : Frame;
  };
  const auto frame = std::ranges::min_element(members, {}, rank);
  if (frame == members.begin()) return;
  std::vector<ObjectPtr> order = step.Objects();
  std::erase(order, *frame);
  order.insert(std::ranges::find(order, members.front()), *frame);
  step.Reorder(std::move(order));
  std::rotate(members.begin(), frame, frame + 1);
}

// What PutFrameBelow() has brought below is on top again where nothing of it would show. A filled one would
// hide the photo that was put on it.
void PutHiddenFrameAbove(EditStep& step, const QString& linkName) {
  std::vector<ObjectPtr> order = step.Objects();
  std::vector<ObjectPtr>::iterator frame = order.end(), last = order.end();
  Rect covered;
  for (auto member = order.begin(); member != order.end(); ++member) {
    if ((*member)->m_linkName != linkName || (*member)->m_linkMode != kClips) continue;
    last = member;
    if ((*member)->m_linkRole == 1)
      frame = member;
    else if ((*member)->m_objectKind == ObjectKind::Image || (*member)->m_groupName != linkName)
      covered = covered.United((*member)->GetBoundRect());
  }
  if (frame == order.end() || (*frame)->m_fillOn || covered.United((*frame)->GetBoundRect()) != covered)
    return;
  std::rotate(frame, frame + 1, last + 1);
  step.Reorder(std::move(order));
}

// Whatever is one group without the frame stays it, and the frame belongs to it as long as it clips.
GroupStyle GroupWithFrame(const std::vector<ObjectPtr>& members, const QString& linkName) {
  const CDiagramObject& last = *members.back();
  const bool isGroup =
      members.size() > 2 && std::ranges::all_of(members | std::views::drop(1), [&](const ObjectPtr& member) {
        return AreInOneGroup(*member, last);
      });
  return isGroup ? last.Group() : GroupStyle{true, linkName, CommonAngle(members)};
}

void Link(Page& page, int mode) {
  EditStep step(page);
  std::vector<ObjectPtr> members = step.Changeable(page.SelectedObjects());
  if (members.size() < 2) return;
  if (mode == kClips) PutFrameBelow(step, members);
  const QString linkName = MakeObjectId();
  const GroupStyle group = GroupWithFrame(members, linkName);
  for (const ObjectPtr& member : members) {
    CDiagramObject& object = step.Modify(member->m_id);
    object.Link().m_linked = true;
    object.m_linkRole = member == members.front() ? 1 : 0;
    object.m_linkMode = mode;
    object.m_linkName = linkName;
    object.Group() = group;
  }
  step.Commit();
}

}  // namespace

void ClipSelection(Page& page) { Link(page, kClips); }

void LinkSelection(Page& page) { Link(page, kOnlyTied); }

void ReleaseClip(Page& page) {
  QSet<QString> names;
  for (const ObjectPtr& object : MeantObjects(page, &CDiagramObject::m_linked))
    names.insert(object->m_linkName);
  // A group is left whole, but nothing is one alone. Plain files don't tell which was made by the clip.
  QHash<QString, int> parts;
  for (const ObjectPtr& member : page.State().Objects())
    if (member->IsGrouped() && member->m_linkRole != 1) ++parts[member->m_groupName];
  EditStep step(page);
  for (const QString& name : names) PutHiddenFrameAbove(step, name);
  for (const ObjectPtr& member : page.State().Objects()) {
    const bool isPartner = !member->m_linkName.isEmpty() && names.contains(member->m_linkName);
    if (!member->m_linked || (!isPartner && !page.Selected().Contains(member->m_id))) continue;
    CDiagramObject& object = step.Modify(member->m_id);
    const bool staysInGroup = member->m_linkRole != 1 && member->m_groupName != member->m_linkName &&
                              parts.value(member->m_groupName) > 1;
    if (!staysInGroup) object.Group() = {};
    object.LeaveClip();
    object.m_linkMode = kReleased;
  }
  step.Commit();
}

namespace {

// The topmost that shows there, then the smallest frame. An unfilled star is found by its middle, also on a
// larger ground.
ObjectPtr BlendedAt(const PageState& page, PointF at, float reach) {
  const ObjectPtr meant = FindObjectAt(page, at, reach);
  ObjectPtr framed;
  float smallest = std::numeric_limits<float>::max();
  for (const ObjectPtr& object : std::views::reverse(page.Objects())) {
    if (!Kinds(Can::Blend).Has(object->m_objectKind) || !page.IsEditable(*object)) continue;
    const RectF frame = ToFloat(object->GetBoundRect());
    const float size = frame.width * frame.height;
    if (object->ShowsAt(at, object == meant ? reach : 0))
      return framed && smallest < size && framed->HitTest(at) ? framed : object;
    if (!frame.Contains(at) || size >= smallest) continue;
    smallest = size;
    framed = object;
  }
  return framed;
}

bool IsStraightLine(const CDiagramObject& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return curve && curve->m_curveKind == CurveKind::StraightLine;
}

}  // namespace

QString LinkBlendObjects(Page& page, PointF pressed, PointF released, float reach) {
  ObjectPtr start = BlendedAt(page.State(), pressed, reach), end = BlendedAt(page.State(), released, reach);
  if (!start || !end || start == end) return QStringLiteral("Drag from one object to another to blend them.");
  if (start->m_objectKind != end->m_objectKind)
    return QStringLiteral("Only objects of one kind can be blended: convert the shape to a curve first.");
  if (IsStraightLine(*start) || IsStraightLine(*end))
    return QStringLiteral("Straight lines can't be blended: draw them as polylines.");
  // The lower one paints the steps, so that the other lies on them.
  if (page.State().PositionOf(start->m_id) > page.State().PositionOf(end->m_id)) std::swap(start, end);
  const QString name = MakeObjectId();
  EditStep step(page);
  for (const ObjectPtr& object : {start, end}) {
    CDiagramObject& member = step.Modify(object->m_id);
    member.m_blendStart = object == start;
    member.m_blendEnd = !member.m_blendStart;
    member.m_blendName = name;
    // Of an object without fill the outline is all there is to see.
    if (member.m_fillOn) member.m_noOutline = true;
  }
  step.Commit();
  return {};
}
