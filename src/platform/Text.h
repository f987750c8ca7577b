#pragma once

#include <QFont>
#include <QString>

#include "platform/Geometry.h"
#include "platform/SymbolFonts.h"
#include "platform/VectorPath.h"

struct Font {
  QString face = QStringLiteral("Arial");
  float size = 16;  // of the em square, in page units
  bool bold = false;
  bool italic = false;
  bool underline = false;
  bool strikeOut = false;

  bool operator==(const Font&) const = default;
};

enum class TextAlign { Near, Centre, Far };
// How much of what is left over lies before something that is aligned so.
constexpr float ShareBefore(TextAlign align) {
  return align == TextAlign::Near ? 0 : align == TextAlign::Centre ? 0.5f : 1;
}

// Where a line begins.
enum class TextDirection {
  Own,  // as the first letter of each paragraph says
  LeftToRight,
  RightToLeft,
};
TextDirection DirectionOf(QStringView paragraph);

struct TextFormat {
  TextAlign horizontal = TextAlign::Near;
  TextAlign vertical = TextAlign::Near;
  bool wrap = true;
  TextDirection direction = TextDirection::Own;
  // What justified lines add to each blank or to each letter, in page units.
  float widerBlanks = 0;
  float widerLetters = 0;
  // Also the lines that the box has no room for.
  bool isWhole = false;
};

struct TextSize {
  float width = 0;
  float height = 0;
};

// All text here is measured, broken into lines and placed alike, whether it is painted or taken as an
// outline, on any thread. CR LF, CR and LF all end a line. Text in a pictorial face (SymbolFonts.h) is given
// by that font's own codes.

// Wider than the sum of the letters by a third of the em, a sixth on each side. Layouts rely on it.
TextSize MeasureText(const Font& font, const QString& text);
// Wrapped to the width; the height is that of all lines.
TextSize MeasureText(const Font& font, const QString& text, float width);

// The letters as an outline, exactly where Canvas::DrawText paints them. Alternate fill rule would punch
// holes where letters overlap, so it comes with the winding rule.
VectorPath TextOutline(const Font& font, const QString& text, const RectF& box, const TextFormat& format);
// The same for lines that only the text itself breaks, the top left of what MeasureText measures at
// `position`.
VectorPath TextOutline(const Font& font, const QString& text, PointF position);

// The toolkit's font of that description, with hinting off so that text keeps its shape at every zoom. The
// toolkit counts in whole pixels; the functions above keep sizes between them.
QFont ToQFont(const Font& font);
