#pragma once

#include "document/EditStep.h"

// How objects of an open edit step change their place: one way for mouse, keys and commands, so that what
// belongs to an object comes along. Objects are taken as the step has them now.

void MoveObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int dx, int dy);
// A single door or window that was moved near a wall comes to stand in it. Inside stays inside.
void StandInWall(EditStep& step, const std::vector<ObjectPtr>& moved, const PageState& page, float reach);
// Together with the doors and windows in their walls, but for those that also stand in a wall that stays. In
// drawing order.
std::vector<ObjectPtr> WithOpenings(const PageState& page, const std::vector<ObjectPtr>& moved,
                                    EditReach reach = EditReach::Editable);

// Bring an object, the members of a group or several things together from the frame that PlaceOf() tells into
// a new one. Edges that are the same in both stay where one sees them. A frame without width or height gets
// one page unit.
void ResizeObjects(EditStep& step, const std::vector<ObjectPtr>& objects, const Rect& frame);

// Turn objects about their common middle, clockwise as one sees them, or mirror them there, left and right
// when `isAcross`. Groups with all of their members. What only goes along with them asks for another middle.
void TurnObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int degrees,
                 std::optional<PointF> about = {});
void MirrorObjects(EditStep& step, const std::vector<ObjectPtr>& objects, bool isAcross,
                   std::optional<PointF> about = {});

// Whether they look the same wherever they are dragged together, and the rest of the page, too: nothing
// follows the one or shows the other.
bool AreIndependent(const PageState& page, const std::vector<ObjectPtr>& objects);
