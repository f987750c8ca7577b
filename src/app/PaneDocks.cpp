#include "app/PaneDocks.h"

#include <QAbstractButton>
#include <QEvent>
#include <QTabBar>

#include "app/ScrollingStrip.h"
#include "commands/CommandTable.h"
#include "controls/Icons.h"
#include "document/Selecting.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

// Strips along the page have neither title nor frame.
bool IsStrip(Qt::DockWidgetArea area) { return area & (Qt::TopDockWidgetArea | Qt::BottomDockWidgetArea); }

// Galleries and lists would make do with less, but not the people who look through them.
constexpr int kUsualWidth = 280;

constexpr std::array kSides{Qt::LeftDockWidgetArea, Qt::RightDockWidgetArea};
QString NameOf(Qt::DockWidgetArea side) {
  return side == Qt::LeftDockWidgetArea ? QStringLiteral("Left") : QStringLiteral("Right");
}

QIcon IconOf(const PaneDescriptor& descriptor) {
  const Command* command = FindCommand(descriptor.command);
  return ThemeIcon(QString::fromLatin1(*descriptor.icon ? descriptor.icon : command ? command->icon : ""));
}

}  // namespace

PaneDocks::PaneDocks(QMainWindow& window, Workspace& workspace)
    : QObject(&window), m_window(window), m_workspace(workspace) {
  m_fit.setSingleShot(true);
  connect(&m_fit, &QTimer::timeout, this, &PaneDocks::FitSides);
  window.installEventFilter(this);
}

void PaneDocks::ShowFirst(const QStringList* openPanes) {
  for (const PaneDescriptor& descriptor : PaneDescriptors())
    if (openPanes ? openPanes->contains(QLatin1String(descriptor.objectName)) : descriptor.shownAtStart)
      Make(descriptor);
}

QStringList PaneDocks::OpenPanes() const {
  QStringList names;
  for (const auto& [id, docked] : m_docks)
    if (docked.IsOpen()) names += docked.dock->objectName();
  return names;
}

PaneDocks::DockedPane& PaneDocks::Make(const PaneDescriptor& descriptor) {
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
    FreeMouseWhenDocked(*dock);
    connect(AddPin(*dock, tr("Slide this pane away to the window's edge")), &QAbstractButton::clicked, this,
            [this, id = descriptor.id] { Unpin(id); });
  }
  // A pane with several contents tells which one it shows.
  if (!pane->windowTitle().isEmpty()) dock->setWindowTitle(pane->windowTitle());
  connect(pane, &QWidget::windowTitleChanged, dock, &QWidget::setWindowTitle);
  Load(descriptor, *pane);
  if (!m_window.restoreDockWidget(dock)) Dock(*dock, descriptor.area);
  for (const QAbstractButton* button : dock->findChildren<QAbstractButton*>(Qt::FindDirectChildrenOnly))
    connect(button, &QAbstractButton::clicked, this, [this, dock] { MoveAside(*dock); });
  // The toolkit's menu has just shown it beside the page.
  connect(dock->toggleViewAction(), &QAction::triggered, this,
          [this, dock, id = descriptor.id](bool isShown) {
            if (!isShown || dock->isFloating()) return;
            dock->hide();
            Show(id);
          });
  connect(dock, &QDockWidget::visibilityChanged, this, &PaneDocks::FitSidesSoon);
  connect(dock, &QDockWidget::dockLocationChanged, this, &PaneDocks::FitSidesSoon);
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

// A pane that the button lets float would cover the others at its old place, as if nothing had happened.
void PaneDocks::MoveAside(QDockWidget& dock) const {
  if (!dock.isFloating() || !dock.isVisible()) return;
  const QRect place = dock.frameGeometry(), window = m_window.geometry();
  const int way = place.right() >= window.right() ? -1 : place.left() <= window.left() ? 1 : 0;
  QPoint corner = place.topLeft() + QPoint(way * place.width(), 0);
  // The one that floated before it went there, too.
  constexpr int kTitle = 30;
  const auto isTaken = [&] {
    return std::ranges::any_of(m_docks, [&](const auto& entry) {
      const QDockWidget* other = entry.second.dock;
      return other != &dock && other->isFloating() && other->isVisible() &&
             (other->pos() - corner).manhattanLength() < kTitle;
    });
  };
  while (isTaken()) corner += QPoint(way < 0 ? -kTitle : kTitle, kTitle);
  dock.move(corner);
}

// --- At the window's edge ---

std::vector<PaneId> PaneDocks::TabsWith(PaneId id) const {
  QDockWidget* dock = m_docks.at(id).dock;
  const QList<QDockWidget*> tabs = m_window.tabifiedDockWidgets(dock) << dock;
  std::vector<PaneId> open;
  for (const auto& [other, docked] : m_docks)
    if (docked.IsOpen() && !docked.dock->isFloating() && tabs.contains(docked.dock) &&
        !IsStrip(DescriptorOf(other).area))
      open.push_back(other);
  return open;
}

void PaneDocks::Unpin(PaneId id) {
  for (const PaneId tab : TabsWith(id)) PutAway(tab);
}

void PaneDocks::Pin(PaneId id) {
  const Qt::DockWidgetArea side = m_window.dockWidgetArea(m_docks.at(id).dock);
  for (auto& [other, docked] : m_docks) {
    if (!docked.drawer || m_window.dockWidgetArea(docked.dock) != side) continue;
    docked.drawer.reset();
    docked.dock->show();
  }
  m_drawerSides &= ~side;
  Show(id);
}

bool PaneDocks::IsAway(Qt::DockWidgetArea side) const {
  return m_drawerSides.testFlag(side) && OpenAt(side).empty();
}

void PaneDocks::PutAway(PaneId id) {
  DockedPane& docked = m_docks.at(id);
  if (docked.drawer) return;
  m_drawerSides |= m_window.dockWidgetArea(docked.dock);
  CKaliqView& page = m_workspace.View();
  docked.drawer = std::make_unique<PaneDrawer>(m_window, *docked.dock, page, [&page] {
    return CInplaceEditor::Current() || page.CurrentToolId() != ToolId::Select;
  });
  const PaneDrawer* drawer = docked.drawer.get();
  connect(drawer, &PaneDrawer::Wanted, this, [this, id] { Show(id); });
  // When its button has done its work.
  connect(
      drawer, &PaneDrawer::Pinned, this, [this, id] { Pin(id); }, Qt::QueuedConnection);
  connect(
      drawer, &PaneDrawer::Closed, this, [this, id] { Close(id); }, Qt::QueuedConnection);
}

QStringList PaneDocks::PanesInDrawers() const {
  QStringList names;
  for (const auto& [id, docked] : m_docks)
    if (docked.drawer) names += docked.dock->objectName();
  return names;
}

void PaneDocks::RestoreDrawers(const QStringList& panes, int sides) {
  m_drawerSides = Qt::DockWidgetAreas(sides);
  for (const auto& [id, docked] : m_docks)
    if (panes.contains(docked.dock->objectName())) PutAway(id);
}

// --- Width ---

std::vector<QDockWidget*> PaneDocks::OpenAt(Qt::DockWidgetArea side) const {
  std::vector<QDockWidget*> open;
  for (const auto& [id, docked] : m_docks)
    if (!docked.dock->isHidden() && !docked.dock->isFloating() && !IsStrip(DescriptorOf(id).area) &&
        m_window.dockWidgetArea(docked.dock) == side)
      open.push_back(docked.dock);
  return open;
}

// Panes behind another tab lie out of sight.
int PaneDocks::WidthOf(Qt::DockWidgetArea side) const {
  for (const QDockWidget* dock : OpenAt(side))
    if (dock->geometry().intersects(m_window.rect())) return dock->width();
  return 0;
}

void PaneDocks::FitSides() {
  for (const Qt::DockWidgetArea side : kSides) {
    const std::vector<QDockWidget*> open = OpenAt(side);
    int width = m_chosenWidths.value(NameOf(side), kUsualWidth).toInt();
    for (const QDockWidget* dock : open) width = std::max(width, dock->minimumSizeHint().width());
    if (!open.empty()) m_window.resizeDocks({open.front()}, {width}, Qt::Horizontal);
  }
  // The toolkit cuts the names of many panes down to a letter.
  for (QTabBar* tabs : m_window.findChildren<QTabBar*>(Qt::FindDirectChildrenOnly))
    tabs->setElideMode(Qt::ElideNone);
}

void PaneDocks::RestoreWidths(const QVariantMap& chosen) {
  m_chosenWidths = chosen;
  FitSidesSoon();
}

bool PaneDocks::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::MouseButtonPress) {
    for (const Qt::DockWidgetArea side : kSides) m_widthsBefore[side] = WidthOf(side);
  } else if (event->type() == QEvent::MouseButtonRelease) {
    for (const auto& [side, width] : std::exchange(m_widthsBefore, {}))
      if (const int now = WidthOf(side); now != width) m_chosenWidths[NameOf(side)] = now;
  }
  return QObject::eventFilter(watched, event);
}

// --- Showing ---

Pane* PaneDocks::Show(PaneId id) {
  const auto found = m_docks.find(id);
  const DockedPane& docked = found == m_docks.end() ? Make(DescriptorOf(id)) : found->second;
  const Qt::DockWidgetArea side = m_window.dockWidgetArea(docked.dock);
  if (!docked.IsOpen() && !docked.dock->isFloating() && !IsStrip(DescriptorOf(id).area) && IsAway(side))
    PutAway(id);
  if (docked.drawer) {
    docked.drawer->SlideOut(m_chosenWidths.value(NameOf(side), kUsualWidth).toInt());
  } else {
    docked.dock->show();
    docked.dock->raise();
  }
  return docked.pane;
}

void PaneDocks::Close(PaneId id) {
  m_docks.at(id).drawer.reset();
  m_docks.at(id).dock->hide();
}

void PaneDocks::FillMenu(QMenu& menu) {
  for (const PaneDescriptor& descriptor : PaneDescriptors()) {
    const auto found = m_docks.find(descriptor.id);
    // A single "&" would underline the next letter.
    const QString name = tr(descriptor.caption).replace(u'&', QLatin1String("&&"));
    QAction* action = menu.addAction(IconOf(descriptor), name);
    action->setCheckable(true);
    action->setChecked(found != m_docks.end() && found->second.IsOpen());
    connect(action, &QAction::triggered, this, [this, id = descriptor.id](bool isShown) {
      if (isShown)
        Show(id);
      else
        Close(id);
    });
  }
}

void PaneDocks::Clear() {
  for (auto& [id, docked] : m_docks) {
    docked.drawer.reset();
    delete docked.dock;
  }
  m_docks.clear();
}

void PaneDocks::FollowSelection() {
  const Page& page = m_workspace.ActivePage();
  if (m_followed.IsStill(page)) return;
  m_followed = PageMark(page);
  for (const auto& [id, docked] : m_docks) Load(DescriptorOf(id), *docked.pane);
}

void PaneDocks::Load(const PaneDescriptor& descriptor, Pane& pane) const {
  const Page& page = m_workspace.ActivePage();
  const CDiagramObject* shown = ShownObject(page, descriptor.CanTake());
  pane.LoadFrom(shown);
  // The command that shows it knows what it is for, but opens some panes before anything is selected.
  const Command* command = FindCommand(descriptor.command);
  pane.LetApply((shown || !descriptor.canTake) &&
                (!command || IsEnabled(*command, SelectionFacts::Of(page), m_workspace)));
}
