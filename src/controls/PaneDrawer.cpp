#include "controls/PaneDrawer.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QMouseEvent>
#include <QPointer>
#include <QStyleOptionTab>
#include <QStylePainter>
#include <QTimer>
#include <QVBoxLayout>

#include "controls/ButtonQx.h"
#include "controls/Icons.h"

namespace {

DrawerTabs* TabsAt(Qt::DockWidgetArea side, QMainWindow& window) {
  const QString name = QStringLiteral("DrawerTabs%1").arg(side);
  if (auto* tabs = window.findChild<DrawerTabs*>(name)) return tabs;
  auto* tabs = new DrawerTabs;
  tabs->setObjectName(name);
  tabs->setAccessibleName(PaneDrawer::tr("Panes"));
  tabs->setMovable(false);
  tabs->toggleViewAction()->setVisible(false);
  // The toolkit numbers both alike.
  const auto area = static_cast<Qt::ToolBarArea>(side);
  window.addToolBarBreak(area);
  window.addToolBar(area, tabs);
  return tabs;
}

QTabBar::Shape ShapeAt(Qt::DockWidgetArea side) {
  return side == Qt::LeftDockWidgetArea    ? QTabBar::RoundedWest
         : side == Qt::RightDockWidgetArea ? QTabBar::RoundedEast
         : side == Qt::TopDockWidgetArea   ? QTabBar::RoundedNorth
                                           : QTabBar::RoundedSouth;
}

// The name runs along the edge.
class DrawerTab final : public CButtonQx {
public:
  DrawerTab(QTabBar::Shape shape, const PaneDrawer& drawer) : m_shape(shape), m_drawer(drawer) {}

  QSize sizeHint() const override {
    const QSize size = fontMetrics().size(Qt::TextShowMnemonic, text()) +
                       QSize(style()->pixelMetric(QStyle::PM_TabBarTabHSpace, nullptr, this),
                             style()->pixelMetric(QStyle::PM_TabBarTabVSpace, nullptr, this));
    return m_shape == QTabBar::RoundedWest || m_shape == QTabBar::RoundedEast ? size.transposed() : size;
  }

protected:
  void paintEvent(QPaintEvent*) override {
    QStyleOptionTab tab;
    tab.initFrom(this);
    tab.shape = m_shape;
    tab.text = text();
    if (m_drawer.isVisible()) tab.state |= QStyle::State_Selected;
    QStylePainter(this).drawControl(QStyle::CE_TabBarTab, tab);
  }
  // Its second click would send the pane away again.
  void mouseDoubleClickEvent(QMouseEvent*) override {}

private:
  const QTabBar::Shape m_shape;
  const PaneDrawer& m_drawer;
};

// Beside the buttons that the toolkit places.
class TitlePin final : public CButtonQx {
public:
  TitlePin(QDockWidget& dock, const QString& tip)
      : CButtonQx(ThemeIcon(QStringLiteral("window-pin")), tip),
        m_dock(dock),
        m_others(dock.findChildren<QAbstractButton*>(Qt::FindDirectChildrenOnly)) {
    setParent(&dock);
    for (QAbstractButton* button : m_others) button->installEventFilter(this);
    dock.installEventFilter(this);
    connect(&dock, &QDockWidget::topLevelChanged, this, &TitlePin::Place);
    Place();
  }

protected:
  bool eventFilter(QObject* watched, QEvent* event) override {
    if (event->type() == QEvent::Move || event->type() == QEvent::Resize || event->type() == QEvent::Show)
      Place();
    if (watched == &m_dock && event->type() == QEvent::ChildAdded) {
      m_filled.start();
      // The keyboard comes to the pane's own controls first.
      raise();
    }
    // A second click where the pin of its drawer was would let the pane float.
    return event->type() == QEvent::MouseButtonDblClick && m_filled.isValid() &&
           !m_filled.hasExpired(QApplication::doubleClickInterval());
  }

private:
  void Place() {
    QRect first;
    for (const QAbstractButton* button : m_others)
      if (!button->isHidden() && (first.isNull() || button->x() < first.x())) first = button->geometry();
    setGeometry(first.translated(-first.width(), 0));
    setVisible(!m_dock.isFloating());
  }

  const QDockWidget& m_dock;
  const QList<QAbstractButton*> m_others;
  // Since it got back what it shows.
  QElapsedTimer m_filled;
};

}  // namespace

QAbstractButton* AddPin(QDockWidget& dock, const QString& tip) { return new TitlePin(dock, tip); }

void FreeMouseWhenDocked(QDockWidget& dock) {
  if (!QGuiApplication::platformName().startsWith(QLatin1String("wayland"))) return;
  QObject::connect(&dock, &QDockWidget::topLevelChanged, &dock, [&dock](bool isFloating) {
    if (!isFloating) QTimer::singleShot(0, &dock, [&dock] { dock.releaseMouse(); });
  });
}

QWidget* FirstControl(const QWidget& place) {
  for (QWidget* control : place.findChildren<QWidget*>())
    if (control->focusPolicy() & Qt::TabFocus && control->isVisible() && control->isEnabled()) return control;
  return nullptr;
}

PaneDrawer::PaneDrawer(QMainWindow& window, QDockWidget& dock, QWidget& page,
                       std::function<bool()> pageNeedsEscape)
    : QFrame(&window),
      m_window(window),
      m_dock(dock),
      m_page(page),
      m_pageNeedsEscape(std::move(pageNeedsEscape)),
      m_side(window.dockWidgetArea(&dock)),
      m_frame(new QDockWidget) {
  hide();
  setFrameShape(StyledPanel);
  setAutoFillBackground(true);
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->addWidget(m_frame);
  m_frame->setFeatures(QDockWidget::DockWidgetClosable);
  m_frame->installEventFilter(this);

  auto* tab = new DrawerTab(ShapeAt(m_side), *this);
  m_tabs = TabsAt(m_side, window);
  m_tab = m_tabs->addWidget(tab);
  m_tabs->show();
  connect(tab, &QAbstractButton::clicked, this, [this, tab] {
    if (isVisible()) return hide();
    emit Wanted();
    QWidget* first = tab->hasFocus() ? FirstControl(*m_frame) : nullptr;
    if (first) first->setFocus(Qt::TabFocusReason);
  });
  const auto showTitle = [this, tab](const QString& title) {
    m_frame->setWindowTitle(title);
    // A single "&" would underline the next letter.
    tab->setText(QString(title).replace(u'&', QLatin1String("&&")));
    tab->updateGeometry();
  };
  showTitle(dock.windowTitle());
  connect(&dock, &QWidget::windowTitleChanged, this, showTitle);

  if (dock.isAncestorOf(QApplication::focusWidget())) page.setFocus();
  dock.hide();
  m_frame->setWidget(dock.widget());
  connect(AddPin(*m_frame, tr("Keep this pane open beside the page")), &QAbstractButton::clicked, this,
          &PaneDrawer::Pinned);
  // For the toolkit's menu it is open.
  dock.toggleViewAction()->setChecked(true);
  connect(dock.toggleViewAction(), &QAction::triggered, this, &PaneDrawer::Closed);
}

PaneDrawer::~PaneDrawer() {
  hide();
  m_dock.setWidget(m_frame->widget());
  m_dock.toggleViewAction()->setChecked(false);
  delete m_tab;
  m_tabs->setVisible(!m_tabs->actions().isEmpty());
}

void PaneDrawer::SlideOut(int width) {
  for (PaneDrawer* other : m_window.findChildren<PaneDrawer*>(Qt::FindDirectChildrenOnly))
    if (other != this) other->hide();
  m_width = width;
  // The window may lay out its parts only now.
  show();
  raise();
  Place();
}

void PaneDrawer::Place() {
  QRect place = m_window.centralWidget()->geometry();
  const QSize size =
      QSize(std::max(m_width, minimumSizeHint().width()), sizeHint().height()).boundedTo(place.size());
  if (m_side == Qt::LeftDockWidgetArea) place.setRight(place.left() + size.width() - 1);
  if (m_side == Qt::RightDockWidgetArea) place.setLeft(place.right() - size.width() + 1);
  if (m_side == Qt::TopDockWidgetArea) place.setBottom(place.top() + size.height() - 1);
  if (m_side == Qt::BottomDockWidgetArea) place.setTop(place.bottom() - size.height() + 1);
  setGeometry(place);
}

void PaneDrawer::showEvent(QShowEvent* event) {
  QFrame::showEvent(event);
  qApp->installEventFilter(this);
  m_tabs->update();
}

void PaneDrawer::hideEvent(QHideEvent* event) {
  QFrame::hideEvent(event);
  qApp->removeEventFilter(this);
  m_tabs->update();
  // With the whole window it only goes for a while.
  if (!event->spontaneous() && isAncestorOf(QApplication::focusWidget())) m_page.setFocus();
}

bool PaneDrawer::IsElsewhere(QPointF screen) const {
  const QPoint at = m_window.mapFromGlobal(screen).toPoint();
  return !geometry().contains(at) && !m_tabs->geometry().contains(at);
}

bool PaneDrawer::eventFilter(QObject* watched, QEvent* event) {
  if (watched == m_frame && event->type() == QEvent::Close) {
    event->ignore();
    emit Closed();
    return true;
  }
  if (watched == m_window.centralWidget() &&
      (event->type() == QEvent::Resize || event->type() == QEvent::Move))
    Place();
  // Lists, menus and dialogs that open out of the pane are windows of their own.
  if (!watched->isWidgetType() || static_cast<QWidget*>(watched)->window() != &m_window) return false;
  auto& widget = static_cast<QWidget&>(*watched);
  switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
      if (IsElsewhere(static_cast<QMouseEvent*>(event)->globalPosition())) hide();
      return false;
    case QEvent::DragEnter:
    case QEvent::DragMove:
      if (IsElsewhere(widget.mapToGlobal(static_cast<QDropEvent*>(event)->position()))) hide();
      return false;
    case QEvent::KeyPress:
      // The row of menus gives the keyboard back by it.
      if (static_cast<QKeyEvent*>(event)->key() != Qt::Key_Escape || &widget == m_window.menuWidget())
        return false;
      if (!isAncestorOf(&widget)) return hide(), !m_pageNeedsEscape();
      // When the field has done what the key means there. A name that was being typed in a list goes alone.
      QTimer::singleShot(0, this, [this, part = QPointer(&widget)] {
        if (part && part->isVisible()) hide();
      });
      return false;
    default:
      return false;
  }
}
