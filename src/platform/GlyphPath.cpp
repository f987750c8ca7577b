#include "platform/GlyphPath.h"

#include <cmath>
#include <span>

#include <QFont>

namespace {

QPointF WayBetween(QPointF from, QPointF to) {
  const QPointF way = to - from;
  return way / std::hypot(way.x(), way.y());
}

// The next point that lies elsewhere, so many steps on along a closed figure.
QPointF Neighbour(std::span<const QPointF> figure, size_t at, size_t step) {
  size_t next = at;
  do next = (next + step) % figure.size();
  while (figure[next] == figure[at] && next != at);
  return figure[next];
}

// Where the point lies when both edges beside it have moved out. Tips go no further than twice as far.
QPointF MovedOut(std::span<const QPointF> figure, size_t at, double distance) {
  const QPointF before = Neighbour(figure, at, figure.size() - 1), after = Neighbour(figure, at, 1);
  if (before == figure[at]) return before;
  const QPointF ways = WayBetween(before, figure[at]) + WayBetween(figure[at], after);
  const double length = std::hypot(ways.x(), ways.y());
  if (length == 0) return figure[at];
  return figure[at] + QPointF(ways.y(), -ways.x()) / length * distance * std::min(2 / length, 2.0);
}

// Moves the points and keeps their number, so that the letter can still be edited as a curve.
QPainterPath Thickened(QPainterPath letter, double distance) {
  std::vector<std::vector<QPointF>> figures;
  for (int i = 0; i < letter.elementCount(); ++i) {
    if (letter.elementAt(i).isMoveTo()) figures.emplace_back();
    figures.back().push_back(letter.elementAt(i));
  }
  // Some kinds of font draw letters clockwise, others don't. Holes always run the other way.
  double area = 0;
  for (const std::vector<QPointF>& figure : figures)
    for (size_t i = 0; i < figure.size(); ++i) {
      const QPointF from = figure[i], to = figure[(i + 1) % figure.size()];
      area += from.x() * to.y() - to.x() * from.y();
    }
  int element = 0;
  for (const std::vector<QPointF>& figure : figures)
    for (size_t i = 0; i < figure.size(); ++i) {
      const QPointF moved = MovedOut(figure, i, area > 0 ? distance : -distance);
      letter.setElementPositionAt(element++, moved.x(), moved.y());
    }
  return letter;
}

QPainterPath Box(const QRectF& em) {
  const double line = em.width() / 24;
  const auto side = [&](double inset) {
    QPainterPath path;
    path.addRect(em.adjusted(inset, inset, -inset, -inset));
    return path;
  };
  QPainterPath box = side(2 * line);
  box.addPath(side(3 * line).toReversed());
  return box;
}

bool SaysItIsBold(const QRawFont& face) {
  constexpr int kSelection = 62;  // two bytes of the table; bit 5 of the lower one tells
  const QByteArray table = face.fontTable("OS/2");
  return table.size() > kSelection + 1 && (table[kSelection + 1] & 0x20) != 0;
}

}  // namespace

void TakeBoldAsItIs(QFont& font) {
  const QRawFont face = QRawFont::fromFont(font);
  if (SaysItIsBold(face)) return;
  QFont plain = font;
  plain.setBold(false);
  if (QRawFont::fromFont(plain).styleName() == face.styleName()) return;
  font.setStyleName(face.styleName());
  font.setBold(false);
}

bool IsThickened(const QRawFont& face) {
  return face.weight() >= QFont::Bold && !SaysItIsBold(face) && !HasPictures(face);
}

bool HasPictures(const QRawFont& face) { return !face.fontTable("CBLC").isEmpty(); }

bool IsStandIn(const QRawFont& face) { return face.isValid() && face.pixelSize() <= 0; }

QPainterPath GlyphPath(const QGlyphRun& run) {
  constexpr double kThicker = 0.01;  // of the em, on either side
  const QRawFont face = run.rawFont();
  // Once asked for an outline that it lacks, the toolkit wouldn't paint the picture either.
  if (HasPictures(face)) return {};
  const bool isThickened = IsThickened(face);
  const QList<quint32> glyphs = run.glyphIndexes();
  const QList<QPointF> positions = run.positions();
  QPainterPath path;
  path.setFillRule(Qt::WindingFill);
  for (qsizetype i = 0; i < glyphs.size(); ++i) {
    QPainterPath letter = IsStandIn(face) ? Box(face.boundingRect(glyphs[i])) : face.pathForGlyph(glyphs[i]);
    if (isThickened) letter = Thickened(std::move(letter), kThicker * face.pixelSize());
    path.addPath(letter.translated(positions[i]));
  }
  return path;
}
