/*
 * Draws pictures for feasts and celebrations, with a separate function for each. Repeated objects
 * such as eggs, bursts, glasses and plumes come from local lambdas that add their layers straight
 * to the Picture, so the order in which these are called also settles which one lies in front.
 * Several of them describe the object upright in the middle of the sheet and only then turn and
 * move it. The table at the end binds names to functions.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture EasterBasket() {
  Picture p;
  p.Solid(Arc(50, 52, 36, 180, 180, 6), kBrown, 2.4f);
  const auto egg = [&](float x, float y, float turn, Rgb24 colour, const Area& pattern, Rgb24 paint) {
    // The egg is described around (50, 50), turned there and then moved by the difference: x = 28,
    // y = 52 shifts it by -22 and 2.
    const auto at = [&](const Area& area) { return area.Turned(turn).Moved(x - 50, y - 50); };
    const Area shell = Twin({{50, 30}, {64, 52}, {50, 70}});
    p.Solid(at(shell), colour, 3.4f);
    // The pattern is cut to the shell while both are still upright, so it turns with the egg and
    // can't spill over its edge.
    p.Flat(at(pattern & shell), paint);
  };
  const Area bands = Box(30, 42, 70, 46) + Box(30, 54, 70, 58);
  Area dots;
  for (int row = 0; row < 4; ++row)
    for (int i = 0; i < 4; ++i)
      dots += Circle(36 + 9 * static_cast<float>(i) + (row % 2 == 0 ? 0 : 4.5f),
                     38 + 8 * static_cast<float>(row), 1.9f);
  egg(28, 52, -18, kSky, bands, kWhite);
  egg(73, 52, 18, kYellow, dots, kRed);
  // Comes after the two side eggs in order to lie in front of them. Its dots drop by 5 to y = 43,
  // 51, 59 and 67.
  egg(50, 44, 0, kPink, bands + dots.Moved(0, 5), kWhite);
  // The grass hides the lower parts of the eggs, and the basket then hides the foot of the grass.
  // Keep this order when adding eggs.
  p.Solid(Shape({{4, 60, Corner},
                 {12, 50, Corner},
                 {17, 58, Corner},
                 {24, 48, Corner},
                 {31, 58, Corner},
                 {38, 50, Corner},
                 {46, 59, Corner},
                 {54, 49, Corner},
                 {61, 58, Corner},
                 {69, 49, Corner},
                 {76, 58, Corner},
                 {83, 49, Corner},
                 {89, 58, Corner},
                 {96, 60, Corner},
                 {90, 70, Corner},
                 {10, 70, Corner}}),
          kGreen, 2);
  const Area basket = Polygon({{8, 64}, {92, 64}, {82, 96}, {18, 96}});
  p.Solid(basket, kWood, 5);
  Area weave;
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 9; ++i)
      weave += Box(
          5 + 12 * static_cast<float>(i) - (row % 2 == 0 ? 0 : 6.f), 70 + 9 * static_cast<float>(row),
          12 + 12 * static_cast<float>(i) - (row % 2 == 0 ? 0 : 6.f), 74.5f + 9 * static_cast<float>(row), 2);
  p.Flat(weave & basket, kBrown);
  p.Solid(Box(4, 61, 96, 68, 3.5f), kBrown, 2);
  return p;
}

Picture Pumpkin() {
  Picture p;
  // Ribs go on in pairs from the outside in, so the middle one lies in front and covers the inner
  // edges of its neighbours.
  p.Solid(Ellipse(20, 58, 18, 32).Both(), kOrange, 5);
  p.Solid(Ellipse(34, 57, 19, 36).Both(), kOrange, 5);
  p.Solid(Ellipse(50, 57, 18, 38), kOrange, 4);
  p.Solid(Shape({{44, 24, Corner}, {45, 12}, {56, 3, Corner}, {62, 8, Corner}, {55, 15}, {57, 24, Corner}}),
          kForest, 2.5f);
  p.Solid(Leaf(56, 20, 26, 8), kGreen, 2);
  p.Flat(Polygon({{24, 54}, {40, 54}, {34, 38}}) + Polygon({{76, 54}, {60, 54}, {66, 38}}) +
             Polygon({{46, 64}, {54, 64}, {50, 55}}),
         kDark);
  // The boxes taken away leave teeth: two hang from the upper edge and one stands on the lower.
  const Area mouth =
      Shape(
          {{18, 66, Corner}, {34, 72}, {50, 74}, {66, 72}, {82, 66, Corner}, {70, 82}, {50, 88}, {30, 82}}) -
      Box(36, 68, 43, 78) - Box(57, 68, 64, 78) - Box(46, 82, 54, 92);
  p.Flat(mouth, kDark);
  // Shrinking also moves the gaps for the teeth: the one from 36 to 43 lands at about 38.5 to
  // 44.3. Without the cut to the mouth, the glow would run over the teeth.
  p.Flat(mouth.Scaled(0.82f, {50, 80}) & mouth, kYellow);
  p.Flat(Polygon({{28, 52}, {37, 52}, {33.5f, 44}}) + Polygon({{72, 52}, {63, 52}, {66.5f, 44}}), kYellow);
  return p;
}

Picture Fireworks() {
  Picture p;
  const auto burst = [&](float x, float y, float radius, Rgb24 colour, Rgb24 inner) {
    Area rays, sparks;
    // Fourteen steps of about 25.7 degrees. The sparks alternate between the full radius and 0.92
    // of it; an even count is needed for the pattern to close where the last meets the first.
    for (int i = 0; i < 14; ++i) {
      const float angle = 360.f / 14 * static_cast<float>(i);
      rays += Shape({{x, y - radius * 0.3f, Corner},
                     {x + radius * 0.05f, y - radius * 0.76f},
                     {x, y - radius * 0.84f},
                     {x - radius * 0.05f, y - radius * 0.76f}})
                  .Turned(angle, {x, y});
      sparks += Circle(x, y - radius * (i % 2 == 0 ? 1 : 0.92f), radius * 0.05f).Turned(angle, {x, y});
    }
    p.Flat(rays + sparks, colour);
    p.Flat(Star(x, y, 8, radius * 0.36f, radius * 0.12f), inner);
  };
  // The trails go on first, so the bursts cover them wherever they meet.
  p.Flat(Curve({{36, 60}, {42, 80}, {48, 99}}, 1, 2.6f) + Curve({{76, 70}, {64, 84}, {52, 99}}, 1, 2.6f),
         kSilver);
  burst(34, 34, 33, kRed, kYellow);
  burst(77, 56, 22, kBlue, kSky);
  burst(80, 17, 16, kGold, kOrange);
  burst(16, 78, 14, kPurple, kPink);
  return p;
}

Picture WeddingRings() {
  Picture p;
  const Area left = Ring(35, 62, 28, 8), right = Ring(65, 62, 28, 8);
  p.Solid(left, kYellow, 2.6f);
  p.Solid(right, kGold, 2.6f);
  // The right ring covers the left at both crossings. Painting the left one again from y = 62 down
  // brings it to the front at the lower crossing, and so the rings look linked.
  const Area above = left & Box(44, 62, 70, 100);
  p.Flat(above, kYellow);
  // What remains after taking away a copy shifted up and left is a thin edge of shade at the lower
  // right.
  p.Flat(above - above.Moved(-2, -2), kGold);
  p.Solid(Polygon({{26, 16}, {44, 16}, {50, 23}, {35, 38}, {20, 23}}), kSky, 2);
  p.Flat(Polygon({{30, 23}, {40, 23}, {35, 36}}) + Polygon({{26, 16}, {30, 23}, {20, 23}}), kWhite);
  p.Solid(Heart(72, 18, 12), kRed, 2.6f);
  return p;
}

Picture Champagne() {
  Picture p;
  const auto glass = [&](float turn, float x) {
    const auto at = [&](const Area& area) { return area.Turned(turn).Moved(x, 6); };
    const Area bowl =
        Shape({{39, 14, Corner}, {61, 14, Corner}, {60, 44}, {52, 58, Corner}, {48, 58, Corner}, {40, 44}});
    p.Solid(at(Box(48.6f, 56, 51.4f, 88) + Ellipse(50, 89, 13, 3)), kSky, 1.4f);
    p.Flat(at(bowl), kSky);
    // The drink is the bowl shrunk about (50, 38) and cut off at y = 24, which leaves the glass
    // empty above it. It tilts with the glass, as both go through the same turn.
    p.Solid(at(bowl.Scaled(0.86f, {50, 38}) & Box(30, 24, 70, 60)), kYellow, 2.4f);
    p.Flat(at(Circle(47, 42, 1.5f) + Circle(52, 36, 1.8f) + Circle(48, 32, 1.3f) + Circle(51, 48, 1.2f)),
           kWhite);
  };
  // Opposite turns and moves lean the two glasses towards each other in the middle.
  glass(16, -20);
  glass(-16, 20);
  p.Flat(Star(50, 9, 8, 10, 3), kOrange);
  p.Flat(Circle(34, 6, 2) + Circle(67, 5, 2.4f) + Circle(26, 14, 1.6f) + Circle(75, 14, 1.6f), kGold);
  return p;
}

Picture CarnivalMask() {
  Picture p;
  const auto plume = [&](float angle, float length, Rgb24 colour) {
    p.Solid(
        Shape(
            {{50, 40, Corner}, {58, 40 - length * 0.6f}, {50, 40 - length, Corner}, {43, 40 - length * 0.5f}})
            .Turned(angle, {50, 44}),
        colour, 2);
    // The quill ends 6 below the tip: with length 40 the tip is at y = 0 and the line stops at 6.
    p.Flat(Line({{50, 40}, {50, 46 - length}}, 1).Turned(angle, {50, 44}), kWhite);
  };
  // From the outside in, so that the red plume in the middle lies over the others. The mask then
  // covers their lower ends.
  plume(-42, 36, kTeal);
  plume(42, 36, kTeal);
  plume(-21, 40, kYellow);
  plume(21, 40, kYellow);
  plume(0, 40, kRed);
  const Area mask = Twin({{50, 42}, {70, 36}, {97, 28, Corner}, {95, 52}, {80, 74}, {62, 70}, {50, 60}});
  const Area eyes = Shape({{18, 50, Corner}, {30, 43}, {42, 54, Corner}, {30, 59}}).Both();
  p.Solid(mask - eyes, kPurple, 4);
  // The rim is a larger eye less the opening. The second shape repeats the points of eyes above,
  // and both must change together or the rim no longer fits the hole.
  p.Flat(Shape({{14, 50, Corner}, {30, 39}, {46, 55, Corner}, {30, 63}}).Both() -
             Shape({{18, 50, Corner}, {30, 43}, {42, 54, Corner}, {30, 59}}).Both(),
         kGold);
  p.Solid(Polygon({{50, 36}, {55, 44}, {50, 52}, {45, 44}}), kSky, 1.4f);
  p.Flat(
      (Circle(12, 42, 1.8f) + Circle(18, 66, 1.8f) + Circle(26, 70, 1.8f) + Circle(34, 69.5f, 1.8f)).Both(),
      kYellow);
  return p;
}

Picture GingerbreadMan() {
  Picture p;
  // Head, arms, trunk and legs are joined into one area before painting, so no edges show where
  // they overlap. Both doubles just the arm and the leg.
  p.Solid(Circle(50, 24, 20) + Line({{50, 50}, {14, 50}}, 19).Both() + Box(33, 38, 67, 74, 12) +
              Line({{42, 66}, {32, 88}}, 20).Both(),
          kWood, 5);
  const auto icing = [](float x, float y, float turn) {
    // A small wave 16 units long, turned about its own middle so that it can lie across an arm or
    // a leg.
    return Curve({{x - 8, y}, {x - 4, y - 3}, {x, y}, {x + 4, y + 3}, {x + 8, y}}, 2.2f).Turned(turn, {x, y});
  };
  p.Flat((icing(14, 50, 90) + icing(31, 87, 20)).Both(), kWhite);
  p.Flat(Circle(42, 21, 2.6f).Both(), kDark);
  p.Flat(Curve({{40, 29}, {50, 35}, {60, 29}}, 2.2f), kWhite);
  p.Solid(Circle(50, 52, 3.6f) + Circle(50, 72, 3.6f), kRed, 1.4f);
  p.Solid(Circle(50, 62, 3.6f), kGreen, 1.4f);
  p.Solid(Polygon({{50, 43}, {39, 37}, {39, 49}}) + Polygon({{50, 43}, {61, 37}, {61, 49}}), kRed, 1.6f);
  return p;
}

Picture LoveLetter() {
  Picture p;
  const Area letter = Box(8, 40, 92, 96, 4);
  p.Solid(letter, kWine, 3);
  p.Solid(Box(16, 22, 84, 80, 2), kCream, 3);
  p.Solid(Heart(50, 46, 20), kRed, 4);
  // The side flaps come after the sheet and the heart, and the lower flap after them; this makes
  // the letter look tucked into the envelope.
  p.Solid(Polygon({{8, 44}, {46, 72}, {8, 94}}) + Polygon({{92, 44}, {54, 72}, {92, 94}}), kPink, 3);
  p.Solid(Polygon({{9, 96}, {46, 67}, {54, 67}, {91, 96}}), kPink, 3);
  p.Solid(Heart(20, 12, 8) + Heart(82, 9, 7), kRed, 1.8f);
  p.Solid(Heart(60, 9, 5), kPink, 1.4f);
  return p;
}

}  // namespace

PictureFolder Festivals() {
  return {"Festivals",
          {{"Easter Basket", EasterBasket},
           {"Pumpkin", Pumpkin},
           {"Fireworks", Fireworks},
           {"Wedding Rings", WeddingRings},
           {"Champagne", Champagne},
           {"Carnival Mask", CarnivalMask},
           {"Gingerbread Man", GingerbreadMan},
           {"Love Letter", LoveLetter}}};
}
