#pragma once

#include "document/ObjectTest.h"
#include "document/Page.h"

// What the fill pane and the fill commands do to the selected shapes, curves, symbols, text art and meshes,
// but for locked ones. Each call that changes something is one step to undo.

// Shapes that are lines alone show no fill.
bool CanFill(const CDiagramObject& object);
// Gradients, patterns and textures also need an inside, which open curves don't have.
bool CanFillRichly(const CDiagramObject& object);
// Whether it has a fill that can be left open.
bool HasFillOn(const CDiagramObject& object);
// Whoever fills a label means its ground: photos that shapes show stay, unless nothing else is to be filled.
std::vector<ObjectPtr> WithoutPhotos(std::vector<ObjectPtr> objects);
// The same for a command that means all selected objects which can take it.
ObjectTest WithoutPhotos(const Page& page, const ObjectTest& canTake);

// The edge of letters with a bevel goes along where it was a shade of the fill.
void ChangeFillColor(CDiagramObject& object, ColorRef color);

struct FillSettings {
  FillKind kind = FillKind::LinearGradient;
  ColorRef solidColor = 0xFF8040;
  // A linear gradient runs from the first to the second, a round one from the centre to the edge.
  ColorRef firstColor = 0xF8E4D8;
  ColorRef secondColor = 0xFF8040;
  std::uint8_t firstAlpha = 255;
  std::uint8_t secondAlpha = 255;
  int gradientStyle = 1;
  int midPoint = 50;   // percent
  int intensity = 50;  // percent
  // Of the centre, in page units.
  float offsetX = 0;
  float offsetY = 0;
  float scaleX = 0;  // 0 to 1
  float scaleY = 0;
  int angle = 0;
  int steps = 256;
  GradientStops stops = {};  // none for the two colours
  QString textureFile = {};

  bool operator==(const FillSettings&) const = default;
};
// What an offset of the stored centre counts in: page units, or half widths and heights of a conical
// gradient.
PointF UnitOfFocus(const CDiagramObject& object, FillKind kind);
// Gradient handles stay for a linear gradient; all other fills remove them.
void TakeFillSettings(CDiagramObject& object, const FillSettings& settings);
// Boards and tiles of a floor are as large as they are in the plan's scale.
void FitTextureToPlan(CDiagramObject& object, const Page& page);
void ApplyFillToSelection(Page& page, const FillSettings& settings);

void RemoveFill(Page& page);
// --- Switches: all get the opposite of what the one has whose values are shown ---
// What the outline runs round twice is filled, or left open.
void ToggleWindingFill(Page& page);
void ToggleNoOutline(Page& page);
