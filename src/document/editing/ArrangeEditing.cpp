#include "document/editing/ArrangeEditing.h"

#include <algorithm>
#include <list>
#include <numeric>
#include <utility>

#include "document/Moving.h"
#include "document/PlaceOnPage.h"

namespace {

// What is arranged as one: an object, or a group with all of its members.
struct Unit {
  std::vector<ObjectPtr> members;
  Rect seen;
  // What lies askew gets a size in its own frame.
  Rect frame;

  explicit Unit(std::vector<ObjectPtr> all) : members(std::move(all)) {
    for (const ObjectPtr& member : members) seen = seen.United(member->SeenFrame());
    const PlaceOnPage place = PlaceOf(members);
    frame = place.toPage.isIdentity() ? seen : place.frame;
  }
};

std::vector<Unit> SelectedUnits(const Page& page) {
  std::vector<ObjectPtr> objects = WithGroups(page.State(), page.SelectedObjects());
  std::erase_if(objects, [&](const ObjectPtr& object) { return !page.State().IsSelectable(*object); });
  std::vector<Unit> units;
  for (std::vector<ObjectPtr>& members : ByGroups(objects)) units.emplace_back(std::move(members));
  return units;
}

// From its frame into another one.
void ResizeUnit(EditStep& step, const Unit& unit, const Rect& frame) {
  const Rect from = unit.frame, box = PlaceOf(unit.members).frame;
  const Rect to{box.left + frame.left - from.left, box.top + frame.top - from.top,
                box.right + frame.right - from.right, box.bottom + frame.bottom - from.bottom};
  if (unit.members.front()->IsGrouped())
    ResizeGroup(step, unit.members, to);
  else
    ResizeObject(step, *unit.members.front(), to);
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
  void Make(EditStep& step) const {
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

// Moves objects and groups in the drawing order, however many there are.
class DrawingOrder {
public:
  DrawingOrder(const Objects& all, const Objects& selected)
      : m_order(all.begin(), all.end()), m_selected(selected.begin(), selected.end()) {
    for (auto object = m_order.begin(); object != m_order.end(); ++object)
      if (m_selected.contains(*object)) m_places.insert(*object, object);
  }

  void Move(const Objects& unit, Stacking stacking) {
    // Between a group's members may lie others.
    const Place lowest = m_places[unit.front()], above = std::next(m_places[unit.back()]);
    const bool hasBelow = lowest != m_order.begin();
    const Place below = hasBelow ? std::prev(lowest) : m_order.end();
    std::list<ObjectPtr> moved;
    for (const ObjectPtr& member : unit) moved.splice(moved.end(), m_order, m_places[member]);

    const Place asBefore = hasBelow ? std::next(below) : m_order.begin();
    Place place = asBefore;
    switch (stacking) {
      case Stacking::PageFront:
        place = m_order.end();
        break;
      case Stacking::PageBack:
        place = m_order.begin();
        break;
      case Stacking::LayerFront:
      case Stacking::LayerBack:
        place = EndOfLayer(unit, stacking, asBefore);
        break;
      case Stacking::OneForward:
        place = above != m_order.end() && !m_selected.contains(*above) ? std::next(above) : above;
        break;
      case Stacking::OneBackward:
        if (hasBelow && !m_selected.contains(*below)) place = below;
        break;
    }
    m_order.splice(place, moved);
  }

  Objects Now() const { return {m_order.begin(), m_order.end()}; }

private:
  using Place = std::list<ObjectPtr>::iterator;

  // From the second one on, a layer ends with what was moved there last.
  Place EndOfLayer(const Objects& unit, Stacking stacking, Place asBefore) {
    const int layer = unit.back()->m_layerIndex;
    const auto isOnLayer = [layer](const ObjectPtr& object) { return object->m_layerIndex == layer; };
    const bool isFront = stacking == Stacking::LayerFront;
    const ObjectPtr last = std::exchange(m_movedLast[layer], isFront ? unit.back() : unit.front());
    // A group may lie on several layers, and end each of them now.
    if (!std::ranges::all_of(unit, isOnLayer)) m_movedLast.clear();
    if (last) return isFront ? std::next(m_places[last]) : m_places[last];
    if (isFront) {
      const auto top = std::find_if(m_order.rbegin(), m_order.rend(), isOnLayer);
      return top == m_order.rend() ? asBefore : top.base();
    }
    const Place bottom = std::ranges::find_if(m_order, isOnLayer);
    return bottom == m_order.end() ? asBefore : bottom;
  }

  std::list<ObjectPtr> m_order;
  QSet<ObjectPtr> m_selected;
  // Of what is selected.
  QHash<ObjectPtr, Place> m_places;
  QHash<int, ObjectPtr> m_movedLast;
};

}  // namespace

void StackSelection(Page& page, Stacking stacking) {
  // Gives up a drag that is still under way: the order must be that of the page without it.
  EditStep step(page);
  const Objects objects = step.Changeable(WithGroups(page.State(), page.SelectedObjects()));
  std::vector<Objects> units = ByGroups(objects);
  // What comes last lies outermost, or has room for its step: so all keep their order.
  const bool beginsAtTop =
      stacking == Stacking::PageBack || stacking == Stacking::LayerBack || stacking == Stacking::OneForward;
  if (beginsAtTop) std::ranges::reverse(units);
  DrawingOrder order(page.State().Objects(), objects);
  for (const Objects& unit : units) order.Move(unit, stacking);
  step.Reorder(order.Now());
  step.Commit();
}

void AlignSelection(Page& page, Alignment alignment) {
  const std::vector<Unit> units = SelectedUnits(page);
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
  moves.Make(step);
  step.Commit();
}

void SpaceSelection(Page& page, Direction direction) {
  const Edges edges(direction);
  std::vector<Unit> units = SelectedUnits(page);
  if (units.size() < 3) return;
  std::ranges::stable_sort(units, {}, [&](const Unit& unit) { return unit.seen.*edges.low; });
  const Unit &first = units.front(), &last = units.back();
  const std::span<const Unit> between = std::span(units).subspan(1, units.size() - 2);
  const int covered = std::accumulate(between.begin(), between.end(), 0, [&](int sum, const Unit& unit) {
    return sum + edges.Length(unit.seen);
  });
  const int room = last.seen.*edges.low - first.seen.*edges.high - covered;
  const int gaps = static_cast<int>(between.size()) + 1;
  if (room < gaps) return;

  EditStep step(page, EditReach::WithLocked);
  Moves moves;
  int taken = first.seen.*edges.high, gap = 0;
  for (const Unit& unit : between) {
    // What doesn't divide evenly goes to some of the gaps, a unit each.
    const int place = taken + static_cast<int>(qint64{room} * ++gap / gaps);
    const int distance = place - unit.seen.*edges.low;
    moves.Add(unit, direction == Direction::Across ? Point{distance, 0} : Point{0, distance});
    taken += edges.Length(unit.seen);
  }
  moves.Make(step);
  step.Commit();
}

void MakeSameSize(Page& page, Direction direction) {
  const std::vector<Unit> units = SelectedUnits(page);
  if (units.empty()) return;
  const Edges edges(direction);
  const int length = edges.Length(ReferenceOf(units, page).frame);
  EditStep step(page, EditReach::WithLocked);
  for (const Unit& unit : units) {
    Rect frame = unit.frame;
    if (edges.Length(frame) == length) continue;
    frame.*edges.high = frame.*edges.low + length;
    ResizeUnit(step, unit, frame);
  }
  step.Commit();
}

void RotateSelection(Page& page, int degrees) {
  const std::vector<ObjectPtr> objects = WithGroups(page.State(), page.SelectedObjects());
  EditStep step(page);
  const bool isPhoto = objects.size() == 1 && objects.front()->m_objectKind == ObjectKind::Image &&
                       !objects.front()->IsGrouped();
  if (isPhoto)
    step.Modify(objects.front()->m_id).RotateQuarterTurn(degrees);
  else
    TurnObjects(step, objects, degrees);
  step.Commit();
}

void FlipSelection(Page& page, Direction direction) {
  EditStep step(page);
  MirrorObjects(step, WithGroups(page.State(), page.SelectedObjects()), direction == Direction::Across);
  step.Commit();
}
