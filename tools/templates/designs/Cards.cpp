#include "Motifs.h"

namespace {

Design Birthday() {
  constexpr Rgb24 kSky = 0xDDF1F4, kNavy = 0x24335C;
  Design card(kA6);
  card.Background(kSky);
  constexpr struct {
    PointF centre;
    float size;
    Rgb24 light, dark;
  } kBalloons[] = {{{27, 44}, 13, 0xFFC65C, 0xF39A1F},
                   {{79, 41}, 14, 0x8FD3C8, 0x36A093},
                   {{52.5f, 36}, 17, 0xFF8E86, 0xE4485A}};
  constexpr PointF kHand{52.5f, 100};
  card.Group([&] {
    for (const auto& balloon : kBalloons) {
      const auto [x, y] = balloon.centre;
      const PointF knot{x, y + 1.24f * balloon.size};
      VectorPath string;
      string.AddBezier(knot, {x, y + 2.2f * balloon.size}, {kHand.x, 79}, kHand);
      Hollow(card.Curve(string, kNavy), 0.75f, kNavy);
    }
    for (const auto& balloon : kBalloons) {
      const auto [x, y] = balloon.centre;
      const float size = balloon.size;
      card.Curve(Polygon({{x, y + 1.12f * size},
                          {x - 0.13f * size, y + 1.3f * size},
                          {x + 0.13f * size, y + 1.3f * size}}),
                 balloon.dark);
      card.Curve(Ellipse(balloon.centre, size, 1.18f * size), {balloon.light, balloon.dark, 55});
      CCurveObject& gleam =
          card.Curve(Ellipse({x - 0.42f * size, y - 0.5f * size}, 0.13f * size, 0.26f * size), 0xFFFFFF);
      gleam.m_fillAlpha = 150;
    }
  });
  card.Text({3, 106, 99, 0}, "Happy birthday!", Type{Face::kSoft, 19.5f, kNavy, true, true}.Centred());
  card.Text({8, 124, 89, 0}, "May all your wishes fly high.",
            Type{Face::kBook, 12, kNavy, false, true}.Centred());
  return card;
}
const TemplateEntry kBirthday{"Cards", "Birthday Card", Birthday};

Design Wedding() {
  constexpr Rgb24 kIvory = 0xFCF9F2, kSage = 0x7E9580, kDark = 0x3A4A42, kGold = 0xB08D4C;
  constexpr Type kText = Type{Face::kBook, 11.5f, kDark}.Centred();
  Design card({127, 178});
  card.Background(kIvory);
  Hollow(card.Shape(Kind::kRectangle, card.Page().Inside(7), kGold), 0.75f, kGold);
  const auto wreath = [&](float y, float rise) {
    card.Group([&] {
      card.Curve(Sprig({63.5f, y}, {33, y + rise}, 6, 7), kSage);
      card.Curve(Sprig({63.5f, y}, {94, y + rise}, 6, 7), kSage);
      card.Curve(Flower({63.5f, y}, 5, 6), kGold);
      card.Curve(Circle({63.5f, y}, 1.3f), kIvory);
    });
  };
  wreath(28, -5);
  card.Text({14, 42, 99, 0}, "Together with their families", kText);
  card.Text({10, 56, 107, 0}, "Clara Wells", Type{Face::kScript, 30, kDark}.Centred());
  card.Text({14, 70.8f, 99, 0}, "and", kText.In(kGold));
  card.Text({10, 81, 107, 0}, "James Adeyemi", Type{Face::kScript, 30, kDark}.Centred());
  card.Text({9, 101.5f, 109, 0}, "invite you to celebrate their wedding\non Saturday 14 June at two o’clock",
            kText);
  card.Text({14, 118.5f, 99, 0}, "Larkfield Hall\nOrchard Road, Larkfield", kText);
  card.Text({14, 135.5f, 99, 0}, "Dinner and dancing to follow",
            Type{Face::kBook, 10.5f, kGold, false, true}.Centred());
  wreath(150, 5);
  return card;
}
const TemplateEntry kWedding{"Cards", "Wedding Invitation", Wedding};

Design ThankYou() {
  constexpr Rgb24 kTeal = 0x0F5257, kCream = 0xFFF6E5, kCoral = 0xF26B5B, kYellow = 0xF9C74F,
                  kMint = 0x8CC9B5;
  Design card(kA6.Landscape());
  card.Background(kTeal);
  const auto meadow = [&](PointF centre, float radius, Rgb24 petals, Rgb24 middle) {
    const float stem = radius / 9;
    card.Curve(Polygon({{centre.x - stem, centre.y},
                        {centre.x + stem, centre.y},
                        {centre.x + stem, 105},
                        {centre.x - stem, 105}}),
               kMint);
    card.Curve(Leaf({centre.x, 103}, {centre.x + 1.3f * radius, 103 - 1.5f * radius}, 0.5f * radius), kMint);
    card.Curve(Flower(centre, radius, 8), petals);
    card.Curve(Circle(centre, 0.28f * radius), middle);
  };
  card.Group([&] {
    meadow({14, 82}, 7, kCream, kYellow);
    meadow({32, 71}, 9, kCoral, kCream);
    meadow({52, 84}, 6.5f, kYellow, kCoral);
    meadow({71, 75}, 8, kCream, kCoral);
    meadow({90, 85}, 6, kCoral, kYellow);
    meadow({108, 72}, 9, kYellow, kCream);
    meadow({131, 82}, 7.5f, kCream, kYellow);
  });
  card.Text({10, 13, 128, 0}, "You were there when it mattered",
            Type{Face::kBook, 15, kYellow, false, true}.Centred());
  card.Text({10, 25, 128, 0}, "Thank you", Type{Face::kSoft, 46, kCream, true, true}.Centred());
  return card;
}
const TemplateEntry kThankYou{"Cards", "Thank You Card", ThankYou};

}  // namespace
