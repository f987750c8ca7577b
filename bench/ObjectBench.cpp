/*
 * Times moving ten thousand objects in one edit, measuring them for the first time, and drawing
 * strokes of several brush kinds. ThirtyPlainLines and ThirtyHairs start from the same LongLine
 * and go through the same PaintLines, so their times can be set against each other.
 */
#include <benchmark/benchmark.h>

#include "document/EditStep.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/shape/DrawObject.h"

namespace {

constexpr int kCount = 10000;

void FillPage(Page& page) {
  EditStep step(page);
  for (int i = 0; i < kCount; ++i) {
    // A hundred objects stand in a row, 20 units apart and 15 wide, so none overlap. Object 250
    // starts at (1000, 40).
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
    EditStep step(page);
    // Nothing is undone between rounds, so each one moves the objects on from where the last left
    // them.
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
    // New clones are made for each round, because an object that has been measured might answer
    // from what it kept. Making them is left out of the timing; freeing them, at the end of the
    // round, is not.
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

// One paint of a stroke across the window, the styles of its kind by turns.
void BrushStroke(benchmark::State& state, BrushKind kind) {
  std::vector<PointF> points;
  for (int i = 0; i < 12; ++i)
    points.push_back({static_cast<float>(20 + 60 * i), static_cast<float>(200 + 120 * std::sin(i * 1.1))});
  CCurveObject curve(CurveKind::Pencil, std::move(points));
  curve.m_brushKind = kind;
  curve.m_brushWidth = 20;
  curve.m_fillColor = curve.m_outlineColor;
  // There has to be at least one style, as the loop divides by this number.
  const int styles = static_cast<int>(BrushStyles(kind).size());
  QImage image(800, 400, QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  Canvas canvas(painter);
  const PageState page;
  for (auto _ : state) {
    // Styles count from 1 and wrap: with 4 styles, 3 leads to 4 and 4 back to 1. The reported time
    // is therefore a mean over the styles of the kind.
    curve.m_brushStyle = curve.m_brushStyle % styles + 1;
    curve.Draw(canvas, page);
  }
}
BENCHMARK_CAPTURE(BrushStroke, Calligraphy, BrushKind::Calligraphy)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BrushStroke, Artistic, BrushKind::Artistic)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BrushStroke, Bristle, BrushKind::Bristle)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BrushStroke, Scatter, BrushKind::Scatter)->Unit(benchmark::kMicrosecond);

// A wave of 1,600 units.
static CCurveObject LongLine() {
  std::vector<PointF> points;
  for (int i = 0; i < 24; ++i)
    points.push_back({static_cast<float>(20 + 64 * i), static_cast<float>(200 + 30 * std::sin(i * 0.7))});
  CCurveObject line(CurveKind::Pencil, std::move(points));
  line.m_outlineAlpha = 60;
  return line;
}

static void PaintLines(benchmark::State& state, const CCurveObject& line, int count) {
  QImage image(1600, 400, QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  Canvas canvas(painter);
  const PageState page;
  // One round draws all the lines, so the time reported is that of the whole count and not of a
  // single line.
  for (auto _ : state)
    for (int i = 0; i < count; ++i) line.Draw(canvas, page);
}

// What the strokes of 30 hairs are measured by.
static void ThirtyPlainLines(benchmark::State& state) {
  CCurveObject line = LongLine();
  line.m_outlineWidth = 2;
  PaintLines(state, line, 30);
}
BENCHMARK(ThirtyPlainLines)->Unit(benchmark::kMicrosecond);

// At most 1.5 times as long as the plain lines, styles 7 to 10 with their light lines at most 3 times.
static void ThirtyHairs(benchmark::State& state) {
  CCurveObject line = LongLine();
  line.m_brushKind = BrushKind::Bristle;
  line.m_brushStyle = static_cast<int>(state.range(0));
  line.m_brushWidth = 20;
  // The same 2 as the width of the plain lines, so that the two benchmarks compare strokes of like
  // thickness.
  line.m_bristleThickness = 2;
  PaintLines(state, line, 1);
}
// Each style from 1 to 10 becomes a benchmark of its own, so a slow one is not hidden in a mean.
BENCHMARK(ThirtyHairs)->DenseRange(1, 10)->Unit(benchmark::kMicrosecond);
