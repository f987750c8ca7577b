#pragma once

#include <span>
#include <vector>

#include <QImage>

#include "platform/Geometry.h"

enum class SelectionShape : int { Rectangle = 1, Freehand = 2, Ellipse = 3 };

// A part of a picture that was selected on the page, in pixels.
struct PixelSelection {
  SelectionShape shape = SelectionShape::Rectangle;
  // About the polygon of a freehand selection.
  RectF box;
  std::vector<PointF> polygon = {};

  // As the values of an edit, and back: shape, left, top, width, height, then the polygon.
  std::vector<float> ToValues() const;
  static PixelSelection FromValues(std::span<const float> values);
  // The whole pixels that it touches, within a picture of that size.
  Rect Within(Point size) const;
};

// All work in place on Format_ARGB32.

// What remains is the selection's box; whatever lies beyond the selection becomes clear.
void Crop(QImage& image, const PixelSelection& selection);
// The selection becomes clear.
void Erase(QImage& image, const PixelSelection& selection);
// Cells of that many pixels in one colour each.
void Pixelate(QImage& image, const PixelSelection& selection, float cellSize);
// Clear in the middle of the selection, by a power of 1 to 4.
void SelectiveFade(QImage& image, const PixelSelection& selection, int curve);
// Clear in the middle of the circle.
void FadeInnerCircle(QImage& image, PointF centre, float radius, int curve);
