#include "objects/shape/galleries/basic/DocumentOutlines.h"

#include <array>

void AddDocumentPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float cut = shape.m_adjust2;
  path.AddPolygon(std::array{PointF{x + w, y + h}, PointF{x, y + h}, PointF{x, y},
                             PointF{x + w * (1 - cut / 4), y}, PointF{x + w, y + h * cut / 2}});
  if (!shape.m_fillOn) AddDocumentFold(path, shape, box);
}

void AddDocumentFold(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float cut = shape.m_adjust2;
  const PointF fold{x + w * (1 - 0.35f * cut), y + 0.1f * w * cut};
  path.StartFigure();
  path.AddLine({x + w, y + h * cut / 2}, fold);
  path.AddBezier(fold, {x + w * (1 - 0.2f * cut), fold.y}, {x + w * (1 - 0.25f * cut), y + 0.05f * w * cut},
                 {x + w * (1 - 0.25f * cut), y});
}

void AddCurledDocumentPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float cut = shape.m_adjust1;
  path.AddPolygon(std::array{PointF{x + w, y + h * (1 - cut)}, PointF{x + w * (1 - cut), y + h},
                             PointF{x, y + h}, PointF{x, y}, PointF{x + w, y}});
  if (!shape.m_fillOn) AddDocumentCurl(path, shape, box);
}

void AddDocumentCurl(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float cut = shape.m_adjust1, curlX = w * cut * shape.m_adjust2, curlY = h * cut * shape.m_adjust2;
  const PointF inner{x + w * (1 - cut), y + h * (1 - cut)};
  path.StartFigure();
  path.AddArc({inner.x - curlX / 2, inner.y, curlX, h * cut}, 90, -180);
  path.AddArc({inner.x, inner.y - curlY / 2, w * cut, curlY}, 180, -180);
}

namespace {

VectorPath TagArc(const CDrawObject& shape, const RectF& box) {
  const float size = std::min(box.width, box.height);
  const PointF centre = box.Centre();
  VectorPath arc;
  arc.AddArc({centre.x - size / 2, centre.y - size / 2, size, size}, -90 * shape.m_adjust2,
             static_cast<float>(-shape.m_sweepAngle));
  return arc;
}

}  // namespace

void AddCircularTagPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  VectorPath arc = TagArc(shape, box);
  arc.CloseFigure();
  path.Append(arc);
  if (shape.m_fillOn) return;
  const TagPeel peel = PeelOf(shape, box);
  path.StartFigure();
  path.AddBezier(peel.arcEnd, peel.control1, peel.control2, peel.arcStart);
  path.CloseFigure();
}

TagPeel PeelOf(const CDrawObject& shape, const RectF& box) {
  const VectorPath arc = TagArc(shape, box);
  if (arc.IsEmpty()) return {};
  const PointF s = arc.Points().front(), e = arc.LastPoint();
  const float gap = std::min(box.width, box.height) / 8, rise = (e.y - s.y) / 4;
  if (e.x - s.x > gap) return {s, e, {e.x - (e.x - s.x) / 2, e.y}, {s.x, s.y + rise}, false};
  if (s.x - e.x > gap)
    return {s, e, {e.x, s.y + std::abs(e.y - s.y) / 2}, {e.x + (s.x - e.x) / 2, s.y}, false};
  return {s, e, {e.x - gap, e.y - rise}, {s.x - gap, s.y + rise}, true};
}
