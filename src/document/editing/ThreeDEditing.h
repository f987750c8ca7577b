#pragma once

#include "document/Page.h"
#include "objects/curve/CurveObject.h"

// What the 3D panes do to the selected objects. An object of a kind that can't have the look stays as it is;
// each call that changes something is one step to undo.

struct ExtrusionSettings {
  int depth = 15;
  int angleX = 0;
  int angleY = 0;
  int angleZ = 0;
  int sideFill = 1;  // 1 uniform, 2 gradient
  ColorRef sideColor = 0;
  bool drawOutline = false;
  int style = 1;

  bool operator==(const ExtrusionSettings&) const = default;
};
void Apply3DExtrude(Page& page, const ExtrusionSettings& settings);

// A shape becomes a curve first.
void Apply3DRevolve(Page& page, const RevolveStyle& settings);

// Copies on top of one another, from the bottom colour to the top colour.
struct Fancy3DSettings {
  int depth = 20;
  ColorRef topColor = 0x626200;
  ColorRef bottomColor = 0xFFFF00;

  bool operator==(const Fancy3DSettings&) const = default;
};
void ApplyFancy3D(Page& page, const Fancy3DSettings& settings);

// The outline as a pipe. A shape becomes a curve first.
struct TubeSettings {
  int diameter = 12;
  ColorRef color = 0xC08040;
  int style = 1;  // 1 gradient fill, 2 gradient lines, 3 uniform, 4 hollow
  int thickness = 2;

  bool operator==(const TubeSettings&) const = default;
};
void ApplyTubeStyle(Page& page, const TubeSettings& settings);

// Whatever the 3D look.
void Remove3DEffect(Page& page);
