#include "Motifs.h"

namespace {

constexpr Rgb24 kInk = 0x26231F, kRed = 0xB23A2E, kPaper = 0xF5EFE3, kGrey = 0x6D665C;
constexpr Type kBody{.face = Face::kBook, .points = 12, .colour = kInk, .leading = 1.14f, .gap = 0.4f};

void Story(Design& page, const Box& box, const char* title, const char* text) {
  page.Text({box.x, box.y, box.width, 0}, title, {Face::kNews, 15, kInk, true});
  page.Text({box.x, box.y + 16, box.width, box.height - 16}, text, kBody);
}

// News from a village, on two pages.
Design VillageNews() {
  Design page(kA4);
  page.Text({3, 22.5f, 204, 0}, "The Larkfield Post", Type{Face::kNews, 32, kInk, true}.Centred());
  page.Line({18, 38}, {192, 38}, 2, kInk);
  page.Label({18, 38, 58, 9}, "Spring issue", {Face::kBook, 10.5f, kGrey, false, true});
  page.Label({76, 38, 58, 9}, "News from the village",
             Type{Face::kBook, 10.5f, kGrey, false, true}.Centred());
  page.Label({134, 38, 58, 9}, "Free, please pass on", Type{Face::kBook, 10.5f, kGrey, false, true}.Right());
  page.Line({18, 47}, {192, 47}, 0.75f, kInk);

  const Box picture{18, 54, 174, 73};
  page.Group([&] {
    const auto ground = [&](std::vector<PointF> crests, Rgb24 colour) {
      page.Curve(Within(Ground(crests, picture.Bottom()), picture), colour);
    };
    page.Shape(Kind::kRectangle, picture, {0xBFDDE6, 0xFBEBCB, 90});
    page.Curve(Circle({158, 73}, 8), 0xF5C04E);
    ground({{0, 104}, {50, 92}, {105, 103}, {150, 90}, {210, 100}}, 0xA7C08A);
    ground({{0, 116}, {60, 106}, {120, 116}, {210, 104}}, 0x7FA468);
    const auto tree = [&](PointF foot, float size) {
      page.Curve(Polygon({{foot.x - 0.05f * size, foot.y},
                          {foot.x + 0.05f * size, foot.y},
                          {foot.x + 0.03f * size, foot.y - 0.5f * size},
                          {foot.x - 0.03f * size, foot.y - 0.5f * size}}),
                 0x7A5A3C);
      page.Curve(Cloud({foot.x - 0.36f * size, foot.y - size, 0.72f * size, 0.62f * size}), 0xE8A5B0);
    };
    tree({40, 112}, 31);
    tree({66, 118}, 25);
    tree({172, 113}, 27);
    // The church.
    page.Shape(Kind::kRectangle, {104, 90, 28, 23}, kPaper);
    page.Curve(Polygon({{102, 90}, {109, 79}, {127, 79}, {134, 90}}), kRed);
    page.Shape(Kind::kRectangle, {93, 77, 12, 36}, 0xFFFAF0);
    page.Curve(Polygon({{91.5f, 77}, {99, 60}, {106.5f, 77}}), kRed);
    for (const float x : {109.0f, 116.5f, 124.0f}) page.Rounded({x, 96, 4, 9}, 2, 0x8FB3BF);
    page.Curve(Circle({99, 85}, 2.4f), 0x8FB3BF);
    ground({{0, 122}, {70, 114}, {140, 121}, {210, 114}}, 0x5E8650);
  });
  page.Shape(Kind::kRectangle, {18, 241, 174, 38}, kPaper);
  page.Text({18, 133.5f, 174, 0}, "Forty cherry trees for the green", {Face::kNews, 24, kRed, true});
  const Box story{18, 160.5f, 174, 72};
  const char* const kParts[] = {
      "On the first Saturday in March sixty of us met on the green with spades, boots and large pots of tea. "
      "By four o’clock forty young cherry trees stood between the church and the pond.",
      "The idea came from Joan Pike, who remembers the avenue from her schooldays. “It was pink for one week "
      "a year, and everybody walked slowly,” she says. The parish paid for half of the trees.",
      "Each tree has a name on a small brass plate. Please water yours every Sunday until the summer is "
      "over; the cans hang behind "
      "the bus shelter. The first blossom is due next April."};
  for (int i = 0; i < 3; ++i) page.Text(story.Column(i, 3, 7), kParts[i], kBody);

  constexpr const char* kDates[][2] = {{"12 April", "Spring clean,\n10 am at the pond"},
                                       {"3 May", "Plant swap,\nvillage hall"},
                                       {"24 May", "Cricket against\nWickham, 2 pm"},
                                       {"21 June", "Summer party\non the green"}};
  const Box dates{24, 248, 162, 28};
  for (int i = 0; i < 4; ++i) {
    const Box date = dates.Column(i, 4, 6);
    page.Text({date.x, date.y, date.width, 0}, kDates[i][0], {Face::kNews, 13, kRed, true});
    page.Text({date.x, date.y + 9, date.width, 0}, kDates[i][1], {Face::kBook, 10.5f, kInk});
  }

  page.NextPage();
  page.Label({18, 12, 87, 8}, "The Larkfield Post", {Face::kNews, 11, kInk, true});
  page.Label({105, 12, 87, 8}, "Page 2", Type{Face::kBook, 10.5f, kGrey, false, true}.Right());
  page.Line({18, 21}, {192, 21}, 2, kInk);
  page.Shape(Kind::kRectangle, {18, 162, 174, 46}, kRed);
  const Box columns{18, 30, 174, 124};
  Story(page, columns.Column(0, 2, 8), "The shop stays open",
        "Good news from the corner: the village shop will not close. Since January twenty-two volunteers "
        "have shared the hours, and "
        "takings are up by a third.\n"
        "New on the shelves are bread from Mill Farm, refills for soap and oil, and a corner with "
        "second-hand books. The post office "
        "counter opens on Mondays and Thursdays.\n"
        "Could you spare three hours a month? Speak to Malik behind the counter. He will show you the till.");
  Story(page, columns.Column(1, 2, 8), "Choir looks for low voices",
        "The choir has eleven sopranos and two basses, and it sounds like it. If you can hum along with a "
        "tractor, you are what we need.\n"
        "We meet on Wednesdays at half past seven in the school. Nobody has to read music, and nobody sings "
        "alone.\n"
        "The summer concert is on the green on 21 June. On the list are sea shanties, hymns and one song "
        "that we will only announce when we can sing it.");
  page.Text({21, 173, 168, 0}, "“It was pink for one week a year,\nand everybody walked slowly.”",
            Type{Face::kNews, 18, 0xFFFFFF, false, true}.Centred());
  page.Text({30, 196.5f, 150, 0}, "Joan Pike, Church Lane", Type{Face::kBook, 11, 0xF6D9CF}.Centred());
  const Box small{18, 220, 174, 54};
  constexpr const char* kNotes[][2] = {
      {"For sale", "Child’s bicycle, red, 20 inches, £35. Ring 01632 960 118."},
      {"Found", "One grey glove on the path to the mill. It waits in the shop."},
      {"Thank you", "To whoever mended the bench by the bus stop: we noticed."}};
  for (int i = 0; i < 3; ++i) {
    const Box note = small.Column(i, 3, 7);
    page.Line({note.x, note.y}, {note.Right(), note.y}, 0.75f, kInk);
    page.Text({note.x, note.y + 6, note.width, 0}, kNotes[i][0], {Face::kNews, 14, kRed, true});
    page.Text({note.x, note.y + 15, note.width, 30}, kNotes[i][1], kBody.Size(11));
  }
  page.Foot({18, 266, 174, 15}, "Write to us: post@larkfield.example. The next issue comes out in June.",
            Type{Face::kBook, 10.5f, kGrey, false, true}.Centred());
  return page;
}
const TemplateEntry kVillage{"Newsletters", "Village News", VillageNews};

}  // namespace
