/*
 * Draws ten animals as single areas: solid parts are joined first, then eyes, mouths and seams are
 * cut out as holes. Since + and - are worked out from left to right, a cut takes away only from
 * what stands before it, and a part added later stays whole. The order of the terms in each return
 * is therefore part of the design. Paired parts are drawn on one side and doubled with Both, which
 * mirrors about x = 50.
 */
#include "Symbols.h"

namespace {

Area Cat() {
  // The feet of the ears lie just inside the ellipse, so that the union shows no notch: at y = 30
  // the head begins at about x = 22.2, the ear at 22.5.
  const Area head = Ellipse(42, 28, 20, 16) + Polygon({{22.5f, 30}, {24, 3}, {42, 14}}) +
                    Polygon({{61.5f, 30}, {60, 3}, {42, 14}});
  const Area body =
      Shape({{42, 32}, {60, 54}, {67, 80}, {66, 95, Corner}, {18, 95, Corner}, {17, 80}, {24, 54}});
  const Area tail = Curve({{62, 90.5f}, {82, 82}, {82, 60}, {88, 42}}, 9, 6);
  const Area eyes = Ellipse(35, 27, 2.6f, 3.6f) + Ellipse(49, 27, 2.6f, 3.6f);
  // Ends at y = 96, below the body's edge at 95, so that the slit is open at the bottom and parts
  // the legs.
  const Area legs = Line({{42, 74}, {42, 96}}, 2.4f);
  return head + body + tail - eyes - legs - Shape({{39, 34, Corner}, {45, 34, Corner}, {42, 37, Corner}});
}

Area Rabbit() {
  // Both ellipses turn about the same point, which keeps the inner one in the middle of the ear.
  const Area ear = Ellipse(38, 24, 8, 23).Turned(-8, {38, 44}) - Ellipse(38, 24, 3, 15).Turned(-8, {38, 44});
  const Area face = Ellipse(50, 66, 30, 27);
  const Area eye = Ellipse(39, 60, 3.6f, 5);
  // Line does not close itself, so the first point is repeated. The stroke also fills the
  // triangle: half its width is 1.7, and no point inside is further than about 1.3 from an edge.
  const Area nose = Line({{47.2f, 70.5f}, {52.8f, 70.5f}, {50, 73.9f}, {47.2f, 70.5f}}, 3.4f);
  const Area mouth = Curve({{50, 76}, {46, 82}, {40, 80}}, 2.2f);
  return ear.Both() + face - eye.Both() - nose - mouth.Both();
}

Area Owl() {
  const Area body = Twin({{50, 14}, {66, 11}, {78, 4, Corner}, {80, 30}, {82, 56}, {70, 86}, {50, 94}});
  // A ring from 8 to 12.5 with a pupil, which sits one unit nearer the beak.
  const Area eye = Circle(36, 34, 12.5f) - Circle(36, 34, 8) + Circle(37, 34, 4.5f);
  const Area wing = Curve({{24, 54}, {28, 72}, {38, 84}}, 2.6f);
  const Area beak = Polygon({{45, 43}, {55, 43}, {50, 53}});
  const Area feather = Curve({{41, 60}, {45.5f, 64}, {50, 60}}, 2.4f);
  // The middle feather spans x 41 to 50 and moves by 4.5 to 45.5 to 54.5, centred between the
  // pairs above and below it.
  const Area feathers = feather.Both() + feather.Moved(4.5f, 9) + feather.Both().Moved(0, 18);
  const Area foot = Ellipse(40, 94, 7, 3.6f);
  // The disc minus the eye leaves just the gap between ring and pupil, and only that is cut out.
  // The feet come last, so no cut reaches them.
  return body - (Circle(36, 34, 12.5f) - eye).Both() - wing.Both() - beak - feathers + foot.Both();
}

Area Butterfly() {
  const Area upper = Shape({{52, 46, Corner}, {66, 18}, {90, 10}, {95, 30}, {84, 50}, {54, 54, Corner}});
  const Area lower = Shape({{53, 54, Corner}, {78, 56}, {84, 72}, {72, 90}, {60, 78}});
  const Area spots = Ellipse(78, 28, 7, 9).Turned(35, {78, 28}) + Circle(70, 70, 5) + Circle(88, 38, 2.4f);
  const Area body = Ellipse(50, 54, 3.6f, 24);
  const Area feeler = Curve({{51, 32}, {54, 20}, {62, 12}}, 2) + Circle(62, 12, 2.2f);
  // Wider than the body by 1.8 on each side and longer by 3 at each end, which sets it off from
  // the wings. The body has to be added after this cut, or it would vanish.
  const Area gap = Ellipse(50, 54, 5.4f, 27);
  return (upper + lower - spots).Both() - gap + body + feeler.Both();
}

Area Fish() {
  const Area body = Shape({{4, 52}, {32, 28}, {58, 34}, {78, 50}, {58, 68}, {32, 74}});
  const Area tail =
      Shape({{70, 50, Corner}, {84, 34}, {97, 26, Corner}, {91, 50}, {97, 76, Corner}, {84, 66}});
  const Area back = Shape({{28, 32, Corner}, {40, 14}, {62, 18, Corner}, {58, 28}, {64, 40, Corner}});
  const Area belly = Shape({{40, 70, Corner}, {46, 84}, {58, 86, Corner}, {56, 68, Corner}});
  const Area gill = Curve({{32, 36}, {37, 51}, {32, 66}}, 2.8f);
  const Area scale = Curve({{46, 42}, {50, 47}, {46, 52}}, 2.4f);
  // The upper and lower scales are centred on y 45 and 59, and the third, further right, halfway
  // at 52.
  return body + tail + back + belly - Circle(20, 46, 4) - gill - scale.Moved(0, -2) - scale.Moved(0, 12) -
         scale.Moved(12, 5);
}

Area Snail() {
  const Area shell = Circle(58, 46, 29);
  // Runs outwards from the shell's centre and ends about 23 from it, inside the radius of 29, so
  // the rim stays unbroken.
  const Area spiral = Curve(
      {{58, 46}, {63, 42}, {68, 49}, {60, 57}, {47, 51}, {48, 36}, {62, 29}, {76, 38}, {77, 56}, {66, 68}},
      3.4f);
  const Area body = Shape({{14, 44},
                           {24, 44},
                           {28, 58},
                           {36, 70},
                           {60, 76},
                           {84, 78},
                           {97, 88, Corner},
                           {26, 88},
                           {12, 74},
                           {9, 54}});
  const Area horns = Line({{14, 50}, {8, 30}}, 3) + Circle(8, 30, 3.4f) + Line({{21, 50}, {24, 29}}, 3) +
                     Circle(24, 29, 3.4f);
  // Three units larger than the shell. It is taken from the body before the shell is added, which
  // leaves an even gap between the two.
  const Area gap = Circle(58, 46, 32);
  return (body - gap) + horns + (shell - spiral) - Curve({{10, 62}, {14, 65}, {19, 63}}, 2);
}

Area Turtle() {
  const Area shell = Shape({{16, 62, Corner}, {27, 36}, {48, 26}, {69, 36}, {80, 62, Corner}});
  // The long seam runs past the shell on both sides, as far as x = 86. It is cut before the head
  // is added, which it would otherwise nick.
  const Area seams = Line({{34, 55}, {40, 41}, {56, 41}, {62, 55}}, 2.6f) + Line({{10, 55}, {86, 55}}, 2.6f) +
                     Line({{40, 41}, {34, 26}}, 2.6f) + Line({{56, 41}, {62, 26}}, 2.6f);
  // Starts 3 below the shell's straight lower edge at 62, which leaves a gap.
  const Area rim = Box(11, 65, 85, 72, 3.5f);
  const Area head = Shape(
      {{78, 66, Corner}, {84, 52}, {86, 42}, {94, 38}, {100, 45}, {97, 53}, {91, 59}, {83, 72, Corner}});
  const Area leg = Box(19, 66, 37, 92, 7);
  const Area tail = Shape({{14, 66, Corner}, {14, 72, Corner}, {2, 77, Corner}});
  return shell - seams + rim + head + leg + leg.Moved(40, 0) + tail - Circle(94, 45, 1.9f);
}

Area Whale() {
  const Area body = Shape({{6, 58},
                           {18, 42},
                           {42, 40},
                           {64, 56},
                           {78, 52},
                           {82, 38, Corner},
                           {92, 50},
                           {86, 70},
                           {64, 86},
                           {30, 86},
                           {10, 76}});
  const Area fluke = Shape({{82, 42, Corner},
                            {72, 36},
                            {66, 24, Corner},
                            {78, 23},
                            {84, 30, Corner},
                            {88, 22},
                            {98, 20, Corner},
                            {96, 34},
                            {88, 44, Corner}});
  const Area mouth = Curve({{7, 66}, {22, 70}, {34, 66}}, 2.6f);
  const Area fin = Curve({{42, 72}, {48, 80}, {58, 78}}, 2.6f);
  // Both arcs begin at (32, 24), the top of the line: one runs anticlockwise to the left, the
  // other clockwise to the right.
  const Area spout = Line({{32, 34}, {32, 24}}, 4) + Arc(24, 24, 8, 0, -170, 4) + Arc(40, 24, 8, 180, 170, 4);
  return body + fluke + spout - mouth - fin - Circle(24, 58, 3);
}

Area Bird() {
  const Area body = Shape({{8, 34, Corner},
                           {18, 30},
                           {28, 20},
                           {42, 26},
                           {50, 40},
                           {70, 48},
                           {96, 44, Corner},
                           {84, 60},
                           {62, 76},
                           {36, 74},
                           {20, 56},
                           {18, 39}});
  const Area wing = Curve({{40, 50}, {52, 64}, {74, 60}}, 3) + Curve({{40, 50}, {52, 50}, {64, 54}}, 2.4f);
  // Both legs start inside the body, so that no gap opens at the joint.
  const Area legs = Line({{42, 72}, {40, 90}, {32, 92}}, 3) + Line({{54, 74}, {54, 90}, {46, 92}}, 3);
  return body + legs - wing - Circle(28, 31, 2.6f);
}

Area PawPrint() {
  const Area pad = Twin({{50, 48}, {64, 56}, {76, 74}, {68, 88}, {50, 84}});
  // Each toe tilts about its own centre; mirroring moves the centres from x = 37 and 16 to 63 and
  // 84.
  const Area inner = Ellipse(37, 24, 9, 13).Turned(-6, {37, 24}),
             outer = Ellipse(16, 44, 8, 11.5f).Turned(-22, {16, 44});
  return pad + inner.Both() + outer.Both();
}

}  // namespace

// Holds the functions themselves, so nothing is drawn until a caller invokes one.
SymbolCategory Animals() {
  return {"Animals", {Cat, Rabbit, Owl, Butterfly, Fish, Snail, Turtle, Whale, Bird, PawPrint}};
}
