#include "document/PageState.h"

#include <QObject>

#include "platform/Settings.h"

PageProperties::PageProperties()
    : pageColor(0xFFFFFF), measuringUnit(CurrentSettings().rulerUnit), drawingScale(1) {
  layers[0].name = QStringLiteral("Layer 1");
  layers[0].inUse = true;
}

bool PageProperties::IsOpenLayer(int layer) const {
  if (layer < 0 || layer >= kLayerCount) return false;
  const Layer& asked = layers[static_cast<size_t>(layer)];
  return asked.inUse && asked.visible && !asked.locked;
}

int PageProperties::LayerForNewObjects() const {
  if (IsOpenLayer(currentLayer)) return currentLayer;
  for (int layer = 0; layer < kLayerCount; ++layer)
    if (IsOpenLayer(layer)) return layer;
  return -1;
}

PageState::PageState(PageProperties properties, std::vector<ObjectPtr> objects)
    : m_properties(std::move(properties)), m_objects(std::move(objects)) {
  IndexObjects();
}

void PageState::IndexObjects() {
  m_positions = {};
  m_positions.reserve(static_cast<qsizetype>(m_objects.size()));
  for (size_t i = 0; i < m_objects.size(); ++i) m_positions.insert(m_objects[i]->m_id, static_cast<int>(i));
}

int PageState::PositionOf(const ObjectId& id) const { return m_positions.value(id, -1); }

const CDiagramObject* PageState::Find(const ObjectId& id) const {
  const int position = PositionOf(id);
  return position < 0 ? nullptr : m_objects[position].get();
}

bool PageState::IsVisible(const CDiagramObject& object) const {
  const int layer = object.m_layerIndex;
  return layer >= 0 && layer < PageProperties::kLayerCount && m_properties.layers[layer].visible;
}

bool PageState::IsSelectable(const CDiagramObject& object) const {
  return IsVisible(object) && !m_properties.layers[object.m_layerIndex].locked;
}

bool PageState::IsEditable(const CDiagramObject& object) const {
  return IsSelectable(object) && !object.m_locked;
}

QString PageState::WhyNotEditable(const CDiagramObject& object, const QString& name) const {
  const QString reason = !IsVisible(object)      ? QObject::tr("%1 lies on a hidden layer.")
                         : !IsSelectable(object) ? QObject::tr("%1 lies on a locked layer.")
                                                 : QObject::tr("%1 is locked (Arrange > Unlock opens it).");
  return reason.arg(name);
}
