#pragma once

#include <QString>

#include "platform/Colour.h"
#include "platform/Text.h"

// Those in a group that was shrunk very far.
constexpr float kSmallestFontSize = 0.001f;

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

// What the commands for letters can change.
enum class LetterPart : int { Font = 1, Bold = 2, Italic = 4, Underline = 8 };
constexpr LetterPart operator|(LetterPart a, LetterPart b) { return LetterPart(int(a) | int(b)); }

// The letters of all texts of an object, or of one kind of them.
struct ObjectLetters {
  LetterStyle* style;
  // None where only a dialog changes them.
  LetterPart parts = LetterPart::Font | LetterPart::Bold | LetterPart::Italic | LetterPart::Underline;
  // Where their lines stand, for those that can choose: 0 left, 1 in the middle, 2 right.
  int* side = nullptr;

  bool Has(LetterPart part) const { return (int(parts) & int(part)) != 0; }
};
// Those that only dialogs change.
constexpr LetterPart kOnlyInDialogs{};

inline Font ToFont(const LetterStyle& letters) {
  return {letters.m_faceName, letters.m_fontSize, letters.m_bold, letters.m_italic, letters.m_underline};
}
