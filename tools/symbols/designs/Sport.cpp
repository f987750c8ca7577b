/*
 * Draws ten pictures of sports and their gear. Patterns such as seams and strings are drawn longer
 * than needed and then clipped to the ball or racket, or cut from it. Slanted things are built
 * upright or level and turned at the end, which keeps their numbers simple and lets Both() mirror
 * them. Sport() lists the functions for the tool.
 */
#include "Symbols.h"

namespace {

Area Football() {
  const Area patch = Star(50, 50, 5, 15, 12.2f);
  const Area seam = Line({{50, 35}, {50, 20}}, 3);
  const Area outer = Polygon({{37, 0}, {63, 0}, {61, 16}, {50, 23}, {39, 16}});
  // This line joins a corner of one outer patch to the next patch: (21, 29) is where (61, 16)
  // lands when turned back by 72 degrees. Five turned copies therefore close the chain.
  const Area net = Line({{39, 16}, {21, 29}}, 3);
  // The outer patches are drawn up to y 0, beyond the ball, and the clip trims them to its circle.
  return Ring(50, 50, 44, 4.4f) + patch + seam.Around(5) +
         ((outer.Around(5) + net.Around(5)) & Circle(50, 50, 44));
}

Area Basketball() {
  // The side rings are centred outside the ball at x -4 and, mirrored, 104, so just their inner
  // bows cross it, near x 32 and 68.
  const Area seams =
      Line({{50, 0}, {50, 100}}, 3.6f) + Line({{0, 50}, {100, 50}}, 3.6f) + Ring(-4, 50, 36, 3.6f).Both();
  return Circle(50, 50, 45) - seams;
}

Area Tennis() {
  Area strings;
  for (const float at : {-18.f, -9.f, 0.f, 9.f, 18.f})
    strings += Line({{50 + at, 0}, {50 + at, 70}}, 2) + Line({{20, 34 + at * 1.2f}, {80, 34 + at * 1.2f}}, 2);
  // The strings are clipped to 24 by 29, between the frame's inner edge of 22 by 27 and its outer
  // one of 27 by 32. Their ends thus vanish in the frame.
  const Area head = Ellipse(50, 34, 27, 32) - Ellipse(50, 34, 22, 27) + (strings & Ellipse(50, 34, 24, 29));
  const Area throat = Line({{41, 62}, {48, 74}}, 4).Both() + Box(45.5f, 72, 54.5f, 102, 4);
  // The ball is added after the turn, so its numbers are final positions.
  return (head + throat).Turned(38, {50, 50}) + Circle(20, 20, 10) - Curve({{12, 26}, {20, 21}, {24, 11}}, 2);
}

Area Trophy() {
  const Area cup = Twin({{50, 6, Corner}, {72, 6, Corner}, {69, 34}, {50, 56}});
  const Area handle = Ring(72, 22, 13, 5.4f);
  const Area foot = Twin({{50, 52, Corner}, {54, 52, Corner}, {56, 67}, {66, 76, Corner}, {50, 76, Corner}});
  return cup + handle.Both() + foot + Box(28, 80, 72, 95, 2) - Star(50, 27, 5, 11, 4.8f);
}

Area Medal() {
  const Area ribbon = Polygon({{20, 2}, {40, 2}, {56, 40}, {40, 46}});
  // A disc of 32 is cut from the ribbon and one of 29 put in, which leaves a gap of 3 around the
  // medal.
  return ribbon.Both() - Circle(50, 67, 32) + Circle(50, 67, 29) - Ring(50, 67, 23, 2.4f) -
         Star(50, 68, 5, 15, 6.4f);
}

Area Dumbbell() {
  const Area half = Box(2, 42, 9, 58, 2) + Box(10, 26, 21, 74, 4) + Box(23, 18, 36, 82, 4);
  // The bar overlaps the inner plates by 2 at both ends, so it joins them. Mirroring has to come
  // before the turn.
  return (half.Both() + Box(34, 44, 66, 56)).Turned(-30);
}

Area Golf() {
  const Area flag = Shape({{42, 6, Corner}, {62, 15}, {84, 20, Corner}, {62, 30}, {42, 38, Corner}});
  // The brackets keep the hole to the green. Outside them the same cut would also take the foot of
  // the pole.
  return Box(37, 4, 42, 84, 2) + flag +
         (Ellipse(46, 86, 42, 10) - Ellipse(39.5f, 84, 9, 3) + Box(37, 70, 42, 84, 2)) + Circle(78, 70, 6);
}

Area Bowling() {
  const Area pin = Twin({{50, 4}, {59, 14}, {55, 32}, {64, 62}, {58, 95, Corner}}) -
                   Line({{36, 27}, {64, 27}}, 2.4f) - Line({{36, 33}, {64, 33}}, 2.4f);
  const Area ball = Circle(66, 70, 26) - Circle(66, 58, 3.4f) - Circle(76, 62, 3.4f) - Circle(68, 68, 3.4f);
  return pin.Moved(-22, 0) - Circle(66, 70, 29) + ball;
}

Area Runner() {
  // All limbs are about as wide as the trunk ends round, so that no joint stands out.
  const Area trunk = Line({{58, 30}, {46, 56}}, 11);
  const Area arms =
      Line({{57, 28.3f}, {41, 28.3f}, {31, 43}}, 7.6f) + Line({{59.6f, 29}, {71, 46}, {87, 42}}, 7.6f);
  const Area legs = Line({{47, 56}, {66, 67}, {60, 91}, {69, 92.5f}}, 9) +
                    Line({{46, 56}, {36, 76}, {13, 78}, {10, 71}}, 9);
  return Circle(68, 12, 9.5f) + trunk + arms + legs;
}

Area Whistle() {
  // The box shares its top, y 32, with the circle (60 less 28), so the round body runs into the
  // mouthpiece without a step.
  const Area body = Circle(34, 60, 28) + Box(34, 32, 94, 54, 3);
  return body - Circle(34, 60, 10) - Box(60, 31, 70, 42) + Line({{65, 24}, {65, 10}}, 5) +
         Line({{48, 25}, {42, 13}}, 5) + Line({{82, 25}, {88, 13}}, 5);
}

}  // namespace

SymbolCategory Sport() {
  return {"Sport", {Football, Basketball, Tennis, Trophy, Medal, Dumbbell, Golf, Bowling, Runner, Whistle}};
}
