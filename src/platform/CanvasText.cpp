#include "platform/Canvas.h"
#include "platform/TextLayout.h"

namespace {

void PaintText(QPainter& painter, const TextLayout& layout, const QColor& color) {
  const QTransform before = painter.transform();
  const QPen pen = painter.pen();
  painter.setPen(color);
  for (const TextLayout::Placed& placed : layout.Lines()) {
    painter.setTransform(placed.toPage * before);
    for (const QGlyphRun& run : placed.line->glyphs) painter.drawGlyphRun({}, run);
    for (const QRectF& rule : placed.rules) painter.fillRect(rule, color);
  }
  painter.setPen(pen);
  painter.setTransform(before);
}

}  // namespace

void Canvas::DrawText(const QString& text, const Font& font, const RectF& box, const Brush& brush,
                      const TextFormat& format) {
  const TextLayout layout(font, text, box, format);
  if (const auto* solid = std::get_if<SolidBrush>(&brush)) {
    PaintText(m_painter, layout, ToQColor(solid->color));
    return;
  }
  Fill(TextOutline(font, text, box, format), brush);
  // In a document the letters lie invisible over their own outline, so that they can be found and copied.
  if (m_device.isVector) PaintText(m_painter, layout, Qt::transparent);
}
