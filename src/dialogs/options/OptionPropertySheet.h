#pragma once

#include <vector>

#include <QDialog>

#include "controls/Form.h"
#include "platform/Settings.h"

class QStackedWidget;
class QTreeWidget;
class Workspace;

// The program's settings, a page for each subject.
class COptionPropertySheet : public QDialog {
  Q_OBJECT

public:
  explicit COptionPropertySheet(const Settings& settings, QWidget* parent);

  // The settings that the sheet began with, and what the user changed on any page.
  Settings Result() const;

private:
  void AddPages();

  const Settings m_before;
  QTreeWidget* m_tree;
  QStackedWidget* m_stack;
  std::vector<Form<Settings>*> m_pages;
};

// Runs the sheet; what was confirmed holds at once, in the open pages too, and is stored.
void OnOptions(Workspace& workspace);
