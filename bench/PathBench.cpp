#include <benchmark/benchmark.h>
#include <cmath>

#include "platform/CurveFitting.h"
#include "platform/PathBooleans.h"

namespace {

constexpr int kShapes = 200;

PointF Scattered(int i) {
  return {static_cast<float>(i * 7919 % 1000), static_cast<float>(i * 104729 % 1000)};
}

VectorPath Star(PointF centre) {
  std::vector<PointF> points;
  for (int i = 0; i < 10; ++i) {
    const float radius = i % 2 ? 40 : 100, angle = static_cast<float>(i) * 0.628319f;
    points.push_back(centre + PointF{std::cos(angle), std::sin(angle)} * radius);
  }
  VectorPath path;
  path.AddPolygon(points);
  return path;
}

VectorPath Disc(PointF centre) {
  VectorPath path;
  path.AddEllipse({centre.x - 80, centre.y - 50, 160, 100});
  return path;
}

std::vector<VectorPath> Many(VectorPath (*make)(PointF)) {
  std::vector<VectorPath> paths;
  for (int i = 0; i < kShapes; ++i) paths.push_back(make(Scattered(i)));
  return paths;
}

void Unite(benchmark::State& state, VectorPath (*make)(PointF)) {
  const std::vector<VectorPath> paths = Many(make);
  for (auto _ : state) benchmark::DoNotOptimize(UnitePaths(paths));
}
BENCHMARK_CAPTURE(Unite, Stars, Star)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Unite, Discs, Disc)->Unit(benchmark::kMillisecond);

// What painting does with the path of one object.
template <class Work>
void OnePath(benchmark::State& state, Work work) {
  const VectorPath path = Disc({500, 500});
  for (auto _ : state) {
    VectorPath changed = path;
    benchmark::DoNotOptimize(work(changed));
  }
}
BENCHMARK_CAPTURE(OnePath, Rotate, [](VectorPath& path) { return path.Rotate(30, {500, 500}), 0; });
BENCHMARK_CAPTURE(OnePath, Flatten, [](VectorPath& path) { return path.Flatten(), 0; });
BENCHMARK_CAPTURE(OnePath, WindingOutline, [](VectorPath& path) { return path.WindingOutline(), 0; });
BENCHMARK_CAPTURE(OnePath, Bounds, [](VectorPath& path) { return path.Bounds(); });
BENCHMARK_CAPTURE(OnePath, Contains, [](VectorPath& path) { return path.Contains({530, 530}); });
BENCHMARK_CAPTURE(OnePath, IsOnLine, [](VectorPath& path) { return path.IsOnLine({530, 530}, 5); });

// The outline of an eraser stroke 400 units long.
void FitStroke(benchmark::State& state) {
  std::vector<PointF> points;
  for (int i = 0; i <= 40; ++i)
    points.push_back({static_cast<float>(8 * i), 30 * std::sin(static_cast<float>(i) * 0.3f)});
  VectorPath line;
  line.AddCurve(points);
  line.Widen(Pen(0xFF000000, 10), 0.03f);
  line.WindingOutline();
  for (auto _ : state) benchmark::DoNotOptimize(FitCurves(line));
}
BENCHMARK(FitStroke)->Unit(benchmark::kMillisecond);

}  // namespace
