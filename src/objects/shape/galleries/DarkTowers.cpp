#include <array>

#include "objects/shape/galleries/BuildingRows.h"

// Towers whose windows are dark: the body, then the windows apart.
namespace {

void AddBoxBody(Tower& t) {
  t.Outline({{0, 0.1f}, {0.5f, 0.1f}, {1, 0}, {1, 0.9f}, {0.5f, 1}, {0, 1}});
  t.Outline({{0, 0.1f}, {0.5f, 0}, {1, 0}, {0.5f, 0.1f}});
  t.Edge(0.5f, 0.1f, 1);
}

void AddSideWindows(Tower& t, float top) {
  const float height = Part(0.84f * t.h, t.rows), width = Part(0.44f, t.columns);
  AddWindows(t, {0.53f, width, 1.2f * width, top, -0.2f}, t.columns - 1, t.rows - 2, height, 1.1f * height);
}

void AddGridWindows(Tower& t) {
  const float height = Part(0.84f * t.h, t.rows), width = Part(0.44f, t.columns);
  AddWindows(t, {0.03f, width, 1.2f * width, 0.11f, 0}, t.columns - 1, t.rows - 2, height, 1.1f * height);
  AddSideWindows(t, 0.11f);
}

void AddStripWindows(Tower& t) {
  const float width = Part(0.3f, t.columns), pitch = Part(0.48f, t.columns);
  const float margin = (0.5f - pitch * static_cast<float>(t.columns - 2) - width) / 2;
  AddWindows(t, {margin, width, pitch, 0.12f, 0}, t.columns - 1, 1, 0.86f * t.h, 0);
  AddSideWindows(t, 0.12f);
}

// The corner between `left` and `right` is rounded; `upper` and `lower` are the heights of its controls.
void AddRoundedBody(Tower& t, float left, float right, float upper, float lower) {
  const float third = (right - left) / 4;
  const auto addUpper = [&]() -> Sketch& {
    return t.sketch.Begin()
        .Lines({t.At(0, 0.12f), t.At(left, 0.18f)})
        .Bezier(t.At(left, 0.18f), t.At(left + third, upper), t.At(right - third, upper), t.At(right, 0.18f));
  };
  addUpper()
      .Lines({t.At(1, 0.06f), t.At(1, 0.88f), t.At(right, 1)})
      .Bezier(t.At(right, 1), t.At(right - third, lower), t.At(left + third, lower), t.At(left, 1))
      .Lines({t.At(0, 0.94f)})
      .Close();
  addUpper().Lines({t.At(1, 0.06f), t.At(right, 0)}).Close();
  for (const float across : {left, right}) t.Edge(across, 0.18f, 1);
}
void AddNarrowRoundedBody(Tower& t) { AddRoundedBody(t, 0.3f, 0.5f, 0.19f, 1.01f); }
void AddWideRoundedBody(Tower& t) { AddRoundedBody(t, 0.3f, 0.6f, 0.2f, 1.02f); }

void AddRoundedWindows(Tower& t, float right, float width, float slope) {
  const float height = Part(0.78f * t.h, t.rows), pitch = 1.1f * height;
  AddWindows(t, {0.05f, Part(0.24f, t.columns), Part(0.36f, t.columns), 0.16f, 0.2f}, t.columns / 2 + 1,
             t.rows - 2, height, pitch);
  AddWindows(t, {right, Part(width, t.columns), Part(1.2f * width, t.columns), 0.2f, slope}, t.columns - 1,
             t.rows - 2, height, pitch);
}
void AddNarrowRoundedWindows(Tower& t) { AddRoundedWindows(t, 0.53f, 0.44f, -0.24f); }
void AddWideRoundedWindows(Tower& t) {
  AddRoundedWindows(t, 0.63f, 0.34f, -0.3f);
  for (const float left : {0.34f, 0.42f, 0.5f})
    t.sketch.Rect(left * t.w, 0.22f * t.h, 0.048f * t.w, 0.74f * t.h);
}

void AddWingedBody(Tower& t, float corner) {
  t.Outline({{0, 0.12f},
             {corner, 0.18f},
             {0.5f, 0.12f},
             {0.7f, 0.18f},
             {1, 0.12f},
             {1, 0.94f},
             {0.7f, 1},
             {0.5f, 0.94f},
             {corner, 1},
             {0, 0.94f}});
  t.Outline({{corner, 0.18f}, {0.5f, 0.12f}, {0.7f, 0.18f}, {1, 0.12f}, {0.5f, 0}, {0, 0.12f}});
  t.Edge(0.5f, 0.12f, 0.94f);
  for (const float across : {corner, 0.7f}) t.Edge(across, 0.18f, 1);
}
void AddWideWingedBody(Tower& t) { AddWingedBody(t, 0.3f); }
void AddNarrowWingedBody(Tower& t) { AddWingedBody(t, 0.2f); }

void AddWingWindows(Tower& t) {
  const float height = Part(0.78f * t.h, t.rows), width = Part(0.24f, t.columns);
  for (const auto& [left, top, slope] : {std::array{0.03f, 0.14f, 0.2f}, std::array{0.73f, 0.2f, -0.2f}})
    AddWindows(t, {left, width, 1.2f * width, top, slope}, t.columns - 1, t.rows - 2, height, 1.1f * height);
}

// Bands that run around a corner.
void AddCornerBands(Tower& t) {
  const float height = Part(0.76f * t.h, t.rows);
  for (int row = 0; row < t.rows - 3; ++row) {
    for (const float shift : {0.f, 0.5f}) {
      const float down = 1.1f * height * static_cast<float>(row);
      const SketchPoint left = t.At(0.1f + shift, 0.18f), corner = t.At(0.2f + shift, 0.21f),
                        right = t.At(0.4f + shift, 0.17f);
      t.sketch.Polygon({{left.x, left.y + down},
                        {corner.x, corner.y + down},
                        {right.x, right.y + down},
                        {right.x, right.y + down + height},
                        {corner.x, corner.y + down + height},
                        {left.x, left.y + down + height}});
    }
  }
}

template <TowerPart windows>
std::vector<ShapePiece> DarkPanes(const CDrawObject& shape, const RectF& box, const FillShades&) {
  return {{Drawn(windows, shape, box), SolidBrush{ToArgb(shape.m_outlineColor)}}};
}

// Filled panes have no lines around them.
template <TowerPart body, TowerPart windows>
std::vector<ShapePiece> LinesAroundPanes(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  std::vector<ShapePiece> lines = Lines<body, windows>(shape, box, fill);
  if (shape.m_fillOn) lines.pop_back();
  return lines;
}

template <TowerPart body, TowerPart windows>
constexpr ShapeRow Dark(int kind, const char* name, ShapeParameter adjust1, ShapeParameter adjust2,
                        Point size) {
  return BuildingRow(kind, name, AddBuilding<body, windows>, adjust1, adjust2, size,
                     BuildingPaint(LinesAroundPanes<body, windows>, DarkPanes<windows>));
}

constexpr std::array<ShapeRow, 6> kRows{{
    Dark<AddBoxBody, AddGridWindows>(7, "Box tower", {"Window width", 0.1f, 0.05f, 0.5f},
                                     {"Floor height", 0.025f, 0.02f, 0.2f}, {70, 110}),
    Dark<AddBoxBody, AddStripWindows>(8, "Strip tower", {"Window width", 0.18f, 0.05f, 0.5f},
                                      {"Floor height", 0.05f, 0.02f, 0.2f}, {70, 110}),
    Dark<AddNarrowRoundedBody, AddNarrowRoundedWindows>(9, "Rounded tower",
                                                        {"Window width", 0.15f, 0.05f, 0.5f},
                                                        {"Floor height", 0.05f, 0.02f, 0.2f}, {70, 110}),
    Dark<AddWideRoundedBody, AddWideRoundedWindows>(10, "Round-cornered tower",
                                                    {"Window width", 0.15f, 0.05f, 0.5f},
                                                    {"Floor height", 0.05f, 0.02f, 0.2f}, {70, 110}),
    Dark<AddWideWingedBody, AddWingWindows>(11, "Winged tower", {"Window width", 0.18f, 0.05f, 0.5f},
                                            {"Floor height", 0.05f, 0.02f, 0.2f}, {80, 110}),
    Dark<AddNarrowWingedBody, AddCornerBands>(12, "Winged tower, banded", 0.1f,
                                              {"Floor height", 0.025f, 0.02f, 0.2f}, {80, 110}),
}};

}  // namespace

std::span<const ShapeRow> DarkTowers() { return kRows; }
