#pragma once

#include <functional>

#include <QAbstractButton>
#include <QDockWidget>
#include <QFrame>
#include <QMainWindow>
#include <QToolBar>

// At one edge of the window, the names of the panes that slide out there.
class DrawerTabs final : public QToolBar {
  Q_OBJECT
};

// A docking pane that leaves the page its room. Its name stays as a tab at the window's edge; a click there
// brings it out over the page, until somebody presses elsewhere, drags something out of it or presses Escape.
class PaneDrawer final : public QFrame {
  Q_OBJECT

public:
  // Has what the dock shows until its end. The dock keeps its place meanwhile, but takes no room. An Escape
  // that the page needs itself reaches it, too.
  PaneDrawer(QMainWindow& window, QDockWidget& dock, QWidget& page, std::function<bool()> pageNeedsEscape);
  ~PaneDrawer() override;

  void SlideOut(int width);

signals:
  // The tab was clicked while the pane was away.
  void Wanted();
  void Pinned();
  void Closed();

protected:
  bool eventFilter(QObject* watched, QEvent* event) override;
  void showEvent(QShowEvent* event) override;
  void hideEvent(QHideEvent* event) override;

private:
  void Place();
  // Neither on the pane nor on the tabs.
  bool IsElsewhere(QPointF screen) const;

  QMainWindow& m_window;
  QDockWidget& m_dock;
  // Has the keyboard when the pane has gone.
  QWidget& m_page;
  const std::function<bool()> m_pageNeedsEscape;
  const Qt::DockWidgetArea m_side;
  // Round what the pane shows: its title is that of a dock.
  QDockWidget* m_frame;
  DrawerTabs* m_tabs;
  QAction* m_tab;
  int m_width = 0;
};

// A button with a pin, beside the others in the title of a dock.
QAbstractButton* AddPin(QDockWidget& dock, const QString& tip);

// Under Wayland newer toolkits catch the mouse for a pane that is dropped into the window, and keep it.
void FreeMouseWhenDocked(QDockWidget& dock);

// Where the keyboard comes to first; null where it has nothing to do.
QWidget* FirstControl(const QWidget& place);
