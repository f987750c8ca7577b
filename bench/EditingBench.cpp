#include <benchmark/benchmark.h>

#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/GroupEditing.h"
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

}  // namespace
