#include "Design.h"

namespace {

Design Timetable() {
  constexpr Rgb24 kInk = 0x24324A, kGrid = 0xD8DEE8;
  constexpr Rgb24 kMaths = 0xCFE3FA, kWords = 0xFBD9D3, kNature = 0xD2EED8, kArts = 0xFCE9B8,
                  kSport = 0xE4D9F5;
  struct Lesson {
    const char* name;
    Rgb24 colour;
  };
  constexpr Lesson kLessons[6][5] = {
      {{"Maths", kMaths}, {"English", kWords}, {"Maths", kMaths}, {"Biology", kNature}, {"English", kWords}},
      {{"Maths", kMaths}, {"History", kWords}, {"French", kWords}, {"Biology", kNature}, {"Maths", kMaths}},
      {{"English", kWords}, {"Physics", kNature}, {"Art", kArts}, {"Maths", kMaths}, {"Geography", kNature}},
      {{"French", kWords}, {"Physics", kNature}, {"Art", kArts}, {"History", kWords}, {"French", kWords}},
      {{"Geography", kNature}, {"Music", kArts}, {"English", kWords}, {"Sport", kSport}, {"Drama", kArts}},
      {{"Form time", kArts},
       {"Choir", kArts},
       {"Chess club", kSport},
       {"Sport", kSport},
       {"Free!", 0xFFFFFF}}};
  constexpr const char* kDays[] = {"Monday", "Tuesday", "Wednesday", "Thursday", "Friday"};
  constexpr const char* kHours[] = {"8:30", "9:25", "10:40", "11:35", "13:20", "14:15"};
  constexpr Type kText{Face::kGeometric, 13, kInk};
  Design page(kA4.Landscape());
  page.Text({18, 17, 180, 0}, "My week", {Face::kGeometric, 32, kInk, true});
  page.Text({179, 22, 100, 0}, "Name: Ella Marsh\nClass: 7b", kText.Right());
  const Box days{40, 44, 239, 12}, lessons{40, 58, 239, 134};
  for (int day = 0; day < 5; ++day) {
    const Box head = days.Column(day, 5, 2);
    page.Rounded(head, 2, kInk);
    page.Label(head, kDays[day], kText.In(0xFFFFFF).Bold().Centred());
  }
  for (int hour = 0; hour < 6; ++hour) {
    const Box row = lessons.Row(hour, 6, 2);
    page.Label({18, row.y, 20, row.height}, kHours[hour], kText.Bold());
    for (int day = 0; day < 5; ++day) {
      const Box cell = row.Column(day, 5, 2);
      const Lesson& lesson = kLessons[hour][day];
      CDrawObject& tile = page.Rounded(cell, 2, lesson.colour);
      if (lesson.colour == 0xFFFFFF) Outline(tile, 0.75f, kGrid);
      page.Label(cell, lesson.name, kText.Centred());
    }
  }
  return page;
}
const TemplateEntry kTimetable{"Tables", "Weekly Timetable", Timetable};

Design PriceList() {
  constexpr Rgb24 kInk = 0x33271F, kRust = 0xB5482A, kPaper = 0xFBF6EC, kLine = 0xCDBFA8;
  struct Item {
    const char* name;
    const char* price;
  };
  struct Part {
    const char* title;
    Item items[5];
  };
  constexpr Part kParts[] = {{"Hot",
                              {{"Espresso", "2.20"},
                               {"Flat white", "3.40"},
                               {"Cappuccino", "3.40"},
                               {"Tea, by the pot", "3.00"},
                               {"Hot chocolate", "3.60"}}},
                             {"Cold",
                              {{"Iced coffee", "3.80"},
                               {"Lemonade, our own", "3.50"},
                               {"Apple juice", "2.90"},
                               {"Ginger beer", "3.20"},
                               {"Sparkling water", "2.10"}}},
                             {"Sweet",
                              {{"Carrot cake", "3.90"},
                               {"Lemon drizzle", "3.50"},
                               {"Scone, jam and cream", "4.20"},
                               {"Almond croissant", "3.30"},
                               {"Brownie", "3.10"}}},
                             {"Savoury",
                              {{"Soup of the day", "5.80"},
                               {"Cheese toastie", "6.40"},
                               {"Quiche and salad", "7.90"},
                               {"Mushrooms on toast", "7.20"},
                               {"Ploughman’s plate", "8.90"}}}};
  Design page(kA4);
  page.Background(kPaper);
  page.Text({20, 24, 170, 0}, "The Copper Kettle", Type{Face::kSoft, 34, kRust, true, true}.Centred());
  page.Text({20, 42, 170, 0}, "Tea room on the green, open daily from 9 to 5",
            Type{Face::kBook, 13, kInk, false, true}.Centred());
  page.Line({20, 54}, {190, 54}, 1.5f, kRust);
  const Box parts{20, 68, 170, 190};
  for (int i = 0; i < 4; ++i) {
    const Box part = parts.Row(i / 2, 2, 14).Column(i % 2, 2, 14);
    page.Text({part.x, part.y, part.width, 0}, kParts[i].title, {Face::kSoft, 20, kRust, true});
    float y = part.y + 12;
    for (const Item& item : kParts[i].items) {
      page.Label({part.x, y, part.width - 16, 13}, item.name, {Face::kBook, 13, kInk});
      page.Label({part.Right() - 16, y, 16, 13}, item.price, Type{Face::kBook, 13, kInk, true}.Right());
      y += 13;
      page.Line({part.x, y}, {part.Right(), y}, 0.5f, kLine);
    }
  }
  page.Line({20, 266}, {190, 266}, 1.5f, kRust);
  page.Foot({20, 266, 170, 14}, "All prices in pounds. Please tell us about allergies.",
            Type{Face::kBook, 11.5f, kInk, false, true}.Centred());
  return page;
}
const TemplateEntry kPriceList{"Tables", "Price List", PriceList};

}  // namespace
