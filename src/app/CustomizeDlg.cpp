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

// None is a line between buttons.
QListWidgetItem* MakeRow(CommandId id) {
  const Command* command = FindCommand(id);
  auto* row = new QListWidgetItem(command ? CommandName(*command) : QObject::tr("Separator"));
  if (command) row->setIcon(ThemeIcon(QString::fromLatin1(command->icon)));
  row->setData(kCommandRole, static_cast<int>(id));
  return row;
}

// Of the user's own, if there are any.
int FirstBar(const QList<ToolBarSetup>& setups) {
  const auto own = std::ranges::find_if(setups, &ToolBarSetup::IsOwn);
  return own == setups.end() ? 0 : static_cast<int>(own - setups.begin());
}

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
  // Not all of these stand in a menu.
  const ToolBarSetup& program = bars.Setups().first();
  MenuItem toolBox{CommandId::None, program.name.toStdString()};
  for (const CommandId id : program.usual) toolBox.items.push_back({id, {}});
  AddCommands(m_commands->invisibleRootItem(), {toolBox});
  auto* line = new QTreeWidgetItem(m_commands, {tr("Separator")});
  line->setData(0, kCommandRole, static_cast<int>(CommandId::None));
  m_content->setObjectName(QStringLiteral("ToolBarCommands"));
  m_content->setDragDropMode(QAbstractItemView::InternalMove);

  auto* grid = new QGridLayout(this);
  grid->setColumnStretch(0, 1);
  grid->setColumnStretch(2, 1);
  const auto button = [this](const QString& text, void (CustomizeDlg::*act)()) {
    auto* widget = new QPushButton(text);
    widget->setAutoDefault(false);
    connect(widget, &QPushButton::clicked, this, act);
    return widget;
  };
  auto* middle = new QVBoxLayout;
  middle->addStretch(1);
  middle->addWidget(button(tr("&Add"), &CustomizeDlg::AddChosenCommand));
  middle->addWidget(button(tr("&Remove"), &CustomizeDlg::RemoveChosenCommand));
  middle->addStretch(1);
  auto* barButtons = new QHBoxLayout;
  barButtons->addWidget(button(tr("&New..."), &CustomizeDlg::NewBar));
  m_forOwnBars = {button(tr("Re&name..."), &CustomizeDlg::RenameBar),
                  button(tr("&Delete"), &CustomizeDlg::DeleteBar)};
  for (QWidget* widget : m_forOwnBars) barButtons->addWidget(widget);
  m_reset = button(tr("Re&set"), &CustomizeDlg::ResetBar);
  barButtons->addWidget(m_reset);
  grid->addWidget(new QLabel(tr("Commands:")), 0, 0);
  grid->addWidget(m_commands, 1, 0, 3, 1);
  grid->addLayout(middle, 1, 1, 3, 1);
  grid->addWidget(new QLabel(tr("Toolbar:")), 0, 2);
  grid->addWidget(m_names, 1, 2);
  grid->addWidget(m_content, 2, 2);
  grid->addLayout(barButtons, 3, 2);
  auto* hint = new QLabel(
      tr("Buttons can also be dragged on the toolbars and off them: now, or with Alt held at any time."));
  hint->setWordWrap(true);
  grid->addWidget(hint, 4, 0, 1, 2);
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Close);
  buttons->button(QDialogButtonBox::Close)->setAutoDefault(false);
  grid->addWidget(buttons, 4, 2);

  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  connect(m_names, &QComboBox::currentIndexChanged, this, &CustomizeDlg::ShowBarCommands);
  connect(m_commands, &QTreeWidget::itemDoubleClicked, this, &CustomizeDlg::AddChosenCommand);
  connect(m_content->model(), &QAbstractItemModel::rowsMoved, this, &CustomizeDlg::TakeOrder);
  connect(&bars, &UserToolBars::ButtonMoved, this, [this] { ShowBars(m_names->currentIndex()); });
  ShowBars(FirstBar(bars.Setups()));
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
  const ToolBarSetup& bar = m_bars.Setups()[m_names->currentIndex()];
  for (QWidget* widget : m_forOwnBars) widget->setEnabled(bar.IsOwn());
  m_reset->setEnabled(!bar.IsOwn());
  m_content->clear();
  for (const CommandId id : bar.commands) m_content->addItem(MakeRow(id));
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
  const qsizetype own = std::ranges::count_if(setups, &ToolBarSetup::IsOwn);
  if (own == UserToolBars::kMostOwn) return;
  const QString name = QInputDialog::getText(this, tr("New Toolbar"), tr("Toolbar Name:"), QLineEdit::Normal,
                                             tr("Toolbar %1").arg(own + 1));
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
  ShowBars(FirstBar(setups));
}

void CustomizeDlg::ResetBar() {
  ChangeCurrent([](ToolBarSetup& setup) { setup.commands = setup.usual; });
}

void CustomizeDlg::AddChosenCommand() {
  const QTreeWidgetItem* chosen = m_commands->currentItem();
  const QVariant id = chosen ? chosen->data(0, kCommandRole) : QVariant();
  // A menu has none.
  if (!id.isValid()) return;
  const int place = m_content->selectedItems().isEmpty() ? m_content->count() : m_content->currentRow() + 1;
  // A bar shows a command once, and lines as often as wanted.
  for (int i = 0; i < m_content->count() && id.toInt(); ++i)
    if (m_content->item(i)->data(kCommandRole) == id) return m_content->setCurrentRow(i);
  m_content->insertItem(place, MakeRow(CommandId(id.toInt())));
  m_content->setCurrentRow(place);
  TakeOrder();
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
