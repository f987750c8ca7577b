#pragma once

#include <QImage>
#include <QRect>
#include <QTransform>

#include "platform/PatchMesh.h"
#include "platform/VectorPath.h"

class Canvas;

// Colours that flow between the nodes of a mesh, over one that lies below them.
struct PatchFill {
  PatchMesh mesh;
  Argb ground = 0;
  QTransform transform = {};
};

// Fills the area as finely as the canvas shows it. The mesh's outer sides run along the area's outline.
void FillWithPatches(Canvas& canvas, const VectorPath& area, const PatchFill& fill);

// The colours on the pixels of `area`. `toPixels` maps the fill's coordinates to them. Colours reach a little
// beyond the mesh's outer sides: whoever paints clips them.
QImage PatchPicture(const PatchFill& fill, const QTransform& toPixels, const QRect& area);
