/*
 * Draws stars, suns, gears, snowflakes and ray patterns, picked by m_subKind. AddStarPath gathers
 * the shape's numbers into a Star and passes it to a function from kItems; the three kinds that
 * need the shape itself branch off before that. The functions place points by a share of the
 * radius and an angle in degrees, and append them to the caller's path. AddSunburstSlices and
 * AddStarFacets add one half of a pattern per call, so that a caller can keep the two halves in
 * separate paths.
 */
#include "objects/shape/outlines/StarOutlines.h"

#include <array>

namespace {

// What all radial items count from. Angles are degrees; the first point stands straight above the centre
// unless an item says otherwise.
struct Star {
  // Members are set in the order of their declaration, and turn reads count, so count has to stay
  // declared before it. A count of 0 gives a turn of 0 instead of a division by zero, and the
  // loops over count then add no points.
  Star(const CDrawObject& shape, const RectF& frame)
      : box(frame),
        centre(frame.Centre()),
        radius(HalfSmallerSide(frame)),
        p1(shape.m_adjust1),
        p2(shape.m_adjust2),
        step(static_cast<float>(shape.m_sweepAngle)),
        count(StepsAround(shape)),
        turn(count > 0 ? 360.0f / count : 0) {}

  // At a share of the full radius.
  PointF At(float share, float degrees) const { return Polar(centre, share * radius, degrees); }
  // y grows downwards, so -90 degrees is straight up. With 5 points turn is 72, and the first
  // three stand at -90, -18 and 54.
  float Top(int i) const { return i * turn - 90; }
  void AddCircle(VectorPath& path, float share) const {
    const float r = share * radius;
    path.AddEllipse({centre.x - r, centre.y - r, 2 * r, 2 * r});
  }
  // Lines to and fro between an outer and an inner radius.
  void AddPoints(VectorPath& path, float outer, float inner) const {
    // Inner corners lie half a turn step after their outer ones: with 5 points the order is -90
    // outer, -54 inner, -18 outer and so on.
    std::vector<PointF> points;
    for (int i = 0; i < count; ++i) {
      points.push_back(At(outer, Top(i)));
      points.push_back(At(inner, Top(i) + turn / 2));
    }
    path.AddPolygon(points);
  }

  RectF box;
  PointF centre;
  float radius;
  float p1;
  float p2;
  // The shape's own angle, as opposed to turn, which is the full circle divided by count. Items
  // that advance by step close evenly only if count steps of it make 360.
  float step;
  int count;
  float turn;
};

PointF Within(const RectF& box, PointF p) {
  // Each axis is limited by itself, so a point beyond a corner lands on the corner, not where its
  // ray leaves the box. std::clamp requires that the box has no negative width or height.
  return {std::clamp(p.x, box.x, box.Right()), std::clamp(p.y, box.y, box.Bottom())};
}

// A spline whose radius and angle run evenly from one end to the other.
std::vector<PointF> Arm(const Star& star, float fromShare, float toShare, float fromAngle, float toAngle) {
  constexpr int kPieces = 20;
  std::vector<PointF> points;
  // Both ends are included, so there are 21 points and the next arm can start exactly where this
  // one stops.
  for (int k = 0; k <= kPieces; ++k) {
    const float f = static_cast<float>(k) / kPieces;
    points.push_back(star.At(fromShare + (toShare - fromShare) * f, fromAngle + (toAngle - fromAngle) * f));
  }
  return points;
}

void AddRegular(VectorPath& path, const Star& star) { star.AddPoints(path, 1, star.p2); }

void AddKites(VectorPath& path, const Star& star, bool withSpokes) {
  for (int i = 0; i < star.count; ++i) {
    // These rays count from 0 degrees, to the right, not from the top. p1 sets both how far out a
    // kite is widest and how wide it is there: with a step of 45 and p1 = 0.5, the side corners
    // are at half the radius, 11.25 degrees off the axis.
    const float angle = i * star.step, half = star.p1 * star.step / 2;
    path.AddPolygon(std::array{star.At(star.p2, angle), star.At(star.p1, angle - half), star.At(1, angle),
                               star.At(star.p1, angle + half)});
    if (!withSpokes) continue;
    // The spoke gets a figure of its own so that it is not joined to the kite's outline.
    path.StartFigure();
    path.AddLine(star.At(star.p2, angle), star.centre);
  }
}

void AddCompass(VectorPath& path, const Star& star) { AddKites(path, star, true); }

void AddSun(VectorPath& path, const Star& star) {
  AddKites(path, star, false);
  star.AddCircle(path, star.p2);
}

// Rays of dots that shrink outwards. The first is 10 page units in radius whatever the box.
void AddDots(VectorPath& path, const Star& star) {
  constexpr int kMostDots = 21;
  // The first dot would already be on or beyond the edge.
  if (star.p2 >= 1) return;
  for (int i = 0; i < star.count; ++i) {
    float dot = 10, distance = star.p2 * star.radius;
    for (int k = 0; k < kMostDots && distance < star.radius; ++k) {
      const PointF at = Polar(star.centre, distance, i * star.step);
      path.AddEllipse({at.x - dot, at.y - dot, 2 * dot, 2 * dot});
      // The dot shrinks first, so the step outwards is twice the new radius: 16, then 12.8, then
      // 10.24. All steps together stay below 80 units, so on a large shape the distance may not
      // reach the radius, and kMostDots ends the ray instead.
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
    // Every point starts and ends at the centre, so all of them can follow one another in a single
    // figure without stray joining lines.
    path.AddLines(std::array{star.centre, star.At(star.p2, star.Top(i) - star.turn / 2), tip, star.centre,
                             tip, star.At(star.p2, star.Top(i) + star.turn / 2), star.centre});
  }
}

void AddCurved(VectorPath& path, const Star& star) {
  path.StartFigure();
  for (int i = 0; i < star.count; ++i) {
    const float angle = i * star.step;
    const PointF tip = star.At(1, angle);
    // Giving the tip twice makes the spline come to a corner there instead of rounding it off. The
    // curve ends half a step past its axis, which is where the next one starts.
    path.AddCurve(std::array{star.At(star.p2, angle - star.step / 2), star.At(0.75f, angle - star.step / 4),
                             tip, tip, star.At(0.75f, angle + star.step / 4),
                             star.At(star.p2, angle + star.step / 2)});
  }
  path.CloseFigure();
}

// Its points reach the box's edge from a centre that both adjust values move.
void AddBurst(VectorPath& path, const Star& star) {
  // p2 moves the centre sideways and p1 up and down; 0 is the left or upper edge, 1 the middle and
  // 2 the opposite edge.
  const PointF from{star.box.x + star.box.width * star.p2 / 2, star.box.y + star.box.height * star.p1 / 2};
  // A box's diagonal is at most about 1.42 times its longer side, so from a centre inside the box
  // this distance ends outside it in every direction.
  const float far = 1.5f * std::max(star.box.width, star.box.height);
  std::vector<PointF> points;
  for (int i = 0; i < star.count; ++i) {
    // The reach is measured to the limited far point, then laid off along the ray and limited
    // again. In a 100 by 100 box with the centre in the middle, the ray at -18 degrees gets a
    // reach of about 68, passes the right edge and is brought back to (100, 29). The inner corners
    // follow at a fifth of that reach.
    const float reach = Distance(from, Within(star.box, Polar(from, far, star.Top(i))));
    points.push_back(Within(star.box, Polar(from, reach, star.Top(i))));
    points.push_back(Polar(from, 0.2f * reach, star.Top(i) + star.turn / 2));
  }
  path.AddPolygon(points);
}

void AddShortRays(VectorPath& path, const Star& star) {
  std::vector<PointF> points;
  for (int i = 0; i < star.count; ++i) {
    // A short ray stands midway between two long ones, with a dip on either side of it. With p2 =
    // 0.5 the dips are at 0.25 of the radius and the short tips at 0.6.
    const float angle = star.Top(i), quarter = star.turn / 4, dip = star.p2 * star.p2;
    points.insert(points.end(),
                  {star.At(1, angle), star.At(dip, angle + quarter),
                   star.At(1.2f * star.p2, angle + 2 * quarter), star.At(dip, angle + 3 * quarter)});
  }
  path.AddPolygon(points);
}

void AddHollow(VectorPath& path, const Star& star) {
  AddRegular(path, star);
  // p1 is a share of the inner radius: at 1 the circle passes through the star's inner corners.
  star.AddCircle(path, star.p1 * star.p2);
}

void AddDouble(VectorPath& path, const Star& star) {
  AddRegular(path, star);
  // The same star scaled by p1, with its points at the same angles.
  star.AddPoints(path, star.p1, star.p1 * star.p2);
}

void AddSpiralArms(VectorPath& path, const Star& star) {
  for (int i = 0; i < star.count; ++i) {
    path.StartFigure();
    // p2 = 0.5 winds each arm once round the centre on its way in, and p2 = 1 twice. Every arm is
    // an open figure.
    path.AddCurve(Arm(star, 1, star.p1, star.Top(i), star.Top(i) + 720 * star.p2));
  }
}

void AddPetals(VectorPath& path, const Star& star) {
  for (int i = 0; i < star.count; ++i) {
    // The half width in degrees. With a turn of 60 and p1 = 0.25 it is 18 to either side, and
    // neighbours touch at their widest once p1 reaches 5/12. The tip stands twice to keep it
    // pointed.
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
    // The outer and inner corner share an angle, which gives a tooth its radial face; the line on
    // to the next outer corner is its slope. Counting backwards decides which way the teeth lean.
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
    // Both curves run from the tip to the foot, one bent to each side. The offsets are fixed
    // degrees, so a ray's width does not depend on how many there are.
    path.AddBezier(tip, star.At(star.p2, angle + 3), star.At(star.p2, angle + 6), foot);
    path.AddBezier(tip, star.At(star.p2, angle - 3), star.At(star.p2, angle - 6), foot);
  }
  star.AddCircle(path, star.p1 * star.p2);
}

void AddVortex(VectorPath& path, const Star& star) {
  const float bend = 360 * star.p2;
  path.StartFigure();
  for (int i = 0; i < star.count; ++i) {
    // An arm winds in by bend + step and back out by bend, so it ends one step further on. With a
    // step of 60 and p2 = 0.25, it goes from -90 in to 60 and out to -30, where the next arm
    // begins if turn is 60 as well.
    const float angle = star.Top(i), inner = angle + bend + star.step;
    path.AddCurve(Arm(star, 1, star.p1, angle, inner));
    path.AddCurve(Arm(star, star.p1, 1, inner, inner - bend));
  }
  path.CloseFigure();
}

void AddPropeller(VectorPath& path, const Star& star) {
  for (int i = 0; i < star.count; ++i) {
    const float angle = i * star.turn, wide = 1.2f * star.p1 * star.turn;
    // Unlike the petals, a blade has its tip in the list once, so the spline rounds it.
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
    points.insert(points.end(), {star.At(1, angle), star.At(dip, angle + quarter),
                                 star.At(star.p2, angle + 2 * quarter), star.At(dip, angle + 3 * quarter)});
  }
  path.AddPolygon(points);
  for (int i = 0; i < star.count; ++i) {
    const float angle = star.Top(i);
    // The holes lie on the same side of every long and short ray. Scaling their outer corners by
    // 0.8 keeps their outer edges parallel to the outline and leaves a rim.
    path.AddPolygon(std::array{star.centre, star.At(0.8f, angle), star.At(0.8f * dip, angle + quarter)});
    path.AddPolygon(std::array{star.centre, star.At(0.8f * star.p2, angle + 2 * quarter),
                               star.At(0.8f * dip, angle + 3 * quarter)});
  }
}

void AddPinwheel(VectorPath& path, const Star& star) {
  // p1 sets the slant. At 0 a line starts half a turn step before its tip; at 1 it starts a whole
  // step before, on the axis of the previous tip.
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
  // Two steps make one tooth: a root arc at p2, then a top arc at the full radius. With a step of
  // 30, half is 15, the root runs from 0 to 17 degrees and the top from 31 to 46, and the next
  // root starts at 60. The flanks are the lines that join the arcs.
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
    // One spline climbs to the tooth and another descends, and the line between them is the flat
    // top, from a tenth of a turn step before the axis to 0.15 after it. The shares 0.65 and 0.85
    // are fixed, so p2 moves just the root.
    path.AddCurve(std::array{star.At(star.p2, angle - turn / 2), star.At(0.65f, angle - turn / 4),
                             star.At(0.85f, angle - turn / 10)});
    path.AddCurve(std::array{star.At(0.85f, angle + 0.15f * turn), star.At(0.65f, angle + turn / 4),
                             star.At(star.p2, angle + turn / 2)});
  }
  path.CloseFigure();
  star.AddCircle(path, star.p1 * star.p2);
}

void AddSquareSunburst(VectorPath& path, const Star& star) {
  path.AddRectangle(star.box);
  const float far = std::sqrt(star.box.width * star.box.width + star.box.width * star.box.height);
  const auto edge = [&](float angle) { return Within(star.box, Polar(star.centre, far, angle)); };
  // Even rays are added before odd ones. Each triangle covers the first half of its turn step; the
  // second half is left to the rectangle.
  for (int first = 0; first < 2; ++first)
    for (int i = first; i < star.count; i += 2)
      path.AddPolygon(std::array{star.centre, edge(star.Top(i)), edge(star.Top(i) + star.turn / 2)});
}

struct Twig {
  float from;   // share of the radius on the arm
  float to;     // share of the radius at the twig's end
  // Measured at the star's centre, not at the point where the twig leaves the arm.
  float angle;  // from the arm to either side
};

// Six arms with pairs of twigs, all lines out and back; dots of 3 page units at the ends where an item has
// them.
void AddSnowflake(VectorPath& path, const Star& star, std::initializer_list<Twig> twigs, bool withDots) {
  const auto dot = [&](PointF at) { path.AddEllipse({at.x - 1.5f, at.y - 1.5f, 3, 3}); };
  for (int i = 0; i < 6; ++i) {
    // The arms are fixed at 60 degrees apart, so count, step and the adjust values have no effect
    // here; the radius sets the size.
    const float angle = i * 60.0f - 90;
    AddStroke(path, star.centre, star.At(1, angle));
    if (withDots) dot(star.At(1, angle));
    for (const Twig& twig : twigs) {
      for (const float side : {twig.angle, -twig.angle}) {
        AddStroke(path, star.At(twig.from, angle), star.At(twig.to, angle + side));
        if (withDots) dot(star.At(twig.to, angle + side));
      }
    }
  }
}

void AddSnowflake25(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.6f, 0.9f, 24}}, false);
}

void AddSnowflake26(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.75f, 0.9f, 16}, {0.45f, 0.55f, 12}}, true);
}

void AddSnowflake27(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.75f, 0.95f, 12}, {0.6f, 0.75f, 30}}, false);
  for (int i = 0; i < 12; ++i) {
    // i / 2 is a whole-number division, so i = 0 and i = 3 both give -60. The twelve strokes thus
    // lie on the six directions midway between the arms, two on each.
    const PointF end = star.At(0.55f, i / 2 * 60.0f - 90 + (i % 2 == 0 ? 30 : -30));
    AddStroke(path, star.centre, end);
    path.AddEllipse({end.x - 1.5f, end.y - 1.5f, 3, 3});
  }
}

void AddSnowflake28(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.8f, 0.95f, 12}, {0.6f, 0.75f, 20}, {0.3f, 0.55f, 15}}, false);
}

// The parts of a line through `from` that lie inside the frame, which is flattened.
void AddLineInside(VectorPath& path, const VectorPath& frame, PointF from, float degrees) {
  const PointF along = Polar({}, 1, degrees);
  std::vector<float> crossings;
  const std::vector<PointF>& points = frame.Points();
  for (size_t i = 0; i < points.size(); ++i) {
    // Taking the index modulo the size joins the last point to the first, so the frame has to be a
    // single closed ring. An empty one adds nothing.
    const PointF a = points[i] - from, b = points[(i + 1) % points.size()] - from;
    // The sign of this cross product tells on which side of the line a point lies, and its size
    // grows with the distance from the line.
    const float sideA = along.x * a.y - along.y * a.x, sideB = along.x * b.y - along.y * b.x;
    // A point exactly on the line counts as the positive side for both of its edges, so a closed
    // ring is crossed an even number of times. Differing signs also keep the divisor below from
    // being zero.
    if ((sideA < 0) == (sideB < 0)) continue;
    const PointF cut = Between(a, b, sideA / (sideA - sideB));
    // Stored as a signed distance from `from`, negative behind it. Once sorted, the line enters
    // the frame at every even entry and leaves it at the next.
    crossings.push_back(along.x * cut.x + along.y * cut.y);
  }
  std::ranges::sort(crossings);
  for (size_t i = 0; i + 1 < crossings.size(); i += 2)
    AddStroke(path, from + along * crossings[i], from + along * crossings[i + 1]);
}

void AddRays(VectorPath& path, const CDrawObject& shape, VectorPath frame, PointF from) {
  // The loop below would not end with a step of zero or less.
  if (shape.m_sweepAngle <= 0) return;
  frame.Flatten(0.1f);
  // Lines extend both ways, so half a circle of angles is enough. A start angle of 30 narrows the
  // range to -60 to 60, and one above 90 leaves no lines.
  for (int angle = shape.m_startAngle - 90; angle <= 90 - shape.m_startAngle; angle += shape.m_sweepAngle)
    AddLineInside(path, frame, from, static_cast<float>(angle));
}

// Lines through a point that both adjust values place, within the box's ellipse.
void AddRayFan(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  VectorPath frame;
  frame.AddEllipse(box);
  // Here the first adjust value moves the point sideways and the second up and down, as shares of
  // the whole box; 0.5 and 0.5 is the middle.
  AddRays(path, shape, frame, {box.x + shape.m_adjust1 * box.width, box.y + shape.m_adjust2 * box.height});
}

void AddRayBurst(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  VectorPath frame;
  AddFourArcPath(frame, shape, box);
  AddRays(path, shape, frame, box.Centre());
}

using StarItem = void (*)(VectorPath& path, const Star& star);
// The index is m_subKind itself. AddStarPath calls an entry without testing it, so every null here
// past the first needs a case in its switch.
constexpr std::array<StarItem, 29> kItems{
    nullptr,     AddRegular,     AddCompass,     AddSun,         AddDots,       AddFaceted,
    AddCurved,   AddBurst,       AddShortRays,   AddHollow,      AddDouble,     AddSpiralArms,
    AddPetals,   AddRatchet,     AddCurvedRays,  AddVortex,      AddPropeller,  AddShadedCompass,
    AddPinwheel, AddGear,        AddCurvedGear,  nullptr,        nullptr,       AddSquareSunburst,
    nullptr,     AddSnowflake25, AddSnowflake26, AddSnowflake27, AddSnowflake28};

}  // namespace

void AddStarPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  switch (shape.m_subKind) {
    case 21:
      AddRayFan(path, shape, box);
      return;
    case 22:
      AddRayBurst(path, shape, box);
      return;
    case 24:
      AddSunburstSlices(path, shape, box, false);
      AddSunburstSlices(path, shape, box, true);
      return;
    default:
      break;
  }
  if (shape.m_subKind < 1 || shape.m_subKind >= static_cast<int>(kItems.size())) return;
  kItems[shape.m_subKind](path, Star(shape, box));
}

void AddSunburstSlices(VectorPath& path, const CDrawObject& shape, const RectF& box, bool odd) {
  const int step = shape.m_sweepAngle;
  if (step <= 0) return;
  // Slices are centred on multiples of the step. With a step of 30 the even ones cover -15 to 15
  // and 45 to 75, and the odd ones fill in from 15 to 45.
  for (int i = odd; i * step < 360; i += 2)
    path.AddPie(box, (static_cast<float>(i) - 0.5f) * static_cast<float>(step), static_cast<float>(step));
}

void AddStarFacets(VectorPath& path, const CDrawObject& shape, const RectF& box, bool right) {
  const Star star(shape, box);
  // Takes the half of each point after its axis, or the half before it. Tips and inner corners use
  // the same angles and p2 as AddFaceted, so the two calls together cover that star.
  for (int i = 0; i < star.count; ++i)
    path.AddPolygon(std::array{star.centre, star.At(1, star.Top(i)),
                               star.At(star.p2, star.Top(i) + (right ? star.turn : -star.turn) / 2)});
}
