#include "objects/table/outlines/TableOutlines.h"

#include <QHash>

const OutlineRow* FindTableOutline(TableShapeId id) {
  static const QHash<TableShapeId, const OutlineRow*> rows = [] {
    QHash<TableShapeId, const OutlineRow*> found;
    for (const auto family : {FlowchartOutlines(), ProcessOutlines(), DiagramOutlines(), CalloutOutlines()})
      for (const OutlineRow& row : family)
        for (const TableShapeId each : row.ids) found.insert(each, &row);
    return found;
  }();
  return rows.value(id);
}

TableOutline PaintedOutline(const OutlineRow* row, const RectF& frame) {
  TableOutline shape;
  if (row) AddNotation(shape, row->notation, frame);
  shape.outline.SetRule(FillRule::Winding);
  shape.solid.SetRule(FillRule::Winding);
  return shape;
}

RectF NotatedBox(const char* notation, const RectF& frame) {
  // Read as a rectangle, whose corners tell it.
  TableOutline box;
  AddNotation(box, ("R " + std::string(notation)).c_str(), frame);
  return box.outline.IsEmpty() ? frame : box.outline.Bounds();
}

RectF LabelBoxOf(const OutlineRow& row, const RectF& frame) {
  return *row.label ? NotatedBox(row.label, frame) : frame;
}
