#include "platform/PathUtilities.h"

#include <array>

#include "platform/About.h"

namespace {

template <class Change>
void Rebuild(VectorPath& path, Change change) {
  std::vector<PointF> points = path.Points();
  for (PointF& point : points) change(point);
  path = VectorPath(std::move(points), path.Types());
}

void Mirror(VectorPath& path, float PointF::*coordinate, float size) {
  if (path.IsEmpty()) return;
  int farthest = Truncate(path.Points().front().*coordinate);
  for (const PointF point : path.Points()) farthest = std::max(farthest, Truncate(point.*coordinate));
  const auto limit = static_cast<float>(farthest);
  Rebuild(path, [&](PointF& point) {
    point.*coordinate = static_cast<float>(Truncate(limit - point.*coordinate)) + limit - size;
  });
}

}  // namespace

void AddChamferedRect(VectorPath& path, const RectF& box) {
  constexpr float kCut = 1.5f;
  const float left = box.x, top = box.y, right = box.Right(), bottom = box.Bottom();
  path.AddPolygon(std::array<PointF, 8>{{{left, top + kCut},
                                         {left + kCut, top},
                                         {right - kCut, top},
                                         {right, top + kCut},
                                         {right, bottom - kCut},
                                         {right - kCut, bottom},
                                         {left + kCut, bottom},
                                         {left, bottom - kCut}}});
}

void MirrorPathHorizontally(VectorPath& path) { Mirror(path, &PointF::x, path.Bounds().width); }

void MirrorPathVertically(VectorPath& path) { Mirror(path, &PointF::y, path.Bounds().height); }

void MirrorPath(VectorPath& path, bool horizontally, bool vertically, PointF centre) {
  path.Transform(About(centre, QTransform().scale(horizontally ? -1 : 1, vertically ? -1 : 1)));
}

void ScalePathToWidth(VectorPath& path, float width, float height) {
  const RectF bounds = path.Bounds();
  if ((width == bounds.width && height == bounds.height) || bounds.width == 0) return;
  const PointF centre = bounds.Centre();
  Rebuild(path, [&](PointF& point) { point = centre + (point - centre) * (width / bounds.width); });
}

void FitPathToWidth(VectorPath& path, PointF target, float width) {
  const RectF bounds = ToFloat(Truncate(path.Bounds()));
  if (width == bounds.width) return;
  const float scale = bounds.width == 0 ? 1 : width / bounds.width;
  const PointF centre = bounds.Centre();
  Rebuild(path, [&](PointF& point) { point = target + (point - centre) * scale; });
}

void AlignFigures(VectorPath& path) {
  VectorPath aligned;
  aligned.SetRule(path.Rule());
  bool isChanged = false;
  for (const PathFigure& figure : path.Figures()) {
    const std::span<const PointF> points = figure.points;
    double area = 0;
    for (size_t k = 0; k < points.size(); ++k) {
      const PointF from = points[k] - points[0], to = points[(k + 1) % points.size()] - points[0];
      area += double{from.x} * to.y - double{from.y} * to.x;
    }
    VectorPath turned(figure);
    if (area < 0) turned.Reverse();
    isChanged = isChanged || area < 0;
    aligned.Append(turned);
  }
  if (isChanged) path = std::move(aligned);
}
