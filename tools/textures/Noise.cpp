#include "Noise.h"

#include <algorithm>
#include <cmath>

namespace {

int Wrap(int value, int period) { return (value % period + period) % period; }

float Smooth(float t) { return t * t * t * (t * (6 * t - 15) + 10); }

}  // namespace

float Random(int x, int y, int seed) {
  std::uint32_t bits = static_cast<std::uint32_t>(x) * 0x9E3779B1u ^
                       static_cast<std::uint32_t>(y) * 0x85EBCA77u ^
                       static_cast<std::uint32_t>(seed) * 0xC2B2AE3Du;
  bits = (bits ^ bits >> 15) * 0x2C1B3C6Du;
  bits = (bits ^ bits >> 12) * 0x297A2D39u;
  bits ^= bits >> 15;
  return static_cast<float>(bits >> 8) / 0xFFFFFF;
}

float Hills(float x, float y, int across, int down, int seed) {
  const float gridX = x * static_cast<float>(across), gridY = y * static_cast<float>(down);
  const int left = static_cast<int>(std::floor(gridX)), top = static_cast<int>(std::floor(gridY));
  const float tx = Smooth(gridX - std::floor(gridX)), ty = Smooth(gridY - std::floor(gridY));
  const auto corner = [&](int dx, int dy) {
    return Random(Wrap(left + dx, across), Wrap(top + dy, down), seed);
  };
  return std::lerp(std::lerp(corner(0, 0), corner(1, 0), tx), std::lerp(corner(0, 1), corner(1, 1), tx), ty);
}

float Clouds(float x, float y, int across, int down, int seed, int layers) {
  float sum = 0, weight = 0, part = 1;
  for (int layer = 0; layer < layers; ++layer, part /= 2) {
    sum += part * Hills(x, y, across << layer, down << layer, seed + layer);
    weight += part;
  }
  return sum / weight;
}

Stone StoneAt(float x, float y, int perSide, int seed) {
  const float gridX = x * static_cast<float>(perSide), gridY = y * static_cast<float>(perSide);
  const int column = static_cast<int>(std::floor(gridX)), row = static_cast<int>(std::floor(gridY));
  float nearest = 9, next = 9, shade = 0;
  for (int cellY = row - 1; cellY <= row + 1; ++cellY)
    for (int cellX = column - 1; cellX <= column + 1; ++cellX) {
      const int keyX = Wrap(cellX, perSide), keyY = Wrap(cellY, perSide);
      const float dx = static_cast<float>(cellX) + 0.15f + 0.7f * Random(keyX, keyY, seed) - gridX;
      const float dy = static_cast<float>(cellY) + 0.15f + 0.7f * Random(keyX, keyY, seed + 1) - gridY;
      const float distance = std::hypot(dx, dy);
      if (distance < nearest) {
        next = nearest;
        nearest = distance;
        shade = Random(keyX, keyY, seed + 2);
      } else {
        next = std::min(next, distance);
      }
    }
  return {nearest, next - nearest, shade};
}
