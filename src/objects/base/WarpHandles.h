#pragma once

#include "objects/base/DiagramObject.h"

// The handles on the page that bend an object: its four corners and the eight points of its envelope. Numbers
// run from 0, −1 for none. They are as large at every zoom: `pixel` is the length of one on the page.

// From where these places count, the corners and points of the object, to the page.
QTransform HandlesToPage(const CDiagramObject& object);

int HitTestCornerHandle(const CDiagramObject& object, PointF point, float pixel = 1);
void MoveCornerHandle(CDiagramObject& object, int handle, PointF to);
void DrawCornerFrame(Canvas& canvas, const CDiagramObject& object, float pixel = 1);

int HitTestEnvelopeHandle(const CDiagramObject& object, PointF point, float pixel = 1);
// Not every side lets its corners move.
bool HasEnvelopeHandle(EnvelopeMode mode, int handle);
void MoveEnvelopeHandle(CDiagramObject& object, int handle, PointF to);
// The four sides that the points stand on.
VectorPath BuildEnvelopeOutline(const WarpStyle& warp);
