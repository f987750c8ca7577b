/*
 * Draws foods and drinks as flat shapes on a sheet whose coordinates run roughly from 0 to 100,
 * with y growing downwards. A drawing starts from an empty picture and is built from back to
 * front, because a later shape covers what lies under it. Areas are joined with +, trimmed with &
 * or cut with -, and then painted in a colour. The folder function at the end pairs titles with
 * the drawing functions, which share no state and can run in any order.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture FruitBowl() {
  Picture p;
  p.Solid(Curve({{76, 58}, {92, 40}, {88, 18}}, 15, 6), kYellow, 3);
  p.Solid(Curve({{68, 56}, {80, 38}, {80, 15}}, 15, 6), kYellow, 3);

  // Painting the circles one by one, not as a joined area, lets a later one keep its full outline
  // over its neighbour. The first two centres are 11.7 apart with radii of 7, so they do overlap.
  for (const PointF at : {PointF{16, 40}, PointF{27, 36}, PointF{11, 51}, PointF{22, 49}, PointF{33, 47},
                          PointF{18, 59}, PointF{30, 58}})
    p.Solid(Circle(at.x, at.y, 7), kPurple, 2);
  p.Solid(Circle(62, 46, 17), kOrange, 4);
  p.Solid(Twin({{50, 20, Corner}, {60, 17}, {69, 28}, {64, 50}, {50, 56}}).Moved(-8, 0), kRed, 4);
  p.Flat(Curve({{42, 23}, {42, 14}, {46, 8}}, 3), kBrown);
  p.Solid(Leaf(43, 16, 17, -20), kGreen, 1.6f);
  p.Solid(Box(34, 86, 66, 96, 3), kTeal, 2);
  // Has to follow the fruit, whose lower parts it hides: the orange circle reaches y 63, while the
  // bowl begins at 56.
  p.Solid(Shape({{4, 56, Corner}, {96, 56, Corner}, {88, 76}, {68, 90}, {32, 90}, {12, 76}}), kTeal, 6);
  p.Flat(Box(3, 54, 97, 60, 3), kSky);
  return p;
}

Picture Bread() {
  Picture p;
  p.Solid(Box(2, 76, 98, 90, 5), kBrown, 3);
  const Area loaf =
      Shape({{10, 78, Corner}, {6, 58}, {14, 40}, {40, 30}, {70, 32}, {92, 46}, {95, 66}, {90, 78, Corner}});
  p.Solid(loaf, kWood, 6);
  for (const float x : {24.f, 42.f, 60.f}) {
    const Area cut = Shape({{x, 44, Corner}, {x + 9, 46}, {x + 17, 62, Corner}, {x + 6, 58}});
    p.Solid(cut, kSand, 2);
  }
  // Builds an upright ear first and then turns stalk and grains by the same angle about the foot
  // at (84, 70), so they stay joined. A negative angle leans it to the left, a positive one to the
  // right.
  const auto ear = [&](float angle) {
    Area grain;
    // Pairs of grains sit at y 28, 22, 16 and 10. The angles -50 and 230 mirror each other about
    // the stalk, so both leaves of a pair point upwards and outwards.
    for (int i = 0; i < 4; ++i)
      grain += Leaf(84, 28 - 6 * static_cast<float>(i), 11, -50) +
               Leaf(84, 28 - 6 * static_cast<float>(i), 11, 230);
    p.Flat((Line({{84, 70}, {84, 8}}, 1.8f)).Turned(angle, {84, 70}), kGold);
    p.Solid((grain + Leaf(84, 8, 10, -90)).Turned(angle, {84, 70}), kYellow, 1.4f);
  };
  ear(-14);
  ear(8);
  return p;
}

Picture Cheese() {
  Picture p;
  const Area side = Polygon({{3, 52}, {97, 52}, {97, 88}, {3, 88}});
  const Area top = Shape({{3, 52, Corner}, {64, 16, Corner}, {88, 30}, {97, 52, Corner}});
  p.Solid(side, kYellow, 5);
  p.Flat(top, kCream);
  // Taking away a copy shifted left and up leaves a thin strip along the right and lower edges.
  p.Flat(top - top.Moved(-3, -2.6f), kSand);
  // The second circle is smaller and shifted down to the right, so the first shows as a crescent
  // at the upper left. Both are trimmed to the side face, or they would spill past the cheese.
  const auto hole = [&](float x, float y, float radius) {
    p.Flat(Circle(x, y, radius) & side, kOrange);
    p.Flat(Circle(x + radius * 0.2f, y + radius * 0.25f, radius * 0.82f) & side, kGold);
  };
  hole(24, 70, 8);
  hole(52, 62, 6);
  hole(70, 78, 9);
  hole(42, 84, 5);
  // Centred on the right edge at x 97, so the trimming leaves just its left half.
  hole(97, 62, 7);
  p.Flat(Ellipse(60, 38, 8, 3.6f) + Ellipse(36, 45, 5, 2.2f) + Ellipse(80, 44, 5, 2.4f), kGold);
  return p;
}

Picture Wine() {
  Picture p;
  p.Solid(Shape({{24, 4, Corner},
                 {36, 4, Corner},
                 {36, 30},
                 {46, 44},
                 {47, 94, Corner},
                 {13, 94, Corner},
                 {14, 44},
                 {24, 30}}),
          kForest, 5);
  p.Solid(Box(23, 2, 37, 18, 2), kWine, 2);
  p.Solid(Box(13.5f, 54, 46.5f, 80), kCream, 2);
  p.Flat(Circle(26, 63, 3) + Circle(32, 63, 3) + Circle(29, 68, 3), kPurple);
  p.Solid(Box(71, 62, 75, 92) + Ellipse(73, 93, 16, 3.6f), kSky, 1.6f);
  const Area glass =
      Shape({{57, 30, Corner}, {89, 30, Corner}, {92, 48}, {84, 62}, {73, 67}, {62, 62}, {54, 48}});
  p.Flat(glass, kSky);
  // Shrinking the glass about a point inside it leaves a rim around the wine, and the box sets the
  // level: nothing above y 43 is filled.
  p.Solid(glass.Scaled(0.9f, {73, 50}) & Box(50, 43, 100, 70), kWine, 3);
  return p;
}

Picture Sushi() {
  Picture p;
  p.Solid(Box(2, 72, 98, 84, 3) + Box(14, 82, 24, 94, 2) + Box(76, 82, 86, 94, 2), kWood, 3);
  p.Solid(Box(5, 50, 51, 73, 10), kWhite, 3);
  const Area fish = Shape({{2, 56, Corner}, {8, 40}, {28, 34}, {48, 40}, {54, 56, Corner}, {28, 50}});
  p.Solid(fish, kOrange, 3);
  Area stripes;
  // The slanted lines overshoot the fish at both ends and are trimmed to it below. The first runs
  // from (12, 56) to (20, 32), and the rest follow at steps of 11.
  for (int i = 0; i < 4; ++i)
    stripes += Line({{12 + 11 * static_cast<float>(i), 56}, {20 + 11 * static_cast<float>(i), 32}}, 2);
  p.Flat(stripes & fish, kCream);
  p.Solid(Box(60, 44, 94, 73, 4), kDark, 3);
  p.Flat(Ellipse(77, 44, 17, 8), kWhite);
  p.Solid(Ellipse(77, 44, 8, 3.6f), kRed, 1);
  p.Flat(Line({{10, 22}, {94, 8}}, 3) + Line({{10, 28}, {95, 20}}, 3), kWine);
  return p;
}

Picture FriedEggs() {
  Picture p;
  // The handle reaches y 122, well below the pan. It goes first so that the pan, whose edge is at
  // y 88, covers its upper end at 84.
  p.Solid(Box(42, 84, 58, 122, 7), kBrown, 3);
  p.Solid(Circle(50, 44, 44), kDark, 4);
  p.Flat(Circle(50, 44, 37), kNavy);
  p.Solid(Shape({{34, 18}, {54, 14}, {76, 28}, {78, 50}, {64, 62}, {54, 74}, {34, 70}, {20, 56}, {24, 36}}),
          kWhite, 3);
  p.Solid(Circle(42, 38, 10.5f) + Circle(56, 54, 10.5f), kYellow, 3);
  // The glints lie 3.5 left of and above the yolk centres, so they have to move along with the
  // yolks: 42 - 3.5 gives 38.5.
  p.Flat(Circle(38.5f, 34.5f, 2.6f) + Circle(52.5f, 50.5f, 2.6f), kWhite);
  return p;
}

Picture Soup() {
  Picture p;
  const auto steam = [](float x) { return Curve({{x, 32}, {x - 4, 24}, {x + 4, 16}, {x, 6}}, 4); };
  p.Flat(steam(36) + steam(52) + steam(68), kSilver);
  // The spoon's lower end at (76, 46) disappears under the white ellipse painted later, which
  // makes it stand in the soup.
  p.Flat(Line({{76, 46}, {96, 16}}, 4.4f), kGrey);
  p.Solid(Box(30, 86, 70, 95, 3), kRed, 2);
  p.Solid(Shape({{4, 48, Corner}, {96, 48, Corner}, {86, 74}, {66, 89}, {34, 89}, {14, 74}}), kRed, 6);
  p.Flat(Ellipse(50, 48, 46, 11), kWhite);
  p.Flat(Ellipse(50, 49.5f, 40, 8), kOrange);
  p.Solid(Ellipse(36, 48, 6, 2.6f) + Ellipse(58, 52, 6, 2.6f), kYellow, 1);
  p.Solid(Leaf(44, 53, 12, -10) + Leaf(66, 47, 11, 20), kForest, 1);
  p.Flat((Star(50, 70, 4, 6, 2.6f) + Star(32, 68, 4, 4.4f, 1.9f) + Star(68, 68, 4, 4.4f, 1.9f)), kWhite);
  return p;
}

Picture Barbecue() {
  Picture p;
  p.Flat(Line({{34, 66}, {20, 98}}, 4) + Line({{66, 66}, {80, 98}}, 4) + Line({{27, 84}, {73, 84}}, 3),
         kGrey);
  p.Solid(Circle(78, 94, 6), kDark, 2);
  p.Add(Flame(34, 44, 22));
  p.Add(Flame(66, 44, 22));
  // The tallest flame comes last, in front of the outer two. The feet of all three at y 44 are
  // then hidden by the grill bar, which spans 41 to 47.
  p.Add(Flame(50, 44, 30));
  p.Solid(Shape({{6, 46, Corner}, {94, 46, Corner}, {84, 64}, {66, 74}, {34, 74}, {16, 64}}), kRed, 5);
  p.Solid(Box(3, 41, 97, 47, 2.5f), kDark, 1.6f);
  const auto sausage = [&](float x) {
    p.Solid(Curve({{x, 33}, {x + 11, 38}, {x + 23, 34}}, 9), kBrown, 2.4f);
  };
  sausage(12);
  sausage(66);
  p.Solid(Box(40, 31, 61, 41, 4.5f), kWine, 2.4f);
  return p;
}

}  // namespace

// The functions are handed over by name and not called here. The folder's title is "Food",
// although Motifs.h also declares a separate function called Food.
PictureFolder Meals() {
  return {"Food",
          {{"Fruit Bowl", FruitBowl},
           {"Bread", Bread},
           {"Cheese", Cheese},
           {"Wine", Wine},
           {"Sushi", Sushi},
           {"Fried Eggs", FriedEggs},
           {"Soup", Soup},
           {"Barbecue", Barbecue}}};
}
