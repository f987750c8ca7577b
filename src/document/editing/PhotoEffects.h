#pragma once

#include <span>

#include "objects/image/ImageObject.h"

// Ready-made effects, each a picture edit or two.
struct PhotoEffect {
  const char* name;
  void (*apply)(CImageObject& image);
};
std::span<const PhotoEffect> PhotoEffects();

// Weights row by row, divisor and offset.
constexpr std::array<int, 11> kSharpen{-1, -1, -1, -1, 15, -1, -1, -1, -1, 7, 0};
constexpr std::array<int, 11> kSoften{1, 1, 1, 1, 8, 1, 1, 1, 1, 16, 0};
constexpr std::array<int, 11> kEdges{-1, -1, -1, -1, 8, -1, -1, -1, -1, -1, 255};
constexpr std::array<int, 11> kRelief{0, 0, -1, 0, 0, 0, 1, 0, 0, -1, 127};
