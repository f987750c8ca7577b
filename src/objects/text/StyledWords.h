#pragma once

#include <map>

#include "objects/text/TextObject.h"

// How some of a text's letters look.
struct LetterLook {
  Font font;
  Argb color = 0xFF000000;
  // From the top of the line, so that all faces stand on one line. Raised letters hang from its top.
  float down = 0;
  // The font of letters beside it that are neither raised nor lowered: lines are as high as that.
  Font full = font;
};

// The words that a text frame shows. Plain text has one look, marked-up text one from each change on.
struct StyledWords {
  explicit StyledWords(const CTextObject& frame);

  const LetterLook& LookAt(qsizetype place) const { return std::prev(looks.upper_bound(place))->second; }
  // Where the look of that place ends, or the text.
  qsizetype EndOfLook(qsizetype place) const {
    const auto next = looks.upper_bound(place);
    return next == looks.end() ? text.size() : next->first;
  }

  QString text;
  // By the place where they begin; at least one.
  std::map<qsizetype, LetterLook> looks;
  // Whether some have another size than the frame.
  bool haveSizes = false;
};
