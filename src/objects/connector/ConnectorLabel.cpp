#include <numbers>

#include "objects/connector/Connector.h"
#include "objects/connector/DimensionLines.h"
#include "objects/text/PlacedText.h"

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
  return {m_faceName, m_fontSize, m_bold, m_italic, m_underline && m_labelAlignment != kWithoutUnderline};
}

QString CConnector::LabelWords(Measure measure) const {
  const DimensionRow* row = FindDimensionRow(m_connectorKind);
  if (!row || m_labelText.isEmpty()) return m_labelText;
  // Unit and scale may have changed since it was measured. Angles always tell themselves.
  return m_labelTyped && row->form != DimensionForm::Arc ? m_labelText : MeasureDimension(*this, measure);
}

QString CConnector::LabelPrefix() const {
  const DimensionRow* row = FindDimensionRow(m_connectorKind);
  return row && !m_labelText.isEmpty() ? QString::fromUtf16(row->prefix) : QString();
}

std::optional<ObjectText> CConnector::FindText(const TextId& text) const {
  constexpr int kLongestLabel = 254;  // what the native file holds
  const DimensionRow* row = FindDimensionRow(m_connectorKind);
  if (text != TextId{} || (row && row->form == DimensionForm::Arc)) return {};
  return ObjectText{.words = LabelWords(), .longest = kLongestLabel};
}

// What was measured nobody wrote.
std::vector<ObjectText> CConnector::Texts() const {
  const bool isWritten = !m_labelText.isEmpty() && (m_labelTyped || !IsDimension(m_connectorKind));
  const std::optional<ObjectText> label = isWritten ? FindText({}) : std::nullopt;
  return label ? std::vector{*label} : std::vector<ObjectText>();
}

std::optional<TextId> CConnector::TextAt(PointF at, float reach) const {
  return FindText({}) && HitTest(at, reach) ? std::optional(TextId()) : std::nullopt;
}

void CConnector::SetWords(const TextId&, const QString& words) {
  m_labelText = words;
  m_labelTyped = true;
  MeasureLabel();
}

TextOnPage CConnector::PlaceText(const TextId&) const { return PlaceLabel(Measure::Current()); }

TextOnPage CConnector::PlaceLabel(Measure measure) const {
  const Font font = LabelFont();
  const QString prefix = LabelPrefix(), words = LabelWords(measure);
  const TextSize size = MeasureText(font, prefix + words);
  const PointF centre = ToFloat(m_labelRect).Centre();
  const TextPiece piece{
      .text = prefix + words,
      .font = font,
      .color = ToArgb(m_labelColor),
      .box = {centre.x - size.width / 2, centre.y - size.height / 2, size.width, size.height},
      .format = {TextAlign::Centre, TextAlign::Centre, false},
      .start = 0,
      .count = words.size(),
      .lead = prefix.size()};
  return {{{piece}, {}}, [angle = LabelAngle(), centre](VectorPath& path) { path.Rotate(angle, centre); }};
}

float CConnector::LabelAngle() const {
  if (const DimensionRow* row = FindDimensionRow(m_connectorKind)) {
    if (row->text == DimensionText::AlongLine) return AngleAlong(m_points[0], m_points[1]);
    return row->text == DimensionText::Upward ? -90 : 0;
  }
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  if (!row) return 0;
  const Point start = m_points[0], end = m_points[static_cast<size_t>(m_pointCount) - 1];
  if (row->form == ConnectorForm::Line) {
    // Nobody reads a "yes" that lies on its side.
    constexpr float kSteep = 60;
    const float along = AngleAlong(start, end);
    return m_labelLevel && std::abs(along) > kSteep ? 0 : along;
  }
  return IsElbow(row->form) && start.x == end.x && !m_labelLevel ? -90 : 0;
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

void CConnector::ChangeLetters(const std::function<void()>& change) {
  ChangeLine(change);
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
  return box.Contains(box.Centre() + Mapped(back, at - box.Centre()));
}
