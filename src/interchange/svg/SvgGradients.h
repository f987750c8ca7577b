#pragma once

#include "interchange/svg/SvgLook.h"
#include "objects/base/DiagramObject.h"

struct ColourStop {
  double offset = 0;
  QColor colour;
  // That of the shape that shows the gradient.
  bool isCurrentColour = false;
};

struct SvgGradient {
  bool isLinear = true;
  // Where it lies. Those that the gradient takes over from others, too.
  QHash<QString, QString> attributes = {};
  std::vector<ColourStop> stops = {};
};

// Nothing for elements that are no gradient, or one without colours.
std::optional<SvgGradient> ReadSvgGradient(const SvgNode* node, const SvgElementsById& elements);
// With the shape's own colour where the stops ask for it.
SvgGradient InColour(const SvgGradient& gradient, const QColor& current);
// What all of it comes to.
QColor AverageOf(const SvgGradient& gradient);

// `box` is the element's own, before its transform; the object's frame must be there. False where the page
// can only come near it.
bool TakeSvgGradient(CDiagramObject& object, const SvgGradient& gradient, const SvgLook& look,
                     const RectF& box, double opacity);
