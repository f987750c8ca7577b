#include <QFontMetricsF>

#include "platform/Text.h"
#include "platform/metafile/MetafileContext.h"

namespace {

// Letters are placed at that size and scaled, since the toolkit counts sizes of fonts in whole pixels.
constexpr float kEm = 64;
constexpr double kSmallest = 0.1, kLargest = 5'000, kUsual = 16;
constexpr int kSymbols = 2;

QFont FontOf(const MetafileFont& font) {
  return ToQFont({font.face, kEm, font.isBold, font.isItalic, font.isUnderlined, font.isStruckOut});
}

enum Alignment { kMovesPosition = 1, kRight = 2, kCentre = 6, kBottom = 8, kBaseline = 24 };

}  // namespace

void MetafileContext::Draw(const Text& text) {
  const MetafileFont& look = m_state.font;
  if (text.fillsBox) FillBox(text.box, m_state.groundColor);
  QString words = text.words;
  if (look.charset == kSymbols || IsSymbolFace(look.face)) {
    for (QChar& letter : words) letter = QChar(letter.unicode() & 0xFF);
    words = SymbolText(look.face, words);
  }
  if (words.trimmed().isEmpty() && !look.isUnderlined) return;

  QFont font = FontOf(look);
  const QFontMetricsF metrics(font);
  // Letters stand upright, whichever way the drawing counts.
  const double turn = -look.angle * 3.14159265358979323846 / 180;
  const double upright = m_toPicture.determinant() < 0 ? -1 : 1;
  const QPointF origin = m_toPicture.map(QPointF());
  const QPointF right = m_toPicture.map(QPointF(std::cos(turn), upright * std::sin(turn))) - origin;
  const double length = std::hypot(right.x(), right.y());
  if (!(length > 0)) return;
  const double height = std::abs(look.height) * m_scale * m_scale / length;
  const double em = look.height == 0  ? kUsual
                    : look.height < 0 ? height
                                      : height * kEm / (metrics.ascent() + metrics.descent());
  if (!(em >= kSmallest && em <= kLargest)) return;
  const double scale = em / kEm;
  double across = scale;
  if (look.width != 0 && metrics.averageCharWidth() > 0)
    across = std::clamp(std::abs(look.width) * length / metrics.averageCharWidth(), scale / 5, scale * 5);

  // The line gets the length that it had with the font of the drawing: letters move apart, but rather shrink
  // than run into each other.
  double width = metrics.horizontalAdvance(words) * across;
  double wanted = 0;
  for (const double advance : text.advances) wanted += advance * length;
  if (wanted > 0 && width > 0 && std::abs(wanted - width) > 0.01 * em) {
    if (wanted > width && words.size() > 1)
      font.setLetterSpacing(QFont::AbsoluteSpacing,
                            (wanted - width) / across / static_cast<double>(words.size()));
    else
      across *= std::max(wanted / width, 0.3);
    width = wanted;
  }

  const int align = m_state.textAlign;
  const bool followsPosition = align & kMovesPosition;
  const double start = (align & kCentre) == kCentre ? -width / 2 : align & kRight ? -width : 0;
  const double baseline = (align & kBaseline) == kBaseline ? 0
                          : align & kBottom                ? -metrics.descent() * scale
                                                           : metrics.ascent() * scale;
  const QPointF place = m_toPicture.map(followsPosition ? m_state.position : text.place);
  const QPointF way = right / length, down(-way.y(), way.x());
  const QPointF first = place + way * start + down * baseline;
  if (followsPosition) m_state.position = m_toPicture.inverted().map(place + way * width);
  const QTransform toPicture(way.x() * across, way.y() * across, down.x() * scale, down.y() * scale,
                             first.x(), first.y());

  if (m_isPathOpen) {
    QPainterPath letters;
    letters.addText(QPointF(), font, words);
    m_path.addPath(toPicture.map(letters));
    return;
  }
  if (m_state.hasGround && !text.fillsBox) {
    QPainterPath line;
    line.addRect(0, -metrics.ascent(), width / across, metrics.ascent() + metrics.descent());
    Fill(toPicture.map(line), m_state.groundColor);
  }
  PaintMask();
  if (m_state.paintsNothing) return;
  m_painter.save();
  if (text.isClipped) m_painter.setClipPath(ToPicture(text.box), Qt::IntersectClip);
  m_painter.setTransform(toPicture, true);
  m_painter.setFont(font);
  m_painter.setPen(m_state.textColor);
  m_painter.drawText(QPointF(), words);
  m_painter.restore();
}
