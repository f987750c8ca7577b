#pragma once

#include "objects/table/designs/DesignItems.h"

// How tiles share a frame.

struct Span {
  float start = 0;
  float size = 0;
};
using Spans = std::vector<Span>;

// With that much free between two, or a quarter of their pitch where they are many.
Spans EvenSpans(float from, float to, int count, float gap);
// What EvenSpans() left free.
float GapOf(const Spans& spans, float usual);

// A heading, a gap and the rest.
struct HeadedSpan {
  Span heading;
  Spans others;
};
HeadedSpan HeadedSpans(std::vector<float> sizes, float length, float gap);

// Designs of tiles keep the first row and column for headings, whether these show or not.
int TileRows(const CTableObject& table);
int TileColumns(const CTableObject& table);
// The cell of a tile in designs that read theirs with rows and columns exchanged. Places count from 1.
TablePart TurnedTileCell(const CTableObject& table, int column, int row);
DesignItem CellTile(const CTableObject& table, TablePart cell, int column, int row, const RectF& box);
// Designs with one heading for all columns and one for all rows show those of the second.
TablePart SecondHeading(const CTableObject& table, TablePart::Kind kind);

// Edges on whole units, where lines are sharp.
RectF Whole(const RectF& box);
// The box of a text that fills this one after a quarter turn.
RectF Upwards(const RectF& box);
