/*
 * Times saving and opening documents of many objects, and writing them as PDF and as a picture.
 * For ten thousand plain shapes the work can be told apart: CopyFile and ReadFileBytes move the
 * finished bytes alone, PackShapes makes the bytes without a file, and SaveShapes and OpenShapes
 * do the whole. Documents and temporary folders are made before each loop, and a folder goes with
 * its contents when the benchmark ends.
 */
#include <benchmark/benchmark.h>

#include <QFile>
#include <QSaveFile>
#include <QTemporaryDir>

#include "MixedPage.h"
#include "document/NativeFile.h"
#include "document/PdfOutput.h"
#include "interchange/PagePicture.h"
#include "objects/shape/DrawObject.h"

namespace {

DocumentContents ManyShapes() {
  std::vector<ObjectPtr> shapes;
  for (int i = 0; i < 10'000; ++i) {
    // A hundred shapes stand in a row, in cells of 8 by 11 with a gap of one unit. Shape 250
    // starts at (400, 22).
    const int x = i % 100 * 8, y = i / 100 * 11;
    const auto shape = std::make_shared<CDrawObject>(ShapeIdentity(), Rect{x, y, x + 7, y + 10});
    shape->SettleOnPage();
    shapes.push_back(shape);
  }
  DocumentContents contents;
  contents.pages.push_back({std::make_shared<const PageState>(PageProperties(), std::move(shapes)), {}});
  return contents;
}

// What any program needs to put so many bytes safely on the disk.
void CopyFile(benchmark::State& state) {
  const QTemporaryDir folder;
  const QByteArray bytes = WriteDocument(ManyShapes());
  for (auto _ : state) {
    // QSaveFile writes to a temporary file and puts it in place of the target on commit; without
    // the commit the bytes would be dropped. A new one is needed for each round.
    QSaveFile file(folder.filePath("copy"));
    file.open(QIODevice::WriteOnly);
    file.write(bytes);
    file.commit();
  }
}
BENCHMARK(CopyFile)->Unit(benchmark::kMillisecond);

void ReadFileBytes(benchmark::State& state) {
  const QTemporaryDir folder;
  SaveDocumentFile(ManyShapes(), folder.filePath("many.kqf"));
  for (auto _ : state) {
    QFile file(folder.filePath("many.kqf"));
    file.open(QIODevice::ReadOnly);
    // Without DoNotOptimize the compiler could treat the unused result as needless work.
    benchmark::DoNotOptimize(file.readAll());
  }
}
BENCHMARK(ReadFileBytes)->Unit(benchmark::kMillisecond);

void SaveShapes(benchmark::State& state) {
  const QTemporaryDir folder;
  const DocumentContents contents = ManyShapes();
  // From the second round on, a file of that name is already there to be replaced.
  for (auto _ : state) SaveDocumentFile(contents, folder.filePath("many.kqf"));
}
BENCHMARK(SaveShapes)->Unit(benchmark::kMillisecond);

void PackShapes(benchmark::State& state) {
  const DocumentContents contents = ManyShapes();
  for (auto _ : state) benchmark::DoNotOptimize(WriteDocument(contents));
}
BENCHMARK(PackShapes)->Unit(benchmark::kMillisecond);

void OpenShapes(benchmark::State& state) {
  const QTemporaryDir folder;
  SaveDocumentFile(ManyShapes(), folder.filePath("many.kqf"));
  // The opened document is a temporary, so freeing it is timed as well.
  for (auto _ : state) benchmark::DoNotOptimize(LoadDocumentFile(folder.filePath("many.kqf")));
}
BENCHMARK(OpenShapes)->Unit(benchmark::kMillisecond);

// The benchmark's argument is the number of objects. The page is built here, so callers have to do
// this outside their timed loop.
DocumentContents MixedDocument(const benchmark::State& state) {
  DocumentContents contents;
  contents.pages.push_back({MixedPage(static_cast<int>(state.range())), {}});
  return contents;
}

void SaveMixed(benchmark::State& state) {
  const QTemporaryDir folder;
  const DocumentContents contents = MixedDocument(state);
  for (auto _ : state) SaveDocumentFile(contents, folder.filePath("mixed.kqf"));
}
BENCHMARK(SaveMixed)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);

void OpenMixed(benchmark::State& state) {
  const QTemporaryDir folder;
  SaveDocumentFile(MixedDocument(state), folder.filePath("mixed.kqf"));
  for (auto _ : state) benchmark::DoNotOptimize(LoadDocumentFile(folder.filePath("mixed.kqf")));
}
BENCHMARK(OpenMixed)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);

void PdfOfMixed(benchmark::State& state) {
  const QTemporaryDir folder;
  const DocumentContents contents = MixedDocument(state);
  // Each round writes the same file name, so the folder does not fill up with copies.
  for (auto _ : state) WritePdf(contents, QStringLiteral("Mixed"), folder.filePath("mixed.pdf"));
}
BENCHMARK(PdfOfMixed)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);

void PictureOfMixed(benchmark::State& state) {
  const QTemporaryDir folder;
  const Page page(MixedPage(static_cast<int>(state.range())));
  for (auto _ : state) WritePicture(page, {}, {}, folder.filePath("mixed.png"));
}
BENCHMARK(PictureOfMixed)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);

}  // namespace
