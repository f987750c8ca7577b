#pragma once

#include "document/Page.h"

class CImageObject;

// Curves made from pictures. Each call that changes something is one step to undo.

struct TracingOptions {
  int threshold = 100;  // what is darker is traced
  bool oneCurve = true;
  bool isOutline = false;  // else filled
};
// The curves lie over the photo. Takes a while, and may run on any thread.
std::vector<std::unique_ptr<CDiagramObject>> TraceCurves(const CImageObject& image,
                                                         const TracingOptions& options);
// Adds them; the photo stays.
void AddTraced(Page& page, std::vector<std::unique_ptr<CDiagramObject>> curves);

// What one sees of the page's shapes and curves, in black and white, for filling the areas between their
// lines.
class FloodFillPicture {
public:
  explicit FloodFillPicture(const PageState& page);

  // The white area around that place; empty where it is open to all sides.
  VectorPath AreaAt(PointF at) const;

private:
  Rect m_area;
  double m_scale = 1;  // pixels for a page unit
  QImage m_picture;
};
// False where nothing encloses the place.
bool FloodFillAt(Page& page, const FloodFillPicture& picture, PointF at, ColorRef color);
