#include "document/PressMeaning.h"

#include "document/PlaceOnPage.h"
#include "objects/shape/FloorPlan.h"

namespace {

using Drag = PressMeaning::Drag;

// A border, such as that of a certificate, or a room: what stands in it is caught from its inside. The parts
// of one drawing are caught together anyway.
bool EnclosesOthers(const PageState& page, const CDiagramObject& object) {
  const SeenBounds boundsOf(page.Objects());
  const Rect bounds = boundsOf(object);
  return std::ranges::any_of(page.Objects(), [&](const ObjectPtr& other) {
    const Rect own = boundsOf(*other);
    return other.get() != &object && !AreInOneGroup(*other, object) && page.IsVisible(*other) &&
           own != bounds && LiesWithin(own, bounds);
  });
}

// Whether a drag from there is meant for what lies on the object, not for itself.
bool IsGround(const Page& page, const CDiagramObject& object, PointF at, float reach) {
  if (object.m_locked) return true;
  return !page.Selected().Contains(object.m_id) &&
         (!object.ShowsAt(at, reach) || IsBareFloorAt(object, at, reach)) &&
         EnclosesOthers(page.State(), object);
}

Selection With(Selection selection, const Selection& more) {
  selection.ids.unite(more.ids);
  selection.current = more.current;
  selection.cells = {};
  return selection;
}

Selection Without(Selection selection, const Selection& less) {
  selection.ids.subtract(less.ids);
  return selection;
}

// The second click on a group picks a member, and so does every further one.
Selection PickedByClick(const Page& page, const CDiagramObject& object) {
  const Selection& selected = page.Selected();
  const Selection meant = SelectionOf(page.State(), object);
  const bool isMemberPicked = selected.ids.size() == 1 && AreInOneGroup(*page.Current(), object);
  return isMemberPicked || selected.ids == meant.ids ? Selection{{object.m_id}, object.m_id} : meant;
}

}  // namespace

ObjectPtr OtherShownAt(const Page& page, PointF at, float reach) {
  const ObjectPtr hit = FindObjectAt(page.State(), at, reach);
  return hit && !page.Selected().Contains(hit->m_id) && hit->ShowsAt(at, reach) ? hit : nullptr;
}

bool IsBesideHandle(const Page& page, const CDiagramObject& other, PointF inside) {
  const CDiagramObject* current = page.Current();
  if (!current || AreInOneGroup(other, *current)) return false;
  // Words are no ground, though their lines may reach below what stands close to them.
  return other.m_objectKind == ObjectKind::Text || !other.ShowsAt(inside) ||
         page.State().PositionOf(other.m_id) > page.State().PositionOf(current->m_id);
}

ObjectPtr ShownAt(const PageState& page, const ObjectPtr& object, PointF at, float reach) {
  const ObjectPtr below = object->ShowsAt(at) ? nullptr : FindObjectAt(page, at, reach);
  return below && below->ShowsAt(at, reach) ? below : object;
}

Selection SelectionOf(const PageState& page, const CDiagramObject& object) {
  Selection selection{{object.m_id}, object.m_id};
  if (object.IsGrouped())
    for (const ObjectPtr& member : GroupOf(page, object)) selection.ids.insert(member->m_id);
  return selection;
}

PressMeaning MeaningOfPress(const Page& page, PointF at, float reach, bool adds, bool keeps) {
  const Selection& selected = page.Selected();
  // Whoever adds to the selection means what shows there, not the empty inside of what is selected.
  PressMeaning press{.hit = FindObjectAt(page.State(), at, reach, adds ? QSet<ObjectId>() : selected.ids)};
  if (!press.hit) {
    if (keeps) return {.onPress = selected};
    press.drag = Drag::RubberBand;
    return press;
  }
  const CDiagramObject& hit = *press.hit;
  const Selection meant = SelectionOf(page.State(), hit);
  const bool wasSelected = selected.Contains(hit.m_id);
  // What is selected is held anywhere, but a click still means what shows there.
  const ObjectPtr clicked = wasSelected && !adds ? ShownAt(page.State(), press.hit, at, reach) : press.hit;
  if (adds && wasSelected) {
    // It is let go with the button, unless it was dragged.
    press.drag = hit.m_locked ? Drag::RubberBand : Drag::Move;
    press.onPress = selected;
    press.onClick = Without(selected, meant);
    press.clickSelects = true;
  } else if (IsGround(page, hit, at, reach)) {
    press.onPress = adds || wasSelected ? selected : Selection();
    press.onClick = adds ? With(selected, meant) : meant;
    press.clickSelects = true;
    press.drag = Drag::RubberBand;
  } else if (wasSelected) {
    press.drag = Drag::Move;
    press.onPress = With(selected, {{}, hit.m_id});
    press.clickSelects = meant.ids.size() > 1 && selected.ids == meant.ids;
    press.onClick = PickedByClick(page, *clicked);
    press.opensText = selected.ids.size() == 1 && hit.m_objectKind == ObjectKind::Table;
  } else {
    press.drag = Drag::Move;
    press.onPress = adds ? With(selected, meant) : PickedByClick(page, hit);
  }
  if (wasSelected && !selected.Contains(clicked->m_id)) {
    press.onClick = PickedByClick(page, *clicked);
    press.clickSelects = true;
    press.opensText = false;
  }
  return press;
}
