#include "Design.h"

namespace {

Design Timetable() {
  constexpr Rgb24 kInk = 0x24324A;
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
       {"Free!", 0xF1F4F8}}};
  constexpr const char* kHours[] = {"8:30", "9:25", "10:40", "11:35", "13:20", "14:15"};
  constexpr Type kText{Face::kGeometric, 13, kInk};
  Design page(kA4.Landscape());
  page.Text({18, 17, 180, 0}, "My week", {Face::kGeometric, 32, kInk, true});
  page.Text({179, 22, 100, 0}, "Name: Ella Marsh\nClass: 7b", kText.Right());
  std::vector<QStringList> rows{{"", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday"}};
  for (int hour = 0; hour < 6; ++hour) {
    QStringList& row = rows.emplace_back(QStringList{QString::fromLatin1(kHours[hour])});
    for (const Lesson& lesson : kLessons[hour]) row += QString::fromLatin1(lesson.name);
  }
  CTableObject& table = page.Table({18, 44, 261, 148}, {1, 2, 2, 2, 2, 2}, rows, kText.Centred(), 0xFFFFFF);
  // The paper shows between the cells.
  table.m_shapeId = TableShape::kPlainTable;
  table.m_innerColumnLineColor = 0xFFFFFF;
  table.m_innerRowLineWidth = table.m_innerColumnLineWidth = 7;
  table.m_rows.front().size /= 2;
  table.FitRowHeights();
  for (int hour = 1; hour <= 6; ++hour) Embolden(table, hour, 0);
  for (int day = 1; day <= 5; ++day) {
    Fill(table, 0, day, kInk, 0xFFFFFF, true);
    for (int hour = 1; hour <= 6; ++hour) Fill(table, hour, day, kLessons[hour - 1][day - 1].colour, kInk);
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
  page.Text({8, 24.5f, 194, 0}, "The Copper Kettle", Type{Face::kSoft, 31, kRust, true, true}.Centred());
  page.Text({20, 42, 170, 0}, "Tea room on the green, open daily from 9 to 5",
            Type{Face::kBook, 13, kInk, false, true}.Centred());
  page.Line({20, 54}, {190, 54}, 1.5f, kRust);
  const Box parts{20, 68, 170, 190};
  for (int i = 0; i < 4; ++i) {
    const Box part = parts.Row(i / 2, 2, 14).Column(i % 2, 2, 10);
    page.Text({part.x, part.y, part.width, 0}, kParts[i].title, {Face::kSoft, 20, kRust, true});
    std::vector<QStringList> rows;
    for (const Item& item : kParts[i].items)
      rows.push_back({QString::fromUtf8(item.name), QString::fromLatin1(item.price)});
    CTableObject& table =
        page.Table({part.x, part.y + 12, part.width, 55}, {4, 1}, rows, {Face::kBook, 13, kInk}, kLine);
    table.m_columns.back().alignment = 2;
    for (int row = 0; row < 5; ++row) Embolden(table, row, 1);
  }
  page.Line({20, 266}, {190, 266}, 1.5f, kRust);
  page.Foot({20, 266, 170, 14}, "All prices in pounds. Please tell us about allergies.",
            Type{Face::kBook, 11.5f, kInk, false, true}.Centred());
  return page;
}
const TemplateEntry kPriceList{"Tables", "Price List", PriceList};

}  // namespace
