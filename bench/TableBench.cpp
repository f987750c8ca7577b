#include <benchmark/benchmark.h>
#include <malloc.h>

#include <QImage>

#include "document/EditStep.h"
#include "objects/table/TableObject.h"
#include "platform/Settings.h"

// 100 rows and 50 columns of figures.

namespace {

constexpr int kRows = 100, kColumns = 50, kCellWidth = 40, kCellHeight = 20;

std::unique_ptr<CTableObject> FiveThousandCells(TableShapeId shapeId) {
  auto table = std::make_unique<CTableObject>(shapeId, kRows, kColumns,
                                              Rect{0, 0, kColumns * kCellWidth, kRows * kCellHeight});
  for (int i = 0; i < kRows * kColumns; ++i)
    table->Cell(i / kColumns, i % kColumns).text = QString::number(i * 7919 % 10000);
  table->SettleOnPage();
  return table;
}

struct Sheet {
  Sheet() { picture.fill(Qt::white); }

  QImage picture{kColumns * kCellWidth, kRows* kCellHeight, QImage::Format_ARGB32_Premultiplied};
  QPainter painter{&picture};
};

// Painted whole by one thread.
void PaintFiveThousandCells(benchmark::State& state) {
  const auto table = FiveThousandCells(static_cast<TableShapeId>(state.range(0)));
  Sheet sheet;
  Canvas canvas(sheet.painter);
  const PageState page;
  for (auto _ : state) table->Render(canvas, page);
}
BENCHMARK(PaintFiveThousandCells)->Arg(2)->Arg(TableShape::kPlainTable)->Unit(benchmark::kMillisecond);

// What the toolkit needs for the lines and texts of the plain table.
void PaintTheSameBare(benchmark::State& state) {
  const auto table = FiveThousandCells(TableShape::kPlainTable);
  const TableGrid grid = table->Grid();
  Sheet sheet;
  QPainter& painter = sheet.painter;
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setFont(ToQFont(table->FontOf({})));
  for (auto _ : state) {
    painter.setPen(QPen(ToQColor(ToArgb(table->m_borderColor)), table->m_borderWidth));
    for (const int x : grid.columnEdges) painter.drawLine(QPointF(x + 0.5, 0), QPointF(x + 0.5, grid.height));
    for (const int y : grid.rowEdges) painter.drawLine(QPointF(0, y + 0.5), QPointF(grid.width, y + 0.5));
    painter.setPen(ToQColor(ToArgb(table->m_contentLetters.m_color)));
    for (int row = 0; row < kRows; ++row) {
      for (int column = 0; column < kColumns; ++column) {
        const Rect cell = grid.Cell(row, column).Inflated(-kCellPadding, 0);
        painter.drawText(QRect(cell.left, cell.top, cell.Width(), cell.Height()),
                         Qt::AlignLeft | Qt::AlignVCenter | Qt::TextWordWrap, table->Cell(row, column).text);
      }
    }
  }
}
BENCHMARK(PaintTheSameBare)->Unit(benchmark::kMillisecond);

// One cell gets other words: time and memory of an undo step.
void ChangeOneOfFiveThousandCells(benchmark::State& state) {
  Page page;
  EditStep step(page);
  const ObjectId id = step.Add(FiveThousandCells(static_cast<TableShapeId>(state.range(0)))).m_id;
  step.Commit();
  int count = 0;
  const auto change = [&] {
    const TablePart part{TablePart::Kind::Cell, ++count % (kRows - 1), 7};
    EditStep edit(page);
    auto& table = edit.Modify<CTableObject>(id);
    table.ReplaceWords(part.Id(), 0, table.TextOf(part).size(),
                       QLatin1String(count % 2 == 0 ? "one" : "two"));
    edit.Commit();
  };
  const auto used = [] { return static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd); };
  const int kept = CurrentSettings().undoSteps;
  // What is measured and placed only once doesn't count.
  change();
  const double before = used();
  for (int i = 1; i < kept; ++i) change();
  state.counters["bytes_each"] = (used() - before) / (kept - 1);
  for (auto _ : state) change();
}
BENCHMARK(ChangeOneOfFiveThousandCells)->Arg(2)->Arg(TableShape::kPlainTable)->Unit(benchmark::kMicrosecond);

}  // namespace
