#pragma once

#include "objects/base/DiagramObject.h"

// The handles on the page that bend an object: its four corners and the eight points of its envelope. Numbers
// run from 0, −1 for none.

// From where these places count, the corners and points of the object, to the page.
QTransform HandlesToPage(const CDiagramObject& object);

int HitTestCornerHandle(const CDiagramObject& object, PointF point);
void MoveCornerHandle(CDiagramObject& object, int handle, PointF to);
void DrawCornerFrame(Canvas& canvas, const CDiagramObject& object);

int HitTestEnvelopeHandle(const CDiagramObject& object, PointF point);
void MoveEnvelopeHandle(CDiagramObject& object, int handle, PointF to);
// The four sides that the points stand on.
VectorPath BuildEnvelopeOutline(const WarpStyle& warp);
