#include "Motifs.h"

namespace {

constexpr Paper kCard{85, 55};

// Ink blue, with the plan of a house as its mark. The second page is the back.
Design Architect() {
  constexpr Rgb24 kInk = 0x1D2A3A, kSand = 0xE9DFCF, kBrass = 0xB9854A;
  Design card(kCard);
  const auto plan = [&](float x, float y, float side) {
    card.Group([&] {
      Hollow(card.Shape(Kind::kRectangle, {x, y, side, side}, kSand), side / 4, kSand);
      card.Line({x + 0.6f * side, y}, {x + 0.6f * side, y + 0.62f * side}, side / 4, kSand);
      card.Line({x, y + 0.62f * side}, {x + 0.3f * side, y + 0.62f * side}, side / 4, kSand);
      card.Curve(Circle({x + 0.8f * side, y + 0.8f * side}, side / 12), kBrass);
    });
  };
  card.Background(0xFFFFFF);
  card.Shape(Kind::kRectangle, {0, 0, 24, 55}, kInk);
  plan(7, 8, 10);
  card.Text({31, 8, 50, 0}, "Architect", {Face::kGeometric, 8, kBrass});
  card.Text({31, 13, 50, 0}, "Helen Marlowe", {Face::kGeometric, 12.5f, kInk, true});
  card.Foot({31, 30, 50, 17}, "14 Quarry Lane, Ashford\n01632 960 148\nhelen@marlowe.example",
            {Face::kGeometric, 7, kInk});
  card.NextPage();
  card.Background(kInk);
  plan(34.5f, 13, 16);
  card.Text({5, 38, 75, 0}, "Marlowe Architects", Type{Face::kGeometric, 10, kSand}.Centred());
  return card;
}
const TemplateEntry kArchitect{"Business Cards", "Architect", Architect};

// Flowers that grow in from the corner.
Design Florist() {
  constexpr Rgb24 kBlush = 0xFBEDE6, kRose = 0xC8566B, kPink = 0xE8A39A, kLeaf = 0x2F5D50, kPollen = 0xF6D27A;
  Design card(kCard);
  card.Background(kBlush);
  const auto flower = [&](PointF centre, float radius, Rgb24 colour) {
    card.Curve(Within(Flower(centre, radius, 8), card.Page()), colour);
    card.Curve(Within(Circle(centre, radius / 4), card.Page()), kPollen);
  };
  card.Group([&] {
    card.Curve(Within(Sprig({75, 12}, {60, 5}, 3, 5.5f), card.Page()), kLeaf);
    card.Curve(Within(Sprig({75, 12}, {78, 46}, 6, 6), card.Page()), kLeaf);
    flower({80, 35}, 8, kPink);
    flower({75, 12}, 13, kRose);
  });
  card.Text({8, 9, 53, 0}, "Flowers for every occasion", {Face::kBook, 8.5f, kRose, false, true});
  card.Text({8, 14.5f, 50, 0}, "Rosie Finch", {Face::kSoft, 16, kLeaf, true, true});
  card.Foot({8, 30, 60, 17}, "The Potting Shed, Mill Street, Wickham\n01632 960 217\nrosiefinch.example",
            {Face::kBook, 7.5f, kLeaf});
  return card;
}
const TemplateEntry kFlorist{"Business Cards", "Florist", Florist};

// Coloured by one wide gradient.
Design Consultant() {
  constexpr Rgb24 kNight = 0x33266B, kViolet = 0x5B3A9E, kCoral = 0xFF7A59, kWhite = 0xFFFFFF;
  Design card(kCard);
  card.Background({kNight, kViolet, 20});
  card.Group([&] {
    card.Curve(Within(Circle({80, 2}, 20), card.Page()), 0x6C4BB4);
    card.Curve(Within(Circle({85, 0}, 13), card.Page()), kCoral);
  });
  card.Text({8, 9, 53, 0}, "Digital strategy", {Face::kGrotesque, 8.5f, 0xFFB8A3});
  card.Text({8, 14, 53, 0}, "Daniel Okoro", {Face::kGrotesque, 14, kWhite, true});
  card.Foot({8, 30, 69, 17}, "8 Harbour Yard, Portwell PW2 4LN\n01632 960 735\ndaniel@okoro.example",
            {Face::kGrotesque, 7.5f, kWhite});
  return card;
}
const TemplateEntry kConsultant{"Business Cards", "Consultant", Consultant};

}  // namespace
