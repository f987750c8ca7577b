#include <benchmark/benchmark.h>

#include "document/EditStep.h"
#include "objects/shape/DrawObject.h"

namespace {

constexpr int kCount = 10000;

void FillPage(Page& page) {
  EditStep step(page, "Add");
  for (int i = 0; i < kCount; ++i) {
    const int x = i % 100 * 20, y = i / 100 * 20;
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{x, y, x + 15, y + 15}));
  }
  step.Commit();
}

}  // namespace

// At most 50 ms.
static void MoveTenThousandObjects(benchmark::State& state) {
  Page page;
  FillPage(page);
  for (auto _ : state) {
    EditStep step(page, "Move");
    for (const ObjectPtr& object : page.State().Objects()) step.Modify(object->m_id).MoveBy(1, 1);
    step.Commit();
  }
}
BENCHMARK(MoveTenThousandObjects)->Unit(benchmark::kMillisecond);

// What a repaint asks of every object, the first time after an edit.
static void MeasureTenThousandObjects(benchmark::State& state) {
  Page page;
  FillPage(page);
  for (auto _ : state) {
    state.PauseTiming();
    std::vector<std::unique_ptr<CDiagramObject>> fresh;
    for (const ObjectPtr& object : page.State().Objects()) {
      fresh.push_back(object->Clone());
      fresh.back()->SettleOnPage();
    }
    state.ResumeTiming();
    for (const auto& object : fresh) benchmark::DoNotOptimize(object->PaintedExtent(page.State()));
  }
}
BENCHMARK(MeasureTenThousandObjects)->Unit(benchmark::kMillisecond);
