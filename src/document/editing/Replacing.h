#pragma once

#include "document/EditStep.h"

// Objects that take the place of others on a page.

int PlaceOf(const EditStep& step, const ObjectId& id);

// Line, fill, effects and depth as the object shows them: whatever takes its place looks like it. The heir
// stands there already, and isn't turned.
void TakeLook(CDiagramObject& heir, const CDiagramObject& object);
void TakeFill(CDiagramObject& heir, const CDiagramObject& object);
