#pragma once

#include <QImage>

// Both take away what has about the colour of the upper left corner, in place on Format_ARGB32. A unit is so
// many pixels; the grain of a photo is finer and doesn't count.

// Only what hangs together with the picture's edge, and what shows of it through the outline of the rest.
void CutFromBackground(QImage& image, float unit);
// Wherever it lies and with hard edges, as older documents have it.
void ClearBackgroundColour(QImage& image, float unit);
