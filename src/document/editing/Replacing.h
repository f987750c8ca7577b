#pragma once

#include "document/EditStep.h"

// Objects that take the place of others on a page.

int PlaceOf(const EditStep& step, const ObjectId& id);

// Outline, fill and effects as the object shows them. The heir stands in its place already, and isn't turned.
void TakeLook(CDiagramObject& heir, const CDiagramObject& object);

// Makes it what the object was for all others on the page: connectors, clip and blend stay tied, and so does
// the group. That object must go in the same step, before its heir comes.
void TakeTies(CDiagramObject& heir, const CDiagramObject& object);
// Does all that, in the object's place of the drawing order.
CDiagramObject& ReplaceObject(EditStep& step, const ObjectId& id, std::unique_ptr<CDiagramObject> heir);
