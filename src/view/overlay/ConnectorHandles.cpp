#include "view/overlay/ConnectorHandles.h"

#include "objects/connector/Connector.h"
#include "view/KaliqView.h"

namespace {

// Pixels of the view.
constexpr int kHandleSize = 6;

void DrawHandle(QPainter& painter, QPointF centre) {
  painter.fillRect(qRound(centre.x()) - kHandleSize / 2, qRound(centre.y()) - kHandleSize / 2, kHandleSize,
                   kHandleSize, Qt::black);
}

}  // namespace

void PaintConnectorHandles(QPainter& painter, const CKaliqView& view, const CConnector& connector) {
  if (!connector.m_labelText.isEmpty()) {
    const RectF box = ToFloat(connector.m_labelRect);
    const PointF middle = connector.Lines().middle;
    painter.setPen(QPen(Qt::gray, 1, Qt::DashLine));
    painter.drawLine(view.ToDevice(box.Centre()), view.ToDevice(middle));
    for (const PointF corner : {PointF{box.x, box.y}, PointF{box.Right(), box.y},
                                PointF{box.Right(), box.Bottom()}, PointF{box.x, box.Bottom()}})
      DrawHandle(painter, view.ToDevice(corner));
  }
  for (const ConnectorHandle& handle : connector.Handles()) DrawHandle(painter, view.ToDevice(handle.at));
}

void PaintGlueTarget(QPainter& painter, const CKaliqView& view, const CDiagramObject& target) {
  constexpr int kWidth = 2;
  const QRectF box = view.ToDeviceRect(target.GetBoundRect()).adjusted(-kWidth, -kWidth, kWidth, kWidth);
  painter.setBrush(Qt::NoBrush);
  painter.setPen(QPen(QColor::fromRgba(0xFF0094D2), kWidth));
  painter.drawRect(box);
}
