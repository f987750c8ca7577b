#pragma once

#include <QTransform>

#include "platform/Colour.h"
#include "platform/Text.h"

// A line of words as a canvas paints it, or a part of one between two tabs. Of a justified line each word
// stands by itself.
struct PaintedWords {
  QString text;
  Font font;
  Argb color;
  // From where the baseline starts, in page units of that font, to the device.
  QTransform toDevice;
  double width;
  // To which edge of its box the line was set.
  TextAlign align;
  bool runsLeft;
  // What justified lines add, as TextFormat has it.
  float widerLetters;
  // The first line of what was painted at once.
  bool isFirst;
};

// A device that takes down a drawing rather than pixels. A canvas tells it more than a painter can.
class PaintRecorder {
public:
  // False when it wants the letters as outlines.
  virtual bool TakeWords(const PaintedWords&) { return false; }
  // What is painted in between has that name.
  virtual void BeginPart(const QString&) {}
  virtual void EndPart() {}

protected:
  ~PaintRecorder() = default;
};
