#pragma once

#include <QMimeData>

#include "objects/text/Markup.h"

// Words on the system's clipboard that have looks of their own.

// For this program as they are, for others as HTML.
void PutLooks(QMimeData& data, const std::vector<MarkupRun>& words);
// Nothing where the words are all that is known.
std::vector<MarkupRun> LooksIn(const QMimeData& data);
