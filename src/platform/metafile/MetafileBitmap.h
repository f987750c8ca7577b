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
