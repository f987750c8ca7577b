#pragma once

#include <functional>
#include <vector>

#include <QString>

// Marked-up texts as text frames store them: an HTML document whose body has a small set of tags: STRONG, EM,
// U, S, SUB, SUP, FONT with size, colour and face, and A. P and SPAN mean nothing. Lines end where the source
// has line breaks.

struct MarkupLook {
  QString face;   // empty for the frame's own
  QString color;  // as it is written; empty for the frame's own
  QString link;
  bool bold = false;
  bool italic = false;
  bool underline = false;
  bool struck = false;
  bool raised = false;
  bool lowered = false;
  // Times the frame's own.
  float size = 1;
  // The sign or number of a list from elsewhere, until it lies on the page.
  bool isMark = false;

  bool operator==(const MarkupLook&) const = default;
};

// A stretch of text in one look, with characters in place of their references.
struct MarkupRun {
  QString text;
  MarkupLook look = {};
};
// Goes on with the last run where that looks the same. No run is empty.
void AppendRun(std::vector<MarkupRun>& runs, const QString& text, const MarkupLook& look);
QString WordsOf(const std::vector<MarkupRun>& runs);

// What stands between the body's tags. A document that lacks its end shows nothing.
struct MarkupBody {
  qsizetype start = 0;
  qsizetype end = 0;
};
MarkupBody FindBody(const QString& document);

std::vector<MarkupRun> ReadMarkup(const QString& source, const MarkupBody& body);
// A whole document.
QString WriteMarkup(const std::vector<MarkupRun>& runs);

// All that shows of a document.
QString MarkupWords(const QString& document);
std::vector<MarkupRun> MarkupPart(const QString& document, qsizetype start, qsizetype length);
// Letters that stay keep their looks. Others look like the first of those that they replace, or like their
// neighbour in the paragraph.
QString ReplaceInMarkup(const QString& document, qsizetype start, qsizetype length, const QString& words);
// These bring their own looks.
QString ReplaceInMarkup(const QString& document, qsizetype start, qsizetype length,
                        const std::vector<MarkupRun>& words);
// How words look that are typed there.
MarkupLook LookTypedAt(const QString& document, qsizetype place);
QString ChangeLooks(const QString& document, qsizetype start, qsizetype length,
                    const std::function<void(MarkupLook&)>& change);
