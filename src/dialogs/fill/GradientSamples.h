#pragma once

#include <span>

#include "objects/base/Styles.h"

// A ready gradient. Its stops are written "AARRGGBB position"; without any the sample keeps those that are
// there.
struct GradientSample {
  const char* name;
  FillKind kind;
  const char* stops;
  int style = GradientStyle::kMultiStop;
  int angle = -1;  // −1 keeps the one that is there
};

std::span<const GradientSample> GradientSamples();
GradientStops StopsFrom(const char* text);
