#pragma once

#include <QString>

// The letters of a text besides their colour.
struct LetterStyle {
  QString m_faceName = QStringLiteral("Arial");
  int m_fontSize = 16;
  bool m_bold = false;
  bool m_italic = false;
  bool m_underline = false;

  bool operator==(const LetterStyle&) const = default;
};
