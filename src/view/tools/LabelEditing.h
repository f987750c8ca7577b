#pragma once

#include "platform/Geometry.h"

class CKaliqView;

// Opens the label of the connector there for typing. False when something else lies on top.
bool EditLabelAt(CKaliqView& view, PointF at);
