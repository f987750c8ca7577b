#include "document/PlaceOnPage.h"

#include <algorithm>
#include <functional>
#include <iterator>

#include "document/editing/Editing.h"
#include "objects/base/FillHandles.h"
#include "objects/connector/Connector.h"
#include "objects/text/TextLayouts.h"
#include "objects/text/TextObject.h"
#include "platform/About.h"
#include "platform/Parallel.h"

namespace {

// Mirrored in one direction, it is seen to be turned the other way.
bool IsTurnedBack(const CDiagramObject& object) { return object.m_flipHorizontal != object.m_flipVertical; }

// What the members cover on a page that is turned back by the angle of their group. What stands upright
// counts as if it were turned, too: so the middle stays where it is while the group turns.
RectF GroupFrame(const std::vector<ObjectPtr>& members, int angle,
                 RectF (CDiagramObject::*boundsIn)(const QTransform&) const = &CDiagramObject::BoundsIn) {
  const QTransform fromPage = QTransform().rotate(-angle);
  const auto frameOf = [&](const CDiagramObject& object) {
    if (!kUprightKinds.Has(object.m_objectKind)) return (object.*boundsIn)(fromPage);
    const RectF frame = ToFloat(object.m_rect);
    const PointF way = Mapped(fromPage, object.Middle()) - frame.Centre();
    return frame.MovedBy(way.x, way.y);
  };
  RectF all = frameOf(*members.front());
  for (const ObjectPtr& member : members) all = all.United(frameOf(*member));
  return all;
}

Rect UprightFrame(const std::vector<ObjectPtr>& members) {
  return FindInParallel(
      members, Rect(), [](Rect& all, const ObjectPtr& member) { all = all.United(member->SeenFrame()); },
      [](Rect& all, const Rect& some) { all = all.United(some); });
}

bool AreOneGroup(const std::vector<ObjectPtr>& objects) {
  return std::ranges::all_of(
      objects, [&](const ObjectPtr& object) { return AreInOneGroup(*object, *objects.front()); });
}

// Words are mirrored with the room that their frame leaves them: they begin at its other side. Lists and
// paragraphs, whose lines fill the frame, read better as they stand.
void ChangeSides(CTextObject& text) {
  if (!text.HasLines() || text.m_listOn || WidthOfWholeLines(text) > text.m_rect.Width()) return;
  if (text.m_alignment == ParagraphAlign::Left)
    text.m_alignment = ParagraphAlign::Right;
  else if (text.m_alignment == ParagraphAlign::Right)
    text.m_alignment = ParagraphAlign::Left;
}

bool IsLine(const ObjectPtr& member) { return member->m_objectKind == ObjectKind::Connector; }
bool AlwaysFrames(const ObjectPtr& member) { return !IsLine(member) && !member->IsClipped(); }

}  // namespace

std::vector<ObjectPtr> Framing(std::vector<ObjectPtr> members) {
  QSet<ObjectId> ids;
  if (std::ranges::any_of(members, IsLine))
    for (const ObjectPtr& member : members) ids.insert(member->m_id);
  const auto isMember = [&](const ObjectId& id) { return ids.contains(id); };
  const auto frames = [&](const ObjectPtr& member) {
    return AlwaysFrames(member) ||
           (!member->IsClipped() && std::ranges::all_of(member->JoinedObjects(), isMember));
  };
  if (std::ranges::any_of(members, frames)) std::erase_if(members, std::not_fn(frames));
  return members;
}

int SeenAngle(const CDiagramObject& object) {
  return ((IsTurnedBack(object) ? -object.m_rotation : object.m_rotation) % 180 + 180) % 180;
}

int CommonAngle(const std::vector<ObjectPtr>& objects) {
  const int angle = SeenAngle(*objects.front());
  const auto liesLikeFirst = [&](const ObjectPtr& object) { return SeenAngle(*object) == angle; };
  return std::ranges::all_of(objects, liesLikeFirst) ? angle : 0;
}

PointF MiddleOf(const std::vector<ObjectPtr>& objects) {
  if (objects.size() == 1) return objects.front()->Pivot();
  const int angle = GroupAngle(objects);
  return Mapped(QTransform().rotate(angle),
                GroupFrame(Framing(objects), angle, &CDiagramObject::SeenIn).Centre());
}

void TurnSeen(CDiagramObject& object, int degrees, PointF about) {
  const QTransform turn = About(about, QTransform().rotate(degrees));
  if (auto* connector = dynamic_cast<CConnector*>(&object)) return connector->TurnLine(degrees, about);
  const PointF to = Mapped(turn, object.Middle());
  if (kUprightKinds.Has(object.m_objectKind)) return object.MoveMiddleTo(to);
  TurnWithTexture(object, turn, [&] {
    object.m_rotation = (object.m_rotation + (IsTurnedBack(object) ? -degrees : degrees)) % 360;
    object.MoveMiddleTo(to);
  });
}

void MirrorSeen(CDiagramObject& object, bool isAcross, PointF about) {
  const auto mirrored = [&](PointF at) {
    return isAcross ? PointF{2 * about.x - at.x, at.y} : PointF{at.x, 2 * about.y - at.y};
  };
  if (kReadableKinds.Has(object.m_objectKind)) {
    const PointF from = object.Pivot();
    object.m_rotation = -object.m_rotation;
    if (auto* text = dynamic_cast<CTextObject*>(&object); text && isAcross) ChangeSides(*text);
    return object.MoveMiddleTo(object.Middle() + mirrored(from) - object.Pivot());
  }
  const PointF to = mirrored(object.Middle());
  if (kUprightKinds.Has(object.m_objectKind)) return object.MoveMiddleTo(to);
  const QTransform mirror = About(about, QTransform::fromScale(isAcross ? -1 : 1, isAcross ? 1 : -1));
  TurnWithTexture(object, mirror, [&] {
    isAcross ? object.FlipHorizontally() : object.FlipVertically();
    object.MoveMiddleTo(to);
  });
}

PlaceOnPage PlaceOf(const CDiagramObject& object) {
  if (object.m_envelopeMode != EnvelopeMode::Off) return {object.GetEnvelopeBoundRect(), object.ToPage()};
  if (SeenAngle(object) % 90 == 0 || object.m_threeDMode != ThreeDMode::None) return {object.GetBoundRect()};
  return {object.UprightBounds(), object.ToPage()};
}

PlaceOnPage PlaceOf(const std::vector<ObjectPtr>& members) {
  if (members.size() == 1 && !members.front()->IsGrouped()) return PlaceOf(*members.front());
  const int angle = GroupAngle(members);
  return AreAll(members, AlwaysFrames) ? PlaceOf(members, angle) : PlaceOf(Framing(members), angle);
}

PlaceOnPage PlaceOf(const std::vector<ObjectPtr>& members, int angle) {
  if (angle % 90 == 0) return {UprightFrame(members)};
  const RectF seen = GroupFrame(members, angle);
  const PointF middle = Mapped(QTransform().rotate(angle), seen.Centre());
  const RectF frame = seen.MovedBy(middle.x - seen.Centre().x, middle.y - seen.Centre().y);
  return {{qRound(frame.x), qRound(frame.y), qRound(frame.Right()), qRound(frame.Bottom())},
          About(middle, QTransform().rotate(angle))};
}

int GroupAngle(const std::vector<ObjectPtr>& members) {
  return AreOneGroup(members) ? members.front()->m_groupAngle : 0;
}

SeenBounds::SeenBounds(const std::vector<ObjectPtr>& objects) {
  std::vector<ObjectPtr> grouped;
  std::ranges::copy_if(objects, std::back_inserter(grouped),
                       [](const ObjectPtr& object) { return object->IsGrouped(); });
  for (std::vector<ObjectPtr>& members : ByGroups(grouped)) {
    Rect& all = m_groups[members.front()->m_groupName];
    for (const ObjectPtr& member : Framing(std::move(members))) all = all.United(member->GetBoundRect());
  }
}

Rect SeenBounds::operator()(const CDiagramObject& object) const {
  const auto group = object.IsGrouped() ? m_groups.constFind(object.m_groupName) : m_groups.cend();
  return group == m_groups.cend() ? object.GetBoundRect() : *group;
}
