#pragma once

#include "platform/PictureFile.h"

// What people need to know of a file that is no picture, or only a part of one.

// Why nothing of it can be shown, to follow a colon.
QString WhyUnreadable(const PictureFile& file);
// A picture whose download broke off, which readers show as far as it goes.
bool EndsTooEarly(const PictureFile& file);
