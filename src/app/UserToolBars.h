#pragma once

#include <QMainWindow>
#include <QMenu>

#include "view/CommandId.h"

class CommandActions;

// A toolbar that the user has put together.
struct ToolBarSetup {
  QString name;
  QList<CommandId> commands;
};

// The user's own toolbars, remembered between sessions.
class UserToolBars final : public QObject {
  Q_OBJECT

public:
  static constexpr int kMostToolBars = 10;

  UserToolBars(QMainWindow& window, const CommandActions& actions);

  const QList<ToolBarSetup>& Setups() const { return m_setups; }
  void Change(const QList<ToolBarSetup>& setups);
  void FillMenu(QMenu& menu) const;

private:
  void Show();

  QMainWindow& m_window;
  const CommandActions& m_actions;
  QList<ToolBarSetup> m_setups;
  QList<QToolBar*> m_bars;
};
