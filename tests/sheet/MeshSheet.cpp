/*
 * Draws mesh objects made from five outlines, with colours put on their nodes and patches, and
 * then one coloured heart under a list of effects. Path functions produce an outline within a box,
 * FindOutlineForMesh turns it into one that a mesh can be built from, and the colouring works on a
 * copy of the mesh's grid that is handed back before drawing. Both sheets use the colourings in
 * kColourings, the second by position.
 */
#include "Sheet.h"
#include "document/PageState.h"
#include "document/editing/MeshOutlines.h"
#include "objects/mesh/MeshColours.h"
#include "objects/mesh/MeshObject.h"

namespace {

using Colour = std::function<void(MeshGrid&)>;

constexpr ColorRef kRed = MakeColorRef(214, 40, 40), kYellow = MakeColorRef(250, 210, 60),
                   kBlue = MakeColorRef(30, 90, 200), kWhite = MakeColorRef(255, 255, 255);

VectorPath Star(const RectF& box) {
  std::vector<PointF> points;
  for (int i = 0; i < 10; ++i) {
    // Ten points, 36 degrees apart, alternate between the tips at half the box and the notches at
    // a fifth. In a box of 100 by 100 at the origin, point 0 is (50, 0) and point 1 about (61.8,
    // 33.8). A box that isn't square stretches the star.
    const double turn = i * std::numbers::pi / 5, reach = i % 2 == 0 ? 0.5 : 0.2;
    points.push_back({static_cast<float>(box.Centre().x + std::sin(turn) * reach * box.width),
                      static_cast<float>(box.Centre().y - std::cos(turn) * reach * box.height)});
  }
  VectorPath path;
  path.AddPolygon(points);
  return path;
}

// Parts are fractions of the box. They form a chain of Bézier curves, so their number must be 3n +
// 1: the heart has 13 for four curves, the leaf 7 for two. Control points may lie outside 0 to 1,
// as the heart's -0.08 does. The last point repeats the first, and closing the figure joins the
// two.
VectorPath InBox(std::initializer_list<PointF> parts, const RectF& box) {
  std::vector<PointF> points;
  for (const PointF part : parts) points.push_back({box.x + part.x * box.width, box.y + part.y * box.height});
  VectorPath path;
  path.AddBeziers(points);
  path.CloseFigure();
  return path;
}

VectorPath Heart(const RectF& box) {
  return InBox({{0.5f, 0.25f},
                {0.6f, -0.08f},
                {1, -0.08f},
                {1, 0.3f},
                {1, 0.6f},
                {0.65f, 0.75f},
                {0.5f, 1},
                {0.35f, 0.75f},
                {0, 0.6f},
                {0, 0.3f},
                {0, -0.08f},
                {0.4f, -0.08f},
                {0.5f, 0.25f}},
               box);
}

VectorPath Leaf(const RectF& box) {
  return InBox({{0, 1}, {0, 0.2f}, {0.4f, 0}, {1, 0}, {1, 0.7f}, {0.6f, 1}, {0, 1}}, box);
}

VectorPath Rectangle(const RectF& box) {
  VectorPath path;
  path.AddRectangle(box);
  return path;
}

VectorPath Ellipse(const RectF& box) {
  VectorPath path;
  path.AddEllipse(box);
  return path;
}

constexpr struct {
  const char* name;
  VectorPath (*make)(const RectF&);
} kShapes[] = {
    {"rectangle", Rectangle}, {"ellipse", Ellipse}, {"star", Star}, {"heart", Heart}, {"leaf", Leaf}};

SheetCell Cell(const QString& label, VectorPath (*make)(const RectF&), const Colour& colour, float scale) {
  return {
      label, [=](Canvas& canvas, const RectF& box) {
        // The margin comes off before scaling. In a box of 170 by 140, a scale of 0.2 gives an
        // outline of (170 - 8) * 0.2 = 32.4 by 26.4.
        const float margin = 4, width = (box.width - 2 * margin) * scale,
                    height = (box.height - 2 * margin) * scale;
        CMeshObject mesh(FindOutlineForMesh(make({box.x + margin, box.y + margin, width, height})).outline);
        mesh.m_fillOn = true;
        mesh.m_fillColor = MakeColorRef(230, 230, 220);
        // Without the outline, the edge that is seen is that of the mesh colours themselves.
        mesh.m_noOutline = true;
        // The grid is a copy, so the colours reach the mesh only through SetGrid.
        MeshGrid grid = mesh.Grid();
        colour(grid);
        mesh.SetGrid(std::move(grid));
        mesh.Draw(canvas, PageState());
      }};
}

MeshPick Node(int row, int column) { return {MeshPick::Kind::Node, row, column}; }

// The colourings count on a new grid having at least three rows and three columns of nodes.
// std::function is set up at run time, and standing above the entries in this file, the table is
// ready before they are constructed.
const std::pair<const char*, Colour> kColourings[] = {
    {"one node", [](MeshGrid& grid) { ColourPicked(grid, Node(1, 1), kRed); }},
    {"one row",
     [](MeshGrid& grid) {
       ColourPicked(grid, Node(1, 0), kRed);
       ColourPicked(grid, Node(1, 1), kWhite);
       ColourPicked(grid, Node(1, 2), kBlue);
     }},
    {"one patch",
     [](MeshGrid& grid) {
       ColourPicked(grid, {MeshPick::Kind::Patch, 0, 1}, kBlue);
     }},
    {"all nodes",
     [](MeshGrid& grid) {
       constexpr std::array kColours{kRed, kYellow, kBlue, kWhite, kRed, kYellow, kBlue, kWhite, kYellow};
       // Goes through the nodes row by row: i = 5 is row 1, column 2.
       for (int i = 0; i < 9; ++i) ColourPicked(grid, Node(i / 3, i % 3), kColours[static_cast<size_t>(i)]);
     }},
};

const SheetEntry meshes("meshes", [] {
  Sheet sheet{{}, 170, 140};
  for (const auto& [name, make] : kShapes) {
    sheet.rows.emplace_back();
    // Eight cells per shape: four colourings at full size, then the same four at a fifth of it.
    // The label does not tell the sizes apart.
    for (const float scale : {1.0f, 0.2f})
      for (const auto& [colouring, colour] : kColourings)
        sheet.rows.back().push_back(Cell(QStringLiteral("%1, %2").arg(name, colouring), make, colour, scale));
  }
  return sheet;
});

// The effects that meshes take, turned and mirrored ones too.
const SheetEntry effects("mesh effects", [] {
  struct Effect {
    const char* name;
    EffectKind kind;
    int size, variant;
  };
  // The second number goes to both offsets of the effect, the third to its variant.
  constexpr Effect kEffects[] = {
      {"soft shadow", EffectKind::SoftShadow, 6, 0},    {"flat shadow", EffectKind::FlatShadow, 6, 0},
      {"cast shadow", EffectKind::CastShadow, 0, 0},    {"reflection", EffectKind::Reflection, 0, 2},
      {"inner shadow", EffectKind::InnerShadow, 8, 1},  {"soft edge", EffectKind::BevelSoftEdge, 8, 1},
      {"relief", EffectKind::BevelRelief, 8, 2},        {"ring", EffectKind::BevelRing, 8, 5},
      {"plate", EffectKind::BevelReliefPlate, 8, 6},    {"shadow plate", EffectKind::BevelShadowPlate, 8, 7},
      {"side faces", EffectKind::BevelSideFaces, 8, 8},
  };
  Sheet sheet{{}, 130, 130};
  for (const bool isTurned : {false, true}) {
    sheet.rows.emplace_back();
    for (const Effect& effect : kEffects) {
      sheet.rows.back().push_back(
          {effect.name, [=](Canvas& canvas, const RectF& box) {
             // The heart takes 90 by 70 of a cell of 130 by 130. That leaves 20 on either side and
             // 50 below, where shadows and reflections fall.
             CMeshObject mesh(FindOutlineForMesh(Heart({box.x + 20, box.y + 10, 90, 70})).outline);
             MeshGrid grid = mesh.Grid();
             // Index 3 is "all nodes". Changing the order of kColourings changes this sheet too.
             kColourings[3].second(grid);
             mesh.SetGrid(std::move(grid));
             mesh.m_effectKind = effect.kind;
             mesh.m_effectVariant = effect.variant;
             mesh.m_effectOffsetX = mesh.m_effectOffsetY = effect.size;
             // Shadow and light are set for all kinds alike, so that the cells of a row differ
             // only in kind, variant and size.
             mesh.m_shadowDirection = ShadowDirection::BottomRight;
             mesh.m_shadowColor = MakeColorRef(60, 60, 60);
             mesh.m_shadowAlpha = 60;
             mesh.m_lightIntensity = 100;
             mesh.m_lightAngle = 225;
             mesh.m_lightGradient = 50;
             if (isTurned) {
               mesh.m_rotation = 30;
               mesh.m_flipHorizontal = true;
             }
             mesh.Draw(canvas, PageState());
           }});
    }
  }
  return sheet;
});

}  // namespace
