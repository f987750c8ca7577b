#include "view/overlay/SelectionOverlay.h"

#include "view/KaliqView.h"
#include "view/overlay/MyRectTracker.h"

void PaintSelection(QPainter& painter, const CKaliqView& view) {
  const Page& page = view.ActivePage();
  // Wide enough for handles, and for lines, whose box has no area.
  const QRectF window = QRectF(view.viewport()->rect()).adjusted(-8, -8, 8, 8);
  for (const ObjectPtr& object : page.SelectedObjects()) {
    if (!page.State().IsVisible(*object)) continue;
    const QRectF box = view.ToDevice(object->GetBoundRect());
    const bool isTable = object->m_objectKind == ObjectKind::Table;
    if (box.adjusted(-1, -1, 1, 1).intersects(window))
      DrawHandles(painter, box, isTable ? CMyRectTracker::Look::Outside : CMyRectTracker::Look::Centred);
  }
}
