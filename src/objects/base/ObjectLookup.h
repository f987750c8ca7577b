#pragma once

#include <memory>
#include <vector>

#include <QString>

#include "platform/Colour.h"
#include "platform/Measure.h"

class CDiagramObject;

using ObjectId = QString;
using ObjectPtr = std::shared_ptr<const CDiagramObject>;

// The page that an object stands on, as far as the object may look at it: clip partners, blend ends, what a
// lens shows, how lengths are told there.
class ObjectLookup {
public:
  virtual ~ObjectLookup() = default;

  // Null when the page has no such object.
  virtual const CDiagramObject* Find(const ObjectId& id) const = 0;
  // In drawing order, the lowest first.
  virtual const std::vector<ObjectPtr>& Objects() const = 0;
  virtual bool IsVisible(const CDiagramObject& object) const = 0;
  virtual ColorRef PageColor() const = 0;
  virtual Measure LengthMeasure() const = 0;
};
