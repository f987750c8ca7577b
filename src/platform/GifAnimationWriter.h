#pragma once

#include <QByteArray>
#include <QImage>

// A moving picture as a GIF file, with a palette for each frame. Up to 256 colours stay exactly what they
// are.
//
//   GifAnimationWriter writer(delay);
//   for (...) writer.AddFrame(picture);
//   ReplaceFile(path, writer.Finish());
class GifAnimationWriter {
public:
  // In hundredths of a second for each frame. It runs for ever.
  explicit GifAnimationWriter(int delay) : m_delay(delay), m_repeats(true) {}
  // A picture that stands still.
  GifAnimationWriter() = default;

  // The first frame gives the size, into which the others are fitted.
  void AddFrame(const QImage& picture);
  // The whole file.
  QByteArray Finish();

private:
  void PutNumber(int number);
  void PutScreen();

  const int m_delay = 0;
  const bool m_repeats = false;
  QSize m_size;
  QByteArray m_bytes = "GIF89a";
};
