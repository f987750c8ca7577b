#pragma once

#include "interchange/ReadDrawing.h"

// The drawing as large as the page has room for, in its middle.
ReadDrawing ReadDxf(const QByteArray& file, QSizeF page);
