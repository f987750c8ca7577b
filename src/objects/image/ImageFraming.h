#pragma once

#include "objects/image/ImageObject.h"

// Frames and bevels follow the shape.
void SetShape(CImageObject& image, FrameShape shape);

// The frame that is still whole: nothing was cut off or drawn since. Null where there is none.
const PixelEdit* OuterFrameOf(const CImageObject& image);
// The photo takes the room of the frame.
void RemoveOuterFrame(CImageObject& image);
// After a frame of pixels came or went: the shorter side and the middle stay, so that the photo covers
// nothing beside it and comes back to its size.
void KeepPlace(CImageObject& image, Point before);
