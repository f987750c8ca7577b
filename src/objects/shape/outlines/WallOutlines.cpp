#include "objects/shape/outlines/WallOutlines.h"

#include <array>
#include <utility>

#include "objects/shape/outlines/PlanParts.h"

namespace {

void AddWholeBox(Sketch& plan, int w, int h) { plan.Rect(0, 0, w, h); }

struct Cuts {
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
  plan.Polygon({{0, 0},
                {cut.across, 0},
                {cut.across, cut.above},
                {w, cut.above},
                {w, cut.below},
                {cut.across, cut.below},
                {cut.across, h},
                {0, h}});
}

// A straight piece lies, stands or runs from corner to corner, as its box is flat, narrow or neither.
constexpr int kFlat = 5;

void AddStraightWall(Sketch& plan, int w, int h) {
  if (h <= kFlat) {
    plan.Polygon({{0, h / 2 - 2}, {w, h / 2 - 2}, {w, h / 2 + 2}, {0, h / 2 + 2}});
  } else if (w <= kFlat) {
    plan.Polygon({{w / 2 - 2, 0}, {w / 2 - 2, h}, {w / 2 + 2, h}, {w / 2 + 2, 0}});
  } else {
    plan.Polygon({{2, 0}, {w, h - 2}, {w - 2, h}, {0, 2}});
  }
}

void AddArcWall(Sketch& plan, int w, int h) { plan.Begin().Arc(0, 0, w, h, 180, 180); }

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
  const int y = h / 2, reach = w - 10;
  AddWallEnds(plan, 0, w - kWallEnd, y, kWallEnd);
  plan.Rect(w - 6, y - reach, 2, reach);
  AddSwing(plan, 3, y - reach, 2 * reach, 2 * reach, 180, 90);
}

void AddDoorAjar(Sketch& plan, int w, int h) {
  const int y = h / 2, reach = w - 10;
  AddWallEnds(plan, 0, w - kWallEnd, y, kWallEnd);
  if (reach <= 0) return;
  plan.Begin().Arc(3, y - w, 2 * reach, 2 * w, 180, 60);
  const SketchPoint tip = plan.End();
  plan.Arc(3, y - w, 2 * reach, 2 * w, 240, -60);
  plan.Line({tip, {w - 3, y}});
}

void AddSwingDoor(Sketch& plan, int w, int h) {
  const int y = h / 2, reach = w - 3;
  AddWallEnds(plan, 0, w - 4, y, 4);
  plan.Rect(w - 3, y - reach, 2, reach);
  plan.Rect(w - 3, y, 2, reach);
  AddSwing(plan, 2, y - reach, 2 * reach, 2 * reach, 180, 90);
  AddSwing(plan, 2, y - reach, 2 * reach, 2 * reach, 180, -90);
}

// Two leaves that meet; a negative length hangs the left one down.
void AddLeaves(Sketch& plan, int w, int h, int left, int right) {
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
  plan.Rect(x - 1, y - x + 4, 3, w - 8);
  plan.Rect(4, y - 1, w - 8, 3);
  plan.Ellipse(4, y - x + 4, w - 8, w - 8);
}

// --- Sliding and folding doors ---

void AddSlidingDoor(Sketch& plan, int w, int h) {
  const int y = h / 2;
  AddWallEnds(plan, w / 3, w - kWallEnd, y, kWallEnd);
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
  AddFold(plan, h, 3 * w / 4 - 2, w - 2);
}

void AddPocketDoor(Sketch& plan, int w, int h) {
  const int y = h / 2;
  AddWallEnds(plan, 0, 3 * w / 4 - 3, y, kWallEnd);
  plan.Rect(0, y - 2, w / 3, 2);
  plan.Rect(3 * w / 5, y, 2 * w / 5, 2);
}

void AddRecess(Sketch& plan, int w, int h) {
  plan.Rect(0, h - 8, 3, 8);
  plan.Rect(w - 3, h - 8, 3, 8);
  plan.Line({{3, h}, {3, 0}, {w - 3, 0}, {w - 3, h}});
  plan.Line({{w - 3, h - 8}, {3, h - 8}});
}

// --- Railings, lattices and areas ---

constexpr int kPostStep = 8;

void AddRailing(Sketch& plan, int w, int h) {
  const int y = h / 2, posts = w / kPostStep;
  for (int i = 0; i < posts; ++i) {
    plan.Rect(i * kPostStep, y - 4, 4, 8);
    if (i + 1 < posts) plan.Line({{i * kPostStep + 4, y}, {(i + 1) * kPostStep, y}});
  }
}

void AddLattice(Sketch& plan, int w, int h) {
  const int y = h / 2;
  plan.Rect(0, y - 4, w, 8);
  for (int i = 0; i < w / kPostStep; ++i) plan.Rect(i * kPostStep, y - 1, 4, 3);
}

void AddOpenArea(Sketch& plan, int w, int h) { plan.Line({{0, 0}, {0, h}, {w, h}, {w, 0}}); }
void AddCornerArea(Sketch& plan, int w, int h) { plan.Line({{0, 0}, {0, h}, {w, h}}); }

constexpr std::array<PlanItem, 35> kItems{
    AddWholeBox,      AddCornerRoom,    AddWingedRoom,        AddWholeBox,
    AddCornerRoom,    AddWingedRoom,    AddStraightWall,      AddStraightWall,
    AddArcWall,       AddPlainWindow,   AddSlidingWindow,     AddOnePane,
    AddTwoPanes,      AddThreePanes,    AddOpening,           AddDoor,
    AddDoorAjar,      AddSwingDoor,     AddDoubleDoor,        AddUnequalDoor,
    AddOppositeDoors, AddRevolvingDoor, AddSlidingDoor,       AddPartedSlidingDoor,
    AddBypassDoor,    AddFoldingDoor,   AddDoubleFoldingDoor, AddPocketDoor,
    AddRecess,        AddRailing,       AddLattice,           AddWholeBox,
    AddOpenArea,      AddCornerArea,    AddWholeBox};

// In a tall box windows and sliding doors stand upright. A hinged door spans the box's width as long as its
// leaf has room there.
bool IsUpright(int kind, int w, int h) {
  constexpr int kNarrowestDoor = 20;
  if (kind < 10 || kind > 29) return false;
  const bool isHinged = kind >= 16 && kind <= 22;
  return isHinged ? w < kNarrowestDoor && h > w : h >= w;
}

// Calls `draw` with the item's plan and its length and thickness along the wall.
template <class Draw>
void DrawAlongWall(VectorPath& path, const CDrawObject& shape, const RectF& box, Draw draw) {
  Sketch plan(path, shape, box);
  int w = Truncate(box.width), h = Truncate(box.height);
  if (IsUpright(shape.m_subKind, w, h)) {
    plan.SetUpright();
    std::swap(w, h);
  }
  draw(plan, w, h);
}

}  // namespace

void AddWallPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  if (shape.m_subKind >= 1 && shape.m_subKind <= static_cast<int>(kItems.size()))
    DrawAlongWall(path, shape, box, kItems[shape.m_subKind - 1]);
}

void AddWallAxis(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int w = Truncate(box.width), h = Truncate(box.height);
  Sketch plan(path, shape, box);
  if (h <= kFlat) {
    plan.Line({{0, h / 2}, {w, h / 2}});
  } else if (w <= kFlat) {
    plan.Line({{w / 2, 0}, {w / 2, h}});
  } else {
    plan.Line({{0, 0}, {w, h}});
  }
}

void AddWallGap(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  DrawAlongWall(path, shape, box, [kind = shape.m_subKind](Sketch& plan, int w, int h) {
    const int middle = h / 2;
    if (kind >= 12 && kind <= 14) {
      plan.Rect(4, middle - 4, w - 8, 8);
    } else if (kind == 15) {
      plan.Rect(4, middle - 5, w - 8, 10);
    } else if (kind >= 16 && kind <= 21) {
      plan.Rect(3, middle - 5, w - 6, 10);
    } else if (kind == 29) {
      plan.Rect(3, h - 9, w - 6, 10);
    } else {
      plan.Rect(0, middle - 5, w, 10);
    }
  });
}

void AddRailingLinks(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Sketch plan(path, shape, box);
  const int y = Truncate(box.height) / 2, posts = Truncate(box.width) / kPostStep;
  for (int i = 0; i + 1 < posts; ++i) plan.Line({{i * kPostStep + 4, y}, {(i + 1) * kPostStep, y}});
}

void AddCentreLine(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Sketch plan(path, shape, box);
  plan.Line({{0, Truncate(box.height) / 2}, {Truncate(box.width), Truncate(box.height) / 2}});
}
