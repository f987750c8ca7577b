#pragma once

#include <QMimeData>

#include "objects/text/Markup.h"

// Words on the system's clipboard that have looks of their own.

// For this program as they are, for others as HTML and as plain text. Their sizes are those in a frame with
// letters of that size.
void PutWords(QMimeData& data, const std::vector<MarkupRun>& words, float letters = 0);
// Nothing for those of other programs.
std::vector<MarkupRun> OwnWordsIn(const QMimeData& data);
// Where words that came with the data have sizes of their own, they stay as large in a frame with such
// letters.
void KeepSizes(std::vector<MarkupRun>& words, const QMimeData& data, float letters);
