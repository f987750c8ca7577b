#include <benchmark/benchmark.h>

#include <QApplication>

#include "platform/LibraryFolders.h"

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication application(argc, argv);
  CurrentLibraryRoots() = {QStringLiteral(TAVORIN_DATA_FOLDER), {}};
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
