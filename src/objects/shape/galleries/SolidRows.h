#pragma once

#include "objects/shape/ShapePainter.h"
#include "objects/shape/galleries/Sketch.h"

// The gallery of solids: the silhouette, then the edges in front of it. p and q are the shape's two adjust
// values. Edges are lines of their own, so that they enclose nothing.
struct Solid {
  Solid(VectorPath& path, const CDrawObject& shape, const RectF& box)
      : sketch(path, shape, box), w(box.width), h(box.height), p(shape.m_adjust1), q(shape.m_adjust2) {}

  void Edges(const std::vector<SketchPoint>& points) {
    for (size_t i = 1; i < points.size(); ++i) sketch.Line({points[i - 1], points[i]});
  }
  // From one point to several.
  void Fan(SketchPoint from, const std::vector<SketchPoint>& ends) {
    for (const SketchPoint end : ends) sketch.Line({from, end});
  }

  Sketch sketch;
  float w;
  float h;
  float p;
  float q;
};

using SolidItem = void (*)(Solid& solid);

template <SolidItem add>
void AddSolid(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Solid solid(path, shape, box);
  add(solid);
}

// `faces` are painted over the fill, `hidden` are the edges behind the solid.
constexpr ShapeRow SolidRow(int kind, const char* name, OutlineFunction outline, AdjustDefaults defaults,
                            OutlineFunction hidden, PiecesFunction faces = nullptr,
                            AdjustLimits limits = {}) {
  return {kind,     name,
          defaults, outline,
          limits,   {.isAlwaysStroked = true, .piecesAbove = faces, .hiddenEdges = hidden, .pens = Edges}};
}

constexpr AdjustLimits kHalf{.least1 = 0.5f, .most1 = 0.5f};
