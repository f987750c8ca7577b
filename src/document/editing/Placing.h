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

// Whether the object encloses others, or most of the page.
bool IsBorder(const PageState& page, Point pageSize, const CDiagramObject& object);

// For things without a point of their own: tables, charts, Word Art, calendars, codes, inserted pictures and
// what is pasted from outside. The usual place counts while the thing lies there in sight and wholly on the
// page; otherwise it comes to the middle of what is seen. Where something lies already, it goes to the
// nearest free room, rather in sight than elsewhere on the page: callers show it. Borders and backgrounds
// have room within them, texts have none. On a full page it lies over others, but hides none of them wholly.
Rect FindPlace(const PageState& page, const PageRoom& room, Point size,
               std::optional<Point> usual = std::nullopt);
// The same for what can be smaller instead; nothing on a full page.
std::optional<Rect> FindFreePlace(const PageState& page, const PageRoom& room, Point size,
                                  std::optional<Point> usual = std::nullopt);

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

// For what shows the same as another object and belongs beside that: at its right, else below, at its left or
// above, smaller in proportion where there is no more room. What lies there already it leaves free, too.
Rect FindPlaceBeside(const PageState& page, const PageRoom& room, Point size, const Rect& other);
