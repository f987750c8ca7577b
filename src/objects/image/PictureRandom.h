#pragma once

#include <algorithm>
#include <cmath>

// Random numbers that belong to a picture: the same seed gives the same ones at each paint and on every
// machine.
class PictureRandom {
public:
  static constexpr int kMost = 0x7FFF;

  explicit PictureRandom(unsigned seed) : m_state(seed) {}
  // Each row of a picture has numbers of its own, so that rows can be made side by side.
  PictureRandom(unsigned seed, int row)
      : m_state((seed ^ static_cast<unsigned>(row) * 2654435761u) * 16777619u) {}

  // From 0 to kMost.
  int Next() {
    m_state = m_state * 1103515245 + 12345;
    return static_cast<int>(m_state >> 16 & kMost);
  }
  // From 0 to 1.
  double NextShare() { return static_cast<double>(Next()) / kMost; }

private:
  unsigned m_state;
};

// Grains of a picture: squares of one unit that share their random numbers, whatever pixels a unit has.
class GrainMap {
public:
  explicit GrainMap(float unit) : m_unit(std::max(1.0f, unit)) {}

  int Of(int place) const { return static_cast<int>(static_cast<float>(place) / m_unit); }
  int Begin(int grain) const { return static_cast<int>(std::ceil(static_cast<float>(grain) * m_unit)); }
  bool BeginsAt(int place) const { return place == 0 || Of(place) != Of(place - 1); }

private:
  float m_unit;
};
