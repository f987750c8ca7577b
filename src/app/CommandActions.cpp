#include "app/CommandActions.h"

#include <QHelpEvent>
#include <QToolTip>
#include <QWidget>

#include "commands/CommandTexts.h"
#include "controls/Icons.h"
#include "controls/Messages.h"
#include "view/Workspace.h"

CommandActions::CommandActions(Workspace& workspace) : QObject(workspace.Window()), m_workspace(workspace) {
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group) m_actions.insert(command.id, MakeAction(command));
}

QAction* CommandActions::MakeAction(const Command& command) {
  auto* action = new QAction(ThemeIcon(QString::fromLatin1(command.icon)), tr(command.text), this);
  const QList<QKeySequence> shortcuts = CommandShortcuts(command);
  if (!shortcuts.isEmpty()) {
    action->setShortcuts(shortcuts);
    m_workspace.Window()->addAction(action);
  } else if (const QString key = CommandKey(command); !key.isEmpty()) {
    // The page takes this key itself; the menu only shows it.
    action->setText(action->text() + u'\t' + key);
  }
  action->setData(static_cast<int>(command.id));
  action->setIconText(CommandName(command));
  action->setToolTip(CommandToolTip(command));
  action->setStatusTip(CommandPrompt(command));
  action->setWhatsThis(CommandPrompt(command));
  action->setCheckable(command.checked);
  action->setMenuRole(QAction::NoRole);
  connect(action, &QAction::triggered, this, [this, id = command.id] { m_workspace.RunCommand(id); });
  return action;
}

QAction* CommandActions::Named(CommandId command, const QString& text, QMenu& menu) {
  QAction* shared = Find(command);
  if (!shared || text.isEmpty()) return shared;
  const QString key = CommandKey(*FindCommand(command));
  auto* action = new QAction(shared->icon(), key.isEmpty() ? text : text + u'\t' + key, &menu);
  action->setStatusTip(shared->statusTip());
  action->setEnabled(shared->isEnabled());
  connect(action, &QAction::triggered, shared, &QAction::trigger);
  return action;
}

void CommandActions::Fill(QMenu& menu, const std::vector<MenuItem>& items,
                          const std::function<void(CommandId, QMenu&)>& fill) {
  menu.installEventFilter(this);
  for (const MenuItem& item : items) {
    if (item.IsLine()) {
      menu.addSeparator();
    } else if (item.IsPopup()) {
      Fill(*menu.addMenu(tr(item.text.c_str())), item.items, fill);
    } else if (item.command < CommandId::None) {
      fill(item.command, menu);
    } else if (QAction* action = Named(item.command, tr(item.text.c_str()), menu)) {
      menu.addAction(action);
    }
  }
}

// The status bar tells only of enabled items what they do.
bool CommandActions::eventFilter(QObject* menu, QEvent* event) {
  if (event->type() != QEvent::ToolTip) return false;
  const auto* help = static_cast<const QHelpEvent*>(event);
  const QAction* item = static_cast<QMenu*>(menu)->actionAt(help->pos());
  if (!item || item->isEnabled()) return false;
  QToolTip::showText(help->globalPos(), ToolTipOf(item->statusTip()), static_cast<QMenu*>(menu));
  return true;
}

void CommandActions::Update() {
  const SelectionFacts facts = SelectionFacts::Of(m_workspace.ActivePage());
  for (const std::span<const Command> group : CommandGroups()) {
    for (const Command& command : group) {
      QAction* action = Find(command.id);
      action->setEnabled(IsEnabled(command, facts, m_workspace));
      if (*command.whyDisabled) {
        action->setToolTip(CommandToolTip(command, action->isEnabled()));
        action->setStatusTip(CommandPrompt(command, action->isEnabled()));
      }
      if (command.checked) action->setChecked(command.checked(m_workspace));
    }
  }
}
