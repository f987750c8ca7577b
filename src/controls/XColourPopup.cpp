#include "controls/XColourPopup.h"

#include <QHelpEvent>
#include <QKeyEvent>
#include <QPainter>
#include <QScreen>
#include <QStyle>
#include <QStyleOptionButton>
#include <QToolTip>

#include "controls/ColourTable.h"

namespace {

constexpr int kColumns = 8;
constexpr int kNamedRows = 7;
constexpr int kGapRow = 7;
constexpr int kOtherRow = 8;
constexpr int kFirstCustomRow = 9;
constexpr int kRows = 11;
constexpr int kMargin = 4;

}  // namespace

CXColourPopup::CXColourPopup(ColorRef colour, QWidget* parent)
    : QWidget(parent, Qt::Popup),
      m_startColour(colour),
      m_cellSize(std::max(18, fontMetrics().height() + 4)),
      m_current(CellOf(colour)) {
  setAttribute(Qt::WA_DeleteOnClose);
  // The click that closes the palette is not one on the picker, which would open it again.
  setAttribute(Qt::WA_NoMouseReplay);
  setMouseTracking(true);
  setAccessibleName(tr("Colors"));
  const int textWidth = fontMetrics().horizontalAdvance(tr("Custom...")) + 8;
  setFixedSize(2 * kMargin + std::max(kColumns * m_cellSize, textWidth), 2 * kMargin + kRows * m_cellSize);
}

void CXColourPopup::ShowAt(const QWidget& picker) {
  const QRect screen = picker.screen()->availableGeometry();
  QPoint place = picker.mapToGlobal(QPoint(0, picker.height()));
  if (place.y() + height() > screen.bottom()) place.setY(picker.mapToGlobal(QPoint(0, -height())).y());
  place.setX(std::clamp(place.x(), screen.left(), std::max(screen.left(), screen.right() - width())));
  move(place);
  show();
  setFocus();
}

std::optional<ColorRef> CXColourPopup::ColourOf(Cell cell) const {
  if (cell.row < kNamedRows) return ColourTable[cell.row * kColumns + cell.column].color;
  if (cell.row >= kFirstCustomRow)
    return m_customColours[(cell.row - kFirstCustomRow) * kColumns + cell.column];
  return {};
}

QString CXColourPopup::NameOf(Cell cell) const {
  if (cell.row < kNamedRows) return tr(ColourTable[cell.row * kColumns + cell.column].name);
  if (cell.row == kOtherRow) return tr("Selects a custom color");
  return tr("Custom color %1").arg((cell.row - kFirstCustomRow) * kColumns + cell.column + 1);
}

QRect CXColourPopup::RectOf(Cell cell) const {
  const int top = kMargin + cell.row * m_cellSize;
  if (cell.row == kOtherRow) return {kMargin, top, width() - 2 * kMargin, m_cellSize};
  return {kMargin + cell.column * m_cellSize, top, m_cellSize, m_cellSize};
}

std::optional<CXColourPopup::Cell> CXColourPopup::CellAt(QPoint point) const {
  const QPoint inside = point - QPoint(kMargin, kMargin);
  if (inside.x() < 0 || inside.y() < 0) return {};
  const Cell cell{inside.y() / m_cellSize, inside.x() / m_cellSize};
  if (cell.row >= kRows || cell.row == kGapRow) return {};
  if (cell.row == kOtherRow) return Cell{kOtherRow, 0};
  return cell.column < kColumns ? std::optional(cell) : std::nullopt;
}

std::optional<CXColourPopup::Cell> CXColourPopup::CellOf(ColorRef colour) const {
  for (int row = 0; row < kRows; ++row)
    for (int column = 0; column < kColumns; ++column)
      if (ColourOf({row, column}) == colour) return Cell{row, column};
  return {};
}

void CXColourPopup::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  QStyleOptionFrame frame;
  frame.initFrom(this);
  frame.lineWidth = 1;
  painter.fillRect(rect(), palette().window());
  style()->drawPrimitive(QStyle::PE_FrameMenu, &frame, &painter, this);

  const auto mark = [&](Cell cell, const QColor& color) {
    painter.setPen(QPen(color, 2));
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(RectOf(cell).adjusted(1, 1, -1, -1));
  };
  for (int row = 0; row < kRows; ++row) {
    for (int column = 0; column < kColumns; ++column) {
      const std::optional<ColorRef> colour = ColourOf({row, column});
      if (!colour) continue;
      painter.setPen(palette().color(QPalette::Mid));
      painter.setBrush(ToQColor(ToArgb(*colour)));
      painter.drawRect(RectOf({row, column}).adjusted(2, 2, -3, -3));
    }
  }
  if (m_current) mark(*m_current, palette().color(QPalette::WindowText));

  const int gap = kMargin + kGapRow * m_cellSize + m_cellSize / 2;
  painter.setPen(palette().color(QPalette::Mid));
  painter.drawLine(kMargin, gap, width() - kMargin, gap);
  QStyleOptionButton other;
  other.initFrom(this);
  other.rect = RectOf({kOtherRow, 0});
  other.text = tr("Custom...");
  style()->drawControl(QStyle::CE_PushButton, &other, &painter, this);
  if (m_hot) mark(*m_hot, palette().color(QPalette::Highlight));
}

bool CXColourPopup::event(QEvent* event) {
  if (event->type() != QEvent::ToolTip) return QWidget::event(event);
  const auto* help = static_cast<QHelpEvent*>(event);
  const std::optional<Cell> cell = CellAt(help->pos());
  QToolTip::showText(help->globalPos(), cell ? NameOf(*cell) : QString(), this,
                     cell ? RectOf(*cell) : QRect());
  return true;
}

void CXColourPopup::MoveHighlight(std::optional<Cell> cell) {
  if (cell == m_hot) return;
  m_hot = cell;
  update();
  if (cell) emit Hovered(ColourOf(*cell).value_or(m_startColour));
}

void CXColourPopup::mouseMoveEvent(QMouseEvent* event) { MoveHighlight(CellAt(event->position().toPoint())); }

void CXColourPopup::mousePressEvent(QMouseEvent* event) {
  if (!rect().contains(event->position().toPoint())) Finish({});
}

void CXColourPopup::mouseReleaseEvent(QMouseEvent* event) {
  MoveHighlight(CellAt(event->position().toPoint()));
  if (m_hot) ChooseHot();
}

void CXColourPopup::keyPressEvent(QKeyEvent* event) {
  const std::optional<Cell> from = m_hot ? m_hot : m_current;
  switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
    case Qt::Key_Space:
      return ChooseHot();
    case Qt::Key_Escape:
      return Finish({});
    case Qt::Key_Left:
      return MoveHighlight(from ? Cell{from->row, (from->column + kColumns - 1) % kColumns}
                                : Cell{kRows - 1, kColumns - 1});
    case Qt::Key_Right:
      return MoveHighlight(from ? Cell{from->row, (from->column + 1) % kColumns} : Cell{0, 0});
    case Qt::Key_Up: {
      const int row = from ? (from->row + kRows - 1) % kRows : kRows - 1;
      return MoveHighlight(Cell{row == kGapRow ? kGapRow - 1 : row, from ? from->column : 0});
    }
    case Qt::Key_Down: {
      const int row = from ? (from->row + 1) % kRows : 0;
      return MoveHighlight(Cell{row == kGapRow ? kGapRow + 1 : row, from ? from->column : 0});
    }
    default:
      QWidget::keyPressEvent(event);
  }
}

void CXColourPopup::closeEvent(QCloseEvent* event) {
  QWidget::closeEvent(event);
  if (!m_isFinished) Finish({});
}

void CXColourPopup::ChooseHot() {
  if (m_hot && m_hot->row == kOtherRow) {
    AskForOther();
  } else {
    Finish(m_hot ? ColourOf(*m_hot) : m_startColour);
  }
}

// The palette makes room for the dialog and comes back when that is cancelled.
void CXColourPopup::AskForOther() {
  hide();
  const QColor chosen = AskForColour(ToQColor(ToArgb(m_startColour)), parentWidget()->window());
  if (chosen.isValid()) {
    Finish(FromQColor(chosen));
  } else {
    show();
    setFocus();
  }
}

void CXColourPopup::Finish(std::optional<ColorRef> accepted) {
  if (m_isFinished) return;
  m_isFinished = true;
  if (accepted) {
    emit Accepted(*accepted);
  } else {
    emit Cancelled(m_startColour);
  }
  close();
}
