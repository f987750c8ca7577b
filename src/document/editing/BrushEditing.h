#pragma once

#include "document/Page.h"
#include "objects/curve/CurveObject.h"

// The selected curves are drawn with the brush, or with a plain pen again where it has no kind. A curve keeps
// the colour that it is seen in. False when no curve was there to take it.
bool ApplyBrush(Page& page, const BrushStrokeStyle& brush);
