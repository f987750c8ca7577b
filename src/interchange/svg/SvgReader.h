#pragma once

#include "document/Page.h"

struct ReadDrawing {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  // Why nothing could be read; empty when it went well.
  QString error;
};

// The objects that the drawing shows, the lowest first, at its own coordinates in page units.
ReadDrawing ReadSvg(const QByteArray& file);

// Adds them to the page in one step and selects them. Empty when that went well, else the reason why the page
// stays as it was.
QString ImportSvgFile(Page& page, const QString& path);
