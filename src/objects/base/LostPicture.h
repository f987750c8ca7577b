#pragma once

#include "platform/Canvas.h"

// A crossed box: an empty frame, or one whose picture is gone.
void DrawEmptyFrame(Canvas& canvas, const RectF& box);
// The same with the name of the picture's file, which stays within the box.
void DrawLostPicture(Canvas& canvas, const RectF& box, const QString& file);
