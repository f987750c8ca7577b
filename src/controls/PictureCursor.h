#pragma once

#include <QCursor>

// An icon as a mouse cursor, black on a white edge, so that it shows on every ground. The tip is the point
// that acts, counted on an icon 22 wide and high.
QCursor PictureCursor(const QString& icon, QPoint tip);
// Its drop falls on what gets the colour.
QCursor PaintBucketCursor();
