#pragma once

#include <initializer_list>

#include <QByteArray>
#include <QImage>
#include <QPainterPath>
#include <QPen>

#include "platform/Geometry.h"

// The records of an enhanced metafile, one after the other. Places are page units; the file counts in
// sixteenths of them, since its numbers are whole.
class EmfRecords {
public:
  EmfRecords();

  void Fill(const QPainterPath& path, QRgb color);
  void Stroke(const QPainterPath& path, const QPen& pen);
  void Draw(const QImage& picture, const QRectF& box);
  // For all that follows; null for no clip.
  void Clip(const QPainterPath* path);
  // Within the clip that there is, until PopClip().
  void PushClip(const QPainterPath& path);
  void PopClip();

  // With the header: a picture of that part of the page.
  QByteArray Finish(const Rect& frame) const;

private:
  using Numbers = std::initializer_list<qint32>;

  void Add(quint32 type, Numbers numbers, const QByteArray& rest = {});
  void AddPath(const QPainterPath& path);
  // The object is used by what `paint` adds.
  template <class Paint>
  void With(qint32 restoredObject, Paint paint);

  QByteArray m_records;
  quint32 m_count = 0;
};
