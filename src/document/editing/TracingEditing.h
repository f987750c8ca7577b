#pragma once

#include <mutex>

#include "document/Page.h"

class CImageObject;

// Curves made from pictures. Each call that changes something is one step to undo.

struct TracingOptions {
  int threshold = 100;  // what is darker is traced
  bool oneCurve = true;
  bool isOutline = false;  // else filled
};
// As they lie in the frame. What one sees through, or beyond the corners of a photo in perspective, is white.
QImage PixelsToTrace(const CImageObject& image, double scale);
// The curves lie over the photo. Takes a while, and may run on any thread.
std::vector<std::unique_ptr<CDiagramObject>> TraceCurves(const CImageObject& image,
                                                         const TracingOptions& options);
// Adds and selects them; the photos stay.
void AddTraced(Page& page, std::vector<std::unique_ptr<CDiagramObject>> curves);

// What one sees of the page's shapes and curves, in black and white, for filling the areas between their
// lines. Painted at the first question, which may come from any thread.
class FloodFillPicture {
public:
  explicit FloodFillPicture(std::shared_ptr<const PageState> page) : m_page(std::move(page)) {}

  // The white area around that place; empty where it is open to all sides.
  VectorPath AreaAt(PointF at);
  // Whether something dark covers that place, which no lines enclose then.
  bool IsDarkAt(PointF at) const;

private:
  void Paint();
  QPoint PixelAt(PointF at) const;

  const std::shared_ptr<const PageState> m_page;
  std::once_flag m_painting;
  Rect m_area;
  double m_scale = 1;  // pixels for a page unit
  QImage m_picture;
};
// Adds a curve of that outline. False for an empty one.
bool FillArea(Page& page, const VectorPath& area, ColorRef color);
// Gives the filled shape that shows there another colour. False where there is none.
bool RefillShapeAt(Page& page, PointF at, ColorRef color);
