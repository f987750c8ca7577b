#pragma once

#include <optional>

#include "platform/PictureFile.h"

// Pictures that this program writes tell how large they were on the page, so that they come back as large.
// Those of other programs tell only how many pixels they have.

void MarkSize(QImage& picture, Point size);
// What the header of a metafile says; its own size is the one on the page.
inline constexpr QStringView kMetafileMark = u"Tavorin";
std::optional<Point> MarkedSize(const PictureFile& file);
