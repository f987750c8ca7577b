#include "app/ScrollingStrip.h"

#include <QEvent>
#include <QScrollBar>

namespace {

constexpr int kShortest = 100;

}  // namespace

ScrollingStrip::ScrollingStrip(Qt::Orientation orientation, QWidget* content) : m_orientation(orientation) {
  setFrameShape(NoFrame);
  // The keyboard goes to the controls, which show that they have it.
  setFocusPolicy(Qt::NoFocus);
  setWidgetResizable(true);
  if (orientation == Qt::Vertical) {
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
  } else {
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
  }
  setWidget(content);
}

int ScrollingStrip::Along(const QSize& size) const {
  return m_orientation == Qt::Vertical ? size.height() : size.width();
}

int ScrollingStrip::ScrollBarThickness() const {
  if (Along(size()) >= Along(widget()->minimumSizeHint())) return 0;
  return m_orientation == Qt::Vertical ? verticalScrollBar()->sizeHint().width()
                                       : horizontalScrollBar()->sizeHint().height();
}

QSize ScrollingStrip::sizeHint() const {
  return widget()->sizeHint() + (m_orientation == Qt::Vertical ? QSize(m_bar, 0) : QSize(0, m_bar));
}

QSize ScrollingStrip::minimumSizeHint() const {
  const QSize size = sizeHint();
  return m_orientation == Qt::Vertical ? QSize(size.width(), kShortest) : QSize(kShortest, size.height());
}

void ScrollingStrip::resizeEvent(QResizeEvent* event) {
  QScrollArea::resizeEvent(event);
  if (const int bar = ScrollBarThickness(); std::exchange(m_bar, bar) != bar) updateGeometry();
}

// The content has got another size.
bool ScrollingStrip::eventFilter(QObject* watched, QEvent* event) {
  if (watched == widget() && event->type() == QEvent::LayoutRequest) updateGeometry();
  return QScrollArea::eventFilter(watched, event);
}
