#include <cmath>
#include <span>

#include <QPaintEngine>
#include <QRegularExpression>

#include "platform/Canvas.h"
#include "platform/GlyphPath.h"
#include "platform/PaintRecorder.h"
#include "platform/TextLayout.h"

namespace {

double ScaleOf(const QPainter& painter) {
  const QTransform toDevice = painter.deviceTransform();
  return std::max(std::hypot(toDevice.m11(), toDevice.m12()), std::hypot(toDevice.m21(), toDevice.m22()));
}

// Of letters that are pictures the toolkit keeps one for every size that was seen: gigabytes while one zooms
// in. On paper, in files and where they are slanted it leaves them out.
bool PaintsPicturesWell(const QPainter& painter) {
  return painter.paintEngine()->type() == QPaintEngine::Raster &&
         painter.deviceTransform().type() <= QTransform::TxRotate && ScaleOf(painter) <= 1;
}

// What may be seen of them. To ask each letter for its true bounds takes as long as to paint it.
QGlyphRun LettersInSight(const QPainter& painter, const QGlyphRun& run) {
  if (painter.paintEngine()->type() != QPaintEngine::Raster) return run;
  constexpr double kReach = 2 * TextLines::kEm;
  const QRectF device(0, 0, painter.device()->width(), painter.device()->height());
  const QRectF sight =
      painter.deviceTransform().inverted().mapRect(device).adjusted(-kReach, -kReach, kReach, kReach);
  const QList<quint32> allGlyphs = run.glyphIndexes();
  const QList<QPointF> allPositions = run.positions();
  QList<quint32> glyphs;
  QList<QPointF> positions;
  for (qsizetype i = 0; i < allGlyphs.size(); ++i) {
    if (!sight.contains(allPositions[i])) continue;
    glyphs.append(allGlyphs[i]);
    positions.append(allPositions[i]);
  }
  QGlyphRun letters;
  letters.setRawFont(run.rawFont());
  letters.setGlyphIndexes(glyphs);
  letters.setPositions(positions);
  return letters;
}

// Each letter as one picture of its em, whatever size it is seen at.
void PaintPictures(QPainter& painter, const QGlyphRun& run) {
  const double scale = ScaleOf(painter);
  const bool isShrunk = painter.paintEngine()->type() == QPaintEngine::Raster && scale < 1;
  const QList<quint32> glyphs = run.glyphIndexes();
  const QList<QPointF> positions = run.positions();
  for (qsizetype i = 0; i < glyphs.size(); ++i) {
    QGlyphRun letter;
    letter.setRawFont(run.rawFont());
    letter.setGlyphIndexes({glyphs[i]});
    letter.setPositions({positions[i]});
    const QRect place = letter.boundingRect().toAlignedRect();
    if (place.isEmpty()) continue;
    QImage picture(place.size(), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter(&picture).drawGlyphRun(-place.topLeft(), letter);
    // Painters shrink a picture by leaving out rows, and thin lines with them.
    if (isShrunk)
      picture = picture.scaled(picture.size() * scale, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    if (!picture.isNull()) painter.drawImage(QRectF(place), picture);
  }
}

// The toolkit would thicken letters in PDF files alone, and only sideways. There the words lie invisible over
// their outline, so that they can be found and copied.
void PaintLetters(QPainter& painter, const QGlyphRun& run, const QColor& color) {
  if (!PaintsPicturesWell(painter) && HasPictures(run.rawFont()))
    return PaintPictures(painter, LettersInSight(painter, run));
  // It would keep boxes as pictures, too.
  if (IsStandIn(run.rawFont())) return painter.fillPath(GlyphPath(LettersInSight(painter, run)), color);
  const bool isThickened = IsThickened(run.rawFont());
  if (isThickened) painter.fillPath(GlyphPath(run), color);
  if (isThickened && painter.paintEngine()->type() != QPaintEngine::Pdf) return;
  painter.setPen(isThickened ? Qt::transparent : color);
  painter.drawGlyphRun({}, run);
}

void PaintText(QPainter& painter, const TextLayout& layout, const QColor& color) {
  const QTransform before = painter.transform();
  const QPen pen = painter.pen();
  for (const TextLayout::Placed& placed : layout.Lines()) {
    painter.setTransform(placed.toPage * before);
    for (const QGlyphRun& run : placed.line->glyphs) PaintLetters(painter, run, color);
    for (const QRectF& rule : placed.rules) painter.fillRect(rule, color);
  }
  painter.setPen(pen);
  painter.setTransform(before);
}

// The words of a line that a drawing places by themselves. Only the painter knows where a tab leads, and many
// programs don't know of wider blanks.
const QRegularExpression& GapBetweenWords(const TextFormat& format) {
  static const QRegularExpression kTab(QStringLiteral("\t"));
  static const QRegularExpression kBlanks(QStringLiteral("\\s+"),
                                          QRegularExpression::UseUnicodePropertiesOption);
  return format.widerBlanks != 0 ? kBlanks : kTab;
}

// Drawings keep words as such, if they want to.
bool RecordText(QPainter& painter, PaintRecorder& recorder, const TextLayout& layout, const Font& font,
                Argb color, const TextFormat& format) {
  // Engines learn of clip and transform only when something is painted.
  painter.drawPath({});
  const double scale = font.size / TextLines::kEm;
  bool isFirst = true;
  for (const TextLayout::Placed& placed : layout.Lines()) {
    const TextLines::Line& line = *placed.line;
    qsizetype at = 0;
    while (at <= line.text.size()) {
      const QRegularExpressionMatch gap = GapBetweenWords(format).match(line.text, at);
      const qsizetype end = gap.hasMatch() ? gap.capturedStart() : line.text.size();
      QString words = line.text.mid(at, end - at);
      double left = 0, right = line.width;
      if (words.size() < line.text.size()) {
        const auto letters =
            std::span(line.letters).subspan(static_cast<size_t>(at), static_cast<size_t>(words.size()));
        left = line.width;
        right = 0;
        for (const LetterPlace& letter : letters) {
          left = std::min<double>({left, letter.start, letter.end});
          right = std::max<double>({right, letter.start, letter.end});
        }
      }
      // Who copies the words finds them apart.
      const bool isSpread = format.widerBlanks != 0;
      if (isSpread && gap.hasMatch() && !words.isEmpty() && !line.runsLeft) {
        words += u' ';
        right += layout.Text()->blank;
      }
      at = gap.hasMatch() ? gap.capturedEnd() : line.text.size() + 1;
      const QTransform start =
          QTransform::fromTranslate(placed.toPage.dx() + left * scale, placed.toPage.dy());
      if (!recorder.TakeWords({.text = words,
                               .font = font,
                               .color = color,
                               .toDevice = start * painter.transform(),
                               .width = (right - left) * scale,
                               .align = isSpread ? TextAlign::Near : format.horizontal,
                               .runsLeft = line.runsLeft,
                               .widerLetters = format.widerLetters,
                               .isFirst = std::exchange(isFirst, false)}))
        return false;
    }
    // Only words have the lines of their font.
    const QTransform before = painter.transform();
    painter.setTransform(placed.toPage * before);
    for (const QRectF& rule : placed.rules)
      for (const auto& [from, to] : {std::pair(rule.left(), 0.0), std::pair(line.width, rule.right())})
        if (from < to) painter.fillRect(QRectF(from, rule.top(), to - from, rule.height()), ToQColor(color));
    painter.setTransform(before);
  }
  return true;
}

}  // namespace

void Canvas::DrawText(const QString& text, const Font& font, const RectF& box, const Brush& brush,
                      const TextFormat& format) {
  auto* recorder = dynamic_cast<PaintRecorder*>(m_painter.device());
  if (recorder && IsSymbolFace(font.face)) recorder = nullptr;
  const TextLayout layout(font, text, box, format,
                          recorder && GapBetweenWords(format).match(text).hasMatch());
  if (const auto* solid = std::get_if<SolidBrush>(&brush)) {
    if (!recorder || !RecordText(m_painter, *recorder, layout, font, solid->color, format))
      PaintText(m_painter, layout, ToQColor(solid->color));
    return;
  }
  Fill(TextOutline(font, text, box, format), brush);
  // In a document the letters lie invisible over their own outline, so that they can be found and copied.
  if (m_device.isVector) PaintText(m_painter, layout, Qt::transparent);
}
