#pragma once

#include "document/Page.h"
#include "document/PageSetup.h"
#include "interchange/ReadDrawing.h"

struct ImportedDrawing {
  // Why the page stays as it was; empty when all went well.
  QString error = {};
  // What came and what didn't, for the status bar.
  QString summary = {};
};

// Adds the objects to the page in one step and selects them. Layers that the page lacks take its free ones.
// Several drawings that join one edit (Page::NewEdit) are undone and selected together.
ImportedDrawing AddDrawing(Page& page, ReadDrawing drawing, int edit = 0);
ImportedDrawing ImportDrawing(Page& page, const PageSetup& setup, const QString& path, int edit = 0);
// What came and what didn't.
QString ImportSummary(size_t count, const DrawingNotes& notes);
