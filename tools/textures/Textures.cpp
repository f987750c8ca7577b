#include "Textures.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "Noise.h"

namespace {

constexpr Tint Rgb(int hex) {
  return {static_cast<float>(hex >> 16 & 0xFF) / 255, static_cast<float>(hex >> 8 & 0xFF) / 255,
          static_cast<float>(hex & 0xFF) / 255};
}
Tint operator*(Tint tint, float light) { return {tint.red * light, tint.green * light, tint.blue * light}; }
Tint Mix(Tint from, Tint to, float share) {
  share = std::clamp(share, 0.0f, 1.0f);
  return {std::lerp(from.red, to.red, share), std::lerp(from.green, to.green, share),
          std::lerp(from.blue, to.blue, share)};
}
// 0 up to `low`, 1 from `high` on.
float Step(float low, float high, float value) {
  const float t = std::clamp((value - low) / (high - low), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}
float Part(float value) { return value - std::floor(value); }
float Wave(float value) { return std::sin(value * 2 * std::numbers::pi_v<float>); }

// How much light falls from the top left on a surface of that height.
template <class Height>
float Light(Height height, float x, float y, float steepness) {
  constexpr float kStep = 1.0f / 256;
  return 1 + steepness * (height(x + kStep, y + kStep) - height(x - kStep, y - kStep));
}

// --- Wood ---

// Rings cut along the trunk, `rings` across the tile.
Tint Wood(float x, float y, Tint dark, Tint light, int rings, int seed) {
  const float bend = Clouds(x, y, 2, 1, seed, 3);
  const float ring = Part(x * static_cast<float>(rings) + 2.5f * bend);
  const float fibre = Hills(x, y, 128, 4, seed + 9), pore = Hills(x, y, 200, 10, seed + 10);
  const Tint tint = Mix(light, dark, 0.75f * Step(0.25f, 0.95f, ring) * Step(1, 0.96f, ring) + 0.3f * fibre);
  return tint * (pore > 0.8f ? 0.85f : 1);
}
// Boards side by side, each of its own cut.
Tint Boards(float x, float y, int boards, Tint dark, Tint light, int seed) {
  const float place = x * static_cast<float>(boards);
  const int board = static_cast<int>(place);
  const float end = Random(board, 0, seed), along = Part(y + end);
  const float gap =
      std::min({Part(place), 1 - Part(place), std::min(along, 1 - along) * static_cast<float>(boards)});
  const Tint wood = Wood(x, along, dark, light, 3 * boards, seed + 5 * board);
  return wood * (0.85f + 0.25f * Random(board, 1, seed)) * (0.45f + 0.55f * Step(0.015f, 0.05f, gap));
}
// Blocks of five staves, turned by a quarter from block to block.
Tint Parquet(float x, float y) {
  const int column = static_cast<int>(x * 4), row = static_cast<int>(y * 4);
  float across = Part(x * 4), along = Part(y * 4);
  if ((column + row) % 2 == 1) std::swap(across, along);
  const float stave = across * 5;
  const int number = static_cast<int>(stave) + 5 * column + 20 * row;
  const float gap = std::min({Part(stave), 1 - Part(stave), 5 * along, 5 - 5 * along});
  const float fibre = Hills(Part(stave) * 0.2f, along, 100, 4, number);
  return Mix(Rgb(0xC08A4E), Rgb(0x8E5A2B), 0.5f * Random(number, 0, 3) + 0.4f * fibre) *
         (0.6f + 0.4f * Step(0, 0.09f, gap));
}

// --- Stone ---

Tint Marble(float x, float y, Tint ground, Tint vein, int seed) {
  const float warpX = x + 0.35f * Clouds(x, y, 2, 2, seed), warpY = y + 0.35f * Clouds(x, y, 2, 2, seed + 20);
  const float broad = std::abs(2 * Clouds(warpX, warpY, 2, 2, seed + 40, 4) - 1);
  const float fine = std::abs(2 * Clouds(warpX, warpY, 4, 4, seed + 60, 4) - 1);
  const float veins = std::max(1 - Step(0, 0.16f, broad), 0.55f * (1 - Step(0, 0.07f, fine)));
  return Mix(ground, vein, 0.8f * veins + 0.25f * Clouds(x, y, 3, 3, seed + 80));
}
Tint Granite(float x, float y, std::array<Tint, 3> grains, int seed) {
  const Stone coarse = StoneAt(x, y, 44, seed), fine = StoneAt(x, y, 90, seed + 7);
  const Tint tint = grains[static_cast<size_t>(coarse.shade * 2.99f)];
  return Mix(tint, grains[static_cast<size_t>(fine.shade * 2.99f)], 0.4f) * (0.9f + 0.2f * fine.shade);
}
Tint Sandstone(float x, float y) {
  const float layer = 0.5f + 0.5f * Wave(3 * y + 0.6f * Clouds(x, y, 2, 2, 5)),
              grain = Hills(x, y, 180, 180, 6);
  return Mix(Rgb(0xE0C08E), Rgb(0xC69A62), 0.8f * layer) * (0.88f + 0.2f * grain);
}
Tint Slate(float x, float y) {
  const auto height = [](float u, float v) { return Clouds(u, v, 3, 8, 11, 6); };
  return Mix(Rgb(0x4A5560), Rgb(0x66727C), Clouds(x, y, 3, 3, 12)) * Light(height, x, y, 3);
}
// Rounded stones with mortar or soil between.
Tint Stones(float x, float y, int perSide, Tint first, Tint second, Tint between, int seed) {
  const Stone stone = StoneAt(x, y, perSide, seed);
  const float rough = Clouds(x, y, 16, 16, seed + 30, 3);
  const auto height = [=](float u, float v) { return Step(0, 0.5f, StoneAt(u, v, perSide, seed).edge); };
  const Tint face = Mix(first, second, stone.shade) * (0.85f + 0.3f * rough) * Light(height, x, y, 0.9f);
  return Mix(between * (0.8f + 0.4f * rough), face, Step(0.05f, 0.14f, stone.edge));
}
Tint Concrete(float x, float y) {
  const float pore = Hills(x, y, 60, 60, 17);
  return Mix(Rgb(0xA9A9A4), Rgb(0xC2C1BB), Clouds(x, y, 3, 3, 15, 6)) *
         (pore > 0.9f ? 0.8f : 0.97f + 0.06f * pore);
}

// --- Walls and floors ---

struct BrickPlace {
  float edge;  // distance from the joint, in heights of a brick
  int number;
};
BrickPlace BrickAt(float x, float y, int across, int down, float shift) {
  const float rows = y * static_cast<float>(down);
  const int row = static_cast<int>(std::floor(rows));
  const float columns = x * static_cast<float>(across) + (row % 2 != 0 ? shift : 0);
  const int column = static_cast<int>(std::floor(columns)) % across;
  const float wide = static_cast<float>(down) / static_cast<float>(across);
  const float edge = std::min({Part(rows), 1 - Part(rows), wide * Part(columns), wide * (1 - Part(columns))});
  return {edge, column + row * across};
}
Tint Bricks(float x, float y, Tint first, Tint second, Tint joint, int seed) {
  const BrickPlace brick = BrickAt(x, y, 4, 10, 0.5f);
  const float rough = Clouds(x, y, 24, 24, seed, 3);
  const auto height = [](float u, float v) {
    return Step(0.04f, 0.2f, BrickAt(u + 1, v + 1, 4, 10, 0.5f).edge);
  };
  const Tint face =
      Mix(first, second, Random(brick.number, 0, seed)) * (0.8f + 0.4f * rough) * Light(height, x, y, 0.25f);
  return Mix(joint * (0.85f + 0.3f * rough), face, Step(0.05f, 0.1f, brick.edge + 0.04f * (rough - 0.5f)));
}
Tint Tiles(float x, float y, int perSide, std::span<const Tint> colors, Tint joint, int seed) {
  const BrickPlace tile = BrickAt(x, y, perSide, perSide, 0);
  const auto height = [=](float u, float v) {
    return Step(0.03f, 0.12f, BrickAt(u + 1, v + 1, perSide, perSide, 0).edge);
  };
  const auto color =
      static_cast<size_t>(Random(tile.number, 0, seed) * (static_cast<float>(colors.size()) - 0.01f));
  const Tint face =
      colors[color] * (0.94f + 0.12f * Random(tile.number, 1, seed)) * Light(height, x, y, 0.2f);
  return Mix(joint, face, Step(0.025f, 0.055f, tile.edge));
}
Tint Roof(float x, float y) {
  const float rows = y * 6;
  const int row = static_cast<int>(rows);
  const float place = x * 6 + (row % 2 != 0 ? 0.5f : 0), across = 2 * Part(place) - 1;
  const float down = Part(rows), round = down - 0.25f * (1 - across * across);
  const int number = static_cast<int>(place) % 6 + 6 * row;
  const float shade =
      (0.65f + 0.5f * down) * (1 - 0.25f * across * across) * (std::abs(round - 0.72f) < 0.03f ? 0.55f : 1);
  return Mix(Rgb(0xB5532F), Rgb(0x8F3B22), Random(number, 0, 31)) * (shade + 0.12f * Hills(x, y, 70, 70, 33));
}
constexpr std::array kPool{Rgb(0x2E86AB), Rgb(0x54A9C9), Rgb(0x87CBDD), Rgb(0x3E9BBF)};
constexpr std::array kKitchen{Rgb(0xF4F1EA)};
constexpr std::array kTerracotta{Rgb(0xC9713F), Rgb(0xBB6236), Rgb(0xD27F4D)};

// --- Cloth ---

// Threads over and under one another; `over` tells for each crossing which one lies above.
template <class Over>
Tint Weave(float x, float y, int threads, Tint warp, Tint weft, Over over, float softness, int seed) {
  const float across = x * static_cast<float>(threads), down = y * static_cast<float>(threads);
  const int column = static_cast<int>(across), row = static_cast<int>(down);
  const bool isWarp = over(column, row);
  const float place = 2 * (isWarp ? Part(across) : Part(down)) - 1,
              run = 2 * (isWarp ? Part(down) : Part(across)) - 1;
  const float light = (1 - 0.45f * place * place) * (1 - 0.25f * run * run);
  const float thread = isWarp ? Random(column, 0, seed) : Random(0, row, seed + 1);
  return (isWarp ? warp : weft) * std::lerp(light, 1.0f, softness) * (0.88f + 0.2f * thread) *
         (0.92f + 0.16f * Hills(x, y, 2 * threads, 2 * threads, seed + 2));
}
bool IsPlain(int column, int row) { return (column + row) % 2 == 0; }
bool IsTwill(int column, int row) { return (column + row) % 4 < 2; }
Tint Tartan(float x, float y) {
  const auto stripe = [](float place) {
    const float t = Part(place);
    return t < 0.36f   ? Rgb(0xA3202B)
           : t < 0.4f  ? Rgb(0xE8D9A0)
           : t < 0.7f  ? Rgb(0x1E3F2B)
           : t < 0.74f ? Rgb(0x121A2B)
                       : Rgb(0x243E6E);
  };
  return Weave(x, y, 64, stripe(x), stripe(y), IsTwill, 0.4f, 41);
}
Tint Knit(float x, float y) {
  const float columns = x * 16, side = 2 * Part(columns) - 1;
  const float rows = Part(y * 16 - 0.7f * std::abs(side));
  const float strand =
      (1 - std::pow(std::abs(2 * rows - 1), 2.5f)) * (1 - std::pow(std::abs(2 * std::abs(side) - 1), 4.0f));
  return Rgb(0x8C3B4A) * (0.45f + 0.75f * strand) * (0.9f + 0.2f * Hills(x, y, 128, 128, 51));
}
Tint Felt(float x, float y) {
  return Rgb(0x2F7D4F) * (0.75f + 0.3f * Clouds(x, y, 32, 32, 55, 3) + 0.2f * Hills(x, y, 120, 30, 56));
}
Tint Leather(float x, float y) {
  const auto height = [](float u, float v) { return Step(0, 0.45f, StoneAt(u, v, 26, 61).edge); };
  return Mix(Rgb(0x6B3F22), Rgb(0x85522F), Clouds(x, y, 3, 3, 62)) * Light(height, x, y, 0.5f) *
         (0.75f + 0.25f * height(x, y));
}

// --- Paper ---

Tint Parchment(float x, float y) {
  const float fibre = Hills(x, y, 40, 150, 71) * Hills(x, y, 150, 40, 72);
  return Mix(Rgb(0xF3E6C4), Rgb(0xDDC490), Step(0.35f, 0.75f, Clouds(x, y, 2, 2, 70))) *
         (0.95f + 0.08f * fibre);
}
Tint Rough(float x, float y, Tint tint, int grain, float steepness, int seed) {
  const auto height = [=](float u, float v) { return Clouds(u, v, grain, grain, seed, 3); };
  return tint * Light(height, x, y, steepness);
}
Tint Crumpled(float x, float y) {
  const auto height = [](float u, float v) {
    const float a = std::abs(2 * Clouds(u, v, 2, 2, 81, 3) - 1),
                b = std::abs(2 * Clouds(u, v, 3, 3, 84, 3) - 1);
    return a + 0.7f * b;
  };
  return Rgb(0xEDEBE6) * Light(height, x, y, 1.6f);
}
Tint Cardboard(float x, float y) {
  return Rgb(0xBC9468) * (0.96f + 0.03f * Wave(32 * x)) * (0.9f + 0.18f * Clouds(x, y, 40, 20, 87, 3));
}

// --- Nature ---

// Blades that lean a little, one layer over the other.
Tint Grass(float x, float y) {
  float blade = 0;
  for (int layer = 0; layer < 4; ++layer) {
    const float lean = 0.05f * (Hills(x, y, 9, 9, 90 + layer) - 0.5f);
    const float stem = Hills(x + lean, y, 64 - 8 * layer, 7 + 2 * layer, 95 + layer);
    blade = std::max(blade, stem - 0.06f * static_cast<float>(layer));
  }
  return Mix(Rgb(0x24561A), Rgb(0x8FBF45), Step(0.45f, 0.95f, blade)) *
         (0.85f + 0.3f * Clouds(x, y, 3, 3, 101));
}
Tint Sand(float x, float y) {
  const auto height = [](float u, float v) {
    return 0.5f + 0.5f * Wave(7 * v + 0.9f * Clouds(u, v, 2, 2, 101, 3));
  };
  return Rgb(0xE3CB98) * Light(height, x, y, 0.16f) * (0.9f + 0.18f * Hills(x, y, 220, 220, 104));
}
// Light that ripples gather on the ground.
Tint Water(float x, float y) {
  const float dx = 0.14f * Clouds(x, y, 3, 3, 111, 3), dy = 0.14f * Clouds(x, y, 3, 3, 114, 3);
  const auto net = [](float edge) { return std::pow(1 - Step(0, 0.5f, edge), 3.0f); };
  const float light =
      0.6f * net(StoneAt(x + dx, y + dy, 4, 117).edge) + 0.4f * net(StoneAt(x - dy, y + dx, 6, 121).edge);
  return Mix(Rgb(0x2389B5), Rgb(0xE2FAFB), light) * (0.9f + 0.2f * Clouds(x, y, 2, 2, 124));
}
Tint Sky(float x, float y) {
  return Mix(Rgb(0x4C93D9), Rgb(0xFFFFFF), 0.95f * Step(0.46f, 0.72f, Clouds(x, y, 2, 2, 131, 6)));
}
Tint Snow(float x, float y) {
  const float glint = Random(static_cast<int>(x * 256), static_cast<int>(y * 256), 144);
  const auto height = [](float u, float v) { return Clouds(u, v, 3, 3, 141, 5); };
  return Rgb(0xEEF4FB) * Light(height, x, y, 0.9f) * (glint > 0.995f ? 1.1f : 1);
}
Tint Night(float x, float y) {
  const Stone star = StoneAt(x, y, 14, 151);
  const float size = 0.02f + 0.09f * star.shade * star.shade * star.shade;
  return Mix(Mix(Rgb(0x070B1E), Rgb(0x27346B), Step(0.4f, 0.85f, Clouds(x, y, 2, 2, 154))), Rgb(0xFFFFFF),
             (0.3f + star.shade) * (1 - Step(size / 2, 1.4f * size, star.distance)));
}

// --- Metal ---

Tint Brushed(float x, float y, Tint tint, int seed) {
  return tint * (0.82f + 0.2f * Hills(x, y, 2, 256, seed) + 0.1f * Hills(x, y, 6, 200, seed + 1) +
                 0.06f * Wave(y + 0.2f));
}
Tint TreadPlate(float x, float y) {
  const auto height = [](float u, float v) {
    const float across = (u + v) * 5, down = (u - v) * 5;
    const bool isTurned =
        (static_cast<int>(std::floor(across)) + static_cast<int>(std::floor(down))) % 2 != 0;
    const float a = 2 * Part(across) - 1, b = 2 * Part(down) - 1;
    const float longer = isTurned ? a : b, shorter = isTurned ? b : a;
    return 1 - Step(0.6f, 1.05f, std::hypot(longer * 0.85f, shorter * 3));
  };
  return Rgb(0xA7ADB3) * Light(height, x, y, 0.55f) * (0.93f + 0.1f * Hills(x, y, 90, 90, 161));
}
Tint Rust(float x, float y) {
  const float spots = Clouds(x, y, 4, 4, 171, 6);
  const auto height = [](float u, float v) { return Clouds(u, v, 12, 12, 174, 4); };
  return Mix(Mix(Rgb(0x5A2C18), Rgb(0xB25A22), Step(0.3f, 0.6f, spots)), Rgb(0xD98B3E),
             Step(0.6f, 0.8f, spots)) *
         Light(height, x, y, 1.1f);
}

constexpr int kSmall = 128, kMedium = 192, kLarge = 256;

constexpr Texture kTextures[] = {
    {"Wood", "Oak", kLarge, [](float x, float y) { return Wood(x, y, Rgb(0xA9773F), Rgb(0xD9B27C), 9, 1); }},
    {"Wood", "Walnut", kLarge,
     [](float x, float y) { return Wood(x, y, Rgb(0x3F2414), Rgb(0x7A4E30), 8, 21); }},
    {"Wood", "Cherry", kLarge,
     [](float x, float y) { return Wood(x, y, Rgb(0x87391E), Rgb(0xC2754A), 7, 43); }},
    {"Wood", "Pine Boards", kLarge,
     [](float x, float y) { return Boards(x, y, 4, Rgb(0xC69556), Rgb(0xEBCB93), 61); }},
    {"Wood", "Grey Boards", kLarge,
     [](float x, float y) { return Boards(x, y, 5, Rgb(0x77736C), Rgb(0xB5B0A6), 83); }},
    {"Wood", "Parquet", kLarge, Parquet},
    {"Stone", "White Marble", kLarge,
     [](float x, float y) { return Marble(x, y, Rgb(0xF6F5F2), Rgb(0x8E949B), 1); }},
    {"Stone", "Green Marble", kLarge,
     [](float x, float y) { return Marble(x, y, Rgb(0x1E4D3B), Rgb(0xB9D3C2), 7); }},
    {"Stone", "Black Marble", kLarge,
     [](float x, float y) { return Marble(x, y, Rgb(0x17181B), Rgb(0xC9B48A), 13); }},
    {"Stone", "Grey Granite", kMedium,
     [](float x, float y) {
       return Granite(x, y, {Rgb(0xD4D3D0), Rgb(0x9A9A9A), Rgb(0x4F5155)}, 1);
     }},
    {"Stone", "Red Granite", kMedium,
     [](float x, float y) {
       return Granite(x, y, {Rgb(0xC4806A), Rgb(0x9A5648), Rgb(0x47393A)}, 5);
     }},
    {"Stone", "Sandstone", kMedium, Sandstone},
    {"Stone", "Slate", kLarge, Slate},
    {"Stone", "Concrete", kLarge, Concrete},
    {"Stone", "Cobbles", kLarge,
     [](float x, float y) { return Stones(x, y, 7, Rgb(0x8C8A86), Rgb(0xB3AEA5), Rgb(0x4A4540), 3); }},
    {"Stone", "Gravel", kLarge,
     [](float x, float y) { return Stones(x, y, 22, Rgb(0x9B9184), Rgb(0xD8D0C4), Rgb(0x5F574E), 9); }},
    {"Walls and Floors", "Red Bricks", kLarge,
     [](float x, float y) { return Bricks(x, y, Rgb(0xA5452F), Rgb(0xC76A4B), Rgb(0xCFC6B8), 1); }},
    {"Walls and Floors", "White Bricks", kLarge,
     [](float x, float y) { return Bricks(x, y, Rgb(0xE9E6E0), Rgb(0xF7F5F1), Rgb(0xC9C5BD), 4); }},
    {"Walls and Floors", "Roof Tiles", kLarge, Roof},
    {"Walls and Floors", "Kitchen Tiles", kSmall,
     [](float x, float y) { return Tiles(x, y, 4, kKitchen, Rgb(0xB9B6AF), 2); }},
    {"Walls and Floors", "Pool Mosaic", kMedium,
     [](float x, float y) { return Tiles(x, y, 12, kPool, Rgb(0xDDE9EC), 3); }},
    {"Walls and Floors", "Terracotta", kLarge,
     [](float x, float y) { return Tiles(x, y, 4, kTerracotta, Rgb(0xD9C9B4), 6); }},
    {"Cloth", "Linen", kMedium,
     [](float x, float y) { return Weave(x, y, 48, Rgb(0xE6DBC4), Rgb(0xD9CCB1), IsPlain, 0.3f, 1); }},
    {"Cloth", "Denim", kMedium,
     [](float x, float y) { return Weave(x, y, 64, Rgb(0x2F4E7E), Rgb(0x8FA6C6), IsTwill, 0.2f, 5); }},
    {"Cloth", "Canvas", kSmall,
     [](float x, float y) { return Weave(x, y, 24, Rgb(0xF1ECE0), Rgb(0xE8E2D3), IsPlain, 0.35f, 9); }},
    {"Cloth", "Tartan", kMedium, Tartan},
    {"Cloth", "Knitwear", kMedium, Knit},
    {"Cloth", "Felt", kMedium, Felt},
    {"Cloth", "Leather", kLarge, Leather},
    {"Paper", "Parchment", kLarge, Parchment},
    {"Paper", "Watercolour Paper", kMedium,
     [](float x, float y) { return Rough(x, y, Rgb(0xF7F5EF), 24, 0.45f, 75); }},
    {"Paper", "Kraft Paper", kMedium,
     [](float x, float y) { return Rough(x, y, Rgb(0xC79F6F), 40, 0.3f, 78); }},
    {"Paper", "Crumpled Paper", kLarge, Crumpled},
    {"Paper", "Cardboard", kSmall, Cardboard},
    {"Nature", "Grass", kLarge, Grass},
    {"Nature", "Sand", kLarge, Sand},
    {"Nature", "Water", kLarge, Water},
    {"Nature", "Clouds", kLarge, Sky},
    {"Nature", "Snow", kLarge, Snow},
    {"Nature", "Night Sky", kLarge, Night},
    {"Metal", "Steel", kMedium, [](float x, float y) { return Brushed(x, y, Rgb(0xC3C8CD), 1); }},
    {"Metal", "Brass", kMedium, [](float x, float y) { return Brushed(x, y, Rgb(0xD9B458), 5); }},
    {"Metal", "Copper", kMedium, [](float x, float y) { return Brushed(x, y, Rgb(0xD08A62), 9); }},
    {"Metal", "Tread Plate", kMedium, TreadPlate},
    {"Metal", "Rust", kLarge, Rust},
};

}  // namespace

std::span<const Texture> Textures() { return kTextures; }
