#pragma once

#include <QString>

#include "document/Page.h"
#include "platform/Measure.h"

// What the status bar says about mouse and selection.
QString MousePositionText(PointF at, Measure measure);
// Of the current object's frame, or that of its group; empty without one.
QString ObjectStatusText(const Page& page, Measure measure);
QString FrameText(const Rect& frame, Measure measure);
// The layer of the current object; empty without one.
QString SelectionLayerText(const Page& page);
