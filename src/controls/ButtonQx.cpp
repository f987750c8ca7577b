#include "controls/ButtonQx.h"

#include <QKeyEvent>

CButtonQx::CButtonQx(QWidget* parent) : QToolButton(parent) {
  setAutoRaise(true);
  setFocusPolicy(Qt::TabFocus);
}

CButtonQx::CButtonQx(const QIcon& icon, const QString& tooltip, QWidget* parent) : CButtonQx(parent) {
  setIcon(icon);
  setToolTip(tooltip);
  setAccessibleName(tooltip);
}

void CButtonQx::keyPressEvent(QKeyEvent* event) {
  const bool isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
  if (isEnter && !isCheckable()) {
    click();
  } else {
    QToolButton::keyPressEvent(event);
  }
}
