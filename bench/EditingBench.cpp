#include <benchmark/benchmark.h>

#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/GroupEditing.h"
#include "objects/connector/Connector.h"
#include "objects/shape/DrawObject.h"

// Commands on everything of a page with 10,000 shapes. Each starts from the page as it was.

namespace {

class FullPage {
public:
  FullPage() {
    EditStep step(page, QStringLiteral("Fill"));
    for (int i = 0; i < 10'000; ++i) {
      const int x = i % 100 * 8, y = i / 100 * 11;
      step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{x, y, x + 7, y + 10}));
    }
    step.Commit();
    SelectAll(page);
  }

  Page page;
};

template <auto edit, auto... how>
void EditEverything(benchmark::State& state) {
  FullPage full;
  for (auto _ : state) {
    edit(full.page, how...);
    state.PauseTiming();
    full.page.Undo();
    state.ResumeTiming();
  }
}
BENCHMARK(EditEverything<AlignSelection, Alignment::Left>)
    ->Name("AlignEverything")
    ->Unit(benchmark::kMillisecond);
BENCHMARK(EditEverything<GroupSelection>)->Name("GroupEverything")->Unit(benchmark::kMillisecond);

// The drawing order of a group that is as large as half the page.
void StackHalf(benchmark::State& state) {
  FullPage full;
  Selection half;
  for (size_t i = 0; i < 10'000; i += 2) half.ids.insert(full.page.State().Objects()[i]->m_id);
  full.page.Select(half);
  GroupSelection(full.page);
  for (auto _ : state) {
    StackCurrent(full.page, Stacking::PageFront);
    state.PauseTiming();
    full.page.Undo();
    state.ResumeTiming();
  }
}
BENCHMARK(StackHalf)->Unit(benchmark::kMillisecond);

// A frame of a drag: one of 9,000 shapes moves, and the connectors that join it to 40 others with it. Another
// 960 connectors stay where they are.
void DragJoined(benchmark::State& state) {
  Page page;
  EditStep fill(page, QStringLiteral("Fill"));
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
  EditStep step(page, QStringLiteral("Move"));
  int distance = 0;
  for (auto _ : state) {
    step.StartOver();
    step.Modify(moved).MoveBy(++distance % 100, 5);
    step.Show();
  }
}
BENCHMARK(DragJoined)->Unit(benchmark::kMillisecond);

}  // namespace
