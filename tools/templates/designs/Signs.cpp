#include "Motifs.h"

namespace {

Design OpeningHours() {
  constexpr Rgb24 kGreen = 0x1E4D45, kCream = 0xF8F1E0, kGold = 0xD9A94A;
  constexpr const char* kHours[][2] = {{"Monday", "closed"},         {"Tuesday", "9 am – 6 pm"},
                                       {"Wednesday", "9 am – 6 pm"}, {"Thursday", "9 am – 8 pm"},
                                       {"Friday", "9 am – 6 pm"},    {"Saturday", "10 am – 4 pm"},
                                       {"Sunday", "closed"}};
  Design sign(kA4);
  sign.Background(kGreen);
  Hollow(sign.Curve(ScoopedFrame(sign.Page().Inside(12), 9), kGold), 2, kGold);
  sign.Text({20, 36, 170, 0}, "Welcome", Type{Face::kSoft, 56, kCream, true, true}.Centred());
  sign.Text({30, 62, 150, 0}, "We are open", Type{Face::kBook, 22, kGold, false, true}.Centred());
  std::vector<QStringList> days;
  for (const auto& [day, hours] : kHours) days.push_back({QString::fromUtf8(day), QString::fromUtf8(hours)});
  CTableObject& table = sign.Table({30, 80, 150, 161}, {1, 2}, days, {Face::kBook, 25, kCream}, 0x4B7A70);
  table.m_columns.back().alignment = 2;
  sign.Text({30, 255, 150, 0}, "Please ring for deliveries: 01632 960 480",
            Type{Face::kBook, 14, kCream}.Centred());
  return sign;
}
const TemplateEntry kOpeningHours{"Signs", "Opening Hours", OpeningHours};

Design WetFloor() {
  constexpr Rgb24 kYellow = 0xFFD100, kBlack = 0x1A1A1A;
  Design sign(kA4);
  sign.Background(kYellow);
  sign.Rounded({12, 12, 186, 273}, 8, kBlack);
  sign.Rounded({16, 16, 178, 265}, 5, kYellow);
  sign.Text({18, 33.5f, 174, 0}, "Caution", Type{Face::kGrotesque, 80, kBlack, true}.Centred());
  sign.Group([&] {
    CCurveObject& triangle = sign.Curve(Polygon({{105, 78}, {169, 188}, {41, 188}}), kYellow);
    Outline(triangle, 26, kBlack);
    triangle.m_lineJoin = 2;
    // Someone slips.
    const auto limb = [&](std::vector<PointF> joints, float width) {
      VectorPath path;
      path.AddLines(joints);
      CCurveObject& line = sign.Curve(path, kBlack);
      Hollow(line, width, kBlack);
      line.m_lineCap = 1;
      line.m_lineJoin = 2;
    };
    sign.Curve(Circle({101, 122}, 6), kBlack);
    limb({{104.5f, 134}, {111, 154}}, 24);
    limb({{111, 155}, {126, 150}, {135, 160}}, 15);
    limb({{111, 156}, {120, 165}, {110, 171}}, 15);
    limb({{105, 133}, {116, 135}, {121, 127}}, 11);
    limb({{103, 134}, {94, 144}, {85, 141}}, 11);
    limb({{70, 178}, {140, 178}}, 7);
  });
  sign.Text({20, 217, 170, 0}, "Wet floor", Type{Face::kGrotesque, 62, kBlack, true}.Centred());
  sign.Text({20, 252, 170, 0}, "Please mind your step.", Type{Face::kGrotesque, 26, kBlack}.Centred());
  return sign;
}
const TemplateEntry kWetFloor{"Signs", "Wet Floor", WetFloor};

Design Parking() {
  constexpr Rgb24 kBlue = 0x0A58A8, kWhite = 0xFFFFFF;
  Design sign(kA4.Landscape());
  sign.Background(kWhite);
  sign.Rounded(sign.Page().Inside(10), 10, kBlue);
  Hollow(sign.Rounded(sign.Page().Inside(14), 7, kWhite), 3, kWhite);
  sign.Rounded({30, 50, 84, 110}, 8, kWhite);
  sign.Label({30, 50, 84, 110}, "P", Type{Face::kGrotesque, 270, kBlue, true}.Centred());
  sign.Text({132, 59, 142, 0}, "Reserved", {Face::kGrotesque, 51, kWhite, true});
  sign.Text({132, 85, 136, 0}, "for customers\nof the bakery", {Face::kGrotesque, 36, kWhite});
  sign.Line({132, 121}, {268, 121}, 2, kWhite);
  sign.Text({132, 131, 136, 0}, "Monday to Saturday, 6 am to 6 pm.\nOther cars will be towed away.",
            {Face::kGrotesque, 19, kWhite});
  return sign;
}
const TemplateEntry kParking{"Signs", "Reserved Parking", Parking};

}  // namespace
