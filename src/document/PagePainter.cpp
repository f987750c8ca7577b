#include "document/PagePainter.h"

void PaintObjects(Canvas& canvas, const PageState& page) { PaintObjects(canvas, page, page.Objects()); }

void PaintObjects(Canvas& canvas, const PageState& page, std::span<const ObjectPtr> objects) {
  const Rect visible = Covering(canvas.VisibleArea());
  for (const ObjectPtr& object : objects)
    if (page.IsVisible(*object) && object->PaintedExtent(page).Intersects(visible))
      object->Draw(canvas, page);
}
