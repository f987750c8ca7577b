#include "view/ToolOptions.h"

#include "platform/Settings.h"

void ToolOptions::TakeSettings() {
  style.outlineColor = CurrentSettings().outlineColor;
  style.freehandSmoothing = CurrentSettings().brushSmoothing;
}
