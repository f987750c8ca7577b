#pragma once

#include <span>

#include <QWidget>

#include "objects/base/DiagramObject.h"
#include "view/CommandId.h"
#include "view/PaneId.h"

class Workspace;

// The content of a docking pane.
class Pane : public QWidget {
  Q_OBJECT

public:
  explicit Pane(Workspace& workspace) : m_workspace(workspace) {}

  // Shows the settings of the object that became the current one; null when there is none.
  virtual void LoadFrom(const CDiagramObject*) {}
  // The command that has just shown the pane. One with several galleries or libraries turns to the one meant.
  virtual void OpenedBy(CommandId) {}

protected:
  Workspace& m_workspace;
};

// One docking pane, as the main frame makes and shows it.
struct PaneDescriptor {
  PaneId id;
  // Shows the pane; lends it its picture.
  CommandId command = CommandId::None;
  // By which the window's layout is remembered.
  const char* objectName = "";
  const char* caption = "";
  const char* icon = "";
  // Of the current object that the pane works on; empty for any or none.
  Kinds kinds = {};
  Pane* (*make)(Workspace&) = nullptr;
  Qt::DockWidgetArea area = Qt::RightDockWidgetArea;
  bool shownAtStart = false;
};

std::span<const PaneDescriptor> PaneDescriptors();
const PaneDescriptor& DescriptorOf(PaneId id);
