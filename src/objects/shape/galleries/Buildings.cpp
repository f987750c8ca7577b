#include <array>

#include "objects/shape/galleries/BuildingRows.h"

namespace {

// --- Towers with a narrow left face and a front ---

void AddTowerBody(Tower& t, float corner) {
  t.Outline({{0, 0.12f}, {corner, 0.08f}, {1, 0.08f}, {1, 1}, {corner, 1}, {0, 1}});
  t.Edge(corner, 0.08f, 1);
}

// A band of windows along the left face.
void AddBand(Tower& t, float right, float top, float height) {
  t.sketch.Polygon({{0.02f * t.w, 0.16f * t.h + top},
                    {right * t.w, 0.14f * t.h + top},
                    {right * t.w, 0.14f * t.h + top + height},
                    {0.02f * t.w, 0.16f * t.h + top + height}});
}

void AddWideTowerBody(Tower& t) { AddTowerBody(t, 0.4f); }
void AddRuledTowerBody(Tower& t) { AddTowerBody(t, 0.3f); }
void AddNarrowTowerBody(Tower& t) { AddTowerBody(t, 0.2f); }

void AddBandsAndStrips(Tower& t) {
  if (t.rows <= 5) return;
  const float s = 0.92f * t.h / static_cast<float>(3 * t.rows);
  for (int row = 0; row <= t.rows - 6; ++row)
    if (row != 2 && row != 3) AddBand(t, 0.38f, 3 * s * static_cast<float>(row), s);
  const float pane = Part(0.4f / 3, t.columns), strip = Part(0.2f * t.w, t.columns);
  if (t.rows >= 8)
    AddWindows(t, {0.03f, pane, 3 * pane, 0.16f + 6 * s / t.h, -0.05f}, t.columns - 1, 1, 4 * s, 0);
  for (int i = 1; i <= t.columns - 2; ++i)
    t.sketch.Rect(0.425f * t.w + 3 * strip * static_cast<float>(i), 0.14f * t.h, strip,
                  0.86f * t.h - 6 * strip);
}

void AddRuledWindows(Tower& t) {
  AddWindows(t, {0.03f, Part(0.1f, t.columns), Part(0.3f, t.columns), 0.13f, -0.067f}, t.columns, 1,
             0.8f * t.h, 0);
  for (int i = 1; i < t.rows; ++i) {
    const float y = 0.08f + Part(0.92f, t.rows) * static_cast<float>(i);
    t.sketch.Line({t.At(0.3f, y), t.At(1, y)});
  }
  for (int i = 1; i < t.columns; ++i) t.Edge(0.3f + Part(0.7f, t.columns) * static_cast<float>(i), 0.08f, 1);
}

void AddTwinWindows(Tower& t) {
  const float s = Part(0.92f * t.h / 3, t.rows), u = Part(0.74f * t.w, t.columns);
  for (int row = 0; row <= t.rows - 5; ++row) {
    const float top = 3 * s * static_cast<float>(row);
    AddBand(t, 0.18f, top, s);
    if (row < 2) {
      t.sketch.Rect(0.22f * t.w, 0.14f * t.h + top, 0.76f * t.w, s);
      continue;
    }
    for (int i = 0; i < t.columns / 2; ++i)
      t.sketch.Rect(0.23f * t.w + (static_cast<float>(2 * i) + (i % 2 == 0 ? 1 : 0)) * u, 0.14f * t.h + top,
                    u, 2 * s);
  }
}

// --- Blocks standing on a corner, with a frame around both faces ---

struct CornerBlock {
  Tower& t;
  float corner;
  float backCorner;

  float Top(float across) const {
    return across <= corner ? 0.2f + 0.02f * across / corner
                            : 0.22f - 0.04f * (across - corner) / (1 - corner);
  }
  float Bottom(float across) const {
    return across <= corner ? 0.98f + 0.02f * across / corner : 1 - 0.04f * (across - corner) / (1 - corner);
  }
  float Frame() const { return 0.04f * std::min(t.w, t.h); }
  // Along a face, `below` units under its upper edge or over its lower one.
  void Slope(float from, float to, float below) const {
    t.sketch.Line({{from * t.w, Top(from) * t.h + below}, {to * t.w, Top(to) * t.h + below}});
  }
  void Mullion(float across, float below) const {
    t.sketch.Line(
        {{across * t.w, Top(across) * t.h + below}, {across * t.w, Bottom(across) * t.h - Frame()}});
  }
};

// The floors lie a little behind the frame: far from the corner and above the left ones its edge shows.
constexpr float kFrameWidth = 0.04f, kFrameDepth = 0.02f;

void AddCornerBody(const CornerBlock& block) {
  Tower& t = block.t;
  const float corner = block.corner;
  t.Outline({{0, 0.2f}, {corner, 0.22f}, {1, 0.18f}, {1, 0.96f}, {corner, 1}, {0, 0.98f}});
  t.Outline({{0, 0.2f}, {block.backCorner, 0.16f}, {1, 0.18f}, {corner, 0.22f}});
  t.Edge(corner, 0.22f, 1);
}

// Within a frame on both faces.
void AddFloors(const CornerBlock& block, int floors, bool hasLeftMullions) {
  Tower& t = block.t;
  const float left = block.corner - kFrameWidth, right = block.corner + kFrameWidth, end = 1 - kFrameWidth,
              first = kFrameWidth + kFrameDepth, last = end - kFrameDepth, frame = block.Frame(),
              edge = frame + kFrameDepth * t.h;
  for (const float across : {kFrameWidth, left, right, last, end}) block.Mullion(across, frame);
  block.Mullion(first, edge);
  block.Slope(first, left, edge);
  for (const auto& [from, to] : {std::array{kFrameWidth, left}, std::array{right, end}}) {
    block.Slope(from, to, frame);
    t.sketch.Line(
        {{from * t.w, block.Bottom(from) * t.h - frame}, {to * t.w, block.Bottom(to) * t.h - frame}});
  }
  for (int floor = 1; floor <= floors; ++floor)
    for (const auto& [from, to] : {std::array{first, left}, std::array{right, last}})
      block.Slope(from, to, frame + Part(0.78f * t.h, t.rows) * static_cast<float>(floor));
  for (int i = 1; i < t.columns; ++i) {
    const float way = static_cast<float>(i) / static_cast<float>(t.columns);
    block.Mullion(right + (last - right) * way, frame);
    if (hasLeftMullions) block.Mullion(first + (left - first) * way, edge);
  }
}

void AddOfficeBody(Tower& t) { AddCornerBody({t, 0.6f, 0.2f}); }
void AddOfficeFloors(Tower& t) {
  AddFloors({t, 0.6f, 0.2f}, t.rows - 3, false);
  const float top = 0.89f * t.h - kFrameWidth * t.w;
  for (const float left : {0.25f, 0.3f}) t.sketch.Rect(left * t.w, top, 0.05f * t.w, 0.1f * t.h);
}
void AddEvenBody(Tower& t) { AddCornerBody({t, 0.5f, 0.5f}); }
void AddHalfGrid(Tower& t) { AddFloors({t, 0.5f, 0.5f}, t.rows - 2, false); }
void AddGrid(Tower& t) { AddFloors({t, 0.5f, 0.5f}, t.rows - 2, true); }

// --- Pillars and canopy before the office block's door ---

std::vector<VectorPath> EntranceParts(const CDrawObject& shape, const RectF& box) {
  std::vector<VectorPath> parts(5);
  const float w = box.width, h = box.height, top = 0.84f * h - 0.04f * w, back = 0.82f * h - 0.04f * w,
              depth = 0.03f * w;
  auto add = [&, part = size_t{0}](const std::vector<SketchPoint>& corners) mutable {
    Sketch(parts[part++], shape, box).Polygon(corners);
  };
  for (const float left : {0.18f * w, 0.39f * w})
    add({{left, top}, {left + depth, top}, {left + depth, 0.98f * h}, {left, 0.98f * h}});
  add({{0.18f * w, top}, {0.42f * w, top}, {0.42f * w, top + depth}, {0.18f * w, top + depth}});
  add({{0.18f * w, top}, {0.25f * w, back}, {0.46f * w, back}, {0.42f * w, top}});
  add({{0.42f * w, top}, {0.42f * w, top + depth}, {0.46f * w, back + depth}, {0.46f * w, back}});
  return parts;
}

void AddOfficeBlock(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  AddBuilding<AddOfficeBody, AddOfficeFloors>(path, shape, box);
  if (shape.m_fillOn) return;
  for (const VectorPath& part : EntranceParts(shape, box)) path.Append(part);
}

std::vector<ShapePiece> LinesAndEntrance(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  std::vector<ShapePiece> pieces = Lines<AddOfficeBody, AddOfficeFloors>(shape, box, fill);
  for (VectorPath& part : EntranceParts(shape, box)) {
    pieces.push_back(shape.m_fillOn ? FillPiece(std::move(part), fill.Own()) : ShapePiece{std::move(part)});
    pieces.back().pen = EdgePen(shape);
  }
  return pieces;
}

constexpr std::array<ShapeRow, 6> kRows{{
    Building<AddWideTowerBody, AddBandsAndStrips>(1, "Banded tower", {"Window width", 0.15f, 0.05f, 0.5f},
                                                  {"Floor height", 0.025f, 0.02f, 0.2f}),
    Building<AddRuledTowerBody, AddRuledWindows>(2, "Ruled tower", {"Window width", 0.25f, 0.05f, 0.5f},
                                                 {"Floor height", 0.05f, 0.02f, 0.2f}),
    BuildingRow(3, "Office block", AddOfficeBlock, {"Window width", 0.25f, 0.05f, 0.5f},
                {"Floor height", 0.1f, 0.02f, 0.2f}, {110, 110}, BuildingPaint(LinesAndEntrance)),
    Building<AddNarrowTowerBody, AddTwinWindows>(4, "Twin-window tower", {"Window width", 0.2f, 0.05f, 0.5f},
                                                 {"Floor height", 0.025f, 0.02f, 0.2f}),
    Building<AddEvenBody, AddHalfGrid>(5, "Corner tower", {"Window width", 0.1f, 0.05f, 0.5f},
                                       {"Floor height", 0.025f, 0.02f, 0.2f}, {80, 110}),
    Building<AddEvenBody, AddGrid>(6, "Gridded tower", {"Window width", 0.1f, 0.05f, 0.5f},
                                   {"Floor height", 0.025f, 0.02f, 0.2f}, {80, 110}),
}};

}  // namespace

std::span<const ShapeRow> Buildings() { return kRows; }
