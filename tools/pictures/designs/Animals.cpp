/*
 * Draws eight animals on a sheet about 100 wide whose middle is x = 50, and lists them by name as
 * one folder. Each function fills a Picture from back to front, so the order of its calls decides
 * what covers what. Paired features are drawn once and mirrored with Both, while Eyes and Nose
 * serve several of the faces. Markings that must not pass an edge are intersected with the body's
 * area first.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

// x is the left eye; the right one lies at 100 − x.
void Eyes(Picture& p, float x, float y, float radius) {
  p.Flat(Ellipse(x, y, radius, radius * 1.25f).Both(), kDark);
  // Placed one by one and not mirrored, so that both glints sit on the upper left of their eye,
  // where the light comes from.
  p.Flat(Circle(x - radius * 0.3f, y - radius * 0.5f, radius * 0.35f) +
             Circle(100 - x - radius * 0.3f, y - radius * 0.5f, radius * 0.35f),
         kWhite);
}

// A rounded triangle, its upper edge in the middle of the sheet.
Area Nose(float y) { return Line({{47.2f, y}, {52.8f, y}, {50, y + 3.4f}, {47.2f, y}}, 3.4f); }

Picture Cat() {
  Picture p;
  // Before the face, which then covers the lower ends of the ears.
  p.Solid(Shape({{10, 50, Corner}, {12, 8, Corner}, {42, 24, Corner}}).Both(), kOrange, 3);
  p.Flat(Polygon({{17, 36}, {18, 18}, {31, 26}}) + Polygon({{83, 36}, {82, 18}, {69, 26}}), kPink);
  const Area face = Ellipse(50, 56, 43, 36);
  p.Solid(face, kOrange, 6);
  // The stripes start at y = 18, above the top of the face at 20; the intersection trims them to
  // its edge.
  p.Shade(face & (Polygon({{45, 18}, {55, 18}, {50, 38}}) + Polygon({{32, 18}, {40, 18}, {39, 33}}) +
                  Polygon({{68, 18}, {60, 18}, {61, 33}})),
          kOrange);
  p.Flat(Ellipse(41, 71, 12, 10).Both(), kCream);
  Eyes(p, 31, 52, 5.4f);
  p.Flat(Nose(62.5f), kWine);
  p.Flat(Curve({{50, 68}, {46, 75}, {39, 74}}, 2.2f).Both(), kDark);
  p.Flat((Line({{24, 67}, {4, 63}}, 1.8f) + Line({{24, 73}, {5, 76}}, 1.8f)).Both(), kDark);
  return p;
}

Picture Dog() {
  Picture p;
  p.Solid(Twin({{50, 10}, {74, 16}, {82, 44}, {78, 74}, {50, 94}}), kWood, 6);
  // Ends at 93.6, just short of the head's 94.
  p.Flat(Twin({{50, 14, Corner}, {57, 40}, {72, 68}, {66, 86}, {50, 93.6f}}), kCream);
  p.Solid(Shape({{26, 14, Corner}, {8, 20}, {2, 46}, {10, 66}, {20, 58}, {27, 34}}).Both(), kBrown, 4);
  Eyes(p, 34, 44, 5.2f);
  p.Solid(Shape({{44, 74, Corner}, {56, 74, Corner}, {56, 86}, {50, 91}, {44, 86}}), kPink, 2);
  p.Solid(Twin({{50, 55}, {60, 57}, {56, 66}, {50, 69}}), kDark, 2);
  p.Flat(Curve({{50, 68}, {45, 76}, {36, 74}}, 2.6f).Both(), kDark);
  return p;
}

Picture Rabbit() {
  Picture p;
  // Turned about a point near the root, not the middle, so the ears lean while their lower ends
  // stay in place. The inner ear uses the same point and angle to stay inside.
  p.Solid(Ellipse(34, 27, 11, 26).Turned(-10, {34, 50}).Both(), kSilver, 4);
  p.Flat(Ellipse(34, 28, 5, 18).Turned(-10, {34, 50}).Both(), kPink);
  p.Solid(Ellipse(50, 68, 35, 29), kSilver, 6);
  p.Flat(Ellipse(42, 80, 11, 9).Both(), kWhite);
  Eyes(p, 34, 62, 5);
  p.Flat(Box(44.5f, 83, 49.5f, 93, 1.5f) + Box(50.5f, 83, 55.5f, 93, 1.5f), kWhite);
  p.Flat(Nose(71), kRed);
  p.Flat(Curve({{50, 76}, {46, 83}, {39, 82}}, 2.2f).Both(), kDark);
  return p;
}

Picture Bear() {
  Picture p;
  p.Solid(Circle(20, 24, 16).Both(), kBrown, 4);
  p.Flat(Circle(20, 24, 8).Both(), kSand);
  p.Solid(Ellipse(50, 54, 43, 40), kBrown, 7);
  p.Solid(Ellipse(50, 69, 21, 17), kSand, 3);
  Eyes(p, 31, 47, 5);
  p.Solid(Ellipse(50, 61, 8, 5.5f), kDark, 2);
  p.Flat(Curve({{50, 65}, {47, 75}, {39, 74}}, 2.4f).Both(), kDark);
  return p;
}

Picture Owl() {
  Picture p;
  p.Solid(Twin({{50, 16}, {68, 12}, {86, 3, Corner}, {86, 34}, {84, 68}, {50, 95}}), kPurple, 5);
  const Area belly = Ellipse(50, 72, 24, 21);
  p.Flat(belly, kPink);
  // Three rows of four arcs, 14 apart; the middle row is shifted by 7, so its arcs fall between
  // those of the others. What passes the belly is cut off below.
  Area feathers;
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 4; ++i)
      feathers += Arc(29 + 14 * static_cast<float>(i) + (row % 2 == 0 ? 0.f : 7.f),
                      61 + 10 * static_cast<float>(row), 5, 10, 160, 2.2f);
  p.Flat(feathers & belly, kPurple);
  p.Solid(Shape({{15, 42, Corner}, {32, 56}, {28, 78}, {20, 80}, {13, 62}}).Both(), kPurple, 3);
  p.Solid(Circle(32, 34, 17).Both(), kWhite, 3);
  p.Flat(Circle(34, 35, 9).Both(), kDark);
  // Both lie 3 to the left of their pupils at 34 and 66, so they are not mirrored.
  p.Flat(Circle(31, 31, 3) + Circle(63, 31, 3), kWhite);
  p.Solid(Polygon({{43, 42}, {57, 42}, {50, 56}}), kOrange, 2);
  p.Solid(Ellipse(40, 95, 8, 4).Both(), kOrange, 1.5f);
  return p;
}

Picture Penguin() {
  Picture p;
  p.Solid(Ellipse(36, 94, 13, 5).Both(), kOrange, 2);
  p.Solid(Shape({{24, 46, Corner}, {8, 62}, {6, 76}, {22, 70, Corner}}).Both(), kDark, 3);
  p.Solid(Twin({{50, 4}, {72, 20}, {79, 60}, {70, 88}, {50, 94}}), kDark, 5);
  p.Flat(Twin({{50, 30, Corner}, {60, 22}, {67, 34}, {70, 62}, {62, 84}, {50, 89}}), kWhite);
  Eyes(p, 39, 32, 3.8f);
  p.Solid(Polygon({{39, 39}, {61, 39}, {50, 50}}) + Ellipse(50, 39, 11, 3), kOrange, 2);
  // Last, so that the band and its hanging end lie over body and belly.
  p.Solid(Box(27, 51, 73, 59, 4) + Box(58, 55, 66, 76, 2), kRed, 2);
  return p;
}

Picture Fish() {
  Picture p;
  p.Solid(Shape({{70, 50, Corner}, {84, 32}, {98, 26, Corner}, {92, 50}, {98, 74, Corner}, {84, 68}}),
          kYellow, 3);
  // Fins and tail come before the body, which hides where they are attached.
  p.Solid(Shape({{30, 28, Corner}, {44, 10}, {64, 14, Corner}, {64, 36, Corner}}) +
              Shape({{44, 72, Corner}, {50, 88}, {62, 88, Corner}, {62, 66, Corner}}),
          kYellow, 3);
  const Area body = Shape({{3, 50}, {28, 26}, {54, 28}, {78, 50}, {54, 72}, {28, 74}});
  p.Solid(body, kOrange, 5);
  // The bands run from y = 10 to 90, well past the body, and get their curved ends from the
  // intersection with it.
  p.Flat(
      body &
          (Shape(
               {{34, 10, Corner}, {45, 10, Corner}, {49, 50}, {45, 90, Corner}, {34, 90, Corner}, {38, 50}}) +
           Shape(
               {{58, 10, Corner}, {66, 10, Corner}, {68, 50}, {66, 90, Corner}, {58, 90, Corner}, {60, 50}})),
      kWhite);
  p.Flat(Circle(20, 45, 6), kWhite);
  p.Flat(Circle(19, 45, 3.4f), kDark);
  p.Flat(Curve({{6, 56}, {12, 59}, {17, 57}}, 2.2f), kWine);
  return p;
}

Picture Ladybird() {
  Picture p;
  // Feelers and legs first: they start beneath head and shell, so only their outer parts show.
  p.Flat((Curve({{44, 16}, {38, 6}, {30, 4}}, 2.8f) + Circle(30, 4, 3) +
          Curve({{24, 42}, {10, 36}, {4, 40}}, 4) + Curve({{20, 60}, {8, 60}, {2, 66}}, 4) +
          Curve({{26, 78}, {14, 84}, {12, 93}}, 4))
             .Both(),
         kDark);
  p.Solid(Circle(50, 24, 17), kDark, 3);
  const Area shell = Ellipse(50, 60, 37, 36);
  p.Solid(shell, kRed, 6);
  // The box is longer than needed below, and the shell's edge trims it.
  p.Flat(Box(48.5f, 25, 51.5f, 96) & shell, kDark);
  p.Flat((Circle(34, 44, 7) + Circle(26, 66, 6.5f) + Circle(40, 80, 6)).Both(), kDark);
  p.Flat(Circle(43, 17, 3.2f).Both(), kWhite);
  return p;
}

}  // namespace

PictureFolder Animals() {
  return {"Animals",
          {{"Cat", Cat},
           {"Dog", Dog},
           {"Rabbit", Rabbit},
           {"Bear", Bear},
           {"Owl", Owl},
           {"Penguin", Penguin},
           {"Fish", Fish},
           {"Ladybird", Ladybird}}};
}
