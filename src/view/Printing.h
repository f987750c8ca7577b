#pragma once

class CKaliqDoc;
class QPrinter;
class Workspace;

// The document's paper and orientation.
void PreparePrinter(const CKaliqDoc& document, QPrinter& printer);
// One sheet for each page. False when the printer failed; the sheets after that are not printed.
bool PrintPages(const CKaliqDoc& document, QPrinter& printer);

void OnFilePrint(Workspace& workspace);
void OnFilePrintPreview(Workspace& workspace);
