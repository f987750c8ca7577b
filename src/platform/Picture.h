#pragma once

#include <memory>

#include <QImage>
#include <QString>

// Pixels that never change, 32-bit ARGB and not premultiplied, shared by any number of painters.
class Picture {
public:
  Picture() = default;
  // Of what isn't said to be a photograph the colours decide.
  explicit Picture(QImage image, bool isPhotograph = false);
  // Decodes by content, not by suffix, and turns photos upright as their camera says. Null when the file
  // can't be read; `reason` then says why.
  static Picture Load(const QString& path, QString* reason = nullptr);

  bool operator==(const Picture& other) const { return m_pixels == other.m_pixels; }
  bool IsNull() const { return !m_pixels; }
  int Width() const;
  int Height() const;
  // Its pixels can be stored with a loss that nobody sees. Letters and lines would get rims.
  bool IsPhotograph() const;
  // A view for one thread: it shares the pixels but none of the toolkit's caches.
  QImage View() const;
  // The same in the layout that painting is quickest with. Painted at less than half its size a picture would
  // flicker, so for a scale below 1/2 the view is smaller by whole halvings.
  QImage PaintView(double scale = 1) const;
  // The same for PDF, not premultiplied: viewers blend colours first and look then how much of them shows, so
  // clear pixels have their neighbours' colour. The toolkit knows it again and writes it once for all pages.
  QImage PaperView(double scale) const;

private:
  struct Pixels;
  std::shared_ptr<Pixels> m_pixels;
};
