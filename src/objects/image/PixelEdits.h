#pragma once

#include <QImage>

#include "objects/image/ImageSource.h"

// What the same edit does after itself.
enum class Repeated {
  Again,     // it is done once more
  Nothing,   // it changes nothing more
  Adds,      // the values add up; all of them 0 is no edit
  Cancels,   // it takes the first one back
  Replaces,  // only the last one counts, wherever the first was
};

// How much of the picture's size an edit depends on.
enum class Lengths {
  None,    // it looks the same in a smaller picture
  Units,   // they are page units; a value behind the others says how many pixels one has
  Pixels,  // those that the row names are pixels of the whole picture
  Whole,   // it needs the whole picture
};

struct PixelEditRow {
  PixelEditKind kind;
  const char* name;
  // How many values an edit of this kind has at least.
  size_t valueCount;
  Repeated repeated;
  Lengths lengths;
  // The image is Format_ARGB32. Values may come from a file: any finite number.
  void (*apply)(QImage& image, const PixelEdit& edit);
  // The size that a picture of this size has then; null where it stays.
  Point (*sizeAfter)(Point size, const PixelEdit& edit) = nullptr;
  // A bit for each value that is a length in pixels; the highest stands for all that follow.
  int pixelValues = 0;
};

const PixelEditRow& RowOf(PixelEditKind kind);
// How many pixels one page unit has for the edit: one at natural size, and in edits that don't say.
float PixelsPerUnit(const PixelEdit& edit);
void SetPixelsPerUnit(PixelEdit& edit, float pixels);
// Frames and bevels follow the shape in which the picture shows; all others stay.
void SetOval(PixelEdit& edit, bool isOval);
// By how many halvings the picture may be smaller before the edit, with what looks the same afterwards.
int MostHalvings(const PixelEdit& edit);
PixelEdit ForHalved(PixelEdit edit, int halvings);
// Null for a name that no kind has.
const PixelEditRow* FindPixelEdit(QByteArrayView name);
