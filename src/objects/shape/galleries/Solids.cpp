/*
 * Draws boxes, pyramids, prisms and wedges from the box's size and two adjust values, p and q. For
 * a solid one function adds the silhouette with its front edges, another the edges behind, and a
 * third may list the corners of its visible faces, which Shaded paints in shades of the fill. They
 * work out the same corners separately, so a corner moved in one has to be moved in the others.
 * The rows of the table bring the functions together.
 */
#include <array>

#include "objects/shape/galleries/SolidOutlines.h"
#include "objects/shape/galleries/SolidRows.h"
#include "platform/ColourMath.h"

// Boxes, pyramids and wedges.
namespace {

void AddIsometricCube(Solid& s) {
  // The lid is 2 * y high. In 100 by 100 with q = 0.5, y is 25 and the three front edges meet at
  // (50, 50).
  const float x = s.w / 2, y = s.q * s.h / 2;
  s.sketch.Polygon({{0, y}, {x, 0}, {s.w, y}, {s.w, s.h - y}, {x, s.h}, {0, s.h - y}});
  s.Fan({x, 2 * y}, {{s.w, y}, {x, s.h}, {0, y}});
}

void AddTriangularPyramid(Solid& s) {
  // p lifts the side corners and q moves the front one to the left: in 100 by 100, p = 0.3 and q =
  // 0.45 give sides 85 down and a foot 55 across.
  const float side = s.h - s.p * s.h / 2, foot = s.w - s.q * s.w;
  s.sketch.Polygon({{s.w / 2, 0}, {s.w, side}, {foot, s.h}, {0, side}});
  s.sketch.Line({{s.w / 2, 0}, {foot, s.h}});
}

// Corners of the cut through a triangular pyramid: in front, at the right and at the left.
std::array<SketchPoint, 3> TriangularCut(const Solid& s) {
  // The cut is the base triangle shrunk by p, so its edges stay parallel to the base. In 100 by
  // 100 with p = 0.8 and q = 0.55 the corners are (45, 20), (89, 4) and (9, 4): from front to
  // right is (44, -16), which is 0.8 times the base's (55, -20).
  const float front = s.w - s.q * s.w, back = s.p * (1 - s.p) * s.h / 4;
  return {SketchPoint(front, s.p * s.h / 4), SketchPoint(front + s.p * s.q * s.w, back),
          SketchPoint((1 - s.p) * (1 - s.q) * s.w, back)};
}

void AddTruncatedPyramid(Solid& s) {
  const auto [front, right, left] = TriangularCut(s);
  const float side = s.h - s.p * s.h / 4;
  const SketchPoint foot{s.w - s.q * s.w, s.h};
  // `front` is missing here because it lies inside the silhouette; the fan below joins it to the
  // corners around it.
  s.sketch.Polygon({{s.w, side}, right, left, {0, side}, foot});
  s.Fan(front, {foot, right, left});
}

void AddTriangularPrism(Solid& s) {
  // With 100 by 100, p = 0.8 and q = 0.6 the near triangle is (30, 100), (0, 100), (15, 40). The
  // far one is the same, moved by (70, -40).
  const float near = s.q * s.w / 2, rise = s.p * s.h / 2;
  s.sketch.Polygon({{near, s.h}, {0, s.h}, {near / 2, rise}, {s.w - near / 2, 0}, {s.w, s.h - rise}});
  s.sketch.Line({{near, s.h}, {near / 2, rise}});
}

void AddRampPrism(Solid& s) {
  const float near = s.q * s.w / 2, rise = s.p * s.h / 2;
  // The upright side stands at the left, so the near triangle's tip is right above its corner. The
  // line after this is the near end of the slope.
  s.sketch.Polygon({{near, s.h}, {0, s.h}, {0, s.h - rise}, {s.w - near, 0}, {s.w, rise}});
  s.sketch.Line({{near, s.h}, {0, s.h - rise}});
}

void AddSquarePyramid(Solid& s) {
  const SketchPoint tip{s.w / 2, 0}, foot{s.w - s.q * s.w / 2, s.h};
  s.sketch.Polygon({tip, {s.w, s.h - s.p * s.h / 2}, foot, {0, s.h}});
  s.sketch.Line({tip, foot});
}

void AddTruncatedSquarePyramid(Solid& s) {
  const auto [w, h, p, q] = std::array{s.w, s.h, s.p, s.q};
  // The top is the base shrunk by 1 - p. In 100 by 100 with p = q = 0.5, `front` is 50, `back`
  // 37.5, `inset` 25 and `depth` 12.5: the top's front edge runs from 25 to 62.5, half of the
  // base's 75.
  const float front = h - p * h, back = h - 1.5f * p * h + p * p * h / 2, inset = p * w / 2,
              depth = (1 - p) * q * w / 2;
  const SketchPoint right{w - inset, back}, left{inset, front}, corner{w - inset - depth, front},
      foot{w - q * w / 2, h};
  s.sketch.Polygon({right, {w, h - p * h / 2}, foot, {0, h}, left, {inset + depth, back}});
  s.Fan(corner, {foot, right, left});
}

void AddWedge(Solid& s) {
  // These are corners of the isometric box with two of its corners cut away, so the far corner
  // stays and AddBoxBack serves both solids. p has no part in it.
  const SketchPoint foot{s.q * s.w / 2, s.h}, top{s.w, s.h / 4};
  s.sketch.Polygon({foot, {0, 0.75f * s.h}, {s.w - s.q * s.w / 2, 0}, top, {s.w, 0.75f * s.h}});
  s.sketch.Line({foot, top});
}

// --- Edges behind them ---

void AddCubeBack(Solid& s) {
  const float w = s.w, h = s.h, q = s.q;
  // Starts at the one corner that cannot be seen: with 100 by 100 and q = 0.6 it is (40, 60),
  // opposite the front corner (60, 40).
  s.Fan({w - q * w, q * h}, {{w, q * h}, {0, h}, {w - q * w, 0}});
}
void AddBoxBack(Solid& s) {
  const float w = s.w, h = s.h, near = s.q * w / 2;
  s.Fan({w - near, h / 2}, {{w - near, 0}, {w, 0.75f * h}, {0, 0.75f * h}});
}
void AddPyramidBack(Solid& s) {
  const float side = s.h - s.p * s.h / 2;
  s.sketch.Line({{s.w, side}, {0, side}});
}
void AddTruncatedBack(Solid& s) {
  // Halved twice to match the side corners of AddTruncatedPyramid, which lie p * h / 4 above the
  // foot.
  const float side = s.h - s.p * s.h / 2 / 2;
  s.sketch.Line({{s.w, side}, {0, side}});
}
void AddPrismBack(Solid& s) {
  const float w = s.w, h = s.h, rise = s.p * h / 2, near = s.q * w / 2;
  s.Fan({w - near, h - rise}, {{0, h}, {w, h - rise}, {w - near / 2, 0}});
}
void AddRampBack(Solid& s) {
  const float w = s.w, rise = s.p * s.h / 2, near = s.q * w / 2;
  s.Fan({w - near, rise}, {{0, s.h}, {w - near, 0}, {w, rise}});
}
void AddSquarePyramidBack(Solid& s) {
  const float w = s.w, h = s.h, rise = s.p * h / 2, near = s.q * w / 2;
  s.Fan({near, h - rise}, {{w, h - rise}, {w / 2, 0}, {0, h}});
}
void AddTruncatedSquareBack(Solid& s) {
  const auto [w, h, p, q] = std::array{s.w, s.h, s.p, s.q};
  const float rise = p * h / 2, near = q * w / 2;
  // The first end is the top's far left corner, (inset + depth, back) of AddTruncatedSquarePyramid
  // in another form: p = q = 0.5 gives (37.5, 37.5) in 100 by 100 both ways.
  s.Fan({near, h - rise}, {{(p + q - p * q) * w / 2, h - p * (3 - p) * h / 2}, {0, h}, {w, h - rise}});
}

// --- Faces: plain solids have shaded ones ---

using Corners = std::vector<SketchPoint>;

// The order of faces decides their shades, since Shaded matches both lists by position.
std::vector<Corners> CubeFaces(const Solid& s) {
  const float w = s.w, h = s.h, q = s.q;
  const SketchPoint corner{q * w, h - q * h};
  return {{{0, h}, {0, corner.y}, corner, {corner.x, h}},
          {{corner.x, h}, corner, {w, 0}, {w, q * h}},
          {{0, corner.y}, corner, {w, 0}, {w - q * w, 0}}};
}

std::vector<Corners> BoxFaces(const Solid& s) {
  const float w = s.w, h = s.h, near = s.q * w / 2;
  const SketchPoint corner{near, h / 2};
  return {{{near, h}, {0, 0.75f * h}, {0, h / 4}, corner},
          {{w - near, 0}, {0, h / 4}, corner, {w, h / 4}},
          {{w, h / 4}, {w, 0.75f * h}, {near, h}, corner}};
}

std::vector<Corners> IsometricFaces(const Solid& s) {
  const float w = s.w, h = s.h, y = s.q * h / 2;
  const SketchPoint corner{w / 2, s.q * h};
  return {{{0, y}, corner, {w / 2, h}, {0, h - y}},
          {{0, y}, corner, {w, y}, {w / 2, 0}},
          {corner, {w / 2, h}, {w, h - y}, {w, y}}};
}

std::vector<Corners> PyramidFaces(const Solid& s) {
  const float w = s.w, h = s.h, rise = s.p * h / 2;
  return {{{w / 2, 0}, {w - s.q * w, h}, {0, h - rise}}, {{w / 2, 0}, {w, h - rise}, {w - s.q * w, h}}};
}

std::vector<Corners> TruncatedFaces(const Solid& s) {
  const auto [front, right, left] = TriangularCut(s);
  const float w = s.w, h = s.h, rise = s.p * h / 2;
  const SketchPoint foot{w - s.q * w, h};
  return {
      {front, foot, {0, h - rise / 2}, left}, {front, foot, {w, h - rise / 2}, right}, {front, right, left}};
}

std::vector<Corners> PrismFaces(const Solid& s) {
  const float w = s.w, h = s.h, rise = s.p * h / 2, near = s.q * w / 2;
  // The near triangle comes first and takes the plain fill; the long face gets the second shade.
  return {{{near, h}, {0, h}, {near / 2, rise}},
          {{near, h}, {near / 2, rise}, {w - near / 2, 0}, {w, h - rise}}};
}

std::vector<Corners> RampFaces(const Solid& s) {
  const float w = s.w, h = s.h, rise = s.p * h / 2, near = s.q * w / 2;
  // Here the slope comes first and takes the plain fill, and the near triangle is the darker one.
  return {{{near, h}, {0, h - rise}, {w - near, 0}, {w, rise}}, {{near, h}, {0, h}, {0, h - rise}}};
}

// A negative amount darkens.
Argb Lighter(const CDrawObject& shape, int amount) {
  return ToArgb(LightenWithinRange(shape.m_fillColor, amount));
}

// Shades of the faces, in their order.
using Shades = std::vector<Argb> (*)(const CDrawObject& shape);

std::vector<Argb> BoxShades(const CDrawObject& shape) {
  return {ToArgb(shape.m_fillColor), Lighter(shape, 40), Lighter(shape, -40)};
}
std::vector<Argb> PyramidShades(const CDrawObject& shape) {
  return {ToArgb(shape.m_fillColor), Lighter(shape, -30)};
}
// Prisms have two faces and leave the third shade unused. More shades than faces do no harm, but
// fewer would make Shaded read past the end.
std::vector<Argb> WedgeShades(const CDrawObject& shape) {
  return {ToArgb(shape.m_fillColor), Lighter(shape, -40), Lighter(shape, 20)};
}

template <std::vector<Corners> (*faces)(const Solid&), Shades shades>
std::vector<ShapePiece> Shaded(const CDrawObject& shape, const RectF& box, const FillShades&) {
  std::vector<ShapePiece> pieces;
  // With other kinds of fill there are no pieces, so no face covers the fill below.
  if (shape.m_fillKind != FillKind::Solid) return pieces;
  // Solid wants a path, though the face functions read nothing but its measures.
  VectorPath unused;
  const std::vector<Argb> colors = shades(shape);
  // The temporary Solid is gone before the loop's body runs. That is fine because the corners are
  // returned as values; a face list that pointed into the Solid would not survive.
  for (const Corners& corners : faces(Solid(unused, shape, box))) {
    VectorPath face;
    Sketch(face, shape, box).Polygon(corners);
    // The count before this piece is added is the index of the current face, so a face skipped
    // here would shift the shades of those after it.
    pieces.push_back({std::move(face), SolidBrush{colors[pieces.size()]}});
  }
  return pieces;
}

// The kinds run from 2 to 10 and then jump to 17, so a row's position is not its kind. Rows with
// kHalf pin the first value to 0.5, as their outlines do not read it.
constexpr std::array<ShapeRow, 10> kRows{{
    SolidRow(2, "Cube", AddObliqueBoxPath, {0, {"Front size", 0.6f, 0.2f, 0.9f}}, AddSolid<AddCubeBack>,
             Shaded<CubeFaces, BoxShades>),
    SolidRow(3, "Box", AddIsometricBoxPath, {0.5f, {"Corner", 0.6f, 0.2f, 1}, 0, 45}, AddSolid<AddBoxBack>,
             Shaded<BoxFaces, BoxShades>, kHalf),
    SolidRow(4, "Isometric cube", AddSolid<AddIsometricCube>, {0.5f, {"Lid height", 0.5f, 0.2f, 0.8f}},
             nullptr, Shaded<IsometricFaces, BoxShades>),
    SolidRow(5, "Triangular pyramid", AddSolid<AddTriangularPyramid>,
             {{"Depth", 0.3f, 0.1f, 1}, {"Corner", 0.45f, 0.1f, 0.9f}}, AddSolid<AddPyramidBack>,
             Shaded<PyramidFaces, PyramidShades>),
    SolidRow(6, "Truncated triangular pyramid", AddSolid<AddTruncatedPyramid>,
             {{"Cut height", 0.8f, 0.2f, 0.95f}, {"Corner", 0.55f, 0.1f, 0.9f}}, AddSolid<AddTruncatedBack>,
             Shaded<TruncatedFaces, WedgeShades>),
    SolidRow(7, "Triangular prism", AddSolid<AddTriangularPrism>,
             {{"Depth", 0.8f, 0.1f, 1}, {"Width", 0.6f, 0.2f, 1}}, AddSolid<AddPrismBack>,
             Shaded<PrismFaces, WedgeShades>),
    SolidRow(8, "Right-angled prism", AddSolid<AddRampPrism>,
             {{"Depth", 0.8f, 0.1f, 1}, {"Width", 0.6f, 0.2f, 1}}, AddSolid<AddRampBack>,
             Shaded<RampFaces, WedgeShades>),
    SolidRow(9, "Square pyramid", AddSolid<AddSquarePyramid>,
             {{"Depth", 0.2f, 0.1f, 1}, {"Corner", 0.4f, 0.1f, 1}, 0, 180}, AddSolid<AddSquarePyramidBack>),
    SolidRow(10, "Truncated pyramid", AddSolid<AddTruncatedSquarePyramid>,
             {{"Cut height", 0.5f, 0.1f, 0.9f}, {"Corner", 0.5f, 0.1f, 1}, 0, 45},
             AddSolid<AddTruncatedSquareBack>),
    SolidRow(17, "Wedge", AddSolid<AddWedge>, {0.6f, {"Corner", 0.6f, 0.2f, 1}, 0, 45}, AddSolid<AddBoxBack>,
             nullptr, kHalf),
}};

}  // namespace

std::span<const ShapeRow> Solids() { return kRows; }
