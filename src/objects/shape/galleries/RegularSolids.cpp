#include <array>

#include "objects/shape/galleries/SolidRows.h"

namespace {

// --- Solids between two regular polygons ---

struct Ring {
  SketchPoint At(float angle) const {
    return {centre.x + radiusX * std::cos(angle * kRadians), centre.y + radiusY * std::sin(angle * kRadians)};
  }

  PointF centre;
  float radiusX;
  float radiusY;
};

// Front and back, or bottom and top, with a corner at `first` and then every `step` degrees.
struct Rings {
  Ring near;
  Ring far;
  float first;
  float step;

  int Count() const { return static_cast<int>(360 / step); }
  float Angle(int corner) const { return first + step * static_cast<float>(corner); }
};

Rings FrustumRings(const Solid& s, float first, float step) {
  return {{{s.w / 2, 0.8f * s.h}, s.w / 2, s.p * s.h / 4},
          {{s.w / 2, 0.2f * s.h}, s.q * s.w / 2, s.p * s.q * s.h / 4},
          first,
          step};
}

// The front one touches the box's left and lower edges, the back one the others.
Rings PrismRings(const Solid& s, float first, float step) {
  const float x = s.q * s.w / 2, y = s.q * s.h / 2;
  return {{{x, s.h - y}, x, y}, {{s.w - s.p * x, s.p * y}, s.p * x, s.p * y}, first, step};
}

// The silhouette runs along the far ring's corners from `far` on, then along the near ring's.
void AddSilhouette(Solid& s, const Rings& rings, std::initializer_list<int> far,
                   std::initializer_list<int> near) {
  s.sketch.Begin();
  for (const int corner : far) s.sketch.Lines({rings.far.At(rings.Angle(corner))});
  for (const int corner : near) s.sketch.Lines({rings.near.At(rings.Angle(corner))});
  s.sketch.Close();
}

void AddRing(Solid& s, const Ring& ring, const Rings& rings) {
  for (int i = 0; i < rings.Count(); ++i)
    s.sketch.Line({ring.At(rings.Angle(i)), ring.At(rings.Angle(i + 1))});
}

void AddSides(Solid& s, const Rings& rings, std::initializer_list<int> corners) {
  for (const int corner : corners)
    s.sketch.Line({rings.near.At(rings.Angle(corner)), rings.far.At(rings.Angle(corner))});
}

void AddPentagonalFrustum(Solid& s) {
  const Rings rings = FrustumRings(s, 270, 72);
  AddSilhouette(s, rings, {4, 0, 1}, {1, 2, 3, 4});
  AddRing(s, rings.far, rings);
  AddSides(s, rings, {2, 3});
}

void AddHexagonalFrustum(Solid& s) {
  const Rings rings = FrustumRings(s, 300, 60);
  AddSilhouette(s, rings, {4, 5, 0, 1}, {1, 2, 3, 4});
  AddRing(s, rings.far, rings);
  AddSides(s, rings, {2, 3});
}

void AddOctagonalFrustum(Solid& s) {
  const Rings rings = FrustumRings(s, 292.5f, 45);
  AddSilhouette(s, rings, {6, 7, 0, 1}, {1, 2, 3, 4, 5, 6});
  AddRing(s, rings.far, rings);
  AddSides(s, rings, {2, 3, 4, 5});
}

void AddPentagonalPrism(Solid& s) {
  const Rings rings = PrismRings(s, 270, 72);
  AddSilhouette(s, rings, {4, 0, 1, 2}, {2, 3, 4});
  AddRing(s, rings.near, rings);
  AddSides(s, rings, {0, 1});
}

void AddHexagonalPrism(Solid& s) {
  const Rings rings = PrismRings(s, 0, 60);
  AddSilhouette(s, rings, {4, 5, 0, 1}, {1, 2, 3, 4});
  AddRing(s, rings.near, rings);
  AddSides(s, rings, {5, 0});
}

// --- Edges behind them ---

void AddPentagonalFrustumBack(Solid& s) {
  const Rings rings = FrustumRings(s, 270, 72);
  s.Fan(rings.near.At(270), {rings.near.At(342), rings.near.At(198), rings.far.At(270)});
}
void AddHexagonalFrustumBack(Solid& s) {
  const Rings rings = FrustumRings(s, 300, 60);
  s.Edges({rings.near.At(0), rings.near.At(300), rings.near.At(240), rings.near.At(180)});
  AddSides(s, rings, {0, 5});
}
void AddOctagonalFrustumBack(Solid& s) {
  const Rings rings = FrustumRings(s, 292.5f, 45);
  s.Edges({rings.near.At(-22.5f), rings.near.At(-67.5f), rings.near.At(247.5f), rings.near.At(202.5f)});
  AddSides(s, rings, {0, 7});
}
void AddPentagonalPrismBack(Solid& s) {
  const Rings rings = PrismRings(s, 270, 72);
  s.Edges({rings.far.At(54), rings.far.At(126), rings.far.At(198)});
  AddSides(s, rings, {3});
}
void AddHexagonalPrismBack(Solid& s) {
  const Rings rings = PrismRings(s, 0, 60);
  s.Edges({rings.far.At(60), rings.far.At(120), rings.far.At(180), rings.far.At(240)});
  AddSides(s, rings, {2, 3});
}

// --- Gems ---

enum class Cut { Flat, Round };

template <Cut cut>
void AddGem(Solid& s) {
  constexpr bool isRoundCut = cut == Cut::Round;
  const Ring girdle{{s.w / 2, s.q * s.h / 2}, s.w / 2, s.q * s.h / 2},
      table{{s.w / 2, 0.4f * s.q * s.h}, s.w / 4, s.p * s.q * s.h / 2};
  const SketchPoint tip{s.w / 2, s.h};
  const auto angle = [](int i) { return 22.5f + 45 * static_cast<float>(i); };
  s.sketch.Polygon({girdle.At(-67.5f), girdle.At(-22.5f), girdle.At(22.5f), tip, girdle.At(157.5f),
                    girdle.At(202.5f), girdle.At(247.5f)});
  s.Edges({girdle.At(22.5f), girdle.At(67.5f), girdle.At(112.5f), girdle.At(157.5f)});
  s.Fan(tip, {girdle.At(67.5f), girdle.At(112.5f)});
  for (int i = 0; i < 8; ++i) {
    const SketchPoint rim = girdle.At(angle(i)), next = girdle.At(angle(i + 1)), top = table.At(angle(i));
    s.sketch.Line({rim, top});
    if (isRoundCut) {
      const SketchPoint middle{(rim.x + next.x) / 2, (rim.y + next.y) / 2};
      s.Fan(middle, {top, table.At(angle(i + 1))});
    } else {
      s.sketch.Line({top, table.At(angle(i + 1))});
    }
  }
  if (!isRoundCut) return;
  // Twice, so that it leaves no hole.
  for (int i = 0; i < 2; ++i)
    s.sketch.Ellipse(s.w / 4, table.centre.y - table.radiusY, s.w / 2, 2 * table.radiusY);
}

template <SolidItem add, SolidItem hidden>
constexpr ShapeRow Row(int kind, const char* name, ShapeParameter adjust1, ShapeParameter adjust2) {
  return SolidRow(kind, name, AddSolid<add>, {adjust1, adjust2, 0, 45}, AddSolid<hidden>);
}
template <Cut cut>
constexpr ShapeRow Gem(int kind, const char* name) {
  return SolidRow(kind, name, AddSolid<AddGem<cut>>, {{"Table", 0.5f}, {"Crown", 0.5f, 0.1f, 0.9f}, 0, 45},
                  nullptr);
}

constexpr std::array<ShapeRow, 7> kRows{{
    Row<AddPentagonalFrustum, AddPentagonalFrustumBack>(11, "Pentagonal frustum", {"Depth", 0.5f, 0.1f, 0.9f},
                                                        {"Top size", 0.5f, 0.05f, 1}),
    Row<AddHexagonalFrustum, AddHexagonalFrustumBack>(12, "Hexagonal frustum", {"Depth", 0.5f, 0.1f, 0.9f},
                                                      {"Top size", 0.5f, 0.05f, 1}),
    Row<AddOctagonalFrustum, AddOctagonalFrustumBack>(13, "Octagonal frustum", {"Depth", 0.5f, 0.1f, 0.9f},
                                                      {"Top size", 0.5f, 0.05f, 1}),
    Row<AddPentagonalPrism, AddPentagonalPrismBack>(18, "Pentagonal prism", {"Depth", 0.6f, 0.3f, 1},
                                                    {"Front size", 0.75f, 0.3f, 1}),
    Row<AddHexagonalPrism, AddHexagonalPrismBack>(19, "Hexagonal prism", {"Depth", 0.6f, 0.3f, 1},
                                                  {"Front size", 0.75f, 0.3f, 1}),
    Gem<Cut::Flat>(21, "Gem"),
    Gem<Cut::Round>(22, "Brilliant"),
}};

}  // namespace

std::span<const ShapeRow> RegularSolids() { return kRows; }
