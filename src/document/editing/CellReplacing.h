#pragma once

#include "document/Page.h"
#include "objects/table/TableObject.h"

// These cells in place of a table. They look as it did, as far as both are alike. Columns become wider for
// long words.
void ReplaceCells(Page& page, const CTableObject& former, const CTableObject& plain);
