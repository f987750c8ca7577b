/*
 * Draws food and drink as stacks of coloured areas, one function to a picture. Handles and other
 * parts that run behind something are added first, while toppings, foam and crusts come late to
 * cover the edges below them. Seeds, sprinkles and waffle lines are made in loops and, where they
 * could run over, cut to the shape that carries them. The functions are independent of each other
 * and are listed by name at the end.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture Apple() {
  Picture p;
  p.Solid(Twin({{50, 28, Corner}, {64, 22}, {84, 30}, {88, 54}, {74, 86}, {60, 95}, {50, 92, Corner}}), kRed,
          7);
  // The second argument turns the highlight about its own centre, so it tilts without leaving its
  // place.
  p.Flat(Ellipse(27, 46, 4.5f, 10).Turned(18, {27, 46}), kWhite);
  p.Flat(Curve({{50, 32}, {49, 18}, {54, 6}}, 5), kBrown);
  p.Solid(Leaf(53, 20, 32, -22), kGreen, 2.5f);
  return p;
}

Picture Burger() {
  Picture p;
  p.Solid(Shape({{6, 42, Corner}, {14, 18}, {50, 8}, {86, 18}, {94, 42, Corner}}), kWood, 5);
  p.Flat(Ellipse(32, 24, 3.6f, 2.2f) + Ellipse(50, 17, 3.6f, 2.2f) + Ellipse(67, 25, 3.6f, 2.2f) +
             Ellipse(48, 31, 3.6f, 2.2f),
         kCream);
  // From here the order is not simply top to bottom: the cheese follows the patty so that its
  // point, down to y = 72, hangs in front of it, and the lettuce follows the tomato to cover its
  // upper edge.
  p.Solid(Box(6, 62, 94, 74, 6), kBrown, 3);
  p.Solid(Polygon({{8, 56}, {92, 56}, {92, 62}, {72, 62}, {60, 72}, {48, 62}, {8, 62}}), kYellow, 2);
  p.Solid(Box(9, 49, 91, 57, 4), kRed, 2);
  p.Solid(Shape({{4, 42, Corner},
                 {96, 42, Corner},
                 {98, 47},
                 {88, 52},
                 {77, 48},
                 {66, 53},
                 {55, 48},
                 {44, 53},
                 {33, 48},
                 {22, 53},
                 {11, 49},
                 {2, 47}}),
          kGreen, 2);
  p.Solid(Shape({{7, 73, Corner}, {93, 73, Corner}, {90, 86}, {80, 92}, {20, 92}, {10, 86}}), kWood, 4);
  return p;
}

Picture Pizza() {
  Picture p;
  const Area slice = Shape({{10, 20, Corner}, {50, 12}, {90, 20, Corner}, {50, 97, Corner}});
  p.Solid(slice, kYellow, 5);
  for (const PointF at : {PointF{36, 34}, PointF{64, 38}, PointF{50, 62}}) {
    // The shade lies 0.8 right of the topping and 1 below it. It is cut to the slice, or it would
    // show on the empty background.
    p.Flat(Circle(at.x + 0.8f, at.y + 1, 9) & slice, kGold);
    p.Solid(Circle(at.x, at.y, 8.5f), kRed, 2.5f);
  }
  p.Solid(Leaf(44, 48, 13, 20) + Leaf(70, 56, 11, 100) + Leaf(50, 78, 10, -60), kForest, 1.5f);
  // The crust comes last and covers the slice's upper edge, toppings included.
  p.Solid(Curve({{10, 19}, {50, 10}, {90, 19}}, 13), kWood, 4);
  return p;
}

Picture Coffee() {
  Picture p;
  p.Solid(Ellipse(46, 88, 42, 7), kSilver, 2);
  // The cup is painted over the ring and hides its left part, so that a handle remains.
  p.Solid(Ring(77, 56, 13, 7), kTeal, 2);
  p.Solid(Shape({{12, 38, Corner}, {80, 38, Corner}, {76, 70}, {60, 87}, {32, 87}, {16, 70}}), kTeal, 6);
  p.Flat(Ellipse(46, 38, 34, 7.5f), kWhite);
  p.Flat(Ellipse(46, 39, 29, 5.2f), kBrown);
  p.Flat(Curve({{34, 27}, {30, 20}, {37, 13}, {33, 5}}, 4.5f) +
             Curve({{48, 27}, {44, 20}, {51, 13}, {47, 5}}, 4.5f) +
             Curve({{62, 27}, {58, 20}, {65, 13}, {61, 5}}, 4.5f),
         kSilver);
  return p;
}

Picture IceCream() {
  Picture p;
  const Area cone = Polygon({{21, 48}, {79, 48}, {53, 99}, {47, 99}});
  p.Solid(cone, kWood, 4);
  Area lines;
  for (int i = -3; i < 6; ++i) {
    // Lines lean 40 units on their way down, so the first starts at x = -42 to end at -2. The
    // second line uses 100 - x and mirrors it, which makes the lattice.
    const float x = 14 * static_cast<float>(i);
    lines += Line({{x, 44}, {x + 40, 100}}, 2) + Line({{100 - x, 44}, {60 - x, 100}}, 2);
  }
  p.Flat(lines & cone, kBrown);
  p.Solid(Circle(35, 40, 18), kPink, 4);
  p.Solid(Circle(65, 40, 18), kSky, 4);
  p.Solid(Circle(50, 23, 18), kCream, 4);
  p.Solid(Circle(50, 6, 5.5f), kRed, 2);
  // Lies over the scoops and the upper edge of the cone at y = 48, where they meet.
  p.Solid(Box(18, 47, 82, 56, 4.5f), kWood, 2.5f);
  return p;
}

Picture Strawberry() {
  Picture p;
  p.Solid(Twin({{50, 24}, {74, 22}, {88, 38}, {76, 68}, {50, 96}}), kRed, 7);
  Area seeds;
  for (const PointF at : {PointF{30, 42}, PointF{50, 46}, PointF{70, 42}, PointF{40, 58}, PointF{60, 58},
                          PointF{50, 72}, PointF{33, 70}, PointF{67, 70}, PointF{50, 86}})
    seeds += Ellipse(at.x, at.y, 1.9f, 3);
  p.Flat(seeds, kYellow);
  const Area leaf = Leaf(50, 23, 32, 0);
  p.Solid(
      leaf.Turned(20, {50, 23}).Both() + leaf.Turned(58, {50, 23}).Both() + leaf.Turned(-8, {50, 23}).Both(),
      kGreen, 2);
  p.Flat(Curve({{50, 24}, {51, 12}, {58, 5}}, 5), kForest);
  return p;
}

Picture Beer() {
  Picture p;
  // The handle comes before the mug, which covers it up to x = 72.
  p.Solid(Box(62, 38, 92, 80, 12) - Box(70, 46, 84, 72, 6), kSky, 2);
  p.Solid(Box(16, 28, 72, 95, 6), kGold, 5);
  p.Flat(Box(26, 44, 33, 84, 3.5f) + Box(41, 44, 48, 84, 3.5f) + Box(56, 44, 62, 84, 3), kYellow);
  // The foam is 2 wider than the mug on either side and reaches down to y = 36, so it hides the
  // mug's upper edge at 28. The narrow box is a run of foam down the side.
  p.Solid(Circle(24, 26, 12) + Circle(42, 18, 14) + Circle(62, 24, 13) + Box(14, 24, 74, 36, 6) +
              Box(20, 30, 32, 52, 6),
          kWhite, 3);
  return p;
}

Picture Doughnut() {
  Picture p;
  const Area hole = Circle(50, 50, 13);
  p.Solid(Circle(50, 50, 45) - hole, kWood, 6);
  Area icing;
  // Nine circles 40 degrees apart make the wavy edge. They reach 33 + 11 = 44 from the middle,
  // just inside the dough's 45.
  for (int i = 0; i < 9; ++i) icing += Circle(50, 17, 11).Turned(40 * static_cast<float>(i));
  // The hole in the icing has radius 16 and that in the dough 13, which leaves a ring of dough
  // showing.
  p.Solid(icing + Circle(50, 50, 34) - Circle(50, 50, 16), kPink, 3);
  const Rgb24 colours[] = {kYellow, kTeal, kWhite, kPurple};
  for (int i = 0; i < 16; ++i) {
    const float angle = 22.5f * static_cast<float>(i);
    // Three steps in a fixed order: tilt the sprinkle about its own middle, move it down to one of
    // two distances, then carry it round the doughnut. Even ones lie about 29 from the centre, odd
    // ones about 19, so yellow and white fall on the outer ring, teal and purple on the inner.
    p.Flat(Box(45.5f, 0, 54.5f, 3.6f, 1.8f)
               .Turned(73 * static_cast<float>(i), {50, 1.8f})
               .Moved(0, i % 2 == 0 ? 19.f : 29.f)
               .Turned(angle),
           colours[i % 4]);
  }
  return p;
}

}  // namespace

PictureFolder Food() {
  return {"Food",
          {{"Apple", Apple},
           {"Burger", Burger},
           {"Pizza", Pizza},
           {"Coffee", Coffee},
           {"Ice Cream", IceCream},
           {"Strawberry", Strawberry},
           {"Beer", Beer},
           {"Doughnut", Doughnut}}};
}
