/*
 * Collects coloured areas as layers, the first lowest, and derives the shades that give them
 * depth. Solid and Shade go through Flat, which drops empty areas; Cut changes the layers present
 * so far, not later ones.
 */
#include "Picture.h"

namespace {

Rgb24 Mixed(Rgb24 colour, Rgb24 other, double share) {
  Rgb24 result = 0;
  for (const int shift : {16, 8, 0}) {
    const double a = colour >> shift & 0xFF, b = other >> shift & 0xFF;
    // Each channel is mixed alone: white darkened has red 255 + (42 − 255) · 0.2, rounded to 212.
    result |= static_cast<Rgb24>(std::lround(a + (b - a) * share)) << shift;
  }
  return result;
}

}  // namespace

// Towards a cool dark, so that shades stay fresh.
Rgb24 Darker(Rgb24 colour) { return Mixed(colour, 0x2A3350, 0.2); }
Rgb24 Lighter(Rgb24 colour) { return Mixed(colour, 0xFFFFFF, 0.3); }

RectF Picture::Bounds() const {
  QRectF bounds;
  for (const Layer& layer : m_layers) {
    const RectF part = layer.area.Path().Bounds();
    bounds |= QRectF(part.x, part.y, part.width, part.height);
  }
  return {static_cast<float>(bounds.x()), static_cast<float>(bounds.y()), static_cast<float>(bounds.width()),
          static_cast<float>(bounds.height())};
}

void Picture::Flat(const Area& area, Rgb24 colour) {
  if (!area.Path().IsEmpty()) m_layers.push_back({area, colour});
}

void Picture::Solid(const Area& area, Rgb24 colour, float depth) {
  Flat(area, colour);
  // What the area moved down and right no longer covers is a band on its upper left; the next line
  // does the opposite.
  Flat(area - area.Moved(depth * 0.6f, depth * 0.5f), Lighter(colour));
  Flat(area - area.Moved(-depth, -depth * 0.8f), Darker(colour));
}

void Picture::Shade(const Area& area, Rgb24 colour) { Flat(area, Darker(colour)); }

void Picture::Cut(const Area& hole) {
  for (Layer& layer : m_layers) layer.area -= hole;
}

void Picture::Add(const Picture& other, float scale, float dx, float dy) {
  for (const Layer& layer : other.m_layers)
    m_layers.push_back({layer.area.Scaled(scale).Moved(dx, dy), layer.colour});
}
