/*
 * Turns the numbers and bytes of records into Qt's pens, brushes, text and paths. The functions
 * keep no state and don't depend on one another's order. Paths stay in the units of the places
 * given, so mapping is left to whoever draws them. Unknown styles and charsets get a plain
 * substitute, and places that are missing make a path shorter.
 */
#include "platform/metafile/MetafilePlayers.h"

#include "platform/TextDecoding.h"

// Kind, cap and join lie in separate bits of the style: 0x1102 is dotted with square caps and
// bevelled joins. Kinds from 8 up, which the table lacks, are drawn dotted.
MetafilePen MakeMetafilePen(quint32 style, double width, quint32 color) {
  constexpr quint32 kKind = 0xF, kInvisible = 5, kOwnDashes = 7, kCap = 0xF00, kJoin = 0xF000;
  constexpr Qt::PenStyle kStyles[] = {Qt::SolidLine,      Qt::DashLine, Qt::DotLine,  Qt::DashDotLine,
                                      Qt::DashDotDotLine, Qt::NoPen,    Qt::SolidLine};
  const quint32 kind = style & kKind;
  MetafilePen result;
  const Qt::PenCapStyle cap = (style & kCap) == 0       ? Qt::RoundCap
                              : (style & kCap) == 0x100 ? Qt::SquareCap
                                                        : Qt::FlatCap;
  const Qt::PenJoinStyle join = (style & kJoin) == 0        ? Qt::RoundJoin
                                : (style & kJoin) == 0x1000 ? Qt::BevelJoin
                                                            : Qt::MiterJoin;
  const Qt::PenStyle dashes = kind < std::size(kStyles) ? kStyles[kind]
                              : kind == kOwnDashes      ? Qt::SolidLine
                                                        : Qt::DotLine;
  // The invisible kind has to be found in the table, as past its end a line would be seen.
  static_assert(kInvisible < std::size(kStyles));
  result.pen = QPen(MetafileColor(color), std::abs(width), dashes, cap, join);
  return result;
}

MetafileBrush MakeMetafileBrush(quint32 style, quint32 color, quint32 hatch) {
  constexpr quint32 kSolid = 0, kHatched = 2;
  constexpr Qt::BrushStyle kHatches[] = {Qt::HorPattern,   Qt::VerPattern,   Qt::FDiagPattern,
                                         Qt::BDiagPattern, Qt::CrossPattern, Qt::DiagCrossPattern};
  if (style == kSolid) return {QBrush(MetafileColor(color))};
  // Other styles fill nothing, whereas an unknown hatch below still fills with the plain colour.
  if (style != kHatched) return {QBrush(Qt::NoBrush)};
  return {QBrush(MetafileColor(color), hatch < std::size(kHatches) ? kHatches[hatch] : Qt::SolidPattern)};
}

QString MetafileWords(QByteArrayView letters, int charset) {
  struct Encoding {
    int charset;
    const char* name;
  };
  static constexpr Encoding kEncodings[] = {
      {0, "windows-1252"},   {1, "windows-1252"},   {77, "macintosh"},     {128, "Shift_JIS"},
      {129, "EUC-KR"},       {134, "GBK"},          {136, "Big5"},         {161, "windows-1253"},
      {162, "windows-1254"}, {163, "windows-1258"}, {177, "windows-1255"}, {178, "windows-1256"},
      {186, "windows-1257"}, {204, "windows-1251"}, {222, "windows-874"},  {238, "windows-1250"}};
  const auto* encoding = std::ranges::find(kEncodings, charset, &Encoding::charset);
  // Latin-1 has a character for each byte, so an unknown charset loses no letters.
  if (encoding == std::end(kEncodings)) return QString::fromLatin1(letters);
  return DecodeAs(encoding->name, letters);
}

// --- Paths ---

QPainterPath PolygonPath(const QPolygonF& places, bool isClosed) {
  return PolygonsPath(places, {places.size()}, isClosed);
}

// The counts share out the places in order and must not be negative. With five places and counts
// of 3 and 4, the second polygon gets the two that are left. One with a single place draws
// nothing, but its place is still used up.
QPainterPath PolygonsPath(const QPolygonF& places, const std::vector<qint64>& counts, bool areClosed) {
  QPainterPath path;
  qint64 at = 0;
  for (const qint64 count : counts) {
    const qint64 end = std::min<qint64>(at + count, places.size());
    if (end - at > 1) {
      path.moveTo(places[at]);
      for (qint64 i = at + 1; i < end; ++i) path.lineTo(places[i]);
      if (areClosed) path.closeSubpath();
    }
    at = end;
  }
  return path;
}

QPainterPath BezierPath(const QPolygonF& places) {
  QPainterPath path;
  if (places.isEmpty()) return path;
  path.moveTo(places[0]);
  // The first place is the start, then three make a curve: of six places, the last two are left
  // out.
  for (qsizetype i = 1; i + 2 < places.size(); i += 3) path.cubicTo(places[i], places[i + 1], places[i + 2]);
  return path;
}

QPainterPath BoxPath(const QRectF& box) {
  QPainterPath path;
  // Boxes may come with right and left or top and bottom swapped; the same holds for the two
  // shapes below.
  path.addRect(box.normalized());
  return path;
}

QPainterPath EllipsePath(const QRectF& box) {
  QPainterPath path;
  path.addEllipse(box.normalized());
  return path;
}

QPainterPath RoundBoxPath(const QRectF& box, QSizeF corner) {
  QPainterPath path;
  // The corner is the size of a whole ellipse, while Qt wants radii: 20 by 10 gives 10 and 5.
  path.addRoundedRect(box.normalized(), std::abs(corner.width()) / 2, std::abs(corner.height()) / 2);
  return path;
}
