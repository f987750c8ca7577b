#pragma once

#include "interchange/ReadDrawing.h"

// The objects that the drawing shows, at its own coordinates in page units. One that is larger than the page
// is fitted to it; without a page it is as large as it says.
ReadDrawing ReadSvg(const QByteArray& file, QSizeF page = {});
