#pragma once

#include <QDockWidget>
#include <QVBoxLayout>

#include "view/CommandId.h"

class CommandActions;

// The toolbox: buttons in three columns, a group below the other.
class CToolsPalette final : public QDockWidget {
  Q_OBJECT

public:
  explicit CToolsPalette(const CommandActions& actions);

  // None ends a group.
  void Show(const QList<CommandId>& commands);
  static QList<CommandId> UsualCommands();

private:
  const CommandActions& m_actions;
  QVBoxLayout* m_groups;
};
