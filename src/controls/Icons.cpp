#include "controls/Icons.h"

#include <QFile>
#include <QGuiApplication>
#include <QIconEngine>
#include <QPainter>
#include <QPalette>
#include <QPixmapCache>
#include <QSvgRenderer>

static void LoadPictures() { Q_INIT_RESOURCE(icons); }

namespace {

// The colour that the pictures are drawn in.
constexpr char kInk[] = "#232629";

// Drawn for 16 and for 22 pixels; each serves its own size and its multiples.
QString PictureFor(const QString& name, int size) {
  const QString small = QStringLiteral(":/icons/16/") + name, large = QStringLiteral(":/icons/22/") + name;
  const bool prefersSmall = size < 22 || (size % 16 == 0 && size % 22 != 0);
  return QFile::exists(prefersSmall ? small : large) == prefersSmall ? small : large;
}

class TintedIconEngine final : public QIconEngine {
public:
  explicit TintedIconEngine(QString name) : m_name(std::move(name)) {}

  QIconEngine* clone() const override { return new TintedIconEngine(m_name); }

  void paint(QPainter* painter, const QRect& rect, QIcon::Mode mode, QIcon::State state) override {
    const qreal ratio = painter->device()->devicePixelRatio();
    QPixmap picture = pixmap((QSizeF(rect.size()) * ratio).toSize(), mode, state);
    picture.setDevicePixelRatio(ratio);
    painter->drawPixmap(rect.topLeft(), picture);
  }

  QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State) override {
    const auto group = mode == QIcon::Disabled ? QPalette::Disabled : QPalette::Active;
    const auto role = mode == QIcon::Selected ? QPalette::HighlightedText : QPalette::WindowText;
    const QString ink = QGuiApplication::palette().color(group, role).name();
    const QString key = QStringLiteral("icon %1 %2 %3 %4").arg(m_name, ink).arg(size.width()).arg(mode);
    QPixmap picture;
    if (!QPixmapCache::find(key, &picture)) {
      picture = Draw(size, ink.toLatin1(), mode == QIcon::Disabled ? 0.6 : 1);
      QPixmapCache::insert(key, picture);
    }
    return picture;
  }

private:
  QPixmap Draw(const QSize& size, const QByteArray& ink, double opacity) const {
    QPixmap picture(size);
    picture.fill(Qt::transparent);
    QFile file(PictureFor(m_name, size.width()));
    if (!file.open(QIODevice::ReadOnly)) return picture;
    QPainter painter(&picture);
    painter.setOpacity(opacity);
    QSvgRenderer(file.readAll().replace(kInk, ink)).render(&painter);
    return picture;
  }

  QString m_name;
};

}  // namespace

QIcon ThemeIcon(const QString& name) {
  static const bool isLoaded = (LoadPictures(), true);
  const bool exists = isLoaded && !name.isEmpty() && QFile::exists(PictureFor(name, 22));
  return exists ? QIcon(new TintedIconEngine(name)) : QIcon();
}
