#pragma once

#include "interchange/svg/SvgLook.h"
#include "objects/image/ImageObject.h"

// The picture that an element holds within itself. Empty for links to other files, which are never read.
PictureFile SvgPictureFile(const SvgNode& node);
// It as an image that the document takes along. Null for damaged ones and for those that lean or are
// mirrored.
std::unique_ptr<CImageObject> SvgPictureOf(const SvgNode& node, const SvgLook& look, const PictureFile& file);
