#pragma once

#include <limits>

#include "objects/table/TableObject.h"

// Gives the table another style. Every text keeps its place in the grid: the style decides whether it is a
// heading or a cell there. Headings come only where they can show what stands in their row or column. Where
// the style's letters are larger, columns become wider for their words until the table comes to the margin of
// the page.
void RestyleTable(CTableObject& table, TableShapeId shapeId, const TableLayout& layout,
                  int pageWidth = std::numeric_limits<int>::max());

// A text can't stand between both kinds of heading: then those of rows become cells.
void MakeRoomInCorner(CTableObject& table);
// Whether that style has no room for some of the texts.
bool CutsTexts(const CTableObject& table, TableShapeId shapeId);
