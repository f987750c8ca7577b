#pragma once

#include "document/Page.h"

// Fills that have a dialog or handles of their own. They go to the selected shapes, curves, symbols and text
// art, but for locked ones. Each call that changes something is one step to undo.

// Takes the pattern's settings and the three colours that it is drawn with.
void TakePatternFill(FillStyle& fill, const FillStyle& pattern);
void ApplyPatternFillToSelection(Page& page, const FillStyle& pattern);

// The file as documents store it.
void ApplyTextureFillToSelection(Page& page, const QString& textureFile);

// What a custom fill takes of the style: kind, colours, angle, centre and stops. The centre counts in half
// widths and heights.
void TakeCustomFill(CDiagramObject& object, const FillStyle& fill);
void ApplyCustomFillToSelection(Page& page, const FillStyle& fill);

// Whether it can have a gradient whose handles are dragged. The first drag makes it one; a photo that fills a
// shape would be lost by it.
bool TakesActiveFill(const CDiagramObject& object);
