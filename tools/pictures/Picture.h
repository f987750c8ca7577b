#pragma once

#include <vector>

#include "Area.h"
#include "platform/Colour.h"

// The words that pictures are drawn in: areas, as symbols have them, laid one above the other, each in a flat
// colour. All light comes from the upper left.

// The one box of paints that all pictures share, 0xRRGGBB.
namespace Paint {
constexpr Rgb24 kWhite = 0xF7F9FB, kSilver = 0xCBD3DC, kGrey = 0x8E9AA8, kDark = 0x3B4554, kNavy = 0x2F5078,
                kBlue = 0x3F8FD2, kSky = 0x8CCBF0, kTeal = 0x2AA79B, kGreen = 0x56AE57, kForest = 0x2F7D4A,
                kLime = 0xA3CF52, kYellow = 0xFBCB3C, kGold = 0xE9A92B, kOrange = 0xF2883A, kRed = 0xE2484B,
                kWine = 0xA93043, kPink = 0xF48FB1, kPurple = 0x8C62BD, kBrown = 0x9B6240, kWood = 0xC98D52,
                kSand = 0xEFD2A0, kCream = 0xFFF3DC, kSkin = 0xF5C6A0, kStone = 0xB9B2A6;
}  // namespace Paint

struct Layer {
  Area area;
  Rgb24 colour = 0;
};

class Picture {
public:
  Picture() = default;
  Picture(const Area& area, Rgb24 colour) { Flat(area, colour); }

  const std::vector<Layer>& Layers() const { return m_layers; }
  RectF Bounds() const;

  // One colour.
  void Flat(const Area& area, Rgb24 colour);
  // A body: a band of shade lies along its lower right edge, one of light along its upper left.
  void Solid(const Area& area, Rgb24 colour, float depth = 4);
  // The shade that something above throws on a part of the body below it.
  void Shade(const Area& area, Rgb24 colour);
  // Cuts through everything that lies there.
  void Cut(const Area& hole);
  // All of another picture.
  void Add(const Picture& other, float scale = 1, float dx = 0, float dy = 0);

private:
  std::vector<Layer> m_layers;
};

Rgb24 Darker(Rgb24 colour);
Rgb24 Lighter(Rgb24 colour);

struct PictureEntry {
  const char* name;
  Picture (*draw)();
};
struct PictureFolder {
  const char* name;
  std::vector<PictureEntry> pictures;
  // Of drawings: how large a unit of the sheet is on the page.
  float scale = 4;
};
// The folders of the three shelves.
std::vector<PictureFolder> Icons();
std::vector<PictureFolder> ClipArt();
std::vector<PictureFolder> Drawings();
