#include "app/CustomizeDlg.h"

#include <QDialogButtonBox>
#include <QGridLayout>
#include <QInputDialog>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>

#include "commands/CommandTable.h"
#include "commands/CommandTexts.h"
#include "controls/Icons.h"

namespace {

constexpr int kCommandRole = Qt::UserRole;

}  // namespace

CustomizeDlg::CustomizeDlg(UserToolBars& bars, QWidget* parent)
    : QDialog(parent),
      m_bars(bars),
      m_commands(new QTreeWidget),
      m_names(new QComboBox),
      m_content(new QListWidget) {
  setObjectName(QStringLiteral("CustomizeDlg"));
  setWindowTitle(tr("Customize"));
  setAttribute(Qt::WA_DeleteOnClose);
  resize(680, 460);
  m_commands->setObjectName(QStringLiteral("Commands"));
  m_commands->setHeaderHidden(true);
  AddCommands(m_commands->invisibleRootItem(), MainMenu());
  m_content->setObjectName(QStringLiteral("ToolBarCommands"));
  m_content->setDragDropMode(QAbstractItemView::InternalMove);

  auto* grid = new QGridLayout(this);
  grid->setColumnStretch(0, 1);
  grid->setColumnStretch(2, 1);
  const auto button = [this](const QString& text, void (CustomizeDlg::*act)(), bool needsBar) {
    auto* widget = new QPushButton(text);
    widget->setAutoDefault(false);
    connect(widget, &QPushButton::clicked, this, act);
    if (needsBar) m_needBar += widget;
    return widget;
  };
  auto* middle = new QVBoxLayout;
  middle->addStretch(1);
  middle->addWidget(button(tr("&Add"), &CustomizeDlg::AddChosenCommand, true));
  middle->addWidget(button(tr("&Remove"), &CustomizeDlg::RemoveChosenCommand, true));
  middle->addStretch(1);
  auto* barButtons = new QHBoxLayout;
  barButtons->addWidget(button(tr("&New..."), &CustomizeDlg::NewBar, false));
  barButtons->addWidget(button(tr("Re&name..."), &CustomizeDlg::RenameBar, true));
  barButtons->addWidget(button(tr("&Delete"), &CustomizeDlg::DeleteBar, true));
  grid->addWidget(new QLabel(tr("Commands:")), 0, 0);
  grid->addWidget(m_commands, 1, 0, 3, 1);
  grid->addLayout(middle, 1, 1, 3, 1);
  grid->addWidget(new QLabel(tr("Toolbar:")), 0, 2);
  grid->addWidget(m_names, 1, 2);
  grid->addWidget(m_content, 2, 2);
  grid->addLayout(barButtons, 3, 2);
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Close);
  buttons->button(QDialogButtonBox::Close)->setAutoDefault(false);
  grid->addWidget(buttons, 4, 0, 1, 3);

  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  connect(m_names, &QComboBox::currentIndexChanged, this, &CustomizeDlg::ShowBarCommands);
  connect(m_commands, &QTreeWidget::itemDoubleClicked, this, &CustomizeDlg::AddChosenCommand);
  connect(m_content->model(), &QAbstractItemModel::rowsMoved, this, &CustomizeDlg::TakeOrder);
  ShowBars(0);
}

// Enter means the button or the command that has the keyboard.
void CustomizeDlg::keyPressEvent(QKeyEvent* event) {
  if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter) return QDialog::keyPressEvent(event);
  if (auto* button = qobject_cast<QPushButton*>(focusWidget())) button->click();
  if (m_commands->hasFocus()) AddChosenCommand();
}

void CustomizeDlg::AddCommands(QTreeWidgetItem* parent, const std::vector<MenuItem>& menu) {
  for (const MenuItem& item : menu) {
    if (item.IsPopup()) {
      AddCommands(new QTreeWidgetItem(parent, {PlainText(tr(item.text.c_str()))}), item.items);
    } else if (const Command* command = FindCommand(item.command)) {
      auto* row = new QTreeWidgetItem(parent, {CommandName(*command)});
      row->setIcon(0, ThemeIcon(QString::fromLatin1(command->icon)));
      row->setData(0, kCommandRole, static_cast<int>(command->id));
    }
  }
}

void CustomizeDlg::ShowBars(int current) {
  {
    const QSignalBlocker blocker(m_names);
    m_names->clear();
    for (const ToolBarSetup& setup : m_bars.Setups()) m_names->addItem(setup.name);
    m_names->setCurrentIndex(std::min(current, m_names->count() - 1));
  }
  ShowBarCommands();
}

void CustomizeDlg::ShowBarCommands() {
  m_content->clear();
  const int bar = m_names->currentIndex();
  for (QWidget* widget : m_needBar) widget->setEnabled(bar >= 0);
  if (bar < 0) return;
  for (const CommandId id : m_bars.Setups()[bar].commands) {
    const Command* command = FindCommand(id);
    if (!command) continue;
    auto* row =
        new QListWidgetItem(ThemeIcon(QString::fromLatin1(command->icon)), CommandName(*command), m_content);
    row->setData(kCommandRole, static_cast<int>(id));
  }
}

template <class Change>
void CustomizeDlg::ChangeCurrent(Change change) {
  QList<ToolBarSetup> setups = m_bars.Setups();
  change(setups[m_names->currentIndex()]);
  m_bars.Change(setups);
  ShowBars(m_names->currentIndex());
}

void CustomizeDlg::NewBar() {
  QList<ToolBarSetup> setups = m_bars.Setups();
  if (setups.size() == UserToolBars::kMostToolBars) return;
  const QString name = QInputDialog::getText(this, tr("New Toolbar"), tr("Toolbar Name:"), QLineEdit::Normal,
                                             tr("Toolbar %1").arg(setups.size() + 1));
  if (name.isEmpty()) return;
  setups += ToolBarSetup{name, {}};
  m_bars.Change(setups);
  ShowBars(static_cast<int>(setups.size()) - 1);
}

void CustomizeDlg::RenameBar() {
  const QString name = QInputDialog::getText(this, tr("Rename Toolbar"), tr("Toolbar Name:"),
                                             QLineEdit::Normal, m_names->currentText());
  if (!name.isEmpty()) ChangeCurrent([&](ToolBarSetup& setup) { setup.name = name; });
}

void CustomizeDlg::DeleteBar() {
  QList<ToolBarSetup> setups = m_bars.Setups();
  setups.removeAt(m_names->currentIndex());
  m_bars.Change(setups);
  ShowBars(0);
}

void CustomizeDlg::AddChosenCommand() {
  const QTreeWidgetItem* chosen = m_commands->currentItem();
  const CommandId id{chosen ? chosen->data(0, kCommandRole).toInt() : 0};
  if (id != CommandId::None && m_names->currentIndex() >= 0)
    ChangeCurrent([id](ToolBarSetup& setup) {
      // A bar shows it once.
      if (!setup.commands.contains(id)) setup.commands += id;
    });
}

void CustomizeDlg::RemoveChosenCommand() {
  if (m_content->currentRow() < 0) return;
  delete m_content->takeItem(m_content->currentRow());
  TakeOrder();
}

void CustomizeDlg::TakeOrder() {
  QList<CommandId> commands;
  for (int i = 0; i < m_content->count(); ++i)
    commands += CommandId(m_content->item(i)->data(kCommandRole).toInt());
  QList<ToolBarSetup> setups = m_bars.Setups();
  setups[m_names->currentIndex()].commands = commands;
  m_bars.Change(setups);
}
