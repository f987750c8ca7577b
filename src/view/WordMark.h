#pragma once

#include "document/TextPlace.h"

class CKaliqView;

// Brings words of the active page into view and marks them there, until the text or the selection changes.
void MarkWords(CKaliqView& view, const TextPlace& place);
