#include "app/PaneDocks.h"

#include "app/ScrollingStrip.h"
#include "commands/CommandTable.h"
#include "controls/Icons.h"
#include "document/Page.h"
#include "view/Workspace.h"

namespace {

// Strips along the page have neither title nor frame.
bool IsStrip(Qt::DockWidgetArea area) { return area & (Qt::TopDockWidgetArea | Qt::BottomDockWidgetArea); }

QIcon IconOf(const PaneDescriptor& descriptor) {
  const Command* command = FindCommand(descriptor.command);
  return ThemeIcon(QString::fromLatin1(*descriptor.icon ? descriptor.icon : command ? command->icon : ""));
}

}  // namespace

void PaneDocks::ShowFirst(const QStringList* openPanes) {
  for (const PaneDescriptor& descriptor : PaneDescriptors())
    if (openPanes ? openPanes->contains(QLatin1String(descriptor.objectName)) : descriptor.shownAtStart)
      Make(descriptor);
}

QStringList PaneDocks::OpenPanes() const {
  QStringList names;
  for (const auto& [id, docked] : m_docks)
    if (!docked.dock->isHidden()) names += docked.dock->objectName();
  return names;
}

const PaneDocks::DockedPane& PaneDocks::Make(const PaneDescriptor& descriptor) {
  auto* dock = new QDockWidget(tr(descriptor.caption), &m_window);
  dock->setObjectName(QLatin1String(descriptor.objectName));
  dock->setWindowIcon(IconOf(descriptor));
  Pane* pane = descriptor.make(m_workspace);
  if (IsStrip(descriptor.area)) {
    dock->setWidget(new ScrollingStrip(Qt::Horizontal, pane));
    dock->setFeatures(QDockWidget::DockWidgetClosable);
    dock->setAllowedAreas(descriptor.area);
    dock->setTitleBarWidget(new QWidget(dock));
  } else {
    dock->setWidget(pane);
  }
  // A pane with several contents tells which one it shows.
  if (!pane->windowTitle().isEmpty()) dock->setWindowTitle(pane->windowTitle());
  connect(pane, &QWidget::windowTitleChanged, dock, &QWidget::setWindowTitle);
  pane->LoadFrom(m_workspace.ActivePage().Current());
  if (!m_window.restoreDockWidget(dock)) Dock(*dock, descriptor.area);
  return m_docks.emplace(descriptor.id, DockedPane{dock, pane}).first->second;
}

// Panes of one side are tabs of one another.
void PaneDocks::Dock(QDockWidget& dock, Qt::DockWidgetArea area) {
  m_window.addDockWidget(area, &dock);
  if (IsStrip(area)) return;
  for (const auto& [id, other] : m_docks)
    if (!other.dock->isFloating() && m_window.dockWidgetArea(other.dock) == area)
      return m_window.tabifyDockWidget(other.dock, &dock);
}

Pane* PaneDocks::Show(PaneId id) {
  const auto found = m_docks.find(id);
  const auto& [dock, pane] = found == m_docks.end() ? Make(DescriptorOf(id)) : found->second;
  dock->show();
  dock->raise();
  return pane;
}

void PaneDocks::FillMenu(QMenu& menu) {
  for (const PaneDescriptor& descriptor : PaneDescriptors()) {
    const auto found = m_docks.find(descriptor.id);
    QAction* action = menu.addAction(IconOf(descriptor), tr(descriptor.caption));
    action->setCheckable(true);
    action->setChecked(found != m_docks.end() && !found->second.dock->isHidden());
    connect(action, &QAction::triggered, this, [this, id = descriptor.id](bool isShown) {
      if (isShown)
        Show(id);
      else
        m_docks.at(id).dock->hide();
    });
  }
}

void PaneDocks::Clear() {
  for (const auto& [id, docked] : m_docks) delete docked.dock;
  m_docks.clear();
}

void PaneDocks::FollowSelection() {
  const CDiagramObject* current = m_workspace.ActivePage().Current();
  // An edit, Undo and Redo put another object in its place.
  const PageState& state = m_workspace.ActivePage().State();
  const ObjectPtr shown = current ? state.Objects()[state.PositionOf(current->m_id)] : nullptr;
  if (shown == m_followed) return;
  m_followed = shown;
  for (const auto& [paneId, docked] : m_docks) docked.pane->LoadFrom(current);
}
