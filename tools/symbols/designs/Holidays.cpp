/*
 * Draws ten pictures for feasts and seasons, and Holidays() lists their functions for the tool to
 * call. The drawings depend on the order of their steps: a slightly larger shape is cut out first
 * and the real one put into the hole, which leaves a clear gap between parts of one colour.
 * Brackets keep a cut or a clip to one part of the picture. The drawings share neither state nor
 * helpers.
 */
#include "Symbols.h"

namespace {

Area ChristmasTree() {
  const Area tree = Twin({{50, 10, Corner},
                          {68, 36, Corner},
                          {61, 36, Corner},
                          {78, 59, Corner},
                          {69, 59, Corner},
                          {88, 84, Corner}});
  const Area balls = Circle(50, 34, 3.4f) + Circle(42, 50, 3.4f) + Circle(59, 55, 3.4f) +
                     Circle(34, 73, 3.4f) + Circle(51, 71, 3.4f) + Circle(68, 75, 3.4f);
  // The circle of radius 12 takes the tip off the tree before the star of radius 10 is added, so
  // the star stands free. The trunk is added after the cuts too.
  return tree - Circle(50, 9, 12) - balls + Box(43, 83, 57, 97) + Star(50, 10, 5, 10, 4.4f);
}

Area Snowflake() {
  // The arm starts at the centre (50, 50), so its six turned copies meet there and form one piece.
  const Area arm = Line({{50, 50}, {50, 7}}, 5) + Line({{38, 12}, {50, 24}, {62, 12}}, 4.6f) +
                   Line({{41, 27}, {50, 36}, {59, 27}}, 4.6f);
  return arm.Around(6);
}

Area Gift() {
  const Area loop = Shape({{50, 28, Corner}, {32, 8}, {16, 12}, {22, 25}}) -
                    Shape({{43, 23, Corner}, {31, 14}, {23, 15}, {27, 21}});
  const Area box = Box(6, 29, 94, 49, 3) + Box(12, 53, 88, 95, 3);
  // The two strips leave the part from x 44 to 56 standing as the ribbon. They reach from 28 to
  // 96, one unit past the box at both ends, so no sliver stays at the edges.
  return box - Box(40, 28, 44, 96) - Box(56, 28, 60, 96) + loop.Both();
}

Area Bells() {
  const Area bell = Twin({{50, 12}, {67, 24}, {72, 50}, {88, 76, Corner}, {50, 80}});
  // The box takes away the clapper above y 84, which leaves a gap below the bell, whose foot is at
  // about 80. Without the brackets it would erase the bell as well.
  return bell + Ring(50, 9, 5, 4) + (Circle(50, 85, 9) - Box(0, 0, 100, 84)) -
         Curve({{24, 68}, {50, 71}, {76, 68}}, 2.8f);
}

Area Bauble() {
  // The zigzag runs from x 8 to 92 while the ball covers 14 to 86, so the cut passes right through
  // the edge on both sides.
  const Area band = Line(
      {{8, 64}, {18.5f, 54}, {29, 64}, {39.5f, 54}, {50, 64}, {60.5f, 54}, {71, 64}, {81.5f, 54}, {92, 64}},
      3.6f);
  return Circle(50, 60, 36) - band - Line({{12, 46}, {88, 46}}, 3) - Line({{12, 74}, {88, 74}}, 3) +
         Box(41, 15, 59, 27, 2) + Ring(50, 10, 6, 3.6f);
}

Area Pumpkin() {
  const Area flesh = Ellipse(50, 60, 20, 34) + (Ellipse(34, 60, 20, 32) + Ellipse(22, 60, 18, 27)).Both();
  const Area eye = Polygon({{26, 54}, {44, 54}, {35, 40}});
  const Area mouth = Shape({{20, 64, Corner}, {50, 74}, {80, 64, Corner}, {70, 80}, {50, 86}, {30, 80}});
  const Area teeth = Box(38, 66, 46, 77) + Box(57, 76, 65, 90);
  const Area stalk =
      Shape({{44, 30, Corner}, {45, 18}, {38, 8, Corner}, {50, 7, Corner}, {56, 18}, {57, 30, Corner}});
  // The teeth are taken out of the mouth first, so they stay solid when the mouth is cut from the
  // flesh. Without the brackets they would be cut out too.
  return flesh - eye.Both() - Polygon({{46, 64}, {54, 64}, {50, 57}}) - (mouth - teeth) + stalk;
}

Area EasterEgg() {
  // Two halves of different height that share their width.
  const Area egg =
      (Ellipse(50, 60, 33, 56) & Box(0, 0, 100, 60)) + (Ellipse(50, 60, 33, 36) & Box(0, 60, 100, 100));
  const Area zigzag = Line(
      {{8, 56}, {19, 46}, {29.5f, 56}, {40, 46}, {50, 56}, {60, 46}, {70.5f, 56}, {81, 46}, {92, 56}}, 4);
  Area dots;
  for (const float x : {26.f, 38.f, 50.f, 62.f, 74.f}) dots += Circle(x, 72, 3.6f);
  return egg - zigzag - Line({{8, 36}, {92, 36}}, 3.4f) - Line({{8, 64}, {92, 64}}, 3) - dots -
         Line({{8, 80}, {92, 80}}, 3) - Circle(50, 24, 4) - (Circle(37, 26, 3)).Both();
}

Area Heart() {
  return Twin({{50, 27, Corner}, {58, 15}, {73, 9}, {91, 19}, {95, 37}, {82, 63}, {50, 94, Corner}}) -
         Curve({{15, 38}, {19, 27}, {28, 21}}, 4.4f);
}

Area Candle() {
  const Area flame =
      Twin({{50, 3, Corner}, {60, 22}, {50, 33}}) - Twin({{50, 17, Corner}, {54, 25}, {50, 29}});
  const Area candle =
      Box(38, 38, 62, 82, 2) - Line({{30, 58}, {70, 46}}, 2.8f) - Line({{30, 74}, {70, 62}}, 2.8f);
  // The wick from y 30 to 40 reaches into the flame, which ends at 33, and into the candle, which
  // starts at 38, and so joins the two.
  return flame + candle + Box(48.6f, 30, 51.4f, 40) +
         Shape({{16, 80, Corner}, {84, 80, Corner}, {74, 93}, {26, 93}}) + Ring(90, 81, 7, 4.4f);
}

Area Balloons() {
  const Area balloon = Twin({{50, 4}, {68, 24}, {53, 49, Corner}, {56, 54, Corner}, {50, 54, Corner}});
  const Area shine = Curve({{39, 24}, {41, 16}, {47, 11}}, 2.8f);
  const Area strings = Curve({{50, 54}, {49, 76}, {50, 97}}, 2) + Curve({{24, 62}, {36, 80}, {50, 97}}, 2) +
                       Curve({{76, 62}, {64, 80}, {50, 97}}, 2);
  // Moving by (-26, 8) brings the balloon's foot from (50, 54) to (24, 62). That is the pivot of
  // the turn and the start of the left string, so the three places must change together.
  const Area left = (balloon - shine).Moved(-26, 8).Turned(-10, {24, 62});
  const Area right = (balloon - shine.Moved(7, -1)).Moved(26, 8).Turned(10, {76, 62});
  // The middle balloon, enlarged by a tenth, is cut from the outer two before the real one goes
  // in, which leaves a gap around it. The strings come last and stay uncut.
  return left + right - balloon.Scaled(1.1f, {50, 28}) + balloon - shine + strings;
}

}  // namespace

SymbolCategory Holidays() {
  return {"Holidays",
          {ChristmasTree, Snowflake, Gift, Bells, Bauble, Pumpkin, EasterEgg, Heart, Candle, Balloons}};
}
