#pragma once

#include <QDialog>

// Moves the dialog, which is not open yet, beside what shows at that place of the screen: at its right, else
// at its left, below or above.
void MoveBeside(QDialog& dialog, const QRect& onScreen);
