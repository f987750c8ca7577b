#pragma once

#include <QFont>
#include <QString>

#include "platform/Geometry.h"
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

struct TextFormat {
  TextAlign horizontal = TextAlign::Near;
  TextAlign vertical = TextAlign::Near;
  bool wrap = true;
};

struct TextSize {
  float width = 0;
  float height = 0;
};

// Wider than the sum of the letters by a third of the em, a sixth on each side. Layouts rely on it.
TextSize MeasureText(const Font& font, const QString& text);
// Wrapped to the width; the height is that of all lines.
TextSize MeasureText(const Font& font, const QString& text, float width);

// The letters as an outline, first line's top left at `position`.
VectorPath TextOutline(const Font& font, const QString& text, PointF position);

// The toolkit's font of that description, with hinting off so that text keeps its shape at every zoom.
QFont ToQFont(const Font& font);

// The character that a pictorial font shows for a code, as one that every machine has; the code itself for
// ordinary faces.
QString SymbolText(const QString& face, char16_t code);
