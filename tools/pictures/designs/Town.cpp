/*
 * Draws buildings, vehicles and street things, painting each scene from back to front. Windows
 * lays out a grid of panes as a single area, which the houses, the bus and the towers colour as
 * they need. Wheel paints straight into the picture it is given, so the bus and the car call it
 * after their bodies. Where a shape recurs within one picture, a local function draws it from a
 * few measures.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

// Panes in rows, from the upper left corner on.
Area Windows(float x, float y, int columns, int rows, float stepX, float stepY, float width, float height) {
  // The steps go from one left or top edge to the next, so a step of 13 with a width of 9 leaves a
  // gap of 4. With no rows or no columns the area stays empty, and with a single row stepY has no
  // effect.
  Area windows;
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      const float left = x + stepX * static_cast<float>(column), top = y + stepY * static_cast<float>(row);
      windows += Box(left, top, left + width, top + height, 0.6f);
    }
  return windows;
}

Picture TownHouses() {
  Picture p;
  // The wall is 31 wide, and roof, round window and door are centred at left + 15.5. The lower
  // panes end at top + 35 and the door starts at 78, so top must not exceed 43 or they meet.
  const auto house = [&](float left, float top, Rgb24 wall, Rgb24 roof, Rgb24 door) {
    const float right = left + 31;
    p.Solid(Box(left, top, right, 95), wall, 3);
    p.Solid(Polygon({{left - 2, top + 1}, {left + 15.5f, top - 19}, {right + 2, top + 1}}), roof, 2.6f);
    p.Flat(Circle(left + 15.5f, top - 7, 3), kWhite);
    const Area panes = Windows(left + 4.5f, top + 7, 2, 2, 13, 17, 9, 11);
    p.Flat(panes, kWhite);
    // The same grid, moved in by 1.2 and with panes 2.4 smaller both ways, leaves a white frame of
    // 1.2 around the dark glass.
    p.Flat(Windows(left + 5.7f, top + 8.2f, 2, 2, 13, 17, 6.6f, 8.6f), kNavy);
    p.Solid(Box(left + 10.5f, 78, left + 20.5f, 95, 1), door, 1.6f);
  };
  house(2, 40, kYellow, kWine, kTeal);
  house(67, 36, kSky, kBrown, kRed);
  // The middle house comes last: its eaves reach from 32.5 to 67.5 and lie over those of its
  // neighbours.
  house(34.5f, 28, kPink, kNavy, kWood);
  p.Flat(Box(0, 94, 100, 98, 1.5f), kGrey);
  return p;
}

Picture Church() {
  Picture p;
  p.Solid(Ellipse(50, 93, 48, 6), kGreen, 2);
  p.Solid(Polygon({{42, 62}, {90, 62}, {90, 93}, {42, 93}}), kCream, 3);
  p.Solid(Polygon({{38, 64}, {46, 44}, {86, 44}, {95, 64}}), kRed, 3);
  // The cross goes before the steeple, whose tip at 10 covers its foot at 14.
  p.Flat(Line({{28, 0}, {28, 14}}, 2.4f) + Line({{23.6f, 5}, {32.4f, 5}}, 2.4f), kGold);
  p.Solid(Polygon({{28, 10}, {44, 42}, {12, 42}}), kRed, 3);
  // The tower covers the lower edge of the steeple as well as the left end of the nave and its
  // roof.
  p.Solid(Box(14, 40, 42, 93), kCream, 3.4f);
  const auto arch = [](float x, float top, float half, float bottom) {
    // Here top is the centre of the round part, not the highest point: the door with top 76 and
    // half 7 starts at y = 69.
    return Circle(x, top, half) + Box(x - half, top, x + half, bottom);
  };
  p.Solid(arch(28, 76, 7, 93), kBrown, 2);
  p.Solid(Circle(28, 55, 7), kWhite, 1.2f);
  p.Flat(Line({{28, 55}, {28, 50}}, 1.6f) + Line({{28, 55}, {31.6f, 56.6f}}, 1.6f), kDark);
  p.Flat(arch(54, 74, 4, 86) + arch(67, 74, 4, 86) + arch(80, 74, 4, 86), kBlue);
  return p;
}

void Wheel(Picture& p, float x, float y, float radius) {
  // Rim and hub grow with the radius: for 11 the hub measures 11 * 0.52 = 5.72.
  p.Solid(Circle(x, y, radius), kDark, radius * 0.2f);
  p.Solid(Circle(x, y, radius * 0.52f), kSilver, radius * 0.14f);
}

Picture Bus() {
  Picture p;
  const Area body = Box(2, 22, 98, 80, 7);
  p.Solid(body, kRed, 4);
  // Cut with the body so that the stripe stops at its sides.
  p.Flat(body & Box(0, 60, 100, 64), kWhite);
  p.Flat(Windows(8, 31, 4, 1, 16.5f, 0, 14, 20), kSky);
  // The same grid as the panes below, but only 5 wide, puts a strip of light at the left of every
  // window. Both calls must keep the same start and step.
  p.Flat(Windows(8, 31, 4, 1, 16.5f, 0, 5, 20), kWhite);
  p.Flat(Box(75, 31, 84, 76, 1) + Box(87, 31, 98, 52, 1), kSky);
  p.Flat(Box(79, 31, 80, 76), kRed);
  p.Flat(Box(93, 66, 98, 72, 1.5f), kYellow);
  p.Flat(Box(14, 24.5f, 66, 28.5f, 1), kYellow);
  Wheel(p, 24, 80, 11);
  Wheel(p, 67, 80, 11);
  return p;
}

Picture Car() {
  Picture p;
  p.Solid(Shape({{20, 50, Corner}, {32, 27}, {46, 23}, {62, 24}, {72, 32}, {82, 50, Corner}}), kTeal, 3);
  p.Flat(Shape({{27, 49, Corner}, {36, 31}, {47, 28.5f, Corner}, {47, 49, Corner}}) +
             Shape({{51, 28.5f, Corner}, {61, 29}, {67, 34}, {75, 49, Corner}, {51, 49, Corner}}),
         kSky);
  p.Flat(Polygon({{34, 49}, {43, 29}, {47, 28.5f}, {47, 32}, {40, 49}}) +
             Polygon({{56, 49}, {63, 31}, {66, 34}, {61, 49}}),
         kWhite);
  // The lower body follows the cabin and the glass, and covers their bottom edges.
  p.Solid(Shape({{4, 74, Corner}, {3, 56}, {20, 48}, {50, 47}, {82, 48}, {96, 56}, {97, 74, Corner}}), kTeal,
          4);
  p.Flat(Box(2, 69, 98, 76, 3), kNavy);
  p.Flat(Ellipse(92, 59, 4.5f, 3.4f), kYellow);
  p.Flat(Box(4, 56, 9, 62, 2), kRed);
  p.Flat(Box(52, 55, 60, 57.4f, 1.2f), kWhite);
  Wheel(p, 24, 75, 11);
  Wheel(p, 77, 75, 11);
  return p;
}

Picture Skyline() {
  Picture p;
  const auto tower = [&](float left, float top, float right, Rgb24 wall, Rgb24 light) {
    p.Solid(Box(left, top, right, 96), wall, 3);
    // The casts round down, so only whole panes are counted. The tower from 48 to 71 with its top
    // at 14 gets 19 / 5 = 3 columns and 76 / 8 = 9 rows. A wall narrower than 9 gets no column and
    // stays blank.
    const int columns = static_cast<int>((right - left - 4) / 5), rows = static_cast<int>((90 - top) / 8);
    // A row is 5 * columns - 2 wide, as the last pane has no gap after it; half of what remains
    // goes to each side. For a width of 23 and 3 columns that is (23 - 13) / 2 = 5.
    const float margin = (right - left - 5 * static_cast<float>(columns) + 2) / 2;
    p.Flat(Windows(left + margin, top + 5, columns, rows, 5, 8, 3, 4.4f), light);
  };
  // The mast goes first, so that the tower with its top at 14 covers the foot at 16.
  p.Flat(Box(58.8f, 0, 60.2f, 16), kGrey);
  // The towers overlap, and the order of these calls decides which stands in front.
  tower(48, 14, 71, kBlue, kSky);
  tower(10, 34, 32, kNavy, kYellow);
  tower(80, 40, 99, kPurple, kPink);
  tower(28, 48, 51, kTeal, kWhite);
  tower(66, 56, 86, kOrange, kCream);
  tower(1, 62, 17, kRed, kCream);
  p.Flat(Box(0, 94, 100, 98, 1.5f), kDark);
  return p;
}

Picture Lighthouse() {
  Picture p;
  p.Flat(Polygon({{44, 14}, {2, 4}, {2, 28}}) + Polygon({{56, 14}, {98, 4}, {98, 28}}), kYellow);
  p.Solid(Shape({{14, 92, Corner}, {26, 80}, {50, 77}, {76, 80}, {88, 92, Corner}}), kStone, 3);
  const Area tower = Polygon({{41, 26}, {59, 26}, {66, 84}, {34, 84}});
  p.Flat(tower, kWhite);
  p.Flat(tower & (Box(0, 36, 100, 47) + Box(0, 58, 100, 70)), kRed);
  // The right side of the tower lies in shade. This darkens the red stripes there, and the next
  // call darkens the white between them, so the shade polygon and the stripe boxes must stay the
  // same in all these calls.
  p.Flat(
      tower & Polygon({{55, 20}, {70, 20}, {80, 90}, {58, 90}}) & (Box(0, 36, 100, 47) + Box(0, 58, 100, 70)),
      kWine);
  p.Flat(
      (tower & Polygon({{55, 20}, {70, 20}, {80, 90}, {58, 90}})) - Box(0, 36, 100, 47) - Box(0, 58, 100, 70),
      kSilver);
  p.Flat(Box(43, 8, 57, 22), kOrange);
  p.Flat(Box(46, 8, 54, 22), kYellow);
  p.Solid(Shape({{40, 9, Corner}, {50, 0}, {60, 9, Corner}}), kRed, 2);
  p.Solid(Box(37, 21, 63, 27, 1.5f), kDark, 1.6f);
  p.Solid(Circle(50, 76, 4) + Box(46, 76, 54, 84), kBrown, 1.4f);
  p.Flat(Box(48, 50, 52, 56, 1), kNavy);
  // Last, so that the water lies over the foot of the rock.
  p.Solid(Sea(89), kBlue, 2.6f);
  return p;
}

Picture Windmill() {
  Picture p;
  p.Solid(Ellipse(50, 94, 44, 5.5f), kGreen, 2);
  p.Solid(Polygon({{38, 42}, {62, 42}, {70, 94}, {30, 94}}), kCream, 5);
  p.Solid(Shape({{35, 43, Corner}, {40, 30}, {50, 25}, {60, 30}, {65, 43, Corner}}), kWine, 3);
  p.Solid(Circle(50, 80, 5.5f) + Box(44.5f, 80, 55.5f, 94), kBrown, 2);
  p.Flat(Box(46.5f, 56, 53.5f, 65, 1), kNavy);
  // One sail beside its arm, right of x = 50. The other three come from turning it about the hub
  // at (50, 41).
  const Area sail = Polygon({{52, 36}, {61, 36}, {61, 3}, {52, 3}});
  Area lattice;
  for (int i = 0; i < 5; ++i)
    lattice += Box(51, 8 + 6 * static_cast<float>(i), 62, 9.2f + 6 * static_cast<float>(i));
  lattice += Box(56, 3, 57.2f, 36);
  // Cloth, lattice and arms all go through this, so they stay in line after the extra tilt of 20
  // degrees.
  const auto around = [](const Area& area) { return area.Around(4, {50, 41}).Turned(20, {50, 41}); };
  p.Flat(around(sail), kWhite);
  // The bars are wider than the sail and are cut to it. The sail less a copy shrunk about its own
  // centre leaves a thin border. The brackets around the cut are needed, as + binds more tightly
  // than &.
  p.Flat(around((lattice & sail) + (sail - sail.Scaled(0.88f, {56.5f, 19.5f}))), kWood);
  p.Flat(around(Line({{50, 41}, {50, 2}}, 2.6f)), kBrown);
  p.Solid(Circle(50, 41, 4.4f), kBrown, 1.4f);
  return p;
}

Picture ParkBench() {
  Picture p;
  p.Solid(Ellipse(50, 92, 48, 6), kLime, 2);
  p.Solid(Box(82, 24, 86, 92), kDark, 1.2f);
  p.Solid(Polygon({{76, 8}, {92, 8}, {89, 25}, {79, 25}}), kYellow, 2.4f);
  p.Solid(Polygon({{73, 9}, {84, 1}, {95, 9}}), kDark, 1.4f);
  p.Flat(Line({{14, 90}, {14, 46}}, 3.6f) + Line({{66, 90}, {66, 46}}, 3.6f) + Line({{20, 90}, {20, 72}}, 3) +
             Line({{60, 90}, {60, 72}}, 3),
         kDark);
  // The slats follow the legs and hide their tops: 46 lies within this slat, and 72 within the
  // seat.
  p.Solid(Box(6, 44, 74, 51, 2), kWood, 2);
  p.Solid(Box(6, 54, 74, 61, 2), kWood, 2);
  p.Solid(Box(4, 69, 76, 76, 2), kWood, 2);
  return p;
}

}  // namespace

PictureFolder Town() {
  return {"Town",
          {{"Town Houses", TownHouses},
           {"Church", Church},
           {"Bus", Bus},
           {"Car", Car},
           {"Skyline", Skyline},
           {"Lighthouse", Lighthouse},
           {"Windmill", Windmill},
           {"Park Bench", ParkBench}}};
}
