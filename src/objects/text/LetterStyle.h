#pragma once

#include <QString>

#include "platform/Colour.h"
#include "platform/Text.h"

// The letters of a text besides their colour.
struct LetterStyle {
  QString m_faceName = QStringLiteral("Arial");
  // Whole when people choose it; a resized group gives its letters any size.
  float m_fontSize = 16;
  bool m_bold = false;
  bool m_italic = false;
  bool m_underline = false;

  bool operator==(const LetterStyle&) const = default;
};

// Letters that know their colour.
struct ColoredLetters : LetterStyle {
  ColorRef m_color = 0;

  bool operator==(const ColoredLetters&) const = default;
};

inline Font ToFont(const LetterStyle& letters) {
  return {letters.m_faceName, letters.m_fontSize, letters.m_bold, letters.m_italic, letters.m_underline};
}
