#include "document/editing/LayerEditing.h"

#include <algorithm>

#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/Copying.h"

namespace {

constexpr qsizetype kLongestName = 254;  // as files hold it

// −1 when all are in use.
int FreeSlot(const PageProperties& page) {
  const auto free = std::ranges::find(page.layers, false, &Layer::inUse);
  return free == page.layers.end() ? -1 : static_cast<int>(free - page.layers.begin());
}

template <class Value>
void SetOnLayer(Page& page, int layer, Value Layer::*member, const Value& value) {
  if (page.Properties().layers.at(static_cast<size_t>(layer)).*member == value) return;
  EditStep step(page);
  step.Properties().layers[static_cast<size_t>(layer)].*member = value;
  step.Commit();
}

std::vector<ObjectPtr> ObjectsOn(const Page& page, int layer) {
  std::vector<ObjectPtr> objects = page.State().Objects();
  std::erase_if(objects, [&](const ObjectPtr& object) { return object->m_layerIndex != layer; });
  return objects;
}

}  // namespace

int LayerCount(const PageProperties& page) {
  return static_cast<int>(std::ranges::count(page.layers, true, &Layer::inUse));
}

int FindLayerByName(const PageProperties& page, const QString& name) {
  for (int i = 0; i < PageProperties::kLayerCount; ++i)
    if (const Layer& layer = page.layers[static_cast<size_t>(i)];
        layer.inUse && layer.name.compare(name, Qt::CaseInsensitive) == 0)
      return i;
  return page.currentLayer;
}

void ChooseLayer(Page& page, int layer) {
  if (page.Properties().currentLayer == layer) return;
  EditStep step(page);
  step.Properties().currentLayer = layer;
  step.JoinPrevious();
  step.Commit();
}

void SetLayerVisible(Page& page, int layer, bool isVisible) {
  SetOnLayer(page, layer, &Layer::visible, isVisible);
}

void SetLayerLocked(Page& page, int layer, bool isLocked) {
  SetOnLayer(page, layer, &Layer::locked, isLocked);
}

void RenameLayer(Page& page, int layer, const QString& name) {
  SetOnLayer(page, layer, &Layer::name, name.left(kLongestName));
}

void AddLayer(Page& page) {
  const int slot = FreeSlot(page.Properties());
  if (slot < 0) return;
  EditStep step(page);
  step.Properties().layers[static_cast<size_t>(slot)] = {
      .name = QStringLiteral("Layer %1").arg(slot + 1), .inUse = true, .visible = true, .locked = false};
  step.Commit();
}

bool CanPlaceInLayer(const Page& page, int layer) {
  const Layer& target = page.Properties().layers.at(static_cast<size_t>(layer));
  const SelectionAnswers& selected = page.Answers();
  const bool lieElsewhere = selected.hasLayers || (page.Current() && page.Current()->m_layerIndex != layer);
  return target.inUse && target.visible && !target.locked && lieElsewhere;
}

void PlaceInLayer(Page& page, int layer) {
  if (!CanPlaceInLayer(page, layer)) return;
  EditStep step(page);
  for (CDiagramObject* object : step.ModifyAll(page.SelectedObjects())) object->m_layerIndex = layer;
  step.Commit();
}

void DuplicateLayer(Page& page, int layer) {
  const int slot = FreeSlot(page.Properties());
  if (slot < 0) return;
  EditStep step(page, EditReach::Everything);
  PageProperties& properties = step.Properties();
  Layer copy = properties.layers.at(static_cast<size_t>(layer));
  copy.name = (QStringLiteral("Copy of ") + copy.name).left(kLongestName);
  properties.layers[static_cast<size_t>(slot)] = copy;
  for (std::unique_ptr<CDiagramObject>& object : CopiesOf(ObjectsOn(page, layer)))
    step.Add(std::move(object)).m_layerIndex = slot;
  step.Commit();
}

void DeleteLayer(Page& page, int layer) {
  QSet<ObjectId> ids;
  for (const ObjectPtr& object : ObjectsOn(page, layer)) ids.insert(object->m_id);
  if (layer == 0 && ids.isEmpty()) return;
  EditStep step(page, EditReach::Everything);
  step.Remove(ids);
  if (layer != 0) {
    step.Properties().layers.at(static_cast<size_t>(layer)) = {};
    step.Properties().currentLayer = 0;
  }
  step.Commit();
}
