#include "app/SplashWnd.h"

#include <QApplication>
#include <QPainter>

#include "platform/Version.h"

namespace {

constexpr QSize kSize{420, 220};

QPixmap DrawPicture() {
  const double ratio = qApp->devicePixelRatio();
  QPixmap picture((QSizeF(kSize) * ratio).toSize());
  picture.setDevicePixelRatio(ratio);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  QLinearGradient ground(0, 0, kSize.width(), kSize.height());
  ground.setColorAt(0, QColor(0x1D6F8C));
  ground.setColorAt(1, QColor(0x123F52));
  painter.fillRect(QRect({}, kSize), ground);
  painter.drawPixmap(QRect(40, 62, 96, 96), QApplication::windowIcon().pixmap(96));
  painter.setPen(Qt::white);
  QFont font = painter.font();
  font.setPixelSize(38);
  painter.setFont(font);
  painter.drawText(QRect(160, 70, 240, 50), Qt::AlignLeft | Qt::AlignVCenter, QStringLiteral("Tavorin"));
  font.setPixelSize(15);
  painter.setFont(font);
  painter.drawText(QRect(162, 116, 240, 24), Qt::AlignLeft | Qt::AlignVCenter, ProgramVersion());
  return picture;
}

}  // namespace

CSplashWnd::CSplashWnd() : QSplashScreen(DrawPicture(), Qt::WindowStaysOnTopHint) {
  setAttribute(Qt::WA_ShowWithoutActivating);
}
