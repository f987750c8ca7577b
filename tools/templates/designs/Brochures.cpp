#include "Motifs.h"

namespace {

constexpr Rgb24 kSea = 0x14506B, kTeal = 0x3C93A0, kSand = 0xF8EEDC, kCoral = 0xE9704F, kInk = 0x1F3440,
                kWhite = 0xFFFFFF;

// A lighthouse above the waves, in a box as wide as a panel.
void Lighthouse(Design& page, const Box& box) {
  const auto at = [&](float x, float y) { return PointF{box.x + x * box.width, box.y + y * box.height}; };
  const auto tower = [&](float from, float to) {
    const float upper = 0.055f + 0.035f * from, lower = 0.055f + 0.035f * to, top = 0.3f + 0.44f * from,
                bottom = 0.3f + 0.44f * to;
    return Polygon(
        {at(0.6f - upper, top), at(0.6f + upper, top), at(0.6f + lower, bottom), at(0.6f - lower, bottom)});
  };
  page.Group([&] {
    page.Shape(Kind::kRectangle, box, {0xFBD9A8, 0xF6B58B, 90});
    page.Curve(Circle(at(0.24f, 0.42f), 0.1f * box.width), 0xFFF1CF);
    for (int stripe = 0; stripe < 5; ++stripe)
      page.Curve(tower(0.2f * static_cast<float>(stripe), 0.2f * static_cast<float>(stripe + 1)),
                 stripe % 2 == 0 ? kWhite : kCoral);
    page.Curve(Polygon({at(0.53f, 0.285f), at(0.67f, 0.285f), at(0.67f, 0.305f), at(0.53f, 0.305f)}), kInk);
    page.Curve(Polygon({at(0.565f, 0.225f), at(0.635f, 0.225f), at(0.635f, 0.285f), at(0.565f, 0.285f)}),
               0xFFE08A);
    page.Curve(Polygon({at(0.55f, 0.225f), at(0.6f, 0.175f), at(0.65f, 0.225f)}), kCoral);
    const auto land = [&](std::vector<PointF> crests, Rgb24 colour) {
      for (PointF& crest : crests) crest = at(crest.x, crest.y);
      page.Curve(Within(Ground(crests, box.Bottom()), box), colour);
    };
    land({{0.22f, 1}, {0.4f, 0.76f}, {0.62f, 0.7f}, {0.85f, 0.74f}, {1.05f, 0.68f}}, 0x4D7A5A);
    land({{-0.1f, 0.82f}, {0.15f, 0.79f}, {0.4f, 0.83f}, {0.65f, 0.79f}, {0.9f, 0.83f}, {1.1f, 0.8f}}, kTeal);
    land({{-0.1f, 0.88f}, {0.1f, 0.91f}, {0.35f, 0.87f}, {0.6f, 0.91f}, {0.85f, 0.87f}, {1.1f, 0.91f}}, kSea);
  });
}

// Folded twice. The first page has, from the left, the flap that folds in, the back and the front.
Design Island() {
  constexpr Type kHeading{Face::kBook, 21, kSea, true};
  constexpr Type kText{.face = Face::kBook, .points = 12.5f, .colour = kInk, .leading = 1.2f, .gap = 0.5f};
  constexpr Type kLines{.face = Face::kBook, .points = 12, .colour = kInk, .leading = 1.37f};
  Design brochure(kA4.Landscape());
  const auto panel = [&](int index) { return brochure.Page().Column(index, 3, 0); };
  const auto inner = [&](int index) { return panel(index).Inside(11); };

  brochure.Background(kSand);
  const Box flap = inner(0), back = inner(1), front = inner(2);
  brochure.Shape(Kind::kRectangle, {0, 126, 99, 84}, kTeal);
  brochure.Shape(Kind::kRectangle, panel(2), kSea);
  Lighthouse(brochure, {198, 76, 99, 134});
  brochure.Text({flap.x, 16, flap.width, 0}, "Getting here", kHeading);
  brochure.Text({flap.x, 31, flap.width, 80},
                "The ferry leaves Portwell harbour at 9, 12 and 4 o’clock and takes forty minutes. There are "
                "no cars on the "
                "island, so leave yours in the free car park by the pier.\n"
                "Bicycles travel for nothing. So do dogs, as long as they like boats.",
                kText);
  brochure.Text({flap.x, 139, flap.width, 0}, "What to pack", kHeading.In(kWhite));
  brochure.Text(
      {flap.x, 153, flap.width, 44},
      "Shoes that may get wet\nA jumper, even in July\nSomething to read\nCoins for the honesty box",
      kLines.In(kWhite));

  brochure.Text({back.x, 69, back.width, 0}, "Come and see us", kHeading.Centred());
  brochure.Text({back.x, 91, back.width, 0},
                "Fenmoor Island Office\n1 The Quay, Fenmoor\n\n01632 960 904\nvisit@fenmoor.example",
                kLines.Centred());
  brochure.Line({back.x + 28, 61}, {back.Right() - 28, 61}, 2, kCoral);
  brochure.Line({back.x + 28, 134}, {back.Right() - 28, 134}, 2, kCoral);

  brochure.Text({front.x, 18, front.width + 7, 0}, "Fenmoor", {Face::kSoft, 30, kSand, true});
  brochure.Text({front.x, 37, front.width, 0}, "An island for a day,\nor for as long as you like",
                {Face::kBook, 15, kSand, false, true});

  brochure.NextPage();
  brochure.Background(kSand);
  // Each colour reaches to the right edge, so that no seam shows between them.
  constexpr struct {
    const char* title;
    const char* text;
    Rgb24 colour;
  } kParts[] = {
      {"Walk",
       "A path of seven miles follows the whole coast. It is level, well marked and never far from a bench.\n"
       "Go clockwise and you will have the sun in your back all day. Seals rest below the north cliff, best "
       "seen at low tide.\n"
       "Short of time? The path to the lighthouse and back takes an hour.",
       0x4D7A5A},
      {"Swim",
       "Cove Bay is sheltered, sandy and safe for children. There are showers and changing rooms from May to "
       "September.\n"
       "Swimmers who like it colder go to Long Beach, where the water is deep at once.\n"
       "Look at the flag first: green means go, red means another ice cream.",
       kTeal},
      {"Eat",
       "The Anchor serves crab on the day it was caught. Its garden looks straight down to the harbour.\n"
       "At Mill Farm you help yourself to eggs, scones and apple juice, and leave the money in the tin.\n"
       "On Saturdays everybody meets at the bread oven by the church.",
       kCoral}};
  for (int i = 0; i < 3; ++i) {
    const Box column = inner(i);
    const auto& part = kParts[i];
    brochure.Shape(Kind::kRectangle, {panel(i).x, 0, 297 - panel(i).x, 62}, part.colour);
    brochure.Text({column.x, 78, column.width, 0}, part.title, {Face::kSoft, 28, part.colour, true});
    brochure.Text({column.x, 96, column.width, 102}, part.text, kText);
  }
  brochure.Group([&] {
    constexpr Rgb24 kPale = 0xCFE0C9;
    brochure.Curve(Polygon({{16, 62}, {42, 22}, {58, 47}, {65, 36}, {83, 62}}), kPale);
    brochure.Curve(Circle({72, 20}, 6), 0xFFE08A);
  });
  brochure.Group([&] {
    for (int i = 0; i < 3; ++i) {
      const float y = 22 + 11 * static_cast<float>(i);
      VectorPath wave;
      wave.AddCurve(std::vector<PointF>{{117, y + 3},
                                        {127.5f, y - 2},
                                        {138, y + 3},
                                        {148.5f, y - 2},
                                        {159, y + 3},
                                        {169.5f, y - 2},
                                        {180, y + 3}});
      CCurveObject& line = brochure.Curve(wave, kWhite);
      Hollow(line, 7, i == 1 ? 0xBFE3E4 : kWhite);
      line.m_lineCap = 1;
    }
  });
  brochure.Group([&] {
    brochure.Disc({247.5f, 31}, 19, kWhite);
    Hollow(brochure.Disc({247.5f, 31}, 13, kWhite), 1, 0xF3C3B3);
    const auto cutlery = [&](float x, float width) {
      brochure.Line({x, 16}, {x, 46}, width, kWhite).m_lineCap = 1;
    };
    cutlery(222, 5);
    cutlery(273, 5);
  });
  return brochure;
}
const TemplateEntry kIsland{"Brochures", "Island Guide", Island};

}  // namespace
