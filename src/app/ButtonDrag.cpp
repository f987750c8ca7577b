#include "app/ButtonDrag.h"

#include <limits>

#include <QApplication>
#include <QMouseEvent>
#include <QToolBar>

#include "app/CustomizeDlg.h"
#include "commands/CommandTable.h"
#include "commands/CommandTexts.h"
#include "controls/PictureCursor.h"
#include "view/Workspace.h"

namespace {

CommandId CommandOn(const QToolButton& button) {
  const QAction* action = button.defaultAction();
  return CommandId{action ? action->data().toInt() : 0};
}

QPoint FromMiddle(const QToolButton& button, QPoint screen) {
  return screen - button.mapToGlobal(button.rect().center());
}

}  // namespace

ButtonDrag::ButtonDrag(UserToolBars& bars, Workspace& workspace) : m_bars(bars), m_workspace(workspace) {
  qApp->installEventFilter(this);
}

int ButtonDrag::BarOf(const QWidget* widget) const {
  const QList<QWidget*>& bars = m_bars.Bars();
  for (int i = 0; i < bars.size(); ++i)
    if (bars[i] == widget || bars[i]->isAncestorOf(widget)) return i;
  return -1;
}

bool ButtonDrag::IsOn(int bar, const QToolButton& button) const {
  const CommandId command = CommandOn(button);
  return command != CommandId::None && m_bars.Setups()[bar].commands.contains(command);
}

const QToolButton* ButtonDrag::NearestButton(int bar, QPoint screen) const {
  const QToolButton* nearest = nullptr;
  int least = std::numeric_limits<int>::max();
  for (const QToolButton* button : m_bars.Bars()[bar]->findChildren<QToolButton*>()) {
    const int distance = FromMiddle(*button, screen).manhattanLength();
    if (distance >= least || !button->isVisible() || !IsOn(bar, *button)) continue;
    nearest = button;
    least = distance;
  }
  return nearest;
}

void ButtonDrag::Begin(const QToolButton& button, QPoint screen) {
  const int bar = BarOf(&button);
  if (bar < 0 || !IsOn(bar, button)) return;
  m_command = CommandOn(button);
  m_fromBar = bar;
  QGuiApplication::setOverrideCursor(Qt::ClosedHandCursor);
  Follow(screen);
}

void ButtonDrag::Follow(QPoint screen) {
  delete m_mark;
  m_place = {BarOf(QApplication::widgetAt(screen))};
  const bool isOff = m_place.bar < 0;
  QGuiApplication::changeOverrideCursor(isOff ? PictureCursor(QStringLiteral("edit-delete"), {11, 11})
                                              : QCursor(Qt::ClosedHandCursor));
  const QToolButton* neighbour = isOff ? nullptr : NearestButton(m_place.bar, screen);
  if (!neighbour) return;
  const auto* bar = qobject_cast<const QToolBar*>(m_bars.Bars()[m_place.bar]);
  const bool runsDown = bar && bar->orientation() == Qt::Vertical;
  const QPoint away = FromMiddle(*neighbour, screen);
  m_place.neighbour = CommandOn(*neighbour);
  m_place.isAfter = (runsDown ? away.y() : away.x()) > 0;
  constexpr int kWidth = 3;
  QRect mark(neighbour->mapTo(neighbour->window(), QPoint()), neighbour->size());
  if (runsDown)
    mark = {mark.left(), m_place.isAfter ? mark.bottom() : mark.top(), mark.width(), kWidth};
  else
    mark = {m_place.isAfter ? mark.right() : mark.left(), mark.top(), kWidth, mark.height()};
  m_mark = new QRubberBand(QRubberBand::Line, neighbour->window());
  m_mark->setGeometry(mark.translated(-1, -1));
  m_mark->show();
}

// The button that has the mouse may go, so it comes to the end of the click first.
void ButtonDrag::Drop() {
  QMetaObject::invokeMethod(
      &m_bars,
      [&bars = m_bars, command = m_command, from = m_fromBar, place = m_place] {
        bars.MoveButton(command, from, place);
      },
      Qt::QueuedConnection);
  if (m_place.bar < 0)
    m_workspace.ShowStatus(tr("\"%1\" was taken off. View › Toolbar › Customize puts it back.")
                               .arg(CommandName(*FindCommand(m_command))));
}

void ButtonDrag::End() {
  m_pressedAt.reset();
  if (m_command == CommandId::None) return;
  m_command = CommandId::None;
  delete m_mark;
  QGuiApplication::restoreOverrideCursor();
}

bool ButtonDrag::eventFilter(QObject* watched, QEvent* event) {
  if (!watched->isWidgetType()) return false;
  const bool isDragged = m_command != CommandId::None;
  switch (event->type()) {
    case QEvent::MouseButtonPress: {
      End();
      const auto& mouse = static_cast<const QMouseEvent&>(*event);
      if (mouse.buttons() == Qt::LeftButton) m_pressedAt = mouse.globalPosition().toPoint();
      return false;
    }
    case QEvent::MouseMove: {
      const auto& mouse = static_cast<const QMouseEvent&>(*event);
      const QPoint screen = mouse.globalPosition().toPoint();
      if (mouse.buttons() == Qt::NoButton)
        End();
      else if (isDragged) {
        Follow(screen);
        return true;
      }
      const auto* button = qobject_cast<const QToolButton*>(watched);
      // Until it is left it may still be clicked, and a hand that trembles at its edge means no drag.
      if (button && m_pressedAt && !button->rect().contains(mouse.position().toPoint()) &&
          (screen - *m_pressedAt).manhattanLength() >= QApplication::startDragDistance() &&
          (mouse.modifiers() & Qt::AltModifier || m_workspace.Window()->findChild<CustomizeDlg*>()))
        Begin(*button, screen);
      return false;
    }
    case QEvent::MouseButtonRelease:
      if (isDragged) Drop();
      End();
      return false;
    case QEvent::KeyPress:
      if (!isDragged || static_cast<const QKeyEvent*>(event)->key() != Qt::Key_Escape) return false;
      End();
      return true;
    default:
      return false;
  }
}
