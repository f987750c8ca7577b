#pragma once

#include <memory>

#include <QImage>
#include <QString>

// Pixels that never change, 32-bit ARGB and not premultiplied, shared by any number of painters.
class Picture {
public:
  Picture() = default;
  explicit Picture(const QImage& image);
  // Decodes by content, not by suffix. Null when the file can't be read.
  static Picture Load(const QString& path);

  bool operator==(const Picture& other) const { return m_pixels == other.m_pixels; }
  bool IsNull() const { return !m_pixels; }
  int Width() const { return m_pixels ? m_pixels->image.width() : 0; }
  int Height() const { return m_pixels ? m_pixels->image.height() : 0; }
  // A view for one thread: it shares the pixels but none of the toolkit's caches.
  QImage View() const;
  // The same, premultiplied: what painting is quickest with.
  QImage PaintView() const;

private:
  struct Pixels {
    QImage image;
    QImage premultiplied;
  };
  std::shared_ptr<const Pixels> m_pixels;
};
