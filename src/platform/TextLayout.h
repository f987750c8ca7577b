#pragma once

#include "platform/TextLines.h"

// The lines of a text where they stand in a box. Whoever paints or outlines text goes through it, so that
// both fall on the same places. For the thread that made it.
class TextLayout {
public:
  // A box without width or height aligns the text about that point or line. An empty text has no line, unless
  // the places of letters are asked for: then the caret stands there.
  TextLayout(const Font& font, const QString& text, const RectF& box, const TextFormat& format,
             bool withLetters = false);

  struct Placed {
    const TextLines::Line* line;
    // Underline and strike-out, in the line's own units.
    std::vector<QRectF> rules;
    // From the line's own units to page units.
    QTransform toPage;
  };
  const std::vector<Placed>& Lines() const { return m_placed; }
  // Null for no text.
  const TextLines* Text() const { return m_text.get(); }

private:
  std::shared_ptr<const TextLines> m_text;
  std::vector<Placed> m_placed;
};
