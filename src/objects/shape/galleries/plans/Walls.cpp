/*
 * Draws the rooms, walls, railings and areas of a floor plan and lists them as kinds 1 to 9 and 30
 * to 35. The outline functions work in whole units from the box's top left, and the table pairs
 * each with a ShapePaint that carries pens, extra pieces and, for rooms, walls and fences, a wall
 * line. Rooms use one function as both outline and wall line. Straight walls differ: their outline
 * gets no pens, and StraightWall strokes the axis instead.
 */
#include <array>

#include "objects/shape/FloorPlan.h"
#include "objects/shape/galleries/plans/FloorPlan.h"

namespace {

void AddWholeBox(Sketch& plan, int w, int h) { plan.Rect(0, 0, w, h); }

struct Cuts {
  // Turns the two adjustments, shares of the box, into whole units. `below` is truncated from the
  // difference, not taken as h - above, so the cuts may differ by a unit: h = 101 and a share of
  // 0.2 give above = 20 and below = 80, which leaves 21 underneath.
  Cuts(const CDrawObject& shape, int w, int h)
      : across(Truncate(double{shape.m_adjust2} * w)),
        above(Truncate(double{shape.m_adjust1} * h)),
        below(Truncate(h - double{shape.m_adjust1} * h)) {}

  int across;
  int above;
  int below;
};

void AddCornerRoom(Sketch& plan, int w, int h) {
  const Cuts cut(plan.Shape(), w, h);
  plan.Polygon({{0, 0}, {cut.across, 0}, {cut.across, cut.above}, {w, cut.above}, {w, h}, {0, h}});
}

void AddWingedRoom(Sketch& plan, int w, int h) {
  const Cuts cut(plan.Shape(), w, h);
  // The full height stands at the left, the wing between `above` and `below` at the right. The
  // rows limit the cut height to 0.45, which keeps `above` from passing `below`.
  plan.Polygon({{0, 0},
                {cut.across, 0},
                {cut.across, cut.above},
                {w, cut.above},
                {w, cut.below},
                {cut.across, cut.below},
                {cut.across, h},
                {0, h}});
}

void AddStraightWall(Sketch& plan, int w, int h) {
  // The height is tested first, so a box thin in both directions counts as lying. AddWallAxis
  // makes the same tests in the same order; if just one of them changed, the axis would leave the
  // outline.
  if (h <= kThinWall) {
    plan.Polygon({{0, h / 2 - 2}, {w, h / 2 - 2}, {w, h / 2 + 2}, {0, h / 2 + 2}});
  } else if (w <= kThinWall) {
    plan.Polygon({{w / 2 - 2, 0}, {w / 2 - 2, h}, {w / 2 + 2, h}, {w / 2 + 2, 0}});
  } else {
    plan.Polygon({{2, 0}, {w, h - 2}, {w - 2, h}, {0, 2}});
  }
}

// The upper half of an ellipse, from the middle of the left side to the middle of the right one.
// The box's lower half stays empty.
void AddArcWall(Sketch& plan, int w, int h) { plan.Begin().Arc(0, 0, w, h, 180, 180); }

// --- Railings, lattices and areas ---

constexpr int kPostStep = 8;

void AddRailing(Sketch& plan, int w, int h) {
  // Only whole steps count, and the rest stays bare at the right. w = 30 gives posts at 0, 8 and
  // 16 with links from 4 to 8 and from 12 to 16. The last post has no link, so the railing ends at
  // 20.
  const int y = h / 2, posts = w / kPostStep;
  for (int i = 0; i < posts; ++i) {
    plan.Rect(i * kPostStep, y - 4, 4, 8);
    if (i + 1 < posts) plan.Line({{i * kPostStep + 4, y}, {(i + 1) * kPostStep, y}});
  }
}

void AddLattice(Sketch& plan, int w, int h) {
  const int y = h / 2;
  // The frame spans the whole width, though the bars inside it stop after the last whole step.
  plan.Rect(0, y - 4, w, 8);
  for (int i = 0; i < w / kPostStep; ++i) plan.Rect(i * kPostStep, y - 1, 4, 3);
}

void AddOpenArea(Sketch& plan, int w, int h) { plan.Line({{0, 0}, {0, h}, {w, h}, {w, 0}}); }
void AddCornerArea(Sketch& plan, int w, int h) { plan.Line({{0, 0}, {0, h}, {w, h}}); }

// --- The gallery ---

// A wall is 8 units thick: a band of the line colour between black edges.
constexpr float kWall = 8, kBand = 6;

std::vector<Pen> WallPens(const CDrawObject& shape) {
  // The order counts: the black pen goes first and the band covers its middle, which leaves one
  // unit of black on each side.
  return {Pen(0xFF000000, kWall), PlanPen(shape, kBand)};
}

std::vector<Pen> BandPen(const CDrawObject& shape) { return {PlanPen(shape, kBand)}; }

// For straight walls, whose pieces bring their own pens.
std::vector<Pen> NoPens(const CDrawObject&) { return {}; }

// The line that a straight piece follows.
void AddWallAxis(Sketch& plan, int w, int h) {
  if (h <= kThinWall) {
    plan.Line({{0, h / 2}, {w, h / 2}});
  } else if (w <= kThinWall) {
    plan.Line({{w / 2, 0}, {w / 2, h}});
  } else {
    plan.Line({{0, 0}, {w, h}});
  }
}

// Pieces of wall reach beyond their ends by half their thickness, so that they join in a full corner.
template <PensFunction pens>
std::vector<ShapePiece> StraightWall(const CDrawObject& shape, const RectF& box, const FillShades&) {
  const VectorPath axis = PlanPath(AddWallAxis, shape, box);
  std::vector<ShapePiece> pieces;
  // The vector returned by `pens` lives until the loop ends, so its pens can be changed in place
  // and then copied into the pieces.
  for (Pen& pen : pens(shape)) {
    // The caps add 4 units to the black line but 3 to the band, so a free end gets a black edge
    // one unit wide too.
    pen.startCap = pen.endCap = LineCap::Square;
    pieces.push_back({axis, {}, pen});
  }
  return pieces;
}

// What lies between the posts.
void AddRailingLinks(Sketch& plan, int w, int h) {
  // Uses the same steps and offsets as AddRailing, so that the broad pen fills just the spaces
  // between its posts. The two loops must change together.
  for (int i = 0; i + 1 < w / kPostStep; ++i)
    plan.Line({{i * kPostStep + 4, h / 2}, {(i + 1) * kPostStep, h / 2}});
}

std::vector<ShapePiece> RailingLinks(const CDrawObject& shape, const RectF& box, const FillShades&) {
  return {{PlanPath(AddRailingLinks, shape, box), {}, PlanPen(shape, kBand)}};
}

std::vector<ShapePiece> LatticeBars(const CDrawObject& shape, const RectF& box, const FillShades&) {
  VectorPath bars;
  // Takes the shape's own outline, frame and bars in one path, and fills it with the line colour.
  shape.AddShapePath(bars, box);
  return {{bars, SolidBrush{ToArgb(shape.m_outlineColor)}}};
}

void AddCentreLine(Sketch& plan, int w, int h) { plan.Line({{0, h / 2}, {w, h / 2}}); }

std::vector<ShapePiece> CentreLine(const CDrawObject& shape, const RectF& box, const FillShades&) {
  Pen pen = PlanPen(shape);
  pen.dashes = {3, 2, 1, 2};
  return {{PlanPath(AddCentreLine, shape, box), {}, pen}};
}

std::vector<Pen> BoldLine(const CDrawObject& shape) { return {PlanPen(shape, 2)}; }

void CorrectHatchedRoom(CDrawObject& shape) {
  // Replaces whatever fill kind the shape had, and overwrites the inner colour with the fill
  // colour.
  shape.m_fillKind = FillKind::Pattern;
  shape.m_innerColor = shape.m_fillColor;
}

constexpr ShapePaint RoomPaint(OutlineFunction outline) {
  ShapePaint paint = PlanPaint(nullptr, nullptr, WallPens);
  paint.isFloor = true;
  paint.wallLine = outline;
  return paint;
}

template <PlanItem add>
constexpr ShapeRow Room(int kind, const char* name, ShapeParameter adjust1, ShapeParameter adjust2) {
  return {kind, name, {adjust1, adjust2}, AddPlan<add>, {}, RoomPaint(AddPlan<add>), PlanSize(400, 300)};
}

// What has no walls of its own: tiles, a terrace, a lawn.
constexpr ShapePaint GroundPaint(PiecesFunction detail = nullptr, PensFunction pens = ThinLine) {
  ShapePaint paint = PlanPaint(nullptr, detail, pens);
  // Counts as floor like a room, but sets no wall line.
  paint.isFloor = true;
  return paint;
}

template <PlanItem add>
constexpr ShapeRow HatchedRoom(int kind, const char* name, ShapeParameter adjust1, ShapeParameter adjust2) {
  return {kind,
          name,
          {.adjust1 = adjust1, .adjust2 = adjust2, .isHatched = true},
          AddPlan<add>,
          {.correct = CorrectHatchedRoom},
          GroundPaint(),
          PlanSize(130, 100)};
}

template <PlanItem add>
constexpr ShapeRow Item(int kind, const char* name, Point size, ShapePaint paint = PlanPaint()) {
  return {kind, name, {.shapeFlag = 0}, AddPlan<add>, {}, paint, size};
}

// A box as flat as this holds a lying wall.
constexpr int kLying = 4;

template <PensFunction pens>
constexpr ShapeRow Wall(int kind, const char* name) {
  // The visible wall comes from the pieces alone; pens here would stroke the thin outline as well.
  // The outline is still needed as the shape's form, 4 units thick when lying, which is also the
  // height a new wall gets from kLying.
  ShapePaint paint = PlanPaint(nullptr, StraightWall<pens>, NoPens);
  paint.wallLine = AddPlan<AddWallAxis>;
  paint.isStraightWall = true;
  return Item<AddStraightWall>(kind, name, {PlanUnits(300), kLying}, paint);
}

constexpr ShapePaint ArcWallPaint() {
  ShapePaint paint = PlanPaint(nullptr, nullptr, BandPen);
  paint.wallLine = AddPlan<AddArcWall>;
  return paint;
}

constexpr ShapePaint Fence(ShapePaint paint) {
  // Takes the paint by value and returns the changed copy, so it can wrap another paint within the
  // table. AddRailing and AddLattice step along w whatever the box's proportions, which fits
  // isAlwaysLying.
  paint.wallLine = AddPlan<AddCentreLine>;
  paint.isAlwaysLying = true;
  return paint;
}

// Filled over its whole box, open sides or not.
constexpr ShapePaint AreaPaint() {
  ShapePaint paint = GroundPaint();
  paint.filledArea = AddWholeRectangle;
  return paint;
}

// Numbers 10 to 29, 36 and 37 are taken by the table of wall openings, so a new kind needs a
// number that is free in both.
constexpr std::array<ShapeRow, 15> kRows{{
    Room<AddWholeBox>(1, "Room", 0, 0),
    Room<AddCornerRoom>(2, "L-shaped room", {"Cut height", 0.45f, 0.1f, 0.9f},
                        {"Cut width", 0.5f, 0.1f, 0.9f}),
    Room<AddWingedRoom>(3, "T-shaped room", {"Cut height", 0.2f, 0.05f, 0.45f},
                        {"Cut width", 0.4f, 0.1f, 0.9f}),
    HatchedRoom<AddWholeBox>(4, "Tiled floor", 0.2f, 0.4f),
    HatchedRoom<AddCornerRoom>(5, "Tiled floor, L-shaped", {"Cut height", 0.45f, 0.1f, 0.9f},
                               {"Cut width", 0.5f, 0.1f, 0.9f}),
    HatchedRoom<AddWingedRoom>(6, "Tiled floor, T-shaped", {"Cut height", 0.2f, 0.05f, 0.45f},
                               {"Cut width", 0.4f, 0.1f, 0.9f}),
    Wall<WallPens>(7, "Wall"),
    Wall<BandPen>(8, "Light wall"),
    Item<AddArcWall>(9, "Arc wall", PlanSize(300, 300), ArcWallPaint()),
    Item<AddRailing>(30, "Railing", {PlanUnits(300), 8}, Fence(PlanPaint(nullptr, RailingLinks))),
    Item<AddLattice>(31, "Lattice wall", {PlanUnits(300), 8}, Fence(PlanPaint(LatticeBars))),
    Item<AddWholeBox>(32, "Dashed area", PlanSize(200, 150), GroundPaint(nullptr, DashedLine)),
    Item<AddOpenArea>(33, "Area, open above", PlanSize(200, 150), AreaPaint()),
    Item<AddCornerArea>(34, "Area, open corner", PlanSize(200, 150), AreaPaint()),
    Item<AddWholeBox>(35, "Area with center line", PlanSize(200, 100), GroundPaint(CentreLine, BoldLine)),
}};

}  // namespace

std::span<const ShapeRow> Walls() { return kRows; }
