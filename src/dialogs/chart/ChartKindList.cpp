#include "dialogs/chart/ChartKindList.h"

#include <QListWidget>
#include <QScrollBar>

#include "dialogs/chart/ChartDialogs.h"
#include "objects/chart/ChartTable.h"

FieldEditor MakeChartKindList(const FormField&, const FieldChanged& changed) {
  constexpr QSize kPictureSize{48, 36};
  auto* list = new QListWidget;
  list->setIconSize(kPictureSize);
  list->setMinimumHeight(kPictureSize.height() * 10);
  for (int kind = 0; kind < kChartKindCount; ++kind) {
    QPixmap picture = QPixmap::fromImage(ChartSample(kind, kPictureSize * list->devicePixelRatioF()));
    picture.setDevicePixelRatio(list->devicePixelRatioF());
    list->addItem(new QListWidgetItem(picture, QString::fromUtf8(ChartKinds()[kind].name)));
  }
  // Every name is seen whole.
  list->setMinimumWidth(list->sizeHintForColumn(0) + list->verticalScrollBar()->sizeHint().width() +
                        2 * list->frameWidth());
  QObject::connect(list, &QListWidget::currentRowChanged, list, [changed] { changed(FieldChange::Given); });
  // Also the one that shows.
  QObject::connect(list, &QListWidget::itemClicked, list, [changed] { changed(FieldChange::Given); });
  return {list, [list] { return list->currentRow(); },
          [list](const QVariant& value) {
            const QSignalBlocker silence(list);
            list->setCurrentRow(value.toInt());
            list->scrollToItem(list->currentItem(), QAbstractItemView::PositionAtCenter);
          }};
}
