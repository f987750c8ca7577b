#pragma once

#include "interchange/ReadDrawing.h"
#include "interchange/svg/SvgClip.h"
#include "objects/image/ImageObject.h"

// What masks leave of a photo where they let more through in one place than in another.
class SvgFade {
public:
  explicit SvgFade(CImageObject& image);

  // To the pixels that the masks are drawn in.
  QTransform FromPage() const;
  QSize Size() const { return m_shares.size(); }
  // `content` is what stands in the mask, there. False where that shows nothing or its filters can't be told.
  bool Take(const SvgNode& mask, const ReadDrawing& content, const SvgElementsById& elements);
  void Apply() const;

private:
  CImageObject& m_image;
  // How much shows, as alpha.
  QImage m_shares;
};
