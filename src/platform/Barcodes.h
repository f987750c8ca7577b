#pragma once

#include <QImage>
#include <QString>

// Codes for scanners, black on white. Null for a text that the code can't hold.

// An article number of 13 digits, the last of which must fit the others, or of the 12 before that one.
QImage MakeEan13(const QString& digits);
// Any text, with the strongest error correction; one module is so many pixels wide, 1 to 8.
QImage MakeQrCode(const QString& text, int moduleSize);
