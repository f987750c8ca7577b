/*
 * Draws long ornamental rules along the line y = 50. Most functions describe the part right of the
 * middle and let Of add its mirror image, so a design that ends at x = 250 also reaches -150.
 * HeartLine mirrors its side pieces itself because it needs a second colour, and Wave covers the
 * whole width in one loop. Sizes in the loops shrink with the distance from the middle.
 */
#include "Motifs.h"

// Four times as wide as a sheet: the right half is drawn from the middle, at 50, to 250.

namespace {

using namespace Paint;

// The mirror axis is x = 50. A symmetrical shape centred there falls on itself, so it can be part
// of the half.
Picture Of(const Area& rightHalf, Rgb24 colour) { return {rightHalf.Both(), colour}; }

// Thins out to the end.
Area Taper(float from, float to = 250, float width = 3) {
  // A long triangle: from = 90 and width 3 give the corners (90, 48.5), (250, 50) and (90, 51.5).
  return Shape({{from, 50 - width / 2, Corner}, {to, 50, Corner}, {from, 50 + width / 2, Corner}});
}

Picture Diamond() {
  return Of(Polygon({{50, 36}, {66, 50}, {50, 64}, {34, 50}}) +
                Polygon({{76, 44}, {83, 50}, {76, 56}, {69, 50}}) + Taper(90),
            kNavy);
}

Picture Swirl() {
  return Of(
      Curve({{52, 50}, {74, 34}, {104, 40}, {126, 58}, {150, 60}, {160, 48}, {150, 40}, {143, 48}, {150, 52}},
            4.6f, 2.2f) +
          Curve({{112, 48}, {150, 70}, {196, 58}, {246, 54}}, 3.6f, 0.8f) + Leaf(78, 36, 22, -42) +
          Leaf(88, 37, 22, 48) + Circle(50, 50, 6),
      kNavy);
}

Picture Leaves() {
  Area half = Taper(50, 244, 3);
  for (int i = 0; i < 9; ++i) {
    // Nine pairs from x = 66 to 218, with lengths from 25 down to 13; the single leaf at 234 ends
    // the row.
    const float x = 66 + 19 * static_cast<float>(i), length = 25 - 1.5f * static_cast<float>(i);
    half += Leaf(x, 50, length, -32) + Leaf(x, 50, length, 32);
  }
  return Of(half + Leaf(234, 50, 16, 0) + Circle(50, 50, 7), kForest);
}

Picture Dots() {
  Area half = Circle(50, 50, 8);
  // Starts at 1 because the middle dot is already there. The last dot lies at x = 244 with a
  // radius of 1.32, so a longer loop would soon reach zero.
  for (int i = 1; i < 13; ++i)
    half += Circle(52 + 16 * static_cast<float>(i), 50, 6.6f - 0.44f * static_cast<float>(i));
  return Of(half, kTeal);
}

Picture HeartLine() {
  Picture p;
  p.Flat(
      (Curve({{72, 52}, {110, 40}, {160, 58}, {248, 48}}, 3.4f, 0.8f) + Heart(126, 64, 5) + Heart(172, 42, 4))
          .Both(),
      kWine);
  p.Flat(Heart(50, 50, 17), kRed);
  return p;
}

Picture Stars() {
  Area half = Star(50, 50, 5, 17, 7);
  for (int i = 0; i < 3; ++i)
    half += Star(84 + 24 * static_cast<float>(i), 50, 5, 10 - 2 * static_cast<float>(i),
                 4.2f - 0.8f * static_cast<float>(i));
  return Of(half + Taper(148, 250, 2.6f), kGold);
}

Picture Wave() {
  Area waves, drops;
  // Ten waves of 40 units run from -150 to 250. Each begins and ends at y = 50, where the next one
  // joins. Mirroring a half would put crests on both sides of the middle and break the rhythm.
  for (int i = -5; i < 5; ++i) {
    const float x = 50 + 40 * static_cast<float>(i);
    waves += Curve({{x, 50}, {x + 10, 40}, {x + 20, 50}, {x + 30, 60}, {x + 40, 50}}, 4.4f);
    drops += Circle(x + 10, 54, 3.2f) + Circle(x + 30, 46, 3.2f);
  }
  Picture p;
  p.Flat(waves, kBlue);
  p.Flat(drops, kSky);
  return p;
}

Picture Arrows() {
  Area half = Polygon({{50, 40}, {60, 50}, {50, 60}, {40, 50}});
  for (int i = 0; i < 4; ++i) {
    const float x = 70 + 12 * static_cast<float>(i);
    // The tip is at x + 15 and the next notch at x + 22, which leaves a gap of 7 between arrows.
    // The last tip, at 121, stops short of the bar at 126.
    half += Polygon({{x, 38}, {x + 5, 38}, {x + 15, 50}, {x + 5, 62}, {x, 62}, {x + 10, 50}});
  }
  return Of(half + Box(126, 48.6f, 226, 51.4f) + Polygon({{226, 43}, {234, 50}, {226, 57}, {218, 50}}) +
                Circle(244, 50, 3),
            kWine);
}

}  // namespace

PictureFolder Dividers() {
  return {"Dividers",
          {{"Diamond", Diamond},
           {"Swirl", Swirl},
           {"Leaves", Leaves},
           {"Dots", Dots},
           {"Heart", HeartLine},
           {"Stars", Stars},
           {"Wave", Wave},
           {"Arrows", Arrows}},
          1.6f};
}
