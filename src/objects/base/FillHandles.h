#pragma once

#include "objects/base/DiagramObject.h"

// The handles on the page that place an object's gradient and its colours. Numbers run from 1, 0 for none.
// They are as large at every zoom: `pixel` is the length of one on the page.

void InitFillHandles(CDiagramObject& object);
// Handles and spot as they show on the page: on the axis that is painted, turned and flipped with the object.
FillStyle FillAsShown(const CDiagramObject& object);
int HitTestFillHandle(const CDiagramObject& object, PointF point, float pixel = 1);
void DragFillHandle(CDiagramObject& object, int handle, PointF to);
void SetFillHandleColor(CDiagramObject& object, int handle, ColorRef color, int alpha);
void DrawFillHandles(Canvas& canvas, const CDiagramObject& object, int grabbed, float pixel = 1);

// Turn and flips go into the outline's points for good; the fill stays as it shows.
void KeepFillTurned(CDiagramObject& object);
// From its corner on, along the object.
void TakeTexture(CDiagramObject& object, const PictureFile& file);
// From a texture's own picture to the page, but for where it lies.
QTransform TextureTurn(const FillStyle& fill);
// Does what turns or mirrors the object so on the page, and takes its texture along: wood lies along its
// board.
void TurnWithTexture(CDiagramObject& object, const QTransform& onPage, const std::function<void()>& turn);
// Radial spot and texture, counted from Origin(). They stay on the object when it is moved or its points
// count from another place.
void MoveFillBy(CDiagramObject& object, PointF distance);
