#include "dialogs/text/CharGrid.h"

#include <QMouseEvent>
#include <QPainter>

#include "platform/Text.h"

namespace {

constexpr int kColumns = 16, kCell = 28;
constexpr int kFirst = 33, kLast = 255;
constexpr int kRows = (kLast - kFirst) / kColumns + 1;
constexpr int kGap = 4;

QRect CellOf(int character) {
  const int place = character - kFirst;
  return {place % kColumns * kCell, place / kColumns * kCell, kCell, kCell};
}

// 0 beside the cells.
int CharacterAt(QPoint at) {
  if (at.x() < 0 || at.y() < 0 || at.x() >= kColumns * kCell) return 0;
  const int character = kFirst + at.y() / kCell * kColumns + at.x() / kCell;
  return character <= kLast ? character : 0;
}

}  // namespace

void PaintCharacter(QPainter& painter, const QRectF& box, const QString& face, int character) {
  const float side = static_cast<float>(std::min(box.width(), box.height()));
  const VectorPath outline =
      TextOutline({.face = face, .size = std::max(side - kGap, 6.f)}, QString(QChar(character)), ToRectF(box),
                  {TextAlign::Centre, TextAlign::Centre, false});
  painter.fillPath(outline.ToPainterPath(), Qt::black);
}

CXCharGrid::CXCharGrid(QWidget* parent) : QWidget(parent) {
  setFixedSize(kColumns * kCell + 1, kRows * kCell + 1);
  setMouseTracking(true);
  setFocusPolicy(Qt::StrongFocus);
  setAccessibleName(tr("Symbols"));
}

void CXCharGrid::SetGridFont(const QString& face) {
  m_face = face;
  m_characters = {};
  update();
}

void CXCharGrid::ChooseCharacter(int character) {
  if (character < kFirst || character > kLast) return;
  m_chosen = character;
  update();
  emit Chosen(character);
}

void CXCharGrid::paintEvent(QPaintEvent*) {
  if (m_characters.isNull()) {
    m_characters = QPixmap(size() * devicePixelRatioF());
    m_characters.setDevicePixelRatio(devicePixelRatioF());
    m_characters.fill(Qt::transparent);
    QPainter painter(&m_characters);
    painter.setRenderHint(QPainter::Antialiasing);
    for (int character = kFirst; character <= kLast; ++character)
      PaintCharacter(painter, CellOf(character), m_face, character);
  }
  QPainter painter(this);
  painter.fillRect(rect(), Qt::white);
  if (m_hovered) painter.fillRect(CellOf(m_hovered), QColor(226, 236, 246));
  if (m_chosen) painter.fillRect(CellOf(m_chosen), QColor(160, 200, 236));
  painter.setPen(QColor(205, 208, 212));
  for (int column = 0; column <= kColumns; ++column)
    painter.drawLine(column * kCell, 0, column * kCell, height());
  for (int row = 0; row <= kRows; ++row) painter.drawLine(0, row * kCell, width(), row * kCell);
  painter.drawPixmap(0, 0, m_characters);
}

void CXCharGrid::SetHovered(int character) {
  if (std::exchange(m_hovered, character) != character) update();
}

void CXCharGrid::mousePressEvent(QMouseEvent* event) { ChooseCharacter(CharacterAt(event->pos())); }

void CXCharGrid::mouseDoubleClickEvent(QMouseEvent* event) {
  if (CharacterAt(event->pos())) emit Confirmed();
}

void CXCharGrid::mouseMoveEvent(QMouseEvent* event) { SetHovered(CharacterAt(event->pos())); }

void CXCharGrid::leaveEvent(QEvent*) { SetHovered(0); }

void CXCharGrid::keyPressEvent(QKeyEvent* event) {
  const auto move = [&](int step) { ChooseCharacter(m_chosen ? m_chosen + step : kFirst); };
  switch (event->key()) {
    case Qt::Key_Left:
      return move(-1);
    case Qt::Key_Right:
      return move(1);
    case Qt::Key_Up:
      return move(-kColumns);
    case Qt::Key_Down:
      return move(kColumns);
    default:
      QWidget::keyPressEvent(event);
  }
}
