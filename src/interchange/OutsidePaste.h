#pragma once

#include <QMimeData>

#include "document/Page.h"
#include "document/editing/Placing.h"

// What other programs put on the system's clipboard, as objects of the page.

bool CanPastePicture(const QMimeData& data);
// A text before a picture, and pixels before a metafile, which comes as a file that the library keeps. The
// object is selected; its top left comes to the place. Empty when that went well, else the reason.
QString PasteFromOutside(Page& page, const QMimeData& data, const NewPlace& place);
