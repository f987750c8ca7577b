#include "controls/XColourPicker.h"

#include <QKeyEvent>
#include <QPainter>
#include <QStyle>
#include <QStyleOptionButton>

#include "controls/XColourPopup.h"

CXColourPicker::CXColourPicker(QWidget* parent) : QAbstractButton(parent) {
  setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
  setFocusPolicy(Qt::StrongFocus);
  connect(this, &QAbstractButton::clicked, this, &CXColourPicker::OpenPopup);
}

void CXColourPicker::SetColour(ColorRef colour) {
  m_colour = colour;
  setAccessibleDescription(ToQColor(ToArgb(colour)).name());
  update();
}

QSize CXColourPicker::sizeHint() const {
  const int height = fontMetrics().height() + 8;
  return {height * 3, height};
}

void CXColourPicker::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  QStyleOptionButton button;
  button.initFrom(this);
  button.state |= isDown() ? QStyle::State_Sunken : QStyle::State_Raised;
  style()->drawControl(QStyle::CE_PushButtonBevel, &button, &painter, this);

  const int margin = 4;
  QStyleOption arrow = button;
  arrow.rect = rect().adjusted(width() - height() + margin, margin, -margin, -margin);
  style()->drawPrimitive(QStyle::PE_IndicatorArrowDown, &arrow, &painter, this);
  const QRect swatch = rect().adjusted(margin, margin, -height() + margin, -margin);
  if (isEnabled()) {
    painter.setPen(palette().color(QPalette::Mid));
    painter.setBrush(ToQColor(ToArgb(m_tracked.value_or(m_colour))));
    painter.drawRect(QRectF(swatch).adjusted(0.5, 0.5, -0.5, -0.5));
  }
  if (hasFocus()) {
    QStyleOptionFocusRect focus;
    focus.initFrom(this);
    focus.rect = rect().adjusted(2, 2, -2, -2);
    style()->drawPrimitive(QStyle::PE_FrameFocusRect, &focus, &painter, this);
  }
}

void CXColourPicker::keyPressEvent(QKeyEvent* event) {
  // Return is left to the dialog, where it means OK.
  if (event->key() == Qt::Key_Down || event->key() == Qt::Key_F4) {
    click();
  } else {
    QAbstractButton::keyPressEvent(event);
  }
}

void CXColourPicker::OpenPopup() {
  auto* popup = new CXColourPopup(m_colour, this);
  connect(popup, &CXColourPopup::Accepted, this, &CXColourPicker::Accept);
  connect(popup, &CXColourPopup::Cancelled, this, &CXColourPicker::Cancel);
  connect(popup, &CXColourPopup::Hovered, this, [this](ColorRef colour) {
    if (!m_trackSelection) return;
    m_tracked = colour;
    update();
  });
  popup->ShowAt(*this);
  emit DroppedDown(m_colour);
}

void CXColourPicker::Accept(ColorRef colour) {
  m_tracked.reset();
  emit ClosedUp(colour);
  const bool isOther = colour != m_colour;
  SetColour(colour);
  emit Accepted(colour);
  if (isOther) emit ColourChanged(colour);
}

void CXColourPicker::Cancel(ColorRef colour) {
  m_tracked.reset();
  update();
  emit ClosedUp(colour);
  emit Cancelled(colour);
}
