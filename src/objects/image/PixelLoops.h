#pragma once

#include <cmath>

#include <QImage>

#include "platform/Parallel.h"

// Every pixel becomes change(pixel, x, y), in rows that free cores share. Only for changes that look at no
// other pixel of the same image.
template <class Change>
void ChangePixels(QImage& image, Change change) {
  uchar* const bits = image.bits();
  const qsizetype line = image.bytesPerLine();
  const int width = image.width();
  ParallelFor(image.height(), RowGrain(width), [&](int begin, int end) {
    for (int y = begin; y < end; ++y) {
      auto* row = reinterpret_cast<QRgb*>(bits + y * line);
      for (int x = 0; x < width; ++x) row[x] = change(row[x], x, y);
    }
  });
}

inline int ToByte(int value) { return std::clamp(value, 0, 255); }
inline QRgb WithColour(QRgb pixel, int red, int green, int blue) {
  return qRgba(red, green, blue, qAlpha(pixel));
}
// Lets so much of the pixel through as it had, times alpha / 255.
inline QRgb Faded(QRgb pixel, int alpha) {
  return (pixel & 0xFFFFFF) | static_cast<QRgb>(qAlpha(pixel) * alpha / 255) << 24;
}
