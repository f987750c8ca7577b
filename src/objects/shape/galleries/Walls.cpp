#include <array>

#include "objects/shape/galleries/FloorPlan.h"
#include "objects/shape/outlines/WallOutlines.h"

namespace {

// A wall is 8 units thick: a band of the line colour between black edges.
constexpr float kWall = 8, kBand = 6;

std::vector<Pen> WallPens(const CDrawObject& shape) {
  return {Pen(0xFF000000, kWall), PlanPen(shape, kBand)};
}

std::vector<Pen> BandPen(const CDrawObject& shape) { return {PlanPen(shape, kBand)}; }

std::vector<Pen> NoPens(const CDrawObject&) { return {}; }

// Pieces of wall reach beyond their ends by half their thickness, so that they join in a full corner.
std::vector<ShapePiece> StraightWall(const CDrawObject& shape, const RectF& box, const Brush&) {
  constexpr int kLightWall = 8;
  VectorPath axis;
  AddWallAxis(axis, shape, box);
  std::vector<ShapePiece> pieces;
  for (Pen& pen : shape.m_subKind == kLightWall ? BandPen(shape) : WallPens(shape)) {
    pen.startCap = pen.endCap = LineCap::Square;
    pieces.push_back({axis, {}, pen});
  }
  return pieces;
}

// Floor in place of the wall that the symbol lies on.
std::vector<ShapePiece> Gap(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath gap;
  AddWallGap(gap, shape, box);
  return {{gap, SolidBrush{ToArgb(shape.m_fillColor)}}};
}

std::vector<ShapePiece> RailingLinks(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath links;
  AddRailingLinks(links, shape, box);
  return {{links, {}, PlanPen(shape, kBand)}};
}

std::vector<ShapePiece> LatticeBars(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath bars;
  shape.AddShapePath(bars, box);
  return {{bars, SolidBrush{ToArgb(shape.m_outlineColor)}}};
}

std::vector<ShapePiece> CentreLine(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath line;
  AddCentreLine(line, shape, box);
  Pen pen = PlanPen(shape);
  pen.dashes = {3, 2, 1, 2};
  return {{line, {}, pen}};
}

std::vector<Pen> BoldLine(const CDrawObject& shape) { return {PlanPen(shape, 2)}; }

void CorrectRoom(CDrawObject& shape) { shape.m_fillOn = true; }

void CorrectHatchedRoom(CDrawObject& shape) {
  shape.m_fillOn = true;
  shape.m_fillKind = FillKind::Pattern;
  shape.m_innerColor = shape.m_fillColor;
}

constexpr ShapePaint RoomPaint() {
  ShapePaint paint = PlanPaint(nullptr, nullptr, WallPens);
  paint.isPlain = true;
  return paint;
}

constexpr ShapeRow Room(int kind, const char* name, float adjust1, float adjust2) {
  return {
      kind, name, {adjust1, adjust2}, AddWallPath, {.correct = CorrectRoom}, RoomPaint(), PlanSize(400, 300)};
}

constexpr ShapeRow HatchedRoom(int kind, const char* name, float adjust1, float adjust2) {
  return {kind,
          name,
          {.adjust1 = adjust1, .adjust2 = adjust2, .isHatched = true},
          AddWallPath,
          {.correct = CorrectHatchedRoom},
          PlanPaint(),
          PlanSize(130, 100)};
}

constexpr ShapeRow Item(int kind, const char* name, int width, int height, ShapePaint paint = PlanPaint()) {
  return {kind, name, {.shapeFlag = 0}, AddWallPath, {}, paint, PlanSize(width, height)};
}

// As deep as a wall.
constexpr ShapeRow Flat(int kind, const char* name, int width, ShapePaint paint, int depth = 8) {
  return {kind, name, {.shapeFlag = 0}, AddWallPath, {}, paint, {PlanUnits(width), depth}};
}

constexpr ShapeRow InWall(int kind, const char* name, int width, int depth = 8) {
  return Flat(kind, name, width, PlanPaint(Gap, nullptr, kind == 15 ? DashedLine : ThinLine), depth);
}

// A box as flat as this holds a lying wall.
constexpr int kLying = 4;

void AddWholeBox(VectorPath& path, const CDrawObject&, const RectF& box) { path.AddRectangle(box); }

// Filled over its whole box, open sides or not.
constexpr ShapePaint AreaPaint() {
  ShapePaint paint = PlanPaint();
  paint.filledArea = AddWholeBox;
  return paint;
}

constexpr ShapePaint kWallPaint = PlanPaint(nullptr, StraightWall, NoPens);

// Floor alone, in place of a piece of wall.
constexpr ShapeRow BareGap(int kind) {
  return {kind, "", {.shapeFlag = 0}, nullptr, {}, PlanPaint(Gap), PlanSize(100, 21)};
}

constexpr std::array<ShapeRow, 37> kRows{{
    Room(1, "Room", 0, 0),
    Room(2, "L-shaped room", 0.45f, 0.5f),
    Room(3, "T-shaped room", 0.2f, 0.4f),
    HatchedRoom(4, "Tiled floor", 0.2f, 0.4f),
    HatchedRoom(5, "Tiled floor, L-shaped", 0.45f, 0.5f),
    HatchedRoom(6, "Tiled floor, T-shaped", 0.2f, 0.4f),
    Flat(7, "Wall", 300, kWallPaint, kLying),
    Flat(8, "Light wall", 300, kWallPaint, kLying),
    Item(9, "Arc wall", 300, 300, PlanPaint(nullptr, nullptr, BandPen)),
    InWall(10, "Window", 120),
    InWall(11, "Sliding window", 160),
    InWall(12, "Window, one pane", 100),
    InWall(13, "Window, two panes", 160),
    InWall(14, "Window, three panes", 220),
    InWall(15, "Opening", 110),
    InWall(16, "Door", 100),
    InWall(17, "Door ajar", 100),
    InWall(18, "Swing door", 100),
    InWall(19, "Double door", 190),
    InWall(20, "Unequal double door", 160),
    InWall(21, "Double door, both ways", 190),
    InWall(22, "Revolving door", 220),
    InWall(23, "Sliding door", 240),
    InWall(24, "Parted sliding door", 320),
    InWall(25, "Bypass sliding door", 190),
    InWall(26, "Folding door", 190, 40),
    InWall(27, "Double folding door", 300, 32),
    InWall(28, "Pocket door", 240),
    InWall(29, "Recess", 150, 48),
    Flat(30, "Railing", 300, PlanPaint(nullptr, RailingLinks)),
    Flat(31, "Lattice wall", 300, PlanPaint(LatticeBars)),
    Item(32, "Dashed area", 200, 150, PlanPaint(nullptr, nullptr, DashedLine)),
    Item(33, "Area, open above", 200, 150, AreaPaint()),
    Item(34, "Area, open corner", 200, 150, AreaPaint()),
    Item(35, "Area with centre line", 200, 100, PlanPaint(nullptr, CentreLine, BoldLine)),
    BareGap(36),
    BareGap(37),
}};

}  // namespace

std::span<const ShapeRow> Walls() { return kRows; }
