/*
 * Draws tools and things about the house, each in a function that fills a Picture and returns it.
 * The order of the calls is the order of the layers: what is painted later covers what came
 * before. Joints, loose ends and seams are therefore hidden by painting the covering part last,
 * and moving a line can bring them into view.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture Tools() {
  Picture p;
  // Both tools are drawn upright about x = 50 and then tilted, so that they cross. They may run
  // past the edge of the picture because the tilt brings them back in: the tip at -12 lies 62
  // above the middle, which becomes 62 * 0.71 = 44 once turned.
  const auto left = [](const Area& area) { return area.Turned(-45); };
  const auto right = [](const Area& area) { return area.Turned(45); };
  p.Solid(left(Box(46.5f, -6, 53.5f, 52) + Polygon({{44, -12}, {56, -12}, {53.5f, 0}, {46.5f, 0}})), kSilver,
          2);
  p.Solid(left(Box(41, 50, 59, 106, 7)), kRed, 4);
  p.Flat(left(Box(46, 60, 48.5f, 98, 1) + Box(51.5f, 60, 54, 98, 1)), kWine);
  // The box bites the open mouth out of the disc, 14 wide like the shaft.
  const Area jaw = Circle(50, 2, 17) - Box(43, -20, 57, 3, 2);
  p.Solid(right(jaw + Box(43, 10, 57, 90) + Circle(50, 96, 14) - Circle(50, 97, 6)), kBlue, 4);
  return p;
}

Picture Scissors() {
  Picture p;
  const Area blade = Shape({{46, 60, Corner}, {54, 62, Corner}, {66, 8}, {60, 3, Corner}});
  // The mirrored blade goes first so that the other one crosses over it; the grips follow the same
  // order.
  p.Solid(blade.Mirrored(), kGrey, 3);
  p.Solid(blade, kSilver, 3);
  const Area grip = Ring(29, 80, 13, 7) + Line({{38, 70}, {51, 57}}, 8);
  p.Solid(grip.Mirrored(), kTeal, 3);
  p.Solid(grip, kTeal, 3);
  p.Flat(Circle(50, 58, 3.2f), kWhite);
  return p;
}

Picture PaintRoller() {
  Picture p;
  // The wire goes first, as its ends at y = 22 and y = 66 must vanish under the roller and the
  // grip.
  p.Flat(Line({{82, 22}, {93, 22}, {93, 48}, {50, 54}, {50, 66}}, 5), kGrey);
  p.Solid(Box(6, 8, 84, 36, 6), kBlue, 5);
  // The drips start above the roller's lower edge at 36 and share its colour, so they run out of
  // it without a gap.
  p.Solid(Box(12, 34, 24, 60, 6) + Box(30, 34, 38, 48, 4) + Box(12, 28, 42, 38, 4), kBlue, 2);
  p.Solid(Box(42, 62, 58, 97, 6), kRed, 4);
  return p;
}

Picture DeliveryVan() {
  Picture p;
  p.Solid(Shape({{60, 34, Corner},
                 {80, 34, Corner},
                 {88, 50, Corner},
                 {97, 56, Corner},
                 {97, 78, Corner},
                 {60, 78, Corner}}),
          kRed, 3);
  p.Flat(Polygon({{68, 40}, {78, 40}, {84, 53}, {68, 53}}), kSky);
  // The load box reaches to 64 and the cab starts at 60, so this overlap hides the cab's rear
  // edge.
  p.Solid(Box(3, 20, 64, 78, 4), kWhite, 4);
  p.Flat(Box(3, 58, 64, 65), kRed);
  p.Solid(Box(22, 32, 46, 50, 2), kWood, 3);
  p.Flat(Box(31, 32, 37, 50), kSand);
  p.Flat(Box(3, 74, 97, 79), kDark);
  p.Solid(Circle(23, 79, 11) + Circle(77, 79, 11), kDark, 2);
  p.Flat(Circle(23, 79, 5) + Circle(77, 79, 5), kSilver);
  return p;
}

Picture LightBulb() {
  Picture p;
  p.Solid(Twin({{50, 4}, {82, 36}, {70, 60}, {62, 76, Corner}}), kYellow, 6);
  p.Flat(Ellipse(33, 24, 5, 9).Turned(38, {33, 24}), kWhite);
  p.Flat(Line({{44, 74}, {40, 48}, {47, 53}, {50, 46}, {53, 53}, {60, 48}, {56, 74}}, 2.6f), kOrange);
  // Starts at 75 to cover the lower edge of the glass at 76.
  p.Solid(Box(37, 75, 63, 90, 3), kSilver, 3);
  p.Flat(Box(37, 79, 63, 81.4f) + Box(37, 84.4f, 63, 86.8f), kGrey);
  p.Flat(Shape({{42, 90, Corner}, {58, 90, Corner}, {54, 97}, {46, 97}}), kDark);
  return p;
}

Picture Camera() {
  Picture p;
  p.Solid(Polygon({{34, 24}, {40, 12}, {62, 12}, {68, 24}}) + Box(10, 18, 24, 28, 3), kDark, 3);
  const Area body = Box(3, 22, 97, 84, 9);
  p.Solid(body, kTeal, 4);
  // The box is wider than the camera; keeping only what lies in the body ends the band exactly at
  // its sides.
  p.Flat(body & Box(0, 38, 100, 70), kDark);
  p.Solid(Circle(51, 54, 25), kSilver, 3);
  p.Flat(Circle(51, 54, 19), kDark);
  p.Solid(Circle(51, 54, 14), kBlue, 4);
  p.Flat(Circle(46, 49, 4), kWhite);
  p.Flat(Box(78, 27, 89, 33, 2), kYellow);
  return p;
}

Picture House() {
  Picture p;
  // The foot at 40 has to reach below the gable, which is at y = 30 for x = 68 and at 39.8 for x =
  // 79. The walls are painted next and hide it.
  p.Solid(Box(68, 12, 79, 40), kBrown, 2);
  p.Solid(Polygon({{14, 46}, {50, 14}, {86, 46}, {86, 95}, {14, 95}}), kCream, 4);
  p.Solid(Line({{8, 50}, {50, 13}, {92, 50}}, 10), kRed, 3);
  p.Solid(Box(42, 62, 62, 95, 2), kTeal, 3);
  p.Flat(Circle(57, 79, 2), kYellow);
  p.Flat(Box(21, 60, 36, 76, 1) + Box(68, 60, 81, 76, 1) + Circle(50, 43, 6.5f), kBlue);
  p.Flat(
      Box(27.6f, 60, 29.4f, 76) + Box(21, 67, 36, 68.8f) + Box(73.6f, 60, 75.4f, 76) + Box(68, 67, 81, 68.8f),
      kWhite);
  return p;
}

Picture WateringCan() {
  Picture p;
  p.Solid(Ring(76, 62, 18, 6), kForest, 2);
  // The wide end at x = 34 lies inside the can, which is painted over it.
  p.Solid(Polygon({{34, 78}, {34, 62}, {12, 30}, {6, 34}}), kGreen, 3);
  p.Solid(Ellipse(9, 31, 12, 4.5f).Turned(-34, {9, 31}), kForest, 2);
  p.Solid(Arc(50, 36, 19, 180, 180, 5), kForest, 2);
  p.Solid(Polygon({{30, 36}, {72, 36}, {76, 90}, {26, 90}}), kGreen, 5);
  p.Flat(Box(29, 46, 73.5f, 51), kForest);
  p.Solid(Star(52, 70, 6, 10, 6), kWhite, 1);
  p.Flat(Circle(52, 70, 3.6f), kYellow);
  Area drops;
  for (const PointF at : {PointF{3, 48}, PointF{11, 54}, PointF{4, 64}, PointF{14, 70}})
    drops += Ellipse(at.x, at.y, 2, 3.6f);
  p.Flat(drops, kBlue);
  return p;
}

}  // namespace

PictureFolder Services() {
  return {"Services",
          {{"Tools", Tools},
           {"Scissors", Scissors},
           {"Paint Roller", PaintRoller},
           {"Delivery Van", DeliveryVan},
           {"Light Bulb", LightBulb},
           {"Camera", Camera},
           {"House", House},
           {"Watering Can", WateringCan}}};
}
