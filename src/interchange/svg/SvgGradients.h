#pragma once

#include "interchange/ReadDrawing.h"
#include "interchange/svg/SvgLook.h"

struct ColourStop {
  double offset = 0;
  QColor colour;

  bool operator==(const ColourStop&) const = default;
};

struct SvgGradient {
  bool isLinear = true;
  // Where it lies. Those that the gradient takes over from others, too.
  QHash<QString, QString> attributes = {};
  std::vector<ColourStop> stops = {};
};

// Nothing for elements that are no gradient, or one without colours.
std::optional<SvgGradient> ReadSvgGradient(const SvgNode* node, const SvgElementsById& elements);
// What all of it comes to.
QColor AverageOf(const SvgGradient& gradient);

// `box` is the element's own, before its transform; the object's frame must be there. Tells what the page can
// only come near.
std::optional<DrawingPart> TakeSvgGradient(CDiagramObject& object, const SvgGradient& gradient,
                                           const SvgLook& look, const RectF& box, double opacity);
