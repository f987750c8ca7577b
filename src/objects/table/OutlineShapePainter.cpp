#include "objects/table/TablePainter.h"
#include "objects/table/outlines/TableOutlines.h"

namespace {

constexpr TableShapeId kTwoCards = 303, kExclusiveOr = 305;

// Connectors of logic show their operator in place of a text.
const char* OperatorOf(TableShapeId id) {
  switch (id) {
    case 306:
      return "M W/4 3H/4 L W/2 H/4 L 3W/4 3H/4";
    case 307:
      return "M W/4 H/4 L W/2 3H/4 L 3W/4 H/4";
    case 308:
      return "M W/4 H/4 L 3W/4 3H/4 | M 3W/4 H/4 L W/4 3H/4";
    default:
      return nullptr;
  }
}

}  // namespace

void TablePainter::PaintOutlineShape() {
  const RectF frame = ToFloat(GridBox());
  const OutlineRow* row = FindTableOutline(m_table.m_shapeId);
  if (!row) return;
  const TableOutline shape = PaintedOutline(row, frame);
  if (m_table.m_shadowShown) {
    constexpr float kShadowDistance = 3;
    VectorPath shadow = shape.outline;
    shadow.Translate(kShadowDistance, kShadowDistance);
    m_canvas.Fill(shadow, SolidBrush{ToArgb(m_table.m_tableShadowColor)});
  }
  if (HasBackground()) m_canvas.Fill(shape.outline, BackgroundBrush(shape.outline.Bounds(), 0xFFFFFFFF));
  if (m_table.m_shapeId == TableShape::kThreeRowBox) {
    constexpr float kHeader = 16;
    const CanvasState state(m_canvas);
    m_canvas.Clip(shape.outline, ClipMode::Intersect);
    m_canvas.Fill(RectF{0, kHeader, frame.width, frame.height - kHeader}, SolidBrush{0xFFFFFFFF});
  }
  m_canvas.Fill(shape.solid, SolidBrush{ToArgb(m_table.m_borderColor)});
  m_canvas.Stroke(shape.outline, BorderPen());
  if (m_table.m_shapeId == kTwoCards) {
    constexpr int kCardShift = -5;
    const Rect card = GridBox().MovedBy(kCardShift, kCardShift);
    m_canvas.Fill(ToFloat(card), SolidBrush{ToArgb(m_table.m_backgroundColor)});
    StrokeBox(card, BorderPen());
  }
  if (!*row->pointer) return;
  TableOutline pointer;
  AddNotation(pointer, row->pointer, frame);
  Pen pen = BorderPen();
  pen.endCap = LineCap::Arrow;
  pen.endArrow = {.width = 4, .length = 6};
  m_canvas.Stroke(pointer.outline, pen);
}

void TablePainter::PaintOutlineShapeText() {
  constexpr TextFormat kCentred{TextAlign::Centre, TextAlign::Centre};
  const TableShapeId id = m_table.m_shapeId;
  const Font font = ToFont(m_table.m_contentLetters);
  if (const char* sign = OperatorOf(id)) {
    TableOutline strokes;
    AddNotation(strokes, sign, ToFloat(GridBox()));
    m_canvas.Stroke(strokes.outline, Pen(ToArgb(m_table.m_contentLetters.m_color), 1));
    return;
  }
  if (id == kExclusiveOr)
    return DrawText(QStringLiteral("XOR"), font, m_table.m_contentLetters.m_color, GridBox(), kCentred);
  for (int row = 0; row < m_table.RowCount(); ++row) {
    const TablePart part{Kind::Cell, row, 0};
    const Rect frame = m_table.FrameOf(part).MovedBy(-m_table.m_rect.left, -m_table.m_rect.top);
    const CanvasState state(m_canvas);
    if (TableTraitsOf(id).isUpright) m_canvas.Rotate(-90, ToFloat(frame).Centre());
    DrawText(part, frame);
  }
}
