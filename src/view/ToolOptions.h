#pragma once

#include "document/editing/PathEditing.h"
#include "interchange/PagePicture.h"
#include "objects/curve/BrushLibrary.h"
#include "objects/image/PixelCuts.h"
#include "objects/shape/DrawObject.h"

struct Settings;

// What new objects are drawn with; panes and the colour tools write it.
struct DrawingStyle {
  float outlineWidth = 1;
  int dashStyle = 0;
  ColorRef outlineColor = 0;
  ColorRef fillColor = 0xFFFFFF;
  // From the choice of a colour while nothing is selected until "No Fill".
  bool fillsShapes = false;
  ColorRef floorPlanColor = 0xFFFFFF;
  // Of new curves.
  BrushSettings brush;
  // Of its strokes: what was chosen last, be it for fills or for lines. Until then they have that of lines.
  std::optional<ColorRef> strokeColor;

  void ChooseFill(ColorRef color) { fillColor = color, strokeColor = color; }
  void ChooseLine(ColorRef color) { outlineColor = color, strokeColor = color; }
  void GiveLineTo(OutlineStyle& outline) const;
};

// What was picked to be placed: a symbol, or a picture by its file.
struct PickedItem {
  ObjectPtr symbol = {};
  QString pictureFile = {};
};

// What the tools work with next. Panes and commands write it, tools read it when they are used.
struct ToolOptions {
  // As the settings have it.
  ToolOptions();

  // What the drawing tool makes.
  ShapeIdentity shapeToDraw;
  // What the pen drew last. The pencil is a tool of its own.
  CurveKind lastCurve = CurveKind::Bezier;
  DrawingStyle style;
  // Pixels between the points of a pencil stroke, where it runs smoothly.
  int freehandSmoothing = 60;
  // What part of a photo is selected next.
  SelectionShape imageSelectShape = SelectionShape::Rectangle;
  // What the smooth corner tool makes.
  CornerStyle cornerStyle;
  PathBrushes pathBrushes;
  PickedItem itemToPlace;
  // The object whose look Apply Style gives to others, as it was when it was picked. Null until then.
  ObjectPtr pickedStyle;
  // What Save As Image last wrote.
  PictureOptions pictureOptions;

  // The colour last chosen for fills, for what would not show in white: until one is chosen, that of new
  // symbols.
  ColorRef ColorThatShows() const;

  // Those that differ from before; the others stay as they were chosen meanwhile. Null for all.
  void TakeSettings(const Settings* before);
};
