/*
 * Draws twelve single items by joining, cutting, turning and mirroring areas on a sheet of about
 * 100 by 100 with its middle at 50, 50. ScatterBrushes takes the path of each finished area as a
 * brush with one part, in a fixed order. Only the proportions count, since main.cpp measures each
 * item and scales it to one width.
 */
#include "Area.h"
#include "Brushes.h"

namespace {

Area RoundStar() {
  const Area arm = Line({{50, 50}, {50, 14}}, 17);
  return arm.Around(5) + Star(50, 50, 5, 36, 22);
}

Area Heart() { return Twin({{50, 28, Corner}, {64, 12}, {84, 14}, {95, 34}, {84, 60}, {50, 92, Corner}}); }

Area Snowflake() {
  // The bend of the second line lies on the arm, at 50, 26, so the twigs join it.
  const Area arm = Line({{50, 50}, {50, 8}}, 5.6f) + Line({{38, 14}, {50, 26}, {62, 14}}, 5);
  return arm.Around(6);
}

Area Paw() {
  const Area pad = Twin({{50, 48}, {68, 60}, {78, 80}, {64, 90}, {50, 86}});
  // Each toe is turned about its own middle, which changes its slant but not its place.
  const Area toe =
      Ellipse(36, 24, 9.5f, 14).Turned(-6, {36, 24}) + Ellipse(15, 46, 9, 13).Turned(-24, {15, 46});
  return pad + toe.Both();
}

Area Notes() {
  const Area head = Ellipse(24, 82, 13, 9.5f).Turned(-20, {24, 82});
  const Area stem = Box(32, 18, 37, 80);
  // The beam ends at x = 84, the right side of the second stem: 37 + 47.
  return head + stem + head.Moved(47, -8) + stem.Moved(47, -8) +
         Polygon({{32, 18}, {84, 9}, {84, 25}, {32, 34}});
}

Area Confetti() {
  return Box(8, 10, 26, 22).Turned(24, {17, 16}) + Circle(58, 16, 7) +
         Box(74, 30, 92, 41).Turned(-38, {83, 35}) + Star(30, 52, 5, 11, 5) +
         Curve({{54, 44}, {62, 52}, {56, 60}, {64, 68}}, 5) + Circle(14, 80, 6) +
         Box(34, 78, 51, 88).Turned(-18, {42, 83}) + Polygon({{74, 74}, {92, 80}, {78, 92}});
}

Area Clover() {
  const Area leaf = Twin({{50, 50, Corner}, {62, 38}, {70, 20}, {60, 9}, {50, 18, Corner}});
  // The stalk starts at 50, 50, where the four leaves also meet.
  return leaf.Around(4) + Curve({{50, 50}, {58, 76}, {76, 94}}, 4.6f);
}

Area Butterfly() {
  const Area wing = Shape({{52, 46, Corner}, {66, 18}, {90, 10}, {96, 28}, {84, 50}, {56, 56, Corner}}) +
                    Shape({{53, 54, Corner}, {76, 56}, {86, 70}, {76, 88}, {62, 82}});
  const Area spot = Circle(80, 28, 6) + Circle(72, 70, 5);
  // The spots are cut before mirroring, so both wings have them. The body is added afterwards and
  // fills the gap between the wings, which start at x = 52.
  return (wing - spot).Both() + Ellipse(50, 54, 3.6f, 24) +
         Curve({{50, 34}, {55, 20}, {62, 14}}, 2.4f).Both();
}

Area Balloon() {
  const Area balloon = Twin({{50, 2}, {72, 12}, {80, 36}, {68, 58}, {50, 70}});
  const Area shine = Curve({{34, 38}, {35, 25}, {43, 16}}, 5);
  // The shine is cut before knot and string are added, so it takes nothing from them. The string
  // may pass 100, as the item is measured afterwards.
  return balloon - shine + Polygon({{50, 66}, {57, 77}, {43, 77}}) +
         Curve({{50, 76}, {55, 86}, {48, 94}, {53, 104}}, 2.4f);
}

Area Drop() { return Twin({{50, 4, Corner}, {62, 30}, {76, 60}, {68, 84}, {50, 94}}); }

Area Fish() {
  const Area body =
      Shape({{4, 50}, {28, 28}, {56, 28}, {78, 48, Corner}, {78, 52, Corner}, {56, 72}, {28, 72}});
  const Area tail = Shape({{74, 50, Corner}, {96, 26, Corner}, {90, 50}, {96, 74, Corner}});
  // The tail starts at x = 74, inside the body, so that both become one shape; eye and gill are
  // then cut out of it.
  return body + tail - Circle(22, 44, 3.6f) - Curve({{36, 36}, {42, 50}, {36, 64}}, 3);
}

Area Sparkle() {
  const auto spark = [](float x, float y, float size) {
    // The inner corners lie this far from both axes: 5.6 for the largest spark.
    const float waist = size * 0.14f;
    return Polygon({{x, y - size},
                    {x + waist, y - waist},
                    {x + size, y},
                    {x + waist, y + waist},
                    {x, y + size},
                    {x - waist, y + waist},
                    {x - size, y},
                    {x - waist, y - waist}});
  };
  return spark(42, 54, 40) + spark(82, 18, 16) + spark(84, 84, 11);
}

}  // namespace

std::vector<Parts> ScatterBrushes() {
  std::vector<Parts> brushes;
  // The place in this list decides the number that main.cpp gives the brush.
  for (const Area& area : {RoundStar(), Heart(), Snowflake(), Paw(), Notes(), Confetti(), Clover(),
                           Butterfly(), Balloon(), Drop(), Fish(), Sparkle()})
    brushes.push_back({area.Path()});
  return brushes;
}
