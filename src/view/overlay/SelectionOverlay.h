#pragma once

#include <optional>

#include <QPainter>

#include "view/overlay/MyRectTracker.h"

class CDiagramObject;
class CKaliqView;

CMyRectTracker::Look LookFor(const CDiagramObject& object);

// A connector is held by its points, unless it stands in the frame of a group.
bool IsHeldByFrame(const CDiagramObject& object);

// Round all that is selected and can change, where that is several things: they are sized together.
std::optional<PlaceOnPage> FrameOfSeveral(const Page& page);

// The handles of what is selected on visible layers.
void PaintSelection(QPainter& painter, const CKaliqView& view);

// The dotted frame that grows with the mouse.
void DrawRubberBand(QPainter& painter, const QRectF& box);

// A line that follows the mouse, to be seen on every ground.
void DrawRubberLine(QPainter& painter, const QPolygonF& line);

// Arrowed arcs round the corners and a circle in the middle of what the rotate tool turns.
void DrawRotationHandles(QPainter& painter, const QRectF& box);
