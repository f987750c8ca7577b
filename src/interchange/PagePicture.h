#pragma once

#include <functional>

#include <QSizeF>

#include "document/Page.h"
#include "document/PageSetup.h"
#include "platform/Progress.h"

enum class ExportArea : int {
  Page = 0,  // or its clip rectangle, where it has one
  AllObjects = 1,
  Selection = 2,
};

struct PictureOptions {
  ExportArea area = ExportArea::Page;
  double dotsPerInch = kUnitsPerInch;
  // What shows where a PNG is transparent, in programs that know no transparency.
  ColorRef pngTransparentColor = MakeColorRef(255, 255, 255);
};

// What an area shows: objects on visible layers, in drawing order.
struct PicturePart {
  std::vector<ObjectPtr> objects;
  // Empty when there is nothing to see.
  Rect area;
  // Page units, with their parts where the page is a named paper.
  QSizeF size;
};
PicturePart PartOf(const Page& page, const PageSetup& setup, ExportArea area);

// Writes the page as it is now as a picture, in the format that the path's ending names: png, jpg, bmp, gif,
// emf or svg. PNG has a transparent ground, other pixels a white one, unless the options let pages show their
// colour. Empty when the file is written, else the reason. The function that is returned does the work on any
// thread; cancelled, it leaves the file as it was.
std::function<QString(Progress&)> PictureWriter(const Page& page, const PageSetup& setup,
                                                const PictureOptions& options, const QString& path);
// Does it at once.
QString WritePicture(const Page& page, const PageSetup& setup, const PictureOptions& options,
                     const QString& path);
