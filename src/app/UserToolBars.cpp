#include "app/UserToolBars.h"

#include <QToolBar>

#include "app/CommandActions.h"
#include "platform/Settings.h"

namespace {

QList<ToolBarSetup> Load() {
  QSettings configuration = UserConfiguration();
  QList<ToolBarSetup> setups;
  const int count = configuration.beginReadArray(QStringLiteral("ToolBars"));
  for (int i = 0; i < std::min(count, UserToolBars::kMostToolBars); ++i) {
    configuration.setArrayIndex(i);
    ToolBarSetup setup{configuration.value(QStringLiteral("Name")).toString(), {}};
    for (const QString& command : configuration.value(QStringLiteral("Commands")).toStringList())
      setup.commands += CommandId(command.toInt());
    setups += setup;
  }
  return setups;
}

void Store(const QList<ToolBarSetup>& setups) {
  ChangeConfiguration([&](QSettings& configuration) {
    configuration.remove(QStringLiteral("ToolBars"));
    configuration.beginWriteArray(QStringLiteral("ToolBars"), static_cast<int>(setups.size()));
    for (int i = 0; i < setups.size(); ++i) {
      configuration.setArrayIndex(i);
      configuration.setValue(QStringLiteral("Name"), setups[i].name);
      QStringList commands;
      for (const CommandId command : setups[i].commands)
        commands += QString::number(static_cast<int>(command));
      configuration.setValue(QStringLiteral("Commands"), commands);
    }
  });
}

}  // namespace

UserToolBars::UserToolBars(QMainWindow& window, const CommandActions& actions)
    : QObject(&window), m_window(window), m_actions(actions), m_setups(Load()) {
  Show();
}

void UserToolBars::Change(const QList<ToolBarSetup>& setups) {
  m_setups = setups;
  Show();
  Store(setups);
}

// Bars that stay keep their place in the window.
void UserToolBars::Show() {
  while (m_bars.size() > m_setups.size()) delete m_bars.takeLast();
  while (m_bars.size() < m_setups.size()) {
    m_bars += m_window.addToolBar(QString());
    m_bars.last()->setObjectName(QStringLiteral("UserToolBar%1").arg(m_bars.size()));
    m_bars.last()->setIconSize({22, 22});
  }
  for (int i = 0; i < m_setups.size(); ++i) {
    m_bars[i]->setWindowTitle(m_setups[i].name);
    m_bars[i]->clear();
    for (const CommandId command : m_setups[i].commands)
      if (QAction* action = m_actions.Find(command)) m_bars[i]->addAction(action);
    m_bars[i]->addSeparator();
    m_bars[i]->addAction(m_actions.Find(CommandId::Customize));
  }
}

void UserToolBars::FillMenu(QMenu& menu) const {
  for (QToolBar* bar : m_bars) menu.addAction(bar->toggleViewAction());
  if (!m_bars.isEmpty()) menu.addSeparator();
  menu.addAction(m_actions.Find(CommandId::Customize));
}
