#include <array>

#include "objects/base/WarpHandles.h"
#include "platform/CurveFitting.h"

// An envelope has four sides, each a curve from corner to corner over a middle point. What touched a side of
// the object's box touches the curve afterwards, what lies between it and the opposite side moves in
// proportion. Each side bends what the one before it made, in the order top, bottom, left, right.

namespace {

struct Side {
  std::array<int, 3> points;  // of the envelope: corner, middle, corner
  bool isHorizontal;
};
constexpr Side kTop{{0, 1, 2}, true}, kRight{{2, 3, 4}, false}, kBottom{{4, 5, 6}, true},
    kLeft{{6, 7, 0}, false};

// Corners of an envelope that had sides of another form may lie anywhere.
void AddHalfEllipse(VectorPath& path, PointF first, PointF middle, PointF last) {
  const PointF centre = Between(first, last, 0.5f), along = last - centre, across = centre - middle;
  VectorPath arc;
  arc.AddArc({-1, -1, 2, 2}, 180, 180);
  arc.Transform(QTransform(along.x, along.y, across.x, across.y, centre.x, centre.y));
  std::vector<PointF> points = arc.Points();
  points.front() = first;
  points.back() = last;
  path.AddBeziers(points);
}

void AddSide(VectorPath& path, EnvelopeMode mode, const std::array<PointF, 8>& envelope, const Side& side) {
  const PointF first = envelope[side.points[0]], middle = envelope[side.points[1]],
               last = envelope[side.points[2]];
  const PointF bulge = middle - Between(first, last, 0.5f);
  const bool isStraight = (side.isHorizontal ? bulge.y : bulge.x) == 0;
  if (mode == EnvelopeMode::Arc && !isStraight) {
    AddHalfEllipse(path, first, middle, last);
  } else if (mode == EnvelopeMode::Smooth || mode == EnvelopeMode::Free) {
    const auto controls = [&](PointF from, PointF to) {
      const PointF half = Between(from, to, 0.5f);
      return side.isHorizontal ? std::array{PointF{half.x, from.y}, PointF{half.x, to.y}}
                               : std::array{PointF{from.x, half.y}, PointF{to.x, half.y}};
    };
    const auto before = controls(first, middle), after = controls(middle, last);
    path.AddBeziers(std::array{first, before[0], before[1], middle, after[0], after[1], last});
  } else {
    path.AddLines(std::array{first, middle, last});
  }
}

// Moves points from a straight edge of the box onto the side's curve.
class SideWarp {
public:
  SideWarp(EnvelopeMode mode, const std::array<PointF, 8>& envelope, const Side& side, double edge,
           double opposite)
      : m_isHorizontal(side.isHorizontal), m_edge(edge), m_opposite(opposite) {
    VectorPath path;
    AddSide(path, mode, envelope, side);
    if (!m_isHorizontal) path.Transform(QTransform(0, 1, 1, 0, 0, 0));
    for (const Segment& segment : path.Segments()) m_curves.push_back(segment.Curve());
    const auto isAtEdge = [&](PointF point) { return point.y == static_cast<float>(edge); };
    m_isStill = std::ranges::all_of(path.Points(), isAtEdge);
  }

  Vector operator()(Vector point) const {
    if (m_isStill) return point;
    if (!m_isHorizontal) std::swap(point.x, point.y);
    point.y = m_opposite + (LevelAt(point.x) - m_opposite) * (point.y - m_opposite) / (m_edge - m_opposite);
    if (!m_isHorizontal) std::swap(point.x, point.y);
    return point;
  }

private:
  // Beyond its ends the curve goes on at their levels.
  double LevelAt(double along) const {
    for (const Bezier& curve : m_curves)
      if (along >= std::min(curve.from.x, curve.to.x) && along <= std::max(curve.from.x, curve.to.x))
        return curve.At(PlaceOn(curve, along)).y;
    const Vector first = m_curves.front().from, last = m_curves.back().to;
    return std::abs(along - first.x) < std::abs(along - last.x) ? first.y : last.y;
  }

  // Newton's way, within bounds that close in.
  static double PlaceOn(const Bezier& curve, double along) {
    constexpr int kMostSteps = 50;
    constexpr double kExact = 1e-12;
    const double length = curve.to.x - curve.from.x;
    if (length == 0) return 1;
    double low = 0, high = 1, place = (along - curve.from.x) / length;
    for (int step = 0; step < kMostSteps && high - low > kExact; ++step) {
      const double miss = curve.At(place).x - along, slope = curve.Slope(place).x;
      if (std::abs(miss) <= kExact * std::abs(length)) break;
      (miss * length > 0 ? high : low) = place;
      const double next = place - miss / slope;
      place = next > low && next < high ? next : (low + high) / 2;
    }
    return place;
  }

  std::vector<Bezier> m_curves;
  bool m_isHorizontal;
  bool m_isStill;
  double m_edge;
  double m_opposite;
};

// What the sides make of a curve. It leaves and arrives in the directions in which the bent points do, so
// that what was smooth stays smooth wherever it is cut.
template <class Warp>
Bezier Warped(const Bezier& curve, const Warp& warp) {
  constexpr double kNear = 1e-4;
  constexpr size_t kSteps = 8;
  std::array<Vector, kSteps + 1> points;
  for (size_t i = 0; i <= kSteps; ++i) points[i] = warp(curve.At(static_cast<double>(i) / kSteps));
  return ClosestBezier(points, warp(curve.At(kNear)) - points.front(),
                       points.back() - warp(curve.At(1 - kNear)));
}

}  // namespace

VectorPath BuildEnvelopeOutline(const WarpStyle& warp) {
  VectorPath path;
  for (const Side& side : {kTop, kRight, kBottom, kLeft})
    AddSide(path, warp.m_envelopeMode, warp.m_envelopePoints, side);
  path.CloseFigure();
  return path;
}

void CDiagramObject::ApplyEnvelope(VectorPath& path) const {
  const RectF box = OwnBox();
  if (m_envelopeMode == EnvelopeMode::Off || box.IsEmpty()) return;
  if (IsEnvelopeTheOutline()) {
    path = BuildEnvelopeOutline(*this);
    return;
  }

  const auto warp = [&](const Side& side, float edge, float opposite) {
    return SideWarp(m_envelopeMode, m_envelopePoints, side, edge, opposite);
  };
  const std::array sides{warp(kTop, box.y, box.Bottom()), warp(kBottom, box.Bottom(), box.y),
                         warp(kLeft, box.x, box.Right()), warp(kRight, box.Right(), box.x)};
  const auto bend = [&](Vector point) {
    for (const SideWarp& side : sides) point = side(point);
    return point;
  };

  VectorPath bent;
  bent.SetRule(path.Rule());
  // A straight piece bends, so it is warped at its quarters, too.
  const auto addStraight = [&](PointF from, PointF to) {
    std::array<PointF, 5> points;
    for (size_t i = 0; i < points.size(); ++i)
      points[i] = ToPoint(bend(Between(from, to, static_cast<float>(i) / 4)));
    if (m_envelopeMode == EnvelopeMode::Straight)
      bent.AddLines(points);
    else
      bent.AddCurve(points);
  };

  // One that spans much of the box is warped in parts: its few points alone would hardly bend it.
  const auto addCurve = [&](const Bezier& whole) {
    const Vector span = whole.to - whole.from;
    const double share = std::max(std::abs(span.x) / box.width, std::abs(span.y) / box.height);
    const int parts = std::clamp(Truncate(std::ceil(4 * share)), 1, 4);
    for (int i = 0; i < parts; ++i) {
      const Bezier part =
          Warped(parts == 1 ? whole : whole.Part(static_cast<double>(i) / parts, (i + 1.0) / parts), bend);
      bent.AddBezier(ToPoint(part.from), ToPoint(part.control1), ToPoint(part.control2), ToPoint(part.to));
    }
  };

  const bool bendsLines = m_envelopeMode == EnvelopeMode::Arc || m_envelopeMode == EnvelopeMode::Smooth;
  for (const PathFigure& figure : path.Figures()) {
    bent.StartFigure();
    for (const Segment& segment : figure.Segments()) {
      if (segment.isCurve || bendsLines)
        addCurve(segment.Curve());
      else
        addStraight(segment.from, segment.to);
    }
    if (figure.isClosed) bent.CloseFigure();
  }
  path = std::move(bent);
}
