/*
 * Turns polygons back into smooth outlines after they have been clipped. Flatten() breaks curves
 * into grid points and records for each point the curve and parameter it came from. Trace() sorts
 * those records, looks them up at the corners of the given polygons and finds the curve that joins
 * two neighbouring corners. Sides that continue one another are merged, tiny leftovers dropped,
 * and ends moved to where the shapes really cross. Paths must be flattened before their polygons
 * are traced, by the same tracer, since grid, flatness, curves and marks are shared between the
 * two steps.
 */
#include "platform/CurveTracer.h"

#include <algorithm>
#include <optional>
#include <tuple>

namespace {

// Page units; small drawings are taken finer.
constexpr double kCoarsest = 0.03;
// A drawing whose longest side is 30 is taken at 0.01; from a side of 90 on, kCoarsest applies.
constexpr double kFinestPart = 1.0 / 3000;
constexpr double kReach = 1 << 20;
// In steps of the polygons' own flatness: a tenth of a page unit at most.
constexpr double kThorn = 3.5;

// By X, then Y: the sort in Trace() starts with the same keys, which the binary search in
// CornersOf() depends on.
bool IsBefore(ClipperLib::IntPoint a, ClipperLib::IntPoint b) {
  return std::tie(a.X, a.Y) < std::tie(b.X, b.Y);
}

// Points that no page could hold, or that are no numbers, come from damaged files and divisions by zero. They
// would leave the grid too coarse for everything else.
Vector WithinReach(PointF point) {
  // NaN needs its own case, because clamp would hand it back unchanged. Infinite values end at the
  // limit.
  const auto within = [](double value) { return std::isnan(value) ? 0 : std::clamp(value, -kReach, kReach); };
  return {within(point.x), within(point.y)};
}

// Measured after the same clamping that Flatten() applies, so that the grid is chosen for the
// coordinates it will really get.
double Farthest(std::span<const VectorPath> paths) {
  double farthest = 0;
  for (const VectorPath& path : paths) {
    for (const PointF point : path.Points()) {
      const Vector corner = WithinReach(point);
      farthest = std::max({farthest, std::abs(corner.x), std::abs(corner.y)});
    }
  }
  return farthest;
}

// Each path is measured by itself, so a wide gap between two small paths doesn't make the flatness
// coarser.
double LongestSide(std::span<const VectorPath> paths) {
  double longest = 0;
  for (const VectorPath& path : paths) {
    const RectF bounds = path.Bounds();
    longest = std::max<double>({longest, bounds.width, bounds.height});
  }
  return longest;
}

// The foot of the perpendicular is held between the two ends, so beyond them the distance to the
// nearer end counts. If both ends coincide it is the distance to that point.
double DistanceToLine(Vector point, Vector from, Vector to) {
  const Vector way = to - from;
  const double length2 = Dot(way, way);
  const double along = length2 > 0 ? std::clamp(Dot(point - from, way) / length2, 0.0, 1.0) : 0;
  return Length(from + way * along - point);
}

// A Bézier stays within the hull of its four points, so if both control points are this close to
// the chord, the whole curve is.
bool IsStraight(const Bezier& curve, double tolerance) {
  return DistanceToLine(curve.control1, curve.from, curve.to) <= tolerance &&
         DistanceToLine(curve.control2, curve.from, curve.to) <= tolerance;
}

// With control points at the thirds the slope is the same everywhere, namely to - from, so
// FindCrossing() can treat lines like curves.
Bezier StraightLine(Vector from, Vector to) {
  const Vector third = (to - from) * (1.0 / 3);
  return {from, from + third, to - third, to};
}

// Where two curves cross near the parameters given, which are moved there; false where they only touch.
bool FindCrossing(const Bezier& a, double& s, const Bezier& b, double& t) {
  // Newton's method: both curves are replaced by their tangents, and the parameters move to where
  // these cross. Nothing here keeps them between 0 and 1 or checks how far they went;
  // JoinStretches() does both.
  for (int round = 0; round < 6; ++round) {
    const Vector slopeA = a.Slope(s), slopeB = b.Slope(t), gap = b.At(t) - a.At(s);
    const double turn = Cross(slopeA, slopeB);
    // The sine of the angle between the slopes is at most 0.001, or a slope is zero; dividing by
    // the turn would throw the parameters far off. They may have moved by then, so callers pass
    // copies.
    if (std::abs(turn) <= 1e-3 * Length(slopeA) * Length(slopeB)) return false;
    s += Cross(gap, slopeB) / turn;
    t += Cross(gap, slopeA) / turn;
  }
  return true;
}

// Where the curve passes the point within the tolerance.
std::optional<double> NearestParameter(const Bezier& curve, Vector point, double tolerance) {
  std::optional<double> nearest;
  // First a coarse search along chords, then one step on the curve itself. The chords may miss the
  // curve by about the tolerance, so the search allows twice as much and the last check is the
  // strict one.
  const int pieces = std::max(2, curve.PieceCount(tolerance));
  double shortest = 2 * tolerance;
  Vector from = curve.from;
  for (int k = 0; k < pieces; ++k) {
    const Vector to = curve.At((k + 1.0) / pieces), way = to - from;
    const double distance = DistanceToLine(point, from, to);
    if (distance < shortest) {
      shortest = distance;
      // The share of the chord is added to its number: half-way along chord 2 of 4 gives 2.5 / 4 =
      // 0.625.
      nearest = (k + std::clamp(Dot(point - from, way) / Dot(way, way), 0.0, 1.0)) / pieces;
    }
    from = to;
  }
  if (!nearest) return {};
  const Vector slope = curve.Slope(*nearest);
  const double t =
      std::clamp(*nearest + Dot(point - curve.At(*nearest), slope) / Dot(slope, slope), 0.0, 1.0);
  // Negated so that NaN, which a zero slope or a chord without length brings about, counts as a
  // miss too.
  if (!(Length(curve.At(t) - point) <= tolerance)) return {};
  return t;
}

}  // namespace

// Grid and flatness are fixed here once, so the paths given should include whatever will be
// flattened later.
CurveTracer::CurveTracer(std::span<const VectorPath> paths)
    : m_grid(Farthest(paths)), m_flatness(std::min(kCoarsest, LongestSide(paths) * kFinestPart)) {}

// The mark names no curve, but it still shows that the point was drawn and did not arise from
// clipping. StretchBetween() and JoinStretches() make that distinction.
void CurveTracer::AddCorner(Vector corner, ClipperLib::Path& polygon) {
  polygon.push_back(m_grid.ToGrid(corner.x, corner.y));
  m_marks.push_back({polygon.back()});
}

void CurveTracer::AddCurve(const Bezier& curve, ClipperLib::Path& polygon) {
  // Such a curve leaves no entry in m_curves and comes back from Trace() as a line.
  if (IsStraight(curve, m_flatness / 10)) return AddCorner(curve.to, polygon);
  const auto index = static_cast<std::uint32_t>(m_curves.size());
  const int pieces = std::max(2, curve.PieceCount(m_flatness));
  // The start is marked as well, though the polygon already has it from the segment before. A
  // point between two curves thus carries marks of both: 1 for the one that ends, 0 for the one
  // that begins.
  for (int k = 0; k <= pieces; ++k) {
    const double t = static_cast<double>(k) / pieces;
    // The exact end, not a computed one, so that it rounds to the same grid point as the start of
    // the next segment.
    const Vector position = k == pieces ? curve.to : curve.At(t);
    const ClipperLib::IntPoint point = m_grid.ToGrid(position.x, position.y);
    m_marks.push_back({point, index, t});
    if (k > 0) polygon.push_back(point);
  }
  // The control points enclose the curve. The margin is for corners that lie beside it because of
  // rounding or flattening.
  const auto [left, right] = std::minmax({curve.from.x, curve.control1.x, curve.control2.x, curve.to.x});
  const auto [top, bottom] = std::minmax({curve.from.y, curve.control1.y, curve.control2.y, curve.to.y});
  // Marks refer to curves by index, and m_boxes runs parallel to m_curves, so both grow together
  // and keep their order.
  m_curves.push_back(curve);
  m_boxes.push_back({left - m_flatness, top - m_flatness, right + m_flatness, bottom + m_flatness});
}

ClipperLib::Paths CurveTracer::Flatten(const VectorPath& path) {
  ClipperLib::Paths figures;
  for (const PathFigure& figure : path.Figures()) {
    ClipperLib::Path& polygon = figures.emplace_back();
    AddCorner(WithinReach(figure.points.front()), polygon);
    for (const Segment& s : figure.Segments()) {
      if (s.isCurve)
        AddCurve({WithinReach(s.from), WithinReach(s.control1), WithinReach(s.control2), WithinReach(s.to)},
                 polygon);
      else if (!s.isClosing)
        AddCorner(WithinReach(s.to), polygon);
    }
  }
  // The union removes overlaps according to the path's own fill rule. Where sides cross it creates
  // points that have no mark.
  ClipperLib::Clipper clipper;
  clipper.AddPaths(figures, ClipperLib::ptSubject, true);
  const auto rule = path.Rule() == FillRule::Winding ? ClipperLib::pftNonZero : ClipperLib::pftEvenOdd;
  clipper.Execute(ClipperLib::ctUnion, figures, rule, rule);
  return figures;
}

std::vector<CurveTracer::Corner> CurveTracer::CornersOf(const ClipperLib::Path& polygon) const {
  std::vector<Corner> corners;
  for (const ClipperLib::IntPoint point : polygon) {
    // Compares points only, so the range holds the marks of every curve at this point. It is empty
    // at most crossings.
    const auto [first, last] =
        std::equal_range(m_marks.begin(), m_marks.end(), Mark{point},
                         [](const Mark& a, const Mark& b) { return IsBefore(a.point, b.point); });
    const double scale = m_grid.Scale();
    corners.push_back(
        {{static_cast<double>(point.X) / scale, static_cast<double>(point.Y) / scale}, {first, last}});
  }
  return corners;
}

// Marks give exact parameters, and there can be several: a curve that ends where it starts has 0
// and 1 at that point. Only without marks is the curve searched. An empty result means that it
// doesn't pass the corner.
std::vector<double> CurveTracer::ParametersAt(std::uint32_t curve, const Corner& corner) const {
  std::vector<double> parameters;
  for (const Mark& mark : corner.marks)
    if (mark.curve == curve) parameters.push_back(mark.t);
  if (!parameters.empty()) return parameters;
  if (const auto nearest = NearestParameter(m_curves[curve], corner.position, m_flatness))
    parameters.push_back(*nearest);
  return parameters;
}

bool CurveTracer::Follow(std::uint32_t curve, const Corner& from, const Corner& to, Stretch& stretch) const {
  const Box& box = m_boxes[curve];
  for (const Vector position : {from.position, to.position})
    if (position.x < box.left || position.x > box.right || position.y < box.top || position.y > box.bottom)
      return false;
  // On a loop that starts at `from`, with `to` at 0.125, beginning at 0 puts the middle at 0.0625,
  // close to the side. Beginning at 1 puts it at 0.5625, across the loop, and is refused. An end
  // below the beginning means that the curve is walked backwards.
  for (const double begin : ParametersAt(curve, from)) {
    for (const double end : ParametersAt(curve, to)) {
      if (begin == end) continue;
      const Vector middle = m_curves[curve].At((begin + end) / 2);
      if (DistanceToLine(middle, from.position, to.position) > 2 * m_flatness) continue;
      stretch.curve = curve;
      stretch.shape = m_curves[curve];
      stretch.begin = begin;
      stretch.end = end;
      return true;
    }
  }
  return false;
}

CurveTracer::Stretch CurveTracer::StretchBetween(const Corner& from, const Corner& to,
                                                 std::uint32_t preferred) const {
  // The curve of the stretch before comes first, so that where several curves coincide the outline
  // doesn't hop between them.
  Stretch stretch;
  if (preferred != kStraight && Follow(preferred, from, to, stretch)) return stretch;
  for (const Corner* corner : {&from, &to})
    for (const Mark& mark : corner->marks)
      if (mark.curve != kStraight && Follow(mark.curve, from, to, stretch)) return stretch;
  // A side that has a drawn point at either end would have found its curve among the marks there.
  // Only between two crossings can it lie inside a single chord, and then all curves have to be
  // tried.
  if (!from.marks.empty() || !to.marks.empty()) return stretch;
  for (std::uint32_t curve = 0; curve < m_curves.size(); ++curve)
    if (Follow(curve, from, to, stretch)) return stretch;
  return stretch;
}

std::vector<CurveTracer::Stretch> CurveTracer::StretchesOf(const std::vector<Corner>& corners) const {
  std::vector<Stretch> stretches;
  // The exact comparison works because both sides get the parameter from the same corner in the
  // same way. 0 to 0.25 and 0.25 to 0.5 become 0 to 0.5; a curve that turns back on itself starts
  // a new stretch.
  const auto continues = [](const Stretch& before, const Stretch& after) {
    return before.curve != kStraight && before.curve == after.curve && before.end == after.begin &&
           (before.end > before.begin) == (after.end > after.begin);
  };
  for (size_t i = 0; i < corners.size(); ++i) {
    const std::uint32_t preferred = stretches.empty() ? kStraight : stretches.back().curve;
    Stretch next = StretchBetween(corners[i], corners[(i + 1) % corners.size()], preferred);
    next.corner = i;
    if (!stretches.empty() && continues(stretches.back(), next))
      stretches.back().end = next.end;
    else
      stretches.push_back(next);
  }
  // The polygon may start in the midst of a curve.
  if (stretches.size() > 1 && continues(stretches.back(), stretches.front())) {
    stretches.front().begin = stretches.back().begin;
    stretches.front().corner = stretches.back().corner;
    stretches.pop_back();
  }
  DropThorns(stretches, corners);
  // A straight line at the end need not be drawn: closing the figure does.
  const auto straight = std::find_if(stretches.begin(), stretches.end(),
                                     [](const Stretch& stretch) { return stretch.curve == kStraight; });
  // The first line moves to the end: line, curve, curve becomes curve, curve, line. AddFigure()
  // counts on this when it leaves out the last line.
  if (straight != stretches.end()) std::rotate(stretches.begin(), straight + 1, stretches.end());
  return stretches;
}

double CurveTracer::LengthOf(const Stretch& stretch, Vector to, const std::vector<Corner>& corners) const {
  if (stretch.curve == kStraight) return Length(to - corners[stretch.corner].position);
  // The length of the control polygon, which is never less than that of the curve, so a curve
  // isn't taken for shorter than it is.
  const Bezier part = stretch.shape.Part(stretch.begin, stretch.end);
  return Length(part.control1 - part.from) + Length(part.control2 - part.control1) +
         Length(part.to - part.control2);
}

Vector CurveTracer::WayOf(const Stretch& stretch, Vector to, const std::vector<Corner>& corners,
                          bool atEnd) const {
  if (stretch.curve == kStraight) return to - corners[stretch.corner].position;
  // The slope follows rising parameters, so it is turned round for a stretch that is walked
  // backwards.
  const Vector slope = stretch.shape.Slope(atEnd ? stretch.end : stretch.begin);
  return stretch.end > stretch.begin ? slope : slope * -1;
}

// Where outlines meet at a narrow angle or nearly coincide, the polygons leave pieces that nobody can see but
// for the spikes at their corners. They go where the stretch before them or the one behind can run on in
// their place without turning. Outlines that consist of short pieces stay.
void CurveTracer::DropThorns(std::vector<Stretch>& stretches, const std::vector<Corner>& corners) const {
  const size_t count = stretches.size();
  const auto at = [&](size_t i) -> Stretch& { return stretches[i % count]; };
  const auto startOf = [&](size_t i) { return corners[at(i).corner].position; };
  std::vector<bool> isLong(count);
  for (size_t i = 0; i < count; ++i)
    isLong[i] = LengthOf(at(i), startOf(i + 1), corners) > kThorn * m_flatness;
  // Two long stretches are needed, one before a thorn and one behind it. The search for the next
  // long one below also relies on there being one.
  if (std::ranges::count(isLong, true) < 2) return;
  // Starting at a long stretch keeps a run of short ones from being split where the list wraps
  // round.
  const auto first = static_cast<size_t>(std::ranges::find(isLong, true) - isLong.begin());
  std::vector<Stretch> kept;
  for (size_t i = first; i < first + count;) {
    kept.push_back(at(i++));
    size_t next = i;
    while (!isLong[next % count]) ++next;
    // `next - i` is the number of short stretches in between; only one or two are considered for
    // dropping.
    if (next == i || next - i > 2) continue;
    const Vector from = startOf(i), to = startOf(next);
    // Whether the stretch would leave its way for more than anybody sees, in width or in area.
    const auto strays = [&](const Stretch& stretch, Vector end, bool atEnd) {
      const Vector way = WayOf(stretch, end, corners, atEnd);
      // How far `to` lies from the straight continuation through `from`. At a flatness of 0.03, up
      // to 0.005 always passes, and a stretch of length 2 may be off by 0.12, since 0.12 * 2 = 8 *
      // 0.03. A direction without length gives NaN and counts as straying.
      const double aside = std::abs(Cross(to - from, way)) / Length(way);
      return !(aside <= m_flatness / 6 || aside * LengthOf(stretch, end, corners) <= 8 * m_flatness);
    };
    // Either the stretch before runs on to where the next long one starts, or that one takes over
    // the corner where the short ones began. After a full round the next long one is already in
    // `kept`, at its front, and has to be changed there.
    if (!strays(kept.back(), from, true)) {
      i = next;
    } else if (!strays(at(next), startOf(next + 1), false)) {
      (next == first + count ? kept.front() : at(next)).corner = at(i).corner;
      i = next;
    }
  }
  stretches = std::move(kept);
}

void CurveTracer::JoinStretches(std::vector<Stretch>& stretches, const std::vector<Corner>& corners) const {
  const size_t count = stretches.size();
  for (size_t i = 0; i < count; ++i) {
    Stretch& stretch = stretches[i];
    // All starts and lines are set before the second loop, whose first step already needs the
    // shape of the last stretch.
    stretch.start = corners[stretch.corner].position;
    if (stretch.curve == kStraight)
      stretch.shape = StraightLine(stretch.start, corners[stretches[(i + 1) % count].corner].position);
  }
  const auto isEnd = [](double t) { return t == 0 || t == 1; };
  // A line may be prolonged to the crossing, but a curve has nothing to offer beyond its ends.
  const auto isOn = [](const Stretch& stretch, double t) {
    return stretch.curve == kStraight || (t > -1e-6 && t < 1 + 1e-6);
  };
  for (size_t i = 0; i < count; ++i) {
    Stretch &before = stretches[(i + count - 1) % count], &after = stretches[i];
    // Where both neighbours end at a drawn point there is no crossing to look for. Other corners
    // are only as exact as the flattened sides that met there.
    const bool isNode = !corners[after.corner].marks.empty() && isEnd(before.end) && isEnd(after.begin);
    if (isNode || before.curve == after.curve) continue;
    // Copies, so that a failed search leaves both stretches as they were, meeting at the grid
    // corner.
    double end = before.end, begin = after.begin;
    if (!FindCrossing(before.shape, end, after.shape, begin) || !isOn(before, end) || !isOn(after, begin))
      continue;
    const Vector crossing = after.shape.At(begin);
    // A crossing farther off, 0.3 at a flatness of 0.03, belongs to another place on the curves.
    if (!(Length(crossing - after.start) <= 10 * m_flatness)) continue;
    after.start = crossing;
    before.end = end;
    after.begin = begin;
  }
}

Bezier CurveTracer::PartOf(const Stretch& stretch, Vector to) const {
  if (stretch.curve == kStraight) return StraightLine(stretch.start, to);
  // The ends are then overwritten with the shared starts, so that neighbouring parts meet exactly
  // even where no crossing was found.
  Bezier part = stretch.shape.Part(stretch.begin, stretch.end);
  part.from = stretch.start;
  part.to = to;
  return part;
}

void CurveTracer::AddFigure(const std::vector<Stretch>& stretches, VectorPath& path) const {
  VectorPath figure;
  // Together these give the mean width. A sliver 10 long and 0.005 wide has a length of about 20
  // and an area of 0.05; at a flatness of 0.03 the limit is 20 * 0.03 / 8 = 0.075, so it is left
  // out.
  double length = 0, area = 0;
  for (size_t i = 0; i < stretches.size(); ++i) {
    const bool isLast = i + 1 == stretches.size();
    // Each part ends where the next one starts, and the last at the start of the first, which
    // closes the figure without a gap.
    const Bezier part = PartOf(stretches[i], stretches[isLast ? 0 : i + 1].start);
    length += Length(part.to - part.from);
    area += part.AreaFrom(stretches[0].start);
    const std::array points{ToPoint(part.from), ToPoint(part.control1), ToPoint(part.control2),
                            ToPoint(part.to)};
    if (stretches[i].curve != kStraight)
      figure.AddBeziers(points);
    else if (!isLast)
      figure.AddLine(points.front(), points.back());
    else
      figure.AddLines({&points.front(), 1});
  }
  figure.CloseFigure();
  // Curves that nearly coincide leave slivers between them.
  if (std::abs(area) > length * m_flatness / 8) path.Append(figure);
}

VectorPath CurveTracer::Trace(const ClipperLib::Paths& polygons) {
  // Point first, for the search in CornersOf(); within a point, StretchBetween() then tries curves
  // in the order they were added.
  std::sort(m_marks.begin(), m_marks.end(), [](const Mark& a, const Mark& b) {
    return std::tie(a.point.X, a.point.Y, a.curve) < std::tie(b.point.X, b.point.Y, b.curve);
  });
  VectorPath path;
  for (const ClipperLib::Path& polygon : polygons) {
    const std::vector<Corner> corners = CornersOf(polygon);
    std::vector<Stretch> stretches = StretchesOf(corners);
    JoinStretches(stretches, corners);
    AddFigure(stretches, path);
  }
  return path;
}
