#include "Design.h"

namespace {

struct Field {
  const char* label;
  float share = 1;  // of the row
};
using FieldRow = std::vector<Field>;

struct FormLook {
  Type heading;
  Type label;
  Rgb24 field;
  Rgb24 line;
};

constexpr float kRowHeight = 15;

// Rows of boxes to write in, each with its label above.
void Fields(Design& page, const Box& area, const std::vector<FieldRow>& rows, const FormLook& look) {
  constexpr float kGap = 5;
  float y = area.y;
  for (const FieldRow& row : rows) {
    float whole = 0;
    for (const Field& field : row) whole += field.share;
    const float room = area.width - kGap * static_cast<float>(row.size() - 1);
    float x = area.x;
    for (const Field& field : row) {
      const float width = room * field.share / whole;
      page.Text({x, y, width, 0}, field.label, look.label);
      page.Shape(Kind::kRectangle, {x, y + 3.6f, width, 7.8f}, look.field);
      page.Line({x, y + 11.4f}, {x + width, y + 11.4f}, 0.5f, look.line);
      x += width + kGap;
    }
    y += kRowHeight;
  }
}

// Boxes to tick, side by side.
void Choices(Design& page, const Box& area, const std::vector<const char*>& choices, const FormLook& look) {
  for (size_t i = 0; i < choices.size(); ++i) {
    const Box column = area.Column(static_cast<int>(i), static_cast<int>(choices.size()), 4);
    Outline(page.Shape(Kind::kRectangle, {column.x, column.y, 4, 4}, look.field), 0.75f, look.line);
    page.Label({column.x + 6.5f, column.y, column.width - 6.5f, 4}, choices[i], look.label.Size(9.5f));
  }
}

Design Membership() {
  constexpr Rgb24 kTeal = 0x0E6E6E, kInk = 0x22343C;
  constexpr FormLook kLook{
      {Face::kGeometric, 14, kTeal, true}, {Face::kGrotesque, 8.5f, kInk}, 0xEEF5F4, 0x7FA9A6};
  Design page(kA4);
  page.Shape(Kind::kRectangle, {0, 0, 210, 44}, kTeal);
  page.Text({18, 13, 174, 0}, "Larkfield Rowing Club", {Face::kGeometric, 12, 0xBFE3DF});
  page.Text({18, 23, 186, 0}, "Membership application", {Face::kGeometric, 26.5f, 0xFFFFFF, true});

  page.Text({18, 55, 174, 0}, "About you", kLook.heading);
  Fields(page, {18, 65, 174, 0},
         {{{"First name"}, {"Last name"}},
          {{"Street and number"}},
          {{"Postcode", 0.5f}, {"Town"}},
          {{"Phone"}, {"Email"}},
          {{"Date of birth", 0.5f}, {"Person to call in an emergency"}}},
         kLook);
  page.Text({18, 145, 174, 0}, "Your membership", kLook.heading);
  Choices(page, {18, 155, 174, 0}, {"Adult, £24 a month", "Under 18, £12 a month", "Family, £40 a month"},
          kLook);
  page.Text({18, 168, 174, 0}, "How much have you rowed?", kLook.label.Size(9.5f).Bold());
  Choices(page, {18, 175, 174, 0}, {"Not at all yet", "For fun", "In competitions"}, kLook);

  page.Text({18, 192, 174, 0}, "Signature", kLook.heading);
  page.Text(
      {18, 202, 174, 0},
      "I can swim 50 metres in light clothing, and I have read the club’s rules for safety on the water. "
      "I may end my membership at the end of any month.",
      {Face::kGrotesque, 9.5f, kInk});
  Fields(page, {18, 220, 174, 0}, {{{"Place and date"}, {"Signature, or that of a parent"}}}, kLook);
  page.Line({18, 262}, {192, 262}, 1, kTeal);
  page.Foot({18, 264, 174, 15},
            "Please hand this form in at the boathouse, or send it to\nLarkfield Rowing Club, 2 River Lane, "
            "Larkfield LF4 7QP.",
            {Face::kGrotesque, 9.5f, kInk});
  return page;
}
const TemplateEntry kMembership{"Application Forms", "Club Membership", Membership};

Design JobApplication() {
  constexpr Rgb24 kPlum = 0x5A2A4B, kInk = 0x2E2A33;
  constexpr FormLook kLook{
      {Face::kNews, 14, kPlum, true}, {Face::kGrotesque, 8.5f, kInk}, 0xF7F1F4, 0xB497A9};
  Design page(kA4);
  page.Shape(Kind::kRectangle, {0, 0, 8, 297}, kPlum);
  page.Text({22, 20, 132, 0}, "Job application", {Face::kNews, 26, kPlum, true});
  page.Text({22, 36, 120, 0},
            "Thank you for your interest in working with us.\nPlease write clearly and leave nothing out.",
            {Face::kGrotesque, 9.5f, kInk});
  Outline(page.Shape(Kind::kRectangle, {157, 18, 35, 42}, kLook.field), 0.75f, kLook.line);
  page.Label({159, 18, 31, 42}, "Photo\n(if you like)", kLook.label.Centred());

  page.Text({22, 66, 170, 0}, "You", kLook.heading);
  Fields(page, {22, 75, 170, 0}, {{{"First name"}, {"Last name"}}, {{"Address"}}, {{"Phone"}, {"Email"}}},
         kLook);
  page.Text({22, 125, 170, 0}, "The job", kLook.heading);
  Fields(page, {22, 134, 170, 0}, {{{"Position"}, {"Earliest start", 0.5f}}}, kLook);
  Choices(page, {22, 150, 170, 0}, {"Full time", "Part time", "Weekends", "Seasonal"}, kLook);
  page.Text({22, 165, 170, 0}, "Where you have worked", kLook.heading);
  const FieldRow job{{"Company"}, {"Position"}, {"From and to", 0.6f}};
  Fields(page, {22, 174, 170, 0}, {job, job, job}, kLook);
  page.Text({22, 224, 170, 0}, "What you have learnt", kLook.heading);
  Fields(page, {22, 233, 170, 0}, {{{"School or training"}, {"Certificate"}, {"Year", 0.6f}}}, kLook);
  Fields(page, {22, 262, 170, 0}, {{{"Place and date"}, {"Signature"}}}, kLook);
  return page;
}
const TemplateEntry kJobApplication{"Application Forms", "Job Application", JobApplication};

}  // namespace
