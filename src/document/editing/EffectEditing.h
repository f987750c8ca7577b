#pragma once

#include "document/Page.h"
#include "objects/shape/DrawObject.h"

// What the effect panes do to the current object. An object of a kind that can't have the effect stays as it
// is; each call that changes something is one step to undo.

struct ShadowSettings {
  ColorRef color = 0x404040;
  int darkness = 50;  // 0 to 255
  // To the right and down; negative to the left and up.
  int offsetX = 3;
  int offsetY = 3;
  bool softEdge = true;
  bool allRound = false;

  bool operator==(const ShadowSettings&) const = default;
};
void ApplyShadowSettings(Page& page, const ShadowSettings& settings);
// Takes away any effect, not only a shadow.
void RemoveShadow(Page& page);

// Of a shape.
void SetShapeParameters(Page& page, const AdjustValues& values);
