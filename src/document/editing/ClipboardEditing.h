#pragma once

#include <optional>

#include "document/Document.h"

// Objects between the pages and the document's clipboard, and their deletion. The current object's group goes
// as a whole, whichever of its members are selected. Each call that changes the page is one step to undo.

// All that is selected but for what is hidden.
std::vector<ObjectPtr> ObjectsToCopy(const Page& page);
// Of these, what can be removed: nothing from locked layers.
std::vector<ObjectPtr> ObjectsToCut(const Page& page);
void CopySelection(CKaliqDoc& document);
void CutSelection(CKaliqDoc& document);

// The top left of all copies comes to the place. Without one they lie a little beside the originals or, where
// that is out of sight, in the middle of what is seen; copies from another layer or page lie where the
// originals do. Where the like of them lies already, they go on.
void PasteObjects(CKaliqDoc& document, std::optional<Point> place = std::nullopt);
// The same for objects of another document.
void PasteObjects(Page& page, const std::vector<ObjectPtr>& originals, std::optional<Point> place);

// Whether one locked object is all that is selected: then the user is told instead.
bool IsOnlyLockedObjectSelected(const Page& page);
// But for locked objects.
void DeleteSelection(Page& page);
