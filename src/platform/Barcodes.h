#pragma once

#include <QImage>
#include <QString>

// Codes for scanners, black on white. Null for a text that the code can't hold.

// An article number; the last of its 13 digits is a check digit and computed anew.
QImage MakeEan13(const QString& digits);
// Any text, with the strongest error correction; one module is so many pixels wide, 1 to 8.
QImage MakeQrCode(const QString& text, int moduleSize);
