#pragma once

#include <functional>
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
  // Which characters of the object's text it shows, from `start` on; kAdded for bullets and numbers. What the
  // piece adds to them, such as a hyphen, stands behind them. A piece without text is an empty line.
  qsizetype start = kAdded;
  qsizetype count = 0;
  // Characters that it adds in front of them.
  qsizetype lead = 0;
  // The pieces of one line share its number.
  int line = 0;

  static constexpr qsizetype kAdded = -1;
};

// How the letters follow one another.
enum class TextFlow { Lines, Columns, Arc };

// What every way to lay out a text frame ends in. Once made it can be painted from any thread.
struct PlacedText {
  std::vector<TextPiece> pieces;
  // Lines under justified words, one unit thick; each is no higher than that.
  std::vector<RectF> rules;
  TextFlow flow = TextFlow::Lines;

  // Makes all of it larger, seen from the page's corner, and moves that.
  void Enlarge(float growth, PointF corner);
  // All that Paint() can reach.
  RectF Bounds() const;
  // In one colour, or each piece in its own.
  void Paint(Canvas& canvas, std::optional<Argb> color = {}) const;
};

// A text together with the way from where it was laid out to where the page shows it: turned, bent, in
// perspective.
struct TextOnPage {
  PlacedText text = {};
  // Null where it stands already.
  std::function<void(VectorPath& path)> toPage = {};
};
