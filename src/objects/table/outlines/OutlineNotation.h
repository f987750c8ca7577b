#pragma once

#include <string_view>

#include "platform/VectorPath.h"

// Outlines of boxes with text, written down as a small drawing:
//
//   M x y           begins a figure            L x y                 a line to there
//   X x             a level line to there      C x1 y1 x2 y2 x y     a Bezier
//   A x y w h s e   an arc in that box, from angle s sweeping e degrees
//   Z               closes the figure          |                     ends it open
//   E x y w h       an ellipse                 R x y w h             a rectangle
//   T x1 y1 x2 y2   a solid triangle from the last point to these two, counted from there
//   @name x y w h   another drawing in that box
//   *               what follows is solid in the line's colour       =  and now no longer
//
// Lengths are sums of parts of the box's width W and height H, of D, the shorter of both, and of plain units:
// 3W/4, H/2-D/2+1. The angles are degrees.
struct TableOutline {
  VectorPath outline;
  VectorPath solid;
};

void AddNotation(TableOutline& to, const char* notation, const RectF& box);
// Drawings that others put in their place; null for a name that none has.
const char* FindOutlineMark(std::string_view name);
