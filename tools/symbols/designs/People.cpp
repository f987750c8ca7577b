/*
 * Draws ten pictures of people. Man(), Woman() and Portrait() are pictures in their own right and
 * also parts: Family() uses the first two, and Team() and Speech() use the portrait. A change to
 * one of these therefore shows in the others too, where gaps are fitted to its present size.
 * People() lists the ten functions for the tool.
 */
#include "Symbols.h"

namespace {

Area Man() {
  // The rounded box reaches down to 60 but is clipped at 42, which keeps the round shoulders and
  // drops the round lower corners.
  const Area shoulders = Box(27, 25, 73, 60, 9) & Box(0, 0, 100, 42);
  const Area arm = Box(27, 30, 35, 62, 4) & Box(0, 38, 100, 100), leg = Box(37.5f, 50, 49, 98, 4.5f);
  return Circle(50, 12, 10) + shoulders + Box(37.5f, 30, 62.5f, 62) + arm.Both() + leg.Both();
}

Area Woman() {
  const Area dress = Polygon({{43, 28}, {57, 28}, {73, 74}, {27, 74}}) + Line({{38.5f, 29}, {61.5f, 29}}, 8);
  const Area arm = Line({{38.5f, 29}, {25, 58}}, 8), leg = Box(39, 70, 48.6f, 98, 4.5f);
  return Circle(50, 12, 10) + dress + arm.Both() + leg.Both();
}

Area Portrait() {
  const Area shoulders = Twin({{50, 58, Corner}, {66, 60}, {88, 74}, {93, 96, Corner}});
  return Circle(50, 28, 23) + shoulders;
}

Area Team() {
  const Area front = Portrait().Scaled(0.8f, {50, 96}),
             behind = Portrait().Scaled(0.62f, {50, 96}).Moved(-31, 0);
  // The cut is larger than the front figure but grows from the same foot, so its head sits too
  // high, at y 36 against 41.6. The extra circle of 21.6 around the front head, whose radius is
  // 18.4, evens out the gap.
  return behind.Both() - Portrait().Scaled(0.88f, {50, 96}) - Circle(50, 42, 21.6f) + front;
}

Area Family() {
  const Area child =
      Circle(50, 54, 7.4f) + Box(40, 64, 60, 84, 6) + Box(43, 76, 57, 98, 3) - Box(49.2f, 84, 50.8f, 99);
  // The space cut for the child is about 2.5 wider than the child all round: head 10 against 7.4,
  // body from 37.5 against 40.
  return Man().Moved(-27, 0) + Woman().Moved(27, 0) - (Circle(50, 54, 10) + Box(37.5f, 62, 62.5f, 100, 6)) +
         child;
}

Area Smile() {
  const Area mouth = Shape({{24, 56, Corner}, {50, 62}, {76, 56, Corner}, {68, 74}, {50, 81}, {32, 74}});
  return Circle(50, 50, 46) - Ellipse(35, 37, 5.4f, 8).Both() - mouth;
}

Area Speech() {
  const Area bubble = Ellipse(64, 26, 33, 22) +
                      Shape({{46, 36, Corner}, {44, 50}, {41, 52, Corner}, {52, 54}, {62, 44, Corner}});
  const Area dots = Circle(50, 26, 3.8f) + Circle(64, 26, 3.8f) + Circle(78, 26, 3.8f);
  // Scaling about the lower left corner keeps the figure at the bottom edge. The head lands at
  // about (28, 62) with radius 12, below the bubble.
  return bubble - dots + Portrait().Scaled(0.52f, {0, 98}).Moved(2, 0);
}

Area Graduate() {
  const Area cap = Polygon({{50, 4}, {94, 21}, {50, 38}, {6, 21}});
  const Area tassel = Line({{84, 22}, {84, 40}}, 2.6f) + Polygon({{81, 40}, {87, 40}, {89, 52}, {79, 52}});
  // The polygon removes the head behind and above the cap. Its lowest point is at 42, the cap's at
  // 38, which leaves a gap of 4 under the brim.
  const Area head = Circle(50, 40, 20) - Polygon({{50, 42}, {98, 23}, {98, 0}, {2, 0}, {2, 23}});
  const Area gown = Twin({{50, 74, Corner}, {60, 63, Corner}, {80, 72}, {87, 97, Corner}});
  return cap + head + gown + tassel;
}

Area Wheelchair() {
  const Area body =
      Line({{40, 28}, {42, 57}, {69, 57}, {80, 86}, {90, 82}}, 8) + Line({{41, 40}, {62, 40}}, 7);
  return Circle(40, 12, 9) + body + Arc(42, 72, 21, 0, 230, 6.4f);
}

Area Baby() {
  const Area face = Circle(50, 52, 38) + Circle(12, 54, 8).Both();
  const Area curl = Curve({{50, 18}, {42, 10}, {50, 4}, {57, 10}}, 4);
  const Area smile = Curve({{36, 66}, {50, 75}, {64, 66}}, 4);
  return face + curl - Circle(36, 50, 4.4f).Both() - smile;
}

}  // namespace

SymbolCategory People() {
  return {"People", {Man, Woman, Portrait, Team, Family, Smile, Speech, Graduate, Wheelchair, Baby}};
}
