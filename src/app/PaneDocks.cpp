#include "app/PaneDocks.h"

#include "controls/Icons.h"
#include "document/Page.h"
#include "view/Command.h"
#include "view/Workspace.h"

namespace {

// Strips along the page have neither title nor frame.
bool IsStrip(Qt::DockWidgetArea area) { return area & (Qt::TopDockWidgetArea | Qt::BottomDockWidgetArea); }

QIcon IconOf(const PaneDescriptor& descriptor) {
  const Command* command = FindCommand(descriptor.commandId);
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
  for (const auto& [id, dock] : m_docks)
    if (!dock->isHidden()) names += dock->objectName();
  return names;
}

QDockWidget* PaneDocks::Find(int paneId) const {
  const auto found = m_docks.find(paneId);
  return found == m_docks.end() ? nullptr : found->second;
}

QDockWidget& PaneDocks::Make(const PaneDescriptor& descriptor) {
  auto* dock = new QDockWidget(tr(descriptor.caption), &m_window);
  dock->setObjectName(QLatin1String(descriptor.objectName));
  dock->setWindowIcon(IconOf(descriptor));
  Pane* pane = descriptor.make(m_workspace);
  dock->setWidget(pane);
  if (IsStrip(descriptor.area)) {
    dock->setFeatures(QDockWidget::DockWidgetClosable);
    dock->setAllowedAreas(descriptor.area);
    dock->setTitleBarWidget(new QWidget(dock));
  }
  m_docks.emplace(descriptor.paneId, dock);
  pane->LoadFrom(m_workspace.ActivePage().Current());
  if (!m_window.restoreDockWidget(dock)) Dock(*dock, descriptor.area);
  return *dock;
}

// Panes of one side are tabs of one another.
void PaneDocks::Dock(QDockWidget& dock, Qt::DockWidgetArea area) {
  m_window.addDockWidget(area, &dock);
  if (IsStrip(area)) return;
  for (const auto& [id, other] : m_docks) {
    if (other == &dock || other->isFloating() || m_window.dockWidgetArea(other) != area) continue;
    return m_window.tabifyDockWidget(other, &dock);
  }
}

Pane* PaneDocks::Show(int paneId) {
  const PaneDescriptor* descriptor = FindPaneDescriptor(paneId);
  if (!descriptor) return nullptr;
  QDockWidget* dock = Find(paneId);
  if (!dock) dock = &Make(*descriptor);
  dock->show();
  dock->raise();
  return static_cast<Pane*>(dock->widget());
}

void PaneDocks::FillMenu(QMenu& menu) {
  for (const PaneDescriptor& descriptor : PaneDescriptors()) {
    const QDockWidget* dock = Find(descriptor.paneId);
    QAction* action = menu.addAction(IconOf(descriptor), tr(descriptor.caption));
    action->setCheckable(true);
    action->setChecked(dock && !dock->isHidden());
    connect(action, &QAction::triggered, this, [this, id = descriptor.paneId](bool isShown) {
      if (isShown)
        Show(id);
      else
        Find(id)->hide();
    });
  }
}

void PaneDocks::FollowSelection() {
  const CDiagramObject* current = m_workspace.ActivePage().Current();
  const ObjectId id = current ? current->m_id : ObjectId();
  if (id == m_followed) return;
  m_followed = id;
  for (const auto& [paneId, dock] : m_docks) static_cast<Pane*>(dock->widget())->LoadFrom(current);
}
