#pragma once

#include <QString>

// A new text that no other page object has, as "{0F1D2C3B-4A59-4687-9786-A5B4C3D2E1F0}". Every object takes
// one when it is made.
QString MakeObjectId();
