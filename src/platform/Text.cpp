#include "platform/Text.h"

#include "platform/FontNames.h"
#include "platform/GlyphPath.h"
#include "platform/TextLayout.h"

TextSize MeasureText(const Font& font, const QString& text) { return MeasureText(font, text, 0); }

TextSize MeasureText(const Font& font, const QString& text, float width) {
  if (text.isEmpty() || !(font.size > 0)) return {};
  const auto lines = BreakIntoLines(font, text, {.width = width});
  const double scale = font.size / TextLines::kEm;
  return {static_cast<float>(lines->widest * scale + 2 * kTextMargin * font.size),
          static_cast<float>(lines->lineHeight * scale * static_cast<double>(lines->lines.size()))};
}

VectorPath TextOutline(const Font& font, const QString& text, const RectF& box, const TextFormat& format) {
  QPainterPath path;
  path.setFillRule(Qt::WindingFill);
  const TextLayout layout(font, text, box, format);
  for (const TextLayout::Placed& placed : layout.Lines()) {
    for (const QGlyphRun& run : placed.line->glyphs) path.addPath(placed.toPage.map(GlyphPath(run)));
    for (const QRectF& rule : placed.rules) path.addRect(placed.toPage.mapRect(rule));
  }
  return VectorPath::FromPainterPath(path);
}

VectorPath TextOutline(const Font& font, const QString& text, PointF position) {
  return TextOutline(font, text, RectF{position.x, position.y, 0, 0}, {});
}

QFont ToQFont(const Font& font) {
  QFont result;
  // The one that has all the signs comes first, or each would come from another face.
  result.setFamilies(IsSymbolFace(font.face)
                         ? QStringList{QStringLiteral("Symbola"), QStringLiteral("DejaVu Sans")}
                         : QStringList{FaceToAskFor(font.face)});
  result.setPixelSize(std::max(1, qRound(font.size)));
  result.setBold(font.bold);
  result.setItalic(font.italic);
  result.setUnderline(font.underline);
  result.setStrikeOut(font.strikeOut);
  result.setHintingPreference(QFont::PreferNoHinting);
  // Coloured fringes would stay in pictures and in what is painted on them.
  result.setStyleStrategy(static_cast<QFont::StyleStrategy>(QFont::PreferAntialias | QFont::PreferOutline |
                                                            QFont::NoSubpixelAntialias));
  if (font.bold) TakeBoldAsItIs(result);
  return result;
}
