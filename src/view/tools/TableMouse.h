#pragma once

#include <optional>

#include "document/EditStep.h"
#include "objects/table/TableObject.h"
#include "view/Tool.h"

// How near to a border between cells a drag means it, in pixels.
constexpr double kBorderReach = 3;

// What the mouse does inside the selected table: drags the borders between its cells, picks cells, rows and
// columns, and opens texts. The table's edges and title are left for moving it.
class TableMouse {
public:
  explicit TableMouse(CKaliqView& view) : m_view(view) {}

  // False when the press means the table as a whole.
  bool Press(const ToolEvent& event);
  void Move(const ToolEvent& event);
  void Release(const ToolEvent& event);
  // Picks the cell or item there for the menu that opens, unless it is picked already.
  void PressRight(const ToolEvent& event);
  // False when nothing was under way.
  bool Cancel();
  // None where the mouse means the table as a whole.
  std::optional<QCursor> CursorAt(PointF at) const;
  // The picked cells.
  void PaintOverlay(QPainter& painter) const;
  bool KeyPress(QKeyEvent& event);

private:
  enum class Stage { Idle, Border, Pressed, Picking };

  // The table that alone is selected; null for none, for others, or when it can't be changed.
  const CTableObject* Meant(bool (TableTraits::*is)() const) const;
  const CTableObject* Table() const { return Meant(&TableTraits::IsGrid); }
  bool IsInCells(const CTableObject& table, PointF at) const;
  bool HasLeftCellAlongBorder(const ToolEvent& event) const;
  void PickTo(PointF at);
  void PickAll();

  CKaliqView& m_view;
  Stage m_stage = Stage::Idle;
  ToolEvent m_pressed;
  TableBorder m_border;
  std::optional<EditStep> m_step;
};
