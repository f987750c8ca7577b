#include "platform/CurveFitting.h"

#include <array>
#include <numbers>
#include <optional>

#include "platform/StrokeTrack.h"

namespace {

const double kCornerCosine = std::cos(25 * std::numbers::pi / 180);
const double kMostTurnCosine = std::cos(95 * std::numbers::pi / 180);
// Shares of the tolerance: how finely curves are taken, and how far a point may lie from a straight line.
// The rest is for what lies between the points.
constexpr double kKept = 0.85;
constexpr double kFineness = 0.2, kStraightness = 0.1;

Vector Unit(Vector way) {
  const double length = Length(way);
  return length > 0 ? way * (1 / length) : Vector();
}

// --- One Bezier through a run of points ---

// The points from one node to the next, with the directions in which the curve leaves and arrives.
struct Run {
  std::span<const Vector> points;
  Vector leaving;
  Vector arriving;
};

std::vector<double> SharesOfLength(std::span<const Vector> points) {
  std::vector<double> shares{0};
  for (size_t i = 1; i < points.size(); ++i)
    shares.push_back(shares.back() + Length(points[i] - points[i - 1]));
  for (double& share : shares) share /= shares.back();
  return shares;
}

// The control points lie on the given directions, as far out as brings the curve closest to the points.
Bezier ClosestBezier(const Run& run, const std::vector<double>& at) {
  const Vector from = run.points.front(), to = run.points.back();
  double aa = 0, ab = 0, bb = 0, ar = 0, br = 0;
  for (size_t i = 1; i + 1 < at.size(); ++i) {
    const double t = at[i], s = 1 - t, b1 = 3 * s * s * t, b2 = 3 * s * t * t;
    const Vector a = run.leaving * b1, b = run.arriving * -b2;
    const Vector rest = run.points[i] - (from * (s * s * s + b1) + to * (b2 + t * t * t));
    aa += Dot(a, a), ab += Dot(a, b), bb += Dot(b, b), ar += Dot(a, rest), br += Dot(b, rest);
  }
  const double length = Length(to - from), whole = aa * bb - ab * ab;
  double first = length / 3, second = length / 3;
  if (std::abs(whole) > 1e-12 * aa * bb) {
    const double a = (ar * bb - br * ab) / whole, b = (br * aa - ar * ab) / whole;
    // Control points behind their node, or far beyond the other, make loops.
    const double least = length / 1000, most = 4 * length;
    if (a > least && b > least && a < most && b < most) first = a, second = b;
  }
  return {from, from + run.leaving * first, to - run.arriving * second, to};
}

// Where the curve passes nearest to each point.
void MoveAlong(const Bezier& curve, std::span<const Vector> points, std::vector<double>& at) {
  const Vector bend1 = curve.from - curve.control1 * 2 + curve.control2,
               bend2 = curve.control1 - curve.control2 * 2 + curve.to;
  for (size_t i = 1; i + 1 < at.size(); ++i) {
    const double t = at[i];
    const Vector gap = curve.At(t) - points[i], slope = curve.Slope(t),
                 bend = (bend1 * (1 - t) + bend2 * t) * 6;
    const double fall = Dot(slope, slope) + Dot(gap, bend);
    if (fall > 0) at[i] = std::clamp(t - Dot(gap, slope) / fall, 0.0, 1.0);
  }
}

// Of the points, and of the sides between them: long ones leave room for an S.
double FarthestMiss(const Bezier& curve, std::span<const Vector> points, const std::vector<double>& at) {
  constexpr size_t kFew = 16;
  constexpr std::array kPlaces{0.5, 0.25, 0.75};
  const std::span places(kPlaces.data(), points.size() < kFew ? 3 : 1);
  double most = 0;
  for (size_t i = 1; i < points.size(); ++i) {
    const Vector gap = curve.At(at[i]) - points[i], side = points[i] - points[i - 1];
    most = std::max(most, Dot(gap, gap));
    for (const double place : places) {
      const double beside = Cross(side, curve.At(std::lerp(at[i - 1], at[i], place)) - points[i]);
      most = std::max(most, beside * beside / Dot(side, side));
    }
  }
  return std::sqrt(most);
}

// --- A figure ---

class FigureFitter {
public:
  FigureFitter(const StrokeTrack& track, double tolerance)
      : m_tolerance(kKept * tolerance), m_isClosed(track.closed) {
    Take(track.points);
    FindNodes();
  }

  void AddTo(VectorPath& path) {
    path.StartFigure();
    if (m_points.size() == 1) path.AddLines(std::array{ToPoint(m_points.front().at)});
    size_t first = 0;
    for (size_t last = 1; last < m_points.size(); ++last) {
      if (!m_isNode[last]) continue;
      // The last line of a closed figure is drawn by closing it.
      const bool closes = m_isClosed && last + 1 == m_points.size();
      if (last > first + 1 || !m_isLine[first])
        AddRun(path, first, last);
      else if (!closes)
        path.AddLine(ToPoint(m_points[first].at), ToPoint(m_points[last].at));
      first = last;
    }
    if (m_isClosed) path.CloseFigure();
  }

private:
  // Without the points that lie on a line between their neighbours. A closed figure ends where it starts.
  void Take(const std::vector<TrackPoint>& points) {
    size_t kept = 0;
    for (size_t i = 0; i < points.size(); ++i) {
      const bool isEnd = i == 0 || (!m_isClosed && i + 1 == points.size());
      if (!isEnd && IsStraight(points, kept, i)) continue;
      m_points.push_back(points[i]);
      kept = i;
    }
    if (m_isClosed) m_points.push_back(m_points.front());
    for (size_t i = 0; i + 1 < m_points.size(); ++i) {
      TrackPoint &from = m_points[i], &to = m_points[i + 1];
      const Vector chord = Unit(to.at - from.at);
      // Where points were left out, the directions are those of the line that remains.
      if (Dot(from.departure, chord) > 1 - 1e-6 && Dot(to.arrival, chord) > 1 - 1e-6)
        from.departure = to.arrival = chord;
    }
    m_points.front().arrival = m_isClosed ? m_points.back().arrival : m_points.front().departure;
    if (m_isClosed) m_points.back().departure = m_points.front().departure;
  }

  // From the point kept last to the one after `last`. A bend strays most half-way, an S at its quarters.
  bool IsStraight(const std::vector<TrackPoint>& points, size_t kept, size_t last) const {
    const double reach = kStraightness * m_tolerance;
    const Vector from = points[kept].at, way = points[(last + 1) % points.size()].at - from;
    const size_t count = last - kept;
    return std::ranges::all_of(std::array{count, (count + 1) / 2, (count + 3) / 4, (3 * count + 3) / 4},
                               [&](size_t each) {
                                 const Vector here = points[kept + each].at - from;
                                 return Dot(here, way) >= 0 && Dot(here, here) <= Dot(way, way) &&
                                        std::abs(Cross(way, here)) <= reach * Length(way);
                               });
  }

  // Between the sides before and after a point, whichever way.
  double TurnAt(size_t i) const {
    const size_t last = m_points.size() - 1;
    const Vector before =
                     i > 0 ? m_points[i].at - m_points[i - 1].at : m_points[last].at - m_points[last - 1].at,
                 after = i < last ? m_points[i + 1].at - m_points[i].at : m_points[1].at - m_points[0].at;
    return std::abs(std::atan2(Cross(before, after), Dot(before, after)));
  }
  static bool IsCorner(const TrackPoint& point) {
    return Dot(point.arrival, point.departure) < kCornerCosine;
  }

  // A chord of a curve is short or turns little; a line between two bends does neither.
  bool IsLine(size_t i) const {
    const TrackPoint &from = m_points[i], &to = m_points[i + 1];
    const Vector way = to.at - from.at;
    const double length = Length(way);
    if (std::abs(Cross(from.departure, way)) + std::abs(Cross(to.arrival, way)) > 1e-5 * length) return false;
    const bool startsSharply = IsEnd(i) || IsCorner(from), endsSharply = IsEnd(i + 1) || IsCorner(to);
    if (startsSharply && endsSharply) return true;
    const double turn = startsSharply ? TurnAt(i + 1)
                        : endsSharply ? TurnAt(i)
                                      : std::min(TurnAt(i), TurnAt(i + 1));
    return length * turn > 4 * m_tolerance;
  }
  bool IsEnd(size_t i) const { return !m_isClosed && (i == 0 || i + 1 == m_points.size()); }

  void FindNodes() {
    const size_t count = m_points.size();
    m_isLine.resize(count);
    m_isNode.resize(count);
    for (size_t i = 0; i + 1 < count; ++i) m_isLine[i] = IsLine(i);
    for (size_t i = 0; i < count; ++i)
      m_isNode[i] = IsEnd(i) || IsCorner(m_points[i]) || m_isLine[i] || (i > 0 && m_isLine[i - 1]);
    if (!m_isClosed || count < 2) return;
    m_isNode.front() = m_isNode.front() || m_isLine[count - 2];
    m_isNode.back() = m_isNode.front();
    // A closed figure starts at a node.
    if (const auto node = std::ranges::find(m_isNode, true); node != m_isNode.end()) {
      const auto shift = node - m_isNode.begin();
      const auto turn = [&](auto& list) {
        list.pop_back();
        std::rotate(list.begin(), list.begin() + shift, list.end());
        list.push_back(list.front());
      };
      turn(m_points), turn(m_isLine), turn(m_isNode);
    }
    m_isRound = !m_isNode.front();
    m_isNode.front() = m_isNode.back() = true;
  }

  // Of the curve at a point that its neighbours only hint at: a short side says more than a long one.
  static Vector SmoothDirection(const TrackPoint& point, double before, double after) {
    return Unit(point.arrival * after + point.departure * before);
  }
  double SideAfter(size_t i) const { return Length(m_points[i + 1].at - m_points[i].at); }

  Vector Leaving(size_t i, size_t last) const {
    const TrackPoint& point = m_points[i];
    const size_t before = i > 0 ? i - 1 : m_points.size() - 2;
    if (!IsEnd(i) && !IsCorner(point))
      return m_isLine[before] ? point.arrival : SmoothDirection(point, SideAfter(before), SideAfter(i));
    if (i + 1 == last) return point.departure;
    // Beyond the first side by as much as the curve turns from there to its middle.
    const Vector way = m_points[i + 1].at - point.at;
    if (std::abs(Cross(point.departure, way)) > 1e-6 * Length(way)) return point.departure;
    const Vector next = SmoothDirection(m_points[i + 1], SideAfter(i), SideAfter(i + 1));
    return Unit(point.departure * (2 * Dot(point.departure, next)) - next);
  }

  Vector Arriving(size_t i, size_t first) const {
    const TrackPoint& point = m_points[i];
    const size_t after = i + 1 < m_points.size() ? i : 0;
    if (!IsEnd(i) && !IsCorner(point))
      return m_isLine[after] ? point.departure : SmoothDirection(point, SideAfter(i - 1), SideAfter(after));
    if (i == first + 1) return point.arrival;
    const Vector way = point.at - m_points[i - 1].at;
    if (std::abs(Cross(point.arrival, way)) > 1e-6 * Length(way)) return point.arrival;
    const Vector next = SmoothDirection(m_points[i - 1], SideAfter(i - 2), SideAfter(i - 1));
    return Unit(point.arrival * (2 * Dot(point.arrival, next)) - next);
  }

  Vector DirectionAt(size_t i) const { return SmoothDirection(m_points[i], SideAfter(i - 1), SideAfter(i)); }

  struct Piece {
    size_t end;
    Bezier curve;
  };

  void AddRun(VectorPath& path, size_t first, size_t last) {
    const Vector leaving = Leaving(first, last), arriving = Arriving(last, first);
    std::vector<Piece> pieces;
    Vector way = leaving;
    for (size_t at = first, step = last - first; at < last; at = pieces.back().end) {
      pieces.push_back(LongestPiece(at, last, way, arriving, step));
      step = pieces.back().end - at;
      if (pieces.back().end < last) way = DirectionAt(pieces.back().end);
    }
    if (pieces.size() > 1)
      if (std::vector<Piece> even = EvenPieces(first, last, leaving, arriving, pieces.size()); !even.empty())
        pieces = std::move(even);
    for (const auto& [end, curve] : pieces)
      path.AddBezier(ToPoint(curve.from), ToPoint(curve.control1), ToPoint(curve.control2),
                     ToPoint(curve.to));
  }

  // As many that all turn as far, which looks better. None where one of them doesn't fit.
  std::vector<Piece> EvenPieces(size_t first, size_t last, Vector leaving, Vector arriving, size_t count) {
    double whole = 0;
    for (size_t i = first + 1; i < last; ++i) whole += TurnAt(i);
    std::vector<Piece> pieces;
    double turned = 0;
    for (size_t i = first + 1; i <= last; ++i) {
      if (i < last) turned += TurnAt(i);
      const double due = whole * static_cast<double>(pieces.size() + 1) / static_cast<double>(count);
      const bool isLastPiece = pieces.size() + 1 == count;
      if (isLastPiece ? i < last : turned < due) continue;
      const Vector way = i == last ? arriving : DirectionAt(i);
      const std::optional<Bezier> curve = Fit(first, i, leaving, way);
      if (!curve) return {};
      pieces.push_back({i, *curve});
      first = i;
      leaving = way;
    }
    return pieces;
  }

  // Feels its way from the number of sides that the piece before it had.
  Piece LongestPiece(size_t first, size_t last, Vector leaving, Vector arriving, size_t step) {
    const auto fit = [&](size_t end) -> std::optional<Bezier> {
      const Vector way = end == last ? arriving : DirectionAt(end);
      // Round figures look best with four nodes, though three come close.
      if (m_isRound && end > first + 1 && Dot(leaving, way) < kMostTurnCosine) return {};
      return Fit(first, end, leaving, way);
    };
    size_t fits = first, fails = last + 1;
    std::optional<Bezier> best;
    size_t end = std::min(first + step, last);
    while (fits + 1 < fails) {
      if (const std::optional<Bezier> curve = fit(end)) {
        best = curve;
        fits = end;
        end =
            fails > last ? std::min(last, end + std::max<size_t>(1, (end - first) / 2)) : (fits + fails) / 2;
        if (fits == last) break;
      } else {
        fails = end;
        end = fits > first ? (fits + fails) / 2 : first + std::max<size_t>(1, (end - first) * 2 / 3);
      }
    }
    return {fits, *best};
  }

  std::optional<Bezier> Fit(size_t first, size_t last, Vector leaving, Vector arriving) {
    constexpr int kRounds = 5, kSureRounds = 2;
    m_run.clear();
    for (size_t i = first; i <= last; ++i) m_run.push_back(m_points[i].at);
    const Run run{m_run, leaving, arriving};
    std::vector<double> at = SharesOfLength(m_run);
    Bezier curve = ClosestBezier(run, at);
    double miss = FarthestMiss(curve, m_run, at);
    const auto isDone = [&](int round) { return round >= kSureRounds && miss <= m_tolerance; };
    for (int round = 0; round < kRounds && !isDone(round) && miss < 12 * m_tolerance; ++round) {
      MoveAlong(curve, m_run, at);
      curve = ClosestBezier(run, at);
      miss = FarthestMiss(curve, m_run, at);
    }
    if (miss <= m_tolerance) return curve;
    if (last > first + 1) return {};
    // A single side that its neighbours would bend too much stays straight.
    const Vector third = (m_run[1] - m_run[0]) * (1.0 / 3);
    return Bezier{m_run[0], m_run[0] + third, m_run[1] - third, m_run[1]};
  }

  std::vector<Vector> m_run;
  const double m_tolerance;
  const bool m_isClosed;
  std::vector<TrackPoint> m_points;
  // Whether a line starts at the point.
  std::vector<char> m_isLine;
  std::vector<char> m_isNode;
  bool m_isRound = false;
};

}  // namespace

VectorPath FitCurves(const VectorPath& path, double tolerance) {
  VectorPath fitted;
  fitted.SetRule(path.Rule());
  for (const StrokeTrack& track : StrokeTracks(path, 0, kFineness * tolerance))
    FigureFitter(track, tolerance).AddTo(fitted);
  return fitted;
}

Bezier ClosestBezier(std::span<const Vector> points, Vector leaving, Vector arriving) {
  constexpr int kRounds = 3;
  const Run run{points, Unit(leaving), Unit(arriving)};
  const auto isSame = [&](Vector point) { return Length(point - points.front()) == 0; };
  if (std::ranges::all_of(points, isSame)) return {points[0], points[0], points[0], points[0]};
  std::vector<double> at = SharesOfLength(points);
  Bezier curve = ClosestBezier(run, at);
  for (int round = 0; round < kRounds; ++round) {
    MoveAlong(curve, points, at);
    curve = ClosestBezier(run, at);
  }
  return curve;
}

double StrokeTolerance(double width) { return std::min(kFitTolerance, width / 20); }

VectorPath StrokeShape(const VectorPath& path, const Pen& pen) {
  // Round ends must not look like corners.
  constexpr double kFinestTurn = 0.0055, kFinest = 0.03;
  const double flatness = std::min(kFinest, kFinestTurn * pen.width / 2);
  VectorPath covered = StrokeOutline(path, pen, static_cast<float>(0.1 / flatness));
  covered.WindingOutline();
  return FitCurves(covered, StrokeTolerance(pen.width));
}
