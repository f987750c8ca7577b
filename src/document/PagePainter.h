#pragma once

#include "document/PageState.h"
#include "platform/Canvas.h"

// The one painter of a page's objects for screen, paper, PDF and pictures: what lies on visible layers,
// lowest first, within the page's clip rectangle where it has one. Safe on any thread.
void PaintObjects(Canvas& canvas, const PageState& page);
// Only some of them, in the order given.
void PaintObjects(Canvas& canvas, const PageState& page, std::span<const ObjectPtr> objects);
