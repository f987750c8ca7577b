#pragma once

#include <functional>
#include <stop_token>

#include "document/PageSetup.h"
#include "document/PageState.h"
#include "platform/Canvas.h"
#include "platform/Progress.h"

// The one painter of a page's objects for screen, paper, PDF and pictures: what lies on visible layers, the
// lowest first. Safe on any thread; gives up between two objects when it is asked to stop.
void PaintObjects(Canvas& canvas, const PageState& page);
// Only some of them, in the order given.
void PaintObjects(Canvas& canvas, const PageState& page, std::span<const ObjectPtr> objects,
                  std::stop_token stop = {});

// Fills a picture in strips on all cores: `paint` is called for each of them, with a painter that counts in
// pixels of the whole picture.
void PaintInStrips(QImage& picture, const std::function<void(QPainter&)>& paint, Progress& progress);
// The same for an area of the page that covers the whole picture.
void PaintInStrips(QImage& picture, const Rect& area, const std::function<void(Canvas&)>& paint,
                   Progress& progress);

// For a picture of these objects: round what one sees of them, and farther only where letters, lines or
// shadows show.
Rect PictureArea(const PageState& page, const std::vector<ObjectPtr>& objects);

// The sheet under the objects, with its shadow: only the screen shows it.
void DrawPage(Canvas& canvas, const PageSetup& setup, ColorRef pageColor);

// A part of the page on a sheet of paper, whose size is given in dots, as the painter counts. What measures
// an inch prints as an inch; a part too large for its sheet is scaled down as a whole, and one that differs
// from it only by rounding fills it to all four edges. With `withGround` the page's colour lies below.
void PaintOnPaper(QPainter& painter, const PageState& page, const Rect& part, double dotsPerInch,
                  QSizeF sheet, bool withGround, const std::stop_token& stop = {});
