#include "document/Moving.h"

#include <algorithm>
#include <optional>

#include "document/PlaceOnPage.h"
#include "document/Stretching.h"
#include "objects/connector/Connector.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/FloorPlan.h"
#include "platform/PlaneGeometry.h"

namespace {

Rect WithSize(const Rect& frame) {
  Rect upright = frame.Upright();
  upright.right = std::max(upright.right, upright.left + 1);
  upright.bottom = std::max(upright.bottom, upright.top + 1);
  return upright;
}

bool IsAlone(const std::vector<ObjectPtr>& objects) {
  return objects.size() == 1 && !objects.front()->IsGrouped();
}

// How a group grows in its own frame, from the left and top of it.
class GrowingGroup {
public:
  explicit GrowingGroup(const std::vector<ObjectPtr>& members)
      : m_place(PlaceOf(members)), m_isOne(IsAlone(members)), m_angle(GroupAngle(members)) {
    std::vector<ObjectPtr> even;
    for (const ObjectPtr& member : Framing(members)) {
      const bool liesAlong = (SeenAngle(*member) - m_angle) % 90 == 0;
      (liesAlong && GrowsEvenly(*member) ? even : m_uneven).push_back(member);
    }
    if (!even.empty()) m_even = FrameOf(even);
  }

  const Rect& Frame() const { return m_place.frame; }
  bool IsEven() const { return m_uneven.empty(); }
  // On the page.
  QTransform Stretch(Growth growth, Point way = {}) const {
    const Rect& frame = m_place.frame;
    return m_place.toPage.inverted() * QTransform::fromTranslate(-frame.left, -frame.top) *
           QTransform::fromScale(growth.across, growth.down) *
           QTransform::fromTranslate(frame.left + way.x, frame.top + way.y) * m_place.toPage;
  }
  // Its frame then. What doesn't grow evenly is tried.
  Rect FrameAfter(Growth growth) const {
    const auto grown = [&](const RectF& box) {
      const PointF from = ToFloat(Point{Frame().left, Frame().top});
      const auto across = static_cast<float>(growth.across), down = static_cast<float>(growth.down);
      return RectF{from.x + across * (box.x - from.x), from.y + down * (box.y - from.y), across * box.width,
                   down * box.height};
    };
    if (IsEven()) return Rounded(grown(ToFloat(Frame())));
    std::vector<ObjectPtr> tried;
    for (const ObjectPtr& member : m_uneven) {
      std::unique_ptr<CDiagramObject> copy = member->Clone();
      StretchObject(*copy, Stretch(growth));
      copy->CorrectValues();
      tried.push_back(std::move(copy));
    }
    const RectF frame = FrameOf(tried);
    return Rounded(m_even ? frame.United(grown(*m_even)) : frame);
  }

private:
  static Rect Rounded(const RectF& frame) {
    return {qRound(frame.x), qRound(frame.y), qRound(frame.Right()), qRound(frame.Bottom())};
  }
  // Of some members, where the frame of the whole group counts.
  RectF FrameOf(const std::vector<ObjectPtr>& members) const {
    const PlaceOnPage place = m_isOne ? PlaceOf(*members.front()) : PlaceOf(members, m_angle);
    const RectF frame = ToFloat(place.frame);
    const PointF middle = Mapped(place.toPage * m_place.toPage.inverted(), frame.Centre());
    return frame.MovedBy(middle.x - frame.Centre().x, middle.y - frame.Centre().y);
  }

  PlaceOnPage m_place;
  bool m_isOne;
  int m_angle;
  std::vector<ObjectPtr> m_uneven;
  std::optional<RectF> m_even;
};

}  // namespace

void MoveObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int dx, int dy) {
  if (dx == 0 && dy == 0) return;
  for (CDiagramObject* object : step.ModifyAll(step.Changeable(objects))) object->MoveBy(dx, dy);
}

// Turned by quarters it becomes one that was drawn so: its handles then pull it along its wall.
static void MakeUpright(CDiagramObject& opening) {
  const Rect box = opening.m_rect;
  const int turn = (opening.m_rotation + 360) % 360;
  const bool isAcross = turn % 180 != 0;
  if (turn % 90 != 0 || (isAcross && std::min(box.Width(), box.Height()) > kThinOpening)) return;
  if (turn == 90 || turn == 180) opening.FlipHorizontally();
  if (turn == 180 || turn == 270) opening.FlipVertically();
  opening.m_rotation = 0;
  if (!isAcross) return;
  const PointF middle = opening.Middle();
  opening.m_rect = {box.left, box.top, box.left + box.Height(), box.top + box.Width()};
  opening.MoveMiddleTo(middle);
}

static bool OpensInwards(const CDiagramObject& opening, const PageState& page) {
  const PointF leaf = opening.BoundsIn({}).Centre();
  return std::ranges::any_of(
      page.Objects(), [leaf](const ObjectPtr& object) { return IsFloor(*object) && object->HitTest(leaf); });
}

void StandInWall(EditStep& step, const std::vector<ObjectPtr>& moved, const PageState& page, float reach) {
  if (!IsAlone(moved) || !IsWallOpening(FindShapeRow(*moved.front()))) return;
  const ObjectId& id = moved.front()->m_id;
  const auto gap = [&] { return WallGapOf(static_cast<const CDrawObject&>(*step.Find(id))); };
  // Too small for one.
  if (gap().IsEmpty()) return;
  const auto place = [&] { return gap().Bounds().Centre(); };
  const std::optional<Segment> wall = WallAt(place(), place(), page, reach);
  if (!wall) return;
  const std::vector<PointF> corners = gap().Points();
  const PointF side = corners[1] - corners[0], next = corners[2] - corners[1];
  const auto angleOf = [](PointF way) { return qRadiansToDegrees(std::atan2(way.y, way.x)); };
  const double own = angleOf(Dot(side, side) > Dot(next, next) ? side : next);
  TurnObjects(step, moved, qRound(std::remainder(angleOf(wall->to - wall->from) - own, 180)), place());
  if (OpensInwards(*moved.front(), page) && !OpensInwards(*step.Find(id), page))
    TurnObjects(step, moved, 180, place());
  MakeUpright(step.Modify(id));
  // Corners stay closed.
  constexpr float kWall = 10;
  const float length = std::max(Distance(corners[0], corners[1]), Distance(corners[1], corners[2])) + kWall;
  const float whole = std::max(Distance(wall->from, wall->to), 1.0f);
  const PointF room = (wall->to - wall->from) * (std::min(length, whole) / 2 / whole);
  const PointF way = NearestOnSegment(place(), wall->from + room, wall->to - room) - place();
  MoveObjects(step, moved, qRound(way.x), qRound(way.y));
}

std::vector<ObjectPtr> WithOpenings(const PageState& page, const std::vector<ObjectPtr>& moved,
                                    EditReach reach) {
  QSet<ObjectId> ids;
  VectorPath walls, others;
  for (const ObjectPtr& object : moved) {
    ids.insert(object->m_id);
    if (const ObjectPtr then = FindShared(page, object->m_id)) walls.Append(WallOf(*then));
  }
  if (walls.IsEmpty()) return moved;
  for (const ObjectPtr& object : page.Objects())
    if (!ids.contains(object->m_id)) others.Append(WallOf(*object));
  const auto goesAlong = [&](const CDiagramObject& object) {
    const bool isInReach = reach == EditReach::Editable ? page.IsEditable(object) : page.IsSelectable(object);
    if (object.IsGrouped() || !isInReach || !IsWallOpening(FindShapeRow(object))) return false;
    const auto& opening = static_cast<const CDrawObject&>(object);
    return StandsInWall(opening, walls) && !StandsInWall(opening, others);
  };
  std::vector<ObjectPtr> all;
  for (const ObjectPtr& object : page.Objects())
    if (ids.contains(object->m_id) || goesAlong(*object)) all.push_back(object);
  return all;
}

bool AreIndependent(const PageState& page, const std::vector<ObjectPtr>& objects) {
  if (!page.Properties().clipRect.IsEmpty()) return false;
  return objects.size() == page.Objects().size() ||
         std::ranges::none_of(page.Objects(), [](const ObjectPtr& object) {
           return object->HasLinks() || object->ShowsOthers() || !object->JoinedObjects().empty();
         });
}

namespace {

// Doors and windows go with their piece of a room's wall, unless they were resized with it.
void TakeOpeningsAlong(EditStep& step, const std::vector<ObjectPtr>& resized) {
  std::vector<std::pair<VectorPath, VectorPath>> walls;
  for (const ObjectPtr& room : resized)
    if (IsRoom(*room)) walls.emplace_back(WallOf(*room), WallOf(*step.Find(room->m_id)));
  if (walls.empty()) return;
  for (const ObjectPtr& object : std::vector(step.Objects())) {
    if (object->IsGrouped() || !IsWallOpening(FindShapeRow(*object)) ||
        std::ranges::find(resized, object->m_id, &CDiagramObject::m_id) != resized.end())
      continue;
    // Rooms share walls.
    Point way;
    for (const auto& [before, now] : walls)
      if (way == Point{}) way = WayWithWall(static_cast<const CDrawObject&>(*object), before, now);
    MoveObjects(step, {object}, way.x, way.y);
  }
}

void ResizeOne(EditStep& step, const CDiagramObject& object, const Rect& frame) {
  const bool isAskew = !PlaceOf(object).toPage.isIdentity();
  CDiagramObject& resized = step.Modify(object.m_id);
  if (isAskew)
    resized.ChangeFrame([&] { resized.MoveResizeTo(WithSize(frame)); });
  else
    resized.MoveResizeTo(WithSize(frame));
}

void ResizeGroup(EditStep& step, const std::vector<ObjectPtr>& members, const Rect& frame) {
  const GrowingGroup group(members);
  const Rect before = group.Frame(), target = WithSize(frame);
  std::function<Point(Growth)> sizeAfter;
  if (!group.IsEven()) sizeAfter = [&](Growth growth) { return SizeOf(group.FrameAfter(growth)); };
  const Growth growth = members.front()->m_pulled.GrowthTo(SizeOf(target), SizeOf(before), sizeAfter);
  const Rect now = group.FrameAfter(growth);
  // What is only rounded stays.
  const auto whole = [](int way) { return std::abs(way) > 1 ? way : 0; };
  const Point way = WayBack(before, target, now);
  const QTransform stretch = group.Stretch(growth, {whole(way.x), whole(way.y)});
  const bool isPlan =
      std::ranges::any_of(members, [](const ObjectPtr& member) { return IsOfFloorPlan(*member); });
  for (CDiagramObject* member : step.ModifyAll(step.Changeable(members))) {
    // United rooms have the walls of all others, which stay as thick as their doors.
    const bool hasWall = isPlan && IsRoom(*member);
    const float wall = member->m_outlineWidth;
    StretchObject(*member, stretch);
    if (hasWall) member->m_outlineWidth = wall;
    member->m_pulled.Grow(growth, SizeOf(before), SizeOf(now));
  }
}

// Copies of an outline with the distances between them, photos with their soft edge.
bool GrowsAsAGroup(const CDiagramObject& object) {
  const auto* photo = dynamic_cast<const CImageObject*>(&object);
  return object.m_repeatKind != RepeatKind::None || (photo && photo->HasSoftEdge());
}

}  // namespace

void ResizeObjects(EditStep& step, const std::vector<ObjectPtr>& objects, const Rect& frame) {
  if (IsAlone(objects) && !GrowsAsAGroup(*objects.front()))
    ResizeOne(step, *objects.front(), frame);
  else
    ResizeGroup(step, objects, frame);
  TakeOpeningsAlong(step, objects);
}

// Lines go round boxes that stay upright.
static void TurnEnds(const std::vector<CDiagramObject*>& objects, const QTransform& turn) {
  QHash<ObjectId, const CDiagramObject*> turned;
  for (const CDiagramObject* object : objects) turned.insert(object->m_id, object);
  for (CDiagramObject* object : objects)
    if (auto* line = dynamic_cast<CConnector*>(object))
      for (const size_t end : {0, 1})
        if (const CDiagramObject* joined = turned.value(line->m_ends[end].object))
          line->TurnEnd(end, *joined, turn);
}

void TurnObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int degrees,
                 std::optional<PointF> about) {
  const std::vector<ObjectPtr> turned = step.Changeable(objects);
  if (turned.empty() || degrees % 360 == 0) return;
  const PointF middle = about ? *about : MiddleOf(turned);
  const std::vector<CDiagramObject*> changed = step.ModifyAll(turned);
  for (CDiagramObject* object : changed) {
    TurnSeen(*object, degrees, middle);
    if (object->IsGrouped()) object->m_groupAngle = (object->m_groupAngle + degrees) % 360;
  }
  if (degrees % 90 == 0) TurnEnds(changed, QTransform().rotate(degrees));
}

void MirrorObjects(EditStep& step, const std::vector<ObjectPtr>& objects, bool isAcross,
                   std::optional<PointF> about) {
  const std::vector<ObjectPtr> mirrored = step.Changeable(objects);
  if (mirrored.empty()) return;
  const PointF middle = about ? *about : MiddleOf(mirrored);
  const std::vector<CDiagramObject*> changed = step.ModifyAll(mirrored);
  for (CDiagramObject* object : changed) {
    MirrorSeen(*object, isAcross, middle);
    object->m_groupAngle = -object->m_groupAngle;
  }
  TurnEnds(changed, QTransform::fromScale(isAcross ? -1 : 1, isAcross ? 1 : -1));
}
