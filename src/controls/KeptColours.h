#pragma once

#include <array>

#include "platform/Colour.h"

class QColorDialog;
class QWidget;

// The colours of the user's own, which every palette and dialog offers below the others. There is one set for
// the whole program, kept for the next start. A free place is white.
using CustomColours = std::array<ColorRef, 16>;
CustomColours KeptColours();

// Whether the user confirmed. What was chosen then belongs to the set; cancelled, the set is as before.
bool RunColourDialog(QColorDialog& dialog);
// Not valid when the user cancelled.
QColor AskForColour(const QColor& shown, QWidget* parent);
