/*
 * Builds filled outlines from nodes, circles, boxes and strokes, and joins or cuts them with path
 * booleans. Node lists go through SidesOf, which settles the angles at the nodes, and BezierOf,
 * which makes a cubic of each side; Closed strings these into one figure. Strokes are areas too:
 * Line unites circles and rectangles, while Curve samples its middle line, steps out to both sides
 * and hands that outline to Closed. Transforming an Area returns a changed copy and leaves the
 * original as it was.
 */
#include "Area.h"

#include <array>
#include <numbers>
#include <vector>

#include "platform/PathBooleans.h"

namespace {

constexpr float kMiddle = 50;

Area Changed(const Area& area, const QTransform& matrix) {
  VectorPath path = area.Path();
  path.Transform(matrix);
  return Area(std::move(path));
}

PointF Unit(PointF way) {
  const float length = std::hypot(way.x, way.y);
  return length > 0 ? way * (1 / length) : PointF{};
}

PointF At(const Node& node) { return {node.x, node.y}; }

// Of the circle through the three points.
PointF TangentAt(PointF before, PointF at, PointF after) {
  // Each direction is weighted with the length of the other side, so the nearer neighbour counts
  // for more: for (0, 0), (1, 0) and (1, 3) the sum is (3, 1), at right angles to the radius from
  // the centre (0.5, 1.5).
  return Unit(Unit(at - before) * Distance(at, after) + Unit(after - at) * Distance(before, at));
}

// From one node to the next.
struct Side {
  PointF from;
  PointF to;
  double length = 0;
  // Between the straight way and the outline, at both ends.
  double leaving = 0;
  // Measured the opposite way to leaving, both in radians, so a symmetrical arc has the same value
  // at both ends.
  double arriving = 0;
};

// From one straight way to the next.
double TurnBetween(const Side& before, const Side& after) {
  // Positive for a clockwise turn, as y runs down: from (1, 0) to (0, 1) is a quarter turn. The
  // lengths cancel out in atan2.
  const PointF a = before.to - before.from, b = after.to - after.from;
  return std::atan2(double{a.x} * b.y - double{a.y} * b.x, double{a.x} * b.x + double{a.y} * b.y);
}

// How long the arm of a Bezier is for its sides' angles, in lengths of the straight way: points on a circle
// give a circle.
double ArmLength(double here, double there) {
  // Two angles of 0 give 1/3, an evenly divided straight line. Two of 45 degrees give 0.3905,
  // which times 1.4142, the chord of a quarter circle, is the familiar 0.5523 of the radius.
  const double sine = std::sin(here), otherSine = std::sin(there);
  const double cosine = std::cos(here), otherCosine = std::cos(there);
  const double uneven =
      std::numbers::sqrt2 * (sine - otherSine / 16) * (otherSine - sine / 16) * (cosine - otherCosine);
  const double root = std::sqrt(5);
  return (2 + uneven) / (3 * (1 + (root - 1) / 2 * cosine + (3 - root) / 2 * otherCosine));
}

PointF Arm(const Side& side, double turn, double length) {
  const QPointF arm =
      QTransform().rotateRadians(turn).map(QPointF(side.to.x - side.from.x, side.to.y - side.from.y)) *
      length;
  return {static_cast<float>(arm.x()), static_cast<float>(arm.y())};
}

std::array<PointF, 4> BezierOf(const Side& side) {
  return {side.from, side.from + Arm(side, side.leaving, ArmLength(side.leaving, side.arriving)),
          side.to - Arm(side, -side.arriving, ArmLength(side.arriving, side.leaving)), side.to};
}

// The outline bends as much before a node as behind it, and towards a corner or a free end evenly. Each node
// asks its neighbours until all agree.
std::vector<Side> SidesOf(const std::vector<Node>& nodes, bool closed) {
  constexpr int kRounds = 200;
  // Lengths are divisors below, so nodes in the same place still get one above zero.
  constexpr double kLeastLength = 1e-3;
  std::vector<Side> sides;
  // Four nodes give four sides when closed and three when open. Adding on the left avoids an
  // unsigned wrap for an empty list.
  for (size_t i = 0; i + (closed ? 0 : 1) < nodes.size(); ++i) {
    const PointF from = At(nodes[i]), to = At(nodes[(i + 1) % nodes.size()]);
    sides.push_back({from, to, std::max<double>(Distance(from, to), kLeastLength)});
  }
  for (int round = 0; round < kRounds; ++round)
    for (size_t i = 0; i < sides.size(); ++i) {
      // Wraps round, so the last side comes before the first. In an open line this lets i == 0
      // settle both free ends at once.
      Side &before = sides[(i + sides.size() - 1) % sides.size()], &after = sides[i];
      if (nodes[i].turn == Corner || (!closed && i == 0)) {
        // Takes over the angle at the side's other end, which makes an even arc. Between two
        // corners both angles start at 0 and so stay 0.
        after.leaving = after.arriving;
        before.arriving = before.leaving;
        continue;
      }
      const double turn = TurnBetween(before, after);
      // The bend at an end is taken as (2 * own angle - other angle) / length, and this solves for
      // equal bends on both sides. For a square run clockwise the turn is 90 degrees, and -45
      // everywhere fulfils it: (-45 - (-45 + 180)) / 4 = -45. Angles changed in this round already
      // count for the next node.
      after.leaving = ((after.arriving / after.length) - (before.leaving + 2 * turn) / before.length) /
                      (2 / before.length + 2 / after.length);
      // Makes the outline leave the node in the direction in which it arrives.
      before.arriving = -turn - after.leaving;
    }
  return sides;
}

Area Closed(const std::vector<Node>& nodes) {
  VectorPath path;
  for (const Side& side : SidesOf(nodes, true)) {
    const auto [from, control1, control2, to] = BezierOf(side);
    if (side.leaving == 0 && side.arriving == 0)
      path.AddLine(from, to);
    else
      path.AddBezier(from, control1, control2, to);
  }
  path.CloseFigure();
  return Area(std::move(path));
}

PointF OnBezier(const std::array<PointF, 4>& curve, float t) {
  const auto [a, b, c, d] = curve;
  const float u = 1 - t;
  return a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t);
}

}  // namespace

Area Area::Moved(float dx, float dy) const { return Changed(*this, QTransform::fromTranslate(dx, dy)); }

Area Area::Turned(float angle, PointF about) const {
  Area turned = *this;
  turned.m_path.Rotate(angle, about);
  return turned;
}

Area Area::Scaled(float factor, PointF about) const {
  // Applied from the last call to the first: to the origin, scaled, and back. With factor 2 about
  // (50, 50), (60, 50) lands on (70, 50).
  return Changed(
      *this, QTransform().translate(about.x, about.y).scale(factor, factor).translate(-about.x, -about.y));
}

Area Area::Mirrored() const { return Changed(*this, QTransform(-1, 0, 0, 1, 2 * kMiddle, 0)); }

Area Area::Both() const { return *this + Mirrored(); }

// The full turn is left out, as it would repeat the first copy: 4 gives 0, 90, 180 and 270
// degrees.
Area Area::Around(int count, PointF about) const {
  std::vector<VectorPath> paths;
  for (int i = 0; i < count; ++i)
    paths.push_back(Turned(360 * static_cast<float>(i) / static_cast<float>(count), about).m_path);
  return Area(UnitePaths(paths));
}

Area operator+(const Area& a, const Area& b) {
  return Area(CombinePaths(a.Path(), b.Path(), PathOperation::Unite));
}
Area operator-(const Area& a, const Area& b) {
  return Area(CombinePaths(a.Path(), b.Path(), PathOperation::Subtract));
}
Area operator&(const Area& a, const Area& b) {
  return Area(CombinePaths(a.Path(), b.Path(), PathOperation::Intersect));
}

Area Circle(float x, float y, float radius) { return Ellipse(x, y, radius, radius); }

Area Ellipse(float x, float y, float radiusX, float radiusY) {
  VectorPath path;
  path.AddEllipse({x - radiusX, y - radiusY, 2 * radiusX, 2 * radiusY});
  return Area(std::move(path));
}

Area Ring(float x, float y, float radius, float width) {
  return Circle(x, y, radius + width / 2) - Circle(x, y, radius - width / 2);
}

Area Box(float left, float top, float right, float bottom, float cornerRadius) {
  VectorPath path;
  const float side = 2 * cornerRadius;
  if (cornerRadius <= 0) {
    path.AddRectangle({left, top, right - left, bottom - top});
    return Area(std::move(path));
  }
  // The arcs run clockwise from the left edge, and the straight edges come from joining each arc
  // to the one before. Twice the radius has to fit into the shorter side.
  path.AddArc({left, top, side, side}, 180, 90);
  path.AddArc({right - side, top, side, side}, 270, 90);
  path.AddArc({right - side, bottom - side, side, side}, 0, 90);
  path.AddArc({left, bottom - side, side, side}, 90, 90);
  path.CloseFigure();
  return Area(std::move(path));
}

Area Polygon(std::initializer_list<PointF> points) {
  VectorPath path;
  path.AddPolygon(std::span(points.begin(), points.size()));
  return Area(std::move(path));
}

Area Star(float x, float y, int tips, float radius, float innerRadius) {
  std::vector<PointF> points;
  for (int i = 0; i < 2 * tips; ++i) {
    // Starts at the top, at -90 degrees; with five tips each point is 36 degrees further on.
    const double angle = std::numbers::pi * (static_cast<double>(i) / tips - 0.5);
    const float reach = i % 2 == 0 ? radius : innerRadius;
    points.push_back(
        {x + reach * static_cast<float>(std::cos(angle)), y + reach * static_cast<float>(std::sin(angle))});
  }
  VectorPath path;
  path.AddPolygon(points);
  return Area(std::move(path));
}

Area Shape(Nodes outline) { return Closed(outline); }

Area Twin(Nodes rightHalf) {
  std::vector<Node> nodes = rightHalf;
  // Walks backwards, so that the mirrored half continues the outline from bottom to top. The
  // reference points into the growing vector, but is read only before push_back can move the
  // nodes.
  for (size_t i = rightHalf.size(); i-- > 0;) {
    const Node& node = nodes[i];
    // A node on the axis is its own mirror image; a second one would add a side without length.
    if (node.x != kMiddle) nodes.push_back({2 * kMiddle - node.x, node.y, node.turn});
  }
  return Closed(nodes);
}

Area Line(std::initializer_list<PointF> points, float width) {
  std::vector<VectorPath> parts;
  for (const PointF* at = points.begin(); at != points.end(); ++at) {
    parts.push_back(Circle(at->x, at->y, width / 2).Path());
    if (at == points.begin()) continue;
    const PointF from = at[-1], way = Unit(*at - from) * (width / 2), side{-way.y, way.x};
    parts.push_back(Polygon({from + side, *at + side, *at - side, from - side}).Path());
  }
  return Area(UnitePaths(parts));
}

Area Arc(float x, float y, float radius, float startAngle, float sweepAngle, float width) {
  const auto boxAt = [&](float reach) { return RectF{x - reach, y - reach, 2 * reach, 2 * reach}; };
  VectorPath band;
  band.AddArc(boxAt(radius + width / 2), startAngle, sweepAngle);
  // Runs back along the inside, so that both arcs form one closed band.
  band.AddArc(boxAt(radius - width / 2), startAngle + sweepAngle, -sweepAngle);
  band.CloseFigure();
  const Area end = Circle(x + radius, y, width / 2);
  return Area(std::move(band)) + end.Turned(startAngle, {x, y}) + end.Turned(startAngle + sweepAngle, {x, y});
}

Area Curve(Nodes points, float width) { return Curve(points, width, width); }

Area Curve(Nodes points, float startWidth, float endWidth) {
  constexpr int kSteps = 5;
  const std::vector<Node> nodes = points;
  std::vector<PointF> middle;
  for (const Side& side : SidesOf(nodes, false)) {
    const std::array<PointF, 4> segment = BezierOf(side);
    // Stops short of t = 1, where the next side begins; three nodes give 2 * 5 + 1 = 11 points. At
    // least two nodes are needed, as middle[1] is read below.
    for (int step = 0; step < kSteps; ++step)
      middle.push_back(OnBezier(segment, static_cast<float>(step) / kSteps));
  }
  middle.push_back(At(nodes.back()));

  const size_t last = middle.size() - 1;
  std::vector<Node> left, right;
  for (size_t i = 0; i <= last; ++i) {
    const PointF way = i == 0      ? Unit(middle[1] - middle[0])
                       : i == last ? Unit(middle[last] - middle[last - 1])
                                   : TangentAt(middle[i - 1], middle[i], middle[i + 1]);
    const float width =
        startWidth + (endWidth - startWidth) * static_cast<float>(i) / static_cast<float>(last);
    const PointF side = PointF{way.y, -way.x} * (width / 2);
    const PointF a = middle[i] + side, b = middle[i] - side;
    left.push_back({a.x, a.y});
    right.push_back({b.x, b.y});
  }
  // Corners keep the two cross edges straight. The right side is then added in reverse, so that
  // the outline runs there and back as one loop.
  left.front().turn = left.back().turn = right.front().turn = right.back().turn = Corner;
  left.insert(left.end(), right.rbegin(), right.rend());
  Area stroke = Closed(left);
  if (startWidth > 0) stroke += Circle(middle.front().x, middle.front().y, startWidth / 2);
  if (endWidth > 0) stroke += Circle(middle.back().x, middle.back().y, endWidth / 2);
  return stroke;
}
