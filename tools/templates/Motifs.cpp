#include "Motifs.h"

#include <numbers>

#include "platform/PathBooleans.h"

VectorPath Polygon(const std::vector<PointF>& corners) {
  VectorPath path;
  path.AddPolygon(corners);
  return path;
}

VectorPath Ellipse(PointF centre, float radiusX, float radiusY) {
  VectorPath path;
  path.AddEllipse({centre.x - radiusX, centre.y - radiusY, 2 * radiusX, 2 * radiusY});
  return path;
}

VectorPath Leaf(PointF base, PointF tip, float width) {
  const PointF along = tip - base;
  const PointF side = PointF{-along.y, along.x} * (0.67f * width / std::hypot(along.x, along.y));
  const PointF near = Between(base, tip, 0.3f), far = Between(base, tip, 0.7f);
  VectorPath path;
  path.AddBezier(base, near + side, far + side, tip);
  path.AddBezier(tip, far - side, near - side, base);
  path.CloseFigure();
  return path;
}

VectorPath Sprig(PointF base, PointF tip, int pairs, float leafLength) {
  const PointF along = tip - base;
  const PointF ahead = along * (1 / std::hypot(along.x, along.y)), side{-ahead.y, ahead.x};
  const float width = 0.38f * leafLength;
  const PointF half = side * (0.03f * leafLength);
  std::vector<VectorPath> parts{Leaf(tip - ahead * (0.1f * leafLength), tip + ahead * leafLength, width),
                                Polygon({base - half, tip - half, tip + half, base + half})};
  for (int i = 0; i < pairs; ++i) {
    const PointF joint = Between(base, tip, (static_cast<float>(i) + 0.8f) / static_cast<float>(pairs));
    parts.push_back(Circle(joint, 0.07f * leafLength));
    for (const float turn : {-1.0f, 1.0f})
      parts.push_back(Leaf(joint, joint + (ahead * 0.6f + side * (0.8f * turn)) * leafLength, width));
  }
  return UnitePaths(parts);
}

VectorPath Flower(PointF centre, float radius, int petals) {
  const float width = 3.4f * radius / static_cast<float>(petals);
  std::vector<VectorPath> parts;
  for (int i = 0; i < petals; ++i) {
    VectorPath petal = Ellipse({centre.x, centre.y - 0.56f * radius}, width / 2, 0.44f * radius);
    petal.Rotate(360.0f * static_cast<float>(i) / static_cast<float>(petals), centre);
    parts.push_back(std::move(petal));
  }
  return UnitePaths(parts);
}

VectorPath Heart(PointF centre, float width) {
  const auto at = [&](float x, float y) { return centre + PointF{x, y} * width; };
  VectorPath path;
  path.AddBezier(at(0, 0.48f), at(-0.22f, 0.3f), at(-0.5f, 0.12f), at(-0.5f, -0.17f));
  path.AddBezier(at(-0.5f, -0.17f), at(-0.5f, -0.5f), at(-0.1f, -0.52f), at(0, -0.24f));
  path.AddBezier(at(0, -0.24f), at(0.1f, -0.52f), at(0.5f, -0.5f), at(0.5f, -0.17f));
  path.AddBezier(at(0.5f, -0.17f), at(0.5f, 0.12f), at(0.22f, 0.3f), at(0, 0.48f));
  path.CloseFigure();
  return path;
}

VectorPath Cloud(const Box& box) {
  const auto puff = [&](float x, float y, float radius) {
    return Circle({box.x + x * box.width, box.Bottom() - y * box.width}, radius * box.width);
  };
  VectorPath base;
  base.AddRectangle(
      {box.x + 0.18f * box.width, box.Bottom() - 0.36f * box.width, 0.64f * box.width, 0.36f * box.width});
  return UnitePaths(std::vector{base, puff(0.18f, 0.18f, 0.18f), puff(0.42f, 0.36f, 0.25f),
                                puff(0.68f, 0.3f, 0.19f), puff(0.83f, 0.17f, 0.17f)});
}

VectorPath ScoopedFrame(const Box& box, float radius) {
  VectorPath path;
  const auto scoop = [&](float x, float y, float startAngle) {
    path.AddArc({x - radius, y - radius, 2 * radius, 2 * radius}, startAngle, -90);
  };
  scoop(box.x, box.y, 90);
  scoop(box.Right(), box.y, 180);
  scoop(box.Right(), box.Bottom(), 270);
  scoop(box.x, box.Bottom(), 0);
  path.CloseFigure();
  return path;
}

VectorPath Ground(const std::vector<PointF>& crests, float bottom) {
  VectorPath path;
  path.AddCurve(crests);
  path.AddLine({crests.back().x, bottom}, {crests.front().x, bottom});
  path.CloseFigure();
  return path;
}

VectorPath Within(const VectorPath& outline, const Box& box) {
  VectorPath frame;
  frame.AddRectangle({box.x, box.y, box.width, box.height});
  return CombinePaths(outline, frame, PathOperation::Intersect);
}
