#pragma once

#include <QImage>

#include "platform/PatchMesh.h"

// A colour at a place in a picture, in pixels.
struct ShadedPoint {
  Vector at;
  Shade shade;
};

// Paints triangles whose colours run evenly from corner to corner. Neighbours leave no gap, whichever comes
// last covers what lies below, and a pixel's colour depends on nothing but the triangle: pictures of
// neighbouring areas fit together.
class ShadeTriangles {
public:
  // Premultiplied, as wide and high as it likes.
  explicit ShadeTriangles(QImage& picture);

  void Paint(const ShadedPoint& a, const ShadedPoint& b, const ShadedPoint& c);

private:
  QRgb* const m_pixels;
  const int m_width, m_height, m_stride;
};
