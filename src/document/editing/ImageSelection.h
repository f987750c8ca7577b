#pragma once

#include "document/Page.h"
#include "objects/image/ImageSource.h"
#include "objects/image/PixelCuts.h"

class CImageObject;

// A part of an image that the user selected on the page, and what can be done with it. Each edit is one step
// to undo; one that would change nothing does nothing.
struct ImageSelection {
  ObjectId image;
  SelectionShape shape = SelectionShape::Rectangle;
  // In page units. About the polygon of a freehand selection.
  Rect box;
  std::vector<PointF> polygon = {};

  bool IsEmpty() const { return image.isEmpty() || box.IsEmpty(); }
};

// The topmost photo that can be edited there; null for none.
ObjectPtr FindImageAt(const PageState& page, PointF at);
// Of the selected photo where the rectangle more than grazes it, else of the topmost in its middle or that it
// meets.
ImageSelection SelectInRect(const Page& page, SelectionShape shape, const Rect& rect);
// In the same way, at last of that where the line starts; empty for less than a triangle.
ImageSelection SelectInLoop(const Page& page, const std::vector<PointF>& loop);

// Neither turned nor in perspective: rows of pixels run across the page.
bool LiesStraight(const CImageObject& image);
// The pixel that the image shows there.
Point PixelAt(const CImageObject& image, PointF at);

// Only the selected part of the photo remains.
void CropImage(Page& page, const ImageSelection& selection);
// The selected part becomes clear. A band along a whole side is cut off.
void TrimImage(Page& page, const ImageSelection& selection);
// What makes cells of that many page units of the part, or fades it out from its middle.
PixelEdit PixelateEdit(const Page& page, const ImageSelection& selection, int cellSize);
PixelEdit FadePartEdit(const Page& page, const ImageSelection& selection, int curve);
