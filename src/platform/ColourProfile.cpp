#include "platform/ColourProfile.h"

#include <QColorSpace>

bool HasProfile(const QImage& image) {
  const QColorSpace colours = image.colorSpace();
  return colours.isValid() && colours != QColorSpace::SRgb && !colours.description().isEmpty();
}

QImage InStandardColours(QImage image) {
  if (HasProfile(image)) image.convertToColorSpace(QColorSpace::SRgb);
  // Who stores the pixels would write a profile that they no longer need.
  image.setColorSpace({});
  return image;
}
