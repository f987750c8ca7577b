#pragma once

#include "objects/image/ImageObject.h"

// Frames and bevels follow the shape.
void SetShape(CImageObject& image, FrameShape shape);

// The frame that is still whole: nothing was cut off or drawn since. Null where there is none.
const PixelEdit* OuterFrameOf(const CImageObject& image);
// The photo stays where it is.
void RemoveOuterFrame(CImageObject& image);
