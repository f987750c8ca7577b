#pragma once

#include <QTransform>

#include "objects/base/DiagramObject.h"

// Brings one box into another, of which neither is turned.
QTransform Stretch(const Rect& from, const Rect& to);

// Stretches what one sees of an object, and with it its letters, lines, shadows and all else that counts in
// page units: so the members of a group keep their design.
void StretchObject(CDiagramObject& object, const QTransform& stretch);
// All that counts in page units, but for the frame.
void ScaleLook(CDiagramObject& object, double ratio);
