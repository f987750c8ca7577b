#include <array>

#include "objects/base/FlowerMotifs.h"
#include "objects/shape/galleries/Outlines.h"

// Places are percent of the box.
namespace {

struct Leaf {
  PointF At(PointF percent) const {
    return {box.x + percent.x * box.width / 100, box.y + percent.y * box.height / 100};
  }
  void Curve(const std::vector<PointF>& percents) {
    std::vector<PointF> points;
    for (const PointF percent : percents) points.push_back(At(percent));
    path.AddCurve(points);
  }
  // Two curves that bow apart, `bulge` in shares of the length.
  void Leaflet(PointF base, PointF tip, float bulge) {
    const PointF along = tip - base, across{-along.y * bulge, along.x * bulge};
    path.StartFigure();
    Curve({base, base + along * 0.3f + across, base + along * 0.7f + across * 0.8f, tip});
    Curve({tip, base + along * 0.7f - across * 0.8f, base + along * 0.3f - across, base});
    path.CloseFigure();
  }
  // A thin strip along a curve, `width` units wide.
  void Stem(const std::vector<PointF>& percents, float width) {
    width *= growth;
    std::vector<PointF> left, right;
    for (const PointF percent : percents) {
      left.push_back(At(percent) - PointF{width / 2, 0});
      right.push_back(At(percent) + PointF{width / 2, 0});
    }
    std::ranges::reverse(right);
    path.StartFigure();
    path.AddCurve(left);
    path.AddCurve(right);
    path.CloseFigure();
  }

  VectorPath& path;
  RectF box;
  float growth;  // of what has a size of its own
};

// The right half of a maple leaf from its tip to the stem's foot, counted from the middle. Tips stand twice.
constexpr std::array<PointF, 27> kMapleHalf{
    {{0, 0},   {0, 0},   {6, 12},  {14, 10},     {14, 10},     {11, 20}, {9, 32},     {19, 24}, {25, 15},
     {25, 15}, {29, 22}, {40, 21}, {40, 21},     {40, 28},     {50, 32}, {50, 32},    {40, 38}, {43, 46},
     {43, 46}, {33, 52}, {26, 60}, {32.75f, 68}, {32.75f, 68}, {18, 68}, {4.25f, 71}, {4, 84},  {5, 95}}};

void AddMaple(VectorPath& path, const Leaf& leaf, auto place) {
  std::vector<PointF> right, left;
  for (const PointF point : kMapleHalf) {
    right.push_back(leaf.At(place(PointF{50 + point.x, point.y})));
    left.push_back(leaf.At(place(PointF{50 - point.x, point.y})));
  }
  std::ranges::reverse(left);
  path.StartFigure();
  path.AddCurve(right);
  path.AddCurve(left);
  path.CloseFigure();
}

void AddTiltedMaple(Leaf& leaf) {
  AddMaple(leaf.path, leaf, [](PointF point) {
    const PointF turned = Polar({}, std::hypot(point.x - 50, point.y - 50),
                                std::atan2(point.y - 50, point.x - 50) / kRadians - 26);
    return PointF{46 + 0.86f * turned.x, 46 + 0.86f * turned.y};
  });
}

void AddStraightMaple(Leaf& leaf) {
  AddMaple(leaf.path, leaf, [](PointF point) { return point; });
}

void AddOvalLeaf(Leaf& leaf) {
  leaf.path.StartFigure();
  leaf.Curve({{72.5f, 90}, {40, 94}, {20, 75}, {12.5f, 50}, {7.5f, 7.5f}, {0, 0}});
  leaf.Curve({{0, 0}, {12.5f, 3.75f}, {60, 17.5f}, {90, 45}, {92.5f, 72.5f}, {77.5f, 88}});
  leaf.Curve({{77.5f, 88}, {81.25f, 96}, {87.5f, 99}, {80, 100}, {75, 94}, {72.5f, 90}});
  leaf.path.CloseFigure();
}

struct Pair {
  PointF base;
  PointF tips[2];
};

void AddTwig(Leaf& leaf) {
  for (const Pair& pair :
       {Pair{{55, 20}, {{40, 5}, {62.5f, 0}}}, Pair{{57, 40}, {{45, 24}, {67.5f, 25}}},
        Pair{{46.5f, 60}, {{43, 40}, {62.5f, 50}}}, Pair{{45, 82}, {{32.5f, 68}, {58, 65}}}})
    for (const PointF tip : pair.tips) leaf.Leaflet(pair.base, tip, 0.25f);
  leaf.Stem({{55, 20}, {57, 40}, {46.5f, 60}, {45, 82}, {50, 100}}, 2);
}

void AddLongLeaf(Leaf& leaf) {
  leaf.path.StartFigure();
  leaf.Curve({{100, 1}, {65, 6}, {30, 26}, {3, 59}, {9, 88}});
  leaf.Curve({{9, 88}, {7, 95}, {5, 100}, {6.5f, 100}, {8, 95}, {11, 88}});
  leaf.Curve({{11, 88}, {35, 75}, {55, 36}, {80, 10}, {100, 1}});
  leaf.path.CloseFigure();
  const std::vector<PointF> rib{{10, 88}, {15, 75}, {38.5f, 35}, {68.5f, 11}, {100, 1}};
  leaf.path.StartFigure();
  leaf.Curve(rib);
  leaf.Curve({rib.rbegin(), rib.rend()});
}

void AddSprig(Leaf& leaf) {
  for (const Pair& pair : {Pair{{45, 20}, {{30, 5}, {50, 0}}}, Pair{{45, 35}, {{28, 17}, {60, 10}}},
                           Pair{{47.5f, 50}, {{27, 35}, {68, 30}}}, Pair{{55, 72}, {{26, 54}, {80, 50}}},
                           Pair{{67.5f, 95}, {{25, 78}, {95, 68}}}})
    for (const PointF tip : pair.tips) leaf.Leaflet(pair.base, tip, 0.2f);
  const std::vector<PointF> stem{{45, 20}, {45, 35}, {47.5f, 50}, {55, 72}, {67.5f, 95}, {69, 100}};
  leaf.path.StartFigure();
  leaf.Curve(stem);
  leaf.Curve({stem.rbegin(), stem.rend()});
}

void AddThreeLeaves(Leaf& leaf) {
  leaf.path.StartFigure();
  leaf.Curve({{55, 43}, {47.5f, 40}, {42.5f, 34}, {42, 15}, {56.5f, 2}, {59, 0}});
  leaf.Curve({{59, 0}, {60, 4}, {69, 14}, {70, 24}, {63, 38}, {55, 43}});
  leaf.path.CloseFigure();
  for (const bool isRight : {false, true}) {
    const auto mirrored = [&](std::vector<PointF> points) {
      if (isRight)
        for (PointF& point : points) point.x = 100 - point.x;
      return points;
    };
    leaf.path.StartFigure();
    leaf.Curve(mirrored({{50, 62}, {42, 49}, {34, 44}, {20, 42.5f}, {6, 45.8f}, {4, 46}}));
    leaf.Curve(mirrored({{4, 46}, {6, 48}, {17, 60}, {25, 64.2f}, {42, 62}, {50, 62}}));
    leaf.path.CloseFigure();
  }
  leaf.Stem({{55, 43}, {52.5f, 50}, {50, 62}, {47.5f, 92}}, 2.5f);
}

// --- A fir: as wide as the box and as tall as its width asks for ---

RectF ConiferTrunk(const RectF& box) {
  const float w = box.width;
  const PointF middle = box.Centre();
  return {middle.x - w / 16, middle.y + 0.22f * w, w / 8, 0.4f * w};
}

void AddConiferPath(VectorPath& path, const CDrawObject&, const RectF& box) {
  path.AddRectangle(ConiferTrunk(box));
  std::vector<PointF> crown;
  for (const PointF point : kFirCrown) crown.push_back(box.Centre() + point * box.width);
  path.AddClosedCurve(crown);
}

std::vector<ShapePiece> Trunk(const CDrawObject&, const RectF& box, const FillShades&) {
  VectorPath trunk;
  trunk.AddRectangle(ConiferTrunk(box));
  return {{trunk, SolidBrush{0xFFB56C30}}};
}

// --- The gallery ---

template <void (*add)(Leaf& leaf)>
void Drawn(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Leaf leaf{path, box, shape.m_growth};
  add(leaf);
}

template <void (*add)(Leaf& leaf)>
constexpr ShapeRow Row(int kind, const char* name) {
  return {kind, name, {.shapeFlag = 0}, Drawn<add>};
}

constexpr ShapeRow ConiferRow(int kind, const char* name) {
  return {kind, name, {.shapeFlag = 0}, AddConiferPath, {}, {.piecesAbove = Trunk}, {90, 100}};
}

constexpr std::array<ShapeRow, 8> kRows{{
    Row<AddTiltedMaple>(1, "Tilted maple leaf"),
    Row<AddOvalLeaf>(2, "Oval leaf"),
    Row<AddTwig>(3, "Twig"),
    Row<AddLongLeaf>(4, "Long leaf"),
    Row<AddSprig>(5, "Sprig"),
    Row<AddThreeLeaves>(6, "Three leaves"),
    ConiferRow(7, "Conifer"),
    Row<AddStraightMaple>(8, "Maple leaf"),
}};

// The same tree, which the gallery shows among the leaves.
constexpr std::array<ShapeRow, 1> kConifer{ConiferRow(1, "")};

}  // namespace

std::span<const ShapeRow> Leaves() { return kRows; }
std::span<const ShapeRow> Conifer() { return kConifer; }
