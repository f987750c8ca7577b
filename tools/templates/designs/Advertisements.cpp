#include "Motifs.h"

namespace {

// Half a magazine page.
Design CoffeeHouse() {
  constexpr Rgb24 kRoast = 0x3B2418, kCream = 0xF8EBDA, kCaramel = 0xD08A45;
  Design advert({190, 130});
  advert.Background(kRoast);
  advert.Shape(Kind::kRectangle, {104, 0, 86, 130}, kCaramel);
  advert.Group([&] {
    constexpr PointF kCup{147, 68};
    advert.Disc(kCup, 36, kCream);
    Hollow(advert.Disc(kCup, 28, kCream), 0.75f, 0xE0CBB2);
    advert.Rounded({168, 63.5f, 17, 9}, 4.5f, 0xFFFFFF);
    SoftShadow(advert.Disc(kCup, 24, 0xFFFFFF), 1.5f, 5);
    advert.Disc(kCup, 21, {0x6B4029, 0x4C2B1B, 60});
    advert.Curve(Heart({kCup.x, kCup.y + 1}, 24), 0xF1D9B8);
  });
  advert.Text({12, 14, 84, 0}, "The Corner Bean", {Face::kSoft, 13, kCaramel, true});
  advert.Text({12, 32, 90, 0}, "Mornings", {Face::kSoft, 30, kCream, true});
  advert.Text({12, 48, 90, 0}, "taste better", {Face::kSoft, 26, kCream, false, true});
  advert.Text({12, 62, 90, 0}, "here.", {Face::kSoft, 30, kCream, true});
  advert.Foot({12, 80, 88, 33},
              "Bring this page and your second cup\nis on us until the end of March.\n2 Station Parade, open "
              "from 7 am",
              {Face::kBook, 11.5f, kCream});
  return advert;
}
const TemplateEntry kCoffeeHouse{"Advertisements", "Coffee House", CoffeeHouse};

// Square, for a page or a screen.
Design SummerSale() {
  constexpr Rgb24 kYellow = 0xFFD23F, kRed = 0xEE4266, kBlue = 0x0E4D64, kWhite = 0xFFFFFF;
  Design advert({150, 150});
  advert.Background(kYellow);
  CDrawObject& rays = advert.Shape(Kind::Star(23), {0, 0, 150, 132}, 0xFFDE6E);
  rays.m_secondColor = ToColorRef(kYellow);
  rays.m_sweepAngle = 15;
  advert.Disc({75, 66}, 48, kRed);
  advert.Text({20, 55, 110, 0}, "50%", Type{Face::kGrotesque, 82, kWhite, true}.Centred());
  advert.Text({20, 42, 110, 0}, "Summer sale", Type{Face::kGrotesque, 19, kWhite, true}.Centred());
  advert.Text({20, 84, 110, 0}, "off everything outdoors", Type{Face::kGrotesque, 14, kWhite}.Centred());
  advert.Shape(Kind::kRectangle, {0, 124, 150, 26}, kBlue);
  advert.Label({10, 124, 66, 26}, "Green & Gable", {Face::kGrotesque, 16, kWhite, true});
  advert.Label({76, 124, 64, 26}, "1 to 31 August\n40 Mill Road, Portwell",
               Type{Face::kGrotesque, 10.5f, kWhite}.Right());
  return advert;
}
const TemplateEntry kSummerSale{"Advertisements", "Summer Sale", SummerSale};

}  // namespace
