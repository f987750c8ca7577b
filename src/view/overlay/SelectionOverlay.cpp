#include "view/overlay/SelectionOverlay.h"

#include "view/KaliqView.h"

CMyRectTracker::Look LookFor(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Table ? CMyRectTracker::Look::Outside
                                                  : CMyRectTracker::Look::Centred;
}

void PaintSelection(QPainter& painter, const CKaliqView& view) {
  const Page& page = view.ActivePage();
  // Wide enough for handles, and for lines, whose box has no area.
  const QRectF window = QRectF(view.viewport()->rect()).adjusted(-8, -8, 8, 8);
  HandlePainter handles;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    if (!page.State().IsVisible(*object)) continue;
    const QRectF box = view.ToDeviceRect(object->GetBoundRect());
    if (box.adjusted(-1, -1, 1, 1).intersects(window)) handles.Add(box, LookFor(*object));
  }
  handles.Draw(painter, view.viewport()->rect());
}

void DrawRubberBand(QPainter& painter, const QRectF& box) {
  // Black dots on white show on every ground.
  for (const QPen& pen : {QPen(Qt::white, 1), QPen(Qt::black, 1, Qt::DotLine)}) {
    painter.setPen(pen);
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(QRect(box.topLeft().toPoint(), box.bottomRight().toPoint()));
  }
}
