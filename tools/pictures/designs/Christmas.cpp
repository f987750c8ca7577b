/*
 * Builds festive pictures from filled areas set at fixed coordinates on a sheet about 100 units
 * square. Each drawing function starts with an empty Picture and adds layers from back to front,
 * so the order of the calls decides what hides what. Areas are joined with +, cut with & and
 * turned or moved before a layer takes them. The functions share no state, and the table at the
 * end pairs them with their names.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture ChristmasTree() {
  Picture p;
  p.Solid(Box(43, 82, 57, 97, 2), kBrown, 3);
  // The tiers go on from the bottom up: they span y 44 to 90, 26 to 68 and 10 to 46, so each one
  // laps over the tier below.
  p.Solid(Twin({{50, 44, Corner}, {66, 68}, {88, 84, Corner}, {50, 90}}), kForest, 6);
  p.Solid(Twin({{50, 26, Corner}, {62, 48}, {80, 62, Corner}, {50, 68}}), kForest, 5);
  p.Solid(Twin({{50, 10, Corner}, {59, 28}, {72, 40, Corner}, {50, 46}}), kForest, 4);
  p.Solid(Circle(40, 56, 4) + Circle(66, 79, 4.4f) + Circle(56, 36, 3.6f), kRed, 1.5f);
  p.Solid(Circle(59, 59, 4) + Circle(32, 78, 4.4f) + Circle(49, 77, 4), kYellow, 1.5f);
  p.Solid(Star(50, 11, 5, 11, 5), kYellow, 2);
  return p;
}

Picture Bauble() {
  Picture p;
  p.Flat(Ring(50, 8, 5.5f, 2.6f), kGold);
  p.Solid(Box(41, 12, 59, 24, 2.5f), kGold, 2.5f);
  const Area ball = Circle(50, 60, 38);
  p.Solid(ball, kRed, 7);
  p.Flat(ball & Box(0, 50, 100, 72), kWine);
  Area stars;
  // The centres fall at x = 20, 40, 60 and 80. The outer two come close to the rim, so the row is
  // cut to the ball before it is painted.
  for (int i = 0; i < 4; ++i) stars += Star(20 + 20 * static_cast<float>(i), 61, 6, 8, 3.4f);
  p.Flat(stars & ball, kWhite);
  p.Flat(Ellipse(32, 38, 4, 8).Turned(42, {32, 38}), kWhite);
  return p;
}

Picture Snowman() {
  Picture p;
  p.Flat(Curve({{24, 56}, {14, 48}, {4, 40}}, 3.4f).Both() + Line({{11, 46}, {5, 50}}, 3).Both(), kBrown);
  p.Solid(Circle(50, 72, 26), kWhite, 6);
  p.Solid(Circle(50, 38, 18), kWhite, 4);
  // The body starts at y = 46 and the head ends at 56. The scarf covers that joint and so has to
  // come after both.
  p.Solid(Box(32, 49, 68, 58, 4.5f) + Box(56, 52, 65, 74, 3), kRed, 2.5f);
  p.Solid(Box(27, 19, 73, 25, 3) + Box(35, 2, 65, 22, 2), kDark, 3);
  p.Flat(Box(35, 14, 65, 19), kRed);
  // Both applies to the eye alone and gives a second one at x = 57; the buttons stay at 47.
  p.Flat(Circle(43, 34, 2.4f).Both() + Circle(47, 70, 2.8f) + Circle(47, 82, 2.8f), kDark);
  p.Flat(Polygon({{49, 38}, {66, 43}, {49, 44}}), kOrange);
  return p;
}

Picture Candle() {
  Picture p;
  const Area twig = Leaf(50, 86, 44, -12) + Leaf(50, 88, 42, 12);
  p.Solid(twig.Both(), kForest, 3);
  p.Solid(Box(38, 34, 62, 88, 3), kRed, 5);
  p.Solid(
      Shape({{38, 33, Corner}, {62, 33, Corner}, {62, 46}, {58, 52}, {54, 44}, {48, 42}, {43, 56}, {38, 46}}),
      kPink, 2);
  p.Flat(Box(48.9f, 26, 51.1f, 34), kDark);
  p.Add(Flame(50, 29, 27));
  p.Solid(Circle(42, 88, 5.5f) + Circle(53, 92, 5.5f) + Circle(60, 85, 5.5f), kYellow, 2);
  return p;
}

Picture Stocking() {
  Picture p;
  p.Solid(Shape({{32, 22, Corner},
                 {70, 22, Corner},
                 {70, 54},
                 {70, 76},
                 {56, 92},
                 {24, 96},
                 {10, 86},
                 {16, 72},
                 {32, 62},
                 {34, 46}}),
          kRed, 6);
  p.Solid(Shape({{22, 67.5f, Corner}, {34, 95.4f, Corner}, {24, 96}, {10, 86}, {14, 74}}), kForest, 3);
  p.Flat(Star(52, 52, 6, 10, 4), kWhite);
  p.Solid(Box(26, 8, 76, 28, 8), kWhite, 4);
  p.Flat(Ring(72, 8, 5, 3), kRed);
  return p;
}

Picture CandyCane() {
  Picture p;
  // The pieces meet because the arc's ends lie at 53 - 19 = 34 and 53 + 19 = 72, both at y = 32.
  // Change its centre or radius and the two lines must move too.
  const Area cane =
      Line({{34, 92}, {34, 32}}, 17) + Arc(53, 32, 19, 180, 180, 17) + Line({{72, 32}, {72, 42}}, 17);
  p.Solid(cane, kWhite, 3);
  Area stripes;
  for (int i = 0; i < 10; ++i) {
    // Stripes are 9 high and 17 apart, and climb 66 across the sheet. They therefore start as low
    // as y = 163, and that last one leaves the right edge at 97.
    const float y = 10 + 17 * static_cast<float>(i);
    stripes += Polygon({{0, y}, {100, y - 66}, {100, y - 57}, {0, y + 9}});
  }
  p.Solid(stripes & cane, kRed, 2);
  p.Solid(Leaf(34, 66, 26, 158) + Leaf(34, 66, 26, 22), kGreen, 2);
  p.Solid(Circle(34, 66, 6), kRed, 2);
  return p;
}

Picture Snowflake() {
  Picture p;
  // Only the upright arm is described; Around(6) below repeats it in steps of 60 degrees about the
  // middle.
  const Area arm = Line({{50, 50}, {50, 6}}, 5.4f) + Line({{38, 12}, {50, 23}, {62, 12}}, 4.6f) +
                   Line({{43, 25}, {50, 32}, {57, 25}}, 4.6f);
  p.Solid(arm.Around(6) + Star(50, 50, 6, 17, 11), kSky, 2);
  p.Flat(Star(50, 50, 6, 10, 6), kBlue);
  return p;
}

Picture Bells() {
  Picture p;
  const Area bell = Twin({{50, 16}, {66, 26}, {70, 52}, {86, 76, Corner}, {50, 80}});
  const auto hang = [&](float angle, float dx, Rgb24 colour) {
    // The turn has to come before the move, or the bell would swing to another place. Clapper,
    // bell and rim band all pass through here, so they stay together.
    const auto at = [&](const Area& area) { return area.Scaled(0.74f).Turned(angle).Moved(dx, 10); };
    p.Solid(at(Circle(50, 83, 9)), kBrown, 2);
    p.Solid(at(bell), colour, 4);
    p.Shade(at(Box(10, 66, 90, 71) & bell), colour);
  };
  hang(-18, 15, kGold);
  hang(14, -11, kYellow);
  // A leaf at angle a has its mirror image at 180 - a: -20 goes with 200, and -64 with 244.
  p.Solid(Leaf(50, 38, 40, -20) + Leaf(50, 38, 40, 200) + Leaf(50, 36, 30, -64) + Leaf(50, 36, 30, 244),
          kForest, 2.5f);
  p.Solid(Circle(44, 39, 5.5f) + Circle(56, 39, 5.5f) + Circle(50, 30, 5.5f) + Circle(50, 36, 3), kRed, 2);
  return p;
}

}  // namespace

PictureFolder Christmas() {
  return {"Christmas",
          {{"Christmas Tree", ChristmasTree},
           {"Bauble", Bauble},
           {"Snowman", Snowman},
           {"Candle", Candle},
           {"Stocking", Stocking},
           {"Candy Cane", CandyCane},
           {"Snowflake", Snowflake},
           {"Bells", Bells}}};
}
