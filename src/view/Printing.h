#pragma once

#include <vector>

#include <QPageRanges>

#include "document/NativeFile.h"
#include "platform/Progress.h"

class CKaliqDoc;
class QPrinter;
class Workspace;

// The document's orientation, and its paper if the printer has that.
void PreparePrinter(const CKaliqDoc& document, QPrinter& printer);
// Which pages are sent, counted from 1, in order. A printer that picks the range itself does so out of all
// that it gets.
std::vector<int> PagesToPrint(int count, const QPageRanges& ranges, bool isReversed, bool printerPicks);
// Copy by copy when they are collated, else page by page.
std::vector<int> WithCopies(const std::vector<int>& pages, int copies, bool isCollated);
// One sheet for each page, and in a file for each of its copies. False when the printer failed; the sheets
// after that are not printed. Runs on any thread. Printing into a file can be cancelled, and leaves a part of
// it then.
bool PrintPages(const DocumentContents& contents, QPrinter& printer, Progress& progress);

void OnFilePrint(Workspace& workspace);
void OnFilePrintPreview(Workspace& workspace);
