/*
 * Finds the family that draws a table's design, lays out its texts and holds small helpers for the
 * families. LaidOut() is the centre: it asks the family for its fields and adds one text for each,
 * and DesignFields() and FindDesignField() read from the result. FieldAt() works on a list that
 * the caller holds.
 */
#include "objects/table/designs/TableDesigns.h"

#include "objects/table/TablePainter.h"
#include "objects/table/outlines/OutlineNotation.h"
#include "platform/ColourMath.h"

const DesignFamily* FindDesignFamily(TableShapeId id) {
  // Holds addresses alone, so the families needn't be initialised yet when this is set up.
  static const DesignFamily* const kFamilies[] = {
      &kRings,           &kTarget,       &kHubs,
      &kTileMatrices,    &kProcessSteps, &kHeadedTiles,
      &kQuadrants,       &kPyramids,     &kOverlappingCircles,
      &kSolidBoxes,      &kCurves,       &kPictureCards,
      &kHeadingDiagrams, &kSingleShapes,
  };
  const auto family = std::ranges::find_if(
      kFamilies, [id](const DesignFamily* f) { return f->first <= id && id <= f->last; });
  return family == std::end(kFamilies) ? nullptr : *family;
}

std::shared_ptr<const DesignLayout> CTableObject::LaidOut() const {
  // May run inside call_once, so neither a family's `fields` nor DesignText() may ask the same
  // table for LaidOut(): it would wait for itself.
  const auto layOut = [this] {
    const DesignFamily* family = FindDesignFamily(m_shapeId);
    DesignLayout layout{family ? family->fields(*this) : std::vector<DesignField>(), {}};
    for (const DesignField& field : layout.fields) layout.texts.push_back(DesignText(*this, field));
    return std::make_shared<const DesignLayout>(std::move(layout));
  };
  // Off the page the layout is made anew at each call and belongs to the caller.
  if (!IsOnPage()) return layOut();
  // Threads that come at the same time wait for the first one. If that one throws, the next tries
  // again.
  std::call_once(m_layout.once, [&] { m_layout.layout = layOut(); });
  return m_layout.layout;
}

std::vector<DesignField> DesignFields(const CTableObject& table) { return table.LaidOut()->fields; }

std::optional<DesignField> FindDesignField(const CTableObject& table, const TablePart& part) {
  // Held here because off the page nothing else keeps the layout alive. What is returned is a copy
  // of the field.
  const std::shared_ptr<const DesignLayout> layout = table.LaidOut();
  const auto field = std::ranges::find(layout->fields, part, &DesignField::part);
  return field == layout->fields.end() ? std::nullopt : std::optional(*field);
}

// The result points into the caller's list, so it must not be kept longer than that list.
const DesignField* FieldAt(const std::vector<DesignField>& fields, PointF at) {
  const auto field = std::ranges::find_if(fields, [at](const DesignField& f) {
    return f.outline.IsEmpty() ? TurnedBox(f).Contains(at) : f.outline.Contains(at);
  });
  return field == fields.end() ? nullptr : &*field;
}

RectF DesignBox(const CTableObject& table) {
  return {0, 0, static_cast<float>(table.m_rect.Width()), static_cast<float>(table.m_rect.Height())};
}

Pen DesignPen(const CTableObject& table) {
  return {ToArgb(table.m_borderColor), static_cast<float>(table.m_borderWidth)};
}

Pen DesignLinePen(const CTableObject& table) {
  constexpr int kAtEnd = 1, kAtBoth = 2, kAtStart = 3;
  constexpr ArrowShape kHead{.width = 4, .length = 6};
  Pen pen =
      TableLinePen(table.m_borderColor, static_cast<float>(table.m_borderWidth), table.m_columnLineStyle);
  // Mode 2 sets both caps, a mode other than these three sets none. The size of the heads is set
  // in any case.
  if (table.m_arrowMode == kAtEnd || table.m_arrowMode == kAtBoth) pen.endCap = LineCap::Arrow;
  if (table.m_arrowMode == kAtStart || table.m_arrowMode == kAtBoth) pen.startCap = LineCap::Arrow;
  pen.startArrow = pen.endArrow = kHead;
  return pen;
}

bool HasDesignGround(const CTableObject& table) {
  return !table.m_noBackground && table.m_backgroundStyle != TableBackground::Transparent;
}

VectorPath RoundRectangle(const RectF& box) {
  TableOutline shape;
  AddNotation(shape, "@task 0 0 W H", box);
  return shape.outline;
}

// --- Items ---

TablePart GridCell(const CTableObject& table, int gridRow, int gridColumn) {
  // With one heading row and one heading column, grid place 2, 1 is cell 1, 0. Places among the
  // headings come out negative.
  return {TablePart::Kind::Cell, gridRow - table.HeadingRows(), gridColumn - table.HeadingColumns()};
}

ColorRef ItemColor(const CTableObject& table, const TablePart& cell) {
  constexpr ColorRef kWhite = 0xFFFFFF;
  const CellContent* content = table.ContentOf(cell);
  return content ? content->backgroundColor : kWhite;
}

Argb Shaded(ColorRef color, int amount) { return ToArgb(LightenWithinRange(color, amount)); }

RectF RoomInEllipse(const RectF& ellipse) {
  // The squares of both add up to .993, just under 1, so the corners stay inside the ellipse: 170
  // by 52 in one of 200 by 100.
  constexpr float kAcross = .85f, kDown = .52f;
  const PointF middle = ellipse.Centre();
  const float width = ellipse.width * kAcross, height = ellipse.height * kDown;
  return {middle.x - width / 2, middle.y - height / 2, width, height};
}

void PaintBordered(Canvas& canvas, const VectorPath& shape, const Brush& brush, const Pen& border) {
  const CanvasState state(canvas);
  canvas.GoWithStroke(border.width);
  // The fill goes first, or it would cover the inner half of the border.
  canvas.Fill(shape, brush);
  canvas.Stroke(shape, border);
}

void PaintBubble(const CTableObject& table, Canvas& canvas, const RectF& circle, ColorRef color) {
  constexpr int kLighter = 60;
  VectorPath outline;
  outline.AddEllipse(circle);
  const bool fades = table.m_gradientFillRows || table.m_gradientFillColumns;
  // Declared as Brush so that both sides of the choice below have one type.
  const Brush plain = SolidBrush{ToArgb(color)};
  PaintBordered(canvas, outline,
                fades ? PathGradientBrush(outline, ToArgb(color), Shaded(color, kLighter)) : plain,
                Pen(ToArgb(color), 1));
}
