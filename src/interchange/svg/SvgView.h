#pragma once

#include "interchange/svg/SvgLook.h"

// Brings the look into an element with coordinates of its own. `given` is the size that it has from outside;
// without one it has that of its attributes. The root stands in no window that percents could be of.
void EnterSvgView(SvgLook& look, const SvgNode& node, QSizeF given, bool isRoot);
