#include "app/PaneDocks.h"

#include <QAbstractButton>
#include <QEvent>
#include <QTabBar>

#include "app/ScrollingStrip.h"
#include "commands/CommandTable.h"
#include "controls/Icons.h"
#include "document/Selecting.h"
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
  Load(descriptor, *pane);
  if (!m_window.restoreDockWidget(dock)) Dock(*dock, descriptor.area);
  for (const QAbstractButton* button : dock->findChildren<QAbstractButton*>(Qt::FindDirectChildrenOnly))
    connect(button, &QAbstractButton::clicked, this, [this, dock] { MoveAside(*dock); });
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

// --- Width ---

std::vector<QDockWidget*> PaneDocks::OpenAt(Qt::DockWidgetArea side) const {
  std::vector<QDockWidget*> open;
  for (const auto& [id, docked] : m_docks)
    if (!docked.dock->isHidden() && !docked.dock->isFloating() &&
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
  docked.dock->show();
  docked.dock->raise();
  return docked.pane;
}

void PaneDocks::FillMenu(QMenu& menu) {
  for (const PaneDescriptor& descriptor : PaneDescriptors()) {
    const auto found = m_docks.find(descriptor.id);
    // A single "&" would underline the next letter.
    const QString name = tr(descriptor.caption).replace(u'&', QLatin1String("&&"));
    QAction* action = menu.addAction(IconOf(descriptor), name);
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
