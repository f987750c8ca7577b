#include "document/editing/ClipboardEditing.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/Selecting.h"
#include "document/editing/Copying.h"
#include "document/editing/Placing.h"
#include "platform/Settings.h"

namespace {

void Remove(Page& page, const std::vector<ObjectPtr>& objects, EditReach reach) {
  EditStep step(page, reach);
  QSet<ObjectId> ids;
  for (const ObjectPtr& object : step.Changeable(objects)) ids.insert(object->m_id);
  step.Remove(ids);
  step.Select(Selection{});
  step.Commit();
}

void Keep(CKaliqDoc& document, const std::vector<ObjectPtr>& objects) {
  document.ClearAppClipboard();
  for (const ObjectPtr& object : objects) document.CopyToAppClipboard(object);
}

// Lines may have no height.
Rect FrameAround(const std::vector<ObjectPtr>& objects) {
  Rect frame = objects.front()->m_rect;
  for (const ObjectPtr& object : objects) {
    const Rect& own = object->m_rect;
    frame = {std::min(frame.left, own.left), std::min(frame.top, own.top), std::max(frame.right, own.right),
             std::max(frame.bottom, own.bottom)};
  }
  return frame;
}

// Half of it at least, or all that the window has room for.
bool IsInSight(const Rect& block, const Rect& seen) {
  return seen.Contains(block.Centre()) || block.Contains(seen.Centre());
}

// How far copies lie from their originals.
Point PasteDistance(const Page& page, const std::vector<ObjectPtr>& originals, bool wereCutHere,
                    bool isSameSize, std::optional<Point> place) {
  const Rect block = FrameAround(originals);
  if (place) return {place->x - block.left, place->y - block.top};
  const auto toFreePlace = [&] {
    const Rect found = FindPlace(page, {block.Width(), block.Height()});
    return Point{found.left - block.left, found.top - block.top};
  };
  const bool areOnPage = page.Find(originals.front()->m_id);
  // A smaller page may end before their place.
  if (!areOnPage && !isSameSize && !block.Intersects({0, 0, page.m_size.x, page.m_size.y}))
    return toFreePlace();
  const Settings& settings = CurrentSettings();
  const int layer = page.Properties().currentLayer;
  if (std::ranges::none_of(originals, [&](const ObjectPtr& object) { return object->m_layerIndex == layer; }))
    return {};
  const bool areInPlace = !areOnPage && settings.pasteWithoutOffset;
  // A header has its place on every page, seen or not.
  if (areInPlace && !wereCutHere) return {};
  const Point usual = areInPlace ? Point{} : Point{settings.pasteOffsetX, settings.pasteOffsetY};
  return IsInSight(block.MovedBy(usual.x, usual.y), page.PartInSight()) ? usual : toFreePlace();
}

// The same thing in the same place would hide what lies there, and print darker where light shines through:
// then it goes on until each one is seen.
Point BesideItsLike(const Page& page, const std::vector<ObjectPtr>& originals, Point distance) {
  const auto spotOf = [](const CDiagramObject& object, Point way) {
    const Rect frame = object.m_rect.MovedBy(way.x, way.y);
    return std::tuple(object.m_objectKind, frame.left, frame.top, frame.right, frame.bottom);
  };
  const Point step{CurrentSettings().pasteOffsetX, CurrentSettings().pasteOffsetY};
  if (step == Point{}) return distance;
  std::set<decltype(spotOf(*originals.front(), {}))> taken;
  const int layer = page.Properties().LayerForNewObjects();
  for (const ObjectPtr& object : page.State().Objects())
    if (object->m_layerIndex == layer) taken.insert(spotOf(*object, {}));
  const auto isTaken = [&](const ObjectPtr& object) { return taken.contains(spotOf(*object, distance)); };
  while (std::ranges::any_of(originals, isTaken)) distance = {distance.x + step.x, distance.y + step.y};
  return distance;
}

std::vector<std::unique_ptr<CDiagramObject>> ClonesOf(const std::vector<ObjectPtr>& objects) {
  std::vector<std::unique_ptr<CDiagramObject>> clones;
  for (const ObjectPtr& object : objects) clones.push_back(object->Clone());
  return clones;
}

// Whether it has let go of what is back, and joined nothing else since.
bool HasOnlyLetGo(const CDiagramObject& object, const CDiagramObject& former, const QSet<ObjectId>& back) {
  const std::vector<ObjectId> now = object.JoinedObjects(), then = former.JoinedObjects();
  const auto isKept = [&](const ObjectId& id) {
    return !back.contains(id) && std::ranges::count(now, id) > 0;
  };
  return now.size() < then.size() && std::ranges::count_if(then, isKept) == std::ssize(now);
}

// What had been tied to those that are back is tied to them again.
void TieAgain(EditStep& step, const PageState& before, const QSet<ObjectId>& back) {
  QHash<ObjectId, ObjectId> same;
  QSet<QString> blends;
  for (const ObjectPtr& object : step.Objects()) {
    same.insert(object->m_id, object->m_id);
    if (back.contains(object->m_id) && !object->m_blendName.isEmpty()) blends.insert(object->m_blendName);
  }
  for (const ObjectPtr& former : before.Objects()) {
    const CDiagramObject* object = back.contains(former->m_id) ? nullptr : step.Find(former->m_id);
    if (!object) continue;
    if (HasOnlyLetGo(*object, *former, back)) step.Modify(former->m_id).JoinCopies(*former, same);
    if (blends.contains(former->m_blendName) && object->m_blendName.isEmpty())
      step.Modify(former->m_id).TakeBlend(former->Link());
  }
}

// As a ground does. A card on a larger sheet is one of several, and has to be moved.
bool FillsPage(const Rect& block, const Page& page) {
  return 4 * block.Width() > 3 * page.m_size.x && 4 * block.Height() > 3 * page.m_size.y;
}

// `beforeCut` is the page before they were cut from it, else null. They may come from a page of the same
// size.
void Paste(Page& page, const std::vector<ObjectPtr>& originals, const PageState* beforeCut, bool isSameSize,
           std::optional<Point> place) {
  if (originals.empty()) return;
  const Point distance =
      BesideItsLike(page, originals, PasteDistance(page, originals, beforeCut, isSameSize, place));
  const bool comeBack = beforeCut && std::ranges::none_of(originals, [&](const ObjectPtr& object) {
                          return page.Find(object->m_id);
                        });
  // The ground or header of a page is one on the next page, too. Other copies are free, or they would lie
  // fast on their originals.
  const bool staysLocked = comeBack || (distance == Point{} && !page.Find(originals.front()->m_id) &&
                                        (isSameSize || FillsPage(FrameAround(originals), page)));
  EditStep step(page);
  Selection selection;
  for (std::unique_ptr<CDiagramObject>& object : comeBack ? ClonesOf(originals) : CopiesOf(originals)) {
    object->MoveBy(distance.x, distance.y);
    if (!staysLocked) object->m_locked = false;
    selection.current = step.Add(std::move(object)).m_id;
    selection.ids.insert(selection.current);
  }
  if (comeBack) TieAgain(step, *beforeCut, selection.ids);
  step.Select(std::move(selection));
  step.Commit();
}

}  // namespace

std::vector<ObjectPtr> ObjectsToCopy(const Page& page) {
  std::vector<ObjectPtr> objects = SelectedWithGroups(page);
  std::erase_if(objects, [&](const ObjectPtr& object) { return !page.State().IsVisible(*object); });
  return objects;
}

std::vector<ObjectPtr> ObjectsToCut(const Page& page) {
  Page tried(page.SharedState());
  return EditStep(tried, EditReach::WithLocked).Changeable(ObjectsToCopy(page));
}

void CopySelection(CKaliqDoc& document) { Keep(document, ObjectsToCopy(document.ActivePage())); }

void CutSelection(CKaliqDoc& document) {
  Page& page = document.ActivePage();
  if (page.Selected().ids.isEmpty()) return;
  if (const std::vector<ObjectPtr> taken = ObjectsToCut(page); !taken.empty()) {
    Keep(document, taken);
    document.KeepPageBeforeCut();
  }
  Remove(page, SelectedWithGroups(page), EditReach::WithLocked);
}

void PasteObjects(CKaliqDoc& document, std::optional<Point> place) {
  Page& page = document.ActivePage();
  const bool isSameSize = document.AppClipboardPageSize() == page.m_size;
  Paste(page, document.AppClipboard(), document.ActivePageBeforeCut(), isSameSize, place);
}

void PasteObjects(Page& page, const std::vector<ObjectPtr>& originals, std::optional<Point> place) {
  Paste(page, originals, nullptr, false, place);
}

bool IsOnlyLockedObjectSelected(const Page& page) {
  return page.Selected().ids.size() == 1 && page.Current() && page.Current()->m_locked;
}

void DeleteSelection(Page& page) { Remove(page, SelectedWithGroups(page), EditReach::Editable); }
