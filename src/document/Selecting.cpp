/*
 * Works out which objects of a page are meant: by their groups, by the selection and a test, by a
 * point or by a rectangle. The order of the page's objects is also their stacking, the last on
 * top, so searches for what people see run backwards. FindObjectAt() joins most of the helpers for
 * points: it walks down from the top, gathers what lies near, and lets NearestOf() decide among
 * that. Answers about the selection are kept in the page's SelectionAnswers, so that asking again
 * costs little.
 */
#include "document/Selecting.h"

#include <algorithm>
#include <array>
#include <numbers>
#include <ranges>

#include "document/PlaceOnPage.h"
#include "objects/base/ObjectCopies.h"
#include "objects/base/OwnColours.h"
#include "objects/shape/FloorPlan.h"

// Null when the page has no object with this id.
ObjectPtr FindShared(const PageState& page, const ObjectId& id) {
  const int position = page.PositionOf(id);
  return position < 0 ? nullptr : page.Objects()[static_cast<size_t>(position)];
}

bool LiesWithin(const Rect& inner, const Rect& outer) {
  return inner.left >= outer.left && inner.top >= outer.top && inner.right <= outer.right &&
         inner.bottom <= outer.bottom;
}

bool AreInOneGroup(const CDiagramObject& a, const CDiagramObject& b) {
  return a.IsGrouped() && b.IsGrouped() && a.m_groupName == b.m_groupName;
}

// Expects the objects in the order of the page, because one pass compares the page with the next
// given object alone; one out of order would be dropped unless its group brings it in. On a page
// A, B, C, D where B and D are a group, A and D give A, B, D.
std::vector<ObjectPtr> WithGroups(const PageState& page, std::vector<ObjectPtr> objects) {
  QSet<QString> groups;
  for (const ObjectPtr& object : objects)
    if (object->IsGrouped()) groups.insert(object->m_groupName);
  // Without groups nothing can be added, and the walk over the page is spared.
  if (groups.empty()) return objects;

  std::vector<ObjectPtr> together;
  auto next = objects.begin();
  for (const ObjectPtr& object : page.Objects()) {
    const bool isGiven = next != objects.end() && *next == object;
    if (isGiven) ++next;
    if (isGiven || (object->IsGrouped() && groups.contains(object->m_groupName))) together.push_back(object);
  }
  return together;
}

std::vector<ObjectPtr> SelectedWithGroups(const Page& page) {
  return WithGroups(page.State(), page.SelectedObjects());
}

std::vector<ObjectPtr> GroupOf(const PageState& page, const CDiagramObject& object) {
  const ObjectPtr shared = FindShared(page, object.m_id);
  return shared ? WithGroups(page, {shared}) : std::vector<ObjectPtr>();
}

// A group stands where its first member stood, and ungrouped objects are units of their own: A1,
// B, A2 give {A1, A2} and {B}. The hash keeps positions in the list, which stay valid while it
// grows.
std::vector<std::vector<ObjectPtr>> ByGroups(const std::vector<ObjectPtr>& objects) {
  std::vector<std::vector<ObjectPtr>> units;
  QHash<QString, size_t> groups;
  for (const ObjectPtr& object : objects) {
    if (object->IsGrouped()) {
      const auto known = groups.constFind(object->m_groupName);
      if (known != groups.constEnd()) {
        units[*known].push_back(object);
        continue;
      }
      groups.insert(object->m_groupName, units.size());
    }
    units.push_back({object});
  }
  return units;
}

bool IsOneThingSelected(const Page& page) { return page.Answers().things == 1; }

std::vector<ObjectPtr> MeantObjects(const Page& page, const ObjectTest& canTake) {
  std::vector<ObjectPtr> objects = page.SelectedObjects();
  std::erase_if(objects, [&](const ObjectPtr& object) { return !canTake(*object); });
  return objects;
}

namespace {

// Needs a current object, which ShownObject() makes sure of. The last editable object that passes
// the test wins; failing that the current one if it passes, and failing that the last one that
// does.
const CDiagramObject* FindShown(const Page& page, const ObjectTest& canTake) {
  const CDiagramObject* current = page.Current();
  const CDiagramObject* shown = canTake(*current) ? current : nullptr;
  for (const ObjectPtr& object : std::views::reverse(*page.Answers().objects)) {
    if (!canTake(*object)) continue;
    if (page.State().IsEditable(*object)) return object.get();
    if (!shown) shown = object.get();
  }
  return shown;
}

}  // namespace

const CDiagramObject* ShownObject(const Page& page, const ObjectTest& canTake) {
  // Mostly it is the current one, and nobody needs to look for the others.
  const CDiagramObject* current = page.Current();
  if (!current || (canTake(*current) && page.State().IsEditable(*current))) return current;
  SelectionAnswers& answers = page.Answers();
  // Spares the search when the selection holds none of the kinds that the test could accept.
  if (!answers.kinds.HasAnyOf(canTake.PossibleKinds())) return nullptr;
  // A test that can't be put as a question has no key to be remembered by, so it is searched for
  // each time.
  const std::optional<ObjectTest::Question> question = canTake.AsQuestion();
  if (!question) return FindShown(page, canTake);
  // A null result is remembered too, so a search in vain isn't repeated either.
  const auto known = std::ranges::find(answers.shown, *question, &SelectionAnswers::Shown::question);
  if (known != answers.shown.end()) return known->object;
  return answers.shown.emplace_back(*question, FindShown(page, canTake)).object;
}

CellPick PickedIn(const Page& page, const CDiagramObject& table) {
  // Picked cells belong to the current object; any other table gets an empty pick.
  return table.m_id == page.Selected().current ? page.Selected().cells : CellPick();
}

// Hidden objects don't count. If none is visible, the result is a default Rect.
Rect BoundsOf(const PageState& page, const std::vector<ObjectPtr>& objects) {
  const SeenBounds boundsOf(objects);
  Rect bounds;
  for (const ObjectPtr& object : objects)
    if (page.IsVisible(*object)) bounds = bounds.United(boundsOf(*object));
  return bounds;
}

Rect GetSelectionBounds(const Page& page) { return BoundsOf(page.State(), page.SelectedObjects()); }

bool IsHitAt(const PageState& page, const CDiagramObject& object, PointF at, float reach) {
  if (!object.HitTest(at, reach)) return false;
  if (!object.IsClipped()) return true;
  // A clipped object is hit only where the frame of the same link name lets it show. The outline
  // has its own origin, hence the subtraction; if the page has no such frame, the hit counts.
  const auto frame = std::ranges::find_if(page.Objects(), [&](const ObjectPtr& other) {
    return other->m_linkRole == 1 && other->m_linkName == object.m_linkName;
  });
  return frame == page.Objects().end() || (*frame)->OutlinePath()->Contains(at - (*frame)->Origin());
}

namespace {

// A floor always shows, also through the empty inside of what was drawn on it.
bool StandsOnFloor(const CDiagramObject& object, const CDiagramObject& floor, PointF at) {
  return !IsFloor(object) && IsBareFloorAt(floor, at) &&
         LiesWithin(object.GetBoundRect(), floor.GetBoundRect());
}

// Half the root of two makes the slanting ways as long as the straight ones, so that a way times a
// distance is that distance in all eight directions.
constexpr float kAslant = std::numbers::sqrt2_v<float> / 2;
constexpr std::array<PointF, 8> kAllWays{{{1, 0},
                                          {kAslant, kAslant},
                                          {0, 1},
                                          {-kAslant, kAslant},
                                          {-1, 0},
                                          {-kAslant, -kAslant},
                                          {0, -1},
                                          {kAslant, -kAslant}}};

// Whoever means it would rather have aimed at the area beside the place. Lines, stalks and dots have none.
bool IsAreaBeside(const CDiagramObject& object, PointF at, float reach) {
  // With a reach of 4, the eight places tried lie 8 away from the point.
  return IsFilled(object) &&
         std::ranges::any_of(kAllWays, [&](PointF way) { return object.ShowsAt(at + way * (2 * reach)); });
}

// Of several equally near ones the topmost, which is the first. A line along the edge of an area is as near
// as that.
ObjectPtr NearestOf(std::vector<ObjectPtr> near, PointF at, float reach) {
  // Halves its way to the smallest reach at which something still shows. From reach 8 it tries 4;
  // if something shows there, it goes on to 2, otherwise to 6. A round that finds nothing is
  // skipped, so the list never runs empty.
  const std::vector<ObjectPtr> all = near;
  // Taken from the full reach, before the loop narrows it.
  const float edge = reach / 3;
  for (float step = reach / 2; near.size() > 1 && step > reach / 20; step /= 2) {
    std::vector<ObjectPtr> nearer;
    std::ranges::copy_if(near, std::back_inserter(nearer),
                         [&](const ObjectPtr& object) { return object->ShowsAt(at, reach - step); });
    if (nearer.empty()) continue;
    near = std::move(nearer);
    reach -= step;
  }
  if (near.empty() || !IsFilled(*near.front())) return near.empty() ? nullptr : near.front();
  const auto end = std::ranges::find(all, near.front());
  // Only what lies above the area found is searched, up to its own place in the list. A line there
  // wins if it shows within a third of the first reach beyond the distance reached.
  const auto line = std::find_if(all.begin(), end, [&](const ObjectPtr& object) {
    return !IsFilled(*object) && object->ShowsAt(at, reach + edge);
  });
  return line != end ? *line : near.front();
}

// What shows between the ends of a blend belongs to the nearer one. On an end itself that is meant, as on a
// ball round its highlight.
ObjectPtr BlendEndAt(const PageState& page, const ObjectPtr& start, PointF at, float reach) {
  const CDiagramObject* end = BlendEndOf(*start, page);
  if (!end || start->ShowsAt(at) || !IsOnBlend(*start, *end, at, reach)) return nullptr;
  const bool isEndNearer =
      end->ShowsAt(at) || Distance(end->SeenMiddle(), at) < Distance(start->SeenMiddle(), at);
  return isEndNearer && page.IsSelectable(*end) ? FindShared(page, end->m_id) : start;
}

}  // namespace

bool ShowsAround(const CDiagramObject& object, PointF at, float distance) {
  return std::ranges::all_of(kAllWays, [&](PointF way) { return object.ShowsAt(at + way * distance); });
}

// What shows right at the point, or is selected and hit there, ends the walk. Until then, objects
// that show only within reach gather in near, and the topmost one hit without showing there is
// kept as inside, for when nothing better turns up.
ObjectPtr FindObjectAt(const PageState& page, PointF at, float reach, const QSet<ObjectId>& selected) {
  std::vector<ObjectPtr> near;
  ObjectPtr inside;
  for (const ObjectPtr& object : page.Objects() | std::views::reverse) {
    // Once something was hit by its inside, locked objects below it can't take the click from it.
    if ((inside && object->m_locked) || !page.IsSelectable(*object)) continue;
    const ObjectPtr blendEnd = BlendEndAt(page, object, at, reach);
    if (!blendEnd && !IsHitAt(page, *object, at, reach)) continue;
    // Leaving the loop here still lets the lines gathered so far win over the inside object.
    if (inside && StandsOnFloor(*inside, *object, at)) break;
    const bool isSeen = blendEnd || object->ShowsAt(at);
    // Well within the object, lines above it are caught at full reach. Near its edge, half of that
    // counts if it is an area; otherwise none stay and the object itself is taken. Areas that were
    // merely near are dropped in each case.
    if (isSeen && !near.empty()) {
      // At its edge only a line along that is meant, not one beside it.
      const float caught = blendEnd || ShowsAround(*object, at, reach) ? reach
                           : IsAreaBeside(*object, at, reach)          ? reach / 2
                                                                       : 0;
      std::erase_if(near, [&](const ObjectPtr& line) {
        return caught == 0 || IsAreaBeside(*line, at, reach) || !line->ShowsAt(at, caught);
      });
    }
    if (isSeen || (selected.contains(object->m_id) && object->HitTest(at)))
      return !near.empty() ? NearestOf(std::move(near), at, reach) : blendEnd ? blendEnd : object;
    if (object->ShowsAt(at, reach))
      near.push_back(object);
    else if (!inside)
      inside = object;
  }
  return near.empty() ? inside : NearestOf(std::move(near), at, reach);
}

void SelectAll(Page& page) {
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  Selection all;
  all.ids.reserve(static_cast<qsizetype>(objects.size()));
  for (const ObjectPtr& object : objects) all.ids.insert(object->m_id);
  // The topmost object becomes the current one; on an empty page there is none.
  if (!objects.empty()) all.current = objects.back()->m_id;
  page.Select(std::move(all));
}

void SelectObjectsInRect(Page& page, const Rect& area) {
  const SeenBounds boundsOf(page.State().Objects());
  Selection inside;
  for (const ObjectPtr& object : page.State().Objects()) {
    // Objects must lie wholly within the area, measured by the bounds that are seen; touching its
    // edge from inside is enough.
    if (!page.State().IsSelectable(*object) || !LiesWithin(boundsOf(*object), area)) continue;
    inside.ids.insert(object->m_id);
    // Overwritten at each match, so the topmost one ends up as current. If nothing matches, an
    // empty selection is passed on.
    inside.current = object->m_id;
  }
  page.Select(std::move(inside));
}
