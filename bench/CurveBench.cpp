/*
 * Times how a real main window answers mouse events while a node is dragged, the mouse passes over
 * nodes, or a pencil stroke grows. Each benchmark sets up a DrawingWindow, then sends one move a
 * round and has the view repainted at once. DragNode and Scribble press the button before the loop
 * and release it after, so their timed moves all belong to one gesture.
 */
#include <benchmark/benchmark.h>

#include <QApplication>
#include <QMouseEvent>

#include "app/MainFrame.h"
#include "document/EditStep.h"
#include "objects/curve/CurveObject.h"

// Curves of thousands of nodes, and strokes as long as a hand draws without a rest. Each round is one frame
// of the window's thread.

namespace {

class DrawingWindow {
public:
  DrawingWindow() {
    m_frame.resize(1920, 1080);
    m_frame.show();
    View().WaitForPicture();
  }
  CKaliqView& View() { return m_frame.View(); }

  // A coast line around the page's middle.
  void EditCurve(CurveKind kind, int nodes) {
    // A Bezier curve takes a first point and three more for each segment, so 100 nodes come to 301
    // points.
    const int count = kind == CurveKind::Bezier ? 3 * nodes + 1 : nodes;
    std::vector<PointF> points;
    for (int i = 0; i < count; ++i) {
      const double angle = i * 2 * 3.14159265 / count,
                   radius = 300 + 12 * std::sin(i * 0.7) + 8 * std::sin(i * 1.9);
      points.push_back({static_cast<float>(400 + radius * std::cos(angle)),
                        static_cast<float>(400 + radius * std::sin(angle))});
    }
    // Dividing before multiplying gives a multiple of 3, which in a Bezier curve is a node and not
    // a handle: 301 points give index 99. The point has to be read before the vector is moved into
    // the curve.
    m_node = points[count / 3 / 3 * 3];
    auto curve = std::make_unique<CCurveObject>(kind, std::move(points));
    curve->ClosePath();
    curve->m_fillOn = true;
    EditStep step(m_frame.ActivePage());
    step.Select(step.Add(std::move(curve)).m_id);
    step.Commit();
    View().SetTool(ToolId::EditNodes);
    Paint();
  }
  PointF Node() const { return m_node; }

  void Send(QEvent::Type type, PointF page, Qt::MouseButtons held) {
    const QPointF at = View().ToDevice(page);
    // In Qt a move names no button of its own; those held down are passed separately.
    const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
    QMouseEvent event(type, at, View().viewport()->mapToGlobal(at), button, held, {});
    QCoreApplication::sendEvent(View().viewport(), &event);
  }
  void Paint() {
    // An update would only be queued, whereas a repaint is done before the call returns. The
    // events that the move left waiting are handled after it.
    View().viewport()->repaint();
    QCoreApplication::processEvents();
  }

private:
  CMainFrame m_frame;
  PointF m_node;
};

void DragNode(benchmark::State& state, CurveKind kind) {
  DrawingWindow window;
  window.EditCurve(kind, static_cast<int>(state.range(0)));
  const PointF node = window.Node();
  window.Send(QEvent::MouseButtonPress, node, Qt::LeftButton);
  int way = 0;
  for (auto _ : state) {
    // The offset from the node runs from 5 to 62 units and changes with each round, so no move
    // repeats the place of the last.
    way = (way + 3) % 60;
    window.Send(QEvent::MouseMove, node + PointF{5.f + way, 0}, Qt::LeftButton);
    window.Paint();
  }
  window.Send(QEvent::MouseButtonRelease, node, {});
}

void PassOverNodes(benchmark::State& state, CurveKind kind) {
  DrawingWindow window;
  window.EditCurve(kind, static_cast<int>(state.range(0)));
  int way = 0;
  for (auto _ : state) {
    // From 100 to 697 at the height of the curve's centre, the mouse crosses the inside of the
    // curve from one side to the other.
    way = (way + 3) % 600;
    window.Send(QEvent::MouseMove, {100.f + way, 400}, {});
    window.Paint();
  }
}

void Scribble(benchmark::State& state) {
  DrawingWindow window;
  window.View().Surroundings().Tools().shapeToDraw = {
      ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Pencil)};
  window.View().SetTool(ToolId::Draw);
  const auto at = [](int i) {
    return PointF{300.f + 250 * std::sin(i * 0.05f), 50.f + static_cast<float>(i) * 0.3f};
  };
  window.Send(QEvent::MouseButtonPress, at(0), Qt::LeftButton);
  int i = 1;
  // With the press, these untimed moves bring the stroke to as many points as the argument says
  // before the first timed frame.
  for (; i < state.range(0); ++i) window.Send(QEvent::MouseMove, at(i), Qt::LeftButton);
  for (auto _ : state) {
    window.Send(QEvent::MouseMove, at(i++), Qt::LeftButton);
    window.Paint();
  }
  window.Send(QEvent::MouseButtonRelease, at(i), {});
}

}  // namespace

BENCHMARK_CAPTURE(DragNode, Bezier, CurveKind::Bezier)->Arg(100)->Arg(3000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DragNode, Polyline, CurveKind::Polyline)->Arg(3000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DragNode, Spline, CurveKind::Spline)->Arg(3000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PassOverNodes, Bezier, CurveKind::Bezier)->Arg(3000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PassOverNodes, Polyline, CurveKind::Polyline)->Arg(3000)->Unit(benchmark::kMillisecond);
// Each round makes the stroke longer, so the number of rounds is fixed: with 300 points at the
// start it ends at 400, however fast the machine is.
BENCHMARK(Scribble)->Arg(300)->Arg(1500)->Unit(benchmark::kMillisecond)->Iterations(100);
