#pragma once

#include "objects/text/TextObject.h"

// The one that is sunk, with its accents.
QString FirstCharacter(const QString& text);

struct DropCap {
  TextPiece letter;
  // How far the lines beside it move away from it.
  float width = 0;
  // Where words run to the left, they begin there.
  bool isRight = false;
};
// For a frame that has one and shows these words, beside lines in letters of that size.
DropCap MakeDropCap(const CTextObject& frame, const QString& words, float size);

// The lines that a picture in the frame leaves less room or none: those whose top lies between these two, as
// seen from the frame's.
struct PictureWrap {
  float above = 0;
  float end = 0;
  float indent = 0;
  bool isRight = false;
  // Where the picture itself lies, seen from the frame's left.
  float left = 0;
  float right = 0;

  // A line that is so much taller than others.
  bool Covers(float top, float taller = 0) const { return top + taller > above && top < end; }
};
// Beside lines that are as long as the box is wide, and follow evenly or not.
std::vector<PictureWrap> GetPictureWraps(const CTextObject& frame, const RectF& box, bool isEven);
