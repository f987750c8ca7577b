#include "document/PlanOrder.h"

#include "document/Selecting.h"
#include "objects/shape/FloorPlan.h"

namespace {

// So much farther reaches what is drawn around a room, not over it, and so much a room into its neighbour's
// wall.
constexpr int kBeside = 8;

bool StandsOn(const CDiagramObject& object, const Rect& floor) {
  constexpr Kinds kNamesAndLines = Kinds(ObjectKind::Text) | ObjectKind::TextArt | ObjectKind::Connector;
  return kNamesAndLines.Has(object.m_objectKind) || (IsOfFloorPlan(object) && !IsFloor(object)) ||
         LiesWithin(object.GetBoundRect().Inflated(kBeside, kBeside), floor);
}

// Below whatever stands there, down to the next other thing.
bool LowerFloor(std::vector<ObjectPtr>& objects, size_t from) {
  const Rect area = objects[from]->GetBoundRect();
  size_t to = from;
  for (size_t i = from; i-- > 0;) {
    const Rect box = objects[i]->GetBoundRect();
    if (!box.Intersects(area)) continue;
    if (StandsOn(*objects[i], area)) {
      to = i;
    } else if (box.Inflated(-kBeside, -kBeside).Intersects(area)) {
      break;
    }
  }
  const auto place = [&](size_t i) { return objects.begin() + static_cast<std::ptrdiff_t>(i); };
  std::rotate(place(to), place(from), place(from + 1));
  return to != from;
}

bool RaiseOpening(std::vector<ObjectPtr>& objects, size_t from, const PageState& before) {
  const ObjectPtr opening = objects[from];
  const int formerPlace = before.PositionOf(opening->m_id);
  const auto isAsBefore = [&](const ObjectPtr& object) {
    const int place = before.PositionOf(object->m_id);
    return place >= 0 && before.Objects()[static_cast<size_t>(place)] == object;
  };
  const bool wasLeftAlone = isAsBefore(opening);
  for (size_t i = objects.size(); --i > from;) {
    const CDiagramObject& wall = *objects[i];
    if (!StandsInWall(static_cast<const CDrawObject&>(*opening), wall)) continue;
    if (wasLeftAlone && isAsBefore(objects[i]) && formerPlace < before.PositionOf(wall.m_id)) continue;
    const auto place = [&](size_t at) { return objects.begin() + static_cast<std::ptrdiff_t>(at); };
    std::rotate(place(from), place(from + 1), place(i + 1));
    return true;
  }
  return false;
}

}  // namespace

bool HasPlaceInPlan(const CDiagramObject& object) {
  const ShapeRow* row = FindShapeRow(object);
  return IsFloor(object) || (row && (row->paint.wallLine || IsWallOpening(row)));
}

bool ArrangePlan(std::vector<ObjectPtr>& objects, const PageState& before, std::span<const ObjectId> added) {
  bool hasMoved = false;
  // A copied flat has furniture of its own.
  if (added.size() == 1) {
    const auto floor = std::ranges::find(objects, added.front(), &CDiagramObject::m_id);
    if (floor != objects.end() && IsFloor(**floor))
      hasMoved = LowerFloor(objects, static_cast<size_t>(floor - objects.begin()));
  }
  for (size_t i = objects.size(); i-- > 0;)
    if (IsWallOpening(FindShapeRow(*objects[i]))) hasMoved |= RaiseOpening(objects, i, before);
  return hasMoved;
}
