#pragma once

#include "objects/shape/galleries/plans/FloorPlan.h"

// Parts that several symbols of floor plans share.

// The way of a door.
void AddSwing(Sketch& plan, float left, float top, float width, float height, float start, float sweep);
// A line out and back one unit beside.
void AddDoubleStroke(Sketch& plan, float x, float top, float bottom);

// --- Seats, seen from above, facing right ---
void AddTubChair(Sketch& plan, int w, int h);
void AddChairSeat(Sketch& plan, int w, int h, int back, int backControl);
void AddChairBack(Sketch& plan, int w, int h);
void AddChairLink(Sketch& plan, int w, int h);

// --- Bathrooms; taps, drains and rims keep their size in units ---
constexpr int kDrain = 4;
// Hot and cold: a small cross on both sides of the tap; the second one only where there is room for them.
void AddPlusMarks(Sketch& plan, int x, int middle, int distance);
void AddPlusMarksWithRoom(Sketch& plan, int x, int h, int distance);
void AddBowl(Sketch& plan, float left, float top, float width, float height);
void AddTap(Sketch& plan, float from, float to, float middle);
void AddRoundToilet(Sketch& plan, int w, int top, int h);
void AddLongToilet(Sketch& plan, int w, int h);
void AddShortToilet(Sketch& plan, int w, int h);
void AddRoundBasin(Sketch& plan, int w, int h);
