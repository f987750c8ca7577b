#pragma once

#include <QImage>

// All take away the background, in place on Format_ARGB32. A unit is so many pixels; the grain of a photo is
// finer and doesn't count.

// What looks like the upper left corner, or like most of the edge where a crop has left that blank, and hangs
// together with the edge; gentle shading goes, too, and what shows of all that through the outline of the
// rest. Once more it goes on from what is left.
void CutFromBackground(QImage& image, float unit);
// The same also where the rest encloses it, as letters do.
void CutFromEnclosedBackground(QImage& image, float unit);
// Both as older documents have them: what has about the corner's colour and hangs together with the edge, and
// the same wherever it lies and with hard edges.
void CutFromEvenBackground(QImage& image, float unit);
void ClearBackgroundColour(QImage& image, float unit);
