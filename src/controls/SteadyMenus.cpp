#include "controls/SteadyMenus.h"

#include <QApplication>
#include <QComboBox>
#include <QMenu>
#include <QMouseEvent>

namespace {

// What a press of this button opens under the mouse.
bool IsOpened(const QWidget& part, Qt::MouseButton button) {
  if (button == Qt::RightButton) return qobject_cast<const QMenu*>(&part);
  const QWidget* list = part.window();
  return button == Qt::LeftButton && list->windowType() == Qt::Popup &&
         qobject_cast<const QComboBox*>(list->parentWidget());
}

}  // namespace

SteadyMenus::SteadyMenus() { qApp->installEventFilter(this); }

bool SteadyMenus::eventFilter(QObject* watched, QEvent* event) {
  const bool isPress =
      event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick;
  if ((!isPress && event->type() != QEvent::MouseButtonRelease) || !watched->isWidgetType()) return false;
  const auto& mouse = static_cast<const QMouseEvent&>(*event);
  const bool isOpened = IsOpened(*static_cast<const QWidget*>(watched), mouse.button());
  const QPoint at = mouse.globalPosition().toPoint();
  if (isPress) {
    // The next click in a list means an entry, also that one. A second right click is still the first one's.
    if (!isOpened) {
      m_pressedAt = at;
      m_button = mouse.button();
    } else if (mouse.button() == Qt::LeftButton) {
      m_button = Qt::NoButton;
    }
    return false;
  }
  return isOpened && mouse.button() == m_button &&
         (at - m_pressedAt).manhattanLength() < QApplication::startDragDistance();
}
