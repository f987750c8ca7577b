#pragma once

#include <QDialog>

// Moves the dialog, which is not open yet, beside what shows at that place of the screen: at its right, else
// at its left, below or above.
void MoveBeside(QDialog& dialog, const QRect& onScreen);

// What stands above its buttons may be so high, or they would lie below the screen.
int RoomAboveButtons(const QDialog& dialog);
