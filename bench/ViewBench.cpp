#include <benchmark/benchmark.h>
#include <malloc.h>

#include <QApplication>
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QMouseEvent>
#include <QScrollBar>
#include <QStatusBar>
#include <QTemporaryDir>
#include <QTimer>

#include "MixedPage.h"
#include "app/MainFrame.h"
#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/Selecting.h"
#include "document/editing/GroupEditing.h"

// What a person feels on pages of 10,000 and 100,000 mixed objects in a window of 1920 × 1080. Times are
// those of the window's thread; "ready_ms" is how long the complete picture took.

namespace {

class FullPage {
public:
  explicit FullPage(const benchmark::State& state) : FullPage(MixedPage(static_cast<int>(state.range()))) {}
  explicit FullPage(std::shared_ptr<const PageState> state) {
    frame.resize(1920, 1080);
    frame.show();
    frame.View().resize(1920, 1080);
    frame.ActivePage().Reset(std::move(state));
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
  FullPage page(state);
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
  FullPage page(state);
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
  FullPage page(state);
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

void PaintSelected(benchmark::State& state) {
  FullPage page(state);
  SelectAll(page.ActivePage());
  for (auto _ : state) page.Paint();
}

void MoveEverything(benchmark::State& state) {
  FullPage page(state);
  SelectAll(page.ActivePage());
  for (auto _ : state) {
    EditStep step(page.ActivePage());
    MoveObjects(step, page.ActivePage().SelectedObjects(), 1, 0);
    step.Commit();
  }
}

// What the window's thread does for a command on everything, until menus, bars, panes and marks follow.
void RunOnEverything(benchmark::State& state, CommandId command) {
  FullPage page(state);
  Page& edited = page.ActivePage();
  for (auto _ : state) {
    state.PauseTiming();
    while (edited.CanUndo()) edited.Undo();
    SelectAll(edited);
    if (command == CommandId::Undo) GroupSelection(edited);
    if (command == CommandId::SelectAll) edited.SelectNone();
    page.View().WaitForPicture();
    page.Paint();
    state.ResumeTiming();
    page.frame.RunCommand(command);
    page.Paint();
  }
}

// How long the window doesn't answer at most, from a command on everything until all that follows it is done.
void Answer(benchmark::State& state, CommandId command) {
  FullPage page(state);
  const QTemporaryDir folder;
  page.frame.Document().SaveAs(folder.filePath("full.kqf"));
  SelectAll(page.ActivePage());
  QElapsedTimer silence;
  qint64 longest = 0;
  QTimer answers;
  answers.callOnTimeout([&] { longest = std::max(longest, silence.restart()); });
  for (auto _ : state) {
    silence.start();
    answers.start(1);
    page.frame.RunCommand(command);
    // As somebody who looks on: who waits for the work hears nothing else.
    while (page.frame.statusBar()->findChild<QWidget*>(QStringLiteral("WorkBeside")))
      QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    for (const QDeadlineTimer end(500); !end.hasExpired();)
      QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    answers.stop();
  }
  state.counters["longest_ms"] = static_cast<double>(longest);
}

// What a plain shape takes, painted, edited once together with all others, and painted again: both states,
// what is kept of their outlines, and the history.
void Memory(benchmark::State& state) {
  constexpr int kCount = 10'000;
  const auto used = [] { return static_cast<double>(mallinfo2().uordblks); };
  for (auto _ : state) {
    FullPage page(std::make_shared<const PageState>());
    const double before = used();
    {
      EditStep step(page.ActivePage());
      for (int i = 0; i < kCount; ++i) {
        const int x = i % 100 * 8, y = i / 100 * 11;
        step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{x, y, x + 7, y + 10}));
      }
      step.Commit();
    }
    page.View().WaitForPicture();
    SelectAll(page.ActivePage());
    {
      EditStep step(page.ActivePage());
      MoveObjects(step, page.ActivePage().SelectedObjects(), 1, 0);
      step.Commit();
    }
    page.View().WaitForPicture();
    page.Paint();
    state.counters["bytes_each"] = (used() - before) / kCount;
  }
}

}  // namespace

constexpr int kFull = 10'000, kTenTimes = 100'000;

BENCHMARK(Scroll)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Drag, One, false)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Drag, Everything, true)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);
BENCHMARK(Zoom)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunOnEverything, SelectAll, CommandId::SelectAll)
    ->Arg(kFull)
    ->Arg(kTenTimes)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunOnEverything, Copy, CommandId::Copy)
    ->Arg(kFull)
    ->Arg(kTenTimes)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunOnEverything, Group, CommandId::Group)
    ->Arg(kFull)
    ->Arg(kTenTimes)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RunOnEverything, Undo, CommandId::Undo)
    ->Arg(kFull)
    ->Arg(kTenTimes)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(PaintSelected)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);
BENCHMARK(MoveEverything)->Arg(kFull)->Arg(kTenTimes)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Answer, Align, CommandId::AlignLeft)
    ->Arg(kTenTimes)
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Answer, Group, CommandId::Group)
    ->Arg(kTenTimes)
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Answer, Copy, CommandId::Copy)
    ->Arg(kTenTimes)
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Answer, Save, CommandId::Save)
    ->Arg(kTenTimes)
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Answer, Pdf, CommandId::OutputToPdf)
    ->Arg(kTenTimes)
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(Memory)->Iterations(1)->Unit(benchmark::kMillisecond);
