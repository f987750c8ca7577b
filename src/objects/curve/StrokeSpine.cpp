/*
 * Turns the figures of a curve's outline into rows of closely set places and lays strokes along
 * them. BuildSpines cuts a figure into pieces, and AddPiece and AddCorner append their places to
 * one growing spine, each reading the last place to go on from it. MeasureRoom has to wait until
 * the spine is finished, because it looks ahead as well as back by the lengths stored in it. The
 * stroke functions then move each place to both sides and join the two rows into one polygon.
 */
#include "objects/curve/StrokeSpine.h"

#include <numbers>

namespace {

// Start, control points and end.
using Piece = std::array<PointF, 4>;

// In page units. Shorter vectors count as having no direction, so nothing is divided by a length
// close to zero.
constexpr float kNearlyNothing = 1e-4f;

// Positive where b points to the side that `across` has for the way a; AddCorner takes the sign of
// its turn from it.
float Cross(PointF a, PointF b) { return a.x * b.y - a.y * b.x; }
float Dot(PointF a, PointF b) { return a.x * b.x + a.y * b.y; }
float Length(PointF a) { return std::hypot(a.x, a.y); }

PointF PointOn(const Piece& s, float t) {
  const float u = 1 - t;
  return s[0] * (u * u * u) + s[1] * (3 * u * u * t) + s[2] * (3 * u * t * t) + s[3] * (t * t * t);
}

// The derivative of the curve without its factor of 3, since the result is brought to length 1
// anyway. It is zero only if the fallbacks find no length either.
PointF DirectionOn(const Piece& s, float t) {
  const float u = 1 - t;
  PointF way = (s[1] - s[0]) * (u * u) + (s[2] - s[1]) * (2 * u * t) + (s[3] - s[2]) * (t * t);
  // Where a control point lies on its anchor, the line leaves towards the next one.
  if (Length(way) < kNearlyNothing) way = t < 0.5f ? s[2] - s[0] : s[3] - s[1];
  // The last resort is the chord, for pieces whose control points leave no direction at that end.
  if (Length(way) < kNearlyNothing) way = s[3] - s[0];
  const float length = Length(way);
  return length < kNearlyNothing ? PointF{} : way * (1 / length);
}

// Lines between so many places stay within a tenth of a pixel at the largest zoom. Straight pieces have
// places, too, as strokes change their width on them.
int StepsFor(const Piece& s) {
  constexpr float kTolerance = 0.01f, kLongest = 4;
  constexpr int kFewest = 8, kMost = 200;
  // Lines between n even steps stray from a cubic by at most 0.75 * bulge / n². A bulge of 3 thus
  // needs the root of 225, 15 steps. A straight piece 100 long with evenly spread control points
  // has no bulge and gets 100 / 4 = 25 steps for its length.
  const float bulge = std::max(Length(s[0] - s[1] * 2 + s[2]), Length(s[1] - s[2] * 2 + s[3]));
  const float steps = std::max(std::sqrt(0.75f * bulge / kTolerance), Length(s[3] - s[0]) / kLongest);
  return std::clamp(Truncate(std::ceil(steps)), kFewest, kMost);
}

// Those without length are left out.
std::vector<Piece> PiecesOf(const PathFigure& figure) {
  std::vector<Piece> pieces;
  for (const Segment& segment : figure.Segments()) {
    const Bezier curve = segment.Curve();
    const Piece piece{segment.from, ToPoint(curve.control1), ToPoint(curve.control2), segment.to};
    // All four points are compared with the first, not just the end: a loop that returns to its
    // start has length and must stay.
    if (std::ranges::any_of(piece, [&](PointF p) { return Distance(p, piece[0]) > kNearlyNothing; }))
      pieces.push_back(piece);
  }
  return pieces;
}

// Turns the last place on the spot until it faces `way`. A right angle, 1.57, gives 15 steps and
// so 16 places, the first of them equal to the last one before. Turns below 0.1 add nothing.
// Point, share and length stay the same throughout, so lengths along a spine may repeat.
void AddCorner(Spine& spine, PointF way) {
  constexpr float kSmooth = 0.1f;
  if (spine.empty()) return;
  const SpinePoint last = spine.back();
  // Undoes the quarter turn by which AddPiece made `across` from the way.
  const PointF before{last.across.y, -last.across.x};
  const float turn = std::atan2(Cross(before, way), Dot(before, way));
  const int steps = Truncate(std::abs(turn) / kSmooth);
  for (int i = 0; i <= steps && steps > 0; ++i) {
    const float angle = turn * static_cast<float>(i) / static_cast<float>(steps);
    SpinePoint point = last;
    point.across = {last.across.x * std::cos(angle) - last.across.y * std::sin(angle),
                    last.across.x * std::sin(angle) + last.across.y * std::cos(angle)};
    spine.push_back(point);
  }
}

// `share` counts pieces, not length: halfway through the second of four pieces it is (1 + 0.5) / 4
// = 0.375.
void AddPiece(Spine& spine, const Piece& piece, float number, float count) {
  AddCorner(spine, DirectionOn(piece, 0));
  const int steps = StepsFor(piece);
  for (int i = 0; i <= steps; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(steps);
    const PointF way = DirectionOn(piece, t);
    SpinePoint point{PointOn(piece, t), {-way.y, way.x}, (number + t) / count};
    if (!spine.empty()) {
      SpinePoint& last = spine.back();
      const float distance = Distance(last.at, point.at);
      // The end of the piece before already stands here, turned by AddCorner where the corner was
      // sharp enough.
      if (i == 0 && distance < kNearlyNothing) continue;
      // Summed along the lines between places, so lengths don't fall from one place to the next.
      // The moving window in MeasureRoom and the search in PlaceAt depend on that.
      point.length = last.length + distance;
    }
    spine.push_back(point);
  }
}

// The largest circle that touches the line there, on either side, and holds no other place of the same bend.
void MeasureRoom(Spine& spine, float reach) {
  constexpr int kMostPlaces = 48;
  // Places too close would divide one tiny number by another and give chance results. A bend of
  // radius `reach` lies opposite itself after half its circle, pi * reach, so there is no need to
  // look farther.
  const float nearest = std::max(reach / 16, 0.25f), farthest = std::numbers::pi_v<float> * reach;
  const int count = static_cast<int>(spine.size());
  // Both ends of the window only move forward, as the lengths don't fall.
  int first = 0, end = 0;
  for (int i = 0; i < count; ++i) {
    SpinePoint& point = spine[static_cast<size_t>(i)];
    while (spine[static_cast<size_t>(first)].length < point.length - farthest) ++first;
    while (end < count && spine[static_cast<size_t>(end)].length <= point.length + farthest) ++end;
    const int step = std::max((end - first) / (2 * kMostPlaces), 1);
    // Starts so that whole steps lead to i itself, which spreads the samples evenly to both sides.
    // With step 5 and i 12 places after `first`, it visits 2, 7, 12, 17 and so on.
    for (int other = first + (i - first) % step; other < end; other += step) {
      const PointF way = spine[static_cast<size_t>(other)].at - point.at;
      const float square = Dot(way, way), aside = Dot(way, point.across);
      if (square < nearest * nearest || aside == 0) continue;
      float& room = aside > 0 ? point.roomRight : point.roomLeft;
      // The radius of the circle that touches the line here and passes through the other place.
      // One that lies 3 ahead and 1 aside gives (9 + 1) / 2 = 5.
      room = std::min(room, square / (2 * std::abs(aside)));
    }
  }
}

// Adds the points between `from` and its opposite, without these two, which the edges already
// supply. Turning by negative angles leads from the right edge round the front of the line, and
// from the left edge round its back. A radius of 25 makes 2 * 20 = 40 steps.
void AddHalfCircle(std::vector<PointF>& points, PointF centre, PointF from) {
  // An even number: the farthest point is one of them.
  const int steps = 2 * std::clamp(Truncate(std::sqrt(Length(from)) * 4), 4, 45);
  for (int i = 1; i < steps; ++i) {
    const double angle = -std::numbers::pi * i / steps;
    const auto cosine = static_cast<float>(std::cos(angle)), sine = static_cast<float>(std::sin(angle));
    points.push_back(centre + PointF{from.x * cosine - from.y * sine, from.x * sine + from.y * cosine});
  }
}

// Walks up the right edge, round the end, back down the left edge and round the start. The points
// must be added in this order to form one closed outline.
VectorPath BandOf(const Spine& spine, const EdgesAt& edges, bool roundStart, bool roundEnd) {
  VectorPath band;
  if (spine.size() < 2) return band;
  std::vector<PointF> right, left;
  for (const SpinePoint& point : spine) {
    const StrokeEdges at = edges(point);
    right.push_back(point.at + at.right);
    left.push_back(point.at + at.left);
  }
  if (roundEnd) AddHalfCircle(right, spine.back().at, right.back() - spine.back().at);
  const PointF start = left.front() - spine.front().at;
  right.insert(right.end(), left.rbegin(), left.rend());
  if (roundStart) AddHalfCircle(right, spine.front().at, start);
  band.AddPolygon(right);
  // Edges cross themselves in bends; by this rule places covered twice in the same sense stay
  // filled.
  band.SetRule(FillRule::Winding);
  return band;
}

}  // namespace

// Outlines with several figures or with any curved segment come back unchanged, even for a
// polyline.
VectorPath BrushLine(const CCurveObject& curve, const VectorPath& outline) {
  if (curve.m_curveKind != CurveKind::Polyline || outline.FigureCount() != 1 ||
      std::ranges::any_of(outline.Segments(), &Segment::isCurve))
    return outline;
  VectorPath path;
  if (outline.Figures().begin()->isClosed)
    path.AddClosedCurve(outline.Points());
  else
    path.AddCurve(outline.Points());
  return path;
}

// Figures without length give no spine, so there may be fewer spines than figures. Each spine has
// at least nine places, as a piece has eight steps or more, which satisfies StraightSpine and
// PlaceAt.
std::vector<Spine> BuildSpines(const CCurveObject& curve, const VectorPath& outline, float reach) {
  const VectorPath path = BrushLine(curve, outline);
  std::vector<Spine> spines;
  for (const PathFigure& figure : path.Figures()) {
    const std::vector<Piece> pieces = PiecesOf(figure);
    if (pieces.empty()) continue;
    Spine& spine = spines.emplace_back();
    for (size_t i = 0; i < pieces.size(); ++i)
      AddPiece(spine, pieces[i], static_cast<float>(i), static_cast<float>(pieces.size()));
    // Without a reach the room stays endless and Aside limits nothing.
    if (reach > 0) MeasureRoom(spine, reach);
  }
  return spines;
}

// Needs a spine with places. If both ends coincide, the start keeps its own direction. The shares
// of the ends are kept, while the rooms are lifted, as a straight line has no bend.
Spine StraightSpine(const Spine& spine) {
  SpinePoint start = spine.front(), end = spine.back();
  const float length = Distance(start.at, end.at);
  if (length > 0) {
    const PointF way = (end.at - start.at) * (1 / length);
    start.across = {-way.y, way.x};
  }
  end.across = start.across;
  end.length = length;
  start.roomRight = start.roomLeft = end.roomRight = end.roomLeft = SpinePoint::kEndless;
  return {start, end};
}

// Needs at least two places, so that there is one on either side of `next` after the clamp.
SpinePoint PlaceAt(const Spine& spine, float length) {
  auto next = std::ranges::lower_bound(spine, length, {}, &SpinePoint::length);
  next = std::clamp(next, spine.begin() + 1, spine.end() - 1);
  const SpinePoint &from = *(next - 1), &to = *next;
  // Places at a corner share one length; t is then 0 instead of a division by zero.
  const float way = to.length - from.length, t = way > 0 ? (length - from.length) / way : 0;
  const float inside = std::clamp(t, 0.f, 1.f);
  SpinePoint place;
  // Only the position takes the unlimited t. With the last places at 0 and 4, a length of 6 gives
  // t = 1.5 and lies 2 beyond the end, while direction, share and room stay those of the end.
  place.at = Between(from.at, to.at, t);
  const PointF across = Between(from.across, to.across, inside);
  // A mix of two unit vectors is shorter than 1 and has to be stretched again.
  if (const float size = Length(across); size > 0) place.across = across * (1 / size);
  place.share = std::lerp(from.share, to.share, inside);
  place.length = length;
  place.roomRight = std::lerp(from.roomRight, to.roomRight, inside);
  place.roomLeft = std::lerp(from.roomLeft, to.roomLeft, inside);
  return place;
}

PointF Aside(const SpinePoint& point, float distance) {
  // Both sides of a narrow bend overlap so much that no slit stays open between them.
  constexpr float kOverlap = 0.25f;
  // With a room of 3 to the right, a distance of 10 becomes 3.25.
  return point.across * std::clamp(distance, -point.roomLeft - kOverlap, point.roomRight + kOverlap);
}

VectorPath StrokeBand(const Spine& spine, const EdgesAt& edges) { return BandOf(spine, edges, false, false); }

// Half the width goes to each side, and each is limited by its own room: in a tight bend the inner
// edge may come closer to the line than the outer one.
VectorPath StrokeBody(const Spine& spine, const std::function<float(const SpinePoint&)>& width,
                      bool roundStart, bool roundEnd) {
  const auto edges = [&](const SpinePoint& point) {
    const float half = width(point) / 2;
    return StrokeEdges{Aside(point, half), Aside(point, -half)};
  };
  return BandOf(spine, edges, roundStart, roundEnd);
}

// The shift is taken as it is; only a caller that builds it with Aside stays within the room.
VectorPath ShiftedLine(const Spine& spine, const std::function<PointF(const SpinePoint&)>& shift) {
  std::vector<PointF> points;
  for (const SpinePoint& point : spine) points.push_back(point.at + shift(point));
  VectorPath line;
  line.AddLines(points);
  return line;
}
