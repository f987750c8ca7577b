#pragma once

#include <QGlyphRun>
#include <QPainterPath>
#include <QRawFont>

class QFont;

// Fonts without a bold face get one from the plain one, whose letters are thickened.

// Some bold faces are called Demi and don't say that they are bold. The toolkit would thicken them once more,
// unless they are asked for by the name of their style.
void TakeBoldAsItIs(QFont& font);
bool IsThickened(const QRawFont& face);

// As fonts for emoji do, instead of outlines.
bool HasPictures(const QRawFont& face);

// What stands in where no font has the script. It shows each letter as a box.
bool IsStandIn(const QRawFont& face);

// The letters as an outline, by the winding rule.
QPainterPath GlyphPath(const QGlyphRun& run);
