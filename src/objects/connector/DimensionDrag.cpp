#include "objects/connector/DimensionLines.h"
#include "platform/PlaneGeometry.h"

namespace {

// Ends that nearly share a line across or down the page come to do so.
constexpr int kLevel = 3, kNearlyLevel = 8;

// How far the line of Offset kinds stands off until the mouse places it.
struct OffsetRow {
  int number;
  Point away;
};
constexpr OffsetRow kOffsets[] = {
    {135, {-6, 6}}, {136, {-6, 6}}, {137, {8, 0}}, {138, {8, 8}}, {139, {-8, 8}}};

// The measured points of the first two Offset kinds lie above or beside each other.
void Align(int number, Point start, Point& end) {
  if (number == 135) end.x = start.x;
  if (number == 136) end.y = start.y;
}

// Its line stands level beside the second measured point.
constexpr int kLevelBeside = 137;
bool IsLevelBeside(const DimensionRow& row) { return static_cast<int>(row.kind) == kLevelBeside; }

std::vector<Point> LayOutOffset(int number, Point start, Point end, std::span<const Point> given) {
  Align(number, start, end);
  const auto row = std::ranges::find(kOffsets, number, &OffsetRow::number);
  Point third = given.size() > 2 ? given[2] : Point{end.x + row->away.x, end.y + row->away.y};
  if (number == kLevelBeside) third.y = end.y;
  return {start, end, third, third};
}

// On the line through both measured points, at the same x.
Point OnMeasuredLine(const CConnector& dimension, Point at) {
  const Point from = dimension.m_points[0], to = dimension.m_points[1];
  if (from.x == to.x) return {from.x, at.y};
  return {at.x, static_cast<int>(from.y + qint64(to.y - from.y) * (at.x - from.x) / (to.x - from.x))};
}

}  // namespace

std::vector<Point> LayOutDimension(const DimensionRow& row, std::span<const Point> given) {
  const int number = static_cast<int>(row.kind);
  const Point start = given[0];
  Point end = given[1];
  switch (row.form) {
    case DimensionForm::Ticked:
      Straighten(start, end, kLevel);
      if (given.size() == 3) return {start, end, given[2]};
      return {start, end};
    case DimensionForm::Gap:
      Straighten(start, end, kNearlyLevel);
      return {start, end};
    case DimensionForm::Plain:
      return {start, end};
    case DimensionForm::Sideways:
      return {start, end, {start.x, end.y}, end};
    case DimensionForm::Upright:
      return {start, end, {end.x, start.y}, end};
    case DimensionForm::Leader:
    case DimensionForm::Arc:
      return {start, end, end};
    case DimensionForm::Shoulder:
      return {start, end, end, {(start.x + end.x) / 2, (start.y + end.y) / 2}};
    case DimensionForm::Offset:
      return LayOutOffset(number, start, end, given);
  }
  return {start, end};
}

bool HasThirdPoint(const DimensionRow& row) {
  return row.form != DimensionForm::Gap && row.form != DimensionForm::Plain;
}

void PlaceThirdPoint(CConnector& dimension, Point at) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row || !HasThirdPoint(*row)) return;
  auto& p = dimension.m_points;
  switch (row->form) {
    case DimensionForm::Ticked:
      dimension.m_pointCount = 3;
      p[2] = at;
      break;
    case DimensionForm::Sideways:
      p[2].y = p[3].y = at.y;
      break;
    case DimensionForm::Upright:
      p[2].x = p[3].x = at.x;
      break;
    case DimensionForm::Leader:
    case DimensionForm::Shoulder:
      p[2] = {at.x, p[1].y};
      break;
    default:
      p[2] = {at.x, IsLevelBeside(*row) ? p[1].y : at.y};
  }
  CompleteDimension(dimension);
}

void CompleteDimension(CConnector& dimension) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return;
  auto& p = dimension.m_points;
  if (row->form == DimensionForm::Gap) {
    constexpr double kShortGap = 20;
    const bool isShort = std::hypot(p[1].x - p[0].x, p[1].y - p[0].y) < kShortGap;
    dimension.m_startArrowStyle = isShort ? row->startArrow : dimension.m_endArrowStyle;
  }
  if (row->form == DimensionForm::Offset) p[3] = {p[2].x + p[0].x - p[1].x, p[2].y + p[0].y - p[1].y};
}

int DimensionSegmentAt(const CConnector& dimension, PointF at) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row || row->form == DimensionForm::Arc || row->form == DimensionForm::Offset) return 0;
  std::vector<PointF> p;
  for (const Point point : dimension.Points()) p.push_back(ToFloat(point));
  const auto distance = [at](PointF from, PointF to) { return Distance(at, NearestOnSegment(at, from, to)); };
  if (row->form == DimensionForm::Sideways || row->form == DimensionForm::Upright) {
    constexpr float kOnLine = 2.5f;
    return distance(p[0], p[2]) <= kOnLine ? 0 : distance(p[3], p[1]) <= kOnLine ? 1 : 2;
  }
  return p.size() > 2 && distance(p[1], p[2]) < distance(p[0], p[1]) ? 1 : 0;
}

void MoveDimensionPoint(CConnector& dimension, int point, int dx, int dy) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return;
  auto& p = dimension.m_points;
  Point& moved = p[static_cast<size_t>(point)];
  const auto move = [&](Point& each) { each = {each.x + dx, each.y + dy}; };
  switch (row->form) {
    case DimensionForm::Sideways:
      if (point < 2)
        moved.y += dy;
      else
        p[2].y = p[3].y = moved.y + dy;
      break;
    case DimensionForm::Upright:
      if (point < 2)
        moved.x += dx;
      else
        p[2].x = p[3].x = moved.x + dx;
      break;
    case DimensionForm::Ticked:
      move(moved);
      if (point == 1 && dimension.m_pointCount > 2) move(p[2]);
      break;
    case DimensionForm::Leader:
    case DimensionForm::Shoulder:
      if (point == 3) {
        p[3] = OnMeasuredLine(dimension, {p[3].x + dx, p[3].y + dy});
        break;
      }
      move(moved);
      if (point == 1) p[2].y += dy;
      if (point == 2) p[1].y += dy;
      if (row->form == DimensionForm::Shoulder) p[3] = OnMeasuredLine(dimension, p[3]);
      break;
    case DimensionForm::Offset: {
      const int number = static_cast<int>(row->kind);
      if (point > 0 && number == kLevelBeside) {
        move(p[1]);
        move(p[2]);
      } else if (point >= 2) {
        move(p[2]);
      } else {
        move(moved);
        Align(number, moved, p[static_cast<size_t>(1 - point)]);
      }
      break;
    }
    default:
      move(moved);
  }
  CompleteDimension(dimension);
}

void MoveDimensionSegment(CConnector& dimension, int segment, int dx, int dy) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return;
  auto& p = dimension.m_points;
  const auto first = static_cast<size_t>(segment);
  if (row->form == DimensionForm::Sideways && segment < 2) {
    p[first].x += dx;
    p[first + 2].x += dx;
  } else if (row->form == DimensionForm::Upright && segment < 2) {
    p[first].y += dy;
    p[first + 2].y += dy;
  } else if (row->form == DimensionForm::Sideways) {
    p[2].y = p[3].y = p[2].y + dy;
  } else if (row->form == DimensionForm::Upright) {
    p[2].x = p[3].x = p[2].x + dx;
  } else if (row->form == DimensionForm::Offset) {
    p[2] = {p[2].x + dx, IsLevelBeside(*row) ? p[2].y : p[2].y + dy};
  } else if (segment == 1 && (row->form == DimensionForm::Leader || row->form == DimensionForm::Shoulder)) {
    p[1].y += dy;
    p[2].y += dy;
    if (row->form == DimensionForm::Shoulder) p[3] = OnMeasuredLine(dimension, p[3]);
  } else {
    for (size_t i = 0; i < static_cast<size_t>(dimension.m_pointCount); ++i)
      p[i] = {p[i].x + dx, p[i].y + dy};
  }
  CompleteDimension(dimension);
}
