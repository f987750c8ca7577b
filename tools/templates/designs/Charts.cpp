#include "Design.h"

namespace {

Design ProjectTimeline() {
  constexpr Rgb24 kInk = 0x25304A, kGrid = 0xDDE3EC, kBlue = 0x3D7DD8, kGreen = 0x2FA58A, kOrange = 0xF2913D,
                  kPink = 0xD9527A;
  constexpr Type kText{Face::kGrotesque, 11, kInk};
  constexpr const char* kMonths[] = {"January", "February", "March", "April", "May", "June"};
  constexpr struct {
    const char* task;
    const char* who;
    float start, months;
    Rgb24 colour;
  } kTasks[] = {
      {"Ask customers", "Mina", 0, 1, kBlue},      {"Plan the pages", "Mina, Tom", 0.75f, 1.25f, kBlue},
      {"Design", "Aisha", 1.5f, 1.5f, kPink},      {"Texts and photos", "Tom", 2, 1.75f, kPink},
      {"Build", "Jonas", 2.5f, 2, kGreen},         {"Test", "Everybody", 4.25f, 1, kOrange},
      {"Go online", "Jonas", 5.25f, 0.5f, kOrange}};
  constexpr int kCount = std::size(kTasks);
  Design page(kA4.Landscape());
  page.Text({18, 18, 200, 0}, "New website", {Face::kGrotesque, 30, kInk, true});
  page.Text({18, 33, 200, 0}, "From the first question to the first visitor in six months",
            kText.Size(13).In(0x66708A));

  // What lies behind the bars stays there when one is dragged.
  const Box months{78, 50, 201, 10}, bars{78, 62, 201, 112};
  const auto rule = [&](float y) { page.Line({18, y}, {279, y}, 0.5f, kGrid).m_locked = true; };
  for (int i = 0; i < 6; ++i) {
    const Box month = months.Column(i, 6, 0);
    page.Shape(Kind::kRectangle, {month.x, bars.y, month.width, bars.height},
               i % 2 == 0 ? 0xF4F7FB : 0xFFFFFF)
        .m_locked = true;
    page.Label(month, kMonths[i], kText.Bold().Centred());
  }
  for (int i = 0; i < kCount; ++i) {
    const auto& task = kTasks[i];
    const Box row = bars.Row(i, kCount, 0);
    rule(row.y);
    page.Label({18, row.y, 56, row.height}, task.task, kText.Bold());
    const float month = bars.width / 6;
    const Box bar{bars.x + task.start * month, row.y + 3, task.months * month, row.height - 6};
    const Type words = kText.Size(10).In(0xFFFFFF).Bold();
    if (task.months >= 1) {
      page.Step(StepKind::kTask, bar, task.colour, task.who, words);
      continue;
    }
    // A short bar has its words beside it, and moves with them.
    page.Group([&] {
      page.Step(StepKind::kTask, bar, task.colour, "", words);
      page.Label({bar.x - 33, bar.y, 30, bar.height}, task.who, kText.Size(10).Right());
    });
  }
  rule(bars.Bottom());

  constexpr struct {
    const char* name;
    Rgb24 colour;
  } kPhases[] = {{"Plan", kBlue}, {"Create", kPink}, {"Build", kGreen}, {"Launch", kOrange}};
  for (int i = 0; i < 4; ++i) {
    const float x = 78 + 33.5f * static_cast<float>(i);
    page.Rounded({x, 184, 5, 5}, 1, kPhases[i].colour);
    page.Label({x + 8, 184, 24, 5}, kPhases[i].name, kText);
  }
  page.Label({209, 184, 70, 5}, "As of 12 January", kText.Right().In(0x66708A));
  return page;
}
const TemplateEntry kTimeline{"Charts", "Project Timeline", ProjectTimeline};

Design OrganisationChart() {
  constexpr Rgb24 kInk = 0x2B2D42, kLine = 0xA9B0C3;
  constexpr struct {
    const char* name;
    const char* job;
    Rgb24 colour;
    const char* team[3];
  } kHeads[] = {
      {"Ravi Menon", "Sales", 0xE4572E, {"Lena Fox\nCustomers", "Paul Hart\nShops", "Yuki Mori\nExport"}},
      {"Sofia Lund",
       "Products",
       0x2E86AB,
       {"Ben Carter\nDesign", "Ines Duarte\nMaterials", "Tariq Aziz\nQuality"}},
      {"Marcus Bell",
       "Workshop",
       0x3A9D72,
       {"Olga Petrova\nWood", "Sam Reed\nMetal", "Nora Quinn\nDelivery"}},
      {"Grace Osei",
       "Office",
       0x8E5EA2,
       {"Leo Novak\nAccounts", "Amy Shaw\nStaff", "Finn Byrne\nComputers"}}};
  constexpr Type kName{Face::kGrotesque, 12, 0xFFFFFF, true};
  Design page(kA4.Landscape());
  page.Text({18, 18, 200, 0}, "Who does what", {Face::kGrotesque, 30, kInk, true});
  page.Text({18, 33, 200, 0}, "Oak & Anvil Furniture", {Face::kGrotesque, 13, 0x6B7088});

  const auto connect = [&](const CDrawObject& lower, const CDrawObject& upper,
                           ConnectorKind kind) -> CConnector& {
    CConnector& line = page.Connect(lower, upper, kind, 1, kLine);
    line.RemoveArrowhead(-1);
    return line;
  };
  // Whoever is moved, copied or deleted takes the words and the line along.
  const auto place = [&](const Box& box, Rgb24 colour, const char* name, float points, const char* job,
                         Rgb24 light, const CDrawObject* above) -> const CDrawObject& {
    const CDrawObject* shape = nullptr;
    page.Group([&] {
      shape = &page.Rounded(box, 3, colour);
      page.Label({box.x + 2, box.y + 1.5f, box.width - 4, 10}, name, kName.Size(points).Centred());
      page.Label({box.x + 2, box.y + box.height / 2, box.width - 4, 8}, job,
                 Type{Face::kGrotesque, 10.5f, light}.Centred());
      if (above) connect(*shape, *above, ConnectorKind::ElbowDown);
    });
    return *shape;
  };
  const CDrawObject& director =
      place({112.5f, 46, 72, 22}, kInk, "Eleanor Voss", 14, "Managing director", 0xD5D8E6, nullptr);
  const Box heads{18, 86, 261, 20};
  for (int i = 0; i < 4; ++i) {
    const auto& [name, job, colour, team] = kHeads[i];
    const Box box = heads.Column(i, 4, 9);
    const CDrawObject& head = place(box, colour, name, 12, job, 0xFFFFFF, &director);
    // Below them is room for a fourth.
    for (int member = 0; member < 3; ++member)
      page.Group([&] {
        const Box card{box.x + 11, 113 + 22 * static_cast<float>(member), box.width - 11, 17};
        CDrawObject& person = page.Rounded(card, 2, 0xFFFFFF);
        Outline(person, 1, colour);
        page.Label({card.x + 4, card.y, card.width - 6, card.height}, team[member],
                   {Face::kGrotesque, 10, kInk});
        const Rect above = head.GetBoundRect();
        connect(person, head, ConnectorKind::Corner)
            .Attach(1, head, {above.left + above.Width() / 12, above.bottom - 1});
      });
  }
  return page;
}
const TemplateEntry kOrganisation{"Charts", "Organisation Chart", OrganisationChart};

Design FlowChart() {
  constexpr Rgb24 kInk = 0x23344D, kLine = 0x7A879C, kQuestion = 0xFFC857, kTask = 0x2A9D8F, kCare = 0xE76F51;
  constexpr Type kWords{Face::kGrotesque, 11, 0xFFFFFF, true};
  constexpr Type kAnswer{Face::kGrotesque, 11, kInk, true};
  Design page(kA4);
  page.Text({20, 20, 182, 0}, "When an order comes back", {Face::kGrotesque, 25, kInk, true});
  page.Text({20, 34, 170, 0}, "Every parcel gets its answer within two days",
            {Face::kGrotesque, 12.5f, 0x66708A});

  const auto task = [&](const Box& box, Rgb24 colour, const char* words) -> const CTableObject& {
    return page.Step(StepKind::kTask, box, colour, words, kWords);
  };
  const auto question = [&](const Box& box, const char* words) -> const CTableObject& {
    return page.Step(StepKind::kQuestion, box, kQuestion, words, kWords.In(kInk));
  };
  const CTableObject& start = page.Step(StepKind::kEnd, {38, 54, 64, 15}, kInk, "Parcel arrives", kWords);
  const CTableObject& inTime = question({30, 86, 80, 36}, "Sent within\n30 days?");
  const CTableObject& isSound = question({30, 142, 80, 36}, "As good\nas new?");
  const CTableObject& refund = task({38, 198, 64, 18}, kTask, "Pay the money back");
  const CTableObject& shelf = task({38, 232, 64, 18}, kTask, "Back to the shelf");
  const CTableObject& explain = task({134, 95, 56, 18}, kCare, "Explain the rules");
  const CTableObject& repair = task({134, 151, 56, 18}, kCare, "Offer a repair");
  const CTableObject& end =
      page.Step(StepKind::kEnd, {38, 266, 64, 15}, kInk, "Write to the customer", kWords);

  const auto connect = [&](const CTableObject& from, const CTableObject& to, const char* words = "") {
    page.Connect(from, to, ConnectorKind::RoundCorner, 1.25f, kLine, words, kAnswer);
  };
  connect(start, inTime);
  connect(inTime, isSound, "Yes");
  connect(isSound, refund, "Yes");
  connect(refund, shelf);
  connect(shelf, end);
  connect(inTime, explain, "No");
  connect(isSound, repair, "No");
  connect(explain, repair);
  // Down first, then back to the end: a corner drawn the other way round.
  page.Connect(end, repair, ConnectorKind::RoundCorner, 1.25f, kLine).ReverseArrowheads();
  return page;
}
const TemplateEntry kFlowChart{"Charts", "Flow Chart", FlowChart};

}  // namespace
