/*
 * Draws the outlines of twenty radial shapes and lists them in a table. Each outline function
 * receives a Star, already worked out from the shape and its box, and appends figures to a path;
 * AddStar turns such a function into the form that a row needs. The two adjust values reach the
 * code as p1 and p2, and their meaning changes from row to row, so a function and the names and
 * limits in its row must be changed together. Some outlines space their rays by turn and start at
 * the top, others use the raw step and start at the right.
 */
#include <array>
#include <cmath>
#include <numbers>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/galleries/StarRows.h"

namespace {

// A spline whose radius and angle run evenly from one end to the other.
std::vector<PointF> Arm(const Star& star, float fromShare, float toShare, float fromAngle, float toAngle) {
  // Twenty pieces need 21 points, because both ends are included. From share 1 to 0.4, the point
  // at k = 10 lies at 0.7 and halfway through the angle. Either range may run downwards.
  constexpr int kPieces = 20;
  std::vector<PointF> points;
  for (int k = 0; k <= kPieces; ++k) {
    const float f = static_cast<float>(k) / kPieces;
    points.push_back(star.At(fromShare + (toShare - fromShare) * f, fromAngle + (toAngle - fromAngle) * f));
  }
  return points;
}

// Tips lie on the full radius and notches at p2, half a turn further on. With 8 points the turn is
// 45, so the first tip is at -90 degrees and the first notch at -67.5.
void AddRegular(VectorPath& path, const Star& star) { star.AddPoints(path, 1, star.p2); }

void AddKites(VectorPath& path, const Star& star, bool withSpokes) {
  for (int i = 0; i < star.count; ++i) {
    // The side corners open by a share of the step that grows with p1: at p1 = 0.5 and a step of
    // 45 they stand 11.25 degrees off the axis. Angles start at 0, so the first kite points right,
    // not up.
    const float angle = i * star.step, half = star.p1 * star.step / 2;
    // The order is inner corner, one side, tip, other side. If p1 is below p2, as in the compass
    // defaults, the sides lie nearer the centre than the inner corner and the kite becomes an
    // arrowhead.
    path.AddPolygon(std::array{star.At(star.p2, angle), star.At(star.p1, angle - half), star.At(1, angle),
                               star.At(star.p1, angle + half)});
    if (!withSpokes) continue;
    // A figure of its own keeps the spoke from being joined to the kite before it.
    path.StartFigure();
    path.AddLine(star.At(star.p2, angle), star.centre);
  }
}

void AddCompass(VectorPath& path, const Star& star) { AddKites(path, star, true); }

void AddSun(VectorPath& path, const Star& star) {
  AddKites(path, star, false);
  // The disc has the radius of the kites' inner corners, so each ray touches it with one corner at
  // whatever size is chosen.
  star.AddCircle(path, star.p2);
}

// Rays of dots that shrink outwards and end at the frame. Stars of older documents, without a first adjust
// value, start with a dot of 10 page units in radius whatever the box.
void AddDots(VectorPath& path, const Star& star) {
  // The limit matters for the fixed first dot of 10: its steps add up to less than 80 units, so on
  // a longer ray the distance would never reach the frame.
  constexpr int kMostDots = 21;
  constexpr float kFirstDot = 0.16f;  // of the ray
  if (star.p2 >= 1) return;
  for (int i = 0; i < star.count; ++i) {
    // With radius 100 and p2 = 0.4 the ray runs from 40 to 100 and the first dot has a radius of
    // 0.16 * 60 = 9.6.
    float distance = star.p2 * star.radius, dot = star.p1 == 0 ? 10 : kFirstDot * (star.radius - distance);
    for (int k = 0; k < kMostDots && distance < star.radius; ++k) {
      const PointF at = Polar(star.centre, distance, i * star.step);
      path.AddEllipse({at.x - dot, at.y - dot, 2 * dot, 2 * dot});
      // The dot shrinks before the distance grows, so the gap between centres is the new dot's
      // diameter. Starting from 9.6 at 40, the next dot is 7.68 at 55.36. The seventh lies at
      // about 96.7 and the eighth would pass 100, which ends the ray.
      dot *= 0.8f;
      distance += 2 * dot;
    }
  }
}

// Each point is two triangles that meet on its axis.
void AddFaceted(VectorPath& path, const Star& star) {
  path.StartFigure();
  for (int i = 0; i < star.count; ++i) {
    const PointF tip = star.At(1, star.Top(i));
    // Both triangles start and end at the centre, so the next point carries on without a stray
    // line. The axis is drawn twice, once in each triangle, and both run the same way round.
    path.AddLines(std::array{star.centre, star.At(star.p2, star.Top(i) - star.turn / 2), tip, star.centre,
                             tip, star.At(star.p2, star.Top(i) + star.turn / 2), star.centre});
  }
  path.CloseFigure();
}

void AddCurved(VectorPath& path, const Star& star) {
  path.StartFigure();
  for (int i = 0; i < star.count; ++i) {
    const float angle = i * star.step;
    const PointF tip = star.At(1, angle);
    // Passing the tip twice keeps the spline from rounding it off. Each curve ends half a step
    // past its tip, which is where the next one begins, so the whole star is one closed outline.
    path.AddCurve(std::array{star.At(star.p2, angle - star.step / 2), star.At(0.75f, angle - star.step / 4),
                             tip, tip, star.At(0.75f, angle + star.step / 4),
                             star.At(star.p2, angle + star.step / 2)});
  }
  path.CloseFigure();
}

// Its points reach the box's edge from a centre that both adjust values move.
void AddBurst(VectorPath& path, const Star& star) {
  // A value of 1 means the middle of the box: p2 moves the centre across and p1 moves it down. At
  // 0.74 in a box 200 wide, the centre lies 74 from the left.
  const PointF from{star.box.x + star.box.width * star.p2 / 2, star.box.y + star.box.height * star.p1 / 2};
  // Longer than the box's diagonal, which is at most about 1.42 times the longer side, so a ray
  // from inside the box passes its edge.
  const float far = 1.5f * std::max(star.box.width, star.box.height);
  // Within clamps x and y separately, so a far point may land in a corner off the ray. Only its
  // distance is kept here; tip goes that far along the true angle and clamps once more. In a 200
  // by 100 box with the centre in the middle, a ray at 45 degrees has a reach of about 111.8 and
  // its tip lands near (179, 100).
  const auto reach = [&](int i) { return Distance(from, Within(star.box, Polar(from, far, star.Top(i)))); };
  const auto tip = [&](int i) { return Within(star.box, Polar(from, reach(i), star.Top(i))); };
  // Where it stands in a long box, which is beside the angle that it would have in a square one.
  const auto angle = [&](int i) {
    const PointF way = tip(i) - from;
    const float seen = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    // atan2 answers between -180 and 180, while Top runs on to 270. Adding only the remainder
    // keeps the result within half a circle of Top(i): a tip seen at -135 for a Top of 225 stays
    // 225. Otherwise the interpolation between neighbours could go the long way round.
    return star.Top(i) + std::remainder(seen - star.Top(i), 360.f);
  };
  std::vector<PointF> points;
  // In the last pass i + 1 equals count, which is the first tip again, one full circle on. The
  // notch between the last and first points therefore needs no special case.
  for (int i = 0; i < star.count; ++i) {
    points.push_back(tip(i));
    // Well between both points and nearer than either, so that each ray has a body.
    const auto [first, last] =
        std::minmax({std::lerp(angle(i), angle(i + 1), 0.25f), std::lerp(angle(i), angle(i + 1), 0.75f)});
    const float nearest = std::min(Distance(from, tip(i)), Distance(from, tip(i + 1)));
    // The notch prefers the middle angle between two rays but is held to the middle half of the
    // angles at which their tips are really seen. minmax has put the bounds in order, as clamp
    // requires. Its distance takes the smaller limit, so a tip close to the centre still stands
    // out beyond the notch.
    points.push_back(Polar(from, std::min(0.2f * reach(i), 0.4f * nearest),
                           std::clamp(star.Top(i) + star.turn / 2, first, last)));
  }
  path.AddPolygon(points);
}

void AddShortRays(VectorPath& path, const Star& star) {
  std::vector<PointF> points;
  for (int i = 0; i < star.count; ++i) {
    // One turn holds a long ray, a dip, a short ray and another dip. At p2 = 0.5 the dips lie at
    // 0.25 and the short ray at 0.6. At the row's upper limit of 0.8 the short ray reaches 0.96,
    // still inside the long ones.
    const float angle = star.Top(i), quarter = star.turn / 4, dip = star.p2 * star.p2;
    points.insert(points.end(),
                  {star.At(1, angle), star.At(dip, angle + quarter),
                   star.At(1.2f * star.p2, angle + 2 * quarter), star.At(dip, angle + 3 * quarter)});
  }
  path.AddPolygon(points);
}

void AddHollow(VectorPath& path, const Star& star) {
  AddRegular(path, star);
  // The circle is a share of the inner radius, not of the full one: 0.6 of 0.5 gives 0.3. It
  // therefore shrinks along with the notches.
  star.AddCircle(path, star.p1 * star.p2);
}

void AddDouble(VectorPath& path, const Star& star) {
  AddRegular(path, star);
  // Scaling both radii by p1 gives a smaller star of the same proportions: 0.8 and 0.6 make its
  // tips 0.8 and its notches 0.48.
  star.AddPoints(path, star.p1, star.p1 * star.p2);
}

void AddSpiralArms(VectorPath& path, const Star& star) {
  for (int i = 0; i < star.count; ++i) {
    path.StartFigure();
    // A twist of 1 is two full circles, so the default of 0.3 winds each arm through 216 degrees
    // on its way in. The arms stay open curves.
    path.AddCurve(Arm(star, 1, star.p1, star.Top(i), star.Top(i) + 720 * star.p2));
  }
}

void AddPetals(VectorPath& path, const Star& star) {
  for (int i = 0; i < star.count; ++i) {
    // The half width is an angle: 1.2 * 0.45 * 45 = 24.3 degrees. That is more than half a turn of
    // 45, so neighbouring petals overlap at the default width.
    const float angle = i * star.turn, wide = 1.2f * star.p1 * star.turn;
    const PointF tip = star.At(1, angle);
    path.AddClosedCurve(std::array{star.centre, star.At(0.3f * star.p2, angle - 5),
                                   star.At(star.p2, angle - wide), star.At(0.85f, angle - 5), tip, tip,
                                   star.At(0.85f, angle + 5), star.At(star.p2, angle + wide),
                                   star.At(0.3f * star.p2, angle + 5)});
  }
}

void AddRatchet(VectorPath& path, const Star& star) {
  std::vector<PointF> points;
  for (int i = 0; i < star.count; ++i) {
    // The minus sign runs the teeth the other way round. Outer and inner corner share an angle,
    // which gives a straight radial edge; the slope then leads from the inner corner to the next
    // outer one.
    points.push_back(star.At(1, -i * star.turn - 90));
    points.push_back(star.At(star.p2, -i * star.turn - 90));
  }
  path.AddPolygon(points);
  star.AddCircle(path, star.p1 * star.p2);
}

void AddCurvedRays(VectorPath& path, const Star& star) {
  for (int i = 0; i < star.count; ++i) {
    const float angle = star.Top(i);
    const PointF tip = star.At(1, angle), foot = star.At(star.p2, angle);
    path.StartFigure();
    // Both curves join the same tip and foot and bend to opposite sides. The control points use
    // fixed angles of 3 and 6 degrees, so a ray's width doesn't depend on the number of rays.
    path.AddBezier(tip, star.At(star.p2, angle + 3), star.At(star.p2, angle + 6), foot);
    path.AddBezier(tip, star.At(star.p2, angle - 3), star.At(star.p2, angle - 6), foot);
  }
  star.AddCircle(path, star.p1 * star.p2);
}

void AddVortex(VectorPath& path, const Star& star) {
  const float bend = 360 * star.p2;
  path.StartFigure();
  for (int i = 0; i < star.count; ++i) {
    // The way in turns by the bend plus one step, and the way out turns back by the bend alone, so
    // the pair ends one step further. With p2 = 0.2 and a step of 45 it goes from -90 to 27, then
    // back to -45, where the next pair starts.
    const float angle = star.Top(i), inner = angle + bend + star.step;
    path.AddCurve(Arm(star, 1, star.p1, angle, inner));
    path.AddCurve(Arm(star, star.p1, 1, inner, inner - bend));
  }
  path.CloseFigure();
}

void AddPropeller(VectorPath& path, const Star& star) {
  for (int i = 0; i < star.count; ++i) {
    const float angle = i * star.turn, wide = 1.2f * star.p1 * star.turn;
    // The tip is passed only once here, so the closed spline rounds it, unlike that of the petals.
    path.AddClosedCurve(std::array{star.centre, star.At(star.p2, angle - wide), star.At(1, angle),
                                   star.At(star.p2, angle + wide)});
  }
}

// Half of each ray is a hole.
void AddShadedCompass(VectorPath& path, const Star& star) {
  const float quarter = star.turn / 4, dip = star.p1 * star.p2;
  std::vector<PointF> points;
  for (int i = 0; i < star.count; ++i) {
    const float angle = star.Top(i);
    // Long rays alternate with short ones of length p2, and the dips are a share of the short
    // rays: 0.55 * 0.8 = 0.44.
    points.insert(points.end(), {star.At(1, angle), star.At(dip, angle + quarter),
                                 star.At(star.p2, angle + 2 * quarter), star.At(dip, angle + 3 * quarter)});
  }
  path.AddPolygon(points);
  for (int i = 0; i < star.count; ++i) {
    const float angle = star.Top(i);
    // Both outer corners are scaled by 0.8, so the triangle's outer edge runs parallel to the
    // outline and leaves a rim. The long ray loses the half after its axis and the short ray
    // likewise.
    path.AddPolygon(std::array{star.centre, star.At(0.8f, angle), star.At(0.8f * dip, angle + quarter)});
    path.AddPolygon(std::array{star.centre, star.At(0.8f * star.p2, angle + 2 * quarter),
                               star.At(0.8f * dip, angle + 3 * quarter)});
  }
}

void AddPinwheel(VectorPath& path, const Star& star) {
  // Each stroke starts at least half a turn behind its tip and at most a whole turn. With p1 = 0.4
  // and a turn of 45 that is 31.5 degrees.
  for (int i = 0; i < star.count; ++i)
    AddStroke(path, star.At(star.p2, star.Top(i) - (star.p1 + 1) * star.turn / 2), star.At(1, star.Top(i)));
}

void AddGear(VectorPath& path, const Star& star) {
  const float half = static_cast<float>(Truncate(star.step) / 2);
  const auto circle = [&](float share) {
    const float r = share * star.radius;
    return RectF{star.centre.x - r, star.centre.y - r, 2 * r, 2 * r};
  };
  path.StartFigure();
  // A tooth and its gap take two steps, hence the stride of 2. With a step of 30 the low arc
  // covers 0 to 17 degrees, the high arc 31 to 46, and the next low arc starts at 60, so both
  // flanks span 14 degrees.
  for (int i = 0; i < star.count; i += 2) {
    path.AddArc(circle(star.p2), i * star.step, half + 2);
    path.AddArc(circle(1), (i + 1) * star.step + 1, half);
  }
  path.CloseFigure();
  star.AddCircle(path, star.p1 * star.p2);
}

void AddCurvedGear(VectorPath& path, const Star& star) {
  path.StartFigure();
  for (int i = 0; i < star.count; ++i) {
    const float angle = star.Top(i), turn = star.turn;
    // The first spline climbs to the tooth and the second descends, leaving a flat top between
    // them from -0.1 to 0.15 of a turn. The teeth end at 0.85 of the radius. The row caps the
    // inner radius at 0.65, the fixed height of the middle points, so the flanks don't dip.
    path.AddCurve(std::array{star.At(star.p2, angle - turn / 2), star.At(0.65f, angle - turn / 4),
                             star.At(0.85f, angle - turn / 10)});
    path.AddCurve(std::array{star.At(0.85f, angle + 0.15f * turn), star.At(0.65f, angle + turn / 4),
                             star.At(star.p2, angle + turn / 2)});
  }
  path.CloseFigure();
  star.AddCircle(path, star.p1 * star.p2);
}

// --- The faceted star has colours of its own ---

// The left or right halves of its points.
void AddStarFacets(VectorPath& path, const CDrawObject& shape, const RectF& box, bool right) {
  // The same Star values as in AddFaceted, so the coloured halves cover the same triangles as the
  // outline.
  const Star star(shape, box);
  for (int i = 0; i < star.count; ++i)
    path.AddPolygon(std::array{star.centre, star.At(1, star.Top(i)),
                               star.At(star.p2, star.Top(i) + (right ? star.turn : -star.turn) / 2)});
}

// Each point has a lit and a shaded half.
std::vector<ShapePiece> Facets(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  // The order ties colour to side: the first piece takes the half before each axis in the shape's
  // own fill, the second the half after it, lighter. Both start with empty paths that are filled
  // below.
  std::vector<ShapePiece> pieces{FillPiece({}, fill.Own()), FillPiece({}, fill.Lighter(30))};
  AddStarFacets(pieces[0].path, shape, box, false);
  AddStarFacets(pieces[1].path, shape, box, true);
  return pieces;
}

// Where the facets meet, their lines would stick out of one another; the points stay sharp.
std::vector<ShapePiece> SharpRim(const CDrawObject& shape, const RectF& box, const FillShades&) {
  const Star star(shape, box);
  std::vector<PointF> corners;
  for (int i = 0; i < star.count; ++i) {
    // Tips and notches only, without the centre, so none of the inner lines is part of this rim.
    corners.push_back(star.At(1, star.Top(i)));
    corners.push_back(star.At(star.p2, star.Top(i) + star.turn / 2));
  }
  VectorPath rim;
  rim.AddPolygon(corners);
  return {{std::move(rim), {}, shape.OutlinePen()}};
}

// Shared by the spiral arms, the petals, the pinwheel and the plain gear.
constexpr ShapePaint kThin{.isHitInBox = true};

// A bare number is a default without a name or limits. The dotted star's first value is 1 because
// 0 would switch AddDots to its fixed dot size. A step of 45 gives 8 rays, 72 gives 5 and 90 gives
// 4.
constexpr std::array<ShapeRow, 20> kRows{{
    StarRow(1, "Star", AddStar<AddRegular>, {0, {"Inner radius", 0.65f, 0.05f, 0.95f}}, 45),
    StarRow(2, "Compass rose", AddStar<AddCompass>,
            {{"Waist", 0.5f, 0.1f, 0.9f}, {"Inner radius", 0.6f, 0, 0.9f}}, 45),
    StarRow(3, "Sun", AddStar<AddSun>, {{"Ray width", 0.6f, 0.2f, 1}, {"Disc", 0.5f, 0.1f, 0.9f}}, 45),
    StarRow(4, "Star, dotted", AddStar<AddDots>, {1, {"Inner radius", 0.4f, 0, 0.9f}}, 45),
    StarRow(5, "Star, faceted", AddStar<AddFaceted>, {0.45f, {"Inner radius", 0.4f, 0.1f, 0.9f}}, 72,
            {.onlyPieces = true, .piecesAbove = Facets, .pens = Edges, .detailBelow = SharpRim}),
    StarRow(6, "Star, curved", AddStar<AddCurved>, {0, {"Inner radius", 0.8f, 0.1f, 1}}, 45),
    StarRow(7, "Star, burst", AddStar<AddBurst>,
            {{"Center, down", 0.74f, 0.2f, 1.8f}, {"Center, across", 0.74f, 0.2f, 1.8f}, 45, 45}, 45),
    StarRow(8, "Star, short rays", AddStar<AddShortRays>, {0, {"Inner radius", 0.5f, 0.1f, 0.8f}}, 45),
    StarRow(9, "Star, hollow", AddStar<AddHollow>,
            {{"Hole", 0.6f, 0, 0.95f}, {"Inner radius", 0.5f, 0.05f, 0.95f}}, 45),
    StarRow(10, "Star, double", AddStar<AddDouble>,
            {{"Inner star", 0.8f, 0.1f, 0.95f}, {"Inner radius", 0.6f, 0.05f, 0.95f}}, 45),
    StarRow(11, "Star, spiral arms", AddStar<AddSpiralArms>,
            {{"Inner radius", 0.3f, 0, 0.9f}, {"Twist", 0.3f, 0, 1}}, 45, kThin),
    StarRow(12, "Star, petals", AddStar<AddPetals>,
            {{"Petal width", 0.45f, 0.1f, 1}, {"Widest place", 0.45f, 0.1f, 0.8f}}, 45, kThin),
    StarRow(13, "Star, ratchet", AddStar<AddRatchet>,
            {{"Hole", 0.5f, 0, 0.95f}, {"Inner radius", 0.8f, 0.2f, 0.95f}}, 45),
    StarRow(14, "Star, curved rays", AddStar<AddCurvedRays>,
            {{"Disc", 0.9f, 0, 1}, {"Inner radius", 0.6f, 0.1f, 0.9f}, 0, 15}, 45),
    StarRow(15, "Star, vortex", AddStar<AddVortex>,
            {{"Inner radius", 0.4f, 0.05f, 0.95f}, {"Twist", 0.2f, 0, 1}}, 45),
    StarRow(16, "Star, propeller", AddStar<AddPropeller>,
            {{"Blade width", 0.3f, 0.1f, 1}, {"Widest place", 0.9f, 0.2f, 1}}, 45),
    StarRow(17, "Star, compass", AddStar<AddShadedCompass>,
            {{"Dip", 0.55f, 0.1f, 0.9f}, {"Short rays", 0.8f, 0.2f, 1}}, 90),
    StarRow(18, "Star, pinwheel", AddStar<AddPinwheel>,
            {{"Slant", 0.4f, 0, 1}, {"Inner radius", 0.6f, 0, 0.9f}}, 45, kThin),
    StarRow(19, "Gear", AddStar<AddGear>,
            {{"Hole", 0.8f, 0, 0.95f}, {"Inner radius", 0.8f, 0.5f, 0.95f}, 0, 10}, 45, kThin),
    StarRow(20, "Gear, curved", AddStar<AddCurvedGear>,
            {{"Hole", 0.4f, 0, 0.95f}, {"Inner radius", 0.6f, 0.2f, 0.65f}}, 45),
}};

}  // namespace

// The table has static storage, so callers may keep the span.
std::span<const ShapeRow> Stars() { return kRows; }
