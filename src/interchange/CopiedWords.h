#pragma once

#include <QMimeData>

#include "objects/text/Markup.h"

// Words on the system's clipboard that have looks of their own.

// For this program as they are, for others as HTML and as plain text. Their sizes are those in a frame with
// letters of that size.
void PutWords(QMimeData& data, const std::vector<MarkupRun>& words, float letters);
// Nothing for those of other programs.
std::vector<MarkupRun> OwnWordsIn(const QMimeData& data);
// Words that came with the data and were copied here with sizes of their own stay as large in a frame with
// such letters. Others become so many times as large, and their headings with them; plain ones look as their
// place.
void KeepSizes(std::vector<MarkupRun>& words, const QMimeData& data, float letters, float size = 1);
