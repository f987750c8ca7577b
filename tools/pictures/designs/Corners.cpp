/*
 * Builds page corner ornaments from a design along the top edge, which Twofold repeats down the
 * left edge. One-colour designs end in Of, while the others call Twofold for each colour that
 * needs it. Shapes lying on the diagonal are often added outside Twofold, because a copy would
 * fall on the same spot, perhaps turned differently.
 */
#include "Motifs.h"

// All for the upper left corner of a page; half of each is drawn, the other half mirrors it.

namespace {

using namespace Paint;

// Mirroring about x = 50 and turning back by 90 degrees about the middle swaps x and y: (98, 4)
// becomes (2, 4) and then (4, 98).
Area Twofold(const Area& half) { return half + half.Mirrored().Turned(-90); }

Picture Of(const Area& half, Rgb24 colour) { return {Twofold(half), colour}; }

Picture Scroll() {
  return Of(Curve({{10, 10}, {34, 6}, {60, 10}, {78, 22}, {74, 36}, {60, 34}, {61, 24}, {68, 25}}, 5, 2.4f) +
                Circle(67.5f, 25.5f, 3) + Curve({{52, 8}, {74, 9}, {98, 4}}, 3.4f, 0.8f) +
                Leaf(24, 20, 30, 16) + Circle(12, 12, 6),
            kNavy);
}

Picture DoubleLine() {
  return Of(Box(2, 2, 98, 5.5f) + Box(12, 11, 98, 12.8f) +
                (Box(12, 11, 34, 34) - Box(13.8f, 12.8f, 32.2f, 32.2f)) +
                Polygon({{23, 15}, {31, 23}, {23, 31}, {15, 23}}),
            kNavy);
}

Picture LeafBranch() {
  Area half = Curve({{8, 8}, {40, 12}, {70, 8}, {96, 10}}, 3, 1);
  for (int i = 0; i < 5; ++i) {
    // Five pairs from x = 22 to 82, the long leaf shrinking from 19 to 11.8. Its partner starts 4
    // earlier, is shorter and leans the other way.
    const float x = 22 + 15 * static_cast<float>(i), length = 19 - 1.8f * static_cast<float>(i);
    half += Leaf(x, 10.5f, length, 48) + Leaf(x - 4, 10, length * 0.62f, -38);
  }
  return Of(half + Leaf(92, 10, 14, 2) + Circle(8, 8, 5), kForest);
}

Picture Hearts() {
  Area half;
  for (int i = 0; i < 4; ++i)
    half += Heart(36 + 18 * static_cast<float>(i), 10, 7.6f - 1.3f * static_cast<float>(i));
  Picture p;
  // The corner heart stays out of Twofold, which would lay a second one on its side over it.
  p.Flat(Twofold(half) + Heart(13, 13, 11.5f), kRed);
  p.Flat(Twofold(Curve({{25, 25}, {50, 24}, {72, 20}, {96, 22}}, 2.6f, 0.8f)), kPink);
  return p;
}

Picture Stars() {
  Area half;
  for (int i = 0; i < 4; ++i)
    half += Star(38 + 19 * static_cast<float>(i), 9 + 3 * static_cast<float>(i % 2), 5,
                 8.4f - 1.5f * static_cast<float>(i), 3.6f - 0.65f * static_cast<float>(i));
  // Turned by -45 degrees, the star points along the diagonal, so its swapped copy covers it
  // exactly.
  return Of(half + Star(15, 15, 5, 15, 6.4f).Turned(-45, {15, 15}) + Circle(28, 28, 2.4f) +
                Circle(48, 24, 2) + Circle(68, 21, 1.6f),
            kGold);
}

Picture Lace() {
  Area half = Box(2, 2, 100, 5);
  for (int i = 0; i < 6; ++i) {
    const float x = 34 + 12 * static_cast<float>(i);
    // The cut at y = 4 keeps the hanging part of the ring and lets it overlap the edge strip,
    // which ends at 5.
    half += (Ring(x, 5, 5, 2) & Box(0, 4, 100, 30)) + Circle(x, 14.5f, 1.7f);
  }
  return Of(half + ((Ring(2, 2, 25, 3) + Ring(2, 2, 16, 1.6f)) & Box(2, 2, 50, 50)) + Circle(25, 25, 2.6f),
            kPurple);
}

Picture Fan() {
  Area rays;
  // The ray is symmetrical about y = 2 and turns about (2, 2), from 7.5 to 80.1 degrees. This
  // fills the corner by itself, so Twofold isn't needed.
  for (int i = 0; i < 7; ++i)
    rays += Polygon({{21, 1.2f}, {50, -0.9f}, {56, 2}, {50, 4.9f}, {21, 2.8f}})
                .Turned(7.5f + 12.1f * static_cast<float>(i), {2, 2});
  Picture p;
  p.Flat((Circle(2, 2, 17) & Box(2, 2, 98, 98)) + Box(2, 2, 98, 4.4f) + Box(2, 2, 4.4f, 98), kTeal);
  p.Flat(rays & Box(5, 5, 98, 98), kTeal);
  p.Flat(Twofold(Circle(76, 10, 2.6f) + Circle(86, 10, 2) + Circle(94, 10, 1.4f)), kGold);
  return p;
}

Picture Blossom() {
  const auto flower = [](float x, float y, float size) {
    // Petals start a little away from the centre: with size 16 they run from 1.6 to 17.6. The gold
    // disc added later closes the gap.
    return Ellipse(x, y - size * 0.6f, size * 0.36f, size * 0.5f).Around(5, {x, y});
  };
  Picture p;
  p.Flat(Twofold(Curve({{16, 16}, {40, 8}, {64, 14}, {94, 6}}, 2.6f, 1) + Leaf(40, 9, 17, 42) +
                 Leaf(56, 12, 15, -36) + Leaf(70, 13, 14, 36) + Leaf(84, 9, 12, -32)),
         kForest);
  p.Flat(flower(17, 17, 16) + Twofold(flower(62, 24, 8.5f)), kPink);
  p.Flat(Circle(17, 17, 4.2f) + Twofold(Circle(62, 24, 2.3f)), kGold);
  return p;
}

}  // namespace

PictureFolder Corners() {
  return {"Corners",
          {{"Scroll", Scroll},
           {"Double Line", DoubleLine},
           {"Leaf Branch", LeafBranch},
           {"Hearts", Hearts},
           {"Stars", Stars},
           {"Lace", Lace},
           {"Fan", Fan},
           {"Blossom", Blossom}},
          2};
}
