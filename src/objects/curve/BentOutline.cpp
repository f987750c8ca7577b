/*
 * Carries brush figures onto a spine and sorts out which way figures run. BendFigure flattens a
 * figure, walks along its edges in short steps and places each step with PlaceOn. LinesBetween
 * adds lines where the spine turns, and TurnCorner adds the points of a corner that a step would
 * skip. SignedArea and WithHolesReversed give figures the directions that the winding rule needs.
 */
#include "objects/curve/BentOutline.h"

namespace {

// A place of the outline on the line, and which way its right lies there.
struct Placed {
  PointF at;
  PointF across;
  // How far along the line, and how far to the right of it.
  PointF place;
};

Placed PlaceOn(const Spine& spine, PointF place) {
  const SpinePoint point = PlaceAt(spine, place.x);
  return {point.at + Aside(point, place.y), point.across, place};
}

float TurnBetween(const Placed& from, const Placed& to) {
  // The distance between the two directions. If these have length 1, a right angle gives about
  // 1.41, and small turns give nearly their angle in radians.
  return std::hypot(to.across.x - from.across.x, to.across.y - from.across.y);
}

// How many lines follow the bend between two places without a corner that shows.
int LinesBetween(const Placed& from, const Placed& to) {
  constexpr float kSmooth = 0.06f;
  constexpr int kMost = 50;
  // A right angle, at 1.41 / 0.06, gets 24 lines. At least one is needed, or a straight stretch
  // would add no point.
  return std::clamp(Truncate(std::ceil(TurnBetween(from, to) / kSmooth)), 1, kMost);
}

// At a corner of the line many places lie on one point. The outline goes round it through all of them.
void TurnCorner(const Spine& spine, const Placed& from, const Placed& to, std::vector<PointF>& bent) {
  constexpr float kCorner = 0.2f;
  if (TurnBetween(from, to) < kCorner) return;
  const auto [start, end] = std::minmax(from.place.x, to.place.x);
  std::vector<PointF> turn;
  // The binary search relies on a spine that is sorted by length.
  for (auto place = std::ranges::lower_bound(spine, start, {}, &SpinePoint::length);
       place != spine.end() && place->length <= end; ++place) {
    // A corner shows as neighbouring points with the same length but their own directions. Other
    // points in between are left to the steps.
    const bool isCorner = (place != spine.begin() && std::prev(place)->length == place->length) ||
                          (std::next(place) != spine.end() && std::next(place)->length == place->length);
    // Where both places have the same length there is nothing to share out, and the division would
    // be by 0.
    const float share = end > start ? (place->length - from.place.x) / (to.place.x - from.place.x) : 0;
    if (isCorner) turn.push_back(place->at + Aside(*place, std::lerp(from.place.y, to.place.y, share)));
  }
  // The spine was read forwards, but one side of a closed brush runs back along the line, and
  // there the points are needed in that order.
  if (to.place.x < from.place.x) std::ranges::reverse(turn);
  bent.insert(bent.end(), turn.begin(), turn.end());
}

// Of what runs to and fro thousands of times, as only damaged brushes do, nobody sees every bend.
float StepFor(size_t points, const std::function<float(size_t)>& wayFrom) {
  constexpr float kFinest = 1.5f, kMostSteps = 100'000;
  float way = 0;
  for (size_t i = 0; i + 1 < points; ++i) way += wayFrom(i);
  // Steps are 1.5 long until the way exceeds 150,000; a way of 300,000 gets steps of 3, which
  // keeps their number bounded.
  return std::max(kFinest, way / kMostSteps);
}

}  // namespace

VectorPath BendFigure(const PathFigure& figure, const OutlineBend& bend) {
  constexpr float kFlatness = 0.02f;
  // The scale is divided out again for each place, so it must not be 0.
  const PointF scale{std::max(bend.scale.x, 1e-3f), std::max(bend.scale.y, 1e-3f)};
  VectorPath lines(figure);
  // Enlarged before it is flattened, so that the flatness holds for the size on the page and not
  // for that of the outline.
  lines.Transform(QTransform::fromScale(scale.x, scale.y));
  lines.Flatten(kFlatness);
  std::vector<PointF> points = lines.Points(), bent;
  if (points.empty()) return {};
  // Makes the closing edge bend like the others.
  if (figure.isClosed) points.push_back(points.front());
  const auto placed = [&](PointF at) {
    return PlaceOn(bend.spine, bend.place({at.x / scale.x, at.y / scale.y}));
  };
  const auto wayFrom = [&](size_t i) {
    const PointF distance = points[i + 1] - points[i];
    // Only the way along the line counts, as an edge straight across it meets no bend.
    return std::abs(bend.isUpright ? distance.y : distance.x);
  };
  const float longestStep = StepFor(points.size(), wayFrom);
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    const int steps = std::clamp(Truncate(std::ceil(wayFrom(i) / longestStep)), 1, 2000);
    const auto at = [&](float step) {
      return placed(Between(points[i], points[i + 1], step / static_cast<float>(steps)));
    };
    Placed from = at(0);
    for (int step = 0; step < steps; ++step) {
      const auto start = static_cast<float>(step);
      const Placed to = at(start + 1);
      const int lines = LinesBetween(from, to);
      for (int line = 1; line <= lines; ++line) {
        // The last line takes the end of the step itself, so the next step goes on from exactly
        // the same place.
        const Placed next =
            line == lines ? to : at(start + static_cast<float>(line) / static_cast<float>(lines));
        // Only the start of each line is added, because its end is the start of the next. A closed
        // figure thus gets no point twice, and an open one has its last point added below.
        bent.push_back(from.at);
        TurnCorner(bend.spine, from, next, bent);
        from = next;
      }
    }
  }
  VectorPath path;
  path.SetRule(FillRule::Winding);
  if (figure.isClosed) {
    path.AddPolygon(bent);
  } else {
    bent.push_back(placed(points.back()).at);
    path.AddLines(bent);
  }
  return path;
}

// A square from (0, 0) over (1, 0) and (1, 1) to (0, 1) gives 1, and −1 the other way round.
// Curves count by their control points.
float SignedArea(const PathFigure& figure) {
  float area = 0;
  for (size_t i = 0; i < figure.points.size(); ++i) {
    const PointF a = figure.points[i], b = figure.points[(i + 1) % figure.points.size()];
    area += a.x * b.y - a.y * b.x;
  }
  return area / 2;
}

VectorPath WithHolesReversed(const VectorPath& outline) {
  std::vector<VectorPath> figures;
  for (const PathFigure& figure : outline.Figures()) figures.emplace_back(figure);
  VectorPath result;
  for (VectorPath& figure : figures) {
    const PointF start = figure.Points().front();
    // Counts the figures around the start: one makes it a hole, two an island inside a hole, which
    // is filled again.
    const auto around = std::ranges::count_if(
        figures, [&](const VectorPath& other) { return &other != &figure && other.Contains(start); });
    // Outer figures end up with a positive area and holes with a negative one; a figure that
    // already runs that way is left alone.
    if (const bool isHole = around % 2 == 1; isHole == (SignedArea(*figure.Figures().begin()) > 0))
      figure.Reverse();
    result.StartFigure();
    result.Append(figure);
  }
  return result;
}
