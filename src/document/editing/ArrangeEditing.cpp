#include "document/editing/ArrangeEditing.h"

#include <algorithm>
#include <map>
#include <numeric>

#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/FloorPlan.h"

namespace {

// What is arranged as one: an object, or a group with all of its members.
struct Unit {
  std::vector<ObjectPtr> members;
  Rect seen;
  // What lies askew gets a size in its own frame.
  Rect frame;

  explicit Unit(std::vector<ObjectPtr> all)
      : members(std::move(all)), seen(PlaceOf(Framing(members), 0).frame) {
    const PlaceOnPage place = PlaceOf(members);
    frame = place.toPage.isIdentity() ? seen : place.frame;
  }
};

// As a line between two objects does.
bool GoesWithOthers(const ObjectPtr& object) {
  return object->m_objectKind == ObjectKind::Connector && object->JoinedObjects().size() == 2;
}

std::vector<Unit> SelectedUnits(const Page& page) {
  std::vector<ObjectPtr> objects = SelectedWithGroups(page);
  std::erase_if(objects, [&](const ObjectPtr& object) { return !page.State().IsSelectable(*object); });
  std::vector<Unit> units;
  for (std::vector<ObjectPtr>& members : ByGroups(objects))
    if (!std::ranges::all_of(members, GoesWithOthers)) units.emplace_back(std::move(members));
  return units;
}

// What is moved as a whole. Doors and windows go with the walls that are selected with them, unless only those
// are left to be arranged.
std::vector<Unit> MovedUnits(const Page& page) {
  std::vector<Unit> units = SelectedUnits(page);
  const auto goesWithWall = [&](const Unit& unit) {
    const CDiagramObject& object = *unit.members.front();
    return unit.members.size() == 1 && IsWallOpening(FindShapeRow(object)) &&
           std::ranges::any_of(units, [&](const Unit& other) {
             return std::ranges::any_of(other.members, [&](const ObjectPtr& wall) {
               return StandsInWall(static_cast<const CDrawObject&>(object), *wall);
             });
           });
  };
  std::vector<Unit> others;
  std::ranges::remove_copy_if(units, std::back_inserter(others), goesWithWall);
  return others.size() > 1 ? others : units;
}

// From its frame into another one.
void ResizeUnit(EditStep& step, const Unit& unit, const Rect& frame) {
  const Rect from = unit.frame, box = PlaceOf(unit.members).frame;
  const Rect to{box.left + frame.left - from.left, box.top + frame.top - from.top,
                box.right + frame.right - from.right, box.bottom + frame.bottom - from.bottom};
  ResizeObjects(step, unit.members, to);
}

// The edges of a frame along one direction.
struct Edges {
  int Rect::*low;
  int Rect::*high;

  explicit Edges(Direction direction)
      : low(direction == Direction::Across ? &Rect::left : &Rect::top),
        high(direction == Direction::Across ? &Rect::right : &Rect::bottom) {}
  int Length(const Rect& frame) const { return frame.*high - frame.*low; }
};

// Many objects that move at once, each its own way.
class Moves {
public:
  void Add(const Unit& unit, Point way) {
    if (way == Point{}) return;
    m_objects.insert(m_objects.end(), unit.members.begin(), unit.members.end());
    m_ways.resize(m_objects.size(), way);
  }
  bool AreNone() const { return m_objects.empty(); }
  // Doors and windows go with their wall, locked ones as all that is arranged. `page` is as it was before.
  void Make(EditStep& step, const PageState& page) {
    const size_t count = m_objects.size();
    for (const ObjectPtr& object : WithOpenings(page, m_objects, EditReach::WithLocked)) {
      if (!IsWallOpening(FindShapeRow(*object)) || std::ranges::find(m_objects, object) != m_objects.end())
        continue;
      const auto& opening = static_cast<const CDrawObject&>(*object);
      for (size_t i = 0; i < count; ++i) {
        if (!StandsInWall(opening, *m_objects[i])) continue;
        m_objects.push_back(object);
        m_ways.push_back(m_ways[i]);
        break;
      }
    }
    const std::vector<CDiagramObject*> moved = step.ModifyAll(m_objects);
    for (size_t i = 0; i < moved.size(); ++i) moved[i]->MoveBy(m_ways[i].x, m_ways[i].y);
  }

private:
  std::vector<ObjectPtr> m_objects;
  std::vector<Point> m_ways;
};

// How far a frame has to go.
Point WayTo(Alignment alignment, const Rect& frame, const Rect& reference) {
  const int across = (reference.left + reference.right) / 2 - (frame.left + frame.right) / 2;
  const int down = (reference.top + reference.bottom) / 2 - (frame.top + frame.bottom) / 2;
  switch (alignment) {
    case Alignment::Left:
      return {reference.left - frame.left, 0};
    case Alignment::Right:
      return {reference.right - frame.right, 0};
    case Alignment::Top:
      return {0, reference.top - frame.top};
    case Alignment::Bottom:
      return {0, reference.bottom - frame.bottom};
    case Alignment::CentreAcross:
      return {across, 0};
    case Alignment::CentreDown:
      return {0, down};
    case Alignment::Centre:
      return {across, down};
  }
  return {};
}

const Unit& ReferenceOf(const std::vector<Unit>& units, const Page& page) {
  const auto isCurrent = [&](const ObjectPtr& member) { return member->m_id == page.Selected().current; };
  const auto reference = std::ranges::find_if(
      units, [&](const Unit& unit) { return std::ranges::any_of(unit.members, isCurrent); });
  return reference == units.end() ? units.back() : *reference;
}

using Objects = std::vector<ObjectPtr>;

// How many of those that stay will lie below what is moved. `below` do so far.
int PlaceAmong(const Objects& staying, int below, int layer, Stacking stacking) {
  const auto isOnLayer = [layer](const ObjectPtr& object) { return object->m_layerIndex == layer; };
  const auto count = static_cast<int>(staying.size());
  switch (stacking) {
    case Stacking::PageFront:
      return count;
    case Stacking::PageBack:
      return 0;
    case Stacking::LayerFront: {
      const auto last = std::find_if(staying.rbegin(), staying.rend(), isOnLayer);
      return last == staying.rend() ? below : static_cast<int>(staying.rend() - last);
    }
    case Stacking::LayerBack: {
      const auto first = std::ranges::find_if(staying, isOnLayer);
      return first == staying.end() ? below : static_cast<int>(first - staying.begin());
    }
    case Stacking::OneForward:
      return std::min(below + 1, count);
    case Stacking::OneBackward:
      return std::max(below - 1, 0);
  }
  return below;
}

// The drawing order with these moved, groups as one.
Objects Restacked(const PageState& page, const Objects& moved, Stacking stacking) {
  Objects staying;
  std::vector<int> below;  // of those that stay, for each place of the old order
  auto next = moved.begin();
  for (const ObjectPtr& object : page.Objects()) {
    below.push_back(static_cast<int>(staying.size()));
    if (next != moved.end() && *next == object)
      ++next;
    else
      staying.push_back(object);
  }

  // By their new places and, where several come to the same, by the old ones. Going up, a group gathers at
  // its topmost member, else at its lowest.
  const bool isUpwards =
      stacking == Stacking::PageFront || stacking == Stacking::LayerFront || stacking == Stacking::OneForward;
  std::map<std::pair<int, int>, Objects> units;
  for (Objects& unit : ByGroups(moved)) {
    const int from = page.PositionOf((isUpwards ? unit.back() : unit.front())->m_id);
    const int to = PlaceAmong(staying, below[static_cast<size_t>(from)], unit.back()->m_layerIndex, stacking);
    units.emplace(std::pair(to, from), std::move(unit));
  }

  Objects order;
  auto rest = staying.begin();
  for (const auto& [place, unit] : units) {
    const auto end = staying.begin() + place.first;
    order.insert(order.end(), rest, end);
    order.insert(order.end(), unit.begin(), unit.end());
    rest = end;
  }
  order.insert(order.end(), rest, staying.end());
  return order;
}

}  // namespace

void StackSelection(Page& page, Stacking stacking) {
  // Gives up a drag that is still under way: the order must be that of the page without it.
  EditStep step(page);
  const Objects moved = step.Changeable(SelectedWithGroups(page));
  step.Reorder(Restacked(page.State(), moved, stacking));
  step.Commit();
}

void AlignSelection(Page& page, Alignment alignment) {
  const std::vector<Unit> units = MovedUnits(page);
  if (units.empty()) return;
  const Rect reference = ReferenceOf(units, page).seen;
  EditStep step(page, EditReach::WithLocked);
  Moves moves;
  for (const Unit& unit : units) {
    const Rect& frame = unit.seen;
    const bool isTooHigh = frame.Height() > reference.bottom && reference.bottom > 0;
    if (alignment == Alignment::Bottom && isTooHigh && unit.frame == frame) {
      ResizeUnit(step, unit, {frame.left, 0, frame.right, reference.bottom});
      continue;
    }
    moves.Add(unit, WayTo(alignment, frame, reference));
  }
  moves.Make(step, page.State());
  step.Commit();
}

QString SpaceSelection(Page& page, Direction direction) {
  const Edges edges(direction);
  std::vector<Unit> units = MovedUnits(page);
  if (units.size() < 3) return QObject::tr("Equal gaps take three objects or more.");
  std::ranges::stable_sort(units, {}, [&](const Unit& unit) { return unit.seen.*edges.low; });
  const Unit &first = units.front(), &last = units.back();
  const std::span<const Unit> between = std::span(units).subspan(1, units.size() - 2);
  const int covered = std::accumulate(between.begin(), between.end(), 0, [&](int sum, const Unit& unit) {
    return sum + edges.Length(unit.seen);
  });
  const int room = last.seen.*edges.low - first.seen.*edges.high - covered;
  const int gaps = static_cast<int>(between.size()) + 1;
  if (room < gaps)
    return QObject::tr("There is no room for gaps between the outer two objects. Move them apart first.");

  Moves moves;
  int taken = first.seen.*edges.high, gap = 0;
  for (const Unit& unit : between) {
    // What doesn't divide evenly goes to some of the gaps, a unit each.
    const int place = taken + static_cast<int>(qint64{room} * ++gap / gaps);
    const int distance = place - unit.seen.*edges.low;
    moves.Add(unit, direction == Direction::Across ? Point{distance, 0} : Point{0, distance});
    taken += edges.Length(unit.seen);
  }
  if (moves.AreNone()) return QObject::tr("The gaps are equal already.");
  EditStep step(page, EditReach::WithLocked);
  moves.Make(step, page.State());
  step.Commit();
  return {};
}

// A group with a photo is never squeezed, nor is a logo: a drawing of more pieces than a box for each text.
static bool HasPicture(const Unit& unit) {
  size_t photos = 0, curves = 0, texts = 0;
  for (const ObjectPtr& member : unit.members) {
    const auto* curve = dynamic_cast<const CCurveObject*>(member.get());
    curves += curve && curve->m_closed;
    photos += member->m_objectKind == ObjectKind::Image;
    texts += member->m_objectKind == ObjectKind::Text;
  }
  return photos > 0 || (curves > 0 && unit.members.size() > std::max<size_t>(2 * texts, 1));
}

void MakeSameSize(Page& page, Direction direction) {
  const std::vector<Unit> units = SelectedUnits(page);
  if (units.empty()) return;
  const Edges edges(direction), others(direction == Direction::Across ? Direction::Down : Direction::Across);
  const int length = edges.Length(ReferenceOf(units, page).frame);
  EditStep step(page, EditReach::WithLocked);
  for (const Unit& unit : units) {
    Rect frame = unit.frame;
    if (edges.Length(frame) == length) continue;
    if (HasPicture(unit))
      frame.*others.high =
          frame.*others.low + qRound(1.0 * length * others.Length(frame) / std::max(edges.Length(frame), 1));
    frame.*edges.high = frame.*edges.low + length;
    ResizeUnit(step, unit, frame);
  }
  step.Commit();
}

void RotateSelection(Page& page, int degrees) {
  EditStep step(page);
  const std::vector<ObjectPtr> objects = step.Changeable(SelectedWithGroups(page));
  if (objects.empty()) return;
  const bool isPhoto = objects.size() == 1 && objects.front()->m_objectKind == ObjectKind::Image &&
                       !objects.front()->IsGrouped();
  if (isPhoto)
    step.Modify(objects.front()->m_id).RotateQuarterTurn(degrees);
  else
    TurnObjects(step, WithOpenings(page.State(), objects), degrees, MiddleOf(objects));
  step.Commit();
}

void FlipSelection(Page& page, Direction direction) {
  EditStep step(page);
  const std::vector<ObjectPtr> objects = step.Changeable(SelectedWithGroups(page));
  if (objects.empty()) return;
  MirrorObjects(step, WithOpenings(page.State(), objects), direction == Direction::Across, MiddleOf(objects));
  step.Commit();
}
