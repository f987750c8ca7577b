#pragma once

#include <memory>
#include <vector>

#include <QTextCursor>
#include <QTextDocument>

#include "objects/table/TableObject.h"
#include "objects/text/Markup.h"

// Brings marked-up texts into a text document, where they can be edited, and back.

// In place of all that the document holds, as one change to undo.
void ShowMarkup(QTextDocument& document, const std::vector<MarkupRun>& runs);
// In place of what is selected there, likewise.
void InsertMarkup(QTextCursor cursor, const std::vector<MarkupRun>& runs);
// Line breaks are CR LF.
std::vector<MarkupRun> RunsOf(const QTextDocument& document);

// Any HTML, as far as letters go: marks of lists are letters, and cells of a row follow behind tabs. Nothing
// where it asks for far more than a page holds.
std::vector<MarkupRun> ReadHtml(const QString& html);

// What a web page or another program's text says, from top to bottom: words, and tables between them.
struct HtmlPart {
  // Of a table, too, as ReadHtml gives them.
  std::vector<MarkupRun> words;
  // A plain one with its merged cells. None where cells only arrange the page.
  std::unique_ptr<CTableObject> table = {};
};
// Those that say something.
std::vector<HtmlPart> ReadHtmlParts(const QString& html);
