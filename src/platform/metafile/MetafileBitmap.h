#pragma once

#include <QImage>

#include "platform/metafile/MetafileBytes.h"

enum class BitmapAlpha { Ignored, Premultiplied };

// A bitmap as metafiles hold it: header and colours, then the pixels. Null when they are damaged or aren't
// all there.
QImage ReadMetafileBitmap(QByteArrayView header, QByteArrayView pixels,
                          BitmapAlpha alpha = BitmapAlpha::Ignored);
// The same where one follows the other.
QImage ReadMetafileBitmap(QByteArrayView bitmap);
// The oldest kind, without colours of its own: it counts on those of its device. Its header is followed by
// the pixels, after so many unused bytes.
QImage ReadDeviceBitmap(QByteArrayView bitmap, qint64 unused = 0);
