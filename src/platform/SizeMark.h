#pragma once

#include <optional>

#include "platform/PictureFile.h"

// Pictures that this program writes tell how large they were on the page, so that they come back as large.

void MarkSize(QImage& picture, Point size);
// What the header of a metafile says; its own size is the one on the page.
inline constexpr QStringView kMetafileMark = u"Tavorin";
std::optional<Point> MarkedSize(const PictureFile& file);

// Scans of other programs tell how dense their pixels are, and so come as large as what was scanned. All
// others have a unit for each pixel.
Point SizeInPrint(const PictureFile& file);
