#include "Motifs.h"

namespace {

Design FarmersMarket() {
  constexpr Rgb24 kCream = 0xFFF8E7, kGreen = 0x2F5D3A, kTomato = 0xDB4A35, kCarrot = 0xF08A2C,
                  kLeaf = 0x6FA04A;
  Design flyer(kA5);
  flyer.Background(kCream);
  flyer.Shape(Kind::kRectangle, {0, 0, 148, 74}, kGreen);
  flyer.Text({12, 48.5f, 132, 0}, "Market", {Face::kSoft, 49, kCream, true});
  flyer.Text({12, 29, 132, 0}, "Farmers’", {Face::kSoft, 49, kCream, true});
  flyer.Text({12, 13, 124, 0}, "Every Saturday, 8 am to 1 pm", {Face::kSoft, 13, 0xF6D27A, true});

  const auto tomato = [&](PointF centre, float radius) {
    flyer.Group([&] {
      flyer.Disc(centre, radius, {0xEE6A4F, kTomato, 60});
      CDrawObject& stalk = flyer.Shape(
          Kind::Star(1), {centre.x - 0.5f * radius, centre.y - 1.2f * radius, radius, radius}, kLeaf);
      stalk.m_sweepAngle = 72;
      stalk.m_adjust2 = 0.3f;
    });
  };
  const auto carrot = [&](PointF top, float length) {
    flyer.Group([&] {
      for (const float lean : {-0.18f, 0.0f, 0.18f})
        flyer.Curve(Leaf({top.x, top.y + 1}, {top.x + lean * length, top.y - 0.38f * length}, 0.11f * length),
                    kLeaf);
      VectorPath root;
      const float half = 0.17f * length;
      root.AddBezier({top.x - half, top.y + half}, {top.x - half, top.y - 0.4f * half},
                     {top.x + half, top.y - 0.4f * half}, {top.x + half, top.y + half});
      root.AddBezier({top.x + half, top.y + half}, {top.x + 0.8f * half, top.y + 0.6f * length},
                     {top.x + 0.3f * half, top.y + length}, {top.x, top.y + length});
      root.AddBezier({top.x, top.y + length}, {top.x - 0.3f * half, top.y + length},
                     {top.x - 0.8f * half, top.y + 0.6f * length}, {top.x - half, top.y + half});
      root.CloseFigure();
      flyer.Curve(root, {0xF7A146, kCarrot, 0});
    });
  };
  const auto pea = [&](PointF left, float length) {
    flyer.Group([&] {
      flyer.Curve(Leaf(left, {left.x + length, left.y}, 0.34f * length), kLeaf);
      for (int i = 0; i < 4; ++i)
        flyer.Disc({left.x + length * (0.26f + 0.16f * static_cast<float>(i)), left.y}, 0.072f * length,
                   0xA9CF6B);
    });
  };
  const auto aubergine = [&](PointF top, float length) {
    flyer.Group([&] {
      const auto [x, y] = top;
      const float half = 0.36f * length;
      VectorPath fruit;
      fruit.AddBezier({x, y}, {x + 0.6f * half, y}, {x + 0.5f * half, y + 0.3f * length},
                      {x + half, y + 0.62f * length});
      fruit.AddBezier({x + half, y + 0.62f * length}, {x + 1.2f * half, y + 1.13f * length},
                      {x - 1.2f * half, y + 1.13f * length}, {x - half, y + 0.62f * length});
      fruit.AddBezier({x - half, y + 0.62f * length}, {x - 0.5f * half, y + 0.3f * length},
                      {x - 0.6f * half, y}, {x, y});
      fruit.CloseFigure();
      flyer.Curve(fruit, {0x7C4A8D, 0x4F2A63, 0});
      for (const float lean : {-0.22f, 0.0f, 0.22f})
        flyer.Curve(Leaf({x, y - 0.06f * length}, {x + lean * length, y + 0.24f * length}, 0.13f * length),
                    kLeaf);
      flyer.Rounded({x - 0.04f * length, y - 0.16f * length, 0.08f * length, 0.16f * length}, 0.03f * length,
                    kLeaf);
    });
  };
  tomato({25, 109}, 13);
  carrot({54, 97}, 31);
  pea({69, 109}, 34);
  aubergine({124, 95}, 29);

  constexpr struct {
    const char* what;
    const char* details;
  } kFacts[] = {{"What", "Vegetables, bread, cheese,\nhoney and flowers from farms\nwithin twenty miles"},
                {"Where", "Market Square, Wickham\nFree parking at the school\nBuses 7 and 12"}};
  const Box facts{12, 142, 124, 40};
  for (int i = 0; i < 2; ++i) {
    const Box column = facts.Column(i, 2, 6);
    flyer.Line({column.x, column.y}, {column.Right(), column.y}, 1.5f, kGreen);
    flyer.Text({column.x, column.y + 5, column.width, 0}, kFacts[i].what, {Face::kSoft, 14, kTomato, true});
    flyer.Text({column.x, column.y + 13, column.width, 0}, kFacts[i].details, {Face::kBook, 11, kGreen});
  }
  flyer.Foot({12, 180, 124, 18}, "Bring a basket, meet your farmer.",
             Type{Face::kSoft, 13, kGreen, true, true}.Centred());
  return flyer;
}
const TemplateEntry kFarmersMarket{"Flyers", "Farmers’ Market", FarmersMarket};

Design YogaClass() {
  constexpr Rgb24 kPlum = 0x4B2A59, kLilac = 0xF3E9F7, kPink = 0xE58FB1;
  Design flyer(kA5);
  flyer.Background({kLilac, 0xFDF2EC, 90});
  flyer.Disc({74, 59}, 40, {0xFBD3C0, 0xF7B7B2, 90});
  flyer.Group([&] {
    constexpr PointF kHeart{74, 84};
    constexpr struct {
      float angle, length, width;
      Rgb24 colour;
    } kPetals[] = {{-74, 37, 13, 0x8F5FA3}, {74, 37, 13, 0x8F5FA3},  {-48, 41, 16, 0xB678BC},
                   {48, 41, 16, 0xB678BC},  {-23, 45, 18, 0xD287BD}, {23, 45, 18, 0xD287BD},
                   {0, 48, 19, kPink}};
    for (const auto& petal : kPetals) {
      VectorPath path = Leaf(kHeart, {kHeart.x, kHeart.y - petal.length}, petal.width);
      path.Rotate(petal.angle, kHeart);
      flyer.Curve(path, petal.colour);
    }
  });
  flyer.Text({4, 109, 140, 0}, "Yoga for beginners", Type{Face::kGeometric, 24, kPlum, true}.Centred());
  flyer.Text({12, 125, 124, 0}, "Ten quiet evenings to stretch, breathe\nand leave the day behind",
             Type{Face::kGeometric, 12, kPlum}.Centred());
  flyer.Group([&] {
    flyer.Rounded({16, 147, 116, 16}, 8, kPlum);
    flyer.Label({19, 147, 110, 16}, "Tuesdays, 7 to 8 pm, from 12 January",
                Type{Face::kGeometric, 11, 0xFFFFFF, true}.Centred());
  });
  flyer.Foot({12, 172, 60, 26}, "The Old Library\n5 Church Walk, Ashford", {Face::kGeometric, 10.5f, kPlum});
  flyer.Foot({76, 172, 60, 26}, "Book with Priya:\n01632 960 512",
             Type{Face::kGeometric, 10.5f, kPlum}.Right());
  return flyer;
}
const TemplateEntry kYogaClass{"Flyers", "Yoga Class", YogaClass};

}  // namespace
