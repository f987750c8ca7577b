/*
 * Draws doors, windows, openings and recesses as plan symbols that sit on a wall and clear the
 * piece of it they cover. The table at the end ties a kind number to a drawing function and to two
 * gap outlines, the second reaching kAside deeper on both sides. For all but the bare gaps,
 * AddInWall runs symbol and gaps alike: it truncates the box to whole units, turns the sketch if
 * the box stands upright and then calls the function. So the drawing functions take w as the
 * length along the wall and h / 2 as its line, except for the recess, whose wall lies at the box's
 * foot.
 */
#include <array>
#include <utility>

#include "objects/shape/FloorPlan.h"
#include "objects/shape/galleries/plans/FloorPlan.h"
#include "objects/shape/galleries/plans/PlanParts.h"

// Doors, windows and openings. They lie on a wall and clear a part of it.
namespace {

// --- Windows and openings: the wall's end on both sides, then what stands between them ---

void AddWallEnds(Sketch& plan, int left, int right, int middle, int width) {
  plan.Rect(left, middle - 4, width, 8);
  plan.Rect(right, middle - 4, width, 8);
}

void AddPlainWindow(Sketch& plan, int w, int h) {
  const int y = h / 2;
  AddWallEnds(plan, 0, w - 4, y, 4);
  plan.Rect(4, y - 1, 3, 3);
  plan.Rect(w - 7, y - 1, 3, 3);
  plan.Line({{7, y}, {w - 7, y}});
}

void AddSlidingWindow(Sketch& plan, int w, int h) {
  // The left sash lies above the wall's line and the right one below it. Both have a post at x - 1
  // to x + 2 and so overlap there: for w = 160 the left one spans 4 to 82, the right one 79 to
  // 156.
  const int x = w / 2, y = h / 2;
  AddWallEnds(plan, 0, w - 4, y, 4);
  plan.Rect(4, y - 2, 3, 2);
  plan.Rect(x - 1, y - 2, 3, 2);
  plan.Rect(w - 7, y, 3, 2);
  plan.Rect(x - 1, y, 3, 2);
  plan.Line({{7, y - 1}, {x - 1, y - 1}});
  plan.Line({{w - 7, y + 1}, {x + 2, y + 1}});
}

void AddPanes(Sketch& plan, int w, int h, int panes) {
  const int y = h / 2;
  AddWallEnds(plan, 0, w - 4, y, 4);
  plan.Rect(4, y - 4, w - 8, 8);
  plan.Line({{4, y}, {w - 4, y}});
  // i starts at 1, so a single pane gets no divider. Dividers are shares of the whole width, wall
  // ends included: w = 220 with three panes puts them at 73 and 146.
  for (int i = 1; i < panes; ++i) plan.Line({{i * w / panes, y - 4}, {i * w / panes, y + 4}});
}
void AddOnePane(Sketch& plan, int w, int h) { AddPanes(plan, w, h, 1); }
void AddTwoPanes(Sketch& plan, int w, int h) { AddPanes(plan, w, h, 2); }
void AddThreePanes(Sketch& plan, int w, int h) { AddPanes(plan, w, h, 3); }

void AddOpening(Sketch& plan, int w, int h) {
  const int y = h / 2;
  plan.Rect(0, y - 4, 4, 8);
  plan.Rect(w - 4, y - 4, 4, 8);
  plan.Line({{4, y - 4}, {w - 4, y - 4}});
  plan.Line({{4, y + 4}, {w - 4, y + 4}});
}

// --- Hinged doors: the leaves stand open, arcs show their way ---

constexpr int kWallEnd = 3;

void AddDoor(Sketch& plan, int w, int h) {
  // The leaf is hinged at the right and stands straight up. For w = 100 it is 90 long, and the
  // swing's circle has its centre at (93, y), so the arc runs from (3, y) at the left wall end up
  // to (93, y - 90). In a box 8 deep y is 4, so the leaf ends at -86, well outside the box.
  const int y = h / 2, reach = w - 10;
  AddWallEnds(plan, 0, w - kWallEnd, y, kWallEnd);
  plan.Rect(w - 6, y - reach, 2, reach);
  AddSwing(plan, 3, y - reach, 2 * reach, 2 * reach, 180, 90);
}

void AddDoorAjar(Sketch& plan, int w, int h) {
  const int y = h / 2, reach = w - 10;
  AddWallEnds(plan, 0, w - kWallEnd, y, kWallEnd);
  // A box 10 units wide or less keeps just its wall ends, since the arc would have no width.
  if (reach <= 0) return;
  plan.Begin().Arc(3, y - w, 2 * reach, 2 * w, 180, 60);
  // The leaf's free end is read between the two arcs: the second one runs back along the first to
  // its start.
  const SketchPoint tip = plan.End();
  plan.Arc(3, y - w, 2 * reach, 2 * w, 240, -60);
  plan.Line({tip, {w - 3, y}});
}

void AddSwingDoor(Sketch& plan, int w, int h) {
  const int y = h / 2, reach = w - 3;
  AddWallEnds(plan, 0, w - 4, y, 4);
  plan.Rect(w - 3, y - reach, 2, reach);
  plan.Rect(w - 3, y, 2, reach);
  // Both arcs start at (2, y) and part there, one up and one down.
  AddSwing(plan, 2, y - reach, 2 * reach, 2 * reach, 180, 90);
  AddSwing(plan, 2, y - reach, 2 * reach, 2 * reach, 180, -90);
}

// Two leaves that meet; a negative length hangs the left one down.
void AddLeaves(Sketch& plan, int w, int h, int left, int right) {
  // The leaves are hinged at the wall ends and reach for each other. w = 190 gives two lengths of
  // 91, so the left arc starts at x = 95 and the right one at 94; the unequal pair at w = 160 has
  // 114 and 38 and meets at 118 and 117.
  const int y = h / 2, down = std::abs(left);
  AddWallEnds(plan, 0, w - kWallEnd, y, kWallEnd);
  plan.Rect(3, left > 0 ? y - left : y, 2, down);
  plan.Rect(w - 6, y - right, 2, right);
  AddSwing(plan, 4 - down, y - down, 2 * down, 2 * down, 0, left > 0 ? -90 : 90);
  AddSwing(plan, w - 5 - right, y - right, 2 * right, 2 * right, 180, 90);
}
void AddDoubleDoor(Sketch& plan, int w, int h) { AddLeaves(plan, w, h, w / 2 - 4, w / 2 - 4); }
void AddUnequalDoor(Sketch& plan, int w, int h) { AddLeaves(plan, w, h, 3 * w / 4 - 6, w / 4 - 2); }
void AddOppositeDoors(Sketch& plan, int w, int h) { AddLeaves(plan, w, h, 4 - w / 2, w / 2 - 4); }

void AddRevolvingDoor(Sketch& plan, int w, int h) {
  const int x = w / 2, y = h / 2;
  AddWallEnds(plan, 0, w - kWallEnd, y, kWallEnd);
  // Cross and circle take their size from w alone and reach past a shallow box: w = 220 gives arms
  // from y - 106 to y + 106.
  plan.Rect(x - 1, y - x + 4, 3, w - 8);
  plan.Rect(4, y - 1, w - 8, 3);
  plan.Ellipse(4, y - x + 4, w - 8, w - 8);
}

// --- Sliding and folding doors ---

void AddSlidingDoor(Sketch& plan, int w, int h) {
  const int y = h / 2;
  AddWallEnds(plan, w / 3, w - kWallEnd, y, kWallEnd);
  // The leaf stands half open: for w = 240 the opening runs from 83 to 237 and the leaf from 0 to
  // 160.
  plan.Rect(0, y - 1, 2 * w / 3, 3);
}

void AddPartedSlidingDoor(Sketch& plan, int w, int h) {
  const int y = h / 2;
  AddWallEnds(plan, w / 6, 5 * w / 6, y, kWallEnd);
  plan.Rect(0, y - 1, w / 3, 3);
  plan.Rect(2 * w / 3, y - 1, w / 3, 3);
}

void AddBypassDoor(Sketch& plan, int w, int h) {
  const int x = w / 2, y = h / 2;
  AddWallEnds(plan, 0, w - kWallEnd, y, kWallEnd);
  plan.Rect(3, y - 2, x, 2);
  plan.Rect(w / 4, y, x, 2);
}

// Two panels, folded upwards between `from` and `to`, each 2 units thick.
void AddFold(Sketch& plan, int h, int from, int to) {
  // The tip rises above the box by half its depth: h = 40 gives top = -20 and foot = 18. The
  // second panel ends at to + 2, so a fold that should end at w needs to = w - 2.
  const int top = -h / 2, foot = h / 2 - 2, middle = (from + to) / 2;
  plan.Polygon({{from, foot}, {middle, top}, {middle + 2, top}, {from + 2, foot}});
  plan.Polygon({{middle + 2, top}, {to + 2, foot}, {to, foot}, {middle, top}});
}

void AddFoldingDoor(Sketch& plan, int w, int h) {
  AddWallEnds(plan, 0, w - kWallEnd, h / 2, kWallEnd);
  AddFold(plan, h, 0, w / 2);
}

void AddDoubleFoldingDoor(Sketch& plan, int w, int h) {
  AddWallEnds(plan, 0, w - kWallEnd, h / 2, kWallEnd);
  AddFold(plan, h, 0, w / 4);
  // Mirrors the left fold: for w = 300 that one covers 0 to 77 and this one 223 to 300.
  AddFold(plan, h, 3 * w / 4 - 2, w - 2);
}

void AddPocketDoor(Sketch& plan, int w, int h) {
  const int y = h / 2;
  AddWallEnds(plan, 0, 3 * w / 4 - 3, y, kWallEnd);
  plan.Rect(0, y - 2, w / 3, 2);
  plan.Rect(3 * w / 5, y, 2 * w / 5, 2);
}

void AddRecess(Sketch& plan, int w, int h) {
  // The wall's part lies along the box's foot and the niche rises above it, so a gap about the
  // box's middle would miss the wall. Hence AddRecessGap.
  plan.Rect(0, h - 8, 3, 8);
  plan.Rect(w - 3, h - 8, 3, 8);
  plan.Line({{3, h}, {3, 0}, {w - 3, 0}, {w - 3, h}});
  plan.Line({{w - 3, h - 8}, {3, h - 8}});
}

// --- Gaps in the wall, 8 to 10 units deep ---

using GapItem = void (*)(Sketch& plan, int w, int h, int more);

// `more` units deeper on both sides.
template <int end, int half = 5>
void AddGap(Sketch& plan, int w, int h, int more) {
  // `end` spares that many units at both sides, `half` is the depth on either side of the wall's
  // line. For h = 8, half = 5 and more = 0 the band runs from -1 to 9, one unit past the symbol's
  // faces; kAside widens it to -5 to 13.
  plan.Rect(end, h / 2 - half - more, w - 2 * end, 2 * (half + more));
}
void AddRecessGap(Sketch& plan, int w, int h, int more) { plan.Rect(3, h - 9 - more, w - 6, 10 + 2 * more); }

// The wall may lie that far from the opening's own line.
constexpr int kAside = 4;

template <GapItem gap, int more>
void AddGapItem(Sketch& plan, int w, int h) {
  // Fixes `more` at compile time, so that a gap gets the signature of a PlanItem and fits
  // AddInWall and AddPlan.
  gap(plan, w, h, more);
}

// --- The gallery ---

// In a tall box windows and sliding doors stand upright. A hinged door spans the box's width as long as its
// leaf has room there.
enum class Leaves { Flat, Hinged };

template <PlanItem add, Leaves leaves>
void AddInWall(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Sketch plan(path, shape, box);
  int w = Truncate(box.width), h = Truncate(box.height);
  // A square box turns flat openings upright but leaves hinged doors lying. After the swap w is
  // the length along the wall in both positions, so the drawing functions need no second case.
  if (leaves == Leaves::Hinged ? w <= kThinOpening && h > w : h >= w) {
    plan.SetUpright();
    std::swap(w, h);
  }
  add(plan, w, h);
}

constexpr ShapePaint OpeningPaint(OutlineFunction gap, OutlineFunction gapReach,
                                  PensFunction pens = ThinLine) {
  ShapePaint paint = PlanPaint(nullptr, nullptr, pens);
  paint.gap = gap;
  paint.gapReach = gapReach;
  paint.isHitInBox = true;
  return paint;
}

struct Form {
  int depth = 8;
  PensFunction pens = ThinLine;
};

template <PlanItem add, GapItem gap = AddGap<0>, Leaves leaves = Leaves::Flat>
constexpr ShapeRow InWall(int kind, const char* name, int width, Form form = {}) {
  // Symbol and gaps share one `leaves` value; with different ones they could turn differently in
  // the same box. The width goes through PlanUnits, the depth is taken as it stands.
  return {kind,
          name,
          {.shapeFlag = 0},
          AddInWall<add, leaves>,
          {},
          OpeningPaint(AddInWall<AddGapItem<gap, 0>, leaves>, AddInWall<AddGapItem<gap, kAside>, leaves>,
                       form.pens),
          {PlanUnits(width), form.depth}};
}

// The default gap spares 3 units at both sides, just where the wall ends of width kWallEnd are
// drawn.
template <PlanItem add, GapItem gap = AddGap<3>>
constexpr ShapeRow Hinged(int kind, const char* name, int width) {
  return InWall<add, gap, Leaves::Hinged>(kind, name, width);
}

// Floor alone, in place of a piece of wall.
constexpr ShapeRow BareGap(int kind) {
  return {kind,
          "",
          {.shapeFlag = 0},
          nullptr,
          {},
          OpeningPaint(AddPlan<AddGapItem<AddGap<0>, 0>>, AddPlan<AddGapItem<AddGap<0>, kAside>>),
          PlanSize(100, 21)};
}

// The size is written out and has to grow with each new row.
constexpr std::array<ShapeRow, 22> kRows{{
    InWall<AddPlainWindow>(10, "Window", 120),
    InWall<AddSlidingWindow>(11, "Sliding window", 160),
    InWall<AddOnePane, AddGap<4, 4>>(12, "Window, one pane", 100),
    InWall<AddTwoPanes, AddGap<4, 4>>(13, "Window, two panes", 160),
    InWall<AddThreePanes, AddGap<4, 4>>(14, "Window, three panes", 220),
    InWall<AddOpening, AddGap<4>>(15, "Opening", 110, {.pens = DashedLine}),
    Hinged<AddDoor>(16, "Door", 100),
    Hinged<AddDoorAjar>(17, "Door ajar", 100),
    Hinged<AddSwingDoor>(18, "Swing door", 100),
    Hinged<AddDoubleDoor>(19, "Double door", 190),
    Hinged<AddUnequalDoor>(20, "Unequal double door", 160),
    Hinged<AddOppositeDoors>(21, "Double door, both ways", 190),
    Hinged<AddRevolvingDoor, AddGap<0>>(22, "Revolving door", 220),
    InWall<AddSlidingDoor>(23, "Sliding door", 240),
    InWall<AddPartedSlidingDoor>(24, "Parted sliding door", 320),
    InWall<AddBypassDoor>(25, "Bypass sliding door", 190),
    InWall<AddFoldingDoor>(26, "Folding door", 190, {.depth = 40}),
    InWall<AddDoubleFoldingDoor>(27, "Double folding door", 300, {.depth = 32}),
    InWall<AddPocketDoor>(28, "Pocket door", 240),
    InWall<AddRecess, AddRecessGap>(29, "Recess", 150, {.depth = 48}),
    BareGap(36),
    BareGap(37),
}};

}  // namespace

std::span<const ShapeRow> WallOpenings() { return kRows; }
