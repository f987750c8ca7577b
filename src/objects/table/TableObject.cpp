#include "objects/table/TableObject.h"

#include "objects/table/TablePainter.h"
#include "objects/table/designs/TableDesigns.h"
#include "objects/table/outlines/TableOutlines.h"
#include "platform/Settings.h"

const QString CTableObject::kTitlePrompt = QStringLiteral("Double click to add table title");

CTableObject::CTableObject() : CTableObject(TableShape::kPlainTable, 5, 8, {0, 0, 300, 125}) {}

CTableObject::CTableObject(TableShapeId shapeId, int rowCount, int columnCount, const Rect& rect)
    : CDiagramObject(ObjectKind::Table), m_title(kTitlePrompt) {
  m_rect = rect;
  m_columnHeadingFillColor = CurrentSettings().tableColumnHeading;
  m_rowHeadingFillColor = CurrentSettings().tableRowHeading;
  InitDesignCells(rowCount, columnCount);
  ApplyStylePreset(shapeId);
  if (TableTraitsOf(shapeId).IsStyledGrid())
    InitCells(RowCount(), ColumnCount());
  else
    InitDesignCells(RowCount(), ColumnCount());
}

bool CTableObject::HasOwnTitle() const { return !m_title.isEmpty() && m_title != kTitlePrompt; }

std::unique_ptr<CDiagramObject> CTableObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CTableObject(*this));
}

std::vector<ObjectLetters> CTableObject::Letters() {
  return {{.style = &m_titleLetters, .side = &m_titleAlignment},
          {&m_columnHeadingLetters},
          {.style = &m_rowHeadingLetters, .side = &m_rowHeadingAlignment},
          {&m_contentLetters}};
}

void CTableObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  const auto isFull = [this](const QList<TableCell>& row) { return row.size() == ColumnCount(); };
  const bool isWhole = !m_rows.empty() && !m_columns.empty() && m_cells.size() == RowCount() &&
                       std::all_of(m_cells.cbegin(), m_cells.cend(), isFull);
  if (!isWhole) InitDesignCells(RowCount(), ColumnCount());
  const auto hasSize = [](const TableBand& band) { return std::isfinite(band.size) && band.size >= 0; };
  if (!std::ranges::all_of(m_columns, hasSize)) DistributeColumns();
  if (!std::ranges::all_of(m_rows, hasSize)) DistributeRows();
}

void CTableObject::TakePicture(const PictureFile& file) {
  m_picture = file;
  Cell(0, 0).text = file.Name();
}

// Documents keep the name in the cell.
std::vector<PictureFile*> CTableObject::Files() {
  std::vector<PictureFile*> files = CDiagramObject::Files();
  if (!Traits().hasPicture || m_cells.empty()) return files;
  const QString& name = std::as_const(*this).Cell(0, 0).text;
  if (m_picture.Name() != name) m_picture = name;
  if (!m_picture.IsEmpty()) files.push_back(&m_picture);
  return files;
}

void CTableObject::Render(Canvas& canvas, const ObjectLookup&) const { TablePainter(*this, canvas).Paint(); }

void CTableObject::AddShapePath(VectorPath& path, const RectF& box) const {
  TableOutline shape;
  if (const OutlineRow* row = Traits().IsBox() ? FindTableOutline(m_shapeId) : nullptr)
    AddNotation(shape, row->notation, box);
  // Lines that enclose nothing stand for their frame: what joins it ends beside the words.
  const FigureRange figures = shape.outline.Figures();
  if (std::ranges::any_of(figures, &PathFigure::isClosed))
    path.Append(shape.outline);
  else
    path.AddRectangle(box);
}

// Grid and title may stand beside their shadow, and a second frame around the first. The text of a box may be
// longer than the box.
RectF CTableObject::PaintedArea() const {
  constexpr float kSecondFrame = 2, kArrowhead = 6;
  const auto border = static_cast<float>(m_borderWidth);
  const float reach = TablePainter::kShadowShift + kSecondFrame + border;
  RectF area = ToFloat(m_rect);
  if (Traits().IsBox()) {
    VectorPath outline;
    AddShapePath(outline, area);
    area = area.United(outline.Bounds()).Inflated(kArrowhead * border, kArrowhead * border);
    for (int row = 0; row < RowCount(); ++row) {
      const TablePart part{TablePart::Kind::Cell, row, 0};
      const RectF frame = ToFloat(FrameOf(part));
      const float height = MeasureText(FontOf(part), TextOf(part), std::max(frame.width, 1.f)).height;
      const RectF text{frame.x, frame.Centre().y - height / 2, frame.width, height};
      area = area.United(text);
      if (Traits().isUpright)
        area =
            area.United({text.Centre().x - height / 2, text.Centre().y - text.width / 2, height, text.width});
    }
  }
  if (Traits().IsDesign())
    area = area.United(ReachOfItems(*this).MovedBy(area.x, area.y))
               .Inflated(kArrowhead * border, kArrowhead * border);
  return area.Inflated(reach, reach);
}
