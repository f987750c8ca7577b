#pragma once

#include <algorithm>
#include <span>

#include "platform/metafile/MetafileBytes.h"
#include "platform/metafile/MetafileContext.h"

// The two formats, record by record. A damaged record does what its readable part says; one that isn't all
// there ends the drawing.

struct MetafileLayout {
  QSizeF size;  // in page units; empty when the file doesn't tell
  QTransform deviceToPicture;
  MetafileMapping mapping;
};

// Empty when the drawing can be played, else the reason why not.
QString ReadEmfLayout(const MetafileBytes& file, MetafileLayout& layout);
void PlayEmf(const MetafileBytes& file, MetafileContext& context);

QString ReadWmfLayout(const MetafileBytes& file, MetafileLayout& layout);
void PlayWmf(const MetafileBytes& file, MetafileContext& context);

// --- What both have in common ---

template <class Record>
struct MetafileRow {
  quint32 type;
  void (*play)(MetafileContext&, const Record&);
  // Lines before and after it are one figure.
  bool goesOnWithLine = false;
};
// Records that have no row change nothing here, such as those for palettes. Rows stand by their type.
template <class Record>
void PlayRecord(std::span<const MetafileRow<Record>> rows, quint32 type, const Record& record,
                MetafileContext& context) {
  const auto row = std::ranges::lower_bound(rows, type, {}, &MetafileRow<Record>::type);
  const bool isKnown = row != rows.end() && row->type == type;
  if (!isKnown || !row->goesOnWithLine) context.EndLines();
  if (isKnown) row->play(context, record);
}

// Without its face. The first numbers have 16 or 32 bits.
template <class Number>
MetafileFont ReadMetafileFont(const MetafileBytes& record, qint64 at) {
  const auto number = [&](int place) { return record.Get<Number>(at + place * qint64(sizeof(Number))); };
  const qint64 flags = at + 5 * qint64(sizeof(Number));
  MetafileFont font;
  font.height = number(0);
  font.width = number(1);
  font.angle = number(2) / 10.0;
  font.isBold = number(4) > 550;
  font.isItalic = record.Get<quint8>(flags);
  font.isUnderlined = record.Get<quint8>(flags + 1);
  font.isStruckOut = record.Get<quint8>(flags + 2);
  font.charset = record.Get<quint8>(flags + 3);
  return font;
}
// That of the number, none where something else has it.
inline QBrush MetafileBrushOf(const MetafileContext& context, quint32 number) {
  const auto* brush = context.Find<MetafileBrush>(number);
  return brush ? brush->brush : QBrush();
}

// The color's lowest byte is its red.
inline QColor MetafileColor(quint32 color) {
  return QColor(color & 0xFF, color >> 8 & 0xFF, color >> 16 & 0xFF);
}
MetafilePen MakeMetafilePen(quint32 style, double width, quint32 color);
MetafileBrush MakeMetafileBrush(quint32 style, quint32 color, quint32 hatch);
// Letters of eight bits, as the font's character set has them.
QString MetafileWords(QByteArrayView letters, int charset);

QPainterPath PolygonPath(const QPolygonF& places, bool isClosed);
// Each of the counts is a figure.
QPainterPath PolygonsPath(const QPolygonF& places, const std::vector<qint64>& counts, bool areClosed);
QPainterPath BezierPath(const QPolygonF& places);
QPainterPath BoxPath(const QRectF& box);
QPainterPath EllipsePath(const QRectF& box);
QPainterPath RoundBoxPath(const QRectF& box, QSizeF corner);
