#include "objects/table/TableObject.h"

#include "objects/table/TablePainter.h"
#include "platform/Settings.h"

CTableObject::CTableObject() : CTableObject(TableShape::kPlainTable, 5, 8, {0, 0, 300, 125}) {}

CTableObject::CTableObject(TableShapeId shapeId, int rowCount, int columnCount, const Rect& rect)
    : CDiagramObject(ObjectKind::Table), m_title(QStringLiteral("Double click to add table title")) {
  m_rect = rect;
  m_columnHeadingFillColor = CurrentSettings().tableColumnHeading;
  m_rowHeadingFillColor = CurrentSettings().tableRowHeading;
  InitDesignCells(rowCount, columnCount);
  ApplyStylePreset(shapeId);
  if (IsStyledGrid(shapeId))
    InitCells(RowCount(), ColumnCount());
  else
    InitDesignCells(RowCount(), ColumnCount());
}

std::unique_ptr<CDiagramObject> CTableObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CTableObject(*this));
}

void CTableObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  const bool isWhole =
      !m_rows.empty() && !m_columns.empty() && m_cells.size() == m_rows.size() * m_columns.size();
  if (!isWhole) InitDesignCells(RowCount(), ColumnCount());
  const auto hasSize = [](const TableBand& band) { return std::isfinite(band.size) && band.size >= 0; };
  if (!std::ranges::all_of(m_columns, hasSize)) DistributeColumns();
  if (!std::ranges::all_of(m_rows, hasSize)) DistributeRows();
}

void CTableObject::Render(Canvas& canvas, const ObjectLookup&) const { TablePainter(*this, canvas).Paint(); }

// Grid and title may stand beside their shadow, and a second frame around the first.
RectF CTableObject::PaintedArea() const {
  constexpr float kSecondFrame = 2;
  const float reach = TablePainter::kShadowShift + kSecondFrame + static_cast<float>(m_borderWidth);
  return ToFloat(m_rect).Inflated(reach, reach);
}
