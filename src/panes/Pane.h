#pragma once

#include <span>

#include <QWidget>

#include "objects/base/DiagramObject.h"

class Workspace;

// The content of a docking pane.
class Pane : public QWidget {
  Q_OBJECT

public:
  explicit Pane(Workspace& workspace) : m_workspace(workspace) {}

  // Shows the settings of the object that became the current one; null when there is none.
  virtual void LoadFrom(const CDiagramObject*) {}
  // The command that has just shown the pane. One with several galleries or libraries turns to the one meant.
  virtual void OpenedBy(int commandId) { (void)commandId; }

protected:
  Workspace& m_workspace;
};

// One docking pane, as the main frame makes and shows it.
struct PaneDescriptor {
  int paneId = 0;
  // Shows the pane; 0 for none.
  int commandId = 0;
  // By which the window's layout is remembered.
  const char* objectName = "";
  const char* caption = "";
  const char* icon = "";
  // One bit for each kind of current object that the pane works on; 0 for any or none.
  quint32 kinds = 0;
  Pane* (*make)(Workspace&) = nullptr;
  Qt::DockWidgetArea area = Qt::RightDockWidgetArea;
  bool shownAtStart = false;
};

std::span<const PaneDescriptor> PaneDescriptors();
// Null for a pane that is not there.
const PaneDescriptor* FindPaneDescriptor(int paneId);
