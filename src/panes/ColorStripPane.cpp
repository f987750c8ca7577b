#include "panes/ColorStripPane.h"

#include <QHelpEvent>
#include <QPainter>
#include <QToolTip>

#include "controls/KeptColours.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/shape/FloorPlan.h"
#include "platform/Settings.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

constexpr int kCellCount = 88;
constexpr int kWidestPitch = 15;
constexpr int kNarrowestPitch = 7;
constexpr int kCellHeight = 20;

enum CommandCell { kNoFill = 0, kColorBalance = 1, kOtherColor = 2, kFirstColor = 3 };

constexpr Rgb24 kPalette[kCellCount] = {
    0xFFFFFF, 0xFFFFFF, 0xFFFFFF, 0x0000FF, 0xD9E6EB, 0x9C8847, 0xC10534, 0x00FFFF, 0x34495E, 0x006000,
    0x1E2D53, 0xE37E00, 0x66CC33, 0x2D6D66, 0x55752F, 0xFFD200, 0x9999FF, 0x008000, 0xCAC27E, 0x938DD2,
    0x00FF00, 0xADD8E6, 0xEAF2F3, 0xE5DAA5, 0xFF00FF, 0x90353B, 0x0080FF, 0x00B000, 0x00FF80, 0x1A476F,
    0x5C4717, 0xC0DCC0, 0xFF7F00, 0xFF4500, 0xFF0080, 0x800080, 0xFF0000, 0xD9C263, 0xFFE474, 0xA0522D,
    0xD7D29E, 0x6E8E84, 0xFFFF00, 0xFFC66B, 0xFFAA25, 0xFFF8DC, 0xF8F8FF, 0xFFD700, 0xAFEEEE, 0xF0E68C,
    0xD8C4D8, 0xF5DEB3, 0xE6FAFA, 0x008BBC, 0x3E647D, 0x82C0E9, 0x97B6B0, 0x7B92A8, 0xA2DCDF, 0x3498DB,
    0x16A085, 0xF39C12, 0x9B59B6, 0x99CCFF, 0xCCCC99, 0xFF6347, 0xF4A460, 0xDDA0DD, 0xFFC0CB, 0xFF4500,
    0x3CB371, 0xFFA500, 0x87CEEB, 0x000000, 0x202020, 0x303030, 0x404040, 0x505050, 0x606060, 0x808080,
    0x909090, 0xA0A0A0, 0xB0B0B0, 0xC0C0C0, 0xD0D0D0, 0xE0E0E0, 0xF0F0F0, 0xFFFFFF,
};

QString NameOf(int cell) {
  switch (cell) {
    case kNoFill:
      return CShapeParameterDlg::tr("No Fill");
    case kColorBalance:
      return CShapeParameterDlg::tr("Color Balance");
    case kOtherColor:
      return CShapeParameterDlg::tr("Other color...");
    default:
      return QColor::fromRgb(kPalette[cell]).name().toUpper();
  }
}

void PaintCommandCell(QPainter& painter, int cell, const QRect& box) {
  const auto fill = [&](const QRect& part, int color) {
    painter.fillRect(part, QColor::fromRgb(kPalette[color]));
  };
  if (cell == kNoFill) {
    painter.setPen(QPen(Qt::red, 2));
    painter.drawLine(box.left() + 2, box.top() + 3, box.right() - 2, box.bottom() - 3);
    painter.drawLine(box.right() - 2, box.top() + 3, box.left() + 2, box.bottom() - 3);
  } else if (cell == kColorBalance) {
    fill({box.left() + 2, box.top() + 4, box.width() * 6 / 10, 10}, 72);
    fill({box.left() + box.width() * 4 / 10, box.top() + 8, box.width() * 5 / 10, 9}, 84);
  } else {
    const int halfWidth = box.width() / 2, halfHeight = box.height() / 2;
    fill({box.left(), box.top(), halfWidth, halfHeight}, 3);
    fill({box.left() + halfWidth, box.top(), box.width() - halfWidth, halfHeight}, 6);
    fill({box.left(), box.top() + halfHeight, halfWidth, box.height() - halfHeight}, 9);
    fill({box.left() + halfWidth, box.top() + halfHeight, box.width() - halfWidth, box.height() - halfHeight},
         15);
  }
}

// Words of a cell all look alike. False where none of them are marked.
bool ColorMarkedCell(Page& page, ColorRef color) {
  const CInplaceEditor* editor = CInplaceEditor::Current();
  const auto* table = page.Current<CTableObject>();
  if (!table || !editor || !editor->textCursor().hasSelection()) return false;
  const TablePart part = TablePart::From(editor->Typed().Text());
  if (!table->LookOf(part)) return false;
  ChangeCellContent(page, part, [color](CellContent& cell) { cell.textColor = color; });
  return true;
}

}  // namespace

bool ColorWords(Page& page, ColorRef color) {
  if (CInplaceEditor::ChangeNext([color](MarkupLook& look) { look.color = ToQColor(color, 255).name(); }))
    return true;
  const MarkedWords words = CInplaceEditor::Marked();
  if (words) SetColorOfWords(page, *words, color);
  return words || ColorMarkedCell(page, color);
}

CShapeParameterDlg::CShapeParameterDlg(Workspace& workspace) : Pane(workspace) {
  // A click leaves the keyboard to the page.
  setFocusPolicy(Qt::TabFocus);
  setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  setAccessibleName(tr("Colors"));
}

CShapeParameterDlg::~CShapeParameterDlg() {
  const QPoint place = mapToGlobal(QPoint());
  ChangeSettings([place](Settings& settings) {
    settings.paletteX = place.x();
    settings.paletteY = place.y();
  });
}

QSize CShapeParameterDlg::sizeHint() const { return {kCellCount * kWidestPitch + 1, kCellHeight}; }

QSize CShapeParameterDlg::minimumSizeHint() const { return {kCellCount * kNarrowestPitch + 1, kCellHeight}; }

int CShapeParameterDlg::Pitch() const {
  return std::clamp((width() - 1) / kCellCount, kNarrowestPitch, kWidestPitch);
}

// Neighbours share their border line.
QRect CShapeParameterDlg::RectOf(int cell) const { return {cell * Pitch(), 0, Pitch() + 1, kCellHeight}; }

int CShapeParameterDlg::CellAt(QPoint point) const {
  const int cell = point.x() / Pitch();
  return point.x() >= 0 && point.y() >= 0 && point.y() < kCellHeight && cell < kCellCount ? cell : -1;
}

void CShapeParameterDlg::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  for (int cell = 0; cell < kCellCount; ++cell) {
    const QRect box = RectOf(cell);
    painter.fillRect(box, QColor::fromRgb(kPalette[cell]));
    if (cell < kFirstColor) PaintCommandCell(painter, cell, box);
    painter.setPen(palette().color(QPalette::Mid));
    painter.drawRect(box.adjusted(0, 0, -1, -1));
  }
  if (!hasFocus()) return;
  painter.setPen(QPen(palette().color(QPalette::Highlight), 2));
  painter.drawRect(RectOf(m_focusCell).adjusted(1, 1, -1, -1));
}

bool CShapeParameterDlg::event(QEvent* event) {
  if (event->type() != QEvent::ToolTip) return Pane::event(event);
  const auto* help = static_cast<QHelpEvent*>(event);
  const int cell = CellAt(help->pos());
  QToolTip::showText(help->globalPos(), cell < 0 ? QString() : NameOf(cell), this);
  return true;
}

void CShapeParameterDlg::mousePressEvent(QMouseEvent* event) {
  const int cell = event->button() == Qt::LeftButton ? CellAt(event->position().toPoint()) : -1;
  if (cell >= 0) m_workspace.Try([&] { Choose(cell); });
}

void CShapeParameterDlg::keyPressEvent(QKeyEvent* event) {
  switch (event->key()) {
    case Qt::Key_Left:
      m_focusCell = std::max(0, m_focusCell - 1);
      return update();
    case Qt::Key_Right:
      m_focusCell = std::min(kCellCount - 1, m_focusCell + 1);
      return update();
    case Qt::Key_Return:
    case Qt::Key_Enter:
    case Qt::Key_Space:
      return m_workspace.Try([this] { Choose(m_focusCell); });
    default:
      Pane::keyPressEvent(event);
  }
}

void CShapeParameterDlg::Choose(int cell) {
  m_focusCell = cell;
  update();
  if (cell == kNoFill) {
    m_workspace.RunCommand(CommandId::NoFill);
  } else if (cell == kColorBalance) {
    // Photos have a dialog of their own.
    const Page& page = m_workspace.ActivePage();
    const bool isForPane = ShownObject(page, Can::Effects) && !ShownImage(page);
    m_workspace.RunCommand(isForPane ? CommandId::ColorBalance : CommandId::ImageColorBalance);
  } else if (cell == kOtherColor) {
    const QColor chosen = AskForColour(ToQColor(ToArgb(m_currentColor)), this);
    if (chosen.isValid()) Apply(FromQColor(chosen));
  } else {
    Apply(ToColorRef(kPalette[cell]));
  }
}

void CShapeParameterDlg::Apply(ColorRef color) {
  m_currentColor = color;
  CKaliqView& view = m_workspace.View();
  if (view.CurrentTool().TakeColor(color)) return;
  if (view.ActivePage().Selected().ids.isEmpty()) {
    DrawingStyle& next = m_workspace.Tools().style;
    next.ChooseFill(color);
    next.floorPlanColor = color;
    next.fillsShapes = true;
    return;
  }
  if (ColorWords(view.ActivePage(), color)) return;
  ApplyFillColorToSelection(view.ActivePage(), color);
  // The next walls and strokes get the colour of these.
  DrawingStyle& next = m_workspace.Tools().style;
  for (const ObjectPtr& object : view.ActivePage().SelectedObjects()) {
    if (object->m_locked) continue;
    if (IsRoom(*object)) next.floorPlanColor = color;
    if (HasBrush(*object)) next.strokeColor = color;
  }
}
