#pragma once

#include <memory>

#include <QMimeData>

#include "document/Page.h"

// Objects of the page as other programs take them from the system's clipboard: an enhanced metafile, which
// stays sharp, and pixels, painted from the page as it is now when another program asks for them. Null when
// there is nothing to see. With a mark that tells whether the program keeps the objects, too.
std::unique_ptr<QMimeData> SelectionPicture(const Page& page, std::vector<ObjectPtr> objects, bool isKept);
