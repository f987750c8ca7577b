#pragma once

#include "document/EditStep.h"
#include "objects/chart/GraphObject.h"

// Charts have a background and a border of their own in place of fill and outline, and not every calendar has
// a frame that could show them. What can't be seen is no edit.

// Whether the object can show a fill and an outline. Charts answer for themselves.
bool HasFrame(const CDiagramObject& object);

// Letters that another ground than before would hide turn dark or light.
void KeepLettersReadable(ChartLook& look, const ChartLook& before);
// The same for calendars. Others have no letters on their fill.
void KeepLettersReadable(CDiagramObject& object, const CDiagramObject& before);
// Solid in that colour, or transparent without one.
ChartLook WithBackground(ChartLook look, std::optional<ColorRef> color);
// What is not there stays. A width of 0 hides the border.
ChartLook WithBorder(ChartLook look, std::optional<ColorRef> color, std::optional<float> width);
void ChangeLook(EditStep& step, const CGraphObject& chart, const ChartLook& look);
