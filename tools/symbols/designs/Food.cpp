/*
 * Draws ten pictures of food and drink, built from overlapping plain shapes on a field of about
 * 100 by 100 units. The drawing functions take no input and share no state. They add shapes with +
 * and cut with -, and as these run from left to right, a cut bites into what was summed before it
 * and leaves later parts whole. Food() hands out the functions uncalled, and the tool's Make() and
 * Proof() call them and bring the results to size.
 */
#include "Symbols.h"

namespace {

Area Apple() {
  const Area flesh = Ellipse(36.5f, 61, 25, 33).Turned(-9, {36.5f, 61}).Both() + Box(40, 38, 60, 84);
  const Area leaf = Shape({{53, 22, Corner}, {60, 7}, {78, 4, Corner}, {72, 19}});
  // The highlight is cut last. Angles grow clockwise from the right, so 190 to 250 degrees lies at
  // the upper left of the fruit.
  return flesh + leaf + Curve({{50, 40}, {49, 26}, {43, 16}}, 4.6f) - Arc(37, 60, 17, 190, 60, 4);
}

Area Cherries() {
  // The highlight is cut before the cherry is copied, so both cherries carry it. The copy is moved
  // and not mirrored, which keeps the light on the left of both.
  const Area cherry = Circle(28, 74, 19) - Curve({{17, 72}, {20, 65}, {26, 62}}, 3.6f);
  const Area stalks =
      Curve({{30, 57}, {40, 30}, {62, 10}}, 3.6f) + Curve({{70, 60}, {70, 34}, {62, 10}}, 3.6f);
  const Area leaf = Shape({{62, 11, Corner}, {76, 8}, {94, 22, Corner}, {78, 28}}) -
                    Curve({{68, 14}, {78, 17}, {86, 20}}, 1.8f);
  return cherry + cherry.Moved(43, 4) + stalks + leaf;
}

Area Cup() {
  const Area bowl = Shape({{12, 42, Corner}, {72, 42, Corner}, {70, 62}, {58, 80}, {26, 80}, {14, 62}});
  // The ring is centred on the bowl's right edge, so its left part merges with the bowl and the
  // right part stays as the handle.
  const Area handle = Ring(71, 56, 11, 6);
  const Area steam = Curve({{30, 34}, {26, 26}, {32, 18}, {28, 8}}, 4.4f);
  return bowl + handle + Box(4, 85, 82, 92, 3.5f) + steam + steam.Moved(13, 0) + steam.Moved(26, 0);
}

Area IceCream() {
  const Area cone = Twin({{50, 52, Corner}, {70, 52, Corner}, {50, 98, Corner}});
  const Area waffle = Line({{30, 66}, {66, 48}}, 2.2f) + Line({{36, 80}, {74, 60}}, 2.2f);
  const Area scoop =
      Circle(50, 24, 20) + Circle(34, 40, 9) + Circle(50, 42, 9) + Circle(66, 40, 9) + Box(34, 28, 66, 42);
  // The order makes the gap under the scoop. The scoop ends at y 51, its copy moved by 4 cuts the
  // cone down to 55, and then the scoop itself is added. Cutting after adding would eat into the
  // scoop.
  return cone - waffle - waffle.Mirrored() - scoop.Moved(0, 4) + scoop -
         Curve({{38, 26}, {41, 17}, {49, 13}}, 3.4f);
}

Area Cupcake() {
  const Area case_ = Polygon({{20, 60}, {80, 60}, {72, 95}, {28, 95}});
  // The pleats run to 96, past the case's edge at 95, so the cuts are open at the bottom. The
  // middle one is its own mirror image and stays outside Both().
  const Area pleats = Line({{50, 62}, {50, 96}}, 2.6f) + (Line({{36, 62}, {39.5f, 96}}, 2.6f)).Both();
  const Area icing = Box(12, 42, 88, 56, 7) + Box(20, 29, 80, 45, 8) + Box(31, 17, 69, 33, 8);
  // Both lines lie where two layers of icing overlap (42 to 45 and 29 to 33) and stop short of at
  // least one side, so the layers stay joined.
  return case_ - pleats + icing + Circle(50, 10, 7) - Line({{27, 43}, {66, 43}}, 2) -
         Line({{42, 31}, {72, 31}}, 2);
}

Area Pizza() {
  const Area crust = Shape({{6, 22, Corner},
                            {28, 10},
                            {50, 6},
                            {72, 10},
                            {94, 22, Corner},
                            {91, 32, Corner},
                            {72, 22},
                            {50, 18},
                            {28, 22},
                            {9, 32, Corner}});
  const Area cheese =
      Shape({{13, 35, Corner}, {30, 27}, {50, 23}, {70, 27}, {87, 35, Corner}, {50, 98, Corner}});
  return crust + cheese - Circle(36, 42, 7.5f) - Circle(62, 38, 7.5f) - Circle(51, 64, 7.5f) -
         Ellipse(50, 47, 2, 3.4f) - Ellipse(72, 50, 2, 3);
}

Area WineGlass() {
  const Area bowl = Twin({{50, 4, Corner}, {69, 4, Corner}, {75, 30}, {50, 58}});
  // The band from y 9 to 26 limits the hole, so the bowl below it stays filled as the wine. The
  // inner outline is narrower, 64.5 against 69 at the rim, which leaves the glass its wall.
  const Area empty = Box(0, 9, 100, 26) & Twin({{50, 4, Corner}, {64.5f, 4, Corner}, {70, 29}, {50, 53}});
  const Area stem = Twin({{50, 54, Corner},
                          {53, 56, Corner},
                          {53, 80, Corner},
                          {58, 89},
                          {73, 93, Corner},
                          {73, 97, Corner},
                          {50, 97, Corner}});
  return bowl - empty + stem;
}

Area Cutlery() {
  const Area tines = Box(14, 4, 19, 34, 2.5f) + Box(24.5f, 4, 29.5f, 34, 2.5f) + Box(35, 4, 40, 34, 2.5f);
  const Area fork =
      tines +
      Shape({{14, 28, Corner}, {40, 28, Corner}, {38, 42}, {31, 48, Corner}, {23, 48, Corner}, {16, 42}}) +
      Box(22.5f, 44, 31.5f, 97, 4.5f);
  const Area knife = Shape({{64, 3, Corner}, {78, 16}, {82, 40}, {80, 58, Corner}, {64, 58, Corner}}) +
                     Box(64, 50, 73, 97, 4.5f);
  return fork + knife;
}

Area Burger() {
  const Area seed = Ellipse(36, 24, 3, 2).Turned(-20, {36, 24});
  const Area bun = Shape({{8, 42, Corner}, {16, 20}, {50, 8}, {84, 20}, {92, 42, Corner}}) - seed -
                   seed.Moved(14, -5) - seed.Moved(28, 1) - seed.Moved(8, 9) - seed.Moved(21, 9);
  // The wave is 6 wide around y 48 to 53, so it fills about 45 to 56 and stays clear of the bun at
  // 42 and the next layer at 60.
  const Area salad =
      Curve({{8, 51}, {18, 48}, {29, 53}, {40, 48}, {50, 53}, {60, 48}, {71, 53}, {82, 48}, {92, 51}}, 6);
  return bun + salad + Box(8, 60, 92, 72, 6) +
         Shape({{9, 77, Corner}, {91, 77, Corner}, {88, 88}, {78, 93, Corner}, {22, 93, Corner}, {12, 88}});
}

Area Carrot() {
  // The polygon's corners lie on the two circles where its long sides touch them: (38.2, 37.6) is
  // 17 from (53, 46). If a circle changes, these corners must be worked out again, or the outline
  // gets a kink.
  const Area root = Circle(53, 46, 17) + Circle(8, 94, 1.5f) +
                    Polygon({{38.2f, 37.6f}, {62.3f, 60.2f}, {8.8f, 95.3f}, {6.7f, 93.3f}});
  // Each ring starts outside the root and ends inside it, so it notches the edge and does not cut
  // the carrot in two.
  const Area rings =
      Line({{20, 52}, {38, 61}}, 2.8f) + Line({{66, 70}, {50, 56}}, 2.8f) + Line({{14, 74}, {27, 80}}, 2.8f);
  const Area leaf = Shape({{62, 38, Corner}, {54, 20}, {62, 2, Corner}, {70, 20}});
  return root - rings + leaf + leaf.Turned(40, {62, 38}) + leaf.Turned(80, {62, 38});
}

}  // namespace

// The order of this list gives the symbols their numbers in the library, from 1 for Apple to 10
// for Carrot. Inserting one shifts the numbers after it.
SymbolCategory Food() {
  return {"Food", {Apple, Cherries, Cup, IceCream, Cupcake, Pizza, WineGlass, Cutlery, Burger, Carrot}};
}
