#pragma once

#include <map>

#include <QDockWidget>
#include <QMainWindow>
#include <QMenu>

#include "panes/Pane.h"

// The docking panes of the window. Each is made when it is first shown, from its row of the pane table.
class PaneDocks final : public QObject {
  Q_OBJECT

public:
  PaneDocks(QMainWindow& window, Workspace& workspace)
      : QObject(&window), m_window(window), m_workspace(workspace) {}

  // Before everything else; the names are those that OpenPanes() gave when the window was closed.
  void ShowFirst(const QStringList* openPanes);
  QStringList OpenPanes() const;

  // Brings the pane to the front of its place.
  Pane* Show(PaneId id);
  // One item for each pane, to show and hide it.
  void FillMenu(QMenu& menu);
  // Before what the panes look at goes.
  void Clear();
  // Panes take over the settings of an object that became the current one or changed.
  void FollowSelection();

private:
  struct DockedPane {
    QDockWidget* dock;
    Pane* pane;
  };

  const DockedPane& Make(const PaneDescriptor& descriptor);
  void Dock(QDockWidget& dock, Qt::DockWidgetArea area);

  QMainWindow& m_window;
  Workspace& m_workspace;
  std::map<PaneId, DockedPane> m_docks;
  // Kept, so that no other object can stand at its address.
  ObjectPtr m_followed;
};
