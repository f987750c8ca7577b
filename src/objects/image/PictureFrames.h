#pragma once

#include <QImage>

constexpr int kFrameCount = 30;

// What a picture frame is built from: a square piece whose rows run from the outer edge inwards and whose
// columns repeat along a side.
QImage FrameTile(int frame, int thickness);
// Puts a frame of such pieces round the picture.
void ApplyFrame(QImage& image, const QImage& tile);
// Round the oval that fills the picture. The corners beyond the frame have the colour of its edge.
void ApplyOvalFrame(QImage& image, const QImage& tile);
