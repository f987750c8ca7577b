#include <benchmark/benchmark.h>

#include <QBuffer>
#include <QImageReader>
#include <QPainter>
#include <QSaveFile>
#include <QTemporaryDir>

#include "document/Document.h"
#include "document/EditStep.h"
#include "document/editing/PhotoEffects.h"
#include "objects/image/PixelEdits.h"
#include "platform/LibraryFolders.h"
#include "platform/Parallel.h"

// Photos of 12 megapixels, shown 600 page units wide.

namespace {

constexpr int kPhotos = 10;
constexpr float kPixelsPerUnit = 4000 / 600.0f;

QImage MakePhoto() {
  QImage photo(4000, 3000, QImage::Format_ARGB32);
  QPainter painter(&photo);
  painter.setRenderHint(QPainter::Antialiasing);
  QLinearGradient sky(0, 0, 0, 3000);
  sky.setColorAt(0, QColor(70, 130, 210));
  sky.setColorAt(1, QColor(250, 220, 170));
  painter.fillRect(photo.rect(), sky);
  for (int i = 0; i < 3000; ++i) {
    painter.setPen(QPen(QColor::fromHsv(i * 37 % 360, 80, 120 + i % 100), 3 + i % 9));
    painter.drawEllipse(QPoint(i * 7919 % 4000, i * 104729 % 3000), 20 + i % 90, 10 + i % 70);
  }
  painter.end();
  return photo;
}

// A file that nobody has looked at yet.
QByteArray NewFile() {
  static const QByteArray file = [] {
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    MakePhoto().save(&buffer, "JPG", 92);
    return buffer.data();
  }();
  static std::atomic<int> number = 0;
  return file + QByteArray::number(++number);
}

std::vector<PictureFile> NewPhotos() {
  std::vector<PictureFile> photos;
  for (int i = 0; i < kPhotos; ++i) photos.emplace_back(QStringLiteral("photo.jpg"), NewFile());
  return photos;
}

// What any program needs to see them.
void DecodePhotos(benchmark::State& state) {
  const std::vector<PictureFile> photos = NewPhotos();
  for (auto _ : state)
    ParallelFor(kPhotos, 1, [&](int begin, int end) {
      for (int i = begin; i < end; ++i) {
        QBuffer buffer;
        buffer.setData(photos[i].Bytes());
        buffer.open(QIODevice::ReadOnly);
        benchmark::DoNotOptimize(QImageReader(&buffer).read());
      }
    });
}
BENCHMARK(DecodePhotos)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

// At most 1.2 times that, however large they are shown: here so many percent of their pixels.
void ShowPhotos(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    const std::vector<PictureFile> photos = NewPhotos();
    state.ResumeTiming();
    ParallelFor(kPhotos, 1, [&](int begin, int end) {
      for (int i = begin; i < end; ++i)
        benchmark::DoNotOptimize(photos[i].Load(static_cast<double>(state.range(0)) / 100).PaintView());
    });
  }
}
BENCHMARK(ShowPhotos)
    ->Arg(12)
    ->Arg(100)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

PictureFile Paper() {
  QImage paper(512, 512, QImage::Format_RGB32);
  for (int y = 0; y < paper.height(); ++y)
    for (int x = 0; x < paper.width(); ++x) paper.setPixel(x, y, qRgb(x * y % 256, x % 256, y % 256));
  return {QStringLiteral("paper.png"), paper};
}

// On eight cores at most 100 ms for filters of 3 x 3 pixels and 500 ms for all others.
const std::vector<PixelEdit>& Edits() {
  using K = PixelEditKind;
  const auto kernel = [](const std::array<int, 11>& values) {
    return PixelEdit{K::Kernel, std::vector<float>(values.begin(), values.end())};
  };
  static const std::vector<PixelEdit> edits{kernel(kSharpen),
                                            kernel(kEdges),
                                            {K::Brightness, {10, 10}},
                                            {K::Saturation, {25}},
                                            {K::Grey},
                                            {K::Balance, {2, 1, 1}},
                                            {K::Bevel},
                                            {K::FadeCircle},
                                            {K::Invert},
                                            {K::Sepia, {30}},
                                            {K::Colorize, {255}},
                                            {K::Posterize, {4}},
                                            {K::Dither},
                                            {K::Noise, {1}},
                                            {K::DecreaseColors},
                                            {K::Smoke, {1}},
                                            {K::Blur},
                                            {K::GaussianBlur},
                                            {K::Median},
                                            {K::Erode, {3}},
                                            {K::Erode, {10}},
                                            {K::Contour},
                                            {K::Engrave},
                                            {K::OilPaint, {10}},
                                            {K::Jitter, {5, 1}},
                                            {K::Distort, {2, 100}},
                                            {K::Distort, {4, 1}},
                                            {K::ClearBackground},
                                            {K::FadeEdges, {1, 1, 1, 1, 400, 2}},
                                            {K::FadeInner, {2000, 1500, 2500, 2}},
                                            {K::FadePart, {2, 1, 1000, 1000, 2000, 1000}},
                                            {K::Pixelate, {67, 1, 1000, 1000, 2000, 1000}},
                                            {K::Frame, {0, 107}},
                                            {K::Texture, {50}, {{Paper(), {}}}}};
  return edits;
}
void EditWholePhoto(benchmark::State& state) {
  static const QImage photo = MakePhoto();
  PixelEdit edit = Edits()[static_cast<size_t>(state.range(0))];
  SetPixelsPerUnit(edit, kPixelsPerUnit);
  state.SetLabel(RowOf(edit.kind).name);
  for (auto _ : state) {
    state.PauseTiming();
    QImage image = photo.copy();
    state.ResumeTiming();
    RowOf(edit.kind).apply(image, edit);
    benchmark::DoNotOptimize(image);
  }
}
BENCHMARK(EditWholePhoto)
    ->DenseRange(0, static_cast<int>(Edits().size()) - 1)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

// A slider is followed within 50 ms.
void SlideOnPhoto(benchmark::State& state) {
  CImageObject image;
  image.Take(PictureFile(QStringLiteral("photo.jpg"), NewFile()));
  image.m_rect = {0, 0, 600, 450};
  image.Load(1 / kPixelsPerUnit);
  PixelEdit edit = Edits()[static_cast<size_t>(state.range(0))];
  state.SetLabel(RowOf(edit.kind).name);
  // Nobody knows these yet.
  static int level = 0;
  for (auto _ : state) {
    image.m_pixelEdits = {{PixelEditKind::Brightness, {1, static_cast<float>(++level % 1000)}}};
    image.EditPixels(edit);
    benchmark::DoNotOptimize(image.Load(1 / kPixelsPerUnit).PaintView());
  }
}
BENCHMARK(SlideOnPhoto)
    ->DenseRange(0, static_cast<int>(Edits().size()) - 1)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

DocumentContents PageWithPhotos() {
  Page page;
  EditStep step(page);
  for (const PictureFile& photo : NewPhotos()) {
    auto image = std::make_unique<CImageObject>();
    image->Take(photo);
    image->m_rect = {0, 0, 600, 450};
    step.Add(std::move(image));
  }
  step.Commit();
  DocumentContents contents;
  contents.pages.push_back({page.SharedState(), {}});
  return contents;
}

// At most 1.3 times what writing as many bytes takes.
void WriteAsManyBytes(benchmark::State& state) {
  const QTemporaryDir folder;
  const QByteArray bytes = WriteDocument(PageWithPhotos());
  for (auto _ : state) {
    QSaveFile file(folder.filePath(QStringLiteral("copy")));
    file.open(QIODevice::WriteOnly | QIODevice::Unbuffered);
    file.write(bytes);
    file.commit();
  }
}
BENCHMARK(WriteAsManyBytes)->Unit(benchmark::kMillisecond)->UseRealTime();

void SavePhotos(benchmark::State& state) {
  const QTemporaryDir folder;
  const DocumentContents contents = PageWithPhotos();
  // Photos become text the first time only.
  WriteDocument(contents);
  for (auto _ : state) SaveDocumentFile(contents, folder.filePath(QStringLiteral("photos.kqf")));
}
BENCHMARK(SavePhotos)->Unit(benchmark::kMillisecond)->UseRealTime();

// What every change brings with it a few seconds later: no more than on a page without photos.
void SecureWorkBesidePhotos(benchmark::State& state) {
  static const QTemporaryDir folder;
  CurrentLibraryRoots().user = folder.path();
  CKaliqDoc document;
  document.SetContents(PageWithPhotos());
  for (auto _ : state) {
    document.SetModified(true);
    document.SecureUnsavedWork();
  }
}
BENCHMARK(SecureWorkBesidePhotos)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
