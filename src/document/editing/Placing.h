#pragma once

#include "document/Page.h"

// Where new things go, so that nobody has to search for them or move them back onto the page.

// Nothing new is larger than the page less that all round.
constexpr int kPageMargin = 20;
Point LargestOn(Point page);
// No larger than the room, in proportion.
Point ShrunkInto(Point size, Point room);
// As large as the room allows, in proportion.
Point FittedInto(Point size, Point room);

// The least way that brings all of it onto the page. What is larger than the page starts at its corner.
Rect MovedOnto(Point page, const Rect& frame);

bool CoversMostOf(const Page& page, const CDiagramObject& object);
// Whether the object encloses others, or most of the page.
bool IsBorder(const Page& page, const CDiagramObject& object);
// Whether new things may lie in it: backgrounds, panels and borders. What holds words is none, nor is a shape
// with a photo or a part of a drawing, whatever else of that it encloses.
bool IsBackground(const Page& page, const CDiagramObject& object);

// The largest panel of at least that size on which nothing lies, as far as things are put on the page.
std::optional<Rect> FindEmptyPanel(const Page& page, Point least);

// For things without a point of their own: tables, charts, Word Art, calendars, codes, inserted pictures and
// what is pasted from outside. The usual place counts while the thing lies there in sight and wholly on the
// page, or begins there and is too tall to be seen whole; otherwise it comes to the middle of what is seen.
// Where something lies already, it goes to the nearest free room, rather in sight than elsewhere on the page:
// callers show it. Borders and backgrounds have room within them, texts only where there is no other. On a
// full page it lies over others, but hides none of them wholly.
Rect FindPlace(const Page& page, Point size, std::optional<Point> usual = std::nullopt);
// The same for what can be smaller instead; nothing on a full page.
std::optional<Rect> FindFreePlace(const Page& page, Point size, std::optional<Point> usual = std::nullopt);
// For what comes with others of its kind: they fill rows as one reads, from the first one's corner on.
std::optional<Rect> FindNextPlace(const Page& page, Point size, Point first);

// For what comes with a place of its own, as one block: it stays there while that is free, in sight or not;
// otherwise it finds a place as above.
void MoveToFreePlace(const Page& page, std::span<CDiagramObject* const> objects);

// Where something new goes: exactly to a point, as a click tells, or near its usual one, where there is room.
struct NewPlace {
  NewPlace(Point exact) : corner(exact) {}
  NewPlace(int x, int y) : corner{x, y} {}
  static NewPlace Near(Point usual) {
    NewPlace place(usual);
    place.isExact = false;
    return place;
  }

  // The widest that something may become that grows downwards.
  int WidthOn(const Page& page, int usual) const {
    return isExact ? usual : std::min(usual, LargestOn(page.m_size).x);
  }
  // Takes new objects there, as one block, from where they lie as if `corner` were its place. They are made
  // smaller where the page is too small for them.
  void Settle(const Page& page, std::span<CDiagramObject* const> objects) const;

  Point corner;
  bool isExact = true;
};
// Adds the object there and selects it.
void PlaceNew(Page& page, std::unique_ptr<CDiagramObject> object, const NewPlace& place);
// Several as one block, as they lie.
void PlaceNew(Page& page, std::vector<std::unique_ptr<CDiagramObject>> objects, const NewPlace& place);

// For what shows the same as another object and belongs beside that: at its right, else below, at its left or
// above, smaller in proportion where there is no more room. What lies there already it leaves free, too.
Rect FindPlaceBeside(const Page& page, Point size, const Rect& other);
