#pragma once

#include <QAction>
#include <QHash>
#include <QMenu>

#include "commands/CommandTable.h"
#include "commands/Menus.h"

class Workspace;

// One action for every command, shared by menus, toolbox and toolbars. It shows whether the command can run
// now.
class CommandActions final : public QObject {
  Q_OBJECT

public:
  explicit CommandActions(Workspace& workspace);

  // Null for a command that no group has.
  QAction* Find(CommandId command) const { return m_actions.value(command); }
  // Items that are filled while the menu is open are the caller's: `fill` is told when it opens.
  void Fill(QMenu& menu, const std::vector<MenuItem>& items,
            const std::function<void(CommandId place, QMenu&)>& fill = {});
  void Update();

protected:
  bool eventFilter(QObject* menu, QEvent* event) override;

private:
  QAction* MakeAction(const Command& command);
  QAction* Named(CommandId command, const QString& text, QMenu& menu);

  Workspace& m_workspace;
  QHash<CommandId, QAction*> m_actions;
};
