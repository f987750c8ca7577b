/*
 * Turns a path into a list of nodes with the way the line takes into and out of them, then gives
 * the first, last and middle nodes their marker with a transform that moves and turns it there.
 * Directions are worked out before placing, since a closed figure's ends borrow from each other.
 */
#include "interchange/svg/SvgMarkers.h"

#include <cmath>
#include <numbers>

#include "interchange/svg/SvgValues.h"

namespace {

// The ways of the line before and behind a node, of no length where there is none.
struct Node {
  Vector at, in, out;
};

// The first of these that leads anywhere.
Vector WayFrom(Vector from, std::initializer_list<Vector> to) {
  // A control point may lie on its own node and so show no direction; the next point then decides.
  for (const Vector point : to)
    if (point.x != from.x || point.y != from.y) return point - from;
  return {};
}

std::vector<Node> NodesOf(const VectorPath& path) {
  std::vector<Node> nodes;
  for (const PathFigure& figure : path.Figures()) {
    const size_t first = nodes.size();
    for (const Segment& segment : figure.Segments()) {
      const Bezier curve = segment.Curve();
      const Vector out = WayFrom(curve.from, {curve.control1, curve.control2, curve.to});
      const Vector back = WayFrom(curve.to, {curve.control2, curve.control1, curve.from});
      // Added with the first segment, so a figure without segments leaves no node.
      if (nodes.size() == first) nodes.push_back({curve.from, {}, {}});
      nodes.back().out = out;
      // `back` leads against the line, so it is negated to point the way the line runs.
      nodes.push_back({curve.to, back * -1, {}});
    }
    if (figure.isClosed && nodes.size() > first) {
      nodes[first].in = nodes.back().in;
      nodes.back().out = nodes[first].out;
    }
  }
  return nodes;
}

Vector Unit(Vector way) {
  const double length = std::hypot(way.x, way.y);
  return length > 0 ? way * (1 / length) : way;
}

QTransform PlaceAt(const Node& node, const SvgNode& marker, bool isStart) {
  const QString orient = marker.Get(QStringLiteral("orient")).trimmed();
  QTransform place = QTransform::fromTranslate(node.at.x, node.at.y);
  if (!orient.startsWith(QLatin1String("auto"))) {
    const std::vector<double> degrees = SvgNumbers(orient);
    return degrees.empty() ? place : place.rotate(degrees.front());
  }
  // Unit lengths make both sides count alike: ways (1, 0) and (0, 5) give (1, 1), which is 45
  // degrees. At an open end the missing way adds nothing.
  const Vector way = Unit(node.in) + Unit(node.out);
  place.rotateRadians(std::atan2(way.y, way.x));
  return isStart && orient == QLatin1String("auto-start-reverse") ? place.rotate(180) : place;
}

}  // namespace

std::vector<SvgMarker> PlaceSvgMarkers(const VectorPath& path, const SvgNode* start, const SvgNode* middle,
                                       const SvgNode* end) {
  std::vector<SvgMarker> markers;
  const std::vector<Node> nodes = NodesOf(path);
  for (size_t i = 0; i < nodes.size(); ++i) {
    const bool isStart = i == 0, isEnd = i + 1 == nodes.size();
    // Start and end belong to the whole path, so where a second figure begins the middle marker
    // stands.
    if (const SvgNode* marker = isStart ? start : isEnd ? end : middle)
      markers.push_back({marker, PlaceAt(nodes[i], *marker, isStart)});
  }
  return markers;
}
