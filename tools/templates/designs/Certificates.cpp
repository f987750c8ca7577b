#include "Motifs.h"

namespace {

// Gold frame, seal and ribbons.
Design CertificateOfAchievement() {
  constexpr Rgb24 kNavy = 0x1F2D4D, kGold = 0xA9822E, kLightGold = 0xE7CF8B, kGrey = 0x4C5468;
  constexpr Type kText = Type{Face::kBook, 14, kGrey}.Centred();
  Design page(kA4.Landscape());
  page.Background(0xFDFBF5);
  Hollow(page.Curve(ScoopedFrame(page.Page().Inside(11), 16), kGold), 3, kGold);
  Hollow(page.Curve(ScoopedFrame(page.Page().Inside(14), 16), kGold), 0.75f, kGold);

  page.Text({40, 33, 217, 0}, "Certificate", kText.Size(54).In(kNavy));
  page.Text({40, 55, 217, 0}, "of achievement", Type{Face::kBook, 20, kGold, false, true}.Centred());
  page.Text({40, 77, 217, 0}, "is awarded to", kText);
  page.Text({40, 91, 217, 0}, "Emily Rose Hartley", Type{Face::kScript, 46, kNavy}.Centred());
  page.Line({83.5f, 112}, {213.5f, 112}, 0.75f, kGold);
  page.Text({63.5f, 119, 170, 0},
            "who has completed the evening course in bookkeeping\nfor small businesses with distinction",
            kText);

  constexpr PointF kSeal{148.5f, 161};
  page.Group([&] {
    page.Curve(Polygon({{141, 163}, {135, 187}, {140.5f, 184}, {144.5f, 188}, {149, 166}}), kNavy);
    page.Curve(Polygon({{156, 163}, {162, 187}, {156.5f, 184}, {152.5f, 188}, {148, 166}}), kNavy);
    CDrawObject& rays =
        page.Shape(Kind::Star(1), {kSeal.x - 16, kSeal.y - 16, 32, 32}, {kLightGold, kGold, 60});
    rays.m_sweepAngle = 12;
    rays.m_adjust2 = 0.9f;
    Hollow(page.Disc(kSeal, 12, kGold), 1, 0xFFF7DC);
    page.Shape(Kind::Star(5), {kSeal.x - 8, kSeal.y - 8, 16, 16}, 0xCFA548);
  });

  const auto signature = [&](float x, const char* under) {
    page.Line({x, 170}, {x + 62, 170}, 0.75f, kGrey);
    page.Text({x, 174, 62, 0}, under, kText.Size(10.5f));
  };
  signature(42, "Date");
  signature(193, "Course director");
  return page;
}
const TemplateEntry kAchievement{"Certificates", "Certificate of Achievement", CertificateOfAchievement};

// For children: a medal above the waves.
Design SwimmingAward() {
  constexpr Rgb24 kDeep = 0x0B4F80, kSea = 0x1C86C0, kShallow = 0x6CC5E0, kSun = 0xFFC83D, kFoam = 0xE9F7FB;
  constexpr Type kText = Type{Face::kGeometric, 15, kDeep}.Centred();
  Design page(kA4);
  page.Background({0xFFFFFF, kFoam, 90});
  page.Group([&] {
    page.Curve(Polygon({{86, 0}, {101, 0}, {112, 32}, {98, 32}}), kSea);
    page.Curve(Polygon({{124, 0}, {109, 0}, {98, 32}, {112, 32}}), kDeep);
    CDrawObject& medal = page.Disc({105, 51}, 23, {0xFFE08A, 0xF2A81D, 60});
    SoftShadow(medal, 1.5f, 6);
    Hollow(page.Disc({105, 51}, 18.5f, kSun), 1.5f, 0xFFF4CF);
    page.Label({82, 39, 46, 24}, "25", Type{Face::kGeometric, 42, 0xFFFFFF, true}.Centred());
  });
  page.Text({10, 91, 190, 0}, "Swimming Award", kText.Size(36).Bold());
  page.Text({20, 113, 170, 0}, "Well done,", kText);
  page.Text({20, 126, 170, 0}, "Oliver Bennett", kText.Size(30).In(kSea).Bold());
  page.Line({50, 142}, {160, 142}, 1, kShallow);
  page.Text({20, 150, 170, 0}, "You swam 25 metres without a stop.\nKeep going: the next badge is waiting!",
            Type(kText).Size(14));
  page.Curve(Ground({{0, 210}, {35, 202}, {70, 211}, {105, 203}, {140, 211}, {175, 202}, {210, 210}}, 297),
             kShallow);
  page.Curve(Ground({{0, 222}, {35, 230}, {70, 221}, {105, 230}, {140, 221}, {175, 230}, {210, 221}}, 297),
             kSea);
  page.Curve(Ground({{0, 249}, {35, 240}, {70, 249}, {105, 240}, {140, 249}, {175, 240}, {210, 249}}, 297),
             kDeep);
  const auto signature = [&](float x, const char* under) {
    page.Line({x, 272}, {x + 70, 272}, 0.75f, kFoam);
    page.Text({x, 276, 70, 0}, under, kText.Size(11).In(kFoam));
  };
  signature(25, "Date");
  signature(115, "Swimming teacher");
  return page;
}
const TemplateEntry kSwimming{"Certificates", "Swimming Award", SwimmingAward};

// A rosette with a banner, for shows and fairs.
Design FirstPrize() {
  constexpr Rgb24 kRed = 0xB8283A, kDark = 0x7F1626, kCream = 0xFFF8E8, kGold = 0xD9A441, kInk = 0x3B1E22;
  constexpr PointF kCentre{105, 88};
  Design page(kA4);
  page.Background(kCream);
  Hollow(page.Shape(Kind::kRectangle, page.Page().Inside(11), kRed), 3, kRed);
  Hollow(page.Shape(Kind::kRectangle, page.Page().Inside(14), kGold), 1, kGold);
  page.Group([&] {
    page.Curve(Polygon({{82, 100}, {66, 178}, {81, 171}, {92, 183}, {106, 100}}), kDark);
    page.Curve(Polygon({{128, 100}, {144, 178}, {129, 171}, {118, 183}, {104, 100}}), kDark);
    CDrawObject& pleats =
        page.Shape(Kind::Star(1), {kCentre.x - 58, kCentre.y - 58, 116, 116}, {0xD03A4C, kRed, 90});
    pleats.m_sweepAngle = 10;
    pleats.m_adjust2 = 0.93f;
    page.Curve(Circle(kCentre, 47), kGold);
    page.Curve(Circle(kCentre, 45.5f), kCream);
    Hollow(page.Curve(Circle(kCentre, 30), kGold), 1, kGold);
    page.TextOnCircle(kCentre, 37.5f, "LARKFIELD VILLAGE FAIR • SUMMER SHOW • ",
                      {Face::kSoft, 15, kRed, true});
    page.Label({kCentre.x - 30, kCentre.y - 22, 60, 44}, "1st",
               Type{Face::kSoft, 65, kRed, true, true}.Centred());
  });
  page.Group([&] {
    CDrawObject& banner = page.Shape(Kind::Banner(2), {25, 157, 160, 32}, 0xE6BE6C);
    Outline(banner, 0.75f, 0x8A6414);
    banner.m_lineJoin = 2;
    page.Label({47, 157, 116, 29.6f}, "First prize", Type{Face::kSoft, 34, kInk, true}.Centred());
  });
  page.Text({25, 207, 160, 0}, "Rosemary Tanner", Type{Face::kScript, 44, kRed}.Centred());
  page.Text({25, 229, 160, 0}, "for the finest marmalade of the day",
            Type{Face::kBook, 17, kInk, false, true}.Centred());
  page.Line({65, 262}, {145, 262}, 0.75f, kInk);
  page.Text({65, 266, 80, 0}, "For the judges", Type{Face::kBook, 11, kInk}.Centred());
  return page;
}
const TemplateEntry kFirstPrize{"Certificates", "First Prize", FirstPrize};

}  // namespace
