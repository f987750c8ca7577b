#pragma once

#include "interchange/SimpleObjects.h"
#include "interchange/svg/SvgLook.h"

// The geometry of an element, before its transform.
struct SvgFigure {
  VectorPath path;
  RectF box;
  // A shape of the page's own, where the element is one. Its corners take a part of each side.
  std::optional<PlainShape> shape = {};
  QSizeF corner{0, 0};
};

// Nothing for elements that have none.
std::optional<SvgFigure> SvgFigureOf(const SvgNode& node, const SvgLook& look);

double SvgLengthOf(const SvgNode& node, const SvgLook& look, const char* name, double whole);
QPointF SvgPlaceOf(const SvgNode& node, const SvgLook& look, const char* x = "x", const char* y = "y");
QRectF SvgBoxOf(const SvgNode& node, const SvgLook& look);
// From now on the look counts from the element's own place.
void MoveToPlaceOf(const SvgNode& node, SvgLook& look);
