#pragma once

#include <QHash>
#include <QTransform>

#include "document/Selecting.h"

// Where one sees what is turned or mirrored. `m_rect` is the frame before that, and what is in a group turns
// about the group's middle, not its own: ask here rather than turn a frame.

// How the object's frame and whatever counts in it come to where one sees them, page units both. It serves
// members of groups, too, and is the identity for what is neither turned nor mirrored:
//
//   Mapped(FrameToPage(photo), corner)            where one sees a place of the photo's frame
//   Mapped(FrameToPage(photo).inverted(), click)  what one points at, in the photo's frame
//
// Corners pulled in perspective (`m_cornerHandles`) are places of the frame: they are turned like it.
QTransform FrameToPage(const CDiagramObject& object);
bool IsTurned(const CDiagramObject& object);
// Degrees between the edges of its frame and those of the page, from 0 to 179.
int SeenAngle(const CDiagramObject& object);
// Where one sees the middle of the frame.
PointF SeenMiddle(const CDiagramObject& object);
// About which the object is turned, with its whole group if it is in one.
PointF TurnMiddle(const CDiagramObject& object);
// Moves what one sees of the object. Its group, and so the middle about which it turns, stays.
void MoveSeen(CDiagramObject& object, PointF way);
// Turns what one sees of the object about a place of the page, clockwise.
void TurnSeen(CDiagramObject& object, int degrees, PointF about);
// Mirrors what one sees of the object, left and right when `isAcross`, in its place or within its group.
void MirrorSeen(CDiagramObject& object, bool isAcross);

// The box in which something is resized, and round which its handles stand. What is turned by a quarter has
// the upright box that one sees, what lies askew its own frame, turned.
struct PlaceOnPage {
  Rect frame;
  QTransform toPage = {};  // for a frame that lies askew
};
// What is bent after it was turned has an upright box, too.
PlaceOnPage PlaceOf(const CDiagramObject& object);
// Of an object, or of a group with all of its members. Where these lie at several angles, an upright box.
PlaceOnPage PlaceOf(const std::vector<ObjectPtr>& members);

// The upright box round what one sees of an object or, for a member, of its whole group.
class SeenBounds {
public:
  // The objects that will be asked for, groups with all of their members.
  explicit SeenBounds(const std::vector<ObjectPtr>& objects);
  Rect operator()(const CDiagramObject& object) const;

private:
  QHash<GroupStyle, Rect> m_turnedGroups;
};
