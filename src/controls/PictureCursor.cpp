#include "controls/PictureCursor.h"

#include <QGuiApplication>
#include <QPainter>

#include "controls/Icons.h"

namespace {

constexpr int kIconSize = 22;

QImage Tinted(QImage picture, const QColor& ink) {
  QPainter painter(&picture);
  painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
  painter.fillRect(picture.rect(), ink);
  return picture;
}

}  // namespace

QCursor PictureCursor(const QString& icon, QPoint tip) {
  const double ratio = qGuiApp->devicePixelRatio();
  const QImage shape = ThemeIcon(icon)
                           .pixmap(QSize(kIconSize, kIconSize), ratio)
                           .toImage()
                           .convertToFormat(QImage::Format_ARGB32_Premultiplied);
  QImage cursor(shape.size() + QSize(2, 2) * ratio, shape.format());
  cursor.setDevicePixelRatio(ratio);
  cursor.fill(Qt::transparent);
  QPainter painter(&cursor);
  const QImage edge = Tinted(shape, Qt::white);
  for (const QPoint at : {QPoint(0, 1), {1, 0}, {2, 1}, {1, 2}, {0, 0}, {2, 0}, {0, 2}, {2, 2}})
    painter.drawImage(at, edge);
  painter.drawImage(QPoint(1, 1), Tinted(shape, Qt::black));
  painter.end();
  // Under X11 the toolkit counts the tip's place in pixels of the screen.
  const bool isX11 = QGuiApplication::platformName() == QLatin1String("xcb");
  const QPointF place = QPointF(tip + QPoint(1, 1)) * (isX11 ? ratio : 1);
  return QCursor(QPixmap::fromImage(cursor), qRound(place.x()), qRound(place.y()));
}

QCursor PaintBucketCursor() { return PictureCursor(QStringLiteral("fill-color"), {17, 15}); }
