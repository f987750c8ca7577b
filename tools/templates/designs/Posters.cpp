#include "Motifs.h"

namespace {

// A record over the keys of a piano.
Design JazzNight() {
  constexpr Rgb24 kNight = 0x14203C, kCream = 0xF7EBD3, kOrange = 0xF2762E, kGroove = 0x31426B;
  Design poster(kA3);
  poster.Background(kNight);
  constexpr PointF kCentre{148.5f, 213};
  poster.Group([&] {
    poster.Disc(kCentre, 112, {0xF9A03F, kOrange, 90});
    poster.Disc(kCentre, 88, 0x0D1428);
    for (int ring = 0; ring < 7; ++ring)
      Hollow(poster.Disc(kCentre, 41 + 6.5f * static_cast<float>(ring), kGroove), 0.75f, kGroove);
  });
  poster.Group([&] {
    poster.Disc(kCentre, 32, kOrange);
    poster.Disc(kCentre, 3, kCream);
    poster.Label({116.5f, 192, 64, 12}, "Live at", Type{Face::kGeometric, 15, kCream}.Centred());
    poster.Label({116.5f, 222, 64, 12}, "The Blue Door", Type{Face::kGeometric, 15, kCream, true}.Centred());
  });
  poster.Text({6, 35, 285, 0}, "Jazz Night", Type{Face::kGeometric, 92, kCream, true}.Centred());

  constexpr int kKeys = 14;
  constexpr float kTop = 364;
  const Box keyboard{0, kTop, 297, 56};
  poster.Group([&] {
    for (int key = 0; key < kKeys; ++key)
      poster.Shape(Kind::kRectangle, keyboard.Column(key, kKeys, 0.8f), kCream);
    for (int key = 1; key < kKeys; ++key) {
      // No black key between E and F, nor between B and C.
      if (key % 7 == 3 || key % 7 == 0) continue;
      const float x = keyboard.Column(key, kKeys, 0.8f).x - 0.4f;
      poster.Shape(Kind::kRectangle, {x - 6, kTop - 0.3f, 12, 33}, kNight);
    }
  });
  const Type fact{Face::kGeometric, 20, kCream, true};
  poster.Foot({20, 330, 105, 22}, "Friday 17 October\n8 pm", fact);
  poster.Foot({125, 330, 152, 22}, "The Marsh Street Quartet\nTickets £12 at the door", fact.Right());
  return poster;
}
const TemplateEntry kJazzNight{"Posters", "Jazz Night", JazzNight};

// Layers of hills under a morning sun.
Design HillRun() {
  constexpr Rgb24 kInk = 0x16324A, kCream = 0xFFF4DC, kSun = 0xFF8A4C;
  Design poster(kA3);
  poster.Background({0xFFD9A0, 0xFFF1D6, 90});
  poster.Disc({205, 190}, 48, {0xFFB25C, kSun, 90});
  poster.Curve(Ground({{0, 236}, {48, 205}, {96, 226}, {150, 196}, {210, 232}, {262, 208}, {297, 222}}, 420),
               0x8FB8A8);
  poster.Curve(Ground({{0, 262}, {60, 268}, {120, 240}, {185, 268}, {240, 244}, {297, 256}}, 420), 0x4F8C86);
  poster.Curve(Ground({{0, 288}, {70, 270}, {140, 296}, {215, 276}, {297, 300}}, 420), 0x2B6069);
  poster.Curve(Ground({{0, 322}, {80, 330}, {160, 312}, {230, 328}, {297, 318}}, 420), kInk);

  poster.Text({24, 44, 242, 0}, "Three Hills Run", {Face::kGrotesque, 100, kInk, true});
  poster.Text({24, 20, 249, 0}, "Saturday 9 May", {Face::kGrotesque, 26, 0xD24F26, true});
  poster.Text({24, 139, 125, 0}, "5, 10 or 21 kilometres\nthrough the prettiest valley\nin the county",
              {.face = Face::kGrotesque, .points = 22, .colour = kInk, .leading = 1.12f});

  constexpr struct {
    const char* what;
    const char* details;
  } kFacts[] = {{"Start", "9 am, Larkfield\nvillage green"},
                {"Enter", "threehills.example\nuntil 1 May"},
                {"Fee", "£15 for adults,\nfree under 16"}};
  const Box facts{24, 350, 249, 46};
  for (int i = 0; i < 3; ++i) {
    const Box column = facts.Column(i, 3, 8);
    poster.Text({column.x, column.y, column.width, 0}, kFacts[i].what,
                {Face::kGrotesque, 24, 0xFFB25C, true});
    poster.Text({column.x, column.y + 15, column.width, 0}, kFacts[i].details,
                {Face::kGrotesque, 19, kCream});
  }
  return poster;
}
const TemplateEntry kHillRun{"Posters", "Hill Run", HillRun};

}  // namespace
