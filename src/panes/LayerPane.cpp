#include "panes/LayerPane.h"

#include <QAction>
#include <QGridLayout>
#include <QHeaderView>
#include <QMouseEvent>
#include <QPushButton>
#include <QTimer>

#include "controls/FormDialog.h"
#include "controls/Icons.h"
#include "controls/Messages.h"
#include "document/editing/LayerEditing.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

enum Column { kVisible, kLocked, kName, kColumnCount };
constexpr int kIconColumnWidth = 28;

// Which of the page's slots a row stands for.
int SlotOf(const QTreeWidgetItem& row) { return row.data(kName, Qt::UserRole).toInt(); }

QTreeWidgetItem* MakeRow(int slot, const Layer& layer) {
  auto* row = new QTreeWidgetItem;
  row->setIcon(kVisible,
               ThemeIcon(layer.visible ? QStringLiteral("view-visible") : QStringLiteral("view-hidden")));
  row->setToolTip(kVisible, layer.visible ? QObject::tr("Hide the layer") : QObject::tr("Show the layer"));
  row->setIcon(kLocked,
               ThemeIcon(layer.locked ? QStringLiteral("object-locked") : QStringLiteral("object-unlocked")));
  row->setToolTip(kLocked, layer.locked ? QObject::tr("Unlock the layer") : QObject::tr("Lock the layer"));
  for (const Column icon : {kVisible, kLocked})
    row->setData(icon, Qt::AccessibleTextRole, row->toolTip(icon));
  row->setText(kName, layer.name);
  row->setData(kName, Qt::UserRole, slot);
  return row;
}

int CountOn(const Page& page, int layer) {
  return static_cast<int>(std::ranges::count(page.State().Objects(), layer,
                                             [](const ObjectPtr& object) { return object->m_layerIndex; }));
}

// A click on eye or lock means only the layer it stands beside, not the one to draw on.
class LayerList final : public QTreeWidget {
public:
  explicit LayerList(std::function<void(const QTreeWidgetItem&, int column)> toggle)
      : m_toggle(std::move(toggle)) {}

protected:
  // F2 asks for the name as a double click does. Else it would mean a folder that shows beside.
  bool event(QEvent* event) override {
    const bool isKey = event->type() == QEvent::ShortcutOverride || event->type() == QEvent::KeyPress;
    if (!isKey || static_cast<QKeyEvent*>(event)->key() != Qt::Key_F2) return QTreeWidget::event(event);
    event->accept();
    if (event->type() == QEvent::KeyPress && currentItem()) emit itemDoubleClicked(currentItem(), kName);
    return true;
  }
  void mousePressEvent(QMouseEvent* event) override {
    const QTreeWidgetItem* row = itemAt(event->pos());
    const int column = columnAt(event->pos().x());
    if (row && column >= 0 && column < kName && event->button() == Qt::LeftButton)
      m_toggle(*row, column);
    else
      QTreeWidget::mousePressEvent(event);
  }
  void mouseDoubleClickEvent(QMouseEvent* event) override {
    const int column = columnAt(event->pos().x());
    // The toolkit forgets the first click when it chose the layer, as all rows are new since then.
    if (QTreeWidgetItem* row = itemAt(event->pos()); row && column == kName)
      emit itemDoubleClicked(row, column);
    else
      mousePressEvent(event);
  }

private:
  const std::function<void(const QTreeWidgetItem&, int column)> m_toggle;
};

}  // namespace

CLayerManagerDlg::CLayerManagerDlg(Workspace& workspace) : Pane(workspace) {
  m_pageName = new QLabel;
  m_pageName->setTextFormat(Qt::PlainText);
  m_pageName->setObjectName(QStringLiteral("1904"));
  // A long name makes no room for itself.
  m_pageName->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
  m_list = new LayerList([this](const QTreeWidgetItem& row, int column) {
    m_workspace.Try([&] { OnClickLayerList(row, column); });
  });
  m_list->setObjectName(QStringLiteral("1080"));
  m_list->setColumnCount(kColumnCount);
  m_list->setHeaderHidden(true);
  m_list->setRootIsDecorated(false);
  m_list->header()->setMinimumSectionSize(kIconColumnWidth);
  m_list->header()->setSectionResizeMode(kVisible, QHeaderView::Fixed);
  m_list->header()->setSectionResizeMode(kLocked, QHeaderView::Fixed);
  m_list->setColumnWidth(kVisible, kIconColumnWidth);
  m_list->setColumnWidth(kLocked, kIconColumnWidth);

  auto* layout = new QGridLayout(this);
  layout->addWidget(m_pageName, 0, 0, 1, 2);
  layout->addWidget(m_list, 1, 0, 1, 2);
  const auto addButton = [&](int id, const QString& text, int line, int column, auto press) {
    auto* button = new QPushButton(text);
    button->setObjectName(QString::number(id));
    layout->addWidget(button, line, column);
    WhenUsed(button, &QPushButton::clicked, press);
    return button;
  };
  m_add = addButton(1081, tr("Add"), 2, 0, [this] { OnAdd(); });
  addButton(1084, tr("Rename"), 2, 1, [this] { OnRename(); });
  m_duplicate = addButton(1905, tr("Duplicate"), 3, 0,
                          [this] { DuplicateLayer(m_workspace.ActivePage(), CurrentLayer()); });
  addButton(1004, tr("Delete"), 3, 1, [this] { OnDelete(); });

  // The arrow keys choose a layer, too.
  WhenUsed(m_list, &QTreeWidget::currentItemChanged,
           [this](const QTreeWidgetItem* row, const QTreeWidgetItem*) {
             if (row) ChooseLayer(m_workspace.ActivePage(), SlotOf(*row));
           });
  WhenUsed(m_list, &QTreeWidget::itemDoubleClicked, [this](const QTreeWidgetItem*, int column) {
    if (column == kName) OnRename();
  });
  auto* deletion = new QAction(m_list);
  deletion->setShortcut(QKeySequence::Delete);
  deletion->setShortcutContext(Qt::WidgetShortcut);
  WhenUsed(deletion, &QAction::triggered, [this] { OnDelete(); });
  m_list->addAction(deletion);
  connect(&workspace.View(), &CKaliqView::PageChanged, this, &CLayerManagerDlg::UpdateSoon);
  FillLayerList();
}

int CLayerManagerDlg::CurrentLayer() const { return m_workspace.ActivePage().Properties().currentLayer; }

void CLayerManagerDlg::UpdateSoon() {
  if (std::exchange(m_isUpdateDue, true)) return;
  QTimer::singleShot(0, this, &CLayerManagerDlg::FillLayerList);
}

void CLayerManagerDlg::FillLayerList() {
  m_isUpdateDue = false;
  const PageProperties& page = m_workspace.ActivePage().Properties();
  // Objects come and go more often, and with every move of a drag.
  if (m_shown == page) return;
  m_shown = page;
  m_pageName->setText(page.name);
  m_pageName->setToolTip(ToolTipOf(page.name));
  const QSignalBlocker blocker(m_list);
  m_list->clear();
  for (int slot = 0; slot < PageProperties::kLayerCount; ++slot) {
    const Layer& layer = page.layers[static_cast<size_t>(slot)];
    if (!layer.inUse) continue;
    QTreeWidgetItem* row = MakeRow(slot, layer);
    m_list->addTopLevelItem(row);
    if (slot == page.currentLayer) m_list->setCurrentItem(row);
  }
  const bool hasRoom = LayerCount(page) < PageProperties::kLayerCount;
  m_add->setEnabled(hasRoom);
  m_duplicate->setEnabled(hasRoom);
}

void CLayerManagerDlg::OnClickLayerList(const QTreeWidgetItem& row, int column) {
  Page& page = m_workspace.ActivePage();
  const int slot = SlotOf(row);
  const Layer& layer = page.Properties().layers[static_cast<size_t>(slot)];
  if (column == kVisible) SetLayerVisible(page, slot, !layer.visible);
  if (column == kLocked) SetLayerLocked(page, slot, !layer.locked);
}

void CLayerManagerDlg::OnAdd() {
  Page& page = m_workspace.ActivePage();
  AddLayer(page);
  const QString& current = page.Properties().layers[static_cast<size_t>(CurrentLayer())].name;
  m_workspace.ShowStatus(
      tr("New objects still go to \"%1\". Click another layer to draw there.").arg(current));
}

// Who clicked the layer to draw there may mean what is selected.
void CLayerManagerDlg::OnDelete() {
  Page& page = m_workspace.ActivePage();
  const int layer = CurrentLayer(), count = CountOn(page, layer);
  if (layer == 0 && count == 0) return m_workspace.ShowStatus(tr("The first layer always stays."));
  const QString question =
      layer == 0 ? tr("The first layer always stays. Delete the %n object(s) on it?", nullptr, count)
                 : tr("Delete \"%1\" with the %n object(s) on it?", nullptr, count)
                       .arg(page.Properties().layers[static_cast<size_t>(layer)].name);
  if (count == 0 || Ask(window(), window()->windowTitle(), question, QMessageBox::No) == QMessageBox::Yes)
    DeleteLayer(page, layer);
}

void CLayerManagerDlg::OnRename() {
  Page& page = m_workspace.ActivePage();
  const int slot = CurrentLayer();
  QString name = page.Properties().layers[static_cast<size_t>(slot)].name;
  if (AskForName(this, tr("Text Input Dialog"), "Layer name:", name)) RenameLayer(page, slot, name);
}
