#include "platform/Canvas.h"
#include "platform/PaintRecorder.h"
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

// Drawings keep words as such, if they want to.
bool RecordText(QPainter& painter, const TextLayout& layout, const Font& font, Argb color, TextAlign align) {
  auto* recorder = dynamic_cast<PaintRecorder*>(painter.device());
  if (!recorder || IsSymbolFace(font.face)) return false;
  // Engines learn of clip and transform only when something is painted.
  painter.drawPath({});
  for (const TextLayout::Placed& placed : layout.Lines()) {
    const QTransform start = QTransform::fromTranslate(placed.toPage.dx(), placed.toPage.dy());
    if (!recorder->TakeWords({.text = placed.line->text,
                              .font = font,
                              .color = color,
                              .toDevice = start * painter.transform(),
                              .width = placed.line->width * font.size / TextLines::kEm,
                              .align = align,
                              .isFirst = &placed == &layout.Lines().front()}))
      return false;
  }
  return true;
}

}  // namespace

void Canvas::DrawText(const QString& text, const Font& font, const RectF& box, const Brush& brush,
                      const TextFormat& format) {
  const TextLayout layout(font, text, box, format);
  if (const auto* solid = std::get_if<SolidBrush>(&brush)) {
    if (!RecordText(m_painter, layout, font, solid->color, format.horizontal))
      PaintText(m_painter, layout, ToQColor(solid->color));
    return;
  }
  Fill(TextOutline(font, text, box, format), brush);
  // In a document the letters lie invisible over their own outline, so that they can be found and copied.
  if (m_device.isVector) PaintText(m_painter, layout, Qt::transparent);
}
