#pragma once

#include "objects/table/designs/TableDesigns.h"

// A shape of a design and the text on it. Painting and clicks both ask the same list, so they always agree.
struct DesignItem {
  VectorPath shape;
  ColorRef color = 0xFFFFFF;
  std::optional<DesignField> field = {};
  // How far its shadow stands beside it.
  PointF shadow = {};
};

// Of all items with a text. A click hits their shape, unless they name another.
std::vector<DesignField> FieldsOf(std::vector<DesignItem> items);
// One above the other, each with its shadow and the table's border.
void PaintItems(const CTableObject& table, Canvas& canvas, const std::vector<DesignItem>& items);

VectorPath Polygon(std::initializer_list<PointF> points);
VectorPath RectangleShape(const RectF& box);
// In the line style that the design's lines have, without arrowheads. Sharp corners don't reach far.
Pen OutlinePen(const CTableObject& table);
// A text on a ground of that colour.
DesignField FieldOn(const TablePart& part, const RectF& box, ColorRef ground);
// Whether the smallest letters that a design uses have room in the field's box, with no word divided.
bool HasRoomWhenSmall(const CTableObject& table, const DesignField& field);
