#pragma once

#include <QString>

// A look changes style and colours of the window, never those of a page. Looks are numbered as their commands
// are.

// The one that the settings remember.
int CurrentLook();
// Shows the remembered look.
void ApplyLook();
// Shows another look and remembers it. Empty when it could be stored, else the reason.
QString ChooseLook(int id);
