#include <benchmark/benchmark.h>

#include <QImage>

#include "platform/Blur.h"
#include "platform/Canvas.h"
#include "platform/Identifiers.h"

namespace {

QImage Photo(int width, int height) {
  QImage image(width, height, QImage::Format_ARGB32);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) image.setPixel(x, y, qRgba(x & 255, y & 255, x * y & 255, 255 - (x & 7)));
  return image;
}

// 12 megapixels: at most 50 ms at size 8 on eight cores, and no more than 1.2 times that at size 40.
void BoxAverage(benchmark::State& state) {
  const QImage photo = Photo(4000, 3000);
  for (auto _ : state) {
    QImage image = photo;
    AverageBlurBitmap(image, static_cast<float>(state.range(0)));
    benchmark::DoNotOptimize(image);
  }
}
BENCHMARK(BoxAverage)->Arg(8)->Arg(40)->Unit(benchmark::kMillisecond)->UseRealTime();

// What a soft shadow costs while painting.
void SmallBlur(benchmark::State& state) {
  const QImage shadow = Photo(500, 500);
  for (auto _ : state) {
    QImage image = shadow;
    GaussianBlurBits(image, static_cast<float>(state.range(0)));
    benchmark::DoNotOptimize(image);
  }
}
BENCHMARK(SmallBlur)->Arg(8)->Arg(80)->Unit(benchmark::kMillisecond)->UseRealTime();

// A photo placed on a page is mostly shown at a fraction of its size.
void PaintSmallPhoto(benchmark::State& state) {
  const Picture photo(Photo(4000, 3000));
  QImage page(800, 600, QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&page);
  Canvas canvas(painter);
  for (auto _ : state) canvas.Draw(photo, {0, 0, 400, 300});
}
BENCHMARK(PaintSmallPhoto)->Unit(benchmark::kMillisecond);

// Ten thousand objects are read in less than 60 ms, with an identifier each.
void ObjectIds(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(MakeObjectId());
}
BENCHMARK(ObjectIds);

// Layouts ask for the width of each word at each paint.
void MeasureWord(benchmark::State& state) {
  const Font font{"Arial", 16};
  const QString word = "measured";
  for (auto _ : state) benchmark::DoNotOptimize(MeasureText(font, word));
}
BENCHMARK(MeasureWord);

}  // namespace
