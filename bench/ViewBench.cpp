#include <benchmark/benchmark.h>

#include <QApplication>
#include <QElapsedTimer>
#include <QMouseEvent>
#include <QScrollBar>

#include "app/MainFrame.h"
#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/Selecting.h"

// What a person feels on a page of 10,000 shapes in a window of 1920 × 1080. Times are those of the window's
// thread; "ready_ms" is how long the complete picture took.

namespace {

constexpr int kColumns = 100;
constexpr int kRows = 100;

class FullPage {
public:
  FullPage() {
    frame.resize(1920, 1080);
    frame.show();
    frame.View().resize(1920, 1080);
    std::vector<ObjectPtr> objects;
    for (int i = 0; i < kColumns * kRows; ++i) {
      const int x = i % kColumns * 8, y = i / kColumns * 11;
      auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{x, y, x + 12, y + 14});
      shape->m_fillOn = i % 3 != 0;
      shape->m_fillColor = static_cast<ColorRef>(i * 2654435761u & 0xFFFFFF);
      shape->m_rotation = i % 5 == 0 ? i % 360 : 0;
      shape->SettleOnPage();
      objects.push_back(std::move(shape));
    }
    frame.ActivePage().Reset(std::make_shared<const PageState>(PageProperties(), std::move(objects)));
    View().WaitForPicture();
    Paint();
  }

  CKaliqView& View() { return frame.View(); }
  Page& ActivePage() { return frame.ActivePage(); }
  // What the window's thread does for a frame.
  void Paint() {
    View().viewport()->repaint();
    QCoreApplication::processEvents();
  }
  void Send(QEvent::Type type, QPointF at, Qt::MouseButtons held) {
    const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
    QMouseEvent event(type, at, View().viewport()->mapToGlobal(at), button, held, {});
    QCoreApplication::sendEvent(View().viewport(), &event);
  }

  CMainFrame frame;
};

void ReportReady(benchmark::State& state, FullPage& page, const std::function<void()>& change) {
  QElapsedTimer timer;
  timer.start();
  change();
  page.View().WaitForPicture();
  state.counters["ready_ms"] = double(timer.nsecsElapsed()) / 1e6;
}

void Scroll(benchmark::State& state) {
  FullPage page;
  page.View().SetZoom(2);
  page.View().WaitForPicture();
  QScrollBar* bar = page.View().verticalScrollBar();
  int step = 40;
  for (auto _ : state) {
    if (bar->value() + step > bar->maximum() || bar->value() + step < 0) step = -step;
    bar->setValue(bar->value() + step);
    page.Paint();
  }
  page.View().WaitForPicture();
  ReportReady(state, page,
              [&] { bar->setValue(bar->value() > 1000 ? bar->value() - 700 : bar->value() + 700); });
}

void Drag(benchmark::State& state, bool all) {
  FullPage page;
  const QPointF from = page.View().ToDevice({405, 555});
  if (all) SelectAll(page.ActivePage());
  page.Send(QEvent::MouseButtonPress, from, Qt::LeftButton);
  int x = 0;
  for (auto _ : state) {
    x = (x + 3) % 300;
    page.Send(QEvent::MouseMove, from + QPointF(x + 4, x / 2), Qt::LeftButton);
    page.Paint();
  }
  ReportReady(state, page, [&] { page.Send(QEvent::MouseMove, from + QPointF(150, 20), Qt::LeftButton); });
  page.Send(QEvent::MouseButtonRelease, from, {});
}

void Zoom(benchmark::State& state) {
  FullPage page;
  double zoom = 1;
  for (auto _ : state) {
    zoom = zoom > 3 ? 1 : zoom * 1.25;
    page.View().SetZoom(zoom);
    page.Paint();
  }
  page.View().SetZoom(2);
  page.View().WaitForPicture();
  ReportReady(state, page, [&] { page.View().SetZoom(1); });
}

void SelectEverything(benchmark::State& state) {
  FullPage page;
  for (auto _ : state) {
    SelectAll(page.ActivePage());
    state.PauseTiming();
    page.ActivePage().SelectNone();
    state.ResumeTiming();
  }
}

void PaintSelected(benchmark::State& state) {
  FullPage page;
  SelectAll(page.ActivePage());
  for (auto _ : state) page.Paint();
}

void MoveEverything(benchmark::State& state) {
  FullPage page;
  SelectAll(page.ActivePage());
  for (auto _ : state) {
    EditStep step(page.ActivePage(), QStringLiteral("Move"));
    MoveObjects(step, page.ActivePage().SelectedObjects(), 1, 0);
    step.Commit();
  }
}

void UndoEverything(benchmark::State& state) {
  FullPage page;
  SelectAll(page.ActivePage());
  EditStep step(page.ActivePage(), QStringLiteral("Move"));
  MoveObjects(step, page.ActivePage().SelectedObjects(), 1, 0);
  step.Commit();
  for (auto _ : state) {
    page.ActivePage().Undo();
    page.ActivePage().Redo();
  }
}

}  // namespace

BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Drag, One, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Drag, Everything, true)->Unit(benchmark::kMillisecond);
BENCHMARK(Zoom)->Unit(benchmark::kMillisecond);
BENCHMARK(SelectEverything)->Unit(benchmark::kMillisecond);
BENCHMARK(PaintSelected)->Unit(benchmark::kMillisecond);
BENCHMARK(MoveEverything)->Unit(benchmark::kMillisecond);
BENCHMARK(UndoEverything)->Unit(benchmark::kMillisecond);
