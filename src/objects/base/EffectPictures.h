#pragma once

#include <vector>

#include "objects/base/DiagramObject.h"
#include "platform/Canvas.h"
#include "platform/PictureCache.h"

// Soft pictures that follow an outline.

enum class ShadeSide { Outside, Inside, BothSides };

// Opacity by distance of pens laid one over the other, the n-th 2n wide: whatever lies nearer to the outline
// is covered by more of them. Alphas count to 255; each next pen has `step` more.
std::vector<float> StackedRings(int count, float firstAlpha, float step);
// Up to the usual width, the wider, the darker. From there on they only reach farther: more of them would add
// up to a black plate. What grew with its group is as dark as it was made.
std::vector<float> GrownRings(int width, int usualWidth, float growth, float firstAlpha, float step);

// Paints one colour whose opacity depends on the distance to the outline: `opacity` holds it for 0, 1, 2 ...
// page units, and beyond its end there is nothing. Outside, the outline's own area has the opacity at
// distance 0.
void DrawDistanceShade(Canvas& canvas, const VectorPath& outline, ShadeSide side, Argb color,
                       const std::vector<float>& opacity);

// The same for any form: the mask covers the area with one byte a pixel, and the key tells what it shows.
void DrawDistanceShade(Canvas& canvas, const RectF& area, PictureKey key, ShadeSide side, Argb color,
                       const std::vector<float>& opacity, const std::function<QImage(float scale)>& mask);

// What `draw` paints in that area, at that scale. Null where there is nothing to paint on, as damaged
// documents may have it.
QImage PaintSoftPicture(const RectF& area, float scale, const std::function<void(Canvas&)>& draw,
                        QImage::Format format = QImage::Format_ARGB32_Premultiplied, Argb ground = 0);

// What `draw` paints in that area, as a picture that is kept. The key tells all that the picture depends on
// but its size; an outline in it counts from the area's corner.
void DrawKept(Canvas& canvas, const RectF& area, PictureKey key, const std::function<void(Canvas&)>& draw,
              float opacity = 1);

// Where the object's fill or own colours show, with that outline.
RectF PictureArea(const CDiagramObject& object, const VectorPath& outline);

// All that the object's fill shows within its outline, seen from `origin`.
void AddFill(PictureKey& key, const CDiagramObject& object, Point origin);

// Pixels a page unit for a soft picture of that area: as fine as the canvas shows, within reason.
float SoftPictureScale(const Canvas& canvas, const RectF& area);
