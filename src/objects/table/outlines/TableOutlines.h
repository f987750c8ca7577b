#pragma once

#include <span>

#include "objects/table/TableKinds.h"
#include "objects/table/outlines/OutlineNotation.h"

// One outline and the identifiers that have it.
struct OutlineRow {
  std::vector<TableShapeId> ids;
  const char* notation = "";
  // Where the text stands, as a box in the same notation; empty for the whole frame.
  const char* label = "";
  // A line with an arrowhead at its end.
  const char* pointer = "";
  // What the text keeps clear of, as a box, too.
  const char* signs = "";
};

std::span<const OutlineRow> FlowchartOutlines();
std::span<const OutlineRow> ProcessOutlines();
std::span<const OutlineRow> DiagramOutlines();
std::span<const OutlineRow> CalloutOutlines();

// Null for an identifier without an outline.
const OutlineRow* FindTableOutline(TableShapeId id);
// As it is painted, empty without a row. What lies in several of its figures is filled, too.
TableOutline PaintedOutline(const OutlineRow* row, const RectF& frame);
// A box written as "x y w h".
RectF NotatedBox(const char* notation, const RectF& frame);
// The room of a text in a frame at the origin.
RectF LabelBoxOf(const OutlineRow& row, const RectF& frame);
