/*
 * Draws ten office objects out of boxes, lines and circles. A detail often takes two steps: a
 * larger shape is cut out, then a smaller one is put into the hole, so that it stands clear of its
 * surroundings. The cut has to come first, as it would remove the smaller shape too.
 */
#include "Symbols.h"

namespace {

Area Briefcase() {
  const Area handle = Box(34, 12, 66, 40, 7) - Box(41, 19, 59, 40, 2);
  // Both parts are whole rounded boxes cut straight, so only the outer corners are round. The lid
  // ends at y = 53 and the base starts at 58, which leaves a gap of 5.
  const Area lid = Box(5, 28, 95, 58, 7) - Box(0, 53, 100, 60),
             base = Box(5, 40, 95, 88, 7) & Box(0, 58, 100, 90);
  return handle + lid + base - Box(42, 46, 58, 68, 3) + Box(45, 49, 55, 65, 2);
}

Area Envelope() {
  const Area flap = Line({{4, 24}, {50, 60}, {96, 24}}, 4.4f);
  const Area folds = Line({{6, 80}, {35, 50}}, 3.4f) + Line({{94, 80}, {65, 50}}, 3.4f);
  return Box(4, 20, 96, 82, 7) - flap - folds;
}

Area Handset() {
  const Area bow = Shape({{10, 28},
                          {24, 8},
                          {30, 10},
                          {40, 28},
                          {38, 34},
                          {30, 41},
                          {42, 58},
                          {59, 70},
                          {66, 62},
                          {72, 60},
                          {90, 70},
                          {92, 76},
                          {72, 90},
                          {52, 86},
                          {28, 68},
                          {14, 48}});
  return bow + Curve({{56, 12}, {78, 22}, {88, 44}}, 6) + Curve({{56, 28}, {67, 33}, {72, 44}}, 6);
}

Area BarChart() {
  return Box(6, 88, 94, 95, 3) + Box(12, 58, 28, 84, 2) + Box(33, 42, 49, 84, 2) + Box(54, 50, 70, 84, 2) +
         Box(75, 22, 91, 84, 2) + Line({{14, 42}, {38, 24}, {58, 33}, {80, 8}}, 4) + Circle(14, 42, 4) +
         Circle(38, 24, 4) + Circle(58, 33, 4) + Circle(80, 8, 4);
}

Area LightBulb() {
  // The last node is off the axis and so is mirrored to (36, 74); between these two corners the
  // lower edge is straight.
  const Area glass = Twin({{50, 4}, {74, 14}, {83, 37}, {74, 56}, {64, 74, Corner}});
  const Area wire = Line({{50, 74}, {50, 52}, {42, 42}}, 2.8f) + Line({{50, 52}, {58, 42}}, 2.8f);
  return glass - wire + Box(36, 77, 64, 83, 3) + Box(37, 86, 63, 92, 3) +
         Shape({{42, 95, Corner}, {58, 95, Corner}, {50, 99}});
}

Area Gear() {
  // The foot at y = 20 lies inside the disc, whose edge is at about 17 there, so the teeth join
  // without gaps.
  const Area tooth = Polygon({{41, 20}, {44, 3}, {56, 3}, {59, 20}});
  return Circle(50, 50, 34) + tooth.Around(8) - Circle(50, 50, 15);
}

Area Padlock() {
  // The ring covers x 25 to 35 and 65 to 75 at its cut edge, just as the two boxes do.
  const Area bow = (Ring(50, 32, 20, 10) & Box(0, 0, 100, 32)) + Box(25, 31, 35, 52) + Box(65, 31, 75, 52);
  const Area keyhole = Circle(50, 65, 6.5f) + Polygon({{47, 67}, {53, 67}, {55, 82}, {45, 82}});
  return bow + Box(14, 44, 86, 96, 8) - keyhole;
}

Area Magnifier() {
  return Ring(40, 40, 30, 10) + Line({{65, 65}, {88, 88}}, 14) + Line({{60, 60}, {70, 70}}, 7) +
         Curve({{24, 40}, {28, 29}, {39, 24}}, 4);
}

Area Calendar() {
  const Area day = Box(18, 48, 30, 58, 1.5f);
  Area days;
  for (const float y : {0.f, 16.f})
    for (const float x : {0.f, 17.3f, 34.6f, 52.f}) days += day.Moved(x, y);
  const Area ring = Box(26, 4, 34, 26, 4);
  // The days come last, since the cut for the pane would remove them. The notches leave 4 free on
  // either side of each ring.
  return Box(6, 14, 94, 92, 8) - Box(12, 38, 88, 86, 3) - Box(22, 10, 38, 30, 7).Both() + ring.Both() + days;
}

Area Target() {
  // Worked out from the outside in: each smaller circle removes or refills the middle of the one
  // before.
  const Area rings =
      Circle(46, 54, 42) - Circle(46, 54, 33) + Circle(46, 54, 24) - Circle(46, 54, 15) + Circle(46, 54, 7);
  const Area shaft = Line({{46, 54}, {82, 18}}, 4.6f);
  const Area feathers = Polygon({{74, 26}, {74, 14}, {88, 0}, {89, 11}, {100, 12}, {86, 26}});
  // The cut is 11 wide and the shaft 4.6, which leaves 3.2 free on each side. It also bites into
  // the centre, so that circle is added again.
  return rings - Line({{50, 50}, {82, 18}}, 11) + Circle(46, 54, 7) + shaft + feathers;
}

}  // namespace

SymbolCategory Business() {
  return {"Business",
          {Briefcase, Envelope, Handset, BarChart, LightBulb, Gear, Padlock, Magnifier, Calendar, Target}};
}
