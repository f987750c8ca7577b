#pragma once

#include <QRectF>

#include "interchange/ReadDrawing.h"

// EMF and WMF drawings as objects of the page: each figure one with its own pen and brush, words as frames.

// In its true size, in the middle of the page; brought down where the page is smaller.
ReadDrawing ReadMetafile(const QByteArray& file, QSizeF page);
// Exactly over a picture that shows the same.
ReadDrawing BreakMetafile(const QByteArray& file, const QRectF& frame);
