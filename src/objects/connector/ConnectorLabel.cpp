#include <numbers>

#include "objects/connector/Connector.h"
#include "objects/connector/DimensionLines.h"

namespace {

// What a label without words offers to be typed into.
constexpr Point kEmptyLabel{80, 20};
constexpr int kWithoutUnderline = 72;

// Along the line from point to point, never upside down.
float AngleAlong(Point from, Point to) {
  if (from == to) return 0;
  if (from.x == to.x) return -90;
  const double slope = double(to.y - from.y) / (to.x - from.x);
  return static_cast<float>(std::atan(slope) * 180 / std::numbers::pi);
}

}  // namespace

Font CConnector::LabelFont() const {
  return {m_labelFont, static_cast<float>(m_labelSize), m_labelBold, m_labelItalic,
          m_labelUnderline && m_labelAlignment != kWithoutUnderline};
}

QString CConnector::ShownLabel() const {
  const DimensionRow* row = FindDimensionRow(m_connectorKind);
  if (!row || m_labelText.isEmpty()) return m_labelText;
  // Unit and scale may have changed since it was measured. Angles always tell themselves.
  const bool isTyped = m_labelTyped && row->form != DimensionForm::Arc;
  return QString::fromUtf16(row->prefix) + (isTyped ? m_labelText : MeasureDimension(*this));
}

float CConnector::LabelAngle() const {
  if (const DimensionRow* row = FindDimensionRow(m_connectorKind)) {
    if (row->text == DimensionText::AlongLine) return AngleAlong(m_points[0], m_points[1]);
    return row->text == DimensionText::Upward ? -90 : 0;
  }
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  if (!row) return 0;
  const Point start = m_points[0], end = m_points[static_cast<size_t>(m_pointCount) - 1];
  if (row->form == ConnectorForm::Line) return AngleAlong(start, end);
  const bool isElbow = row->form == ConnectorForm::Elbow || row->form == ConnectorForm::ElbowDown ||
                       row->form == ConnectorForm::ElbowNearest;
  return isElbow && start.x == end.x ? -90 : 0;
}

void CConnector::MeasureLabel() {
  Point size = kEmptyLabel;
  if (const QString text = ShownLabel(); !text.isEmpty()) {
    const TextSize measured = MeasureText(LabelFont(), text);
    size = {Truncate(std::ceil(measured.width)), Truncate(std::ceil(measured.height))};
  }
  const Point centre = m_labelRect.Centre();
  const int left = centre.x - size.x / 2, top = centre.y - size.y / 2;
  m_labelRect = {left, top, left + size.x, top + size.y};
}

void CConnector::SetLabelSize(int size) {
  Reshape([&] { m_labelSize = size; });
  MeasureLabel();
}

void CConnector::Remeasure() {
  if (!IsDimension(m_connectorKind) || m_labelTyped) return;
  m_labelText = MeasureDimension(*this);
  MeasureLabel();
}

void CConnector::FollowLine(PointF formerMiddle) {
  const PointF way = Lines().middle - formerMiddle;
  m_labelRect = m_labelRect.MovedBy(qRound(way.x), qRound(way.y));
  Remeasure();
  RecalcBounds();
}

bool CConnector::IsInLabel(PointF at) const {
  const RectF box = ToFloat(m_labelRect);
  const QTransform back = QTransform().rotate(-LabelAngle());
  const PointF centre = box.Centre(), way = at - centre;
  const QPointF turned = back.map(QPointF(way.x, way.y));
  return box.Contains(centre + PointF{static_cast<float>(turned.x()), static_cast<float>(turned.y())});
}
