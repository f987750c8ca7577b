#include "objects/base/Distortions.h"

#include <array>
#include <numbers>

#include "platform/PointBudget.h"

namespace {

// Centre points of the twirl, as shares of the box; the first also stands for any other number.
constexpr std::array<PointF, 9> kCentres{
    {{0.5f, 0.5f}, {0, 1}, {0.5f, 1}, {1, 1}, {1, 0.5f}, {1, 0}, {0.5f, 0}, {0, 0}, {0, 0.5f}}};

PointF TwirlCentre(const DistortionStyle& style, const RectF& box) {
  const int number = style.m_distortionCentre;
  const PointF share = kCentres[number > 0 && number < static_cast<int>(kCentres.size()) ? number : 0];
  return {box.x + share.x * box.width + static_cast<float>(style.m_distortionOffsetX),
          box.y + share.y * box.height + static_cast<float>(style.m_distortionOffsetY)};
}

// Of a small part: the shorter its side, the flatter it bends, or it would become a spike.
float DeepestBend(float side, const RectF& box) {
  constexpr float kShortSides = 8;  // of them go into the box
  return kShortSides * side * side / std::max(box.width, box.height);
}

// Whether a side leads from the last point to the first. An open line has none. In an area, or straight and
// beside others, it runs back on itself: bent, it would cut a slit into their fill or get one of its own.
bool ComesBack(const PathFigure& figure, bool hasArea, bool isAlone) {
  return hasArea || figure.points.front() == figure.points.back() || (figure.points.size() == 2 && !isAlone);
}

// Sides bend to or from the centre. The outline's points count as corners, whatever lies between them.
void PushPull(VectorPath& path, const DistortionStyle& style, const RectF& box, bool isPart) {
  const PointF centre = box.Centre() + PointF{static_cast<float>(style.m_distortionOffsetX),
                                              static_cast<float>(style.m_distortionOffsetY)};
  const bool isPush = style.m_distortionKind == DistortionKind::Push;
  const bool usesFirst = isPush || style.m_distortionAmount > 0;
  const float share = usesFirst ? style.m_distortionAmount : style.m_distortionAmount2;
  const bool hasArea = std::ranges::any_of(path.Figures(), &PathFigure::isClosed);
  const bool isAlone = path.FigureCount() == 1;
  VectorPath bent;
  for (const PathFigure& figure : path.Figures()) {
    std::span<const PointF> corners = figure.points;
    const bool comesBack = ComesBack(figure, hasArea, isAlone);
    if (corners.size() > 1 && corners.front() == corners.back()) corners = corners.first(corners.size() - 1);
    if (corners.size() < 2) continue;
    bent.StartFigure();
    for (size_t i = 0; i + (comesBack ? 0 : 1) < corners.size(); ++i) {
      const PointF from = corners[i], to = corners[(i + 1) % corners.size()],
                   middle = Between(from, to, 0.5f);
      // The pen sets several points in one place: the line would end in a tail.
      if (from == to && !comesBack) continue;
      const PointF nearFrom = Between(centre, from, share), nearTo = Between(centre, to, share);
      if (isPush) {
        const float deepest = DeepestBend(Distance(from, to), box);
        const auto towards = [&](PointF corner, PointF near) {
          const float depth = Distance(corner, near);
          return isPart && depth > deepest ? Between(corner, near, deepest / depth) : near;
        };
        bent.AddBezier(from, towards(from, nearFrom), towards(to, nearTo), to);
        continue;
      }
      // The corners move inwards, the control points beyond the sides.
      constexpr float kReach = 0.65f;
      const float weight = usesFirst ? 1 - share : share;
      const auto beyond = [&](PointF corner) {
        return (corner * weight + middle * (1 - weight) - centre * (1 - kReach)) * (1 / kReach);
      };
      bent.AddBezier(nearFrom, beyond(from), beyond(to), nearTo);
    }
    if (comesBack) bent.CloseFigure();
  }
  bent.SetRule(path.Rule());
  path = std::move(bent);
}

float FarthestFrom(PointF centre, VectorPath path) {
  path.Flatten();
  float farthest = 0;
  for (const PointF point : path.Points()) farthest = std::max(farthest, Distance(centre, point));
  return farthest;
}

// Whatever lies nearer to the centre turns further; the outermost points stay.
void Twirl(VectorPath& path, const DistortionStyle& style, const RectF& box, const VectorPath* whole) {
  constexpr float kLongestPiece = 4;
  const PointF centre = TwirlCentre(style, box);
  const float outermost = FarthestFrom(centre, whole ? *whole : path);
  path.Flatten(0.03f);
  const float longest = std::max(kLongestPiece, ShortestPiece(path));
  VectorPath fine;
  for (const PathFigure& figure : path.Figures()) {
    std::vector<PointF> points;
    for (const Segment& side : figure.Segments()) {
      const int pieces = std::clamp(Truncate(Distance(side.from, side.to) / longest), 1, 10000);
      for (int k = 0; k < pieces; ++k)
        points.push_back(Between(side.from, side.to, static_cast<float>(k) / static_cast<float>(pieces)));
    }
    if (!figure.isClosed) points.push_back(figure.points.back());
    fine.StartFigure();
    fine.AddLines(points);
    if (figure.isClosed) fine.CloseFigure();
  }
  if (outermost <= 0) return;
  const float sign = style.m_distortionKind == DistortionKind::TwirlClockwise ? 1.0f : -1.0f;
  const float turn = sign * style.m_distortionAmount * std::numbers::pi_v<float> / 180;
  std::vector<PointF> turned = fine.Points();
  for (PointF& point : turned) {
    const PointF arm = point - centre;
    const float angle = turn * std::max(1 - Distance(centre, point) / outermost, 0.f), s = std::sin(angle),
                c = std::cos(angle);
    point = centre + PointF{arm.x * c - arm.y * s, arm.x * s + arm.y * c};
  }
  path = VectorPath(std::move(turned), fine.Types(), path.Rule());
}

float LengthOf(const std::vector<PointF>& line) {
  float length = 0;
  for (size_t i = 1; i < line.size(); ++i) length += Distance(line[i - 1], line[i]);
  return length;
}

// Points at even distances along a piece of outline, its end included but not its start.
std::vector<PointF> EvenPoints(const std::vector<PointF>& line, int count) {
  const float length = LengthOf(line);
  std::vector<PointF> points;
  float walked = 0;
  for (size_t i = 1; i < line.size(); ++i) {
    const float piece = Distance(line[i - 1], line[i]);
    while (static_cast<int>(points.size()) < count - 1) {
      const float next = length * static_cast<float>(points.size() + 1) / static_cast<float>(count);
      if (piece <= 0 || next > walked + piece) break;
      points.push_back(Between(line[i - 1], line[i], (next - walked) / piece));
    }
    walked += piece;
  }
  points.push_back(line.back());
  return points;
}

// Teeth of that width and height on every side; a side shorter than a tooth stays as it is. An odd number of
// them looks the same from both ends: there sides of several parts fit together.
void Zigzag(VectorPath& path, const DistortionStyle& style, bool fitsOthers) {
  const float width = std::max(static_cast<float>(Truncate(style.m_distortionAmount)), ShortestPiece(path));
  const float height = static_cast<float>(Truncate(style.m_distortionAmount2));
  const bool isWavy = style.m_distortionKind == DistortionKind::ZigzagWave;
  VectorPath toothed;
  for (const PathFigure& figure : path.Figures()) {
    toothed.StartFigure();
    for (const Segment& segment : figure.Segments()) {
      const PointF from = segment.from, to = segment.to;
      VectorPath side(segment);
      side.Flatten(0.1f);
      const float length = segment.isCurve ? LengthOf(side.Points())
                                           : std::max(std::abs(to.x - from.x), std::abs(to.y - from.y));
      int teeth = std::min(Truncate(length / width), 10000);
      if (fitsOthers && teeth > 0) teeth |= 1;
      if (teeth < 1) {
        toothed.AddLines(side.Points());
        continue;
      }
      std::vector<PointF> points{from};
      PointF before = from;
      float sign = 1;
      for (const PointF at : EvenPoints(side.Points(), teeth)) {
        const PointF along = at - std::exchange(before, at);
        const float length = std::hypot(along.x, along.y);
        const PointF across = length > 0 ? PointF{along.y / length, -along.x / length} : PointF{};
        points.push_back(at + across * (at == to ? 0 : sign * height));
        sign = -sign;
      }
      if (isWavy) {
        toothed.AddCurve(points);
      } else {
        toothed.AddLines(points);
      }
    }
    if (figure.isClosed) toothed.CloseFigure();
  }
  toothed.SetRule(path.Rule());
  path = std::move(toothed);
}

}  // namespace

void DistortPath(VectorPath& path, const DistortionStyle& style, const RectF& box, const VectorPath* whole) {
  // Without any depth, the control points of round outlines would still become corners.
  if (!Distorts(style)) return;
  switch (style.m_distortionKind) {
    case DistortionKind::Push:
    case DistortionKind::Pull:
      PushPull(path, style, box, whole != nullptr);
      break;
    case DistortionKind::TwirlClockwise:
    case DistortionKind::TwirlCounterClockwise:
      Twirl(path, style, box, whole);
      break;
    case DistortionKind::ZigzagSharp:
    case DistortionKind::ZigzagWave:
      Zigzag(path, style, whole != nullptr);
      break;
    default:
      break;
  }
}

bool Distorts(const DistortionStyle& style) {
  const float amount = style.m_distortionAmount, second = style.m_distortionAmount2;
  switch (style.m_distortionKind) {
    case DistortionKind::Push:
      return amount != 1;
    case DistortionKind::Pull:
      return amount > 0 || second > 0;
    case DistortionKind::TwirlClockwise:
    case DistortionKind::TwirlCounterClockwise:
      return amount != 0;
    case DistortionKind::ZigzagSharp:
    case DistortionKind::ZigzagWave:
      return amount >= 1 && std::abs(second) >= 1;
    default:
      return false;
  }
}

void ZigzagEllipse(VectorPath& path, const DistortionStyle& style, const RectF& box) {
  constexpr float kWholeRadius = 9.5f;
  path.Flatten(0.25f);
  std::vector<PointF> points = path.Points();
  for (size_t i = 1; i < points.size(); i += 2)
    points[i] = Between(box.Centre(), points[i], style.m_distortionAmount / kWholeRadius);
  path.Clear();
  if (style.m_distortionKind == DistortionKind::ZigzagWave) {
    path.AddClosedCurve(points);
  } else {
    path.AddPolygon(points);
  }
}
