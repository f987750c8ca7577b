#pragma once

#include "document/EditStep.h"

// Objects that take the place of others on a page.

int PlaceOf(const EditStep& step, const ObjectId& id);

// Outline, fill and effects as the object shows them. The heir stands in its place already, and isn't turned.
void TakeLook(CDiagramObject& heir, const CDiagramObject& object);
