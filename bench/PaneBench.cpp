/*
 * Times opening the drawings pane, from making it until its model has reported as many changes as
 * there are items in sight. Each round starts with a new pane.
 */
#include <benchmark/benchmark.h>

#include <QAbstractItemView>
#include <QApplication>

#include "app/MainFrame.h"
#include "panes/Pane.h"

namespace {

// Until every picture in sight is there.
void OpenBasicShapes(benchmark::State& state) {
  CMainFrame frame;
  const PaneDescriptor& descriptor = DescriptorOf(PaneId::Drawings);
  for (auto _ : state) {
    const std::unique_ptr<Pane> pane(descriptor.make(frame));
    pane->resize(310, 1000);
    pane->show();
    auto& list = *pane->findChild<QAbstractItemView*>();
    int arrived = 0;
    // Connected before the grab, as the painting it causes may already bring changes, which would
    // otherwise go uncounted.
    QObject::connect(list.model(), &QAbstractItemModel::dataChanged, pane.get(), [&] { ++arrived; });
    list.grab();
    int inSight = 0;
    for (int row = 0; row < list.model()->rowCount(); ++row) {
      const QModelIndex index = list.model()->index(row, 0);
      const bool isItem = index.flags() & Qt::ItemIsSelectable;
      // Rows that cannot be selected are left out, and so are items outside the viewport.
      inSight += isItem && list.visualRect(index).intersects(list.viewport()->rect());
    }
    while (arrived < inSight) QApplication::processEvents();
    state.counters["pictures"] = inSight;
  }
}
BENCHMARK(OpenBasicShapes)->Unit(benchmark::kMillisecond);

}  // namespace
