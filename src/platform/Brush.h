#pragma once

#include <memory>
#include <variant>
#include <vector>

#include <QTransform>

#include "platform/Colour.h"
#include "platform/Geometry.h"
#include "platform/PictureFile.h"
#include "platform/VectorPath.h"

struct GradientStop {
  float position = 0;
  Argb color = 0;

  bool operator==(const GradientStop&) const = default;
};

struct SolidBrush {
  Argb color = 0xFF000000;
};

// Colours along the axis from start to end, repeated beyond both unless the end colours go on there.
struct LinearGradientBrush {
  PointF start;
  PointF end;
  std::vector<GradientStop> stops;
  // Fades as light does. Colours between the stops that are mixed beforehand are mixed as light, too.
  bool gammaCorrected = false;
  bool endColoursGoOn = false;
  QTransform transform;

  // The axis of that angle (degrees, clockwise) through the box's centre, as long as the box is in its
  // direction.
  LinearGradientBrush(const RectF& box, float angle, std::vector<GradientStop> gradientStops);
  // From corner to corner, with half the value at both others. Forward starts at the top left, else at the
  // top right.
  static LinearGradientBrush Diagonal(const RectF& box, bool forward,
                                      std::vector<GradientStop> gradientStops);

private:
  LinearGradientBrush() = default;
};

// Component by component, alpha too.
Argb MixColours(Argb first, Argb second, float share);
// As light from two lamps adds up: what a gradient with gamma correction shows at that share.
Argb MixAsLight(Argb first, Argb second, float share);

// Two colours mixed by factors (0 the first colour, 1 the second) at positions, in the way in which the brush
// fades between them.
std::vector<GradientStop> BlendStops(Argb first, Argb second, const std::vector<float>& factors,
                                     const std::vector<float>& positions,
                                     Argb (*mix)(Argb, Argb, float) = MixColours);

// Rising positions from 0 to 1; those beyond are brought to the nearer end.
std::vector<GradientStop> OrderedStops(std::vector<GradientStop> stops);

// From the outline inwards to the centre: position 0 is the edge, 1 the centre. The focus scales shrink the
// outline that the centre colour fills.
struct PathGradientBrush {
  VectorPath outline;
  PointF centre;
  std::vector<GradientStop> stops;
  PointF focusScale;
  QTransform transform;

  // Centred on the outline's bounds.
  PathGradientBrush(VectorPath path, Argb edge, Argb middle);
};

// Patterns of 8 × 8 device pixels, not zoomed. The numbers are those that objects store.
struct HatchBrush {
  int style = 0;
  Argb foreground = 0xFF000000;
  Argb background = 0xFFFFFFFF;
};

// Tiles from the page's origin.
struct TextureBrush {
  Picture picture;
  // The part of the picture that repeats; empty for all of it.
  Rect part;
  QTransform transform;
  // In place of the picture: decoded as small as it is shown.
  PictureFile file = {};
};

using Brush = std::variant<SolidBrush, LinearGradientBrush, PathGradientBrush, HatchBrush, TextureBrush>;
