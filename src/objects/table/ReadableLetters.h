#pragma once

#include "objects/table/TableObject.h"

// Put around every change of what is painted below the texts of a table: letters that it would hide turn dark
// or light. What somebody hid before stays hidden.
void KeepLettersReadable(CTableObject& table, const std::function<void()>& change);

// The font of a text in that width: smaller where its longest word would be divided. What would become too
// small for most readers is divided all the same.
Font WithWholeWords(const CTableObject& table, Font font, const QString& text, float width);

// The ground of a text that has none of its own; none where the page shows.
std::optional<ColorRef> GroundBelow(const CTableObject& table, const TablePart& part);
