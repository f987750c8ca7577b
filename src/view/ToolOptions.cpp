#include "view/ToolOptions.h"

#include "platform/Settings.h"

void ToolOptions::TakeSettings() {
  style.outlineColor = CurrentSettings().outlineColor;
  style.freehandSmoothing = CurrentSettings().brushSmoothing;
  pathBrushes.eraser.width = pathBrushes.smudge.width = CurrentSettings().smearBrushWidth;
}

ColorRef ToolOptions::ColorThatShows() const {
  constexpr ColorRef kWhite = 0xFFFFFF;
  return style.fillColor == kWhite ? CurrentSettings().symbolColor : style.fillColor;
}
