#pragma once

#include "platform/Colour.h"

class CTableObject;
struct TablePart;

// How the items of a ready-made design come and go.
bool CanAddItem(const CTableObject& table, bool isRow);
bool CanDeleteItem(const CTableObject& table, bool isRow);
// After the last one, without text and in a colour of its own.
void AddItem(CTableObject& table, bool isRow);
// The last one with its text.
void DeleteItem(CTableObject& table, bool isRow);
// Which the design itself gives to the item with that text, whatever colour it has now.
ColorRef OwnItemColor(const CTableObject& table, const TablePart& text);
