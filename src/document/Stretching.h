#pragma once

#include <QTransform>

#include "objects/base/DiagramObject.h"

// Brings one box into another, of which neither is turned.
QTransform Stretch(const Rect& from, const Rect& to);

// Whether it becomes as large as its group is stretched. Letters keep their form, and bent outlines have one
// of their own in every frame.
bool GrowsEvenly(const CDiagramObject& object);
// Stretches what one sees of an object, and with it its letters, lines, shadows and all else that counts in
// page units: so the members of a group keep their design.
void StretchObject(CDiagramObject& object, const QTransform& stretch);
// All that counts in page units, but for the frame.
void ScaleLook(CDiagramObject& object, double ratio);
