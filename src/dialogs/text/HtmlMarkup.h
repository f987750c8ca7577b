#pragma once

#include <QTextDocument>

#include "objects/text/Markup.h"

// Brings marked-up texts into a text document, where they can be edited, and back.

void ShowMarkup(QTextDocument& document, const std::vector<MarkupRun>& runs);
// Line breaks are CR LF; places are left out.
std::vector<MarkupRun> RunsOf(const QTextDocument& document);

// A plain text as a marked-up one.
QString ToMarkup(const QString& plain);
