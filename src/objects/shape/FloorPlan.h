#pragma once

#include "objects/shape/DrawObject.h"
#include "objects/shape/ShapeTable.h"

// How the symbols of floor plans act on one another.

// A door, window or opening: it lies on a wall and shows the floor in its place.
inline bool IsWallOpening(const ShapeRow* row) { return row && row->paint.gap; }
// What furniture and people stand on, with walls around it or without.
bool IsFloor(const CDiagramObject& object);
bool IsRoom(const CDiagramObject& object);
// Any symbol of one.
bool IsOfFloorPlan(const CDiagramObject& object);

// A straight piece of wall lies or stands while its box is no thicker than that, and else runs from corner to
// corner.
constexpr int kThinWall = 5;
// The size that an object takes in a group that is resized. There such a piece stays what it is: lying or
// standing ones keep their thin side.
PointF SizeInGroup(const CDiagramObject& object, PointF stretched);

// Where an opening lies that is put on a wall: in the middle of the one that was clicked, or at which a drag
// began; where there is none, that place is the middle. A drag gives the length along it; the depth stays.
Rect BoxOnWall(const ShapeIdentity& identity, Point from, Point to, const ObjectLookup& page);

// The part of the wall that the opening clears, as it stands on the page.
VectorPath WallGapOf(const CDrawObject& opening);
// The floor in place of the wall: the colour given to the opening, else that of the topmost floor below its
// middle, else the page's.
void PaintWallGap(Canvas& canvas, const CDrawObject& opening, const ObjectLookup& page);
