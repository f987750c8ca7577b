#pragma once

#include "interchange/svg/SvgLook.h"

// Where something of that size lies in the frame, as the element's preserveAspectRatio says.
QRectF FitInFrame(const SvgNode& node, QSizeF size, const QRectF& frame);

// Brings the look into an element with coordinates of its own. `given` is the size that it has from outside;
// without one it has that of its attributes. The root stands in no window that percents could be of. Answers
// how large its frame is outside.
QSizeF EnterSvgView(SvgLook& look, const SvgNode& node, QSizeF given, bool isRoot);
