#pragma once

#include <QMimeData>

#include "objects/text/Markup.h"
#include "objects/text/TextObject.h"

// Words on the system's clipboard that have looks of their own.

// For this program as the text that they are by themselves, for others as HTML and as plain text.
void PutWords(QMimeData& data, const std::shared_ptr<const CTextObject>& words);
// Null for those of other programs.
std::shared_ptr<const CTextObject> OwnWordsIn(const QMimeData& data);
// Words that came with the data and were copied here with sizes of their own stay as large in a frame with
// such letters. Others become so many times as large, and their headings with them; plain ones look as their
// place.
void KeepSizes(std::vector<MarkupRun>& words, const QMimeData& data, float letters, float size = 1);
