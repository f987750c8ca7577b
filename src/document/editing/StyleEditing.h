#pragma once

#include <optional>

#include "document/Page.h"
#include "objects/curve/CurveObject.h"

// What fill and stroke panes do to the selected objects, but for locked ones. Each call that changes
// something is one step to undo.

// What is not there keeps each object's own value.
struct StrokeSettings {
  bool noOutline = false;
  std::optional<ColorRef> color = {};
  std::optional<std::uint8_t> alpha = {};
  std::optional<float> width = {};
  std::optional<int> dashStyle = {};
  std::optional<int> compoundKind = {};
  std::optional<int> lineCap = {};
  std::optional<int> lineJoin = {};
  std::optional<int> miterLimit = {};
  std::optional<float> strokeExtra = {};
  std::optional<ArrowheadStyle> arrowheads = {};  // of curves
};
void ApplyStrokeSettings(Page& page, const StrokeSettings& settings);
// The line that it changes, as the object has it now; empty for none. Borders of tables and charts have only
// a width and a colour.
std::optional<OutlineStyle> LineOf(const CDiagramObject& object);
bool HasLine(const CDiagramObject& object);

// The fill colour of most kinds, the letters' colour of a text.
void TakeFillColor(CDiagramObject& object, ColorRef color);
void ApplyFillColorToSelection(Page& page, ColorRef color);
// The letters of those that are selected, but for what stands on the ground of its group.
void ApplyColorToTexts(Page& page, ColorRef color);
