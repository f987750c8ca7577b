/*
 * Builds the seals and lists them by name in one folder. All but Wax end in Of, which lays a white
 * disc, then whatever hangs behind, then the seal with its pattern cut out as holes. A pattern is
 * thus made by subtracting areas, not by painting on top.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

// Two tails of a ribbon below a seal.
Area Tails() { return Polygon({{30, 66}, {50, 74}, {40, 112}, {31, 102}, {18, 106}}).Both(); }

// The balls sit on the rim of the disc. Each is 6.2 * radius / count wide and the centres lie
// about 6.28 * radius / count apart, so neighbours just meet. The count divides, so it must be
// above zero.
Area Waves(int count, float radius) {
  return Circle(50, 50, radius) +
         Circle(50, 50 - radius, radius * 3.1f / static_cast<float>(count)).Around(count);
}

// What is cut out of a seal is white, whatever it is laid on.
Picture Of(const Area& below, Rgb24 dark, const Area& seal, Rgb24 colour,
           const Area& white = Circle(50, 50, 34.5f)) {
  Picture p;
  p.Flat(white, kWhite);
  // This lies over the white, so the middle is cut away; otherwise the ribbon would show through
  // the holes of the seal.
  p.Flat(below - Circle(50, 50, 35) - seal, dark);
  p.Flat(seal, colour);
  return p;
}

Picture Rosette() {
  return Of(Tails(), kWine, Star(50, 50, 28, 44, 39) - Ring(50, 50, 32, 1.8f) - Star(50, 50, 5, 22, 9), kRed);
}

Picture Gold() {
  return Of(Tails(), kOrange,
            Waves(20, 38) - Ring(50, 50, 33, 1.6f) - Ring(50, 50, 29.5f, 0.9f) - Heart(50, 51, 17), kGold);
}

Picture Quality() {
  const Area tick = Line({{34, 51}, {45, 62}, {67, 38}}, 8);
  return Of({}, kForest, Waves(12, 37) - Ring(50, 50, 33, 2) - tick, kForest);
}

Picture Winner() {
  return Of(Tails(), kNavy, Star(50, 50, 20, 45, 38) - Ring(50, 50, 30, 2.2f) - One(50, 50, 34), kBlue);
}

Picture Sun() {
  // Sixteen points stand 22.5 degrees apart, so a turn of 11.25 puts the rear points in the gaps.
  return Of(Star(50, 50, 16, 47, 30).Turned(11.25f), kOrange,
            Star(50, 50, 16, 47, 30) - Ring(50, 50, 25, 1.6f) - Percent(50, 50, 30), kYellow,
            Circle(50, 50, 28));
}

Picture Wax() {
  const Area drop = Shape({{48, 5}, {78, 13}, {94, 42}, {88, 76}, {56, 95}, {22, 88}, {5, 58}, {16, 22}});
  const Area crown =
      Polygon({{32, 62}, {28, 38}, {40, 48}, {50, 32}, {60, 48}, {72, 38}, {68, 62}}) + Box(32, 65, 68, 69);
  Picture p;
  p.Flat(drop, kWine);
  p.Flat(Circle(50, 50, 33) - crown, kRed);
  return p;
}

Picture Stamp() {
  const Area star = Star(50, 16.6f, 5, 4.6f, 2);
  Area words;
  for (const float angle : {-50.f, -25.f, 0.f, 25.f, 50.f})
    words += star.Turned(angle) + star.Turned(angle + 180);
  const Area band = Polygon({{2, 38}, {98, 38}, {98, 62}, {2, 62}});
  // The band is added after the cut from 35 to 65, which leaves a gap of 3 above and below it. The
  // white is empty here, so the holes stay open.
  return Of({}, kNavy,
            (Ring(50, 50, 45, 3.4f) + Ring(50, 50, 27, 1.8f) + words - Box(0, 35, 100, 65)) +
                (band - Box(6, 41.4f, 94, 58.6f)),
            kNavy, {});
}

Picture Shield() {
  const Area shield =
      Twin({{50, 4, Corner}, {66, 11}, {88, 13, Corner}, {86, 48}, {72, 78}, {50, 96, Corner}});
  // White at 0.92 reaches past the line cut between 0.83 and 0.88, yet stays within the edge.
  return Of(
      {}, kTeal,
      shield - (shield.Scaled(0.88f, {50, 48}) - shield.Scaled(0.83f, {50, 48})) - Star(50, 46, 5, 22, 9),
      kTeal, shield.Scaled(0.92f, {50, 48}));
}

}  // namespace

PictureFolder Seals() {
  return {"Seals",
          {{"Rosette", Rosette},
           {"Gold", Gold},
           {"Quality", Quality},
           {"Winner", Winner},
           {"Sun", Sun},
           {"Wax", Wax},
           {"Stamp", Stamp},
           {"Shield", Shield}},
          2};
}
