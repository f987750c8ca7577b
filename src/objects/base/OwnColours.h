#pragma once

#include "objects/base/DiagramObject.h"

class PictureKey;

// What a kind of object shows besides its fill, as a mesh does, or in place of fill and line, as the stroke
// of a brush does. Effects that paint the inside themselves ask for it.
class OwnColours {
public:
  virtual ~OwnColours() = default;

  // Null for an object that shows nothing but its fill.
  static const OwnColours* Of(const CDiagramObject& object) {
    const auto* own = dynamic_cast<const OwnColours*>(&object);
    return own && own->HasOwnColours() ? own : nullptr;
  }

  virtual bool HasOwnColours() const = 0;
  // Fill and colours, on a canvas that counts from the object's origin.
  virtual void FillInside(Canvas& canvas, const VectorPath& area) const = 0;
  virtual void AddColoursTo(PictureKey& key) const = 0;
  // How far they lie outside the outline. If they do, shadows have their form.
  virtual float ReachBeyond() const { return 0; }

  static float ReachOf(const CDiagramObject& object) {
    const OwnColours* own = Of(object);
    return own ? own->ReachBeyond() : 0;
  }
};

// Whether the object covers what lies within its outline.
inline bool IsFilled(const CDiagramObject& object) { return object.m_fillOn || OwnColours::Of(object); }
