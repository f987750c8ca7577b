#pragma once

#include "document/PageState.h"

// Where new things go, so that nobody has to search for them or move them back onto the page.

struct PageRoom {
  Point page;  // its size
  // The part of the page that the window shows.
  Rect seen;
};

// Nothing new is larger than the page less that all round.
constexpr int kPageMargin = 20;
Point LargestOn(Point page);
// No larger than the room, in proportion.
Point ShrunkInto(Point size, Point room);
// As large as the room allows, in proportion.
Point FittedInto(Point size, Point room);

// The least way that brings all of it onto the page. What is larger than the page starts at its corner.
Rect MovedOnto(Point page, const Rect& frame);

// For things without a point of their own: tables, charts, Word Art, calendars, codes, inserted pictures and
// what is pasted from outside. The usual place counts while the thing lies there in sight and wholly on the
// page; otherwise it comes to the middle of what is seen. It hides no other object wholly.
Rect FindPlace(const PageState& page, const PageRoom& room, Point size,
               std::optional<Point> usual = std::nullopt);

// For what shows the same as another object and belongs beside that: at its right, else below, at its left or
// above, smaller in proportion where there is no more room.
Rect FindPlaceBeside(const PageState& page, const PageRoom& room, Point size, const Rect& other);
