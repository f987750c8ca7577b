/*
 * Draws ten pictures of plants, landscape and the elements. Symmetrical ones are given as one half
 * or one part that is mirrored or turned about a centre, and the others are outlined point by
 * point. Nature() lists the functions, which run when the tool calls them. The & operator clips
 * one area with another and binds more weakly than + and -, so a clip inside a sum needs its own
 * brackets.
 */
#include "Symbols.h"

namespace {

Area Leaf() {
  const Area blade = Shape({{14, 84, Corner}, {12, 44}, {42, 14}, {92, 8, Corner}, {88, 54}, {56, 86}});
  const Area veins =
      Curve({{14, 84}, {42, 54}, {76, 24}}, 3.4f, 2) + Curve({{36, 60}, {38, 46}, {36, 36}}, 2.4f) +
      Curve({{52, 45}, {54, 32}, {52, 24}}, 2.4f) + Curve({{36, 60}, {50, 60}, {62, 66}}, 2.4f) +
      Curve({{52, 45}, {66, 45}, {76, 50}}, 2.4f);
  return blade - veins + Curve({{4, 95}, {9, 90}, {16, 82}}, 5, 3.4f);
}

Area Tree() {
  const Area crown =
      Circle(50, 26, 22) + (Circle(30, 40, 19) + Circle(24, 52, 15)).Both() + Circle(50, 50, 20);
  const Area trunk = Twin({{50, 50, Corner}, {55, 50, Corner}, {56, 80}, {68, 96, Corner}, {50, 93}});
  const Area gaps =
      Line({{50, 78}, {50, 44}}, 3) + Line({{50, 60}, {38, 48}}, 3) + Line({{50, 66}, {61, 54}}, 3);
  // The clip ends the gaps at y 66, so the trunk below stays solid although the middle line runs
  // on to 78. Without the brackets the whole tree would be clipped there.
  return crown + trunk - (gaps & Box(0, 0, 100, 66));
}

Area Flower() {
  const Area petal = Ellipse(50, 24, 13, 20);
  // The petals reach in to y 44 and the middle out to 34, so they overlap. The ring is cut last to
  // part them again.
  return petal.Around(6) + Circle(50, 50, 16) - Ring(50, 50, 15, 4);
}

Area Tulip() {
  const Area cup = Twin({{50, 4, Corner}, {59, 18, Corner}, {74, 8, Corner}, {74, 34}, {50, 52}});
  const Area folds = Curve({{41, 18}, {37, 32}, {43, 46}}, 2.4f);
  const Area leaf = Shape({{52, 94, Corner}, {58, 70}, {86, 50, Corner}, {82, 78}});
  return cup - folds.Both() + Box(47.6f, 48, 52.4f, 97, 2) + leaf.Both();
}

Area Mushroom() {
  const Area cap = Shape({{6, 52, Corner}, {16, 22}, {50, 6}, {84, 22}, {94, 52, Corner}, {50, 59}});
  const Area spots = Ellipse(50, 24, 9, 8) + Ellipse(27, 37, 7, 8).Turned(20, {27, 37}) +
                     Ellipse(74, 37, 7, 8).Turned(-20, {74, 37}) + Ellipse(50, 47, 5, 4);
  // The stem starts at y 64, below the foot of the cap at 59, so a gap shows between them.
  const Area stem = Twin({{50, 64}, {63, 62, Corner}, {64, 76}, {69, 88}, {62, 96}, {50, 97}});
  return cap - spots + stem;
}

Area Clover() {
  const Area leaf = Twin({{50, 47, Corner}, {66, 28}, {70, 14}, {60, 6}, {50, 13, Corner}}) -
                    Line({{50, 36}, {50, 23}}, 2.2f);
  // The first turn by 45 degrees sets the four leaves on the diagonals, which leaves the way
  // straight down free for the stalk.
  return leaf.Turned(45, {50, 46}).Around(4, {50, 46}) + Circle(50, 46, 3) +
         Curve({{50, 46}, {51, 72}, {62, 97}}, 4, 6);
}

Area Mountains() {
  const Area back = Polygon({{2, 88}, {38, 18}, {74, 88}}), front = Polygon({{44, 88}, {70, 42}, {98, 88}});
  const Area snowLine = Line({{20, 43}, {31, 40}, {38, 48}, {45, 40}, {56, 43}}, 3.4f);
  const Area gap = Polygon({{38, 93}, {70, 35}, {105, 93}});
  // The gap is a larger copy of the front mountain, with its peak at 35 and not 42. It must be cut
  // before the front is added. The sun comes last and loses nothing.
  return back - snowLine - gap + front + Circle(78, 22, 9);
}

Area Flame() {
  const Area fire = Shape({{54, 3, Corner},
                           {60, 25},
                           {75, 42},
                           {81, 63},
                           {70, 88},
                           {50, 97},
                           {28, 88},
                           {18, 64},
                           {28, 40, Corner},
                           {36, 52, Corner},
                           {40, 26}});
  const Area heart = Shape({{52, 52, Corner}, {62, 66}, {64, 80}, {50, 90}, {37, 80}, {40, 66}});
  return fire - heart;
}

Area Cactus() {
  const Area trunk = Box(40, 6, 60, 82, 10);
  // The parts of the arm meet end to end: the arc about (32, 46) with radius 14 runs from (32, 60)
  // at 90 degrees to (18, 46) at 180, where the straight lines end.
  const Area arm =
      Line({{18, 34}, {18, 46}}, 12) + Arc(32, 46, 14, 90, 90, 12) + Line({{32, 60}, {50, 60}}, 12);
  const Area ribs = Line({{46.5f, 16}, {46.5f, 74}}, 1.8f) + Line({{53.5f, 16}, {53.5f, 74}}, 1.8f);
  // The mirrored arm is raised by 11 so that the two arms differ in height.
  return trunk + arm + arm.Mirrored().Moved(0, -11) - ribs +
         Shape({{24, 85, Corner}, {76, 85, Corner}, {70, 97, Corner}, {30, 97, Corner}});
}

Area Waves() {
  // Quarters of circles, up and down in turn.
  constexpr float kRadius = 16, kHalf = kRadius * 0.70711f;
  Area wave;
  for (int i = 0; i < 4; ++i) {
    // kHalf, about 11.3, is half the width of a quarter circle. The centres are two halves apart,
    // at about 16, 39, 61 and 84, so each arc begins where the last one ends.
    const float x = 50 + kHalf * static_cast<float>(2 * i - 3);
    // Even arcs have their centre below the line and use their top, odd ones the reverse. Both end
    // on y 26: the centre at 37.3 less 11.3 gives 26.
    wave +=
        i % 2 == 0 ? Arc(x, 26 + kHalf, kRadius, 225, 90, 7.4f) : Arc(x, 26 - kHalf, kRadius, 45, 90, 7.4f);
  }
  return wave + wave.Moved(0, 22) + wave.Moved(0, 44);
}

}  // namespace

SymbolCategory Nature() {
  return {"Nature", {Leaf, Tree, Flower, Tulip, Mushroom, Clover, Mountains, Flame, Cactus, Waves}};
}
