#pragma once

#include <array>
#include <memory>
#include <vector>

#include <QHash>
#include <QString>

#include "objects/base/DiagramObject.h"
#include "platform/Measure.h"

struct Layer {
  QString name;
  bool inUse = false;
  bool visible = true;
  bool locked = false;

  bool operator==(const Layer&) const = default;
};

// What a page is besides its objects.
struct PageProperties {
  static constexpr int kLayerCount = 10;

  QString name;
  std::array<Layer, kLayerCount> layers;
  int currentLayer = 0;
  Rect clipRect;  // empty for none
  // The settings give them to new documents, and to files that say nothing of them.
  ColorRef pageColor;
  MeasuringUnit measuringUnit;
  int drawingScale;

  PageProperties();
  Measure LengthMeasure() const { return {measuringUnit, drawingScale}; }
  bool operator==(const PageProperties&) const = default;

  // In use, visible and not locked: what lies there can be changed.
  bool IsOpenLayer(int layer) const;
  // Where new objects go: the current layer, else the first open one in the list; −1 when there is none.
  int LayerForNewObjects() const;
};

// One state of a page, never changed once it is the page's: painters and the autosave keep it as long as they
// need, on any thread, while editing goes on.
class PageState final : public ObjectLookup {
public:
  PageState() = default;
  explicit PageState(PageProperties properties, std::vector<ObjectPtr> objects = {});

  const PageProperties& Properties() const { return m_properties; }
  const std::vector<ObjectPtr>& Objects() const override { return m_objects; }
  const CDiagramObject* Find(const ObjectId& id) const override;
  // Place in the drawing order, −1 for an object that is not here.
  int PositionOf(const ObjectId& id) const;
  // The other state came from this one, or this from it, without objects that came, went or changed places.
  bool HasSameOrderAs(const PageState& other) const { return m_positions.isSharedWith(other.m_positions); }
  bool IsVisible(const CDiagramObject& object) const override;
  ColorRef PageColor() const override { return m_properties.pageColor; }
  Measure LengthMeasure() const override { return m_properties.LengthMeasure(); }
  // On a visible layer that is not locked.
  bool IsSelectable(const CDiagramObject& object) const;
  // Selectable and not locked itself.
  bool IsEditable(const CDiagramObject& object) const;
  // A sentence about one that isn't, which begins with the name that it has there.
  QString WhyNotEditable(const CDiagramObject& object, const QString& name) const;

private:
  friend class EditStep;
  using Positions = QHash<ObjectId, int>;

  void IndexObjects();

  PageProperties m_properties;
  std::vector<ObjectPtr> m_objects;
  // Costs nothing to copy while the objects and their order stay.
  Positions m_positions;
};
