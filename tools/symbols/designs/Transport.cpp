/*
 * Draws ten vehicles. Wheel() and Arch() serve the car, the bus and the truck, which first cut the
 * arches from the body and then add the wheels at the same centres. Details such as windows are
 * cut while the sum holds the body, and parts that must stay whole are added later. Transport()
 * lists the ten vehicles and leaves out the two helpers.
 */
#include "Symbols.h"

namespace {

// The hole in the middle is 0.42 of the radius, so a wheel of 10 has a hole of 4.2.
Area Wheel(float x, float y, float radius) { return Circle(x, y, radius) - Circle(x, y, radius * 0.42f); }
// This is a full circle meant to be subtracted. With the same radius given to both, 10 cuts 13 and
// leaves a gap of 3 around the wheel. Cutting it after adding the wheel would erase the wheel.
Area Arch(float x, float y, float radius) { return Circle(x, y, radius * 1.3f); }

Area Car() {
  const Area body = Shape({{3, 62},
                           {8, 50},
                           {22, 46, Corner},
                           {34, 30},
                           {44, 27, Corner},
                           {60, 27, Corner},
                           {70, 31},
                           {80, 45, Corner},
                           {94, 50},
                           {97, 64},
                           {94, 72, Corner},
                           {6, 72, Corner}});
  const Area windows =
      Shape({{30, 45, Corner}, {38, 34}, {46, 33, Corner}, {49, 33, Corner}, {49, 45, Corner}}) +
      Shape({{53, 33, Corner}, {60, 33, Corner}, {66, 36}, {72, 45, Corner}, {53, 45, Corner}});
  return body - windows - Arch(25, 71, 10) - Arch(76, 71, 10) + Wheel(25, 71, 10) + Wheel(76, 71, 10) -
         Line({{55, 53}, {61, 53}}, 2.4f);
}

Area Bus() {
  const Area window = Box(10, 28, 25, 46, 2);
  // Windows are 15 wide and set 18 apart, so 3 stays between them. The last ends at x 79, as does
  // the stripe below, and leaves room for the door from 83 to 92.
  const Area windows = window + window.Moved(18, 0) + window.Moved(36, 0) + window.Moved(54, 0);
  const Area axles = Arch(26, 76, 9) + Arch(66, 76, 9);
  return Box(4, 18, 96, 76, 7) - windows - Box(83, 28, 92, 70, 2) - Box(10, 54, 79, 57, 1.5f) - axles +
         Wheel(26, 76, 9) + Wheel(66, 76, 9);
}

Area Truck() {
  const Area load = Box(2, 22, 60, 73, 3);
  const Area cab = Polygon({{63, 34}, {83, 34}, {98, 54}, {98, 70}, {63, 70}}) -
                   Polygon({{69, 40}, {80, 40}, {89, 52}, {69, 52}});
  // The low box from x 56 to 98 bridges the space between the load, which ends at 60, and the cab,
  // which starts at 63. It is added before the arches so that they cut it too.
  return load + cab + Box(56, 65, 98, 73, 2) - Arch(22, 73, 10) - Arch(80, 73, 10) + Wheel(22, 73, 10) +
         Wheel(80, 73, 10);
}

Area Bicycle() {
  const Area wheels = Ring(22, 66, 18, 4.4f) + Ring(78, 66, 18, 4.4f);
  // The first line is a closed loop from the rear hub at (22, 66) and back. It and the fork's end
  // at (78, 66) repeat the ring centres above, so a wheel and its part of the frame must move
  // together.
  const Area frame = Line({{22, 66}, {36, 40}, {66, 40}, {47, 66}, {22, 66}}, 4) +
                     Line({{33, 32}, {47, 66}}, 4) + Line({{78, 66}, {64, 30}, {73, 28}}, 4) +
                     Line({{27, 31}, {39, 31}}, 5);
  return wheels + frame + Circle(47, 66, 4.6f);
}

Area Aeroplane() {
  const Area wings = Twin({{50, 18, Corner},
                           {56.5f, 18, Corner},
                           {56.5f, 36, Corner},
                           {96, 62, Corner},
                           {96, 70, Corner},
                           {56.5f, 58, Corner},
                           {55, 80, Corner},
                           {70, 91, Corner},
                           {70, 97, Corner},
                           {50, 92, Corner}});
  // The ellipse is 6.5 wide to each side at y 18, just where the body starts at 56.5, so the nose
  // joins it flush. The plane is drawn nose up and turned last.
  return (wings + Ellipse(50, 18, 6.5f, 15)).Turned(45);
}

Area Sailboat() {
  const Area main = Shape({{47, 5, Corner}, {47, 66, Corner}, {10, 66, Corner}, {26, 34}});
  const Area jib = Shape({{53, 16, Corner}, {72, 38}, {82, 66, Corner}, {53, 66, Corner}});
  // The hull starts at y 72, 6 below the sails, which matches the space of 6 between the two
  // sails.
  return main + jib +
         Shape({{6, 72, Corner}, {94, 72, Corner}, {84, 86}, {74, 91, Corner}, {26, 91, Corner}, {14, 86}});
}

Area Train() {
  const Area front = Box(20, 5, 80, 80, 13);
  const Area rail = Line({{30, 84}, {20, 97}}, 5).Both() + Line({{27, 90}, {73, 90}}, 4);
  return front - Box(28, 24, 72, 48, 4) - Box(38, 12, 62, 17, 2.5f) - Circle(33, 64, 5).Both() + rail;
}

Area Rocket() {
  const Area hull = Twin({{50, 2, Corner}, {66, 26}, {66, 54}, {61, 72, Corner}, {50, 72, Corner}});
  const Area fin = Shape({{58, 42, Corner}, {78, 56}, {84, 84, Corner}, {58, 70, Corner}});
  const Area fire = Twin({{50, 76, Corner}, {59, 76, Corner}, {58, 86}, {50, 98, Corner}});
  // The fin is cut with the hull moved by 3, so a gap stays between them, and mirroring then gives
  // the other side the same. This must happen while the rocket stands upright, before the turn. In
  // the window, the disc of 4.4 put into the hole of 8 leaves a ring of 3.6.
  return ((fin - hull.Moved(3, 0)).Both() + hull - Circle(50, 36, 8) + Circle(50, 36, 4.4f) + fire)
      .Turned(40);
}

Area HotAirBalloon() {
  const Area envelope = Twin({{50, 3}, {74, 12}, {84, 36}, {74, 56}, {60, 72, Corner}, {50, 72, Corner}});
  const Area seams = Curve({{45, 2}, {36, 34}, {45, 73}}, 2.4f);
  // The seams run from y 2 to 73, past the envelope's 3 to 72, so they cut through both edges. The
  // ropes reach down to 86, into the basket that starts at 84.
  return envelope - seams.Both() + Line({{41, 74}, {43, 86}}, 1.8f).Both() + Box(40, 84, 60, 97, 3);
}

Area Helicopter() {
  const Area cabin = Shape({{46, 36}, {66, 34}, {84, 44}, {92, 62}, {80, 72}, {54, 72}, {40, 60}});
  const Area tail = Shape({{48, 42, Corner},
                           {46, 56, Corner},
                           {8, 46, Corner},
                           {3, 30, Corner},
                           {10, 30, Corner},
                           {16, 40, Corner}});
  const Area window = Shape({{68, 41, Corner}, {78, 46}, {84, 57, Corner}, {68, 57, Corner}});
  // The window is cut before the rotor, mast and skids are added, so they stay whole. The struts
  // start at y 70 inside the cabin and run down to the skid at 85.
  return cabin + tail - window + Box(26, 20, 100, 25, 2.5f) + Box(60, 20, 66, 38) +
         Line({{56, 70}, {54, 84}}, 3.4f) + Line({{76, 70}, {78, 84}}, 3.4f) +
         Line({{42, 85}, {86, 85}, {92, 80}}, 4);
}

}  // namespace

SymbolCategory Transport() {
  return {"Transport",
          {Car, Bus, Truck, Bicycle, Aeroplane, Sailboat, Train, Rocket, HotAirBalloon, Helicopter}};
}
