#include "view/ToolOptions.h"

#include "platform/Settings.h"

void DrawingStyle::GiveLineTo(OutlineStyle& outline) const {
  outline.m_outlineWidth = outlineWidth;
  outline.m_dashStyle = dashStyle;
  outline.m_outlineColor = outlineColor;
}

ToolOptions::ToolOptions() { TakeSettings(nullptr); }

void ToolOptions::TakeSettings(const Settings* before) {
  const Settings& now = CurrentSettings();
  const auto take = [&](auto option, auto& value) {
    if (!before || before->*option != now.*option) value = now.*option;
  };
  take(&Settings::outlineColor, style.outlineColor);
  take(&Settings::brushSmoothing, freehandSmoothing);
  take(&Settings::smearBrushWidth, pathBrushes.eraser.width);
  take(&Settings::smearBrushWidth, pathBrushes.smudge.width);
}

ColorRef ToolOptions::ColorThatShows() const {
  constexpr ColorRef kWhite = 0xFFFFFF;
  return style.fillColor == kWhite ? CurrentSettings().symbolColor : style.fillColor;
}
