/*
 * Times the same ten thousand closed curves painted through Canvas and through a bare QPainter,
 * then path gradients and dashed strokes through Canvas. Both curve benchmarks hand PaintTiles a
 * callback; it shares 16 tiles out among threads and calls back with a painter moved to the tile
 * and the indices of the curves that meet it. The scene is built once, before timing starts, and
 * is only read after that, so the threads need no lock for it.
 */
#include <atomic>
#include <benchmark/benchmark.h>
#include <thread>

#include "platform/Canvas.h"
#include "platform/PathGradient.h"

namespace {

constexpr int kSize = 2000;
constexpr int kTile = 500;
constexpr int kPathCount = 10000;

struct Scene {
  std::vector<VectorPath> paths;
  std::vector<RectF> extents;
  std::vector<Argb> colours;
};

// Closed curves of eight points and some 60 units across.
const Scene& CurveScene() {
  static const Scene scene = [] {
    Scene made;
    std::uint32_t seed = 1;
    const auto next = [&](int range) {
      // Unsigned arithmetic may wrap, and the fixed first seed makes every run paint the same
      // scene. The upper bits are used because the low bits of such a generator repeat after a
      // short period.
      seed = seed * 1103515245 + 12345;
      return static_cast<float>((seed >> 16) % static_cast<std::uint32_t>(range));
    };
    for (int i = 0; i < kPathCount; ++i) {
      const PointF centre{next(kSize), next(kSize)};
      std::vector<PointF> points;
      for (int k = 0; k < 8; ++k) {
        // The step is an eighth of a turn, so the eight points go round once, each 15 to 39 units
        // from the centre.
        const float radius = 15 + next(25), angle = static_cast<float>(k) * 0.785398f;
        points.push_back(centre + PointF{std::cos(angle), std::sin(angle)} * radius);
      }
      made.paths.emplace_back().AddClosedCurve(points);
      // The margin makes room for the half unit that a pen of width 1 adds outside the path, so a
      // tile that meets only the line still lists the curve.
      made.extents.push_back(made.paths.back().Bounds().Inflated(2, 2));
      made.colours.push_back(0xFF000000 | seed >> 8);
    }
    return made;
  }();
  return scene;
}

void PaintTiles(int threadCount, const std::function<void(QPainter&, const std::vector<size_t>&)>& paint) {
  constexpr int kColumns = kSize / kTile;
  // The images outlive the call, so later rounds paint into memory that is already there.
  static std::vector<QImage> tiles(kColumns * kColumns);
  const Scene& scene = CurveScene();
  std::atomic<int> next = 0;
  const auto work = [&] {
    // Taking the index and raising it is one atomic step, so no two threads get the same tile.
    for (int i = next++; i < kColumns * kColumns; i = next++) {
      QImage& tile = tiles[static_cast<size_t>(i)];
      if (tile.isNull()) tile = QImage(kTile, kTile, QImage::Format_ARGB32_Premultiplied);
      tile.fill(Qt::white);
      // Tile 6 is in column 2 and row 1, so its area starts at (1000, 500).
      const QRectF area(i % kColumns * kTile, i / kColumns * kTile, kTile, kTile);
      std::vector<size_t> visible;
      // Indices are gathered in ascending order, which keeps the stacking of overlapping curves
      // alike in all tiles.
      for (size_t k = 0; k < scene.extents.size(); ++k) {
        const RectF& extent = scene.extents[k];
        if (area.intersects({extent.x, extent.y, extent.width, extent.height})) visible.push_back(k);
      }
      QPainter painter(&tile);
      painter.translate(-area.topLeft());
      paint(painter, visible);
    }
  };
  // Declared after the counter and the lambda, the threads are joined before either goes away, and
  // before the function returns.
  std::vector<std::jthread> threads;
  // Counting starts at 1 because the calling thread works too: an argument of 1 starts no thread.
  for (int i = 1; i < threadCount; ++i) threads.emplace_back(work);
  work();
}

void CurvesByCanvas(benchmark::State& state) {
  const Scene& scene = CurveScene();
  for (auto _ : state)
    PaintTiles(static_cast<int>(state.range(0)), [&](QPainter& painter, const std::vector<size_t>& visible) {
      Canvas canvas(painter);
      for (const size_t i : visible) {
        canvas.Fill(scene.paths[i], SolidBrush{scene.colours[i]});
        canvas.Stroke(scene.paths[i], Pen(0xFF000000, 1));
      }
    });
}
// Real time is what counts here, as the processor time of the calling thread would leave out the
// other seven.
BENCHMARK(CurvesByCanvas)->Arg(1)->Arg(8)->Unit(benchmark::kMillisecond)->UseRealTime();

// What the canvas is measured by: the toolkit alone.
void CurvesByPainter(benchmark::State& state) {
  const Scene& scene = CurveScene();
  for (auto _ : state)
    PaintTiles(static_cast<int>(state.range(0)), [&](QPainter& painter, const std::vector<size_t>& visible) {
      painter.setRenderHint(QPainter::Antialiasing);
      const QPen pen(Qt::black, 1, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin);
      for (const size_t i : visible) {
        // The conversion is part of the timed work.
        const QPainterPath path = scene.paths[i].ToPainterPath();
        painter.fillPath(path, ToQColor(scene.colours[i]));
        painter.strokePath(path, pen);
      }
    });
}
BENCHMARK(CurvesByPainter)->Arg(1)->Arg(8)->Unit(benchmark::kMillisecond)->UseRealTime();

void PathGradient(benchmark::State& state) {
  QImage image(500, 500, QImage::Format_ARGB32_Premultiplied);
  VectorPath path;
  path.AddEllipse({0, 0, 500, 500});
  PathGradientBrush brush(path, 0xFF2040D0, 0xFFFFFFFF);
  if (state.range(0) != 0) brush.focusScale = {0.3f, 0.6f};
  for (auto _ : state) {
    QPainter painter(&image);
    Canvas(painter).Fill(path, brush);
  }
}
BENCHMARK(PathGradient)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void DashedCurves(benchmark::State& state) {
  const Scene& scene = CurveScene();
  QImage image(kSize, kSize, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  Pen pen(0xFF000000, 1);
  pen.dashes = Dashes::kDash;
  for (auto _ : state) {
    QPainter painter(&image);
    Canvas canvas(painter);
    for (size_t i = 0; i < 1000; ++i) canvas.Stroke(scene.paths[i], pen);
  }
}
BENCHMARK(DashedCurves)->Unit(benchmark::kMillisecond);

}  // namespace
