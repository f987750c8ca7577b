#include <numbers>

#include "Motifs.h"
#include "platform/PathBooleans.h"

namespace {

constexpr Paper kLogo{120, 100};

// Snow-capped peaks before the sun, cut to a disc.
Design Mountain() {
  constexpr Rgb24 kNight = 0x1F3550, kSlope = 0x3F6F8F, kSun = 0xF5A04A, kSnow = 0xFFFFFF;
  constexpr PointF kCentre{60, 37};
  const VectorPath disc = Circle(kCentre, 26);
  const auto inDisc = [&](const VectorPath& path) {
    return CombinePaths(path, disc, PathOperation::Intersect);
  };
  Design logo(kLogo);
  logo.Group([&] {
    logo.Curve(disc, {0xFCE3C2, 0xF9C992, 90});
    logo.Curve(Circle({68, 26}, 7), kSun);
    logo.Curve(inDisc(Polygon({{50, 70}, {75, 32}, {100, 70}})), kSlope);
    logo.Curve(inDisc(Polygon({{18, 74}, {52, 21}, {88, 74}})), kNight);
    logo.Curve(Polygon({{52, 20.7f}, {59.1f, 31}, {55, 34}, {52, 30.5f}, {48.5f, 34.5f}, {44.9f, 31.6f}}),
               kSnow);
  });
  logo.Text({10, 71, 100, 0}, "Highmere", Type{Face::kGeometric, 26, kNight, true}.Centred());
  logo.Text({10, 83, 100, 0}, "Guides & gear", Type{Face::kGeometric, 11, kSlope}.Centred());
  return logo;
}
const TemplateEntry kMountain{"Logos", "Mountain", Mountain};

// Two waves in a drop of water.
Design Spring() {
  constexpr Rgb24 kDeep = 0x0B4F6C, kBlue = 0x1B98C9, kLight = 0x8ED8EC;
  VectorPath drop;
  drop.AddBezier({32, 18}, {38, 32}, {50, 40}, {50, 56});
  drop.AddBezier({50, 56}, {50, 80}, {14, 80}, {14, 56});
  drop.AddBezier({14, 56}, {14, 40}, {26, 32}, {32, 18});
  drop.CloseFigure();
  const auto inDrop = [&](const VectorPath& path) {
    return CombinePaths(path, drop, PathOperation::Intersect);
  };
  Design logo({138, 92});
  logo.Group([&] {
    logo.Curve(drop, kLight);
    logo.Curve(inDrop(Ground({{-4, 52}, {20, 44}, {44, 52}, {68, 44}}, 90)), kBlue);
    logo.Curve(inDrop(Ground({{-4, 56}, {20, 64}, {44, 56}, {68, 64}}, 90)), kDeep);
  });
  logo.Text({60, 41, 74, 0}, "Wellbrook", {Face::kGrotesque, 28, kDeep, true});
  logo.Text({60, 53, 74, 0}, "Spring water since 1921", {Face::kGrotesque, 12, kBlue});
  return logo;
}
const TemplateEntry kSpring{"Logos", "Water Drop", Spring};

// A letter on a hexagon.
Design Monogram() {
  constexpr Rgb24 kInk = 0x2A2438, kRose = 0xD9486E, kAmber = 0xF6A560;
  std::vector<PointF> corners;
  constexpr PointF kCentre{60, 36};
  for (int i = 0; i < 6; ++i) {
    const float angle = std::numbers::pi_v<float> / 3 * (static_cast<float>(i) + 0.5f);
    corners.push_back({kCentre.x + 26 * std::cos(angle), kCentre.y + 26 * std::sin(angle)});
  }
  Design logo(kLogo);
  logo.Group([&] {
    logo.Curve(Polygon(corners), {kAmber, kRose, 45});
    logo.Label({kCentre.x - 21, kCentre.y - 13, 42, 26}, "H",
               Type{Face::kGrotesque, 100, 0xFFFFFF, true}.Centred());
  });
  logo.Text({3, 71, 114, 0}, "Hollins & Wray", Type{Face::kBook, 27, kInk}.Centred());
  logo.Text({10, 84, 100, 0}, "Solicitors", Type{Face::kBook, 12, kRose, false, true}.Centred());
  return logo;
}
const TemplateEntry kMonogram{"Logos", "Monogram", Monogram};

}  // namespace
