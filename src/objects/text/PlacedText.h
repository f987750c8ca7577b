#pragma once

#include <optional>
#include <vector>

#include "platform/Canvas.h"

// One line, word or letter where a layout has put it.
struct TextPiece {
  QString text;
  Font font;
  Argb color = 0xFF000000;
  RectF box = {};
  TextFormat format{.wrap = false};
  // Degrees clockwise about the box's top left corner.
  float angle = 0;
};

// What every way to lay out a text frame ends in. Once made it can be painted from any thread.
struct PlacedText {
  std::vector<TextPiece> pieces;
  // Lines under justified words, one unit thick; each is no higher than that.
  std::vector<RectF> rules;

  // All that Paint() can reach.
  RectF Bounds() const;
  // In one colour, or each piece in its own.
  void Paint(Canvas& canvas, std::optional<Argb> color = {}) const;
};
