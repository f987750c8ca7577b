#pragma once

#include "objects/base/DiagramObject.h"

class PictureKey;

// What a kind of object shows besides its fill, as a mesh or the pieces of a shape do, or in place of fill
// and line, as the stroke of a brush does. Effects that paint the object themselves ask for it.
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
  // The lines over them. False where those are the outline alone.
  virtual bool StrokeLines(Canvas&, const VectorPath&) const { return false; }
  virtual void AddColoursTo(PictureKey& key) const = 0;
  // How far they lie outside the outline. If they do, shadows have their form.
  virtual float ReachBeyond() const { return 0; }

  // Whether an area shows, not lines alone.
  virtual bool CoversArea() const = 0;
  // All of it, for an outline that may hold copies of itself.
  virtual VectorPath CoveredArea(const VectorPath& outline) const { return outline; }

  static float ReachOf(const CDiagramObject& object) {
    const OwnColours* own = Of(object);
    return own ? own->ReachBeyond() : 0;
  }
};

// What effects see of any object: whether it covers an area, which one, and its lines.
bool IsFilled(const CDiagramObject& object);
VectorPath CoveredArea(const CDiagramObject& object, const VectorPath& outline);
void StrokeLines(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, const Pen& pen);
