/*
 * Draws trees, flowers and a cactus, mostly rooted near the lower edge of the picture. Stems and
 * trunks come first and crowns or blooms later, so that the joints disappear. Ground and Crown
 * paint into the caller's picture and are shared by the trees that need them. Repeated parts such
 * as fronds, petals and tulips are made once around a simple point or axis, then scaled, turned,
 * moved or mirrored into place.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

void Ground(Picture& p, Rgb24 colour = kLime) { p.Solid(Ellipse(50, 93, 46, 6), colour, 2); }

// A crown of leaves: balls that grow together, with smaller lights upon them.
void Crown(Picture& p, std::initializer_list<PointF> balls, float radius, Rgb24 colour) {
  // The balls are joined before painting, so the crown is one shape without edges where they
  // overlap. The lights are kept apart and painted after the whole crown; otherwise a later ball
  // could cover the light of an earlier one.
  Area crown, lights;
  for (const PointF at : balls) {
    crown += Circle(at.x, at.y, radius);
    lights += Arc(at.x, at.y, radius * 0.62f, 195, 80, radius * 0.14f);
  }
  p.Solid(crown, colour, 7);
  p.Flat(lights, Lighter(colour));
}

Picture Oak() {
  Picture p;
  Ground(p);
  p.Solid(
      Shape({{42, 93, Corner}, {45, 76}, {42, 52, Corner}, {58, 52, Corner}, {56, 76}, {60, 93, Corner}}) +
          Line({{48, 62}, {32, 46}}, 5) + Line({{53, 64}, {70, 46}}, 5),
      kBrown, 3);
  // The crown follows the trunk, to cover the ends of the boughs.
  Crown(p, {{26, 44}, {74, 44}, {34, 25}, {66, 25}, {50, 17}, {50, 42}}, 17, kGreen);
  return p;
}

Picture FirTrees() {
  Picture p;
  Ground(p, kWhite);
  const auto fir = [&](float x, float scale, Rgb24 colour) {
    // Each tree is built at full size in a picture of its own, so the numbers below need not know
    // its scale or place.
    Picture tree;
    tree.Solid(Box(45, 80, 55, 95, 1), kBrown, 2);
    // From the lowest tier up, so that each one overlaps the tier below. The width shrinks with
    // the height: half is 30.8 for a top of 40, and 15.7 for a top of 4.
    for (const float top : {40.f, 22.f, 4.f}) {
      const float half = 14 + top * 0.42f;
      const Area tier = Shape(
          {{50, top, Corner}, {50 + half, top + 42, Corner}, {50, top + 47}, {50 - half, top + 42, Corner}});
      tree.Solid(tier, colour, 4);
      // Snow on the tip. At 16 below the top the tier is only 16 / 42 = 0.38 of half wide, so the
      // corners at 0.4 stick out and are trimmed by the cut with the tier.
      tree.Flat(tier & Shape({{50, top, Corner},
                              {50 + half * 0.4f, top + 16, Corner},
                              {50 + half * 0.1f, top + 13},
                              {50 - half * 0.1f, top + 18},
                              {50 - half * 0.4f, top + 16, Corner}}),
                kWhite);
    }
    // The smaller the tree, the further it is moved down, by 0.3 * 44 = 13.2 for a scale of 0.7,
    // so that small trees keep their feet on the ground.
    p.Add(tree, scale, x - 50, (1 - scale) * 44);
  };
  fir(24, 0.7f, kTeal);
  fir(78, 0.62f, kTeal);
  // The large tree comes last and stands in front.
  fir(50, 0.98f, kForest);
  return p;
}

Picture Palm() {
  Picture p;
  p.Solid(Ellipse(50, 92, 48, 7), kBlue, 2);
  p.Solid(Shape({{16, 91, Corner}, {34, 82}, {52, 79}, {70, 83}, {84, 91, Corner}}), kSand, 3);
  const Area trunk =
      Shape({{46, 86, Corner}, {50, 60}, {46, 34, Corner}, {52, 32, Corner}, {58, 58}, {58, 86, Corner}});
  p.Solid(trunk, kWood, 3);
  Area rings;
  // The curves run from 42 to 62, wider than the trunk, and are cut to it below.
  for (int i = 0; i < 8; ++i)
    rings += Curve({{42, 42 + 6 * static_cast<float>(i)},
                    {52, 45 + 6 * static_cast<float>(i)},
                    {62, 41 + 6 * static_cast<float>(i)}},
                   1.6f);
  p.Flat(rings & trunk, kBrown);
  const auto frond = [](float angle, float length) {
    // A frond of length 1 with its foot at the origin. Scaling and turning about the origin leave
    // the foot there, so a move afterwards puts it exactly where it is wanted.
    return Shape({{0, 0, Corner},
                  {0.5f, -0.24f},
                  {1, 0.14f, Corner},
                  {0.84f, 0.08f},
                  {0.8f, 0.2f, Corner},
                  {0.64f, 0.02f},
                  {0.56f, 0.16f, Corner},
                  {0.44f, 0},
                  {0.32f, 0.12f, Corner},
                  {0.2f, 0.02f}})
        .Scaled(length, {0, 0})
        .Turned(angle, {0, 0});
  };
  // The short upright frond goes first and stays behind the others.
  p.Solid(frond(-70, 26).Moved(49, 33), kForest, 2);
  for (const float angle : {-36.f, 2.f, 38.f}) p.Solid(frond(angle, 42).Moved(49, 33), kGreen, 2.5f);
  // The left side. These are moved to 51 because mirroring takes 51 to 49, where the fronds of the
  // right side start too. The move has to come before the mirroring.
  for (const float angle : {-36.f, 2.f, 38.f})
    p.Solid(frond(angle, 42).Moved(51, 33).Mirrored(), kGreen, 2.5f);
  p.Solid(Circle(45, 37, 4.5f) + Circle(54, 38, 4.5f), kBrown, 2);
  return p;
}

Picture AppleTree() {
  Picture p;
  Ground(p);
  p.Solid(Shape({{44, 93, Corner}, {46, 74}, {44, 50, Corner}, {56, 50, Corner}, {55, 74}, {58, 93, Corner}}),
          kWood, 3);
  Crown(p, {{30, 46}, {70, 46}, {32, 28}, {68, 28}, {50, 20}, {50, 50}}, 18, kForest);
  // The apples are painted after the crown, each with its stalk straight after it.
  for (const PointF at : {PointF{28, 34}, PointF{50, 26}, PointF{72, 36}, PointF{38, 54}, PointF{62, 52},
                          PointF{50, 42}, PointF{20, 50}}) {
    p.Solid(Circle(at.x, at.y, 4.6f), kRed, 2);
    p.Flat(Line({{at.x, at.y - 3}, {at.x + 1, at.y - 7}}, 1.2f), kBrown);
  }
  p.Solid(Circle(30, 92, 4) + Circle(70, 94, 4), kRed, 1.6f);
  return p;
}

Picture Sunflower() {
  Picture p;
  p.Flat(Curve({{50, 40}, {52, 70}, {48, 99}}, 4.5f), kForest);
  // The angles -24 and 204 point equally far upwards to the right and to the left, as 204 = 180 +
  // 24.
  p.Solid(Leaf(50, 82, 34, -24) + Leaf(50, 90, 32, 204), kGreen, 3);
  const Area petal = Shape({{50, 2, Corner}, {56, 12}, {54, 26, Corner}, {46, 26, Corner}, {44, 12}});
  // Fourteen petals stand 25.7 degrees apart, so a turn of 13 shows the darker rear row in the
  // gaps of the front one.
  p.Flat(petal.Around(14, {50, 36}).Turned(13, {50, 36}), kGold);
  p.Solid(petal.Around(14, {50, 36}), kYellow, 1.6f);
  p.Solid(Circle(50, 36, 15), kBrown, 4);
  Area seeds;
  // Ring n has 6 * n seeds at a distance of 3.8 * n, so the seeds are equally dense in all three
  // rings. The outermost reach 11.4 + 1.1 = 12.5 and stay within the disc of 15.
  for (int ring = 1; ring < 4; ++ring)
    seeds += Circle(50, 36 - 3.8f * static_cast<float>(ring), 1.1f).Around(6 * ring, {50, 36});
  p.Flat(seeds, kDark);
  return p;
}

Picture Tulips() {
  Picture p;
  const auto tulip = [&](float x, float y, float foot, Rgb24 colour) {
    // The stem bends through a point 1 to the right of the halfway mark and ends at foot, which
    // lets the three flowers spring from nearly one spot.
    p.Flat(Curve({{x, y}, {(x + foot) / 2 + 1, (y + 92) / 2}, {foot, 95}}, 3), kForest);
    const Area back = Shape({{x, y - 26, Corner}, {x + 8, y - 10}, {x, y}, {x - 8, y - 10}});
    p.Flat(back, Darker(colour));
    const Area petal = Shape({{x - 12, y - 25, Corner},
                              {x - 2, y - 15},
                              {x + 2, y + 1, Corner},
                              {x - 8, y - 1},
                              {x - 13, y - 11}});
    // Mirroring works about x = 50, so the petal must be moved by 2 * x - 100 to end up opposite
    // its twin. For x = 24 the edge at 12 goes to 88 and then to 36, which is 12 right of the
    // stem.
    p.Solid(petal.Mirrored().Moved(2 * x - 100, 0), colour, 2.5f);
    p.Solid(petal, colour, 2.5f);
  };
  // These leaves stand behind the flowers; the pair painted at the end stands in front of the
  // stems.
  p.Solid(Shape({{44, 96, Corner}, {20, 74}, {14, 46, Corner}, {36, 66}}) +
              Shape({{56, 96, Corner}, {80, 74}, {86, 46, Corner}, {64, 66}}),
          kGreen, 3);
  tulip(24, 40, 44, kYellow);
  tulip(76, 40, 56, kPurple);
  tulip(50, 28, 50, kRed);
  p.Solid(Shape({{48, 97, Corner}, {36, 80}, {34, 58, Corner}, {48, 74}}) +
              Shape({{52, 97, Corner}, {64, 82}, {68, 62, Corner}, {54, 76}}),
          kGreen, 2.5f);
  return p;
}

Picture Rose() {
  Picture p;
  p.Flat(Curve({{50, 46}, {47, 72}, {51, 99}}, 4), kForest);
  p.Solid(Leaf(49, 76, 32, -28) + Leaf(49, 84, 32, 208), kGreen, 3);
  // Sepals, painted before the bloom so that only their tips show.
  p.Solid(Leaf(50, 48, 26, 30) + Leaf(50, 48, 26, 150), kForest, 2);
  p.Solid(Twin({{50, 54}, {70, 48}, {82, 28}, {74, 14, Corner}, {62, 12}, {50, 18, Corner}}), kWine, 4);
  p.Solid(Twin({{50, 53}, {64, 46}, {71, 28}, {64, 12, Corner}, {50, 7}}), kRed, 5);
  // Lines in the colour of the outer petals suggest the folds of the inner ones.
  p.Flat(Curve({{36, 15}, {44, 27}, {58, 26}, {66, 15}}, 3) + Curve({{42, 12}, {50, 19}, {59, 13}}, 2.6f) +
             Curve({{32, 24}, {42, 42}, {52, 52}}, 3) + Curve({{69, 26}, {64, 36}, {54, 42}}, 3),
         kWine);
  return p;
}

Picture Cactus() {
  Picture p;
  // The arms begin at x = 50, inside the body, which is painted over their ends.
  p.Solid(Curve({{50, 54}, {28, 52}, {24, 44}, {24, 32}}, 11) +
              Curve({{50, 44}, {72, 42}, {77, 34}, {77, 20}}, 11),
          kGreen, 3.5f);
  const Area body = Box(37, 5, 63, 76, 13);
  p.Solid(body, kGreen, 6);
  Area thorns;
  for (int i = 0; i < 6; ++i)
    thorns += Line({{44, 16 + 9 * static_cast<float>(i)}, {44, 19 + 9 * static_cast<float>(i)}}, 1.6f) +
              Line({{54, 20 + 9 * static_cast<float>(i)}, {54, 23 + 9 * static_cast<float>(i)}}, 1.6f);
  p.Flat(thorns + Line({{24, 36}, {24, 39}}, 1.6f) + Line({{77, 25}, {77, 28}}, 1.6f), kCream);
  p.Solid(Ellipse(50, 4, 3.4f, 6).Moved(0, -1).Around(7, {50, 8}), kPink, 1.4f);
  p.Flat(Circle(50, 8, 3), kYellow);
  // The pot follows the body and covers its lower end, and the rim then covers the upper edge of
  // the pot.
  p.Solid(Polygon({{30, 72}, {70, 72}, {65, 97}, {35, 97}}), kOrange, 4);
  p.Solid(Box(26, 67, 74, 77, 2.5f), kOrange, 2.5f);
  return p;
}

}  // namespace

PictureFolder TreesAndFlowers() {
  return {"Trees and Flowers",
          {{"Oak", Oak},
           {"Fir Trees", FirTrees},
           {"Palm", Palm},
           {"Apple Tree", AppleTree},
           {"Sunflower", Sunflower},
           {"Tulips", Tulips},
           {"Rose", Rose},
           {"Cactus", Cactus}}};
}
