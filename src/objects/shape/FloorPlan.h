#pragma once

#include "objects/shape/DrawObject.h"
#include "objects/shape/ShapeTable.h"

// How the symbols of floor plans act on one another.

// A door, window or opening: it lies on a wall and shows the floor in its place.
inline bool IsWallOpening(const ShapeRow* row) { return row && row->paint.gap; }
// Furniture, plants, stairs, doors: whatever is neither floor nor wall.
inline bool StandsOnFloors(const ShapeRow& row) {
  return !row.paint.takesShadow && !row.paint.isFloor && !row.paint.wallLine;
}
// What furniture and people stand on, with walls around it or without. Rooms that were united are one curve.
bool IsFloor(const CDiagramObject& object);
bool IsRoom(const CDiagramObject& object);
// Any symbol of one.
bool IsOfFloorPlan(const CDiagramObject& object);
// Farther beside its walls and edges than `reach`.
bool IsBareFloorAt(const CDiagramObject& floor, PointF at, float reach = 0);

// How large things are in a plan of that scale, beside those of the galleries. At 1 : 1, which is no plan,
// they are the same.
double GrowthInPlan(int scale);
// Of a new symbol, in page units. Empty for items that go with any square.
Point SizeInPlan(const ShapeIdentity& identity, int scale);

// A straight piece of wall lies or stands while its box is no thicker than that, and else runs from corner to
// corner.
constexpr int kThinWall = 5;
// A hinged door stands upright while its box is no wider than that.
constexpr int kThinOpening = 19;
// The size that an object takes in a group that is resized. There such a piece or an opening stays what it
// is: lying or standing ones keep their thin side.
PointF SizeInGroup(const CDiagramObject& object, PointF stretched);

// The straight wall that a box between these corners meets, rather lengthwise. `reach` is how far the hand
// may miss it, if more than its width.
std::optional<Segment> WallAt(PointF from, PointF to, const ObjectLookup& page, float reach = 0);
// An opening in the wall that was clicked, or that the drawn box meets; where there is none, it lies at that
// place. A click gives its middle, as far as corners leave room, a drag its length. It opens to the side of
// the wall on which the mouse was, or most of the box.
CDrawObject OpeningInWall(const ShapeIdentity& identity, Point from, Point to, const ObjectLookup& page,
                          int scale = 1, float reach = 0);
// Whether it opens that wall, or one of several.
bool StandsInWall(const CDrawObject& opening, const CDiagramObject& wall);
bool StandsInWall(const CDrawObject& opening, const VectorPath& walls);
// The middle of the object's own wall.
VectorPath WallOf(const CDiagramObject& object);
// How far an opening goes with its piece of wall, when the wall comes to lie there. Null where it opens
// another.
Point WayWithWall(const CDrawObject& opening, const VectorPath& wall, const VectorPath& to);

// The part of the wall that the opening clears, as it stands on the page.
VectorPath WallGapOf(const CDrawObject& opening);
// In place of the wall, the colour given to the opening, else what lies there without its walls: floors below
// the opening's middle, all other ground where it is.
void PaintWallGap(Canvas& canvas, const CDrawObject& opening, const ObjectLookup& page);
