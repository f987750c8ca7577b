#pragma once

#include "document/NativeFile.h"

class CTableObject;

// Tables may go on below the paper, where nobody prints them. These count their rows that do so, even in
// part.
int RowsBelowPaper(const CTableObject& table, const PageSetup& setup);
// Of all that shows. A page with a clip rectangle leaves out on purpose what lies around that.
int RowsBelowPaper(const PageState& page, const PageSetup& setup);
int RowsBelowPaper(const DocumentContents& contents);

// What was done, and how many rows were left out where there are any.
QString WithRowsBelowPaper(const QString& done, int rows);
