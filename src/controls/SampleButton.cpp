#include "controls/SampleButton.h"

#include <QPainter>

namespace {

// Room for the mark of the chosen one.
constexpr int kMargin = 3;

}  // namespace

SampleButton::SampleButton(QSize pictureSize, Paint paint) : m_paint(std::move(paint)) {
  setIconSize(pictureSize);
}

QSize SampleButton::sizeHint() const { return iconSize() + QSize(2 * kMargin, 2 * kMargin); }

void SampleButton::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  const QRectF whole = rect(), card = whole.adjusted(kMargin, kMargin, -kMargin, -kMargin);
  const QPalette& colors = palette();
  if (isChecked() || underMouse())
    painter.fillRect(whole, colors.color(isChecked() ? QPalette::Highlight : QPalette::Mid));
  painter.fillRect(card, Qt::white);
  painter.save();
  painter.setClipRect(card);
  painter.setPen(Qt::black);
  m_paint(painter, card);
  painter.restore();
  if (hasFocus()) {
    painter.setPen(QPen(colors.color(QPalette::WindowText), 1, Qt::DotLine));
    painter.drawRect(whole.adjusted(0.5, 0.5, -0.5, -0.5));
  }
  if (isEnabled()) return;
  QColor veil = colors.color(QPalette::Window);
  veil.setAlpha(160);
  painter.fillRect(whole, veil);
}
