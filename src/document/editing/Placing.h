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

// The first place in sight where a thing lies on no other object, but for grounds that fill all of it; none
// where there is no room.
std::optional<Point> FindFreePlace(const PageState& page, const PageRoom& room, Point size);

// Where something new goes: exactly to a point, as a click tells, or near its usual one, where there is room.
struct NewPlace {
  NewPlace(Point exact) : corner(exact) {}
  NewPlace(int x, int y) : corner{x, y} {}
  NewPlace(Point usual, const PageRoom& room) : corner(usual), room(room) {}

  // The widest that something may become that grows downwards.
  int Width(int usual) const { return room ? std::min(usual, LargestOn(room->page).x) : usual; }
  // Takes new objects there, as one block, from where they lie as if `corner` were its place. They are made
  // smaller where the page is too small for them.
  void Settle(const PageState& page, std::span<CDiagramObject* const> objects) const;

  Point corner;
  std::optional<PageRoom> room;
};

// Moves new objects, as one block, the least way to where they cover nothing, if the page has such a place.
// What lies behind all of them may stay there.
void MoveIntoFreeRoom(const PageState& page, Point pageSize, std::span<CDiagramObject* const> objects);

// For what shows the same as another object and belongs beside that: at its right, else below, at its left or
// above, smaller in proportion where there is no more room.
Rect FindPlaceBeside(const PageState& page, const PageRoom& room, Point size, const Rect& other);
