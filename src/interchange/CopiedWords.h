#pragma once

#include <QMimeData>

#include "objects/text/Markup.h"

// Words on the system's clipboard that have looks of their own.

// For this program as they are, for others as HTML and as plain text.
void PutWords(QMimeData& data, const std::vector<MarkupRun>& words);
// Nothing for those of other programs.
std::vector<MarkupRun> OwnWordsIn(const QMimeData& data);
