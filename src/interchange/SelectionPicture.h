#pragma once

#include <memory>

#include <QMimeData>

#include "document/Page.h"

// The selected objects as other programs take them from the system's clipboard: an enhanced metafile, which
// stays sharp, and pixels. Objects on hidden layers show, too. Null when there is nothing to see.
std::unique_ptr<QMimeData> SelectionPicture(const Page& page);
