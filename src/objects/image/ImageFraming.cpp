#include "objects/image/ImageFraming.h"

#include <ranges>

#include "objects/image/PixelEdits.h"

void SetShape(CImageObject& image, FrameShape shape) {
  if (shape == image.m_frameShape) return;
  image.m_frameShape = shape;
  for (PixelEdit& edit : image.m_pixelEdits) SetOval(edit, shape == FrameShape::Ellipse);
}

const PixelEdit* OuterFrameOf(const CImageObject& image) {
  for (const PixelEdit& edit : image.m_pixelEdits | std::views::reverse) {
    if (edit.kind == PixelEditKind::Frame) return &edit;
    const Lengths lengths = RowOf(edit.kind).lengths;
    const bool hasPlaces = lengths == Lengths::Pixels || lengths == Lengths::Whole;
    if (hasPlaces && edit.kind != PixelEditKind::FadeEdges) return nullptr;
  }
  return nullptr;
}

void RemoveOuterFrame(CImageObject& image) {
  const PixelEdit* frame = OuterFrameOf(image);
  const Point framed = image.PixelSize();
  if (!frame || framed.x <= 0) return;
  image.m_pixelEdits.erase(image.m_pixelEdits.begin() + (frame - image.m_pixelEdits.data()));
  const Point bare = image.PixelSize();
  const auto units = [](int length, int from, int to) {
    return Truncate(double(length) * (from - to) / (2.0 * from) + 0.5);
  };
  const Rect& box = image.m_rect;
  image.m_rect = box.Inflated(-units(box.Width(), framed.x, bare.x), -units(box.Height(), framed.y, bare.y));
}
