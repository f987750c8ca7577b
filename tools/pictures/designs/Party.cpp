/*
 * Draws party pictures from layered shapes, with small local functions and loops for the parts
 * that repeat. Things that stand behind others, such as balloon strings and the cocktail's fruit
 * slice, are painted first. Bands on curved or slanted bodies are trimmed to the outline. Flames
 * come from the shared motif and are added as finished pictures. The closing function gathers the
 * drawings into a folder.
 */
#include "Motifs.h"

namespace {

using namespace Paint;

Picture Balloons() {
  Picture p;
  // The string's nodes are sheet coordinates, not offsets from the balloon, so moving a balloon
  // means changing its first node as well. That node lies 23 or 24 below the centre, inside the
  // knot, which covers it.
  const auto balloon = [&](float x, float y, Rgb24 colour, Nodes string) {
    p.Flat(Curve(string, 1.8f), kGrey);
    p.Solid(Ellipse(x, y, 17, 21) + Polygon({{x, y + 19}, {x - 4, y + 26}, {x + 4, y + 26}}), colour, 5);
    p.Flat(Ellipse(x - 7, y - 9, 3.4f, 6).Turned(28, {x - 7, y - 9}), kWhite);
  };
  balloon(24, 38, kBlue, {{24, 62}, {32, 78}, {50, 98}});
  balloon(76, 38, kYellow, {{76, 62}, {68, 78}, {50, 98}});
  balloon(50, 25, kRed, {{50, 48}, {47, 66}, {52, 82}, {50, 98}});
  return p;
}

Picture BirthdayCake() {
  Picture p;
  p.Solid(Ellipse(50, 89, 47, 7), kSilver, 2);
  p.Solid(Box(10, 56, 90, 89, 6), kPink, 5);
  p.Flat(
      Twin({{50, 54, Corner}, {90, 54, Corner}, {90, 66}, {83, 73}, {76, 66}, {68, 64}, {60, 74}, {50, 66}}),
      kWhite);
  // The upper tier reaches down to y 58 and so overlaps the lower icing, which starts at 54.
  // Painting it later hides the seam.
  p.Solid(Box(23, 34, 77, 58, 5), kPurple, 4);
  p.Flat(Twin({{50, 33, Corner}, {77, 33, Corner}, {77, 42}, {70, 47}, {63, 42}, {50, 48}}), kWhite);
  for (const float x : {34.f, 50.f, 66.f}) {
    p.Flat(Box(x - 2.5f, 17, x + 2.5f, 34), kSky);
    p.Flat(Box(x - 2.5f, 21, x + 2.5f, 24) + Box(x - 2.5f, 28, x + 2.5f, 31), kWhite);
    // The foot is just above the candle's top at 17, and a height of 13 takes the tip to y 3.
    p.Add(Flame(x, 16, 13));
  }
  return p;
}

Picture PartyHat() {
  Picture p;
  const Area hat = Shape({{50, 14, Corner}, {88, 84, Corner}, {50, 94}, {12, 84, Corner}});
  p.Solid(hat, kTeal, 6);
  // The bands run past the hat on both sides and are cut to its slanted edges.
  p.Flat(hat & (Curve({{24, 50}, {50, 56}, {80, 46}}, 7) + Curve({{10, 76}, {50, 84}, {92, 70}}, 7)),
         kYellow);
  p.Flat(Circle(46, 40, 4) + Circle(36, 67, 4.4f) + Circle(62, 68, 4.4f), kWhite);
  p.Solid(Star(50, 13, 8, 13, 6.5f), kRed, 2);
  return p;
}

Picture Present() {
  Picture p;
  p.Solid(Box(12, 44, 88, 95, 3), kRed, 5);
  p.Solid(Box(42, 44, 58, 95), kYellow, 3);
  p.Shade(Box(12, 44, 88, 50), kRed);
  p.Solid(Box(6, 28, 94, 46, 3), kRed, 3);
  p.Solid(Box(41, 28, 59, 46), kYellow, 3);
  const Area loop = Shape({{50, 28, Corner}, {36, 6}, {20, 8}, {22, 22}, {36, 28}});
  p.Solid(loop.Both(), kYellow, 3);
  p.Flat((Shape({{44, 25, Corner}, {34, 13}, {26, 14}, {28, 20}})).Both(), kOrange);
  // The knot comes last because it covers the point (50, 28) where the two mirrored loops meet.
  p.Solid(Box(43, 20, 57, 31, 4), kGold, 2);
  return p;
}

Picture DiscoBall() {
  Picture p;
  p.Flat(Box(48.5f, 0, 51.5f, 12), kDark);
  p.Solid(Box(42, 8, 58, 16, 2), kDark, 2);
  const Area ball = Circle(50, 54, 40);
  p.Flat(ball, kPurple);
  const Rgb24 tints[] = {kSky, kPink, kPurple, kWhite, kBlue, kSky, kPurple};
  for (int row = 0; row < 7; ++row) {
    // Rows start 11.2 apart but are 9.6 high, which leaves a gap of 1.6 where the ball shows
    // through.
    const float top = 16 + 11.2f * static_cast<float>(row), height = 9.6f;
    for (int column = 0; column < 7; ++column) {
      // Gives the x of a column border at height y. The root is the ball's half width there, and
      // the sine spaces the borders like meridians seen from the front. At y 54 the middle column
      // runs from about 41.1 to 58.9, while the first runs from 10 to 14.
      const auto edge = [&](int index, float y) {
        // The clamp to 0 keeps the root defined for a y outside the ball. The present rows stay
        // within it, from 16 to 92.8.
        const float half = std::sqrt(std::max(0.f, 40 * 40 - (y - 54) * (y - 54)));
        return 50 + half * std::sin((static_cast<float>(index) / 7 - 0.5f) * 3.14159f);
      };
      const float bottom = top + height;
      const Area tile = Polygon({{edge(column, top) + 0.7f, top},
                                 {edge(column + 1, top) - 0.7f, top},
                                 {edge(column + 1, bottom) - 0.7f, bottom},
                                 {edge(column, bottom) + 0.7f, bottom}});
      // As 5 and 7 have no common factor, a row uses all seven entries once, and the next row
      // starts 3 entries further on. The divisor has to match the length of the list.
      p.Flat(tile & ball, tints[(row * 3 + column * 5) % 7]);
    }
  }
  p.Flat(Star(26, 30, 4, 13, 3.4f) + Star(80, 82, 4, 10, 2.8f), kYellow);
  return p;
}

Picture Cocktail() {
  Picture p;
  p.Solid(Circle(79, 24, 15), kOrange, 3);
  p.Flat(Circle(79, 24, 11), kYellow);
  // Three copies of a full diameter make six spokes.
  p.Flat(Line({{79, 14}, {79, 34}}, 1.6f).Around(3, {79, 24}), kOrange);
  const Area glass = Polygon({{10, 22}, {90, 22}, {52, 62}, {48, 62}});
  p.Flat(glass, kSky);
  const Area drink = Polygon({{19, 31}, {81, 31}, {52, 61}, {48, 61}});
  p.Solid(drink, kPink, 4);
  p.Flat(Line({{49, 50}, {70, 4}}, 3), kRed);
  p.Solid(Box(47.5f, 58, 52.5f, 92) + Ellipse(50, 93, 22, 4.5f), kSky, 2);
  p.Solid(Circle(42, 42, 5.5f), kRed, 2);
  return p;
}

Picture PartyPopper() {
  Picture p;
  const Area cone = Shape({{6, 95, Corner}, {26, 36, Corner}, {44, 46}, {64, 74, Corner}});
  p.Solid(cone, kYellow, 5);
  p.Flat(cone & (Line({{16, 50}, {54, 94}}, 6) + Line({{4, 66}, {34, 100}}, 6)), kOrange);
  // Lies across the cone's open end: the corners (26, 36) and (64, 74) have their midpoint at (45,
  // 55) and a slope of 45 degrees. The streamers start near it and are painted over it.
  p.Solid(Ellipse(45, 55, 26, 8).Turned(45, {45, 55}), kRed, 2);
  p.Flat(Curve({{46, 44}, {42, 28}, {50, 18}, {46, 5}}, 4.5f), kTeal);
  p.Flat(Curve({{56, 54}, {72, 58}, {82, 50}, {95, 55}}, 4.5f), kPurple);
  p.Flat(Curve({{52, 48}, {64, 40}, {66, 28}, {80, 22}}, 4.5f), kBlue);
  p.Flat(Star(88, 10, 5, 9, 4), kYellow);
  p.Flat(Circle(62, 12, 3.6f) + Circle(90, 74, 3.6f), kRed);
  p.Flat(Box(76, 34, 83, 41, 1).Turned(30, {79, 37}) + Box(26, 14, 33, 21, 1).Turned(20, {29, 17}), kGreen);
  p.Flat(Circle(78, 84, 3) + Circle(32, 4, 3), kPink);
  return p;
}

Picture MusicNotes() {
  Picture p;
  // Beam, stems and heads are joined into one area before painting, so no edges show where they
  // overlap. Tilting the heads by -20 lifts their right sides towards the stems.
  const Area notes = Polygon({{32, 18}, {88, 6}, {88, 24}, {32, 36}}) + Box(32, 18, 39, 80) +
                     Box(81, 8, 88, 68) + Ellipse(26, 80, 14, 10).Turned(-20, {26, 80}) +
                     Ellipse(75, 68, 14, 10).Turned(-20, {75, 68});
  p.Solid(notes, kPurple, 3);
  return p;
}

}  // namespace

PictureFolder Party() {
  return {"Party",
          {{"Balloons", Balloons},
           {"Birthday Cake", BirthdayCake},
           {"Party Hat", PartyHat},
           {"Present", Present},
           {"Disco Ball", DiscoBall},
           {"Cocktail", Cocktail},
           {"Party Popper", PartyPopper},
           {"Music Notes", MusicNotes}}};
}
