#pragma once

#include "objects/shape/ShapePainter.h"
#include "objects/shape/galleries/Sketch.h"

// Tall buildings in perspective: vertical edges stay vertical, others slope. The adjust values give the
// number of columns and of rows as parts of one. Edges and floors are lines of their own, so that they
// enclose nothing; windows are figures inside the walls, thus gaps in their fill.

inline constexpr float kFinestRatio = 0.01f;
inline int CountOf(float ratio) {
  return ratio > 0 ? Truncate(1 / double{std::max(ratio, kFinestRatio)}) : 0;
}

struct Tower {
  Tower(VectorPath& path, const CDrawObject& shape, const RectF& box)
      : sketch(path, shape, box),
        w(box.width),
        h(box.height),
        columns(CountOf(shape.m_adjust1)),
        rows(CountOf(shape.m_adjust2)) {}

  // From shares of the box.
  SketchPoint At(float across, float down) const { return {across * w, down * h}; }
  void Outline(std::initializer_list<PointF> shares) {
    sketch.Begin();
    for (const PointF share : shares) sketch.Lines({At(share.x, share.y)});
    sketch.Close();
  }
  void Edge(float across, float top, float bottom) { sketch.Line({At(across, top), At(across, bottom)}); }
  // A pane whose upper and lower edges sink by `slope` to the right.
  void Pane(float left, float top, float width, float height, float slope) {
    const float right = left + width, drop = slope * width;
    sketch.Polygon({{left, top}, {right, top + drop}, {right, top + drop + height}, {left, top + height}});
  }

  Sketch sketch;
  float w;
  float h;
  int columns;
  int rows;
};

// Windows in rows and columns on a wall. Lengths are shares of the box; the slope is its height's share on
// the box's whole width.
struct Windows {
  float left;
  float width;
  float pitch;
  float top;
  float slope;
};

inline void AddWindows(Tower& t, const Windows& windows, int columns, int rows, float height,
                       float rowPitch) {
  const float slope = windows.slope * t.h / t.w;
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const float shift = windows.pitch * t.w * static_cast<float>(column);
      t.Pane(windows.left * t.w + shift,
             windows.top * t.h + rowPitch * static_cast<float>(row) + slope * shift, windows.width * t.w,
             height, slope);
    }
  }
}

inline float Part(float share, int count) { return share / static_cast<float>(std::max(count, 1)); }

using TowerPart = void (*)(Tower& tower);

// Walls and roof, then windows and floors.
template <TowerPart body, TowerPart details>
void AddBuilding(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Tower tower(path, shape, box);
  body(tower);
  details(tower);
}

inline VectorPath Drawn(TowerPart part, const CDrawObject& shape, const RectF& box) {
  VectorPath path;
  Tower tower(path, shape, box);
  part(tower);
  return path;
}

template <TowerPart body, TowerPart details>
std::vector<ShapePiece> Lines(const CDrawObject& shape, const RectF& box, const FillShades&) {
  const float step = std::min(box.width * shape.m_adjust1, box.height * shape.m_adjust2);
  return {{Drawn(body, shape, box), {}, EdgePen(shape)},
          {Drawn(details, shape, box), {}, DetailPen(shape, step)}};
}

inline std::vector<Pen> NoPens(const CDrawObject&) { return {}; }

constexpr ShapePaint BuildingPaint(PiecesFunction lines, PiecesFunction panes = nullptr) {
  return {.piecesAbove = panes, .pens = NoPens, .detailAbove = lines};
}

// Ratios of nothing stand for the finest.
inline void CorrectRatios(CDrawObject& shape) {
  for (float* ratio : {&shape.m_adjust1, &shape.m_adjust2})
    if (*ratio >= 0) *ratio = std::max(*ratio, kFinestRatio);
}

constexpr ShapeRow BuildingRow(int kind, const char* name, OutlineFunction outline, ShapeParameter adjust1,
                               ShapeParameter adjust2, Point size, ShapePaint paint,
                               AdjustLimits limits = {.correct = CorrectRatios}) {
  return {kind, name, {adjust1, adjust2, 180, 360}, outline, limits, paint, size};
}

template <TowerPart body, TowerPart details>
constexpr ShapeRow Building(int kind, const char* name, ShapeParameter adjust1, ShapeParameter adjust2,
                            Point size = {60, 110}) {
  return BuildingRow(kind, name, AddBuilding<body, details>, adjust1, adjust2, size,
                     BuildingPaint(Lines<body, details>));
}
