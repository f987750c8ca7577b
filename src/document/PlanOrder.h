#pragma once

#include "document/PageState.h"

// Whether the object's place in the drawing order may follow from a floor plan.
bool HasPlaceInPlan(const CDiagramObject& object);
// Doors and windows come above the walls that they stand in, and a new room, floor or lawn goes below what
// stands there: walls, furniture, names, lines, and whatever it was drawn around. What lay otherwise `before`
// and was left alone stays so. False when nothing had to move.
bool ArrangePlan(std::vector<ObjectPtr>& objects, const PageState& before, std::span<const ObjectId> added);
