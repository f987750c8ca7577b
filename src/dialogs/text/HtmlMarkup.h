#pragma once

#include <QTextDocument>

// Marked-up texts as text frames store them: a whole HTML document whose body has the few tags that frames
// draw, and line breaks where lines end.

void ReadMarkup(QTextDocument& document, const QString& markup);
QString WriteMarkup(const QTextDocument& document);

// A plain text as a marked-up one.
QString ToMarkup(const QString& plain);
