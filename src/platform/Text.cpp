#include "platform/Text.h"

#include <QRawFont>

#include "platform/FontNames.h"
#include "platform/TextLayout.h"

namespace {

QPainterPath GlyphPath(const QGlyphRun& run) {
  QPainterPath path;
  path.setFillRule(Qt::WindingFill);
  const QList<quint32> glyphs = run.glyphIndexes();
  const QList<QPointF> positions = run.positions();
  for (qsizetype i = 0; i < glyphs.size(); ++i)
    path.addPath(run.rawFont().pathForGlyph(glyphs[i]).translated(positions[i]));
  return path;
}

bool SaysItIsBold(const QRawFont& face) {
  constexpr int kSelection = 62;  // two bytes of the table; bit 5 of the lower one tells
  const QByteArray table = face.fontTable("OS/2");
  return table.size() > kSelection + 1 && (table[kSelection + 1] & 0x20) != 0;
}

// Some bold faces are called Demi and don't say that they are bold. In documents and in small sizes the
// toolkit would thicken them once more, unless they are asked for by the name of their style.
void TakeBoldAsItIs(QFont& font) {
  const QRawFont face = QRawFont::fromFont(font);
  if (SaysItIsBold(face)) return;
  font.setStyleName(face.styleName());
  font.setBold(false);
}

}  // namespace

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
