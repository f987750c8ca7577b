#pragma once

#include <memory>

#include <QByteArray>
#include <QPainter>

// A drawing as other programs hand it on: an enhanced metafile (EMF) or one of the older kind (WMF), with or
// without a header that tells its size. It stays sharp at every size:
//
//   const Metafile drawing = Metafile::Read(file, &reason);
//   drawing.Paint(painter, QRectF(QPointF(), drawing.Size()));
//
// Nothing in the file is trusted. One that is cut off shows what came before the cut.
class Metafile {
public:
  // Null for what can't be shown; `reason` then says why.
  static Metafile Read(const QByteArray& file, QString* reason = nullptr);
  // Whether the bytes begin as a metafile does, readable or not.
  static bool IsMetafile(QByteArrayView file);

  bool IsNull() const { return !m_drawing; }
  // The true size in page units. Never empty.
  QSizeF Size() const;
  // The whole drawing into the box, on any thread. Each figure is one path with its pen and brush, each line
  // of text one text, so that a recording engine can take them down as they are.
  void Paint(QPainter& painter, const QRectF& box) const;

private:
  struct Drawing;
  std::shared_ptr<const Drawing> m_drawing;
};
