#pragma once

#include "objects/shape/outlines/Outlines.h"

// Ribbons, scrolls and a flag, by their number in the gallery.
void AddBannerPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// Those from 13 on: ribbons with curled tails, and the flag.
void AddTailedBannerPath(VectorPath& path, const CDrawObject& shape, const RectF& box);

// Parts of a banner that lie in its own shadow, each a closed figure. Empty for banners without.
void AddBannerFolds(VectorPath& path, const CDrawObject& shape, const RectF& box);
// The rods of the two scrolls, one by one.
void AddBannerRod(VectorPath& path, const CDrawObject& shape, const RectF& box, bool second);
// The sheet between them.
RectF BannerSheet(const RectF& box);

// A ribbon's raised panel between its two tails.
struct Ribbon {
  Ribbon(const CDrawObject& shape, const RectF& box)
      : panel(box.width * shape.m_adjust1),
        tail((box.width - panel) / 2),
        left(box.x + tail),
        right(box.Right() - tail),
        middle(box.x + box.width / 2) {}

  float panel;
  float tail;
  float left;
  float right;
  float middle;
};
