#include "objects/connector/Connector.h"

#include "objects/connector/DimensionLines.h"
#include "platform/About.h"
#include "platform/Settings.h"

namespace {

// Lines without width or height still have a place that can be selected.
constexpr int kThin = 3, kRoomAroundThin = 2;

// Points that the user set so close together count as one.
constexpr int kSamePlace = 3;

// Kinds that measure or run sideways, and what they are when they are turned by a quarter.
constexpr std::pair<ConnectorKind, ConnectorKind> kTurnedKinds[] = {
    {ConnectorKind::Elbow, ConnectorKind::ElbowDown},
    {ConnectorKind::RoundElbow, ConnectorKind::RoundElbowDown},
    {ConnectorKind::Length, ConnectorKind::Height},
    {ConnectorKind::GapAcross, ConnectorKind::GapDown},
    {ConnectorKind::SlantedLength, ConnectorKind::SlantedHeight}};

Point Rounded(PointF point) { return {qRound(point.x), qRound(point.y)}; }

bool AreSame(Point a, Point b) {
  return std::abs(a.x - b.x) <= kSamePlace && std::abs(a.y - b.y) <= kSamePlace;
}

}  // namespace

CConnector::CConnector() : CDiagramObject(ObjectKind::Connector) {
  m_startArrowWidth = m_endArrowWidth = 8;
  m_startArrowLength = m_endArrowLength = 4;
  m_secondPenReduction = 2;
  m_fontSize = 11;
  RecalcBounds();
}

CConnector::CConnector(ConnectorKind kind, std::span<const Point> points) : CConnector() {
  m_connectorKind = kind;
  m_labelLevel = true;
  const Settings& settings = CurrentSettings();
  m_startArrowWidth = m_endArrowWidth = settings.arrowheadWidth;
  m_startArrowLength = m_endArrowLength = settings.arrowheadHeight;
  if (const DimensionRow* dimension = FindDimensionRow(kind)) {
    m_startArrowStyle = dimension->startArrow;
    m_endArrowStyle = dimension->endArrow;
  }
  if (const ConnectorRow* row = FindConnectorRow(kind)) {
    m_startArrowStyle = row->startArrow;
    m_endArrowStyle = row->endArrow;
    if (row->arrowSize > 0) {
      m_endArrowWidth = m_endArrowLength = row->arrowSize;
      if (row->startArrow != 1) m_startArrowWidth = m_startArrowLength = row->arrowSize;
    }
  }
  InitPoints(points);
}

std::unique_ptr<CDiagramObject> CConnector::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CConnector(*this));
}

void CConnector::ResetForNewCopy() {
  for (const size_t end : {0, 1}) Release(end);
}

void CConnector::CorrectValues() {
  CDiagramObject::CorrectValues();
  m_pointCount = std::clamp(m_pointCount, 2, kMostPoints);
  for (const int least = LeastPoints(m_connectorKind); m_pointCount < least; ++m_pointCount)
    m_points[static_cast<size_t>(m_pointCount)] = EndPoint(1);
  std::fill(m_points.begin() + m_pointCount, m_points.end(), Point{});
  // A turned line is one with turned points.
  if (m_rotation != 0) RotateQuarterTurn(std::exchange(m_rotation, 0));
  RecalcBounds();
}

// --- Points ---

void CConnector::InitPoints(std::span<const Point> given) {
  if (given.size() < 2) return;
  const auto take = [this](std::span<const Point> points) {
    m_pointCount = static_cast<int>(std::min<size_t>(points.size(), kMostPoints));
    std::copy_n(points.begin(), m_pointCount, m_points.begin());
  };
  if (const DimensionRow* dimension = FindDimensionRow(m_connectorKind))
    take(LayOutDimension(*dimension, given));
  if (const ConnectorRow* row = FindConnectorRow(m_connectorKind)) {
    const Point start = given[0], end = given[1], middle{(start.x + end.x) / 2, (start.y + end.y) / 2};
    switch (row->form) {
      case ConnectorForm::Line:
      case ConnectorForm::Corner:
        take(given.first(2));
        break;
      case ConnectorForm::Elbow:
      case ConnectorForm::ElbowDown:
      case ConnectorForm::ElbowNearest:
        take(std::array{start, start, end, end});
        break;
      case ConnectorForm::Bezier:
        take(std::array{start, Point{middle.x, start.y}, Point{end.x, middle.y}, end});
        break;
      case ConnectorForm::Steps:
      case ConnectorForm::Polyline:
      case ConnectorForm::Spline: {
        const bool endsTwice = given.size() > 2 && AreSame(given.back(), given[given.size() - 2]);
        take(given.first(given.size() - endsTwice));
        break;
      }
    }
  }
  Route();
  RecalcBounds();
  if (IsDimension(m_connectorKind)) m_labelText = MeasureDimension(*this);
  const Point at = Truncate(Lines().middle);
  m_labelRect = {at.x, at.y, at.x, at.y};
  MeasureLabel();
}

void CConnector::PlaceLine(Point at) {
  ChangeLine([&] { PlaceThirdPoint(*this, at); });
}

void CConnector::RecalcBounds() {
  const auto [left, right] = std::ranges::minmax(Points(), {}, &Point::x);
  const auto [top, bottom] = std::ranges::minmax(Points(), {}, &Point::y);
  m_rect = {left.x, top.y, right.x, bottom.y};
  if (m_rect.Width() <= kThin) m_rect = m_rect.Inflated(kRoomAroundThin, 0);
  if (m_rect.Height() <= kThin) m_rect = m_rect.Inflated(0, kRoomAroundThin);
}

// --- Place ---

void CConnector::MoveBy(int dx, int dy) {
  // Joined ends bring the line back to where it was. What else objects have, like the places of a fill, no
  // connector uses: it would be all that stays changed.
  m_rect = m_rect.MovedBy(dx, dy);
  for (Point& point : std::span(m_points).first(static_cast<size_t>(m_pointCount)))
    point = {point.x + dx, point.y + dy};
  m_labelRect = m_labelRect.MovedBy(dx, dy);
  for (PointF& point : m_exact.points) point += ToFloat(Point{dx, dy});
  m_exact.middle += ToFloat(Point{dx, dy});
}

ExactLine CConnector::Exactly() const {
  if (std::ranges::equal(m_exact.points, Points(), {}, Rounded)) return m_exact;
  ExactLine line{{}, SeenMiddle()};
  for (const Point point : Points()) line.points.push_back(ToFloat(point));
  return line;
}

void CConnector::MapLine(const QTransform& transform) {
  // The label keeps its distance from the line, whatever way that takes.
  const PointF middle = Lines().middle, label = ToFloat(m_labelRect).Centre();
  const PointF away = Mapped(transform, label) - Mapped(transform, middle);
  m_exact = Exactly();
  for (PointF& point : m_exact.points) point = Mapped(transform, point);
  m_exact.middle = Mapped(transform, m_exact.middle);
  // The middle leg lies across its way, which only quarter turns change.
  const bool isAcross = m_points[1].x == m_points[2].x;
  const double along = isAcross ? transform.m11() : transform.m22(),
               aside = isAcross ? transform.m12() : transform.m21();
  m_legShift = qRound(m_legShift * std::copysign(std::hypot(along, aside), along != 0 ? along : aside));
  std::ranges::transform(m_exact.points, m_points.begin(), Rounded);
  KeepWay();
  const PointF way = Lines().middle + away - label;
  m_labelRect = m_labelRect.MovedBy(qRound(way.x), qRound(way.y));
  RecalcBounds();
}

void CConnector::MoveResizeTo(const Rect& target) {
  const Rect from = GetBoundRect();
  const auto scale = [](int length, int before) { return before > 0 ? double(length) / before : 1; };
  MapLine(QTransform()
              .translate(target.left, target.top)
              .scale(scale(target.Width(), from.Width()), scale(target.Height(), from.Height()))
              .translate(-from.left, -from.top));
}

void CConnector::RotateQuarterTurn(int degrees) { TurnLine(degrees, ToFloat(GetBoundRect()).Centre()); }

void CConnector::TurnLine(int degrees, PointF about) {
  KeepSide(*this);
  const QTransform turn = About(about, QTransform().rotate(degrees));
  // Before a corner changes its ends, and so the side that it bends to.
  const PointF away = Mapped(turn, ToFloat(m_labelRect).Centre()) - Mapped(turn, Lines().middle);
  if (degrees % 180 != 0 && degrees % 90 == 0) {
    // What went sideways goes up or down.
    for (const auto& [across, down] : kTurnedKinds) {
      if (m_connectorKind == across)
        m_connectorKind = down;
      else if (m_connectorKind == down)
        m_connectorKind = across;
    }
    // A corner is always level at its start.
    const ConnectorRow* row = FindConnectorRow(m_connectorKind);
    if (row && row->form == ConnectorForm::Corner) {
      std::swap(m_points[0], m_points[1]);
      std::swap(m_ends[0], m_ends[1]);
      std::swap(m_pointsInto[0], m_pointsInto[1]);
      ReverseArrowheads();
    }
  } else if (degrees % 90 != 0) {
    BecomeSteps();
  }
  MapLine(turn);
  const PointF way = Lines().middle + away - ToFloat(m_labelRect).Centre();
  m_labelRect = m_labelRect.MovedBy(qRound(way.x), qRound(way.y));
}

void CConnector::FlipVertically() {
  KeepSide(*this);
  MapLine(QTransform().translate(0, m_rect.top + m_rect.bottom).scale(1, -1));
}

void CConnector::FlipHorizontally() {
  KeepSide(*this);
  MapLine(QTransform().translate(m_rect.left + m_rect.right, 0).scale(-1, 1));
}
