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
  return Unit(Unit(at - before) * Distance(at, after) + Unit(after - at) * Distance(before, at));
}

// Four points of the Bezier from one node to the next. Its arms are as long as those of an arc that leaves in
// that direction, so points on a circle give a circle.
std::array<PointF, 4> SideAt(const std::vector<Node>& nodes, size_t index, bool closed) {
  const size_t count = nodes.size(), next = (index + 1) % count;
  const PointF from = At(nodes[index]), to = At(nodes[next]);
  const PointF chord = Unit(to - from);
  const auto tangent = [&](size_t i) {
    const bool isEnd = !closed && (i == 0 || i == count - 1);
    if (isEnd || nodes[i].turn == Corner) return PointF{};
    return TangentAt(At(nodes[(i + count - 1) % count]), At(nodes[i]), At(nodes[(i + 1) % count]));
  };
  // A free end bends like the other one.
  const auto mirrored = [&](PointF way) {
    const float along = 2 * (way.x * chord.x + way.y * chord.y);
    return chord * along - way;
  };
  PointF start = tangent(index), end = tangent(next);
  const bool hasStart = start != PointF{}, hasEnd = end != PointF{};
  if (!hasStart) start = hasEnd ? mirrored(end) : chord;
  if (!hasEnd) end = hasStart ? mirrored(start) : chord;
  const auto arm = [&](PointF way) {
    const float cosine = std::max(way.x * chord.x + way.y * chord.y, 0.f);
    return way * (Distance(from, to) * 2 / (3 * (1 + cosine)));
  };
  return {from, from + arm(start), to - arm(end), to};
}

Area Closed(const std::vector<Node>& nodes) {
  VectorPath path;
  for (size_t i = 0; i < nodes.size(); ++i) {
    const auto [from, control1, control2, to] = SideAt(nodes, i, true);
    if (nodes[i].turn == Corner && nodes[(i + 1) % nodes.size()].turn == Corner)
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
  return Changed(
      *this, QTransform().translate(about.x, about.y).scale(factor, factor).translate(-about.x, -about.y));
}

Area Area::Mirrored() const { return Changed(*this, QTransform(-1, 0, 0, 1, 2 * kMiddle, 0)); }

Area Area::Both() const { return *this + Mirrored(); }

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
  for (size_t i = rightHalf.size(); i-- > 0;) {
    const Node& node = nodes[i];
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
  for (size_t i = 0; i + 1 < nodes.size(); ++i) {
    const std::array<PointF, 4> segment = SideAt(nodes, i, false);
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
  left.front().turn = left.back().turn = right.front().turn = right.back().turn = Corner;
  left.insert(left.end(), right.rbegin(), right.rend());
  Area stroke = Closed(left);
  if (startWidth > 0) stroke += Circle(middle.front().x, middle.front().y, startWidth / 2);
  if (endWidth > 0) stroke += Circle(middle.back().x, middle.back().y, endWidth / 2);
  return stroke;
}
