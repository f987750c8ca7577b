#include <span>

#include <QFontMetricsF>

#include "platform/Text.h"
#include "platform/metafile/MetafileContext.h"

namespace {

// Letters are placed at that size and scaled, since the toolkit counts sizes of fonts in whole pixels.
constexpr float kEm = 64;
constexpr double kSmallest = 0.1, kLargest = 5'000, kUsual = 16;
constexpr int kSymbols = 2;
// Of a line, in letters. None is longer but in damaged drawings, which would keep the program busy.
constexpr qsizetype kLongestLine = 5'000;

QFont FontOf(const MetafileFont& font) {
  return ToQFont({font.face, kEm, font.isBold, font.isItalic, font.isUnderlined, font.isStruckOut});
}

enum Alignment { kMovesPosition = 1, kRight = 2, kCentre = 6, kBottom = 8, kBaseline = 24 };

QString ShownWords(const QString& words, const MetafileFont& look) {
  if (look.charset != kSymbols && !IsSymbolFace(look.face)) return words;
  QString signs = words;
  for (QChar& letter : signs) letter = QChar(letter.unicode() & 0xFF);
  return SymbolText(look.face, signs);
}

// Letters stand upright, whichever way the drawing counts.
QPointF WayOfLetters(const MetafileFont& look, const QTransform& toPicture) {
  const double turn = -look.angle * 3.14159265358979323846 / 180;
  const double upright = toPicture.determinant() < 0 ? -1 : 1;
  return toPicture.map(QPointF(std::cos(turn), upright * std::sin(turn))) - toPicture.map(QPointF());
}

// Words on one line, as the picture shows them.
struct WordLine {
  QString words;
  QFont font;
  QFontMetricsF metrics;
  // The way on of one unit of the drawing.
  QPointF right;
  double length = std::hypot(right.x(), right.y());
  // From the font's own size to the picture, and how wide all is there.
  double across = 1, scale = 1;
  double width = 0;

  // False when nobody could see or read them.
  bool TakeSize(const MetafileFont& look, double pictureScale) {
    if (!(length > 0)) return false;
    const double height = std::abs(look.height) * pictureScale * pictureScale / length;
    const double em = look.height == 0  ? kUsual
                      : look.height < 0 ? height
                                        : height * kEm / (metrics.ascent() + metrics.descent());
    if (!(em >= kSmallest && em <= kLargest)) return false;
    across = scale = em / kEm;
    if (look.width != 0 && metrics.averageCharWidth() > 0)
      across = std::clamp(std::abs(look.width) * length / metrics.averageCharWidth(), scale / 5, scale * 5);
    width = metrics.horizontalAdvance(words) * across;
    return true;
  }

  // The line gets the length that it had with the font of the drawing: letters move apart, but rather shrink
  // than run into each other.
  void TakeLength(std::span<const double> advances) {
    double wanted = 0;
    for (const double advance : advances) wanted += advance * length;
    if (!(wanted > 0 && width > 0 && std::abs(wanted - width) > 0.01 * scale * kEm)) return;
    if (wanted > width && words.size() > 1)
      font.setLetterSpacing(QFont::AbsoluteSpacing,
                            (wanted - width) / across / static_cast<double>(words.size()));
    else
      across *= std::max(wanted / width, 0.3);
    width = wanted;
  }

  // From the line's start on its baseline to the picture, where that place of the text is to lie.
  QTransform ToPicture(QPointF place, int align) const {
    const double start = (align & kCentre) == kCentre ? -width / 2 : align & kRight ? -width : 0;
    const double baseline = (align & kBaseline) == kBaseline ? 0
                            : align & kBottom                ? -metrics.descent() * scale
                                                             : metrics.ascent() * scale;
    const QPointF way = right / length, down(-way.y(), way.x());
    const QPointF first = place + way * start + down * baseline;
    return {way.x() * across, way.y() * across, down.x() * scale, down.y() * scale, first.x(), first.y()};
  }

  QPainterPath Ground() const {
    QPainterPath ground;
    ground.addRect(0, -metrics.ascent(), width / across, metrics.ascent() + metrics.descent());
    return ground;
  }
};

}  // namespace

void MetafileContext::Draw(const Text& text) {
  const MetafileFont& look = m_state.font;
  if (text.fillsBox) FillBox(text.box, m_state.groundColor);
  const QString words = ShownWords(text.words.left(kLongestLine), look);
  if (words.trimmed().isEmpty() && !look.isUnderlined) return;

  const QFont font = FontOf(look);
  WordLine line{words, font, QFontMetricsF(font), WayOfLetters(look, m_toPicture)};
  if (!line.TakeSize(look, m_scale)) return;
  line.TakeLength(std::span(text.advances).first(std::min<size_t>(text.advances.size(), kLongestLine)));
  const bool followsPosition = m_state.textAlign & kMovesPosition;
  const QPointF place = m_toPicture.map(followsPosition ? m_state.position : text.place);
  if (followsPosition)
    m_state.position = m_toPicture.inverted().map(place + line.right / line.length * line.width);
  const QTransform toPicture = line.ToPicture(place, m_state.textAlign);

  if (m_isPathOpen) {
    QPainterPath letters;
    letters.addText(QPointF(), line.font, words);
    m_path.addPath(toPicture.map(letters));
    return;
  }
  if (m_state.hasGround && !text.fillsBox) Fill(toPicture.map(line.Ground()), m_state.groundColor);
  PaintMask();
  if (m_state.paintsNothing) return;
  m_painter.save();
  if (text.isClipped) m_painter.setClipPath(ToPicture(text.box), Qt::IntersectClip);
  m_painter.setTransform(toPicture, true);
  m_painter.setFont(line.font);
  m_painter.setPen(m_state.textColor);
  m_painter.drawText(QPointF(), words);
  m_painter.restore();
}
