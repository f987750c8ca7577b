#include "controls/DialogPlace.h"

#include <QGuiApplication>
#include <QScreen>

void MoveBeside(QDialog& dialog, const QRect& onScreen) {
  constexpr int kGap = 16, kTitleBar = 30;
  const QScreen* screen =
      dialog.parentWidget() ? dialog.parentWidget()->screen() : QGuiApplication::primaryScreen();
  if (!screen) return;
  const QRect room = screen->availableGeometry();
  const QSize size = dialog.sizeHint() + QSize(0, kTitleBar);
  const int left =
      std::clamp(onScreen.left(), room.left(), std::max(room.left(), room.right() - size.width()));
  const int top = std::clamp(onScreen.top(), room.top(), std::max(room.top(), room.bottom() - size.height()));
  for (const QPoint corner :
       {QPoint(onScreen.right() + kGap, top), QPoint(onScreen.left() - kGap - size.width(), top),
        QPoint(left, onScreen.bottom() + kGap), QPoint(left, onScreen.top() - kGap - size.height())})
    if (room.contains(QRect(corner, size))) return dialog.move(corner);
  // Over its edge where nothing else is left.
  dialog.move(room.right() - size.width(), room.top());
}

int RoomAboveButtons(const QDialog& dialog) {
  constexpr int kTitleAndButtons = 120;
  return dialog.screen()->availableGeometry().height() - kTitleAndButtons;
}
