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

struct PixelEditRow {
  PixelEditKind kind;
  const char* name;
  // It has at least so many.
  size_t valueCount;
  Repeated repeated;
  // The image is Format_ARGB32. Values may come from a file: any finite number.
  void (*apply)(QImage& image, const PixelEdit& edit);
  // The size that a picture of this size has then; null where it stays.
  Point (*sizeAfter)(Point size, const PixelEdit& edit) = nullptr;
};

const PixelEditRow& RowOf(PixelEditKind kind);
// Null for a name that no kind has.
const PixelEditRow* FindPixelEdit(QByteArrayView name);
