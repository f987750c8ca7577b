#pragma once

#include "controls/Form.h"
#include "objects/base/DiagramObject.h"

// The colour of a photo or of a filled object by its parts, which the dialog for photos shares.

struct ColorBalance {
  enum class Mode { Rgb = 1, Hsl = 0 };

  Mode mode = Mode::Rgb;
  int red = 0, green = 0, blue = 0;
  // The same colour, 0 to 240 each.
  int hue = 0, saturation = 0, lightness = 0;
  int alpha = 255;

  // What the object shows now.
  static ColorBalance Of(const CDiagramObject& object);
  // The others follow those that the field of that number belongs to.
  static void Follow(int id, ColorBalance& values);
  // What the object has already stays exactly as it is: sliders are coarser.
  void ApplyTo(CDiagramObject& object) const;
};

// Gives the object back what this former one of it had.
void RestoreColorBalance(CDiagramObject& object, const CDiagramObject& former);

std::vector<Field<ColorBalance>> ColorBalanceFields();
