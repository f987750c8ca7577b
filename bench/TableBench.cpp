#include <benchmark/benchmark.h>

#include <QImage>

#include "document/PageState.h"
#include "objects/table/TableObject.h"

// 100 rows and 50 columns of figures, painted whole by one thread.
static void PaintFiveThousandCells(benchmark::State& state) {
  constexpr int kRows = 100, kColumns = 50;
  CTableObject table(static_cast<TableShapeId>(state.range(0)), kRows, kColumns,
                     {0, 0, kColumns * 40, kRows * 20});
  for (size_t i = 0; i < table.Cells().size(); ++i) table.Cells()[i].text = QString::number(i * 7919 % 10000);
  table.SettleOnPage();
  QImage picture(2000, 2000, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::white);
  QPainter painter(&picture);
  Canvas canvas(painter);
  const PageState page;
  for (auto _ : state) table.Render(canvas, page);
}
BENCHMARK(PaintFiveThousandCells)->Arg(2)->Arg(TableShape::kPlainTable)->Unit(benchmark::kMillisecond);
