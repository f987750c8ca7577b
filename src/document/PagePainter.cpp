#include "document/PagePainter.h"

namespace {

constexpr float kShadowWidth = 6;
constexpr ColorRef kShadowColor = 0xA8A8A8;

void DrawObject(Canvas& canvas, const PageState& page, const CDiagramObject& object) {
  const Rect& clip = page.Properties().clipRect;
  // The page's clip rectangle cuts only what it touches, and no connectors.
  const bool isCut =
      object.m_objectKind != ObjectKind::Connector && !clip.IsEmpty() && clip.Intersects(object.m_rect);
  if (!isCut) {
    object.Draw(canvas, page);
    return;
  }
  const CanvasState state(canvas);
  canvas.Clip(ToFloat(clip), ClipMode::Intersect);
  object.Draw(canvas, page);
}

}  // namespace

void PaintObjects(Canvas& canvas, const PageState& page) { PaintObjects(canvas, page, page.Objects()); }

void PaintObjects(Canvas& canvas, const PageState& page, std::span<const ObjectPtr> objects,
                  std::stop_token stop) {
  const Rect visible = Covering(canvas.VisibleArea());
  for (const ObjectPtr& object : objects) {
    if (stop.stop_requested()) return;
    if (page.IsVisible(*object) && object->PaintedExtent(page).Intersects(visible))
      DrawObject(canvas, page, *object);
  }
}

void DrawPage(Canvas& canvas, const PageSetup& setup, ColorRef pageColor) {
  const RectF sheet{0, 0, setup.width - kShadowWidth, setup.height - kShadowWidth};
  canvas.Fill(sheet.MovedBy(kShadowWidth, kShadowWidth), SolidBrush{ToArgb(kShadowColor)});
  // One pixel wide at every zoom: the black sheet shows round the one above it.
  const float pixel = 1 / canvas.Scale();
  canvas.Fill(sheet, SolidBrush{});
  canvas.Fill(sheet.Inflated(-pixel, -pixel), SolidBrush{ToArgb(pageColor)});
}

void PaintOnPaper(QPainter& painter, const PageState& page, const PageSetup& setup, double dotsPerInch,
                  QSizeF sheet) {
  const double fit = std::min({1.0, sheet.width() * kUnitsPerInch / std::max(setup.width, 1),
                               sheet.height() * kUnitsPerInch / std::max(setup.height, 1)});
  const double scale = fit * dotsPerInch / kUnitsPerInch;
  painter.save();
  painter.scale(scale, scale);
  Canvas canvas(painter);
  PaintObjects(canvas, page);
  painter.restore();
}
