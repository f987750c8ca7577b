/*
 * Draws ten arrows, mostly from straight polygons, with rings and arcs where a shaft bends. Pieces
 * that belong together overlap a little, so that the union leaves no hairline between them. Arrows
 * returns the functions, not finished areas.
 */
#include "Symbols.h"

namespace {

Area Right() { return Polygon({{4, 38}, {54, 38}, {54, 16}, {97, 50}, {54, 84}, {54, 62}, {4, 62}}); }

Area Both() {
  return Polygon(
      {{2, 50}, {32, 22}, {32, 40}, {68, 40}, {68, 22}, {98, 50}, {68, 78}, {68, 60}, {32, 60}, {32, 78}});
}

Area FourWays() {
  // Its shaft reaches the centre at (50, 50), the point that Around turns about, so the four arms
  // merge into a cross.
  const Area arm = Polygon({{50, 2}, {66, 22}, {56, 22}, {56, 50}, {44, 50}, {44, 22}, {34, 22}});
  return arm.Around(4);
}

Area Bend() {
  const Area band = Box(8, 54, 28, 92) + Arc(46, 54, 28, 180, 90, 20) + Box(46, 16, 62, 36);
  return band + Polygon({{60, 0}, {94, 26}, {60, 52}});
}

Area UTurn() {
  // The box keeps the upper half of the ring. The legs start at y = 37, one unit above its cut
  // edge at 38.
  const Area bow = (Ring(42, 38, 24, 16) & Box(0, 0, 100, 38)) + Box(10, 37, 26, 92) + Box(58, 37, 74, 62);
  return bow + Polygon({{44, 60}, {88, 60}, {66, 90}});
}

Area Repeat() {
  // Each starts clear of the other one's head.
  const Area half = Ring(50, 50, 33, 13) & Polygon({{50, 50}, {1, -20}, {100, -20}, {100, 50}});
  // The head begins at y = 49.9 and overlaps the half ring, which ends at 50. The second copy is
  // turned by 180 degrees.
  return (half + Polygon({{64, 49.9f}, {102, 49.9f}, {83, 72}})).Around(2);
}

Area Chevrons() {
  const Area chevron = Polygon({{8, 12}, {28, 12}, {54, 50}, {28, 88}, {8, 88}, {34, 50}});
  return chevron + chevron.Moved(38, 0);
}

Area Disc() {
  return Circle(50, 50, 46) - Polygon({{22, 42}, {50, 42}, {50, 24}, {80, 50}, {50, 76}, {50, 58}, {22, 58}});
}

Area Download() {
  const Area tray = Shape({{8, 64, Corner},
                           {22, 64, Corner},
                           {22, 80, Corner},
                           {78, 80, Corner},
                           {78, 64, Corner},
                           {92, 64, Corner},
                           {92, 94, Corner},
                           {8, 94, Corner}});
  return tray + Polygon({{40, 6}, {60, 6}, {60, 38}, {78, 38}, {50, 70}, {22, 38}, {40, 38}});
}

Area Swoosh() {
  const Area tail = Shape({{4, 92, Corner}, {20, 54}, {64, 28, Corner}, {72, 48, Corner}, {34, 64}});
  return tail + Polygon({{55, 7}, {98, 22}, {79, 65}});
}

}  // namespace

SymbolCategory Arrows() {
  return {"Arrows", {Right, Both, FourWays, Bend, UTurn, Repeat, Chevrons, Disc, Download, Swoosh}};
}
