#pragma once

#include "document/Page.h"
#include "objects/curve/BrushLibrary.h"

// The selected curves are drawn with the brush, or with a plain pen again where it has no kind. A curve keeps
// the colour that it is seen in. False when no curve was there to take it.
bool ApplyBrush(Page& page, const BrushSettings& brush);
// Each with one of its own.
bool ApplyBrushes(Page& page, const std::function<BrushSettings(const CCurveObject&)>& brushFor);
// Whether it could take brushes once it is converted to a curve. Letters and other outlines of several parts
// never do.
bool TakesBrushesAsCurve(const CDiagramObject& object);

// The outlines of the selected curves become one brush of the user's own. Empty when that went well, else the
// reason.
QString SaveSelectionAsBrush(const Page& page, BrushKind kind);
