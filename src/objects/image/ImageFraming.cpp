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

void KeepPlace(CImageObject& image, Point before) {
  const Point now = image.PixelSize();
  const bool isWide = before.x > before.y;
  const auto longer = [isWide](Point size) { return double(isWide ? size.x : size.y); };
  const auto shorter = [isWide](Point size) { return double(isWide ? size.y : size.x); };
  const double growth = longer(now) * shorter(before) / (longer(before) * shorter(now)) - 1;
  const auto side = [growth](int length) { return Truncate(std::round(length * growth / 2)); };
  const Rect& box = image.m_rect;
  image.m_rect = isWide ? box.Inflated(side(box.Width()), 0) : box.Inflated(0, side(box.Height()));
}

void RemoveOuterFrame(CImageObject& image) {
  const PixelEdit* frame = OuterFrameOf(image);
  const Point framed = image.PixelSize();
  if (!frame || framed.x <= 0) return;
  image.m_pixelEdits.erase(image.m_pixelEdits.begin() + (frame - image.m_pixelEdits.data()));
  KeepPlace(image, framed);
}
