#pragma once

#include <QMainWindow>
#include <QMenu>

#include "view/CommandId.h"

class CommandActions;
class CToolsPalette;
class TextToolBar;

// What stands on a toolbar; None is a line between buttons.
struct ToolBarSetup {
  QString name;
  QList<CommandId> commands;
  // As the program brings it; empty for the user's own.
  QList<CommandId> usual = {};

  bool IsOwn() const { return usual.isEmpty(); }
  bool operator==(const ToolBarSetup&) const = default;
};

// Where a button is put.
struct ButtonPlace {
  int bar = -1;  // none: it is taken off
  // None for the last place.
  CommandId neighbour = CommandId::None;
  bool isAfter = false;
};

// The toolbars as the user has arranged them, remembered between sessions: those of the program, then the
// user's own.
class UserToolBars final : public QObject {
  Q_OBJECT

public:
  static constexpr int kMostOwn = 10;

  UserToolBars(QMainWindow& window, const CommandActions& actions, CToolsPalette& toolBox, TextToolBar& text);

  const QList<ToolBarSetup>& Setups() const { return m_setups; }
  // One for each setup.
  const QList<QWidget*>& Bars() const { return m_bars; }
  void Change(const QList<ToolBarSetup>& setups);
  void MoveButton(CommandId command, int fromBar, const ButtonPlace& place);
  void FillMenu(QMenu& menu) const;

signals:
  void ButtonMoved();

private:
  void Show(const QList<ToolBarSetup>& setups);
  void Fill(QWidget& place, const ToolBarSetup& setup) const;

  QMainWindow& m_window;
  const CommandActions& m_actions;
  QList<QWidget*> m_bars;
  QList<ToolBarSetup> m_setups;
};
