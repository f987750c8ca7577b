#pragma once

#include "document/Page.h"

// Where objects lie to one another. A group counts as one object; locked objects take part. The current
// object is what all others are measured by. Each call that changes something is one step to undo.

enum class Stacking { PageFront, PageBack, LayerFront, LayerBack, OneForward, OneBackward };
// Moves the current object in the drawing order. Alone on its layer it is that layer's front and back.
void StackCurrent(Page& page, Stacking stacking);

enum class Alignment { Left, Right, Top, Bottom, CentreAcross, CentreDown, Centre };
// At the bottom, an object that would reach beyond the page's top is cut down to it.
void AlignSelection(Page& page, Alignment alignment);

enum class Direction { Across, Down };
// Equal gaps between three objects or more. The outer two stay; without room between them nothing happens.
void SpaceSelection(Page& page, Direction direction);
void MakeSameSize(Page& page, Direction direction);

// By 90 or −90 degrees, the current object with its group.
void RotateCurrent(Page& page, int degrees);
// Across mirrors left and right. Calendars, charts and tables can't be mirrored.
void FlipCurrent(Page& page, Direction direction);
