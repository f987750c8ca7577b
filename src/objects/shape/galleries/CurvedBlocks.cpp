#include <array>

#include "objects/shape/galleries/BuildingRows.h"

namespace {

// --- Wide blocks with a rounded corner, ruled by floors that run around it ---

struct CurvedBlock {
  float left;
  float right;

  // A contour at a share of the way from the upper one to the lower one.
  void Add(Tower& t, float way) const {
    const auto between = [&](float upper, float lower) { return upper + (lower - upper) * way; };
    const float corner = between(0.06f, 1), control = between(0.05f, 1.01f), quarter = (right - left) / 4;
    t.sketch.Lines({t.At(0, between(0.12f, 0.94f)), t.At(left, corner)})
        .Bezier(t.At(left, corner), t.At(left + quarter, control), t.At(right - quarter, control),
                t.At(right, corner))
        .Lines({t.At(1, between(0.12f, 0.88f))});
  }
  float Upper(float across) const {
    if (across <= left) return 0.12f - 0.06f * across / left;
    return across < right ? 0.06f : 0.06f + 0.06f * (across - right) / (1 - right);
  }
  float Lower(float across) const {
    if (across <= left) return 0.94f + 0.06f * across / left;
    return across < right ? 1 : 1 - 0.12f * (across - right) / (1 - right);
  }
};

void AddCurvedBody(Tower& t, const CurvedBlock& block) {
  t.sketch.Begin();
  block.Add(t, 0);
  const float quarter = (block.right - block.left) / 4;
  t.sketch.Lines({t.At(1, 0.88f), t.At(block.right, 1)})
      .Bezier(t.At(block.right, 1), t.At(block.right - quarter, 1.01f), t.At(block.left + quarter, 1.01f),
              t.At(block.left, 1))
      .Lines({t.At(0, 0.94f)})
      .Close();
  for (const float across : {block.left, block.right}) t.Edge(across, 0.06f, 1);
}

void AddCurvedFloors(Tower& t, const CurvedBlock& block, float spacing) {
  for (int floor = 1; floor < t.rows; ++floor)
    t.sketch.TurnBack([&] {
      t.sketch.Begin();
      block.Add(t, static_cast<float>(floor) / static_cast<float>(t.rows));
    });
  if (t.columns <= 0) return;
  const float step = Part(spacing, t.columns);
  for (float across = step; across < block.left; across += step)
    t.Edge(across, block.Upper(across), block.Lower(across));
  for (float across = block.right + step; across < 1; across += step)
    t.Edge(across, block.Upper(across), block.Lower(across));
}

constexpr CurvedBlock kFrontCurve{0.3f, 0.5f}, kSideCurve{0.6f, 0.8f};
void AddFrontCurvedBody(Tower& t) { AddCurvedBody(t, kFrontCurve); }
void AddFrontCurvedFloors(Tower& t) { AddCurvedFloors(t, kFrontCurve, 0.3f); }
void AddSideCurvedBody(Tower& t) { AddCurvedBody(t, kSideCurve); }
void AddSideCurvedFloors(Tower& t) { AddCurvedFloors(t, kSideCurve, 0.2f); }

// --- Towers with a clock ---

void AddStack(Tower& t, std::initializer_list<RectF> storeys) {
  for (const RectF& storey : storeys)
    t.sketch.Rect(storey.x * t.w, storey.y * t.h, storey.width * t.w, storey.height * t.h);
}

void AddClockFace(Tower& t, float middle) {
  t.sketch.Circle(t.At(0.5f, middle), 0.09f * t.h);
  const SketchPoint centre = t.At(0.5f, middle);
  t.sketch.Line({centre, {centre.x + 0.035f * t.h, centre.y}});
  t.sketch.Line({centre, {centre.x, centre.y - 0.03f * t.h}});
}

void AddMast(Tower& t) { t.sketch.Rect(t.w / 2 - 0.5f, 0, 1, 0.08f * t.h); }

void AddClockTower(Tower& t) {
  AddMast(t);
  t.Outline({{0.15f, 0.16f}, {0.5f, 0.08f}, {0.85f, 0.16f}});
  AddStack(t, {{0.15f, 0.16f, 0.7f, 0.1f},
               {0.1f, 0.26f, 0.8f, 0.06f},
               {0.05f, 0.32f, 0.9f, 0.6f},
               {0, 0.92f, 1, 0.08f}});
  AddClockFace(t, 0.21f);
}

void AddSpireTower(Tower& t) {
  AddMast(t);
  t.sketch.Begin()
      .Bezier(t.At(0.48f, 0.08f), t.At(0.46f, 0.08f), t.At(0.46f, 0.2f), t.At(0.3f, 0.2f))
      .Lines({t.At(0.3f, 0.24f), t.At(0.7f, 0.24f), t.At(0.7f, 0.2f)})
      .Bezier(t.At(0.7f, 0.2f), t.At(0.54f, 0.2f), t.At(0.54f, 0.08f), t.At(0.52f, 0.08f))
      .Close();
  AddStack(t, {{0.25f, 0.24f, 0.5f, 0.1f}, {0.2f, 0.34f, 0.6f, 0.58f}, {0, 0.92f, 1, 0.08f}});
  AddClockFace(t, 0.29f);
  t.sketch.Begin()
      .Bezier(t.At(0.4f, 0.4f), t.At(0.45f, 0.35f), t.At(0.55f, 0.35f), t.At(0.6f, 0.4f))
      .Bezier(t.At(0.6f, 0.85f), t.At(0.55f, 0.9f), t.At(0.45f, 0.9f), t.At(0.4f, 0.85f))
      .Close();
}

template <TowerPart add>
void AddWhole(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.Append(Drawn(add, shape, box));
}

constexpr ShapePaint kSolid{.isWinding = true};

constexpr std::array<ShapeRow, 4> kRows{{
    Building<AddFrontCurvedBody, AddFrontCurvedFloors>(13, "Curved block",
                                                       {"Window width", 0.15f, 0.05f, 0.5f},
                                                       {"Floor height", 0.06f, 0.02f, 0.2f}, {110, 90}),
    Building<AddSideCurvedBody, AddSideCurvedFloors>(14, "Curved block, side",
                                                     {"Window width", 0.2f, 0.05f, 0.5f},
                                                     {"Floor height", 0.06f, 0.02f, 0.2f}, {110, 90}),
    BuildingRow(15, "Clock tower", AddWhole<AddClockTower>, 0.1f, 0.025f, {50, 110}, {}, {}),
    BuildingRow(16, "Spire tower", AddWhole<AddSpireTower>, 0.1f, 0.025f, {50, 110}, kSolid, {}),
}};

}  // namespace

std::span<const ShapeRow> CurvedBlocks() { return kRows; }
