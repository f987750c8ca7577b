#pragma once

#include "objects/text/PlacedText.h"

// How a marked-up text begins, and what it goes back to.
struct HtmlDrawParams {
  RectF frame;
  Font font;
  Argb textColor = 0xFF000000;
  Argb linkColor = 0xFF0000FF;
  float lineSpacing = 1;
  float paragraphSpacing = 0;  // in line heights
  int paragraphIndent = 0;
  int firstLineIndent = 0;
};

// Lays out text with a small set of tags: STRONG, EM, U, SUB, SUP, FONT with colour and face, and A. All
// others show nothing. Lines end where the source has line breaks and where words no longer fit.
class CXHtmlDraw {
public:
  // What lies behind it is left out.
  static constexpr int kLongestText = 4096;

  static PlacedText LayOut(const HtmlDrawParams& params, const QString& markup);
};
