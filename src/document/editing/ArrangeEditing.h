#pragma once

#include "document/Page.h"

// Where objects lie to one another. A group counts as one object; locked objects take part. The current
// object is what all others are measured by, or the topmost one where that is hidden. Each call that changes
// something is one step to undo.

enum class Stacking { PageFront, PageBack, LayerFront, LayerBack, OneForward, OneBackward };
// Moves what is selected in the drawing order, in which it stays among itself. An object alone on its layer
// is that layer's front and back.
void StackSelection(Page& page, Stacking stacking);

enum class Alignment { Left, Right, Top, Bottom, CentreAcross, CentreDown, Centre };
// At the bottom, an object that would reach beyond the page's top is cut down to it.
void AlignSelection(Page& page, Alignment alignment);

enum class Direction { Across, Down };
// Equal gaps between three objects or more. The outer two stay; without room between them nothing happens.
// Answers why nothing moves.
QString SpaceSelection(Page& page, Direction direction);
void MakeSameSize(Page& page, Direction direction);

// By 90 or −90 degrees, about the common middle of all that is selected.
void RotateSelection(Page& page, int degrees);
// Across mirrors left and right. Charts and tables stay as they are, texts and calendars readable.
void FlipSelection(Page& page, Direction direction);
