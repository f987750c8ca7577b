/*
 * Draws wreaths about the middle of the picture. Some are grown as a right half from the foot and
 * doubled with Both; the others turn one motif around the full circle in equal steps. Blade
 * supplies the single leaf for Sprig and Wheat, already placed at the foot, so a plain turn about
 * the middle carries it along the ring.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

// A slim leaf at the foot of the ring.
Area Blade(float length, float angle) {
  // The leaf is 1 long with its foot at the origin, so it must be scaled and turned before it is
  // moved. The target (50, 88) is the lowest point of a ring of radius 38.
  return Shape({{0, 0, Corner}, {0.45f, -0.17f}, {1, 0, Corner}, {0.45f, 0.17f}})
      .Scaled(length, {0, 0})
      .Turned(angle, {0, 0})
      .Moved(50, 88);
}

// Leaves in pairs up the right side from the foot; the left side mirrors it. `reach` is how far round, in
// degrees. Those inside are shorter, as they have less room.
Area Sprig(int pairs, float reach, float length, float open) {
  // The foot is at 90 degrees, so the arc ends there. A reach below 180 keeps the half on its own
  // side and leaves a gap at the top.
  Area half = Arc(50, 50, 38, 90 - reach, reach, 1.4f);
  for (int i = 0; i < pairs; ++i) {
    // The pairs stop short of the tip, where a single leaf ends the sprig. With 9 pairs and a
    // reach of 146 they run from -6.3 to -132.5 degrees.
    const float angle = -(reach - 4) * (static_cast<float>(i) + 0.4f) / static_cast<float>(pairs);
    half += (Blade(length * 0.82f, -open - 8) + Blade(length, open)).Turned(angle);
  }
  return half + Blade(length, 0).Turned(-reach);
}

Picture Laurel() { return {Sprig(9, 146, 15, 36).Both(), kGold}; }

Picture Olive() {
  Picture p(Sprig(7, 138, 18, 30).Both(), kForest);
  Area olives;
  // These angles match the second, fourth and sixth leaf pair, at about -26.8, -65.1 and -103.4
  // degrees. A change to the sprig's numbers above would part the olives from their leaves.
  for (const float angle : {-27.f, -65.f, -103.f}) olives += Ellipse(50, 94, 3.4f, 2.6f).Turned(angle);
  p.Flat(olives.Both(), kLime);
  return p;
}

Picture Wheat() {
  Area half = Arc(50, 50, 38, -46, 136, 1.6f);
  for (int i = 0; i < 7; ++i) {
    // The grains start at -54, which leaves a bare stalk below, and stop at -126, before the last
    // one at -136 on the tip of the arc.
    const float angle = -54 - 12 * static_cast<float>(i);
    half += (Blade(11, -40) + Blade(11, 40) + Line({{58, 80}, {67, 73}}, 0.8f) +
             Line({{58, 96}, {67, 103}}, 0.8f))
                .Turned(angle);
  }
  return {(half + Blade(13, 0).Turned(-136)).Both(), kGold};
}

Picture Flowers() {
  Picture p;
  Area leaves;
  // Leaves every 15 degrees close the circle after 24, leaning to either side in turn.
  for (int i = 0; i < 24; ++i)
    leaves += Leaf(50, 12, 15, i % 2 == 0 ? -30.f : 26.f).Turned(15 * static_cast<float>(i));
  p.Flat(leaves + Ring(50, 50, 38, 1.6f), kForest);
  const Area flower = Ellipse(50, 6.6f, 3.4f, 4.6f).Around(5, {50, 12});
  // The flower is built around its own centre at (50, 12), then repeated about the middle.
  p.Flat((flower + Circle(50, 12, 3)).Around(8), kPink);
  p.Flat(Circle(50, 12, 2.3f).Around(8), kForest);
  return p;
}

Picture Stars() {
  Area stars;
  // The sizes alternate, so the number must be even, or two large stars would meet where the
  // circle closes. A new number also needs a new step: 16 * 22.5 = 360.
  for (int i = 0; i < 16; ++i)
    stars += (i % 2 == 0 ? Star(50, 11, 5, 8.6f, 3.7f) : Star(50, 12, 5, 4.6f, 2))
                 .Turned(22.5f * static_cast<float>(i));
  return {stars, kBlue};
}

Picture Hearts() {
  Area hearts;
  for (int i = 0; i < 14; ++i)
    hearts += Heart(50, 11, i % 2 == 0 ? 7.6f : 4.6f).Turned(360.f / 14 * static_cast<float>(i));
  return {hearts, kRed};
}

Picture Fir() {
  Picture p;
  Area needles = Ring(50, 50, 37, 3);
  for (int i = 0; i < 40; ++i) {
    const Area needle = Shape({{50, 12.2f, Corner}, {57, 10.4f}, {64, 11.4f, Corner}, {57, 13.6f}});
    // Each pair is crossed near the ring first and only then carried round, 40 times 9 degrees.
    needles += (needle.Turned(-42, {50, 13}) + needle.Turned(52, {50, 13})).Turned(9 * static_cast<float>(i));
  }
  p.Flat(needles, kForest);
  p.Flat((Circle(47, 12, 3.2f) + Circle(53, 12, 3.2f) + Circle(50, 17, 3.2f)).Around(6), kRed);
  return p;
}

Picture Pearls() {
  Area pearls;
  // Every fourth pearl is large, which closes evenly because 32 divides by 4.
  for (int i = 0; i < 32; ++i)
    pearls += Circle(50, 8, i % 4 == 0 ? 4.8f : 2.8f).Turned(11.25f * static_cast<float>(i));
  return {pearls + Ring(50, 50, 34, 1.2f), kPurple};
}

}  // namespace

PictureFolder Wreaths() {
  return {"Wreaths",
          {{"Laurel", Laurel},
           {"Olive", Olive},
           {"Wheat", Wheat},
           {"Flowers", Flowers},
           {"Stars", Stars},
           {"Hearts", Hearts},
           {"Fir", Fir},
           {"Pearls", Pearls}},
          3};
}
