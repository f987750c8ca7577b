#pragma once

#include <QString>

#include "document/Page.h"
#include "platform/Settings.h"

double LengthIn(MeasuringUnit unit, double pageUnits);

// What the status bar says about mouse and selection, in the rulers' unit.
QString MousePositionText(PointF at, MeasuringUnit unit);
// Of the current object's frame; empty without one.
QString ObjectStatusText(const Page& page, MeasuringUnit unit);
QString FrameText(const Rect& frame, MeasuringUnit unit);
// The layer of the current object; empty without one.
QString SelectionLayerText(const Page& page);
