#pragma once

#include "interchange/ReadDrawing.h"

// The objects that the drawing shows, at its own coordinates in page units.
ReadDrawing ReadSvg(const QByteArray& file);
