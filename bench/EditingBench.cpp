#include <benchmark/benchmark.h>

#include "MixedPage.h"
#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/GroupEditing.h"
#include "objects/connector/Connector.h"
#include "objects/shape/DrawObject.h"
#include "platform/Identifiers.h"

// Commands on everything of pages with 10,000 and 100,000 mixed objects. Each starts from the page as it was.

namespace {

struct FullPage {
  explicit FullPage(const benchmark::State& state) : page(MixedPage(static_cast<int>(state.range()))) {
    SelectAll(page);
  }

  Page page;
};

constexpr int kFull = 10'000, kTenTimes = 100'000;

// Pairs, as a drawing has them: so many units are arranged.
void GroupPairs(Page& page) {
  EditStep step(page);
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  for (size_t i = 0; i + 1 < objects.size(); i += 2) {
    const GroupStyle group{true, MakeObjectId()};
    for (const size_t member : {i, i + 1}) step.Modify(objects[member]->m_id).Group() = group;
  }
  step.Commit();
}

template <auto edit, auto... how>
void EditEverything(benchmark::State& state) {
  FullPage full(state);
  for (auto _ : state) {
    edit(full.page, how...);
    state.PauseTiming();
    full.page.Undo();
    state.ResumeTiming();
  }
}
BENCHMARK(EditEverything<AlignSelection, Alignment::Left>)
    ->Name("AlignEverything")
    ->Arg(kFull)
    ->Arg(kTenTimes)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(EditEverything<GroupSelection>)
    ->Name("GroupEverything")
    ->Arg(kFull)
    ->Arg(kTenTimes)
    ->Unit(benchmark::kMillisecond);
// Where the drawing order stays as it is, what finds that out takes as long.
BENCHMARK(EditEverything<StackSelection, Stacking::PageFront>)
    ->Name("StackEverything")
    ->Arg(kFull)
    ->Arg(kTenTimes)
    ->Unit(benchmark::kMillisecond);

void AlignGroups(benchmark::State& state) {
  FullPage full(state);
  GroupPairs(full.page);
  for (auto _ : state) {
    AlignSelection(full.page, Alignment::Left);
    state.PauseTiming();
    full.page.Undo();
    state.ResumeTiming();
  }
}
BENCHMARK(AlignGroups)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);

// The drawing order of a group that is as large as half the page.
void StackHalf(benchmark::State& state) {
  FullPage full(state);
  Selection half;
  for (size_t i = 0; i < full.page.State().Objects().size(); i += 2)
    half.ids.insert(full.page.State().Objects()[i]->m_id);
  full.page.Select(half);
  GroupSelection(full.page);
  for (auto _ : state) {
    StackSelection(full.page, Stacking::PageFront);
    state.PauseTiming();
    full.page.Undo();
    state.ResumeTiming();
  }
}
BENCHMARK(StackHalf)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);

// A frame of a drag: one of 9,000 shapes moves, and the connectors that join it to 40 others with it. Another
// 960 connectors stay where they are.
void DragJoined(benchmark::State& state) {
  Page page;
  EditStep fill(page);
  std::vector<const CDiagramObject*> shapes;
  for (int i = 0; i < 9'000; ++i) {
    const int x = i % 100 * 8, y = i / 100 * 11;
    shapes.push_back(&fill.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{x, y, x + 7, y + 10})));
  }
  for (size_t i = 0; i < 1'000; ++i) {
    const std::array<const CDiagramObject*, 2> joined{shapes[i < 40 ? 0 : i], shapes[8 * i + 50]};
    const std::array ends{joined[0]->m_rect.Centre(), joined[1]->m_rect.Centre()};
    auto connector = std::make_unique<CConnector>(ConnectorKind::Elbow, ends);
    for (const size_t end : {0, 1}) connector->Attach(end, *joined[end], ends[end]);
    fill.Add(std::move(connector));
  }
  const ObjectId moved = shapes[0]->m_id;
  fill.Commit();
  EditStep step(page);
  int distance = 0;
  for (auto _ : state) {
    step.StartOver();
    step.Modify(moved).MoveBy(++distance % 100, 5);
    step.Show();
  }
}
BENCHMARK(DragJoined)->Unit(benchmark::kMillisecond);

}  // namespace
