#include "objects/connector/Connector.h"
#include "objects/connector/DimensionLines.h"
#include "platform/PlaneGeometry.h"

namespace {

// Points whose legs the user drags as one. A corner has a third one, which it doesn't keep.
std::vector<PointF> LegPoints(const CConnector& connector, ConnectorForm form) {
  std::vector<PointF> points;
  for (const Point point : connector.Points()) points.push_back(ToFloat(point));
  if (form == ConnectorForm::Corner) points.insert(points.begin() + 1, {points[1].x, points[0].y});
  return points;
}

// A rounded line leaves its corners a little aside.
bool PassesBy(const VectorPath& line, PointF corner) {
  constexpr float kAside = 4;
  const std::vector<PointF>& points = line.Points();
  for (size_t i = 1; i < points.size(); ++i)
    if (Distance(corner, NearestOnSegment(corner, points[i - 1], points[i])) <= kAside) return true;
  return false;
}

// Whether an elbow leaves its ends up or down.
bool LeavesUpright(const CConnector& connector, ConnectorForm form) {
  const auto& p = connector.m_points;
  if (form != ConnectorForm::ElbowNearest) return form == ConnectorForm::ElbowDown;
  return p[0].x == p[3].x || (p[0].y != p[3].y && p[1].y == p[2].y);
}

bool IsStraightElbow(const CConnector& connector, ConnectorForm form) {
  const Point start = connector.m_points[0], end = connector.m_points[3];
  return IsElbow(form) && (LeavesUpright(connector, form) ? start.x == end.x : start.y == end.y);
}

int NearestLeg(const std::vector<PointF>& points, PointF at) {
  const auto distance = [&](size_t leg) {
    return Distance(at, NearestOnSegment(at, points[leg], points[leg + 1]));
  };
  size_t nearest = 0;
  for (size_t leg = 1; leg + 1 < points.size(); ++leg)
    if (distance(leg) < distance(nearest)) nearest = leg;
  return static_cast<int>(nearest);
}

}  // namespace

std::vector<ConnectorHandle> CConnector::Handles() const {
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  const VectorPath line = row ? Lines().arrowed : VectorPath();
  const bool hasCorners = row && row->form != ConnectorForm::Bezier && row->form != ConnectorForm::Spline;
  std::vector<ConnectorHandle> handles;
  for (int i = 0; i < m_pointCount; ++i) {
    const PointF point = ToFloat(m_points[static_cast<size_t>(i)]);
    if (!line.IsEmpty() && i == 0)
      handles.push_back({i, line.Points().front()});
    else if (!line.IsEmpty() && i == m_pointCount - 1)
      handles.push_back({i, line.LastPoint()});
    else if (!hasCorners || PassesBy(line, point))
      handles.push_back({i, point});
  }
  return handles;
}

ConnectorPick CConnector::Pick(PointF at, float reach) const {
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  if (!row && !IsDimension(m_connectorKind)) return {};
  const std::vector<ConnectorHandle> handles = Handles();
  const auto isThere = [&](const ConnectorHandle& handle) {
    return std::max(std::abs(handle.at.x - at.x), std::abs(handle.at.y - at.y)) <= reach;
  };
  // Where a line runs straight on, its corners lie at its ends.
  if (row && isThere(handles.back())) return {.point = handles.back().point};
  for (const ConnectorHandle& handle : handles)
    if (isThere(handle)) return {.point = handle.point};
  // The label hides the line below it.
  if (!m_labelText.isEmpty() && IsInLabel(at)) return {.isLabel = true};
  VectorPath line;
  AddShapePath(line, {});
  if (!line.IsOnLine(at, 2 * reach)) return {};
  if (!row) return {.segment = DimensionSegmentAt(*this, at)};
  return {.segment = IsStraightElbow(*this, row->form) ? 0 : NearestLeg(LegPoints(*this, row->form), at)};
}

void CConnector::MovePoint(int point, int dx, int dy) {
  if (point < 0 || point >= m_pointCount) return;
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  const auto move = [&](Point& moved) { moved = {moved.x + dx, moved.y + dy}; };
  ChangeLine([&] {
    if (!row) return MoveDimensionPoint(*this, point, dx, dy);
    const bool isStart = point == 0, isEnd = point == m_pointCount - 1;
    if (isStart || isEnd) {
      const size_t end = isStart ? 0 : 1;
      Release(end);
      const Point from = EndPoint(end);
      move(EndPoint(end));
      Point& next = Neighbour(end);
      if (row->form == ConnectorForm::Steps && m_pointCount > 2) {
        if (next.x == from.x)
          next.x += dx;
        else if (next.y == from.y)
          next.y += dy;
      }
    } else if (row->form == ConnectorForm::Bezier) {
      move(m_points[1]);
      move(m_points[2]);
    } else if (row->form == ConnectorForm::Polyline || row->form == ConnectorForm::Spline) {
      move(m_points[static_cast<size_t>(point)]);
    }
    Route();
  });
}

void CConnector::MoveSegment(int segment, int dx, int dy) {
  if (segment < 0 || segment >= m_pointCount) return;
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  const auto move = [&](int point, int x, int y) {
    Point& moved = m_points[static_cast<size_t>(point)];
    moved = {moved.x + x, moved.y + y};
  };
  // Joined ends slide along their objects.
  const auto moveEnd = [&](size_t end, int x, int y) {
    move(end == 0 ? 0 : m_pointCount - 1, x, y);
    SlideAnchor(end);
  };
  ChangeLine([&] {
    if (!row) return MoveDimensionSegment(*this, segment, dx, dy);
    switch (row->form) {
      case ConnectorForm::Elbow:
      case ConnectorForm::ElbowDown:
      case ConnectorForm::ElbowNearest: {
        const bool isUpright = LeavesUpright(*this, row->form);
        if (segment == 1)
          m_legShift += isUpright ? dy : dx;
        else
          moveEnd(segment == 0 ? 0 : 1, isUpright ? dx : 0, isUpright ? 0 : dy);
        break;
      }
      case ConnectorForm::Corner:
        moveEnd(segment, segment == 0 ? 0 : dx, segment == 0 ? dy : 0);
        break;
      case ConnectorForm::Steps: {
        const Point from = m_points[static_cast<size_t>(segment)],
                    to = m_points[static_cast<size_t>(segment) + 1];
        const int x = from.y == to.y && from.x != to.x ? 0 : dx,
                  y = from.x == to.x && from.y != to.y ? 0 : dy;
        move(segment, x, y);
        move(segment + 1, x, y);
        break;
      }
      case ConnectorForm::Polyline:
      case ConnectorForm::Spline:
        move(segment, dx, dy);
        move(segment + 1, dx, dy);
        break;
      default:
        for (int point = 0; point < m_pointCount; ++point) move(point, dx, dy);
    }
    for (const size_t end : {0, 1}) SlideAnchor(end);
    Route();
  });
}

// --- Arrowheads ---

void CConnector::RemoveArrowhead(int point) {
  if (point != m_pointCount - 1) m_startArrowStyle = 1;
  if (point != 0) m_endArrowStyle = 1;
}

void CConnector::ReverseArrowheads() {
  std::swap(m_startArrowStyle, m_endArrowStyle);
  std::swap(m_startArrowWidth, m_endArrowWidth);
  std::swap(m_startArrowLength, m_endArrowLength);
}
