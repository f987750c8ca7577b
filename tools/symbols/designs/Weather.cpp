/*
 * Draws ten pictures of the weather. Cloud() is the base of five of them: alone, scaled in front
 * of the sun, or raised by HighCloud() to make room for what falls below it. A new cloud shape
 * therefore changes these five together. Weather() lists the pictures but not the two cloud
 * helpers, which are no symbols of their own.
 */
#include "Symbols.h"

namespace {

// The outer circles both end at y 68 (50 plus 18, 51 plus 17), the bottom of the box, and the box
// spans their centres. This gives a flat base with round ends.
Area Cloud() { return Circle(28, 50, 18) + Circle(50, 36, 23) + Circle(75, 51, 17) + Box(28, 46, 75, 68); }
Area HighCloud() { return Cloud().Moved(0, -9); }

Area Sun() {
  const Area ray = Line({{50, 5}, {50, 17}}, 6.4f);
  return Circle(50, 50, 24) + ray.Around(8);
}

Area SunAndCloud() {
  const Area sun = Sun().Scaled(0.66f, {50, 50}).Moved(18, -20),
             cloud = Cloud().Scaled(0.9f, {50, 50}).Moved(-6, 16);
  // The cloud cut from the sun is scaled by 1.04 and the one added by 0.9, which leaves a gap
  // between sun and cloud.
  return sun - Cloud().Scaled(1.04f, {50, 50}).Moved(-6, 15) + cloud;
}

Area Overcast() { return Cloud(); }

Area Rain() {
  const Area drop = Line({{34, 70}, {28, 84}}, 5.4f);
  return HighCloud() + drop + drop.Moved(20, 8) + drop.Moved(40, 0);
}

Area Snow() {
  // Three copies of a line through its own middle give a flake with six arms.
  const Area flake = Line({{30, 70}, {30, 84}}, 2.8f).Around(3, {30, 77});
  return HighCloud() + flake + flake.Moved(21, 9) + flake.Moved(42, 0);
}

Area Thunderstorm() {
  const Area bolt = Polygon({{52, 44}, {34, 74}, {47, 74}, {40, 97}, {67, 65}, {53, 65}, {64, 44}});
  const Area gap = Polygon({{49, 40}, {27, 78}, {41, 78}, {36, 99}, {75, 61}, {60, 61}, {70, 40}});
  return HighCloud() - gap + bolt;
}

Area Moon() {
  const Area crescent = Circle(46, 54, 40) - Circle(62, 40, 34);
  // The stars stand in the part that the second circle took from the moon, so they must be added
  // after that cut.
  return crescent + Star(66, 34, 5, 11, 4.6f) + Star(86, 14, 5, 6.4f, 2.7f);
}

Area Umbrella() {
  const Area canopy = Shape({{4, 52, Corner},
                             {18, 22},
                             {50, 9},
                             {82, 22},
                             {96, 52, Corner},
                             {81, 46},
                             {66, 52, Corner},
                             {50, 46},
                             {34, 52, Corner},
                             {19, 46}});
  // Each rib ends in a corner of the lower edge, at (34, 52) and its mirror image (66, 52). If the
  // canopy's points move, the ribs must follow.
  const Area ribs = Curve({{50, 10}, {38, 28}, {34, 52}}, 2.2f).Both();
  const Area handle = Line({{50, 44}, {50, 84}}, 4.6f) + Curve({{50, 84}, {43, 92}, {36, 84}}, 4.6f);
  return canopy - ribs + Line({{50, 4}, {50, 9}}, 4) + handle;
}

Area Thermometer() {
  const Area glass = Line({{42, 16}, {42, 76}}, 24) + Circle(42, 78, 19);
  const Area inside = Line({{42, 16}, {42, 76}}, 14) + Circle(42, 78, 14);
  const Area mercury = Line({{42, 40}, {42, 76}}, 6.4f) + Circle(42, 78, 10);
  // The mercury is added after the inside is cut, or it would vanish with it. Tube and bulb both
  // get a wall of 5: half of 24 less 14, and 19 less 14.
  return glass - inside + mercury + Line({{62, 18}, {74, 18}}, 4.4f) + Line({{62, 32}, {70, 32}}, 4.4f) +
         Line({{62, 46}, {74, 46}}, 4.4f);
}

Area Wind() {
  // The arc starts at 90 degrees, its lowest point, which is (43, 38), the end of the line. The
  // negative sweep curls it up and back. The lowest gust starts at 270 and sweeps the other way,
  // so it curls down.
  const Area upper = Line({{6, 38}, {43, 38}}, 6.6f) + Arc(43, 27, 11, 90, -230, 6.6f);
  const Area middle = Line({{6, 52}, {78, 52}}, 6.6f) + Arc(78, 39, 13, 90, -230, 6.6f);
  return upper + middle + Line({{18, 66}, {56, 66}}, 6.6f) + Arc(56, 77, 11, 270, 230, 6.6f);
}

}  // namespace

SymbolCategory Weather() {
  return {"Weather",
          {Sun, SunAndCloud, Overcast, Rain, Snow, Thunderstorm, Moon, Umbrella, Thermometer, Wind}};
}
