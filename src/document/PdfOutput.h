#pragma once

#include "document/NativeFile.h"

// One PDF page for each page of the document, on its paper; a page with a clip rectangle shows that rectangle
// and nothing else. Replaces the file only when everything is written. Empty when that went well, else the
// reason.
// Titled so; IsPdfWithTitle() knows it again by that. Cancelled, it leaves the file as it was.
QString WritePdf(const DocumentContents& contents, const QString& title, const QString& path,
                 Progress& progress);
QString WritePdf(const DocumentContents& contents, const QString& title, const QString& path);
// Also of what is printed into a file.
constexpr char kPdfCreator[] = "Tavorin";
// Whether the file is a PDF that the program made with that title.
bool IsPdfWithTitle(const QString& path, const QString& title);
