#pragma once

#include "document/NativeFile.h"
#include "document/Page.h"

// What a drawing of another program gives a page.
struct ReadDrawing {
  // The lowest first.
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  // Why nothing could be read; empty when it went well.
  QString error;
};

// Adds the objects of the file to the page in one step and selects them; the ending tells what file it is.
// Empty when that went well, else the reason why the page stays as it was.
QString ImportDrawing(Page& page, const PageSetup& setup, const QString& path);
