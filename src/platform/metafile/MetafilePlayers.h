#pragma once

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
