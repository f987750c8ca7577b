#pragma once

#include <QComboBox>
#include <QDialog>
#include <QListWidget>
#include <QTreeWidget>

#include "app/UserToolBars.h"
#include "commands/Menus.h"

// Arranges toolbars and makes new ones. Every change shows at once; the window can be used meanwhile.
class CustomizeDlg final : public QDialog {
  Q_OBJECT

public:
  CustomizeDlg(UserToolBars& bars, QWidget* parent);

protected:
  void keyPressEvent(QKeyEvent* event) override;

private:
  void AddCommands(QTreeWidgetItem* parent, const std::vector<MenuItem>& menu);
  void ShowBars(int current);
  void ShowBarCommands();
  void NewBar();
  void RenameBar();
  void DeleteBar();
  void ResetBar();
  void AddChosenCommand();
  void RemoveChosenCommand();
  void TakeOrder();
  template <class Change>
  void ChangeCurrent(Change change);

  UserToolBars& m_bars;
  QTreeWidget* m_commands;
  QComboBox* m_names;
  QListWidget* m_content;
  QList<QWidget*> m_forOwnBars;
  QWidget* m_reset;
};
