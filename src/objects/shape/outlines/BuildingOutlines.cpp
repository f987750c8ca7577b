/*
 * Draws sixteen kinds of tall buildings as outlines, picked by the shape's m_subKind from the
 * table kBuildings. A kind has one function for walls and roof and may have a second for windows
 * and floors. Both work on a Tower, which holds the sketch, the box's size and the counts of
 * columns and rows. Body and details may go to one path or to two, as nothing is carried over
 * between them. Nearly all positions are fixed shares of the box, so a details function fits only
 * bodies whose corners and slopes it was written for.
 */
#include "objects/shape/outlines/BuildingOutlines.h"

#include <array>

#include "objects/shape/outlines/Sketch.h"

// Tall buildings in perspective: vertical edges stay vertical, others slope. The adjust values give the
// number of columns and of rows as parts of one. Edges and floors are lines of their own, so that they
// enclose nothing; windows are figures inside the walls, thus gaps in their fill.
namespace {

// An adjust value of 0.3 gives 1 / 0.3 = 3.33 and so 3 columns or rows. Zero and negative values
// give 0, which the drawing functions must cope with.
int CountOf(float ratio) { return ratio > 0 ? Truncate(1 / double{ratio}) : 0; }

// Made anew for each call and writes to the caller's path through its sketch. Points are counted
// from the box's top left corner with y downwards; the box's own x and y go to the sketch alone.
struct Tower {
  Tower(VectorPath& path, const CDrawObject& shape, const RectF& box)
      : sketch(path, shape, box),
        w(box.width),
        h(box.height),
        columns(CountOf(shape.m_adjust1)),
        rows(CountOf(shape.m_adjust2)) {}

  // From shares of the box.
  SketchPoint At(float across, float down) const { return {across * w, down * h}; }
  void Outline(std::initializer_list<PointF> shares) {
    sketch.Begin();
    for (const PointF share : shares) sketch.Lines({At(share.x, share.y)});
    sketch.Close();
  }
  void Edge(float across, float top, float bottom) { sketch.Line({At(across, top), At(across, bottom)}); }
  // A pane whose upper and lower edges sink by `slope` to the right.
  void Pane(float left, float top, float width, float height, float slope) {
    // The slope is a drop per unit of width: at width 10 and slope 0.2 the right corners lie 2
    // lower than the left ones. A negative slope makes the pane rise.
    const float right = left + width, drop = slope * width;
    sketch.Polygon({{left, top}, {right, top + drop}, {right, top + drop + height}, {left, top + height}});
  }

  Sketch sketch;
  float w;
  float h;
  int columns;
  int rows;
};

// Windows in rows and columns on a wall. Lengths are shares of the box; the slope is its height's share on
// the box's whole width.
struct Windows {
  float left;
  float width;
  // From one window's left edge to the next one's, so window and gap together.
  float pitch;
  float top;
  float slope;
};

// Height and row pitch are in box units, unlike the fields of Windows. Counts of zero or below
// draw nothing, so callers may pass columns - 1 or rows - 2 unchecked.
void AddWindows(Tower& t, const Windows& windows, int columns, int rows, float height, float rowPitch) {
  // Turns the shares into units per unit. In a box 100 wide and 200 high, -0.05 becomes -0.1, and
  // a window 30 units further right starts 3 units higher.
  const float slope = windows.slope * t.h / t.w;
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const float shift = windows.pitch * t.w * static_cast<float>(column);
      t.Pane(windows.left * t.w + shift,
             windows.top * t.h + rowPitch * static_cast<float>(row) + slope * shift, windows.width * t.w,
             height, slope);
    }
  }
}

// A count of 0 is taken as 1 to keep the division defined.
float Part(float share, int count) { return share / static_cast<float>(std::max(count, 1)); }

// --- Towers with a narrow left face and a front ---

void AddTowerBody(Tower& t, float corner) {
  t.Outline({{0, 0.12f}, {corner, 0.08f}, {1, 0.08f}, {1, 1}, {corner, 1}, {0, 1}});
  t.Edge(corner, 0.08f, 1);
}

// A band of windows along the left face.
void AddBand(Tower& t, float right, float top, float height) {
  t.sketch.Polygon({{0.02f * t.w, 0.16f * t.h + top},
                    {right * t.w, 0.14f * t.h + top},
                    {right * t.w, 0.14f * t.h + top + height},
                    {0.02f * t.w, 0.16f * t.h + top + height}});
}

// The three bodies differ in where the corner stands, and their details rely on it: bands that end
// at 0.38 need the corner at 0.4.
void AddWideTowerBody(Tower& t) { AddTowerBody(t, 0.4f); }
void AddRuledTowerBody(Tower& t) { AddTowerBody(t, 0.3f); }
void AddNarrowTowerBody(Tower& t) { AddTowerBody(t, 0.2f); }

void AddBandsAndStrips(Tower& t) {
  // Five rows or fewer leave the walls bare. This also keeps a count of 0 out of the division
  // below.
  if (t.rows <= 5) return;
  // A third of a row: a band takes one third and leaves two free.
  const float s = 0.92f * t.h / static_cast<float>(3 * t.rows);
  // Rows 2 and 3 are left out for the tall panes below. With 10 rows the bands are 0, 1 and 4.
  for (int row = 0; row <= t.rows - 6; ++row)
    if (row != 2 && row != 3) AddBand(t, 0.38f, 3 * s * static_cast<float>(row), s);
  const float pane = Part(0.4f / 3, t.columns), strip = Part(0.2f * t.w, t.columns);
  // The panes start at row 2, which is 6 * s down, and are 4 * s high. They end at 10 * s, just
  // where the band of row 3 would have ended.
  if (t.rows >= 8)
    AddWindows(t, {0.03f, pane, 3 * pane, 0.16f + 6 * s / t.h, -0.05f}, t.columns - 1, 1, 4 * s, 0);
  // With 5 columns a strip is 0.04 wide and three of them stand at 0.545, 0.665 and 0.785. Six
  // strip widths stay free at the foot.
  for (int i = 1; i <= t.columns - 2; ++i)
    t.sketch.Rect(0.425f * t.w + 3 * strip * static_cast<float>(i), 0.14f * t.h, strip,
                  0.86f * t.h - 6 * strip);
}

void AddRuledWindows(Tower& t) {
  AddWindows(t, {0.03f, Part(0.1f, t.columns), Part(0.3f, t.columns), 0.13f, -0.067f}, t.columns, 1,
             0.8f * t.h, 0);
  // Starts at 1 because the roof line is already there: 4 rows need three lines, at 0.31, 0.54 and
  // 0.77.
  for (int i = 1; i < t.rows; ++i) {
    const float y = 0.08f + Part(0.92f, t.rows) * static_cast<float>(i);
    t.sketch.Line({t.At(0.3f, y), t.At(1, y)});
  }
  for (int i = 1; i < t.columns; ++i) t.Edge(0.3f + Part(0.7f, t.columns) * static_cast<float>(i), 0.08f, 1);
}

void AddTwinWindows(Tower& t) {
  const float s = Part(0.92f * t.h / 3, t.rows), u = Part(0.74f * t.w, t.columns);
  // The lowest four rows stay empty, so fewer than 5 rows draw nothing.
  for (int row = 0; row <= t.rows - 5; ++row) {
    const float top = 3 * s * static_cast<float>(row);
    AddBand(t, 0.18f, top, s);
    if (row < 2) {
      t.sketch.Rect(0.22f * t.w, 0.14f * t.h + top, 0.76f * t.w, s);
      continue;
    }
    // Even windows start one unit late, which pulls them together in pairs: i from 0 to 3 gives 1,
    // 2, 5 and 6 units. The two of a pair touch, and two units lie between pairs.
    for (int i = 0; i < t.columns / 2; ++i)
      t.sketch.Rect(0.23f * t.w + (static_cast<float>(2 * i) + (i % 2 == 0 ? 1 : 0)) * u, 0.14f * t.h + top,
                    u, 2 * s);
  }
}

// --- Blocks standing on a corner, with a frame around both faces ---

struct CornerBlock {
  Tower& t;
  // Must lie strictly between 0 and 1, since Top and Bottom divide by its distance from either
  // end.
  float corner;
  float backCorner;

  // Follows the upper corners in AddCornerBody, so change both together. With the corner at 0.6, a
  // point at 0.8 is halfway along the right face and gets 0.22 - 0.02 = 0.2.
  float Top(float across) const {
    return across <= corner ? 0.2f + 0.02f * across / corner
                            : 0.22f - 0.04f * (across - corner) / (1 - corner);
  }
  // Runs 0.78 below Top at every point, so the walls are equally high throughout and a floor is
  // the upper edge moved down.
  float Bottom(float across) const {
    return across <= corner ? 0.98f + 0.02f * across / corner : 1 - 0.04f * (across - corner) / (1 - corner);
  }
  float Frame() const { return 0.04f * std::min(t.w, t.h); }
  // Along a face, `below` units under its upper edge or over its lower one.
  void Slope(float from, float to, float below) const {
    t.sketch.Line({{from * t.w, Top(from) * t.h + below}, {to * t.w, Top(to) * t.h + below}});
  }
  void Mullion(float across) const {
    t.sketch.Line(
        {{across * t.w, Top(across) * t.h + Frame()}, {across * t.w, Bottom(across) * t.h - Frame()}});
  }
};

constexpr float kFrameWidth = 0.04f;

void AddCornerBody(const CornerBlock& block) {
  Tower& t = block.t;
  const float corner = block.corner;
  t.Outline({{0, 0.2f}, {corner, 0.22f}, {1, 0.18f}, {1, 0.96f}, {corner, 1}, {0, 0.98f}});
  t.Outline({{0, 0.2f}, {block.backCorner, 0.16f}, {1, 0.18f}, {corner, 0.22f}});
  t.Edge(corner, 0.22f, 1);
}

// Within a frame on both faces.
void AddFloors(const CornerBlock& block, int floors, bool hasLeftMullions) {
  Tower& t = block.t;
  // Each face has a frame of its own, hence a margin on both sides of the corner.
  const float left = block.corner - kFrameWidth, right = block.corner + kFrameWidth, end = 1 - kFrameWidth;
  for (const float across : {kFrameWidth, left, right, end}) block.Mullion(across);
  for (const auto& [from, to] : {std::array{kFrameWidth, left}, std::array{right, end}}) {
    block.Slope(from, to, block.Frame());
    t.sketch.Line({{from * t.w, block.Bottom(from) * t.h - block.Frame()},
                   {to * t.w, block.Bottom(to) * t.h - block.Frame()}});
    // The spacing comes from the rows, while `floors` is the number of lines. Callers pass two or
    // three fewer than the rows, which leaves the lowest ones out.
    for (int floor = 1; floor <= floors; ++floor)
      block.Slope(from, to, block.Frame() + Part(0.78f * t.h, t.rows) * static_cast<float>(floor));
  }
  // Skips both ends, where the frame has its lines. With the corner at 0.6 and 4 columns the right
  // face gets mullions at 0.72, 0.8 and 0.88.
  for (int i = 1; i < t.columns; ++i) {
    const float way = static_cast<float>(i) / static_cast<float>(t.columns);
    block.Mullion(right + (end - right) * way);
    if (hasLeftMullions) block.Mullion(kFrameWidth + (left - kFrameWidth) * way);
  }
}

void AddOfficeBody(Tower& t) { AddCornerBody({t, 0.6f, 0.2f}); }
void AddOfficeFloors(Tower& t) {
  AddFloors({t, 0.6f, 0.2f}, t.rows - 3, false);
  // Two door leaves side by side, from 0.25 to 0.35 of the width. Their middle is also that of the
  // canopy in EntranceParts, which spans 0.18 to 0.42.
  const float top = 0.89f * t.h - kFrameWidth * t.w;
  for (const float left : {0.25f, 0.3f}) t.sketch.Rect(left * t.w, top, 0.05f * t.w, 0.1f * t.h);
}
void AddEvenBody(Tower& t) { AddCornerBody({t, 0.5f, 0.5f}); }
void AddHalfGrid(Tower& t) { AddFloors({t, 0.5f, 0.5f}, t.rows - 2, false); }
void AddGrid(Tower& t) { AddFloors({t, 0.5f, 0.5f}, t.rows - 2, true); }

// --- Towers with dark windows: the body, then the windows apart ---

void AddBoxBody(Tower& t) {
  // The side rises by 0.1 of the height over half the width, which is the slope of -0.2 in
  // AddSideWindows.
  t.Outline({{0, 0.1f}, {0.5f, 0.1f}, {1, 0}, {1, 0.9f}, {0.5f, 1}, {0, 1}});
  t.Outline({{0, 0.1f}, {0.5f, 0}, {1, 0}, {0.5f, 0.1f}});
  t.Edge(0.5f, 0.1f, 1);
}

void AddSideWindows(Tower& t, float top) {
  const float height = Part(0.84f * t.h, t.rows), width = Part(0.44f, t.columns);
  AddWindows(t, {0.53f, width, 1.2f * width, top, -0.2f}, t.columns - 1, t.rows - 2, height, 1.1f * height);
}

void AddGridWindows(Tower& t) {
  const float height = Part(0.84f * t.h, t.rows), width = Part(0.44f, t.columns);
  AddWindows(t, {0.03f, width, 1.2f * width, 0.11f, 0}, t.columns - 1, t.rows - 2, height, 1.1f * height);
  AddSideWindows(t, 0.11f);
}

void AddStripWindows(Tower& t) {
  const float width = Part(0.3f, t.columns), pitch = Part(0.48f, t.columns);
  // Centres the strips on the front, which is 0.5 wide. With 5 columns, four strips span 3 * 0.096
  // + 0.06 = 0.348 and the margin is 0.076.
  const float margin = (0.5f - pitch * static_cast<float>(t.columns - 2) - width) / 2;
  AddWindows(t, {margin, width, pitch, 0.12f, 0}, t.columns - 1, 1, 0.86f * t.h, 0);
  AddSideWindows(t, 0.12f);
}

// The corner between `left` and `right` is rounded; `upper` and `lower` are the heights of its controls.
void AddRoundedBody(Tower& t, float left, float right, float upper, float lower) {
  // A quarter of the rounded part, by which the controls stand in from its ends. Between ends at
  // 0.18, controls at 0.19 let the curve sink to 0.1875 in its middle.
  const float third = (right - left) / 4;
  // Walls and roof both draw this contour, so they meet exactly. The return type is written out
  // because the lambda would otherwise return a copy of the sketch.
  const auto addUpper = [&]() -> Sketch& {
    return t.sketch.Begin()
        .Lines({t.At(0, 0.12f), t.At(left, 0.18f)})
        .Bezier(t.At(left, 0.18f), t.At(left + third, upper), t.At(right - third, upper), t.At(right, 0.18f));
  };
  addUpper()
      .Lines({t.At(1, 0.06f), t.At(1, 0.88f), t.At(right, 1)})
      .Bezier(t.At(right, 1), t.At(right - third, lower), t.At(left + third, lower), t.At(left, 1))
      .Lines({t.At(0, 0.94f)})
      .Close();
  addUpper().Lines({t.At(1, 0.06f), t.At(right, 0)}).Close();
  for (const float across : {left, right}) t.Edge(across, 0.18f, 1);
}
void AddNarrowRoundedBody(Tower& t) { AddRoundedBody(t, 0.3f, 0.5f, 0.19f, 1.01f); }
void AddWideRoundedBody(Tower& t) { AddRoundedBody(t, 0.3f, 0.6f, 0.2f, 1.02f); }

// The slopes follow the walls. The left one drops from 0.12 to 0.18 over 0.3, which is 0.2. The
// right one climbs from 0.18 to 0.06, over 0.5 for -0.24 or over 0.4 for -0.3.
void AddRoundedWindows(Tower& t, float right, float width, float slope) {
  const float height = Part(0.78f * t.h, t.rows), pitch = 1.1f * height;
  AddWindows(t, {0.05f, Part(0.24f, t.columns), Part(0.36f, t.columns), 0.16f, 0.2f}, t.columns / 2 + 1,
             t.rows - 2, height, pitch);
  AddWindows(t, {right, Part(width, t.columns), Part(1.2f * width, t.columns), 0.2f, slope}, t.columns - 1,
             t.rows - 2, height, pitch);
}
void AddNarrowRoundedWindows(Tower& t) { AddRoundedWindows(t, 0.53f, 0.44f, -0.24f); }
void AddWideRoundedWindows(Tower& t) {
  AddRoundedWindows(t, 0.63f, 0.34f, -0.3f);
  for (const float left : {0.34f, 0.42f, 0.5f})
    t.sketch.Rect(left * t.w, 0.22f * t.h, 0.048f * t.w, 0.74f * t.h);
}

void AddWingedBody(Tower& t, float corner) {
  t.Outline({{0, 0.12f},
             {corner, 0.18f},
             {0.5f, 0.12f},
             {0.7f, 0.18f},
             {1, 0.12f},
             {1, 0.94f},
             {0.7f, 1},
             {0.5f, 0.94f},
             {corner, 1},
             {0, 0.94f}});
  t.Outline({{corner, 0.18f}, {0.5f, 0.12f}, {0.7f, 0.18f}, {1, 0.12f}, {0.5f, 0}, {0, 0.12f}});
  t.Edge(0.5f, 0.12f, 0.94f);
  for (const float across : {corner, 0.7f}) t.Edge(across, 0.18f, 1);
}
void AddWideWingedBody(Tower& t) { AddWingedBody(t, 0.3f); }
void AddNarrowWingedBody(Tower& t) { AddWingedBody(t, 0.2f); }

void AddWingWindows(Tower& t) {
  const float height = Part(0.78f * t.h, t.rows), width = Part(0.24f, t.columns);
  // Covers the two outer walls, which slope by 0.06 over 0.3. This holds for a body with its
  // corner at 0.3.
  for (const auto& [left, top, slope] : {std::array{0.03f, 0.14f, 0.2f}, std::array{0.73f, 0.2f, -0.2f}})
    AddWindows(t, {left, width, 1.2f * width, top, slope}, t.columns - 1, t.rows - 2, height, 1.1f * height);
}

// Bands that run around a corner.
void AddCornerBands(Tower& t) {
  const float height = Part(0.76f * t.h, t.rows);
  for (int row = 0; row < t.rows - 3; ++row) {
    // The second band is the first one moved by half the width, which fits because this body's
    // corners stand at 0.2 and 0.7.
    for (const float shift : {0.f, 0.5f}) {
      const float down = 1.1f * height * static_cast<float>(row);
      const SketchPoint left = t.At(0.1f + shift, 0.18f), corner = t.At(0.2f + shift, 0.21f),
                        right = t.At(0.4f + shift, 0.17f);
      t.sketch.Polygon({{left.x, left.y + down},
                        {corner.x, corner.y + down},
                        {right.x, right.y + down},
                        {right.x, right.y + down + height},
                        {corner.x, corner.y + down + height},
                        {left.x, left.y + down + height}});
    }
  }
}

// --- Wide blocks with a rounded corner, ruled by floors that run around it ---

struct CurvedBlock {
  float left;
  float right;

  // A contour at a share of the way from the upper one to the lower one.
  void Add(Tower& t, float way) const {
    // Upper contours bend down towards the ends and lower ones bend up; at 0.5 the line is nearly
    // level, from 0.53 at the left to 0.5 at the right. Beginning and closing the figure is left
    // to the caller.
    const auto between = [&](float upper, float lower) { return upper + (lower - upper) * way; };
    const float corner = between(0.06f, 1), control = between(0.05f, 1.01f), quarter = (right - left) / 4;
    t.sketch.Lines({t.At(0, between(0.12f, 0.94f)), t.At(left, corner)})
        .Bezier(t.At(left, corner), t.At(left + quarter, control), t.At(right - quarter, control),
                t.At(right, corner))
        .Lines({t.At(1, between(0.12f, 0.88f))});
  }
  // Upper and Lower repeat the straight parts of the contours at 0 and 1, to cut upright edges to
  // length. They must change along with Add.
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
  // Written out because Add runs from left to right, while the closed figure needs its lower
  // contour from right to left.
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
  // Part takes 0 columns as 1, so without this return a block without columns could still get
  // edges.
  if (t.columns <= 0) return;
  // For the front curve with 2 columns the step is 0.15, giving edges at 0.15 on the left and at
  // 0.65, 0.8 and 0.95 on the right.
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
  // Sized by the height alone, so the face stays round in any box.
  t.sketch.Circle(t.At(0.5f, middle), 0.09f * t.h);
  const SketchPoint centre = t.At(0.5f, middle);
  t.sketch.Line({centre, {centre.x + 0.035f * t.h, centre.y}});
  t.sketch.Line({centre, {centre.x, centre.y - 0.03f * t.h}});
}

// One unit wide whatever the box, and it ends at 0.08, where the roof or spire begins.
void AddMast(Tower& t) { t.sketch.Rect(t.w / 2 - 0.5f, 0, 1, 0.08f * t.h); }

void AddClockTower(Tower& t) {
  AddMast(t);
  t.Outline({{0.15f, 0.16f}, {0.5f, 0.08f}, {0.85f, 0.16f}});
  AddStack(t, {{0.15f, 0.16f, 0.7f, 0.1f},
               {0.1f, 0.26f, 0.8f, 0.06f},
               {0.05f, 0.32f, 0.9f, 0.6f},
               {0, 0.92f, 1, 0.08f}});
  // The middle of the top storey, 0.16 + 0.1 / 2.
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

struct Building {
  void (*body)(Tower& tower);
  // Null for the two clock towers, whose body function draws everything.
  void (*details)(Tower& tower) = nullptr;
};
// An entry's place is m_subKind less one, so the order must stay. AddBuildingPath also counts on
// the office block being third.
constexpr std::array<Building, 16> kBuildings{{
    {AddWideTowerBody, AddBandsAndStrips},
    {AddRuledTowerBody, AddRuledWindows},
    {AddOfficeBody, AddOfficeFloors},
    {AddNarrowTowerBody, AddTwinWindows},
    {AddEvenBody, AddHalfGrid},
    {AddEvenBody, AddGrid},
    {AddBoxBody, AddGridWindows},
    {AddBoxBody, AddStripWindows},
    {AddNarrowRoundedBody, AddNarrowRoundedWindows},
    {AddWideRoundedBody, AddWideRoundedWindows},
    {AddWideWingedBody, AddWingWindows},
    {AddNarrowWingedBody, AddCornerBands},
    {AddFrontCurvedBody, AddFrontCurvedFloors},
    {AddSideCurvedBody, AddSideCurvedFloors},
    {AddClockTower},
    {AddSpireTower},
}};

const Building* FindBuilding(const CDrawObject& shape) {
  // Kinds count from 1. Others give null, and the callers then draw nothing.
  const int item = shape.m_subKind - 1;
  return item >= 0 && item < static_cast<int>(kBuildings.size()) ? &kBuildings[item] : nullptr;
}

}  // namespace

void AddBuildingBody(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Tower tower(path, shape, box);
  if (const Building* building = FindBuilding(shape)) building->body(tower);
}

void AddBuildingDetails(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Tower tower(path, shape, box);
  const Building* building = FindBuilding(shape);
  if (building && building->details) building->details(tower);
}

void AddBuildingPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  constexpr int kOfficeBlock = 3;
  AddBuildingBody(path, shape, box);
  AddBuildingDetails(path, shape, box);
  // With fill on, the entrance is left out here and is to be had from EntranceParts as separate
  // figures.
  if (shape.m_subKind == kOfficeBlock && !shape.m_fillOn)
    for (const VectorPath& part : EntranceParts(shape, box)) path.Append(part);
}

std::vector<VectorPath> EntranceParts(const CDrawObject& shape, const RectF& box) {
  // The size must match the calls of `add` below, which fill the parts in this order: two pillars,
  // then the canopy's front, top and right side.
  std::vector<VectorPath> parts(5);
  const float w = box.width, h = box.height, top = 0.84f * h - 0.04f * w, back = 0.82f * h - 0.04f * w,
              depth = 0.03f * w;
  auto add = [&, part = size_t{0}](const std::vector<SketchPoint>& corners) mutable {
    Sketch(parts[part++], shape, box).Polygon(corners);
  };
  // The pillars are 0.03 wide, so the second ends at 0.42, flush with the canopy.
  for (const float left : {0.18f * w, 0.39f * w})
    add({{left, top}, {left + depth, top}, {left + depth, 0.98f * h}, {left, 0.98f * h}});
  add({{0.18f * w, top}, {0.42f * w, top}, {0.42f * w, top + depth}, {0.18f * w, top + depth}});
  add({{0.18f * w, top}, {0.25f * w, back}, {0.46f * w, back}, {0.42f * w, top}});
  add({{0.42f * w, top}, {0.42f * w, top + depth}, {0.46f * w, back + depth}, {0.46f * w, back}});
  return parts;
}
