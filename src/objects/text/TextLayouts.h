#pragma once

#include "objects/text/TextObject.h"

// The ways to place the letters of a text frame. All count from the page and leave out the frame's rotation.
// Lines may be longer than the frame, by `unused`: words are aligned in all of that, but fill only the frame.

// Of plain and of marked-up text.
PlacedText LayOutParagraphs(const CTextObject& frame, float unused = 0);
// From top to bottom, the first line at the right. Ideographs stand upright, other letters lie on their side.
PlacedText LayOutVertically(const CTextObject& frame, float unused = 0);
// One letter after the other round the frame's middle.
PlacedText LayOutOnArc(const CTextObject& frame);
// How much of their arc the letters need: above 1 they are pushed together. 0 for other texts.
double FillingOfArc(const CTextObject& frame);
// How wide a frame of paragraphs has to be so that its lines break only where the text says so. Whoever has
// room for no more than `most` says so: endless lines take long to measure.
int WidthOfWholeLines(const CTextObject& frame, int most = 1'000'000);
