#pragma once

#include <QStringView>

#include "platform/Colour.h"

// Colours as marked-up text names them.
struct CXNamedColors {
  // "255,0,0", "#FF0000" or a name in any spelling. Black for anything else.
  static ColorRef Parse(QStringView text);
};
