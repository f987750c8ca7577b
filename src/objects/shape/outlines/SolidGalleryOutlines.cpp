/*
 * Draws solids picked by m_subKind as a silhouette followed by loose lines for the edges in front.
 * AddSolidPath adds both, AddSolidHiddenEdges adds the edges at the back, and SolidFaces and
 * SolidLid return closed pieces that fit the same drawing. They share no computed geometry beyond
 * a few helpers and repeat the corner formulas, so a change to one solid has to be made wherever
 * its number is handled. Points for the sketch are measured from the box's corner, whereas the
 * lying cylinder and the lids work in page coordinates.
 */
#include "objects/shape/outlines/SolidGalleryOutlines.h"

#include <array>

#include "objects/shape/outlines/Sketch.h"
#include "objects/shape/outlines/SolidOutlines.h"

// p and q are the shape's two adjust values. Edges are lines of their own, so that they enclose nothing.
namespace {

// Ties the sketch that draws into the caller's path to the numbers in the formulas. w and h carry
// the box's size without its position, so the box spans 0 to w and 0 to h here. y grows downwards:
// 0 is the top and h the bottom.
struct Solid {
  Solid(VectorPath& path, const CDrawObject& shape, const RectF& box)
      : sketch(path, shape, box), w(box.width), h(box.height), p(shape.m_adjust1), q(shape.m_adjust2) {}

  // Joins neighbours in the list: n points give n - 1 lines and the last is not joined back to the
  // first. Fewer than two points draw nothing.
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

// --- Boxes, pyramids and wedges ---

void AddIsometricCube(Solid& s) {
  // The top face is a rhombus 2 * y high. With w = h = 100 and q = 0.5, y is 25 and the top is (0,
  // 25), (50, 0), (100, 25), (50, 50); the three front edges fan out from (50, 50).
  const float x = s.w / 2, y = s.q * s.h / 2;
  s.sketch.Polygon({{0, y}, {x, 0}, {s.w, y}, {s.w, s.h - y}, {x, s.h}, {0, s.h - y}});
  s.Fan({x, 2 * y}, {{s.w, y}, {x, s.h}, {0, y}});
}

void AddTriangularPyramid(Solid& s) {
  // p lifts the left and right corners of the base, and q slides the front corner from the right
  // end at 0 to the left end at 1.
  const float side = s.h - s.p * s.h / 2, foot = s.w - s.q * s.w;
  s.sketch.Polygon({{s.w / 2, 0}, {s.w, side}, {foot, s.h}, {0, side}});
  s.sketch.Line({{s.w / 2, 0}, {foot, s.h}});
}

// Corners of the cut through a triangular pyramid: in front, at the right and at the left.
std::array<SketchPoint, 3> TriangularCut(const Solid& s) {
  // The cut is the base triangle shrunk by p, so its sides stay parallel to the base. With w = h =
  // 100, p = 0.4 and q = 0.25 the base is (75, 100), (100, 90), (0, 90) and the cut is (75, 10),
  // (85, 6), (45, 6): from the front corner to the right one it is (25, -10) below and (10, -4)
  // above.
  const float front = s.w - s.q * s.w, back = s.p * (1 - s.p) * s.h / 4;
  return {SketchPoint(front, s.p * s.h / 4), SketchPoint(front + s.p * s.q * s.w, back),
          SketchPoint((1 - s.p) * (1 - s.q) * s.w, back)};
}

void AddTruncatedPyramid(Solid& s) {
  const auto [front, right, left] = TriangularCut(s);
  // The lift is p * h / 4 here, half of what the full pyramid uses. SolidFaces and
  // AddSolidHiddenEdges write the same height as h - rise / 2.
  const float side = s.h - s.p * s.h / 4;
  const SketchPoint foot{s.w - s.q * s.w, s.h};
  s.sketch.Polygon({{s.w, side}, right, left, {0, side}, foot});
  s.Fan(front, {foot, right, left});
}

void AddTriangularPrism(Solid& s) {
  // The far triangle is the near one moved by (w - near, -rise). That takes the near triangle's
  // top from (near / 2, rise) to (w - near / 2, 0) and its right corner from (near, h) to (w, h -
  // rise).
  const float near = s.q * s.w / 2, rise = s.p * s.h / 2;
  s.sketch.Polygon({{near, s.h}, {0, s.h}, {near / 2, rise}, {s.w - near / 2, 0}, {s.w, s.h - rise}});
  s.sketch.Line({{near, s.h}, {near / 2, rise}});
}

void AddRampPrism(Solid& s) {
  // Here rise is the height of the right-angled end face, and the far end is that face moved by (w
  // - near, rise - h).
  const float near = s.q * s.w / 2, rise = s.p * s.h / 2;
  s.sketch.Polygon({{near, s.h}, {0, s.h}, {0, s.h - rise}, {s.w - near, 0}, {s.w, rise}});
  s.sketch.Line({{near, s.h}, {0, s.h - rise}});
}

void AddSquarePyramid(Solid& s) {
  // The base is a parallelogram whose fourth corner, (q * w / 2, h - p * h / 2), lies behind the
  // solid; AddSolidHiddenEdges starts from it.
  const SketchPoint tip{s.w / 2, 0}, foot{s.w - s.q * s.w / 2, s.h};
  s.sketch.Polygon({tip, {s.w, s.h - s.p * s.h / 2}, foot, {0, s.h}});
  s.sketch.Line({tip, foot});
}

void AddTruncatedSquarePyramid(Solid& s) {
  const auto [w, h, p, q] = std::array{s.w, s.h, s.p, s.q};
  // The top is the base shrunk by 1 - p. With w = h = 100, p = 0.4 and q = 0.5, front is 60, back
  // 48, inset 20 and depth 15. The base runs back by (25, -20) and the top by (15, -12), which is
  // 0.6 of it, so the edges stay parallel.
  const float front = h - p * h, back = h - 1.5f * p * h + p * p * h / 2, inset = p * w / 2,
              depth = (1 - p) * q * w / 2;
  const SketchPoint right{w - inset, back}, left{inset, front}, corner{w - inset - depth, front},
      foot{w - q * w / 2, h};
  s.sketch.Polygon({right, {w, h - p * h / 2}, foot, {0, h}, left, {inset + depth, back}});
  s.Fan(corner, {foot, right, left});
}

void AddWedge(Solid& s) {
  // Only q shapes this one; the heights are fixed quarters of the box. The sloping face lies
  // between the edge from (0, 0.75 h) to foot and the edge from (w - q * w / 2, 0) to top.
  const SketchPoint foot{s.q * s.w / 2, s.h}, top{s.w, s.h / 4};
  s.sketch.Polygon({foot, {0, 0.75f * s.h}, {s.w - s.q * s.w / 2, 0}, top, {s.w, 0.75f * s.h}});
  s.sketch.Line({foot, top});
}

// --- Solids between two regular polygons ---

struct Ring {
  // Angle 0 points right and 90 down, since y grows downwards; 270 is the top of the ellipse.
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

  // The division is cut to a whole number, so step has to divide 360: 72 gives 5 corners, 60 gives
  // 6 and 45 gives 8.
  int Count() const { return static_cast<int>(360 / step); }
  float Angle(int corner) const { return first + step * static_cast<float>(corner); }
};

Rings FrustumRings(const Solid& s, float first, float step) {
  // Bottom and top ellipses with the same proportions, the top one scaled by q. At p = 0.8 the
  // bottom one is 0.2 h in vertical radius and just reaches the lower edge of the box from its
  // centre at 0.8 h.
  return {{{s.w / 2, 0.8f * s.h}, s.w / 2, s.p * s.h / 4},
          {{s.w / 2, 0.2f * s.h}, s.q * s.w / 2, s.p * s.q * s.h / 4},
          first,
          step};
}

// The front one touches the box's left and lower edges, the back one the others.
Rings PrismRings(const Solid& s, float first, float step) {
  // q sizes the front ring and p scales the back one relative to it. With w = h = 100, q = 0.5 and
  // p = 1, both have radius 25, with centres at (25, 75) and (75, 25).
  const float x = s.q * s.w / 2, y = s.q * s.h / 2;
  return {{{x, s.h - y}, x, y}, {{s.w - s.p * x, s.p * y}, s.p * x, s.p * y}, first, step};
}

// The silhouette runs along the far ring's corners from `far` on, then along the near ring's.
void AddSilhouette(Solid& s, const Rings& rings, std::initializer_list<int> far,
                   std::initializer_list<int> near) {
  // The two slanting sides are not listed: one is the step from the last far corner to the first
  // near one, the other comes from closing the figure. The lists therefore have to start and end
  // on matching corners, as {4, 0, 1} and {1, 2, 3, 4} do.
  s.sketch.Begin();
  for (const int corner : far) s.sketch.Lines({rings.far.At(rings.Angle(corner))});
  for (const int corner : near) s.sketch.Lines({rings.near.At(rings.Angle(corner))});
  s.sketch.Close();
}

void AddRing(Solid& s, const Ring& ring, const Rings& rings) {
  // The last line asks for corner Count(), which is a whole turn past corner 0 and so lands on it
  // again.
  for (int i = 0; i < rings.Count(); ++i)
    s.sketch.Line({ring.At(rings.Angle(i)), ring.At(rings.Angle(i + 1))});
}

void AddSides(Solid& s, const Rings& rings, std::initializer_list<int> corners) {
  for (const int corner : corners)
    s.sketch.Line({rings.near.At(rings.Angle(corner)), rings.far.At(rings.Angle(corner))});
}

void AddPentagonalFrustum(Solid& s) {
  // Corner 0 is the top one at 270 degrees and the numbers run clockwise, so 2 and 3, at 54 and
  // 126 degrees, face the viewer. The whole top ring is visible, and the bottom ring shows from
  // corner 1 round to 4.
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
  // The front ring lies at the lower left, so it is drawn whole and the far ring shows along its
  // upper right. Sides 0 and 1 are in view, 2 and 4 belong to the silhouette, and 3 is left to
  // AddSolidHiddenEdges.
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

// --- Round solids ---

void AddHemisphere(Solid& s) {
  // The dome is half of a circle as wide as the box's smaller side, and the front half of the rim
  // ellipse closes it below. Both share a centre, and the first arc ends at 180 degrees where the
  // second starts. With w = 200, h = 100 and q = 0.5, d is 100, x is 50 and the rim is 25 high.
  const float d = std::min(s.w, s.h), rim = s.q * d / 2, x = (s.w - d) / 2;
  s.sketch.Begin().Arc(x, (s.h - d) / 2, d, d, 0, -180).Arc(x, (s.h - rim) / 2, d, rim, 180, -180).Close();
}

// A piece of the ellipse at one end of the lying cylinder, turned as p says. It is made of a circle that the
// box stretches, so that both ends and the sides stay in line.
VectorPath TurnedArc(const Solid& s, const RectF& ellipse, float start, float sweep) {
  VectorPath arc;
  arc.AddArc({0, 0, 1, 1}, start + 90 * s.p, sweep);
  // Qt applies the step added last first, so the unit circle is scaled and then moved. The other
  // way round, the position would be scaled too.
  arc.Transform(QTransform().translate(ellipse.x, ellipse.y).scale(ellipse.width, ellipse.height));
  return arc;
}
// The front end fills the lower left quarter of the box. The back end is the same ellipse scaled
// by q, set into the upper right corner. `corner` is the box's upper left in page coordinates.
RectF FrontEnd(const Solid& s, PointF corner) { return {corner.x, corner.y + s.h / 2, s.w / 2, s.h / 2}; }
RectF BackEnd(const Solid& s, PointF corner) {
  return {corner.x + s.w - s.q * s.w / 2, corner.y, s.q * s.w / 2, s.q * s.h / 2};
}

void AddLyingCylinder(VectorPath& path, const Solid& s, PointF corner) {
  // The half of the front rim away from the back end and the opposite half of the back rim make
  // the silhouette, with the straight sides where they join. The last two arcs trace the rest of
  // the front rim out and back, so that it encloses nothing.
  path.StartFigure();
  path.Append(TurnedArc(s, FrontEnd(s, corner), 0, 180));
  path.Append(TurnedArc(s, BackEnd(s, corner), 180, 180), true);
  path.CloseFigure();
  path.Append(TurnedArc(s, FrontEnd(s, corner), 180, 180));
  path.Append(TurnedArc(s, FrontEnd(s, corner), 0, -180), true);
}

// --- Gems ---

void AddGem(Solid& s, bool isRoundCut) {
  // The girdle spans the box's width and touches its top edge; the table is half as wide and sits
  // a little higher. With h = 100 and q = 0.5 their centres are at 25 and 20.
  const Ring girdle{{s.w / 2, s.q * s.h / 2}, s.w / 2, s.q * s.h / 2},
      table{{s.w / 2, 0.4f * s.q * s.h}, s.w / 4, s.p * s.q * s.h / 2};
  const SketchPoint tip{s.w / 2, s.h};
  const auto angle = [](int i) { return 22.5f + 45 * static_cast<float>(i); };
  s.sketch.Polygon({girdle.At(-67.5f), girdle.At(-22.5f), girdle.At(22.5f), tip, girdle.At(157.5f),
                    girdle.At(202.5f), girdle.At(247.5f)});
  s.Edges({girdle.At(22.5f), girdle.At(67.5f), girdle.At(112.5f), girdle.At(157.5f)});
  s.Fan(tip, {girdle.At(67.5f), girdle.At(112.5f)});
  // For i = 7 the next corner is at 382.5 degrees, which is 22.5 again, so the ring closes. A
  // round cut joins the middle of each girdle edge to the two nearest table corners; otherwise the
  // table's own eight edges are drawn.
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

using SolidItem = void (*)(Solid& solid);

}  // namespace

void AddSolidPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  constexpr int kFirst = 4;
  // Entry 0 belongs to number 4. The two written nulls stand for 14 and 15, and the last two
  // entries, for 20 and 21, are null because they are left out. The switch below handles those
  // four; other numbers without an entry draw nothing.
  static constexpr std::array<SolidItem, 18> kItems{AddIsometricCube,
                                                    AddTriangularPyramid,
                                                    AddTruncatedPyramid,
                                                    AddTriangularPrism,
                                                    AddRampPrism,
                                                    AddSquarePyramid,
                                                    AddTruncatedSquarePyramid,
                                                    AddPentagonalFrustum,
                                                    AddHexagonalFrustum,
                                                    AddOctagonalFrustum,
                                                    nullptr,
                                                    nullptr,
                                                    AddHemisphere,
                                                    AddWedge,
                                                    AddPentagonalPrism,
                                                    AddHexagonalPrism};
  Solid solid(path, shape, box);
  switch (shape.m_subKind) {
    case 1:
      return AddCylinderPath(path, shape, box);
    case 2:
      return AddObliqueBoxPath(path, shape, box);
    case 3:
      return AddIsometricBoxPath(path, shape, box);
    case 14:
      return AddFrustumPath(path, shape, box);
    case 15:
      return AddBowlPath(path, shape, box);
    case 20:
      return AddLyingCylinder(path, solid, {box.x, box.y});
    case 21:
    case 22:
      return AddGem(solid, shape.m_subKind == 22);
    default:
      break;
  }
  const int item = shape.m_subKind - kFirst;
  if (item >= 0 && item < static_cast<int>(kItems.size()) && kItems[item]) kItems[item](solid);
}

std::vector<VectorPath> SolidFaces(const CDrawObject& shape, const RectF& box) {
  std::vector<VectorPath> faces;
  // Each face gets a path of its own, so that it can be filled separately. The sketch is a
  // temporary and is gone before the path is moved into the list.
  const auto add = [&](const std::vector<SketchPoint>& corners) {
    VectorPath face;
    Sketch(face, shape, box).Polygon(corners);
    faces.push_back(std::move(face));
  };
  VectorPath unused;
  // Needed only for its numbers and for TriangularCut; nothing is drawn into its path.
  const Solid s(unused, shape, box);
  const auto [w, h, p, q] = std::array{s.w, s.h, s.p, s.q};
  const float rise = p * h / 2, near = q * w / 2;
  switch (shape.m_subKind) {
    case 2: {
      // The front corner where the three visible faces meet. With w = h = 100 and q = 0.6 it is
      // (60, 40); its mirror image through the middle of the box, (40, 60), is the corner that
      // AddSolidHiddenEdges uses.
      const SketchPoint corner{q * w, h - q * h};
      add({{0, h}, {0, corner.y}, corner, {corner.x, h}});
      add({{corner.x, h}, corner, {w, 0}, {w, q * h}});
      add({{0, corner.y}, corner, {w, 0}, {w - q * w, 0}});
      break;
    }
    case 3: {
      const SketchPoint corner{near, h / 2};
      add({{near, h}, {0, 0.75f * h}, {0, h / 4}, corner});
      add({{w - near, 0}, {0, h / 4}, corner, {w, h / 4}});
      add({{w, h / 4}, {w, 0.75f * h}, {near, h}, corner});
      break;
    }
    case 4: {
      const SketchPoint corner{w / 2, q * h};
      const float y = q * h / 2;
      add({{0, y}, corner, {w / 2, h}, {0, h - y}});
      add({{0, y}, corner, {w, y}, {w / 2, 0}});
      add({corner, {w / 2, h}, {w, h - y}, {w, y}});
      break;
    }
    case 5:
      add({{w / 2, 0}, {w - q * w, h}, {0, h - rise}});
      add({{w / 2, 0}, {w, h - rise}, {w - q * w, h}});
      break;
    case 6: {
      const auto [front, right, left] = TriangularCut(s);
      const SketchPoint foot{w - q * w, h};
      add({front, foot, {0, h - rise / 2}, left});
      add({front, foot, {w, h - rise / 2}, right});
      add({front, right, left});
      break;
    }
    case 7:
      add({{near, h}, {0, h}, {near / 2, rise}});
      add({{near, h}, {near / 2, rise}, {w - near / 2, 0}, {w, h - rise}});
      break;
    case 8:
      add({{near, h}, {0, h - rise}, {w - near, 0}, {w, rise}});
      add({{near, h}, {0, h}, {0, h - rise}});
      break;
    default:
      break;
  }
  return faces;
}

VectorPath SolidLid(const CDrawObject& shape, const RectF& box) {
  VectorPath lid;
  VectorPath unused;
  switch (shape.m_subKind) {
    case 1:
      lid.AddEllipse({box.x, box.y, box.width, box.height * shape.m_adjust2});
      break;
    case 14:
      lid.AddEllipse(FrustumTop(shape, box));
      break;
    case 15:
      lid.AddEllipse(BowlRim(shape, box));
      break;
    case 20: {
      const Solid s(unused, shape, box);
      // A full turn closes the front end. It starts at the same turned angle as the silhouette's
      // arc.
      lid = TurnedArc(s, FrontEnd(s, {box.x, box.y}), 0, 360);
      lid.CloseFigure();
      break;
    }
    default:
      break;
  }
  return lid;
}

void AddSolidHiddenEdges(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Solid s(path, shape, box);
  const auto [w, h, p, q] = std::array{s.w, s.h, s.p, s.q};
  const float rise = p * h / 2, near = q * w / 2;
  // The edges behind a box, pyramid or prism with three-way corners meet in one hidden corner,
  // hence the fans. Numbers without a case, such as 4 and 15, add nothing.
  switch (shape.m_subKind) {
    case 1:
      s.sketch.Begin().Arc(0, h - q * h, w, q * h, 0, -180);
      break;
    case 2:
      s.Fan({w - q * w, q * h}, {{w, q * h}, {0, h}, {w - q * w, 0}});
      break;
    case 3:
    case 17:
      s.Fan({w - near, h / 2}, {{w - near, 0}, {w, 0.75f * h}, {0, 0.75f * h}});
      break;
    case 5:
      s.sketch.Line({{w, h - rise}, {0, h - rise}});
      break;
    case 6:
      s.sketch.Line({{w, h - rise / 2}, {0, h - rise / 2}});
      break;
    case 7:
      s.Fan({w - near, h - rise}, {{0, h}, {w, h - rise}, {w - near / 2, 0}});
      break;
    case 8:
      s.Fan({w - near, rise}, {{0, h}, {w - near, 0}, {w, rise}});
      break;
    case 9:
      s.Fan({near, h - rise}, {{w, h - rise}, {w / 2, 0}, {0, h}});
      break;
    case 10:
      // The first end is the top's back left corner, (inset + depth, back) in
      // AddTruncatedSquarePyramid, multiplied out. With w = h = 100, p = 0.4 and q = 0.5 both
      // forms give (35, 48).
      s.Fan({near, h - rise}, {{(p + q - p * q) * w / 2, h - p * (3 - p) * h / 2}, {0, h}, {w, h - rise}});
      break;
    case 11: {
      const Rings rings = FrustumRings(s, 270, 72);
      s.Fan(rings.near.At(270), {rings.near.At(342), rings.near.At(198), rings.far.At(270)});
      break;
    }
    case 12: {
      const Rings rings = FrustumRings(s, 300, 60);
      // The angles are written out here but have to stay those of the rings' corners: 0, 300, 240
      // and 180 are corners 1, 0, 5 and 4, the part of the bottom ring that the silhouette leaves
      // out.
      s.Edges({rings.near.At(0), rings.near.At(300), rings.near.At(240), rings.near.At(180)});
      AddSides(s, rings, {0, 5});
      break;
    }
    case 13: {
      const Rings rings = FrustumRings(s, 292.5f, 45);
      s.Edges({rings.near.At(-22.5f), rings.near.At(-67.5f), rings.near.At(247.5f), rings.near.At(202.5f)});
      AddSides(s, rings, {0, 7});
      break;
    }
    case 14:
      s.sketch.Begin().Arc(0, h - q * h, w, q * h, 0, -180);
      break;
    case 16: {
      const float d = std::min(w, h), rim = q * d / 2;
      s.sketch.Begin().Arc((w - d) / 2, (h - rim) / 2, d, rim, 180, 180);
      break;
    }
    case 18: {
      const Rings rings = PrismRings(s, 270, 72);
      s.Edges({rings.far.At(54), rings.far.At(126), rings.far.At(198)});
      AddSides(s, rings, {3});
      break;
    }
    case 19: {
      const Rings rings = PrismRings(s, 0, 60);
      s.Edges({rings.far.At(60), rings.far.At(120), rings.far.At(180), rings.far.At(240)});
      AddSides(s, rings, {2, 3});
      break;
    }
    case 20:
      path.StartFigure();
      // The half of the back rim that the silhouette leaves out, which runs from 180 on for
      // another 180 degrees.
      path.Append(TurnedArc(s, BackEnd(s, {box.x, box.y}), 0, 180));
      break;
    default:
      break;
  }
}
