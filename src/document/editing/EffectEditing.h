#pragma once

#include "document/Page.h"
#include "objects/shape/DrawObject.h"

// What the effect panes do to the selected objects, each member of a group for itself. An object that can't
// have the effect stays as it is; each call that changes something is one step to undo.

// Soft shadows are made of layers that add up; one layer of their darkness alone can't be seen.
constexpr int UsualDarkness(bool isSoft) { return isSoft ? 20 : 110; }

struct ShadowSettings {
  ColorRef color = 0x404040;
  int darkness = UsualDarkness(true);  // 0 to 255
  // To the right and down; negative to the left and up.
  int offsetX = 3;
  int offsetY = 3;
  bool softEdge = true;
  bool allRound = false;

  bool operator==(const ShadowSettings&) const = default;
};
// Symbols of floor plans lie flat.
bool CanThrowShadow(const CDiagramObject& object);
void ApplyShadowSettings(Page& page, const ShadowSettings& settings);
// Takes away any effect, not only a shadow.
void RemoveShadow(Page& page);
bool CanRemoveShadow(const CDiagramObject& object);

// Whether bevels and inner shadows have an area to lie in.
bool HasInside(const CDiagramObject& object);

struct InnerShadowSettings {
  int style = 1;  // 1 to 9
  ColorRef color = 0x404040;
  int size = 5;

  bool operator==(const InnerShadowSettings&) const = default;
};
void ApplyInnerShadow(Page& page, const InnerShadowSettings& settings);

struct CastShadowSettings {
  int direction = 0;  // 0, 3 and 8 behind the object, 4 and 9 before it
  float darkness = 1;
  ColorRef color = 0xB4B4B4;
  int moveX = 0;
  int moveY = 0;
  float scaleX = 0.5f;
  float scaleY = 0.5f;

  bool operator==(const CastShadowSettings&) const = default;
};
void ApplyCastShadow(Page& page, const CastShadowSettings& settings);

struct ReflectionSettings {
  int style = 2;  // 1 to 9

  bool operator==(const ReflectionSettings&) const = default;
};
void ApplyReflection(Page& page, const ReflectionSettings& settings);

struct BlurSettings {
  int radius = 5;
  int mode = 1;  // 2 for the edge only

  bool operator==(const BlurSettings&) const = default;
};
void ApplyBlurEffect(Page& page, const BlurSettings& settings);

struct BevelSettings {
  // 1 to 9, except 4. Each belongs to one of the bevel's kinds.
  int style = 2;
  ColorRef color = 0x565656;
  int size = 10;
  int lightIntensity = 100;
  int lightAngle = 225;
  int lightGradient = 50;

  bool operator==(const BevelSettings&) const = default;
};
void ApplyBevelEffect(Page& page, const BevelSettings& settings);

// The selected shapes show what lies on the page twice as large.
void ApplyLens(Page& page);

// Of the selected shapes like the one whose values are shown: to others the parameters mean something else.
void ChangeShapeParameters(Page& page, const std::function<void(AdjustValues&)>& change);
