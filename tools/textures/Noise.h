#pragma once

#include <cstdint>

// Irregular patterns that repeat after 1 in both directions, so that what is made of them tiles without a
// seam. The same on every machine.

// A random value from 0 to 1 for each place of a grid.
float Random(int x, int y, int seed);

// Smooth hills, so many across and down; from 0 to 1.
float Hills(float x, float y, int across, int down, int seed);
// Hills with smaller and smaller ones on them.
float Clouds(float x, float y, int across, int down, int seed, int layers = 5);

// Stones that fill the plane, about so many to a side.
struct Stone {
  float distance = 0;  // from its middle, in stones
  float edge = 0;      // to the next stone, 0 on the border
  float shade = 0;     // its own random value
};
Stone StoneAt(float x, float y, int perSide, int seed);
