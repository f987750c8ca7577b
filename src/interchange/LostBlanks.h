#pragma once

#include "interchange/HtmlMarkup.h"

// Some word processors lose the blanks and line ends beside words with a look of their own when they write
// HTML. Where the plain text beside it has the same letters, these come back from there. Tables stay.
void BringBackBlanks(std::vector<HtmlPart>& parts, const QString& plain);
