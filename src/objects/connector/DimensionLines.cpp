#include "objects/connector/DimensionLines.h"

#include <numbers>

namespace {

constexpr float kTick = 12;
// From the end of an extension line back to the dimension line.
constexpr float kOverhang = 8;
// Shorter gaps have their arrows outside.
constexpr float kShortGap = 20;
// Outside arrows, the first and the second.
constexpr float kFirstArrow = 15, kSecondArrow = 30;

void AddSegment(VectorPath& path, PointF from, PointF to) {
  path.StartFigure();
  path.AddLine(from, to);
}

PointF Mirrored(PointF point) { return {point.y, point.x}; }

void MirrorLines(ConnectorLines& lines) {
  const QTransform swap(0, 1, 1, 0, 0, 0);
  lines.plain.Transform(swap);
  lines.arrowed.Transform(swap);
  lines.middle = Mirrored(lines.middle);
}

// Of length 1, across the line from P0 to P1, to the right or down.
PointF Normal(PointF from, PointF to) {
  const float length = Distance(from, to);
  if (length == 0) return {0, 1};
  const PointF normal{(to.y - from.y) / length, (from.x - to.x) / length};
  return normal.x > 0 || (normal.x == 0 && normal.y > 0) ? normal : normal * -1;
}

using Places = std::array<PointF, 4>;

ConnectorLines Ticked(const Places& p, bool hasThird) {
  const PointF normal = Normal(p[0], p[1]);
  float ahead = kTick, behind = kTick;
  if (hasThird) {
    const PointF way = p[2] - p[1];
    const float side = way.x * normal.x + way.y * normal.y;
    (side > 0 ? ahead : behind) = std::max(std::abs(side), kTick);
  }
  ConnectorLines lines;
  for (const PointF end : {p[1], p[0]}) AddSegment(lines.plain, end + normal * ahead, end - normal * behind);
  AddSegment(lines.arrowed, p[0], p[1]);
  lines.middle = Between(p[0], p[1], 0.5f);
  return lines;
}

// Where words stand on a line.
PointF AboveLine(PointF from, PointF to, float textSize) {
  constexpr float kHalfLine = 0.7f;
  return Between(from, to, 0.5f) - PointF{0, kHalfLine * textSize};
}

ConnectorLines Sideways(const Places& p, bool isOutside, float textSize) {
  const float length = Distance(p[0], p[2]);
  const PointF back = length > 0 ? (p[0] - p[2]) * (kOverhang / length) : PointF{0, -kOverhang};
  const PointF from = p[2] + back, to = p[3] + back;
  ConnectorLines lines;
  AddSegment(lines.plain, p[0], p[2]);
  AddSegment(lines.plain, p[3], p[1]);
  AddSegment(isOutside ? lines.plain : lines.arrowed, from, to);
  if (isOutside) {
    const float gap = Distance(from, to);
    const PointF ahead = gap > 0 ? (to - from) * (1 / gap) : PointF{1, 0};
    AddSegment(lines.arrowed, from - ahead * kFirstArrow, from);
    AddSegment(lines.arrowed, to + ahead * kSecondArrow, to);
  }
  // A gap may be narrower than its words.
  lines.middle = isOutside ? AboveLine(from, to, textSize) - PointF{0, kOverhang} : Between(from, to, 0.5f);
  return lines;
}

ConnectorLines Gap(const Places& p) {
  ConnectorLines lines = Ticked(p, false);
  if (Distance(p[0], p[1]) >= kShortGap) return lines;
  lines.arrowed.Clear();
  AddSegment(lines.arrowed, p[0] * 2 - p[1], p[0]);
  AddSegment(lines.arrowed, p[1] * 2 - p[0], p[1]);
  // There is no room between the ticks.
  lines.middle = lines.middle + Normal(p[0], p[1]) * (-2 * kTick);
  return lines;
}

ConnectorLines Leader(const Places& p, float textSize) {
  ConnectorLines lines;
  lines.arrowed.AddLines(std::span(p).first(3));
  lines.middle = AboveLine(p[1], p[2], textSize);
  return lines;
}

ConnectorLines Shoulder(const Places& p, float textSize) {
  ConnectorLines lines;
  lines.plain.AddLines(std::array{p[2], p[1], p[3]});
  AddSegment(lines.arrowed, p[3], p[0]);
  lines.middle = AboveLine(p[1], p[2], textSize);
  return lines;
}

ConnectorLines Offset(const Places& p) {
  const PointF from = Between(p[0], p[3], 0.75f), to = Between(p[1], p[2], 0.75f);
  ConnectorLines lines;
  AddSegment(lines.plain, p[0], p[3]);
  AddSegment(lines.plain, p[1], p[2]);
  AddSegment(lines.arrowed, from, to);
  lines.middle = Between(from, to, 0.5f);
  return lines;
}

ConnectorLines Arc(const Places& p, const DimensionRow& row, float sweep) {
  constexpr float kArrowSweep = 10;
  constexpr float kTickShare = 0.2f;
  const float radius = Distance(p[0], p[1]);
  const float start = std::atan2(p[1].y - p[0].y, p[1].x - p[0].x) * 180 / std::numbers::pi_v<float>;
  const auto at = [&](float angle) {
    const float radians = angle * std::numbers::pi_v<float> / 180;
    return p[0] + PointF{std::cos(radians), std::sin(radians)} * radius;
  };
  const RectF box = RectF{p[0].x, p[0].y, 0, 0}.Inflated(radius, radius);
  ConnectorLines lines;
  const auto add = [&](float from, float by) {
    lines.arrowed.StartFigure();
    lines.arrowed.AddArc(box, from, by);
  };
  if (row.isOutside) {
    const float outwards = sweep < 0 ? -kArrowSweep : kArrowSweep;
    add(start - outwards, outwards);
    add(start + sweep + outwards, -outwards);
  } else {
    add(start, sweep);
  }
  if (row.hasTicks)
    for (const PointF end : {at(start), at(start + sweep)})
      AddSegment(lines.plain, Between(end, p[0], kTickShare), Between(end, p[0], -kTickShare));
  lines.middle = at(start + sweep / 2);
  return lines;
}

ConnectorLines LinesBetween(const Places& p, const DimensionRow& row, const CConnector& dimension,
                            int textSize) {
  switch (row.form) {
    case DimensionForm::Ticked:
      return Ticked(p, dimension.m_pointCount > 2);
    case DimensionForm::Sideways:
      return Sideways(p, row.isOutside, textSize);
    case DimensionForm::Upright: {
      Places mirrored;
      std::ranges::transform(p, mirrored.begin(), Mirrored);
      ConnectorLines lines = Sideways(mirrored, row.isOutside, textSize);
      MirrorLines(lines);
      return lines;
    }
    case DimensionForm::Gap:
      return Gap(p);
    case DimensionForm::Leader:
      return Leader(p, textSize);
    case DimensionForm::Shoulder:
      return Shoulder(p, textSize);
    case DimensionForm::Arc:
      return Arc(p, row, SweepOf(dimension));
    case DimensionForm::Offset:
      return Offset(p);
    case DimensionForm::Plain:
      break;
  }
  ConnectorLines lines;
  AddSegment(lines.arrowed, p[0], p[1]);
  lines.middle = Between(p[0], p[1], 0.5f);
  return lines;
}

}  // namespace

float SweepOf(const CConnector& dimension) {
  const auto direction = [&](int point) {
    const Point from = dimension.m_points[0], to = dimension.m_points[static_cast<size_t>(point)];
    return std::atan2(static_cast<double>(to.y - from.y), static_cast<double>(to.x - from.x)) * 180 /
           std::numbers::pi;
  };
  // The shorter way round, whose sign tells the direction.
  return static_cast<float>(std::remainder(direction(2) - direction(1), 360));
}

void KeepSide(CConnector& dimension) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  const bool isBeside = row && (row->form == DimensionForm::Sideways || row->form == DimensionForm::Upright);
  auto& p = dimension.m_points;
  if (!isBeside || p[0] != p[2]) return;
  const int away = qRound(2 * kOverhang * dimension.m_growth);
  for (Point* end : {&p[2], &p[3]}) (row->form == DimensionForm::Sideways ? end->y : end->x) -= away;
}

ConnectorLines DimensionLinesOf(const CConnector& dimension) {
  const DimensionRow* row = FindDimensionRow(dimension.m_connectorKind);
  if (!row) return {};
  // Ticks grow with the group.
  const float growth = dimension.m_growth;
  Places places;
  for (size_t i = 0; i < places.size(); ++i) places[i] = ToFloat(dimension.m_points[i]) * (1 / growth);
  ConnectorLines lines = LinesBetween(
      places, *row, dimension, Truncate(std::round(static_cast<float>(dimension.m_fontSize) / growth)));
  for (VectorPath* path : {&lines.plain, &lines.arrowed})
    path->Transform(QTransform::fromScale(growth, growth));
  lines.middle = lines.middle * growth;
  return lines;
}
