/*
 * Draws banners, a bow, bunting and labels, in coordinates that mostly run far beyond 0 to 100 on
 * both sides. Symmetrical parts are listed for the right side and mirrored about x 50, so x
 * becomes 100 - x. Folded tails are painted first, in a darker shade or colour, and the band then
 * covers their inner ends. The closing function returns the drawings as a folder.
 */
#include "Motifs.h"

// Twice as wide as a sheet or more, with room for words in the middle.

namespace {

using namespace Paint;

// Darkens the colour twice for the parts behind, so tails and band stay matched from a single
// colour. An empty band is allowed, and then the caller paints its own.
Picture Of(const Area& below, const Area& band, Rgb24 colour) {
  Picture p;
  p.Flat(below, Darker(Darker(colour)));
  p.Flat(band, colour);
  return p;
}

Picture Straight() {
  const Area tail = Polygon({{112, 42}, {164, 42}, {150, 58}, {164, 74}, {112, 74}});
  Picture p = Of((tail + Polygon({{118, 64}, {132, 64}, {118, 74}})).Both(), {}, kRed);
  // Mirrored in itself, as -32 and 132 add up to 100. The tails stay visible beyond its ends and
  // below its lower edge at 64.
  p.Flat(Box(-32, 32, 132, 64), kRed);
  return p;
}

Picture Arched() {
  const Area band =
      Shape({{-36, 46, Corner}, {50, 24}, {136, 46, Corner}, {136, 78, Corner}, {50, 56}, {-36, 78, Corner}});
  // Starts at x 116, 20 inside the band's end at 136, so no gap opens at the fold.
  const Area tail = Polygon({{116, 56}, {168, 68}, {152, 82}, {164, 102}, {116, 88}});
  return Of(tail.Both(), band, kBlue);
}

Picture Wavy() {
  // The lower edge repeats the upper one 32 further down, node by node: 44 and 76 at x -60, 48 and
  // 80 at x 50. Changing a node on one edge needs the same change on the other.
  const Area band = Shape({{-60, 44, Corner},
                           {-30, 32},
                           {10, 34},
                           {50, 48},
                           {90, 62},
                           {130, 64},
                           {160, 52, Corner},
                           {160, 84, Corner},
                           {130, 96},
                           {90, 94},
                           {50, 80},
                           {10, 66},
                           {-30, 64},
                           {-60, 76, Corner}});
  // Written out separately because the wave is not symmetrical: the left tail hangs 10 lower than
  // the band's end and the right one sits 10 higher.
  const Area tails = Polygon({{-44, 54}, {-92, 64}, {-78, 78}, {-92, 96}, {-44, 86}}) +
                     Polygon({{144, 42}, {192, 30}, {178, 46}, {192, 62}, {144, 74}});
  return Of(tails, band, kTeal);
}

Picture Scroll() {
  Picture p;
  const Area roll = Ellipse(142, 56, 9, 20);
  p.Flat(Box(-42, 36, 142, 76), kSand);
  p.Flat(roll.Both() + Box(-42, 36, -30, 76) + Box(130, 36, 142, 76), kWood);
  p.Flat(Ellipse(142, 56, 4, 12).Both(), kSand);
  return p;
}

Picture Bow() {
  const Area loop = Shape({{50, 50, Corner}, {74, 20}, {104, 18}, {108, 50}, {104, 80}, {74, 78}});
  const Area tail = Polygon({{50, 50}, {64, 54}, {100, 112}, {84, 108}, {76, 122}});
  Picture p;
  p.Flat(tail.Both(), kWine);
  // The opening is cut out here and filled by the next call from the same nodes, so the two lists
  // have to stay equal.
  p.Flat(loop.Both() - Shape({{62, 50, Corner}, {78, 38}, {94, 40}, {94, 60}, {78, 62}}).Both(), kRed);
  p.Flat(Shape({{62, 50, Corner}, {78, 38}, {94, 40}, {94, 60}, {78, 62}}).Both() + Box(38, 36, 62, 64, 8),
         kWine);
  return p;
}

Picture Pennants() {
  Picture p;
  Area odd, even;
  for (int i = 0; i < 7; ++i) {
    // The string sags along a parabola with its lowest point at (50, 58). The first flag is
    // centred at x -34, so bend is -0.84 and y about 41.1.
    const float x = -46 + 28 * static_cast<float>(i), bend = (x + 12 - 50) / 100, y = 58 - 24 * bend * bend;
    // The slope of that parabola tilts the flag so that it hangs square to the string. For the
    // first flag it is about 0.4, which shifts the tip some 13.7 to the left.
    const float slope = -24 * 2 * bend / 100;
    const Area flag = Polygon({{x, y - 12 * slope}, {x + 24, y + 12 * slope}, {x + 12 - 34 * slope, y + 34}});
    (i % 2 == 0 ? odd : even) += flag;
  }
  p.Flat(odd, kOrange);
  // The string's nodes lie on the same parabola, for instance 58 - 24 * 0.25 = 52 at x 0, so a
  // change to the sag has to be made in both places.
  p.Flat(even + Curve({{-58, 30}, {0, 52}, {50, 58}, {100, 52}, {158, 30}}, 2.6f), kTeal);
  return p;
}

Picture Bookmark() {
  const Area ribbon = Polygon({{24, 0}, {76, 0}, {76, 112}, {50, 92}, {24, 112}});
  Picture p(ribbon, kPurple);
  p.Flat(Box(28.5f, 0, 30.5f, 102) + Box(69.5f, 0, 71.5f, 102) + Star(50, 34, 5, 15, 6.4f), kWhite);
  return p;
}

Picture Price() {
  const Area edge = Polygon({{-30, 26}, {124, 26}, {146, 50}, {124, 74}, {-30, 74}, {-14, 50}});
  Picture p(edge - Circle(126, 50, 4), kForest);
  // Subtracting a slightly smaller outline leaves a thin white line inside the edge.
  p.Flat(Polygon({{-21, 30.4f}, {122, 30.4f}, {140, 50}, {122, 69.6f}, {-21, 69.6f}, {-8, 50}}) -
             Polygon({{-18, 32}, {121.4f, 32}, {137.6f, 50}, {121.4f, 68}, {-18, 68}, {-6, 50}}),
         kWhite);
  return p;
}

}  // namespace

// Unlike the folders for meals, offers, parties and school, this one passes a third value after
// the list. The drawing made by Price is listed as "Label".
PictureFolder Ribbons() {
  return {"Ribbons",
          {{"Straight", Straight},
           {"Arched", Arched},
           {"Wavy", Wavy},
           {"Scroll", Scroll},
           {"Bow", Bow},
           {"Pennants", Pennants},
           {"Bookmark", Bookmark},
           {"Label", Price}},
          1.8f};
}
