/*
 * Holds the shapes that the design files reuse, and declares the functions that return their
 * folders. Most shapes are laid out at a convenient fixed size, then moved and scaled to the place
 * and size the caller asks for. That order matters, since the scaling is centred on the target
 * point and relies on the shape already being there. The functions with bodies are inline because
 * several source files include this header.
 */
#pragma once

#include "Picture.h"

// Parts that several pictures share.

inline Area Heart(float x, float y, float radius) {
  return Twin({{50, 38, Corner}, {60, 26}, {76, 34}, {70, 58}, {50, 78, Corner}})
      .Moved(x - 50, y - 50)
      .Scaled(radius / 26, {x, y});
}

// The rings span y 28 (37 - 9) to 72 (63 + 9), which is the 44 that the size is divided by.
inline Area Percent(float x, float y, float size) {
  const Area sign = Ring(38, 37, 9, 6) + Ring(62, 63, 9, 6) + Line({{64, 30}, {36, 70}}, 6.5f);
  return sign.Moved(x - 50, y - 50).Scaled(size / 44, {x, y});
}

// The number, as high as its size.
inline Area One(float x, float y, float size) {
  const Area number = Polygon({{48, 30},
                               {55, 30},
                               {55, 63},
                               {62, 63},
                               {62, 70},
                               {40, 70},
                               {40, 63},
                               {47, 63},
                               {47, 40},
                               {38, 43},
                               {38, 37}});
  return number.Moved(x - 50, y - 50).Scaled(size / 40, {x, y});
}

// A leaf that points to the right of its stem.
inline Area Leaf(float x, float y, float length, float angle) {
  // The leaf is one unit long with its stem at the origin, so scaling and turning leave the stem
  // in place and the move comes last. Angle 0 points right and -90 up.
  return Shape({{0, 0, Corner}, {0.5f, -0.24f}, {1, 0, Corner}, {0.5f, 0.24f}})
      .Scaled(length, {0, 0})
      .Turned(angle, {0, 0})
      .Moved(x, y);
}

// Across the foot of the sheet, with waves about that height.
inline Area Sea(float y) {
  // The nodes alternate between y - 3 and y + 1, while the foot is fixed at 98, so y has to stay
  // clearly below 98 in value.
  return Shape({{2, y, Corner},
                {14, y - 3},
                {26, y + 1},
                {38, y - 3},
                {50, y + 1},
                {62, y - 3},
                {74, y + 1},
                {86, y - 3},
                {98, y, Corner},
                {90, 98, Corner},
                {10, 98, Corner}});
}

// Rises from its foot, at the point.
inline Picture Flame(float x, float y, float height) {
  // The drop is 100 high with its foot at (50, 100). Scaling about the foot keeps both drops
  // standing on the same point: a height of 30 gives 30 for the outer and 19.8 for the inner.
  const auto drop = [&](float part) {
    return Twin({{50, 0, Corner}, {66, 44}, {70, 70}, {50, 100}})
        .Moved(x - 50, y - 100)
        .Scaled(part * height / 100, {x, y});
  };
  Picture p;
  p.Flat(drop(1), Paint::kOrange);
  p.Flat(drop(0.66f), Paint::kYellow);
  return p;
}

// The definitions have to stay outside the unnamed namespaces of the design files, or these
// declarations would not link to them.
PictureFolder Contact();
PictureFolder Offers();
PictureFolder Party();
PictureFolder Food();
PictureFolder Christmas();
PictureFolder Animals();
PictureFolder School();
PictureFolder Services();

PictureFolder TreesAndFlowers();
PictureFolder Sport();
PictureFolder Meals();
PictureFolder Festivals();
PictureFolder Town();

PictureFolder Corners();
PictureFolder Dividers();
PictureFolder Frames();
PictureFolder Wreaths();
PictureFolder Seals();
PictureFolder Ribbons();
