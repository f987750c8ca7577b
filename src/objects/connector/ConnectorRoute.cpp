#include "objects/base/FillPainter.h"
#include "objects/connector/Connector.h"
#include "objects/connector/DimensionLines.h"
#include "objects/image/ImageObject.h"
#include "platform/About.h"

namespace {

// A place that close to the middle of an object means the middle: in shares of its size, and in page units.
constexpr float kNearMiddle = 0.2f, kMostNearMiddle = 24;
// Ends that differ by less are level.
constexpr int kLevel = 4, kNearlyLevel = 8, kSamePlace = 2;

// A place that close to the edge of an object means the edge, but at most a quarter of its size.
constexpr int kNearEdge = 6;

constexpr float kCornerRadius = 6;

// One direction of the page.
struct Axis {
  int Point::*along;
  int Point::*across;
  int Rect::*low;
  int Rect::*high;
};
constexpr Axis kSideways{&Point::x, &Point::y, &Rect::left, &Rect::right};
constexpr Axis kUpright{&Point::y, &Point::x, &Rect::top, &Rect::bottom};

float ShareOf(int place, int low, int high) {
  return high > low ? std::clamp(static_cast<float>(place - low) / static_cast<float>(high - low), 0.f, 1.f)
                    : 0.5f;
}

PointF ShareOf(Point at, const Rect& frame) {
  return {ShareOf(at.x, frame.left, frame.right), ShareOf(at.y, frame.top, frame.bottom)};
}

// A half goes down, and the rounding of shares does no harm.
Point PlaceIn(const Rect& frame, PointF share) {
  const auto whole = [](double place) { return Truncate(std::floor(place + 0.49)); };
  return {whole(frame.left + double(frame.Width()) * share.x),
          whole(frame.top + double(frame.Height()) * share.y)};
}

// Brings shares of the object before it is turned and mirrored to those of what one sees. Photos turn and
// mirror their pixels, too, and what an end points at lies there.
QTransform TurnOf(const CDiagramObject& object, bool pointsInto) {
  const auto* photo = pointsInto ? dynamic_cast<const CImageObject*>(&object) : nullptr;
  const QTransform own = photo ? photo->TurnOfPixels() : QTransform();
  const QTransform toPage = object.ToPage();
  if (toPage.isIdentity()) return own;
  const auto shares = [](const RectF& frame) {
    return QTransform::fromScale(std::max(frame.width, 1.f), std::max(frame.height, 1.f)) *
           QTransform::fromTranslate(frame.x, frame.y);
  };
  return own * shares(ToFloat(object.UprightBounds())) * toPage * shares(object.BoundsIn({})).inverted();
}

PointF AnchorAt(Point at, const Rect& frame) {
  PointF anchor = ShareOf(at, frame);
  if (at.x < frame.left || at.x > frame.right)
    anchor.y = 0.5f;
  else if (at.y < frame.top || at.y > frame.bottom)
    anchor.x = 0.5f;
  const auto snap = [](float& share, int length) {
    const float way = std::abs(share - 0.5f);
    if (way < kNearMiddle && way * static_cast<float>(length) < kMostNearMiddle) share = 0.5f;
  };
  snap(anchor.x, frame.Width());
  snap(anchor.y, frame.Height());
  return anchor;
}

// Legs along the axes don't run along the edge of what they join. `near` is a share, too.
void LeaveEdge(float& share, float near) {
  if (share <= near || share >= 1 - near) share = 0.5f;
}

void LeaveEdges(PointF& anchor, const ConnectorRow& row, size_t end, PointF near = {}) {
  const bool isCorner = row.form == ConnectorForm::Corner;
  if (row.form == ConnectorForm::Elbow || (isCorner && end == 0)) LeaveEdge(anchor.y, near.y);
  if (row.form == ConnectorForm::ElbowDown || (isCorner && end == 1)) LeaveEdge(anchor.x, near.x);
}

int NearEdge(int length) { return std::min(kNearEdge, length / 4); }

PointF NearEdges(const Rect& frame) {
  const auto share = [](int length) {
    return length > 0 ? static_cast<float>(NearEdge(length)) / static_cast<float>(length) : 0;
  };
  return {share(frame.Width()), share(frame.Height())};
}

// One points at something in a large photo, also in a shape, in a chart or calendar. Icons and portraits are
// joined as a whole.
bool IsPointedInto(const CDiagramObject& object, const Rect& frame, Point at) {
  constexpr Kinds kShowingMuch = Kinds(ObjectKind::Image) | ObjectKind::Chart | ObjectKind::Calendar;
  constexpr int kLarge = 200;
  const bool showsMuch = kShowingMuch.Has(object.m_objectKind) || (object.m_fillOn && ShowsPhoto(object));
  return showsMuch && std::min(frame.Width(), frame.Height()) >= kLarge &&
         frame.Inflated(-kNearEdge, -kNearEdge).Contains(at);
}

// Straight from point to point, round the corners where that is asked for.
void AddLegs(VectorPath& path, std::span<const Point> given, bool isRounded) {
  std::vector<PointF> points;
  for (const Point point : given)
    if (points.empty() || points.back() != ToFloat(point)) points.push_back(ToFloat(point));
  if (points.size() == 1) points.push_back(points.front());
  PointF from = points.front();
  for (size_t i = 1; i + 1 < points.size() && isRounded; ++i) {
    const PointF corner = points[i];
    const float before = Distance(points[i - 1], corner), after = Distance(corner, points[i + 1]);
    const float radius = std::min({kCornerRadius, before / 2, after / 2});
    const PointF start = Between(corner, points[i - 1], radius / before),
                 end = Between(corner, points[i + 1], radius / after);
    path.AddLine(from, start);
    path.AddBezier(start, Between(start, corner, 0.5f), Between(end, corner, 0.5f), end);
    from = end;
  }
  if (isRounded)
    path.AddLine(from, points.back());
  else
    path.AddLines(points);
}

}  // namespace

void Straighten(Point fixed, Point& moved, int reach) {
  const int dx = std::abs(fixed.x - moved.x), dy = std::abs(fixed.y - moved.y);
  if (dx <= reach && dx < dy)
    moved.x = fixed.x;
  else if (dy <= reach && dy < dx)
    moved.y = fixed.y;
}

// --- Joining ---

void CConnector::Attach(size_t end, const CDiagramObject& object, Point at) {
  if (IsDimension(m_connectorKind) || !object.TakesConnectors()) return;
  const Rect frame = object.GetBoundRect();
  m_pointsInto[end] = IsPointedInto(object, frame, at);
  PointF anchor = m_pointsInto[end] ? ShareOf(at, frame) : AnchorAt(at, frame);
  if (const ConnectorRow* row = FindConnectorRow(m_connectorKind))
    LeaveEdges(anchor, *row, end, NearEdges(frame));
  m_ends[end] = {object.m_id, frame, anchor, TurnOf(object, m_pointsInto[end]), {}};
}

void CConnector::JoinWhereItStands(size_t end, const CDiagramObject& object) {
  const Rect frame = object.GetBoundRect();
  m_ends[end] = {object.m_id, frame, ShareOf(EndPoint(end), frame), TurnOf(object, m_pointsInto[end]), {}};
}

void CConnector::TurnEnd(size_t end, const CDiagramObject& object, const QTransform& turn) {
  ConnectorEnd& joined = m_ends[end];
  if (!m_pointsInto[end] && joined.turn == TurnOf(object, false))
    joined.anchor = Mapped(About(PointF{0.5f, 0.5f}, turn), joined.anchor);
}

void CConnector::Release(size_t end) {
  ConnectorEnd& joined = m_ends[end];
  if (joined.object.isEmpty()) return;
  const VectorPath line = Lines().arrowed;
  if (!line.IsEmpty()) {
    const PointF tip = end == 0 ? line.Points().front() : line.LastPoint();
    EndPoint(end) = {qRound(tip.x), qRound(tip.y)};
  }
  joined = {};
  m_pointsInto[end] = false;
}

void CConnector::JoinCopies(const CDiagramObject& original, const QHash<ObjectId, ObjectId>& copies) {
  const auto& source = static_cast<const CConnector&>(original);
  m_points = source.m_points;
  m_ends = source.m_ends;
  m_pointsInto = source.m_pointsInto;
  for (const size_t end : {0, 1}) {
    ObjectId& object = m_ends[end].object;
    if (copies.contains(object))
      object = copies.value(object);
    else
      Release(end);
  }
}

// --- Way ---

void CConnector::FollowJoined(const ObjectLookup& page) {
  ChangeLine([&] {
    for (const size_t end : {0, 1}) {
      const ObjectId id = m_ends[end].object;
      if (id.isEmpty()) continue;
      if (const CDiagramObject* object = page.Find(id))
        FollowObject(end, *object);
      else
        Release(end);
    }
    Route();
    CutEnds(page);
  });
}

void CConnector::FollowObject(size_t end, const CDiagramObject& object) {
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  if (!row) return;
  ConnectorEnd& joined = m_ends[end];
  joined.frame = object.GetBoundRect();
  const QTransform formerTurn = std::exchange(joined.turn, TurnOf(object, m_pointsInto[end]));
  if (joined.turn != formerTurn) joined.anchor = Mapped(formerTurn.inverted() * joined.turn, joined.anchor);
  PointF anchor = joined.anchor;
  LeaveEdges(anchor, *row, end);

  const Point from = EndPoint(end), to = PlaceIn(joined.frame, anchor);
  EndPoint(end) = to;
  Point& next = Neighbour(end);
  if (row->form == ConnectorForm::Bezier) next = {next.x + to.x - from.x, next.y + to.y - from.y};
  // The last leg stays level or upright.
  const bool isNextFree = m_pointCount > 2 || m_ends[1 - end].object.isEmpty();
  if (row->form == ConnectorForm::Steps && isNextFree) {
    if (next.x == from.x)
      next.x = to.x;
    else if (next.y == from.y)
      next.y = to.y;
  }
}

// An end at the middle of a side changes to the opposite one when the line lies beyond that.
void CConnector::ChangeSides() {
  for (const size_t end : {0, 1}) {
    const ConnectorEnd& joined = m_ends[end];
    if (joined.object.isEmpty()) continue;
    const Rect& frame = joined.frame;
    Point& tip = EndPoint(end);
    const Point next = Neighbour(end);
    for (const Axis& axis : {kSideways, kUpright}) {
      const int low = frame.*axis.low, high = frame.*axis.high;
      if (tip.*axis.along == low && next.*axis.along > high)
        tip.*axis.along = high;
      else if (tip.*axis.along == high && next.*axis.along < low)
        tip.*axis.along = low;
    }
  }
}

// From the middle of one object's side to that of the other's facing side. Tells whether the line then leaves
// them up or down.
bool CConnector::FaceJoinedObjects() {
  Point &start = EndPoint(0), &end = EndPoint(1);
  if (m_ends[0].object.isEmpty() || m_ends[1].object.isEmpty())
    return std::abs(end.x - start.x) < std::abs(end.y - start.y);
  const Rect &from = m_ends[0].frame, &to = m_ends[1].frame;
  // Positive where the objects lie apart.
  const auto gap = [&](const Axis& axis) {
    return std::max(from.*axis.low, to.*axis.low) - std::min(from.*axis.high, to.*axis.high);
  };
  const auto face = [&](const Axis& axis, bool isAhead) {
    // An end that was slid along its side stays there. One that was drawn into the box comes to the middle.
    for (const size_t each : {0, 1}) {
      const Rect& frame = m_ends[each].frame;
      const Axis& side = &axis == &kSideways ? kUpright : kSideways;
      const int near = NearEdge(frame.*side.high - frame.*side.low), place = EndPoint(each).*axis.across;
      const int along = EndPoint(each).*axis.along;
      const bool isOnSide = along == frame.*axis.low || along == frame.*axis.high;
      if (!isOnSide || place <= frame.*side.low + near || place >= frame.*side.high - near)
        EndPoint(each).*axis.across = frame.Centre().*axis.across;
    }
    start.*axis.along = isAhead ? from.*axis.high : from.*axis.low;
    end.*axis.along = isAhead ? to.*axis.low : to.*axis.high;
  };
  const bool isUpright = gap(kSideways) <= gap(kUpright);
  if (isUpright)
    face(kUpright, to.top > from.top);
  else
    face(kSideways, to.left > from.left);
  return isUpright;
}

// The middle leg lies halfway between what the ends join. Where one object lies above the other the line goes
// straight from one to the other, through the place where one of the ends is fastened if it can.
void CConnector::RouteElbow(bool isUpright) {
  const Axis& axis = isUpright ? kUpright : kSideways;
  const auto reach = [&](size_t end) {
    const Point tip = EndPoint(end);
    return m_ends[end].object.isEmpty() ? Rect{tip.x, tip.y, tip.x, tip.y} : m_ends[end].frame;
  };
  const Point start = m_points[0];
  Point& end = m_points[3];
  if (std::abs(start.*axis.across - end.*axis.across) < kLevel) {
    end.*axis.across = start.*axis.across;
    m_points[1] = start;
    m_points[2] = end;
    return;
  }
  const Rect from = reach(0), to = reach(1);
  const int low = std::max(from.*axis.low, to.*axis.low), high = std::min(from.*axis.high, to.*axis.high);
  const int near = high > low ? NearEdge(high - low) : 0;
  int leg = (low + high) / 2;
  for (const Point tip : {end, start})
    if (low + near < tip.*axis.along && tip.*axis.along < high - near) leg = tip.*axis.along;
  leg += m_legShift;
  m_points[1] = start;
  m_points[2] = end;
  m_points[1].*axis.along = m_points[2].*axis.along = leg;
}

void CConnector::Route() {
  CompleteDimension(*this);
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  if (!row) return;
  const Point &start = m_points[0], &end = m_points[3];
  switch (row->form) {
    case ConnectorForm::Line:
      ChangeSides();
      SnapStraight();
      break;
    case ConnectorForm::Elbow:
      RouteElbow(false);
      break;
    case ConnectorForm::ElbowDown:
      RouteElbow(true);
      break;
    case ConnectorForm::ElbowNearest:
      RouteElbow(FaceJoinedObjects());
      break;
    case ConnectorForm::Steps:
      ChangeSides();
      // What was one leg needs a turn once its ends are no longer level.
      if (m_pointCount == 2 && m_points[0].x != m_points[1].x && m_points[0].y != m_points[1].y) {
        m_points[3] = m_points[1];
        m_pointCount = 4;
        RouteElbow(std::abs(end.x - start.x) < std::abs(end.y - start.y));
      }
      break;
    default:
      break;
  }
}

void CConnector::KeepWay() {
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  const bool isFree = row && JoinedObjects().empty();
  if (!isFree) return Route();
  if (!IsElbow(row->form)) return;
  const std::array points = m_points;
  m_legShift = 0;
  Route();
  // Whatever routes it later finds the same way.
  const Point leg = points[1], found = std::exchange(m_points, points)[1];
  m_legShift = leg.y == found.y ? leg.x - found.x : leg.x == found.x ? leg.y - found.y : 0;
}

void CConnector::BecomeSteps() {
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  const bool isCorner = row && row->form == ConnectorForm::Corner;
  if (!row || !JoinedObjects().empty() || (!isCorner && !IsElbow(row->form))) return;
  if (isCorner) {
    m_points[2] = std::exchange(m_points[1], {m_points[1].x, m_points[0].y});
    m_pointCount = 3;
  }
  m_connectorKind = SteppedKind(*row);
}

void CConnector::SnapStraight() {
  const bool snaps = m_connectorKind == ConnectorKind::Line || m_connectorKind == ConnectorKind::Arrow;
  const int reach = snaps ? kNearlyLevel : kSamePlace;
  // What points at something stays there.
  if (m_pointsInto[0] && m_pointsInto[1]) return;
  Straighten(m_points[m_pointsInto[1]], m_points[!m_pointsInto[1]], reach);
}

// --- Line ---

VectorPath CConnector::WholeLine() const {
  VectorPath path;
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  if (!row) return path;
  std::vector<PointF> points;
  for (const Point point : Points()) points.push_back(ToFloat(point));
  switch (row->form) {
    case ConnectorForm::Corner:
      AddLegs(path, std::array{m_points[0], Point{m_points[1].x, m_points[0].y}, m_points[1]},
              row->isRounded);
      break;
    case ConnectorForm::Bezier:
      if (m_pointCount >= 4) path.AddBeziers(std::span(points).first(4));
      break;
    case ConnectorForm::Spline:
      path.AddCurve(points);
      break;
    default:
      AddLegs(path, Points(), row->isRounded);
  }
  return path;
}

void CConnector::SlideAnchor(size_t end) {
  constexpr float kFromEdge = 0.05f;
  ConnectorEnd& joined = m_ends[end];
  const ConnectorRow* row = FindConnectorRow(m_connectorKind);
  if (joined.object.isEmpty() || !row) return;
  joined.anchor = ShareOf(EndPoint(end), joined.frame);
  if (HasOwnLegs(row->form))
    for (float* share : {&joined.anchor.x, &joined.anchor.y})
      *share = std::clamp(*share, kFromEdge, 1 - kFromEdge);
}

void CConnector::CutEnds(const ObjectLookup& page) {
  for (ConnectorEnd& end : m_ends) end.cut = {};
  // A loop would be cut away whole.
  if (m_ends[0].object == m_ends[1].object) return;
  VectorPath line = WholeLine();
  // The end first, then the start by the same line backwards.
  for (const size_t end : {1, 0}) {
    if (const CDiagramObject* object = m_pointsInto[end] ? nullptr : page.Find(m_ends[end].object)) {
      VectorPath outline = *object->OutlinePath();
      outline.Translate(object->Origin().x, object->Origin().y);
      if (outline.IsEmpty()) outline.AddRectangle(ToFloat(m_ends[end].frame));
      m_ends[end].cut = CutAtOutline(line, outline);
    }
    line.Reverse();
  }
}

ConnectorLines CConnector::Lines() const {
  if (IsDimension(m_connectorKind)) return DimensionLinesOf(*this);
  ConnectorLines lines;
  lines.arrowed = CutLine(WholeLine(), m_ends[0].cut, m_ends[1].cut);
  lines.middle = MiddleOf(lines.arrowed);
  return lines;
}
