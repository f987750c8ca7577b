#include "Motifs.h"

namespace {

// One product, its picture and its facts.
Design ProductSheet() {
  constexpr Rgb24 kInk = 0x23262E, kOchre = 0xE3A32E, kPale = 0xF6EFE0, kGrey = 0x6A6F7C;
  Design page(kA4);
  page.Shape(Kind::kRectangle, {0, 0, 210, 150}, kPale);
  // The lamp and its light.
  page.Group([&] {
    page.Curve(Polygon({{109, 73}, {151, 54}, {208, 138}, {72, 138}}), {0xFFE9B0, kPale, 90});
    page.Shape(Kind::kRectangle, {0, 138, 210, 12}, 0xD9C7A2);
    const auto arm = [&](PointF from, PointF to) { page.Line(from, to, 8, kInk).m_lineCap = 1; };
    page.Rounded({150, 132, 42, 6}, 3, kInk);
    arm({171, 132}, {186, 86});
    arm({186, 86}, {134, 44});
    page.Curve(Circle({186, 86}, 4), kOchre);
    page.Curve(Polygon({{124.5f, 42}, {138, 36}, {151, 54}, {109, 73}}), kOchre);
  });
  page.Text({18, 20, 110, 0}, "Solo desk lamp", {Face::kGrotesque, 15, kOchre, true});
  page.Text({18, 33, 86, 0}, "Light where you need it", {Face::kGrotesque, 40, kInk, true});

  constexpr struct {
    const char* title;
    const char* text;
  } kFacts[] = {{"Stays put", "Two springs hold the arm wherever you leave it, for years."},
                {"Warm or cool", "Turn the head to go from candlelight to bright daylight."},
                {"Made to last", "Steel and brass. Every part can be bought and replaced."}};
  const Box facts{18, 168, 174, 40};
  for (int i = 0; i < 3; ++i) {
    const Box column = facts.Column(i, 3, 9);
    page.Line({column.x, column.y}, {column.Right(), column.y}, 2, kOchre);
    page.Text({column.x, column.y + 7, column.width, 0}, kFacts[i].title, {Face::kGrotesque, 14, kInk, true});
    page.Text({column.x, column.y + 16, column.width, 24}, kFacts[i].text, {Face::kGrotesque, 10.5f, kGrey});
  }
  constexpr const char* kData[][2] = {
      {"Height", "52 cm"}, {"Reach", "70 cm"}, {"Power", "9 W"}, {"Colours", "ochre, black, white"}};
  const Box data{18, 220, 112, 44};
  std::vector<QStringList> rows;
  for (const auto& [what, value] : kData) rows.push_back({QString::fromUtf8(what), QString::fromUtf8(value)});
  CTableObject& table = page.Table(data, {36, 76}, rows, {Face::kGrotesque, 10.5f, kGrey}, 0xD8D4C8);
  for (int row = 0; row < 4; ++row)
    table.ChangeLook({TablePart::Kind::Cell, row, 1}, [&](CellContent& cell) {
      cell.textColor = ToColorRef(kInk);
      cell.fontStyle = 1;
    });
  page.Group([&] {
    page.Rounded({139, 220, 53, 44}, 4, kInk);
    page.Label({139, 224, 53, 22}, "£89", Type{Face::kGrotesque, 38, 0xFFFFFF, true}.Centred());
    page.Label({139, 246, 53, 10}, "delivery included", Type{Face::kGrotesque, 10.5f, kOchre}.Centred());
  });
  page.Foot({18, 270, 174, 13},
            "Lumen Workshop, 22 Foundry Lane, Ashford     01632 960 671     lumenworkshop.example",
            {Face::kGrotesque, 9.5f, kGrey});
  return page;
}
const TemplateEntry kProduct{"Marketing", "Product Sheet", ProductSheet};

// Three offers side by side, the middle one stands out.
Design ServicePackages() {
  constexpr Rgb24 kInk = 0x1E2A4A, kBlue = 0x3E63DD, kPale = 0xF2F5FC, kGrey = 0x5F6A86, kWhite = 0xFFFFFF;
  constexpr struct {
    const char* name;
    const char* price;
    const char* who;
    const char* contents;
  } kOffers[] = {{"Fresh", "£29", "For flats and small homes",
                  "Two hours a fortnight\nKitchen and bathroom\nFloors in every room\nOur own materials"},
                 {"Bright", "£49", "For families",
                  "Two hours every week\nEverything in Fresh\nWindows once a month\nIroning, one basket\nThe "
                  "same person each time"},
                 {"Brilliant", "£95", "For houses and offices",
                  "Four hours every week\nEverything in Bright\nOven and fridge\nKeys kept safely"}};
  Design page(kA4.Landscape());
  page.Background(kPale);
  page.Text({20, 20, 257, 0}, "A clean home, without the work",
            Type{Face::kGeometric, 30, kInk, true}.Centred());
  page.Text({20, 36, 257, 0}, "Pick a plan, change it whenever you like, stop from one week to the next.",
            Type{Face::kGeometric, 13, kGrey}.Centred());
  const Box cards{22, 62, 253, 107};
  for (int i = 0; i < 3; ++i) {
    const bool isBest = i == 1;
    const auto& offer = kOffers[i];
    Box card = cards.Column(i, 3, 9);
    if (isBest) card = {card.x, card.y - 6, card.width, card.height + 12};
    const Rgb24 text = isBest ? kWhite : kInk, light = isBest ? 0xD5DFFF : kGrey;
    page.Group([&] {
      SoftShadow(page.Rounded(card, 5, isBest ? Tint(0x5277F0, kBlue, 90) : Tint(kWhite)), 1.2f, 3);
      const Box inner = card.Inside(9);
      page.Text({inner.x, inner.y, inner.width, 0}, offer.name, {Face::kGeometric, 18, text, true});
      page.Text({inner.x, inner.y + 8.5f, inner.width + 6, 0}, offer.who, {Face::kGeometric, 10.5f, light});
      page.Text({inner.x, inner.y + 21.5f, inner.width, 0}, offer.price, {Face::kGeometric, 38, text, true});
      page.Text({inner.x, inner.y + 35, inner.width, 0}, "a visit", {Face::kGeometric, 11, light});
      page.Line({inner.x, inner.y + 43}, {inner.Right(), inner.y + 43}, 0.75f, isBest ? 0x8DA6F7 : 0xD9DFEE);
      page.Text({inner.x, inner.y + 51, inner.width + 6, 0}, offer.contents,
                {.face = Face::kGeometric, .points = 11, .colour = text, .leading = 1.6f});
    });
  }
  page.Text({20, 186, 257, 0}, "Call Swift & Shine on 01632 960 255 and get the first visit at half price.",
            Type{Face::kGeometric, 14, kBlue, true}.Centred());
  return page;
}
const TemplateEntry kPackages{"Marketing", "Service Packages", ServicePackages};

}  // namespace
