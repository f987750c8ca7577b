#pragma once

#include <map>

#include <QDockWidget>
#include <QMainWindow>
#include <QMenu>
#include <QTimer>
#include <QVariant>

#include "controls/PaneDrawer.h"
#include "panes/Pane.h"

// The docking panes of the window. Each is made when it is first shown, from its row of the pane table. A
// side is as wide as the widest of its open panes needs, or as the user made it.
class PaneDocks final : public QObject {
  Q_OBJECT

public:
  PaneDocks(QMainWindow& window, Workspace& workspace);

  // Before everything else; the names are those that OpenPanes() gave when the window was closed.
  void ShowFirst(const QStringList* openPanes);
  QStringList OpenPanes() const;
  // Those of them that stay at the window's edge, and the sides where the next ones do.
  QStringList PanesInDrawers() const;
  int DrawerSides() const { return m_drawerSides; }
  void RestoreDrawers(const QStringList& panes, int sides);
  // The widths that the user gave to sides, by the name of the side.
  const QVariantMap& ChosenWidths() const { return m_chosenWidths; }
  void RestoreWidths(const QVariantMap& chosen);

  // Brings the pane to the front of its place.
  Pane* Show(PaneId id);
  // One item for each pane, to show and hide it.
  void FillMenu(QMenu& menu);
  // Before what the panes look at goes.
  void Clear();
  // Panes take over the settings of what is selected, when that or the page has changed.
  void FollowSelection();

protected:
  // Tells when the user has moved the border between page and panes.
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  struct DockedPane {
    QDockWidget* dock;
    Pane* pane;
    // While it leaves the page its room.
    std::unique_ptr<PaneDrawer> drawer = nullptr;

    bool IsOpen() const { return drawer || !dock->isHidden(); }
  };

  DockedPane& Make(const PaneDescriptor& descriptor);
  void Load(const PaneDescriptor& descriptor, Pane& pane) const;
  void Dock(QDockWidget& dock, Qt::DockWidgetArea area);
  void MoveAside(QDockWidget& dock) const;
  void Close(PaneId id);
  // They slide away together. The toolkit knows them only while this one is docked.
  std::vector<PaneId> TabsWith(PaneId id) const;
  // The next pane that opens there stays at the window's edge, as the last ones did.
  bool IsAway(Qt::DockWidgetArea side) const;
  // All that slid away at its side comes back with it.
  void Pin(PaneId id);
  void Unpin(PaneId id);
  void PutAway(PaneId id);
  // The strips aside.
  std::vector<QDockWidget*> OpenAt(Qt::DockWidgetArea side) const;
  int WidthOf(Qt::DockWidgetArea side) const;
  void FitSidesSoon() { m_fit.start(0); }
  void FitSides();

  QMainWindow& m_window;
  Workspace& m_workspace;
  std::map<PaneId, DockedPane> m_docks;
  // For which the panes were loaded last.
  PageMark m_followed;
  QVariantMap m_chosenWidths;
  Qt::DockWidgetAreas m_drawerSides;
  // Of the sides, when the mouse went down on the window itself.
  std::map<Qt::DockWidgetArea, int> m_widthsBefore;
  QTimer m_fit;
};
