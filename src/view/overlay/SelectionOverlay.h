#pragma once

#include <QPainter>

#include "view/overlay/MyRectTracker.h"

class CDiagramObject;
class CKaliqView;

CMyRectTracker::Look LookFor(const CDiagramObject& object);

// A connector is held by its points, unless it stands in the frame of a group.
bool IsHeldByFrame(const CDiagramObject& object);

// The handles of everything that is selected on a visible layer.
void PaintSelection(QPainter& painter, const CKaliqView& view);

// The dotted frame that grows with the mouse.
void DrawRubberBand(QPainter& painter, const QRectF& box);

// A line that follows the mouse, to be seen on every ground.
void DrawRubberLine(QPainter& painter, const QPolygonF& line);

// Arrowed arcs round the corners and a circle in the middle of what the rotate tool turns.
void DrawRotationHandles(QPainter& painter, const QRectF& box);
