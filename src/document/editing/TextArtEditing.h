#pragma once

#include <span>

#include "document/Page.h"
#include "document/editing/Placing.h"
#include "objects/text/TextArtObject.h"

// One of the looks that new text art is offered in.
struct TextArtLook {
  TextArtStyle style = TextArtStyle::Plain;
  int subStyle = 0;
  EffectKind effect = EffectKind::None;
  int effectVariant = 0;
};

struct TextArtGroup {
  const char* name;
  std::span<const TextArtLook> looks;
};
std::span<const TextArtGroup> TextArtGroups();

std::unique_ptr<CTextArtObject> MakeTextArt(const TextArtLook& look);
// Whether it still has the words that it was made with, which only show its look.
bool HasSampleWords(const CDiagramObject& object);

// One step to undo. The new text is selected.
void PlaceTextArt(Page& page, const TextArtLook& look, const NewPlace& place);
