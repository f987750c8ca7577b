#include "document/editing/ClipboardEditing.h"

#include <algorithm>

#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/Selecting.h"
#include "document/editing/Copying.h"
#include "platform/Settings.h"

namespace {

void Remove(Page& page, const char* name, const std::vector<ObjectPtr>& objects, EditReach reach) {
  QSet<ObjectId> ids;
  for (const ObjectPtr& object : objects) ids.insert(object->m_id);
  EditStep step(page, QString::fromUtf8(name), reach);
  step.Remove(ids);
  step.Select(Selection{});
  step.Commit();
}

void Keep(CKaliqDoc& document, const std::vector<ObjectPtr>& objects) {
  document.ClearAppClipboard();
  for (const ObjectPtr& object : objects) document.CopyToAppClipboard(object);
}

// How far copies lie from their originals.
Point PasteDistance(const Page& page, const std::vector<ObjectPtr>& originals, std::optional<Point> place) {
  if (place) {
    Rect bounds = originals.front()->m_rect;
    for (const ObjectPtr& object : originals) {
      bounds.left = std::min(bounds.left, object->m_rect.left);
      bounds.top = std::min(bounds.top, object->m_rect.top);
    }
    return {place->x - bounds.left, place->y - bounds.top};
  }
  const Settings& settings = CurrentSettings();
  const int layer = page.Properties().currentLayer;
  const bool isOtherLayer =
      std::ranges::none_of(originals, [&](const ObjectPtr& object) { return object->m_layerIndex == layer; });
  const bool isOtherPage = !page.Find(originals.front()->m_id);
  if (isOtherLayer || (isOtherPage && settings.pasteWithoutOffset)) return {};
  return {settings.pasteOffsetX, settings.pasteOffsetY};
}

}  // namespace

std::vector<ObjectPtr> ObjectsToCopy(const Page& page) {
  std::vector<ObjectPtr> objects = WithGroups(page.State(), page.SelectedObjects());
  std::erase_if(objects, [&](const ObjectPtr& object) { return !page.State().IsVisible(*object); });
  return objects;
}

std::vector<ObjectPtr> ObjectsToCut(const Page& page) {
  std::vector<ObjectPtr> objects = ObjectsToCopy(page);
  std::erase_if(objects, [&](const ObjectPtr& object) { return !page.State().IsSelectable(*object); });
  return objects;
}

void CopySelection(CKaliqDoc& document) { Keep(document, ObjectsToCopy(document.ActivePage())); }

void CutSelection(CKaliqDoc& document) {
  Page& page = document.ActivePage();
  if (page.Selected().ids.isEmpty()) return;
  const std::vector<ObjectPtr> taken = WithGroups(page.State(), page.SelectedObjects());
  Keep(document, ObjectsToCut(page));
  Remove(page, "Cut", taken, EditReach::WithLocked);
}

void PasteObjects(CKaliqDoc& document, std::optional<Point> place) {
  Page& page = document.ActivePage();
  const std::vector<ObjectPtr>& originals = document.AppClipboard();
  if (originals.empty()) return;
  const Point distance = PasteDistance(page, originals, place);
  EditStep step(page, QStringLiteral("Paste"));
  Selection selection;
  for (std::unique_ptr<CDiagramObject>& copy : CopiesOf(originals)) {
    copy->MoveBy(distance.x, distance.y);
    selection.current = step.Add(std::move(copy)).m_id;
    selection.ids.insert(selection.current);
  }
  step.Select(std::move(selection));
  step.Commit();
}

bool IsOnlyLockedObjectSelected(const Page& page) {
  return page.Selected().ids.size() == 1 && page.Current() && page.Current()->m_locked;
}

void DeleteSelection(Page& page) {
  Remove(page, "Delete", WithGroups(page.State(), page.SelectedObjects()), EditReach::Editable);
}

void RemoveClipRect(Page& page) {
  if (page.Properties().clipRect == Rect{}) return;
  EditStep step(page, QStringLiteral("Clip Rectangle"));
  step.Properties().clipRect = {};
  step.Commit();
}
