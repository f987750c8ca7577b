#pragma once

#include "document/Page.h"

// The layers of a page: ten slots, of which the first is always in use. Each call that changes something is
// one step to undo.

int LayerCount(const PageProperties& page);
// Without regard to case; the current layer when none has that name.
int FindLayerByName(const PageProperties& page, const QString& name);

// New objects come to lie there. Undone together with the edit before it: it is no work of its own.
void ChooseLayer(Page& page, int layer);
void SetLayerVisible(Page& page, int layer, bool isVisible);
void SetLayerLocked(Page& page, int layer, bool isLocked);
void RenameLayer(Page& page, int layer, const QString& name);
// Takes the first free slot; nothing happens while all ten are in use.
void AddLayer(Page& page);
// Whether anything that is selected can come to lie there: on a layer that can be seen and changed.
bool CanPlaceInLayer(const Page& page, int layer);
void PlaceInLayer(Page& page, int layer);
// With copies of its objects, above everything.
void DuplicateLayer(Page& page, int layer);
// With its objects. The first layer only loses its objects.
void DeleteLayer(Page& page, int layer);
