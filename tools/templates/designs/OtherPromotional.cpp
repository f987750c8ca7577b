#include "Motifs.h"

namespace {

Design GiftVoucher() {
  constexpr Rgb24 kWine = 0x6B1F3A, kRose = 0xF7E4E1, kGold = 0xD3A24C, kInk = 0x3A2029;
  Design voucher({210, 99});
  voucher.Background(kRose);
  voucher.Shape(Kind::kRectangle, {0, 0, 66, 99}, kWine);
  // A bow on a ribbon.
  voucher.Group([&] {
    voucher.Shape(Kind::kRectangle, {28, 0, 10, 99}, kGold);
    const auto loop = [&](float side) {
      VectorPath path;
      const auto at = [&](float x, float y) { return PointF{33 + side * x, y}; };
      path.AddBezier(at(0, 50), at(8, 34), at(25, 28), at(25, 42));
      path.AddBezier(at(25, 42), at(25, 58), at(10, 56), at(0, 50));
      path.CloseFigure();
      voucher.Curve(path, {0xE9C27A, 0xB98430, side > 0 ? 0 : 180});
      voucher.Curve(Polygon({at(0, 50), at(19, 74), at(12.5f, 74), at(9.5f, 79)}), kGold);
    };
    loop(-1);
    loop(1);
    voucher.Rounded({28, 44.5f, 10, 11}, 3, 0xF0D08F);
  });
  voucher.Text({78, 15, 89, 0}, "Gift voucher", {Face::kBook, 30, kWine, false, true});
  voucher.Text({167, 15, 31, 0}, "£50", Type{Face::kBook, 30, kGold, true}.Right());
  voucher.Text({78, 32, 120, 0}, "for an afternoon at The Still Room, bath house and garden",
               {Face::kBook, 12, kInk});
  const auto line = [&](float x, float y, float width, const char* label) {
    voucher.Line({x, y}, {x + width, y}, 0.75f, kWine);
    voucher.Text({x, y + 2.5f, width, 0}, label, {Face::kBook, 9, kWine, false, true});
  };
  line(78, 55, 120, "For");
  line(78, 71, 56, "From");
  line(142, 71, 56, "Valid until");
  voucher.Foot({78, 78, 120, 11}, "9 Abbey Walk, Portwell. Please book on 01632 960 377.",
               {Face::kBook, 9.5f, kInk});
  return voucher;
}
const TemplateEntry kGiftVoucher{"Other Promotional", "Gift Voucher", GiftVoucher};

Design EventTicket() {
  constexpr Rgb24 kNight = 0x221C47, kPink = 0xFF5D8F, kYellow = 0xFFD166, kWhite = 0xFFFFFF;
  Design ticket({180, 70});
  ticket.Background({0x2E2563, kNight, 0});
  ticket.Group([&] {
    constexpr struct {
      float x, y, size;
    } kStars[] = {{103, 12, 4}, {117, 23, 7},    {121, 8, 5}, {128, 19, 3.5f},
                  {115, 35, 3}, {125, 32, 4.5f}, {88, 9, 3},  {76, 14, 2}};
    for (const auto& [x, y, size] : kStars) {
      CDrawObject& star = ticket.Shape(Kind::Star(1), {x - size / 2, y - size / 2, size, size}, kYellow);
      star.m_sweepAngle = 90;
      star.m_adjust2 = 0.3f;
    }
  });
  ticket.Shape(Kind::kRectangle, {134, 0, 46, 70}, kPink);
  CCurveObject& cut = ticket.Line({134, 0}, {134, 70}, 1.5f, kWhite);
  cut.m_dashStyle = 1;
  ticket.Text({10, 9, 110, 0}, "Open-air cinema", {Face::kGeometric, 11, kYellow, true});
  ticket.Text({10, 17.5f, 98, 0}, "Film under the stars", {Face::kGeometric, 26, kWhite, true});
  constexpr const char* kFacts[][2] = {{"When", "Friday 8 August\n9.30 pm"},
                                       {"Where", "Castle Meadow\nPortwell"},
                                       {"Bring", "A blanket\nand a friend"}};
  const Box facts{10, 42, 118, 22};
  for (int i = 0; i < 3; ++i) {
    const Box fact = facts.Column(i, 3, 4);
    ticket.Text({fact.x, fact.y, fact.width, 0}, kFacts[i][0], {Face::kGeometric, 9, kYellow, true});
    ticket.Text({fact.x, fact.y + 6.5f, fact.width, 0}, kFacts[i][1], {Face::kGeometric, 10.5f, kWhite});
  }
  ticket.Text({138, 11, 38, 0}, "Admit one", Type{Face::kGeometric, 13, kWhite, true}.Centred());
  CDrawObject& star = ticket.Shape(Kind::Star(1), {146, 20, 22, 22}, kYellow);
  star.m_sweepAngle = 72;
  star.m_adjust2 = 0.45f;
  ticket.Text({138, 47, 38, 0}, "£7.50", Type{Face::kGeometric, 17, kWhite, true}.Centred());
  ticket.Text({138, 57, 38, 0}, "No. 0001", Type{Face::kGeometric, 9.5f, kWhite}.Centred());
  return ticket;
}
const TemplateEntry kTicket{"Other Promotional", "Event Ticket", EventTicket};

Design Bookmark() {
  constexpr Rgb24 kCream = 0xFBF3E2, kTeal = 0x1F6F78, kRust = 0xD1603D, kMustard = 0xE9B44C, kInk = 0x1C3540;
  constexpr Rgb24 kColours[] = {kRust, kMustard, kCream, 0x7FB5B5};
  Design bookmark({50, 180});
  bookmark.Background(kTeal);
  // A shelf that fills up.
  const auto shelf = [&](float floor, const std::vector<PointF>& books) {
    float x = 6;
    for (size_t i = 0; i < books.size(); ++i) {
      const auto [width, height] = books[i];
      const Rgb24 colour = kColours[(i + static_cast<size_t>(floor)) % 4];
      bookmark.Shape(Kind::kRectangle, {x, floor - height, width, 4}, colour);
      bookmark.Shape(Kind::kRectangle, {x, floor - height + 5.5f, width, height - 5.5f}, colour);
      x += width + 0.6f;
    }
    bookmark.Shape(Kind::kRectangle, {4, floor, 42, 1.8f}, kInk);
  };
  bookmark.Group([&] {
    shelf(50, {{6, 26}, {5, 22}, {8, 28}});
    shelf(88, {{5, 25}, {7, 28}, {5, 21}, {6, 26}, {4.5f, 23}});
    shelf(126, {{7, 28}, {4.5f, 24}, {6, 27}, {5, 22}, {7, 26}, {5, 24}});
  });
  bookmark.Text({5, 138, 40, 0}, "One more chapter", Type{Face::kSoft, 17, kCream, true, true}.Centred());
  bookmark.Foot({5, 158, 40, 14}, "Pagewell Books\n6 Church Walk, Ashford",
                Type{Face::kBook, 8.5f, kCream}.Centred());
  return bookmark;
}
const TemplateEntry kBookmark{"Other Promotional", "Bookmark", Bookmark};

}  // namespace
