#include "controls/PaintedIcon.h"

#include <QGuiApplication>
#include <QIconEngine>
#include <QPainter>
#include <QPalette>

namespace {

using Paint = std::function<void(QPainter& painter, const QRectF& box, const QColor& ink)>;

class PaintedIconEngine final : public QIconEngine {
public:
  explicit PaintedIconEngine(Paint paint) : m_paint(std::move(paint)) {}

  QIconEngine* clone() const override { return new PaintedIconEngine(m_paint); }

  void paint(QPainter* painter, const QRect& rect, QIcon::Mode mode, QIcon::State) override {
    const auto group = mode == QIcon::Disabled ? QPalette::Disabled : QPalette::Active;
    const auto role = mode == QIcon::Selected ? QPalette::HighlightedText : QPalette::Text;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    m_paint(*painter, rect, QGuiApplication::palette().color(group, role));
    painter->restore();
  }

  QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State state) override {
    QPixmap picture(size);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    paint(&painter, QRect(QPoint(), size), mode, state);
    return picture;
  }

private:
  Paint m_paint;
};

}  // namespace

QIcon PaintedIcon(Paint paint) { return QIcon(new PaintedIconEngine(std::move(paint))); }
