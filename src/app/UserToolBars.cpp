#include "app/UserToolBars.h"

#include <QWidgetAction>

#include "app/CommandActions.h"
#include "app/TextToolBar.h"
#include "app/ToolsPalette.h"
#include "platform/Settings.h"

namespace {

// The user's own stand behind them.
constexpr int kProgramBars = 2;

const QString kOwnBars = QStringLiteral("ToolBars");
const QString kName = QStringLiteral("Name");
const QString kCommands = QStringLiteral("Commands");
// The buttons that the program had when the user changed its bar.
const QString kKnown = QStringLiteral("Known");

QStringList NumbersOf(const QList<CommandId>& commands) {
  QStringList numbers;
  for (const CommandId command : commands) numbers += QString::number(static_cast<int>(command));
  return numbers;
}

// Another version may have others.
QList<CommandId> CommandsOf(const QVariant& numbers) {
  QList<CommandId> commands;
  for (const QString& number : numbers.toStringList())
    if (const CommandId command{number.toInt()}; command == CommandId::None || FindCommand(command))
      commands += command;
  return commands;
}

// Buttons that are new in the program come to a changed bar, too, beside their usual neighbour.
ToolBarSetup LoadProgramBar(QSettings& configuration, const QWidget& bar, const QList<CommandId>& usual) {
  ToolBarSetup setup{bar.windowTitle(), usual, usual};
  configuration.beginGroup(bar.objectName());
  if (configuration.contains(kKnown)) {
    setup.commands = CommandsOf(configuration.value(kCommands));
    const QList<CommandId> known = CommandsOf(configuration.value(kKnown));
    qsizetype place = 0;
    for (const CommandId command : usual) {
      if (command == CommandId::None) continue;
      if (const qsizetype shown = setup.commands.indexOf(command); shown >= 0)
        place = shown + 1;
      else if (!known.contains(command))
        setup.commands.insert(place++, command);
    }
  }
  configuration.endGroup();
  return setup;
}

QList<ToolBarSetup> LoadOwnBars(QSettings& configuration) {
  QList<ToolBarSetup> setups;
  const int count = configuration.beginReadArray(kOwnBars);
  for (int i = 0; i < std::min(count, UserToolBars::kMostOwn); ++i) {
    configuration.setArrayIndex(i);
    setups += ToolBarSetup{configuration.value(kName).toString(), CommandsOf(configuration.value(kCommands))};
  }
  configuration.endArray();
  return setups;
}

void StoreProgramBar(QSettings& configuration, const QWidget& bar, const ToolBarSetup& setup) {
  configuration.beginGroup(bar.objectName());
  configuration.remove(QString());
  if (setup.commands != setup.usual) {
    configuration.setValue(kCommands, NumbersOf(setup.commands));
    configuration.setValue(kKnown, NumbersOf(setup.usual));
  }
  configuration.endGroup();
}

void StoreOwnBars(QSettings& configuration, const QList<ToolBarSetup>& setups) {
  configuration.remove(kOwnBars);
  configuration.beginWriteArray(kOwnBars, static_cast<int>(setups.size()));
  for (int i = 0; i < setups.size(); ++i) {
    configuration.setArrayIndex(i);
    configuration.setValue(kName, setups[i].name);
    configuration.setValue(kCommands, NumbersOf(setups[i].commands));
  }
  configuration.endArray();
}

}  // namespace

UserToolBars::UserToolBars(QMainWindow& window, const CommandActions& actions, CToolsPalette& toolBox,
                           TextToolBar& text)
    : QObject(&window), m_window(window), m_actions(actions), m_bars{&toolBox, &text} {
  // Bars that are filled while they fold up would stay empty.
  m_window.setAnimated(false);
  QSettings configuration = UserConfiguration();
  Show(QList{LoadProgramBar(configuration, toolBox, CToolsPalette::UsualCommands()),
             LoadProgramBar(configuration, text, TextToolBar::UsualCommands())} +
       LoadOwnBars(configuration));
}

// Another running program keeps what it has changed.
void UserToolBars::Change(const QList<ToolBarSetup>& setups) {
  const QList<ToolBarSetup> before = m_setups;
  Show(setups);
  ChangeConfiguration([&](QSettings& configuration) {
    for (int i = 0; i < kProgramBars; ++i)
      if (setups[i] != before[i]) StoreProgramBar(configuration, *m_bars[i], setups[i]);
    if (const QList<ToolBarSetup> own = setups.sliced(kProgramBars); own != before.sliced(kProgramBars))
      StoreOwnBars(configuration, own);
  });
}

void UserToolBars::MoveButton(CommandId command, int fromBar, const ButtonPlace& place) {
  QList<ToolBarSetup> setups = m_setups;
  if (place.bar != fromBar) setups[fromBar].commands.removeOne(command);
  if (place.bar >= 0 && place.neighbour != command) {
    QList<CommandId>& there = setups[place.bar].commands;
    // A bar shows it once.
    there.removeOne(command);
    const qsizetype neighbour = there.indexOf(place.neighbour);
    there.insert(neighbour < 0 ? there.size() : neighbour + place.isAfter, command);
  }
  Change(setups);
  emit ButtonMoved();
}

// Bars that stay keep their place in the window.
void UserToolBars::Show(const QList<ToolBarSetup>& setups) {
  while (m_bars.size() > setups.size()) delete m_bars.takeLast();
  while (m_bars.size() < setups.size()) {
    QToolBar* bar = m_window.addToolBar(QString());
    m_bars += bar;
    bar->setObjectName(QStringLiteral("UserToolBar%1").arg(m_bars.size() - kProgramBars));
    bar->setIconSize({22, 22});
  }
  for (int i = 0; i < setups.size(); ++i) {
    m_bars[i]->setWindowTitle(setups[i].name);
    if (i >= m_setups.size() || setups[i].commands != m_setups[i].commands) Fill(*m_bars[i], setups[i]);
  }
  m_setups = setups;
}

void UserToolBars::Fill(QWidget& place, const ToolBarSetup& setup) const {
  if (auto* toolBox = qobject_cast<CToolsPalette*>(&place)) return toolBox->Show(setup.commands);
  auto& bar = static_cast<QToolBar&>(place);
  for (QAction* action : bar.actions()) {
    // Fields stay.
    if (qobject_cast<QWidgetAction*>(action)) continue;
    bar.removeAction(action);
    if (action->isSeparator()) delete action;
  }
  for (const CommandId command : setup.commands) {
    if (command == CommandId::None)
      bar.addSeparator();
    else
      bar.addAction(m_actions.Find(command));
  }
  if (!setup.IsOwn()) return;
  bar.addSeparator();
  bar.addAction(m_actions.Find(CommandId::Customize));
}

void UserToolBars::FillMenu(QMenu& menu) const {
  for (const QWidget* bar : m_bars.sliced(kProgramBars))
    menu.addAction(static_cast<const QToolBar*>(bar)->toggleViewAction());
  if (m_bars.size() > kProgramBars) menu.addSeparator();
  menu.addAction(m_actions.Find(CommandId::Customize));
}
