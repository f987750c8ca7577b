#include "dialogs/fill/DirectSampleScalor.h"

#include <QMouseEvent>
#include <QPainter>

#include "objects/base/FillPainter.h"
#include "platform/Canvas.h"

namespace {

constexpr double kMarkerHeight = 16, kMarkerHalfWidth = 8;

}  // namespace

CDirectSampleScalor::CDirectSampleScalor(QWidget* parent) : QWidget(parent) {
  setFocusPolicy(Qt::StrongFocus);
  setAccessibleName(tr("Colors"));
  setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
}

void CDirectSampleScalor::SetStops(const GradientStops& stops) {
  m_stops = stops;
  m_selected = -1;
  update();
}

void CDirectSampleScalor::SetSelectedColor(Argb color) {
  if (m_selected < 0) return;
  m_stops.colors[static_cast<size_t>(m_selected)] = color;
  m_stops.alphas[static_cast<size_t>(m_selected)] = static_cast<float>(AlphaOf(color));
  update();
  emit StopsChanged();
}

QRectF CDirectSampleScalor::Bar() const {
  return QRectF(rect()).adjusted(kMarkerHalfWidth, kMarkerHeight, -kMarkerHalfWidth, -1);
}

QPolygonF CDirectSampleScalor::MarkerOf(int stop) const {
  const QPointF tip(Bar().left() + Bar().width() * m_stops.positions[static_cast<size_t>(stop)],
                    kMarkerHeight - 1);
  return {{tip, tip + QPointF(-kMarkerHalfWidth, 2 - kMarkerHeight),
           tip + QPointF(kMarkerHalfWidth, 2 - kMarkerHeight)}};
}

void CDirectSampleScalor::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  painter.setRenderHint(QPainter::Antialiasing);
  const QRectF bar = Bar();
  painter.fillRect(bar, Qt::white);
  const RectF box = ToRectF(bar);
  if (m_stops.count > 0) {
    // Fades as the fill will.
    LinearGradientBrush brush(box, 0, StopsOf(m_stops));
    brush.gammaCorrected = true;
    Canvas(painter).Fill(box, brush);
  }
  for (int stop = 0; stop < m_stops.count; ++stop) {
    painter.setBrush(ToQColor(m_stops.colors[static_cast<size_t>(stop)]));
    const bool isSelected = stop == m_selected;
    painter.setPen(
        QPen(palette().color(isSelected ? QPalette::Highlight : QPalette::WindowText), isSelected ? 3 : 1));
    painter.drawPolygon(MarkerOf(stop));
  }
}

void CDirectSampleScalor::mousePressEvent(QMouseEvent* event) {
  m_selected = -1;
  // The last one lies on top.
  for (int stop = 0; stop < m_stops.count; ++stop)
    if (MarkerOf(stop).containsPoint(event->position(), Qt::WindingFill)) m_selected = stop;
  update();
  emit StopSelected(m_selected);
}

void CDirectSampleScalor::mouseMoveEvent(QMouseEvent* event) {
  if (event->buttons() & Qt::LeftButton)
    MoveSelected(static_cast<float>((event->position().x() - Bar().left()) / Bar().width()));
}

void CDirectSampleScalor::keyPressEvent(QKeyEvent* event) {
  const int way = event->key() == Qt::Key_Right ? 1 : event->key() == Qt::Key_Left ? -1 : 0;
  if (way == 0 || m_selected < 0) return QWidget::keyPressEvent(event);
  MoveSelected(m_stops.positions[static_cast<size_t>(m_selected)] + 0.01f * static_cast<float>(way));
}

void CDirectSampleScalor::MoveSelected(float position) {
  if (m_selected <= 0) return;
  m_stops.positions[static_cast<size_t>(m_selected)] = std::clamp(position, 0.0f, 1.0f);
  update();
  emit StopsChanged();
}
