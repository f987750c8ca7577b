#include <array>

#include "objects/base/WarpHandles.h"
#include "platform/Bezier.h"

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

PointF Transposed(PointF point) { return {point.y, point.x}; }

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
  SideWarp(EnvelopeMode mode, const std::array<PointF, 8>& envelope, const Side& side, float edge,
           float opposite)
      : m_isHorizontal(side.isHorizontal), m_edge(edge), m_opposite(opposite) {
    VectorPath path;
    AddSide(path, mode, envelope, side);
    path.Flatten();
    m_curve = path.Points();
    if (!m_isHorizontal) std::ranges::transform(m_curve, m_curve.begin(), Transposed);
  }

  PointF operator()(PointF point) const {
    if (!m_isHorizontal) point = Transposed(point);
    const float level = LevelAt(point.x);
    if (level != m_edge)
      point.y = m_opposite + (level - m_opposite) * (point.y - m_opposite) / (m_edge - m_opposite);
    return m_isHorizontal ? point : Transposed(point);
  }

private:
  // Beyond its ends the curve goes on at their levels.
  float LevelAt(float along) const {
    for (size_t i = 1; i < m_curve.size(); ++i) {
      const PointF a = m_curve[i - 1], b = m_curve[i];
      if (along < std::min(a.x, b.x) || along > std::max(a.x, b.x)) continue;
      return a.x == b.x ? b.y : a.y + (b.y - a.y) * (along - a.x) / (b.x - a.x);
    }
    const PointF first = m_curve.front(), last = m_curve.back();
    return std::abs(along - first.x) < std::abs(along - last.x) ? first.y : last.y;
  }

  std::vector<PointF> m_curve;
  bool m_isHorizontal;
  float m_edge;
  float m_opposite;
};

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
  const auto warped = [&](auto points) {
    for (PointF& point : points)
      for (const SideWarp& side : sides) point = side(point);
    return points;
  };

  VectorPath bent;
  bent.SetRule(path.Rule());
  // A straight piece bends, so it is warped at its quarters, too.
  const auto addStraight = [&](PointF from, PointF to) {
    const auto [p, a, m, b, q] = warped(
        std::array{from, Between(from, to, 0.25f), Between(from, to, 0.5f), Between(from, to, 0.75f), to});
    if (m_envelopeMode == EnvelopeMode::Straight)
      bent.AddLines(std::array{p, a, m, b, q});
    else if (m_envelopeMode == EnvelopeMode::Free)
      bent.AddCurve(std::array{p, a, m, b, q});
    else
      bent.AddBeziers(std::array{p, a, a, m, b, b, q});
  };

  // One that spans much of the box is warped in parts: its few points alone would hardly bend it.
  const auto addBezier = [&](const Bezier& whole) {
    const Vector span = whole.to - whole.from;
    const double share = std::max(std::abs(span.x) / box.width, std::abs(span.y) / box.height);
    const int parts = std::clamp(Truncate(std::ceil(4 * share)), 1, 4);
    for (int i = 0; i < parts; ++i) {
      const Bezier part = parts == 1 ? whole : whole.Part(static_cast<double>(i) / parts, (i + 1.0) / parts);
      bent.AddBeziers(warped(
          std::array{ToPoint(part.from), ToPoint(part.control1), ToPoint(part.control2), ToPoint(part.to)}));
    }
  };

  for (const PathFigure& figure : path.Figures()) {
    bent.StartFigure();
    for (const Segment& segment : figure.Segments()) {
      if (segment.isCurve)
        addBezier(segment.Curve());
      else
        addStraight(segment.from, segment.to);
    }
    if (figure.isClosed) bent.CloseFigure();
  }
  path = std::move(bent);
}
