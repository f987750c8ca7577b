/*
 * Turns the items of a design into fields for texts and clicks, paints them in list order, and
 * builds the shapes, pens and fields that designs share. A design makes one list of items and
 * hands it either to FieldsOf, which uses it up, or to PaintItems, which only reads it.
 */
#include "objects/table/designs/DesignItems.h"

#include "objects/table/TablePainter.h"
#include "platform/TextLines.h"

std::vector<DesignField> FieldsOf(std::vector<DesignItem> items) {
  std::vector<DesignField> fields;
  for (DesignItem& item : items) {
    if (!item.field) continue;
    // An outline that the design has set stays. Otherwise the shape can be moved, as the list
    // belongs to this function.
    if (item.field->outline.IsEmpty()) item.field->outline = std::move(item.shape);
    fields.push_back(std::move(*item.field));
  }
  return fields;
}

void PaintItems(const CTableObject& table, Canvas& canvas, const std::vector<DesignItem>& items) {
  // The tips of arrows are sharp, those of curves would reach far.
  Pen pen = DesignPen(table);
  pen.join = LineJoin::ClippedMiter;
  pen.miterLimit = 3;
  int number = 0;
  for (const DesignItem& item : items) {
    // Items without a text count too, so the number is the place in the list.
    const CanvasPart name(canvas, "_Item", number++);
    // Painted just before its own item, the shadow also falls on the items before it.
    if (item.shadow != PointF{}) {
      VectorPath shadow = item.shape;
      shadow.Translate(item.shadow.x, item.shadow.y);
      canvas.Fill(shadow, SolidBrush{ToArgb(table.m_tableShadowColor)});
    }
    PaintBordered(canvas, item.shape, SolidBrush{ToArgb(item.color)}, pen);
  }
}

VectorPath Polygon(std::initializer_list<PointF> points) {
  VectorPath path;
  path.AddPolygon({points.begin(), points.size()});
  return path;
}

VectorPath RectangleShape(const RectF& box) {
  VectorPath path;
  path.AddRectangle(box);
  return path;
}

Pen OutlinePen(const CTableObject& table) {
  Pen pen =
      TableLinePen(table.m_borderColor, static_cast<float>(table.m_borderWidth), table.m_columnLineStyle);
  pen.join = LineJoin::Round;
  return pen;
}

DesignField FieldOn(const TablePart& part, const RectF& box, ColorRef ground) {
  DesignField field{part, box};
  field.ground = ground;
  return field;
}

bool HasRoomWhenSmall(const CTableObject& table, const DesignField& field) {
  // A growth of .5 lowers the limit to 4, while one of 2 leaves it at 8. Letters that are smaller
  // already keep their size.
  const float smallest = 8 * std::min(table.m_growth, 1.f);
  const QString text = table.TextOf(field.part);
  if (text.isEmpty()) return true;
  Font font = DesignFont(table, field);
  font.size = std::min(font.size, smallest);
  return FitsInto({field.box.width - 2 * kCellPadding, field.box.height}, font, text);
}
