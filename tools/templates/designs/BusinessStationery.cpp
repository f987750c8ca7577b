#include "Motifs.h"

namespace {

constexpr Rgb24 kPine = 0x1F4B3F, kLime = 0xA8C64A, kInk = 0x2B3230, kPale = 0xF0F4EC;

// Letter and invoice belong to the same garden designers.
void Sign(Design& page, float x, float y) {
  page.Group([&] {
    page.Curve(Leaf({x + 6, y + 12}, {x + 1, y}, 5.5f), kLime);
    page.Curve(Leaf({x + 6, y + 12}, {x + 12.5f, y + 2.5f}, 5), kPine);
  });
  page.Text({x + 17, y + 1.5f, 90, 0}, "Fern & Field", {Face::kGeometric, 17, kPine, true});
  page.Text({x + 17, y + 8.8f, 90, 0}, "Garden design", {Face::kGeometric, 9, kPine});
}

void Footer(Design& page) {
  page.Line({20, 274}, {190, 274}, 0.75f, kLime);
  constexpr const char* kFacts[] = {"Fern & Field Ltd\n12 Orchard Road, Wickham WK1 8DT",
                                    "01632 960 330\nhello@fernfield.example",
                                    "Company number 00000000\nVAT number GB 000 0000 00"};
  constexpr Type kSmall{Face::kGrotesque, 7.5f, kInk};
  page.Text({20, 278, 66, 0}, kFacts[0], kSmall);
  page.Text({90, 278, 46, 0}, kFacts[1], kSmall);
  page.Text({140, 278, 50, 0}, kFacts[2], kSmall.Right());
}

Design Letterhead() {
  constexpr Type kText{.face = Face::kGrotesque, .points = 10.5f, .colour = kInk, .gap = 0.6f};
  Design page(kA4);
  Sign(page, 20, 16);
  page.Text({20, 52, 85, 0}, "Mrs Hannah Price\n7 Willow Close\nWickham WK3 2AB",
            {Face::kGrotesque, 10.5f, kInk});
  page.Text({130, 52, 60, 0}, "3 March", Type{Face::kGrotesque, 10.5f, kInk}.Right());
  page.Text({20, 88, 170, 0}, "Your new garden", {Face::kGrotesque, 12, kPine, true});
  page.Text({20, 99, 170, 95},
            "Dear Mrs Price,\n"
            "Thank you for showing us round your garden last week. The old apple tree deserves a place of "
            "honour, and "
            "we would like to build everything else around it.\n"
            "Enclosed you will find two sketches. The first keeps the lawn and adds a wide border of grasses "
            "along the "
            "fence. The second gives up half of the lawn for a terrace in the evening sun.\n"
            "Both can be planted in April. If you tell us by the middle of the month which one you prefer, "
            "we will send "
            "you a list of plants and a firm price.\n"
            "Kind regards,\n\n\n"
            "Martha Fern",
            kText);
  Footer(page);
  return page;
}
const TemplateEntry kLetterhead{"Business Stationary", "Letter", Letterhead};

Design Invoice() {
  constexpr Type kText{Face::kGrotesque, 10, kInk};
  Design page(kA4);
  Sign(page, 20, 16);
  page.Text({110, 17.5f, 80, 0}, "Invoice", Type{Face::kGeometric, 26, kPine}.Right());
  page.Text({20, 52, 85, 0}, "Mrs Hannah Price\n7 Willow Close\nWickham WK3 2AB", kText);
  page.Text({120, 52, 35, 0}, "Invoice number\nDate\nPlease pay by", kText);
  page.Text({155, 52, 35, 0}, "2041\n2 May\n16 May", kText.Right().Bold());

  const std::vector<QStringList> rows{{"What", "Amount", "Each", "Total"},
                                      {"Design and planting plan", "1", "£380.00", "£380.00"},
                                      {"Grasses and perennials", "46", "£6.50", "£299.00"},
                                      {"Compost, in bags of 50 litres", "12", "£8.00", "£96.00"},
                                      {"Planting, in hours", "14", "£35.00", "£490.00"},
                                      {"Removal of green waste", "1", "£60.00", "£60.00"},
                                      {"", "", "Sum", "£1,325.00"},
                                      {"", "", "VAT, 20%", "£265.00"},
                                      {"", "", "To pay", "£1,590.00"}};
  CTableObject& table = page.Table({20, 88, 170, 99}, {86, 26, 28, 30}, rows, kText.Right(), 0xC9D3C4);
  table.m_columns.front().alignment = 0;
  for (int column = 2; column < 4; ++column) Fill(table, 8, column, kLime, kPine, true);
  HeadColumns(table, kPine, 0xFFFFFF);
  page.Text({20, 212, 170, 0}, "Thank you for your order!", {Face::kGeometric, 13, kPine, true});
  page.Text(
      {20, 221, 170, 0},
      "Please pay to Fern & Field Ltd, sort code 00-00-00, account 00000000, and give the invoice number.\n"
      "Water the new plants every other evening during their first month.",
      kText);
  Footer(page);
  return page;
}
const TemplateEntry kInvoice{"Business Stationary", "Invoice", Invoice};

}  // namespace
