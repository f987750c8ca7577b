#pragma once

#include <QPainter>

class CConnector;
class CKaliqView;
class CDiagramObject;

// Its points, and the label with a line to the place that it belongs to.
void PaintConnectorHandles(QPainter& painter, const CKaliqView& view, const CConnector& connector);

// Round the object that a connector's end would take hold of.
void PaintGlueTarget(QPainter& painter, const CKaliqView& view, const CDiagramObject& target);
