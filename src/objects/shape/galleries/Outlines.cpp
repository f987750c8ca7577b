#include "objects/shape/galleries/Outlines.h"

void AddFigure(VectorPath& path, const RectF& box, std::initializer_list<PointF> offsets) {
  std::vector<PointF> points(offsets);
  for (PointF& point : points) point += {box.x, box.y};
  path.AddPolygon(points);
}

void AddStroke(VectorPath& path, PointF from, PointF to) {
  path.StartFigure();
  path.AddLine(from, to);
  path.AddLine(to, from);
}
