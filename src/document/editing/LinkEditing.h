#pragma once

#include "document/Page.h"

// Objects that belong together by a common name: some clip others, some blend into others. Each call that
// changes something is one step to undo.

// Of the selected objects the lowest clips the others.
void ClipSelection(Page& page);
// Ties them without clipping.
void LinkSelection(Page& page);
// Lets go everything that is tied to the selected objects.
void ReleaseClip(Page& page);

// Blends the shapes, curves or text art that one points at. Where nothing can be blended the page
// stays as it is, and the answer says why.
QString LinkBlendObjects(Page& page, PointF pressed, PointF released, float reach = 0);
