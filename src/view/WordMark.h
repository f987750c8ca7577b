#pragma once

#include "document/TextPlace.h"

class CKaliqView;
class QWidget;

// Brings words of the active page into view and marks them there, until the text or the selection changes.
void MarkWords(CKaliqView& view, const TextPlace& place);
// Who chooses what to do with them has to see them.
void MoveOffMarkedWords(const CKaliqView& view, QWidget& dialog);
// When the dialog that found them has gone, keys mean these words: their text is open then. One that can't be
// edited keeps the mark.
void EditMarkedWords(CKaliqView& view);
