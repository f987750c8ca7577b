#pragma once

#include <QHash>

#include "document/Selecting.h"

// Where several objects stand together, and how they turn. Where one stands, it tells itself: `ToPage()`.

// Degrees between the edges of its frame and those of the page, from 0 to 179.
int SeenAngle(const CDiagramObject& object);
// At which all of them lie; 0 where they differ.
int CommonAngle(const std::vector<ObjectPtr>& objects);
// About which they turn and are mirrored together: the middle of what one sees.
PointF MiddleOf(const std::vector<ObjectPtr>& objects);

// Turn or mirror what one sees about a place of the page, clockwise, or left and right when `isAcross`.
// Charts and tables stay upright, texts and calendars readable: they go along.
void TurnSeen(CDiagramObject& object, int degrees, PointF about);
void MirrorSeen(CDiagramObject& object, bool isAcross, PointF about);

// Those by which a group is framed. What is clipped shows nowhere but in its own frame, and a line to
// something beside the group goes wherever that stands.
std::vector<ObjectPtr> Framing(std::vector<ObjectPtr> members);

// The box in which something is resized, and round which its handles stand. What is turned by a quarter has
// the upright box that one sees, what lies askew its own frame, turned.
struct PlaceOnPage {
  Rect frame;
  QTransform toPage = {};  // for a frame that lies askew
};
// Solids have an upright box, too.
PlaceOnPage PlaceOf(const CDiagramObject& object);
// Of an object, of a group with all of its members, or of several things that are resized together: what they
// cover at the angle of the group.
PlaceOnPage PlaceOf(const std::vector<ObjectPtr>& members);
// Of just these, where the angle of all counts.
PlaceOnPage PlaceOf(const std::vector<ObjectPtr>& members, int angle);
// At which a group lies; 0 for what is no group.
int GroupAngle(const std::vector<ObjectPtr>& members);

// The upright box round what one sees of an object or, for a member, of its whole group.
class SeenBounds {
public:
  // The objects that will be asked for, groups with all of their members.
  explicit SeenBounds(const std::vector<ObjectPtr>& objects);
  Rect operator()(const CDiagramObject& object) const;

private:
  QHash<QString, Rect> m_groups;
};
