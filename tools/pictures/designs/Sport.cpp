/*
 * Draws balls, gear and prizes, each in a function that paints its layers from back to front.
 * Patterns such as seams, strings and stripes are drawn too large and then cut to their object
 * with &, so they end cleanly at its edge. Things that stand at a slant are drawn upright first
 * and turned as a whole by a small local function, which keeps their parts together.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture Football() {
  Picture p;
  p.Solid(Ellipse(50, 92, 46, 6), kGreen, 2);
  const Area ball = Circle(50, 49, 43);
  p.Solid(ball, kWhite, 7);
  // A pentagon of radius 14 about the ball's centre at (50, 49). The patches and seams around it
  // share that centre, so a ball that is moved needs all of them moved.
  const Area patch = Polygon({{50, 35}, {63.3f, 44.7f}, {58.2f, 60.3f}, {41.8f, 60.3f}, {36.7f, 44.7f}});
  // One patch at the rim, repeated every 72 degrees. It begins at y = 4, above the ball's top at
  // 6, so that after the cut with the ball it ends on the rim.
  const Area outer = Polygon({{50, 4}, {66, 6}, {62, 17}, {50, 22}, {38, 17}, {34, 6}});
  p.Flat((patch + outer.Around(5, {50, 49})) & ball, kDark);
  // The first seam runs from a corner of the middle patch into the rim patch above. The second
  // leaves that rim patch at (62, 17) and ends inside its right neighbour, whose nearest corner
  // lies at about (77, 28).
  p.Flat((Line({{50, 35}, {50, 20}}, 2.2f).Around(5, {50, 49}) +
          Line({{62, 17}, {80, 32}}, 2.2f).Around(5, {50, 49})) &
             ball,
         kDark);
  return p;
}

Picture Tennis() {
  Picture p;
  // Every part of the racket must pass through this same turn, or it comes apart.
  const auto at = [](const Area& area) { return area.Turned(35, {46, 50}); };
  const Area head = Ellipse(46, 30, 24, 30);
  Area strings;
  for (int i = 0; i < 9; ++i)
    strings += Box(24 + 5.5f * static_cast<float>(i), 0, 25 + 5.5f * static_cast<float>(i), 60) +
               Box(20, 4 + 6.5f * static_cast<float>(i), 72, 5 + 6.5f * static_cast<float>(i));
  // The strings go first, so the frame covers their cut ends.
  p.Flat(at(strings & head), kSilver);
  // The inner ellipse is taken away twice because the terms work from left to right: the throat,
  // added after the first cut, reaches into the strings again.
  p.Solid(at(head - Ellipse(46, 30, 19.5f, 25.5f) +
             Shape({{30, 50, Corner},
                    {36, 56},
                    {46, 59},
                    {56, 56},
                    {62, 50, Corner},
                    {50, 74, Corner},
                    {42, 74, Corner}}) -
             Ellipse(46, 30, 19.5f, 25.5f)),
          kRed, 2.5f);
  p.Solid(at(Box(41.5f, 70, 50.5f, 106, 3)), kNavy, 2.5f);
  p.Flat(at(Box(41.5f, 78, 50.5f, 80) + Box(41.5f, 86, 50.5f, 88) + Box(41.5f, 94, 50.5f, 96)), kSky);
  const Area ball = Circle(80, 80, 15);
  p.Solid(ball, kLime, 4);
  // Two rings centred off the ball leave only an arc each inside it, which makes the curved seams.
  p.Flat((Ring(64, 72, 15, 2) + Ring(96, 88, 15, 2)) & ball, kWhite);
  return p;
}

Picture Basketball() {
  Picture p;
  p.Solid(Box(4, 4, 96, 62, 4), kWhite, 3);
  p.Flat(Box(9, 9, 91, 57, 2) - Box(12, 12, 88, 54), kNavy);
  p.Flat(Box(33, 24, 67, 50) - Box(36.5f, 27.5f, 63.5f, 50), kRed);
  Area net;
  for (int i = 0; i < 6; ++i) {
    // The strands start 8 apart and end 5.6 apart, as the net narrows. Each goes to the foot of
    // its left and right neighbour, which gives the crossing mesh: strand 0 ends at 41.6 and 30.4.
    // The outermost ends, like 30.4, are cut off by the polygon below, whose foot runs from 35 to
    // 65.
    const float x = 30 + 8 * static_cast<float>(i), low = 36 + 5.6f * static_cast<float>(i);
    net += Line({{x, 56}, {low + 5.6f, 92}}, 1.6f) + Line({{x, 56}, {low - 5.6f, 92}}, 1.6f);
  }
  p.Flat(net & Polygon({{27, 54}, {73, 54}, {65, 92}, {35, 92}}), kGrey);
  const Area ball = Circle(58, 36, 19);
  p.Solid(ball, kOrange, 4.5f);
  p.Flat((Line({{58, 10}, {58, 60}}, 1.8f) + Line({{30, 36}, {90, 36}}, 1.8f) + Ring(36, 36, 14, 1.8f) +
          Ring(80, 36, 14, 1.8f))
                 .Turned(20, {58, 36}) &
             ball,
         kDark);
  // The rim comes last, over the ball's lower edge at 55 and the top of the net, so the ball seems
  // to drop in.
  p.Solid(Box(26, 52, 74, 57, 2.5f), kRed, 1.5f);
  return p;
}

Picture Bicycle() {
  Picture p;
  const auto wheel = [&](float x) {
    // The bar spans the whole wheel, so half a turn lays it on itself: eight copies give four
    // bars, seen as eight spokes.
    p.Flat(Box(x - 0.4f, 48, x + 0.4f, 88).Around(8, {x, 68}), kSilver);
    p.Flat(Ring(x, 68, 20, 4), kDark);
    p.Flat(Ring(x, 68, 17, 1.6f), kSilver);
    p.Flat(Circle(x, 68, 3), kDark);
  };
  wheel(20);
  wheel(80);
  p.Flat(Line({{70, 24}, {80, 68}}, 4) + Line({{34, 34}, {46, 68}}, 4), kTeal);
  p.Flat(Line({{36, 42}, {73, 36}, {46, 68}, {20, 68}, {36, 42}}, 4), kTeal);
  p.Solid(Shape({{22, 30}, {30, 26}, {44, 29}, {42, 34}, {28, 34}}), kBrown, 2);
  p.Flat(Curve({{70, 24}, {62, 20}, {74, 16}, {84, 18}}, 3.6f), kDark);
  p.Flat(Ring(46, 68, 6, 2.4f) + Line({{46, 68}, {52, 78}}, 2.6f) + Line({{48, 79}, {57, 77}}, 3.4f), kDark);
  return p;
}

Picture Trophy() {
  Picture p;
  // Painted before the cup, which hides the inner part of each handle.
  p.Flat(Ring(22, 28, 13, 5).Both(), kOrange);
  p.Solid(Shape({{22, 8, Corner}, {78, 8, Corner}, {74, 42}, {56, 60, Corner}, {44, 60, Corner}, {26, 42}}),
          kYellow, 6);
  p.Solid(Shape({{46, 58, Corner}, {54, 58, Corner}, {54, 70}, {66, 80, Corner}, {34, 80, Corner}, {46, 70}}),
          kGold, 3);
  p.Solid(Box(19, 4, 81, 12, 4), kGold, 2);
  p.Solid(Box(26, 78, 74, 96, 3), kBrown, 3);
  p.Flat(Box(36, 83, 64, 91, 1.5f), kYellow);
  p.Solid(Star(50, 33, 5, 14, 6), kWhite, 1.5f);
  return p;
}

Picture Sailing() {
  Picture p;
  p.Solid(Circle(82, 18, 11), kYellow, 3);
  p.Flat(Box(46, 4, 49, 76), kBrown);
  p.Solid(Shape({{51, 8, Corner}, {70, 32}, {80, 66, Corner}, {51, 66, Corner}}), kRed, 4);
  p.Solid(Shape({{44, 14, Corner}, {34, 44}, {18, 66, Corner}, {44, 66, Corner}}), kWhite, 4);
  p.Flat(Polygon({{49, 3}, {62, 7}, {49, 11}}), kOrange);
  p.Solid(Shape({{10, 71, Corner}, {90, 71, Corner}, {82, 84}, {70, 90}, {28, 90}, {18, 84}}), kWood, 4);
  // The water comes last so that it lies over the hull.
  p.Solid(Sea(86), kBlue, 3);
  return p;
}

Picture Bowling() {
  Picture p;
  const auto pin = [&](float x, float y, float turn) {
    // Pins are drawn about x = 50, shifted to their place and then tilted about a point 60 down
    // their own height, so mostly the head swings out. For the pin at (74, 12) that point is (74,
    // 72).
    const auto at = [&](const Area& area) { return area.Moved(x - 50, y).Turned(turn, {x, y + 60}); };
    const Area body = Twin({{50, 2}, {58, 10}, {55, 24}, {62, 46}, {57, 72, Corner}});
    p.Solid(at(body), kWhite, 3.5f);
    p.Flat(at(body & (Box(30, 20, 70, 23) + Box(30, 26, 70, 29))), kRed);
  };
  pin(22, 14, -6);
  pin(74, 12, 10);
  pin(48, 6, 0);
  // Painted after the pins, to stand in front of their feet.
  const Area ball = Circle(56, 72, 25);
  p.Solid(ball, kBlue, 6);
  p.Flat(Circle(50, 60, 2.8f) + Circle(59, 57, 2.8f) + Circle(57, 66, 2.8f), kNavy);
  return p;
}

Picture Medal() {
  Picture p;
  p.Solid(Polygon({{18, 2}, {40, 2}, {60, 48}, {42, 54}}), kBlue, 3);
  // The stripe must follow its own ribbon before the red one is painted, so that red covers both
  // where they cross.
  p.Flat(Polygon({{26, 2}, {32, 2}, {53, 50}, {48, 52}}), kWhite);
  p.Solid(Polygon({{82, 2}, {60, 2}, {40, 48}, {58, 54}}), kRed, 3);
  p.Flat(Polygon({{74, 2}, {68, 2}, {47, 50}, {52, 52}}), kWhite);
  // The disc begins at 71 - 27 = 44 and so covers the ribbon ends, which lie between 48 and 54.
  p.Solid(Circle(50, 71, 27), kGold, 4);
  p.Flat(Circle(50, 71, 20.5f), kYellow);
  p.Flat(One(50, 71, 27), kBrown);
  return p;
}

}  // namespace

PictureFolder Sport() {
  return {"Sport",
          {{"Football", Football},
           {"Tennis", Tennis},
           {"Basketball", Basketball},
           {"Bicycle", Bicycle},
           {"Trophy", Trophy},
           {"Sailing", Sailing},
           {"Bowling", Bowling},
           {"Medal", Medal}}};
}
