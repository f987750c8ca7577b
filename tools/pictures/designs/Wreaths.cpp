#include "Motifs.h"

namespace {

using namespace Paint;

// Leaves in pairs up the right side from the foot; the left side mirrors it. `reach` is how far round, in
// degrees.
Area Sprig(int pairs, float reach, float length, float open = 34) {
  Area half = Arc(50, 50, 38, 90 - reach, reach, 1.6f);
  for (int i = 0; i < pairs; ++i) {
    const float angle = -(reach - 4) * (static_cast<float>(i) + 0.6f) / static_cast<float>(pairs);
    half += (Leaf(50, 88, length, -open) + Leaf(50, 88, length, open)).Turned(angle);
  }
  return half + Leaf(50, 88, length, 0).Turned(-reach);
}

Picture Laurel() { return {Sprig(9, 150, 14).Both(), kGold}; }

Picture Olive() {
  Picture p(Sprig(7, 138, 17, 26).Both(), kForest);
  Area olives;
  for (const float angle : {-24.f, -62.f, -100.f}) olives += Ellipse(50, 81, 3.4f, 2.6f).Turned(angle);
  p.Flat(olives.Both(), kLime);
  return p;
}

Picture Wheat() {
  Area half = Arc(50, 50, 38, -46, 136, 1.6f);
  for (int i = 0; i < 8; ++i) {
    const float angle = -50 - 11 * static_cast<float>(i);
    half += (Leaf(50, 88, 10, -28) + Leaf(50, 88, 10, 28) + Line({{57, 83}, {66, 79}}, 0.8f) +
             Line({{57, 93}, {66, 97}}, 0.8f))
                .Turned(angle);
  }
  return {(half + Leaf(50, 88, 13, 0).Turned(-138)).Both(), kGold};
}

Picture Flowers() {
  Picture p;
  Area leaves;
  for (int i = 0; i < 24; ++i)
    leaves += Leaf(50, 12, 15, i % 2 == 0 ? -30.f : 26.f).Turned(15 * static_cast<float>(i));
  p.Flat(leaves + Ring(50, 50, 38, 1.6f), kForest);
  const Area flower = Ellipse(50, 6.6f, 3.4f, 4.6f).Around(5, {50, 12});
  p.Flat((flower + Circle(50, 12, 3)).Around(8), kPink);
  p.Flat(Circle(50, 12, 2.3f).Around(8), kForest);
  return p;
}

Picture Stars() {
  Area stars;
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
    needles += (needle.Turned(-42, {50, 13}) + needle.Turned(52, {50, 13})).Turned(9 * static_cast<float>(i));
  }
  p.Flat(needles, kForest);
  p.Flat((Circle(47, 12, 3.2f) + Circle(53, 12, 3.2f) + Circle(50, 17, 3.2f)).Around(6), kRed);
  return p;
}

Picture Pearls() {
  Area pearls;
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
