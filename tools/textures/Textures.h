#pragma once

#include <span>

// Red, green and blue from 0 to 1.
struct Tint {
  float red = 0;
  float green = 0;
  float blue = 0;
};

// One picture that tiles. Both coordinates run from 0 to 1.
struct Texture {
  const char* folder;
  const char* name;
  int side;  // in pixels
  Tint (*color)(float x, float y);
};

std::span<const Texture> Textures();
