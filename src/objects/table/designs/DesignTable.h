#pragma once

#include "objects/table/TableObject.h"

// How the items of a ready-made design come and go.
bool CanAddItem(const CTableObject& table, bool isRow);
bool CanDeleteItem(const CTableObject& table, bool isRow);
constexpr Point kNoEdge{1'000'000'000, 1'000'000'000};
// After the last one, without text and in a colour of its own. The frame grows by it, but not over the edge
// of the page: there all items become smaller.
void AddItem(CTableObject& table, bool isRow, Point edge = kNoEdge);
// The row or column of the item with that text, and all that is written there; the last one where no item is
// meant. The frame shrinks as it grew.
void DeleteItem(CTableObject& table, bool isRow, const std::optional<TablePart>& text = {});
// Which the design itself gives to the item with that text, whatever colour it has now.
ColorRef OwnItemColor(const CTableObject& table, const TablePart& text);
