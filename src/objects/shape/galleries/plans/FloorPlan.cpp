#include "objects/shape/galleries/plans/FloorPlan.h"

VectorPath PlanPath(PlanItem add, const CDrawObject& shape, const RectF& box) {
  VectorPath path;
  Sketch plan(path, shape, box);
  add(plan, Truncate(box.width), Truncate(box.height));
  return path;
}

Pen PlanPen(const CDrawObject& shape, float width) {
  Pen pen(ToArgb(shape.m_outlineColor), width);
  // Square corners are sharp, slimmer ones don't stick out.
  pen.join = LineJoin::ClippedMiter;
  pen.miterLimit = 2;
  return pen;
}

std::vector<Pen> ThinLine(const CDrawObject& shape) { return {PlanPen(shape)}; }

std::vector<Pen> DashedLine(const CDrawObject& shape) {
  Pen pen = PlanPen(shape);
  pen.dashes = {2, 2};
  return {pen};
}
