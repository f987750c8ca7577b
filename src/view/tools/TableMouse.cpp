#include "view/tools/TableMouse.h"

#include <QCoreApplication>

#include "document/Selecting.h"
#include "document/editing/TableEditing.h"
#include "objects/table/MergedCells.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/tools/TableTexts.h"
#include "view/tools/TextTool.h"

namespace {

// In pixels.
constexpr double kEdge = 4;
// Within one cell what is shorter was a click whose hand trembled.
constexpr double kShortestPick = 8;

// With Ctrl. Without picked cells they mean other things on the page.
struct LetterKey {
  Qt::Key key;
  CommandId command;
};
constexpr LetterKey kLetterKeys[] = {{Qt::Key_B, CommandId::Bold},       {Qt::Key_I, CommandId::Italic},
                                     {Qt::Key_U, CommandId::Underline},  {Qt::Key_L, CommandId::TextLeft},
                                     {Qt::Key_E, CommandId::TextCenter}, {Qt::Key_R, CommandId::TextRight}};

}  // namespace

const CTableObject* TableMouse::Meant(bool (TableTraits::*is)() const) const {
  const Page& page = m_view.ActivePage();
  const CTableObject* table = page.Current<CTableObject>();
  const bool isMeant = table && page.Selected().ids.size() == 1 && !table->IsGrouped() &&
                       page.State().IsEditable(*table) && (table->Traits().*is)();
  return isMeant ? table : nullptr;
}

bool TableMouse::IsInCells(const CTableObject& table, PointF at) const {
  const auto [row, column] = table.NearestCell(at);
  const Rect cell = table.FrameOfCells({row, row, column, column});
  const auto edgeOf = [&](int side) {
    return std::min(m_view.PageLength(kEdge), static_cast<float>(side * CTableObject::kBorderShare));
  };
  const float across = edgeOf(cell.Width()), down = edgeOf(cell.Height());
  RectF cells = ToFloat(table.m_rect).Inflated(-across, -down);
  const float title = static_cast<float>(table.Grid().top);
  if (title > 0) {
    cells.y += title - down;
    cells.height -= title - down;
  }
  return cells.Contains(at);
}

// --- Mouse ---

bool TableMouse::Press(const ToolEvent& event) {
  Cancel();
  const CTableObject* table = Table();
  if (!table || !IsInCells(*table, event.at)) return false;
  m_pressed = event;
  const CellPick& pick = m_view.ActivePage().Selected().cells;
  const auto [row, column] = table->NearestCell(event.at);
  const bool isHeading = row < table->HeadingRows() || column < table->HeadingColumns();
  if (event.HasShift() && pick.kind == CellPick::Kind::Cells && !isHeading) {
    // As if the mouse had been dragged from the first of them.
    const auto [firstRow, lastRow, firstColumn, lastColumn] = pick.range;
    m_pressed.at = ToFloat(table->FrameOfCells({firstRow, firstRow, firstColumn, firstColumn})).Centre();
    m_pressed.modifiers = {};
    m_stage = Stage::Picking;
    PickTo(event.at);
    return true;
  }
  if (const auto border = table->HitTestBorder(event.at, m_view.PageLength(kBorderReach))) {
    m_border = *border;
    m_stage = Stage::Border;
    return true;
  }
  m_stage = Stage::Pressed;
  if (event.HasShift() || event.HasControl()) PickTo(event.at);
  return true;
}

// From the pressed cell to the one there. Headings pick whole rows and columns, unless the mouse is dragged
// along them; with Shift or Ctrl the first column does so, too.
void TableMouse::PickTo(PointF at) {
  const CTableObject* table = Table();
  if (!table) return;
  const auto [fromRow, fromColumn] = table->NearestCell(m_pressed.at);
  const auto [toRow, toColumn] = table->NearestCell(at);
  const int lastRow = table->RowCount() - 1, lastColumn = table->ColumnCount() - 1;
  const bool isModified = m_pressed.HasShift() || m_pressed.HasControl();
  const bool areHeadings = m_stage == Stage::Picking && !isModified &&
                           (std::max(fromRow, toRow) < table->HeadingRows() ||
                            std::max(fromColumn, toColumn) < table->HeadingColumns());
  GridRange range = GridRange::Between(fromRow, fromColumn, toRow, toColumn);
  CellPick::Kind kind = CellPick::Kind::Cells;
  if (!areHeadings && fromRow < table->HeadingRows()) {
    kind = CellPick::Kind::Columns;
    range.firstRow = 0;
    range.lastRow = lastRow;
  } else if (!areHeadings && (fromColumn < table->HeadingColumns() || (isModified && fromColumn == 0))) {
    kind = CellPick::Kind::Rows;
    range.firstColumn = 0;
    range.lastColumn = lastColumn;
  }
  if (kind == CellPick::Kind::Cells) range = WithMergedCells(*table, range);
  m_view.ActivePage().PickOfTable({kind, range});
}

bool TableMouse::HasLeftCellAlongBorder(const ToolEvent& event) const {
  const CTableObject* table = Table();
  if (!table || (event.device - m_pressed.device).manhattanLength() < kShortestPick) return false;
  const auto [fromRow, fromColumn] = table->NearestCell(m_pressed.at);
  const auto [row, column] = table->NearestCell(event.at);
  return m_border.isRow ? column != fromColumn : row != fromRow;
}

void TableMouse::Move(const ToolEvent& event) {
  if (m_stage == Stage::Border && !m_step) {
    // Along the border nothing is dragged: the hand of a click trembled, or it marks the cells there.
    const QPointF from = m_border.isRow ? QPointF(event.device.x(), m_pressed.device.y())
                                        : QPointF(m_pressed.device.x(), event.device.y());
    if (event.IsDragFrom(from)) {
      m_step.emplace(m_view.ActivePage());
    } else if (HasLeftCellAlongBorder(event)) {
      CInplaceEditor::CommitCurrent();
      m_stage = Stage::Pressed;
    }
  }
  if (m_stage == Stage::Border && m_step) {
    if (!m_step->IsOpen()) {
      Cancel();
      return;
    }
    m_step->StartOver();
    auto& table = m_step->Modify<CTableObject>(m_view.ActivePage().Selected().current);
    const PointF way = event.at - m_pressed.at;
    table.DragBorder(m_border, Truncate(std::round(m_border.isRow ? way.y : way.x)));
    m_step->Show();
  }
  const CTableObject* table = Table();
  if (m_stage == Stage::Pressed && table && event.IsDragFrom(m_pressed.device)) {
    const bool isInOneCell = table->NearestCell(event.at) == table->NearestCell(m_pressed.at);
    const double way = (event.device - m_pressed.device).manhattanLength();
    if (!isInOneCell || way >= kShortestPick) m_stage = Stage::Picking;
  }
  if (m_stage == Stage::Picking) PickTo(event.at);
}

void TableMouse::Release(const ToolEvent& event) {
  if (m_stage == Stage::Border || m_stage == Stage::Picking) Move(event);
  if (m_step) m_step->Commit();
  // A border that wasn't dragged is part of its cell.
  const bool isInCell = m_stage == Stage::Pressed || (m_stage == Stage::Border && !m_step);
  const bool isClick = isInCell && !m_pressed.HasShift() && !m_pressed.HasControl();
  Cancel();
  // A press beside a border has left it open.
  if (isClick) CInplaceEditor::CommitCurrent();
  const CTableObject* table = Table();
  if (!table || !isClick) return;
  // The corner between headings has no text, but cells can be pasted there.
  const auto [row, column] = table->NearestCell(m_pressed.at);
  if (row < table->HeadingRows() && column < table->HeadingColumns())
    return m_view.ActivePage().PickOfTable({CellPick::Kind::Cells, {}});
  // Totals can be formatted and deleted, if not written.
  const std::optional<PlacedPart> part = table->HitTestCell(m_pressed.at);
  if (part && table->IsTotal(part->part))
    PickTo(m_pressed.at);
  else
    EditTextAt(m_view, m_pressed.at);
}

void TableMouse::PressRight(const ToolEvent& event) {
  if (const CTableObject* design = Meant(&TableTraits::IsDesign)) {
    const std::optional<TextId> item = design->TextAt(event.at);
    return item ? PickPart(m_view.ActivePage(), TablePart::From(*item)) : m_view.ActivePage().PickOfTable({});
  }
  const CTableObject* table = Table();
  if (!table || !IsInCells(*table, event.at)) return;
  const CellPick& pick = m_view.ActivePage().Selected().cells;
  const auto [row, column] = table->NearestCell(event.at);
  const GridRange& range = pick.range;
  const bool isPicked = pick.HasCells() && range.firstRow <= row && row <= range.lastRow &&
                        range.firstColumn <= column && column <= range.lastColumn;
  if (isPicked) return;
  m_pressed = event;
  PickTo(event.at);
}

bool TableMouse::Cancel() {
  const bool wasDragging = m_step.has_value();
  m_step.reset();
  m_stage = Stage::Idle;
  return wasDragging;
}

std::optional<QCursor> TableMouse::CursorAt(PointF at) const {
  const CTableObject* table = Table();
  if (!table || (m_stage == Stage::Idle && !IsInCells(*table, at))) return {};
  const PointF where = m_stage == Stage::Border ? m_pressed.at : at;
  if (m_stage == Stage::Idle || m_stage == Stage::Border)
    if (const auto border = table->HitTestBorder(where, m_view.PageLength(kBorderReach)))
      return QCursor(border->isRow ? Qt::SplitVCursor : Qt::SplitHCursor);
  return QCursor(m_stage == Stage::Picking ? Qt::CrossCursor : Qt::IBeamCursor);
}

// --- Picked cells ---

void TableMouse::PaintOverlay(QPainter& painter) const {
  // Commands mean them in a group, too, where the mouse doesn't pick any.
  const CTableObject* table = m_view.ActivePage().Current<CTableObject>();
  const CellPick& pick = m_view.ActivePage().Selected().cells;
  if (!table || !table->Traits().IsGrid() || pick.kind == CellPick::Kind::None) return;
  const bool isTitle = pick.kind == CellPick::Kind::Title;
  const Rect frame = isTitle ? table->FrameOf({TablePart::Kind::Title}) : table->FrameOfCells(pick.range);
  if (frame.IsEmpty()) return;
  const QRectF box = m_view.ToDeviceRect(frame);
  painter.fillRect(box, QColor(0, 0, 225, 55));
}

// Of what the keyboard is at. That is the whole total where only one is picked, as it would be the whole text
// of a cell that is written in.
void TableMouse::PickAll() {
  const CTableObject& table = *Table();
  const CellPick& pick = m_view.ActivePage().Selected().cells;
  const std::optional<TablePart> part = table.PartInCell(pick.range.firstRow, pick.range.firstColumn);
  if (part && pick.range.IsOneCell() && table.IsAmongTotals(*part)) return;
  m_view.ActivePage().PickOfTable({CellPick::Kind::Cells, table.AllCells()});
}

// Escape goes from the cells back to the table as a whole, Tab from the first of them to the next text.
bool TableMouse::KeyPress(QKeyEvent& event) {
  Page& page = m_view.ActivePage();
  if (!Table() || page.Selected().cells.kind == CellPick::Kind::None) return false;
  const auto* letters = std::ranges::find(kLetterKeys, event.key(), &LetterKey::key);
  if (event.modifiers() == Qt::ControlModifier && letters != std::end(kLetterKeys)) {
    m_view.Surroundings().RunCommand(letters->command);
    return true;
  }
  const bool isTab = event.keyCombination() == QKeyCombination(Qt::Key_Tab) ||
                     event.keyCombination() == QKeyCombination(Qt::ShiftModifier, Qt::Key_Backtab);
  const std::optional<TablePart> first = isTab ? PartToType(*Table(), page.Selected().cells) : std::nullopt;
  if (first) {
    EditText(m_view, ObjectId(Table()->m_id), first->Id());
    return CInplaceEditor::Current() && QCoreApplication::sendEvent(CInplaceEditor::Current(), &event);
  }
  const bool isAll = event.keyCombination() == QKeyCombination(Qt::ControlModifier, Qt::Key_A);
  if (isAll && page.Selected().cells.HasCells())
    PickAll();
  else if (event.key() == Qt::Key_Delete || event.key() == Qt::Key_Backspace)
    ClearPickedTexts(page);
  else if (event.key() == Qt::Key_Escape)
    page.PickOfTable({});
  else
    return false;
  return true;
}
