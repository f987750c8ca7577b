#pragma once

#include <QList>
#include <QPageLayout>
#include <QTransform>

#include "document/PageSetup.h"
#include "platform/Geometry.h"

// The sheet that the setup names, turned as it says and without margins. A document without paper has a sheet
// as large as its page.
QPageLayout SheetOf(const PageSetup& setup);
QSizeF SizeInInches(const QPageLayout& sheet);
// The sheet that printers and PDF files really get: whole points.
QSizeF DotsOf(const QPageLayout& sheet, double dotsPerInch);
// What a printer with these papers takes for a document: the document's own if it has that, else its usual
// one. A page that is too large for that gets paper of its own size up to the largest, as rolls have it.
QPageSize PaperFor(const QPageSize& wanted, const QList<QPageSize>& papers, const QPageSize& usual,
                   const QPageSize& largest);
// Brings a document's sheet, in dots, into the middle of a printer's, smaller only if it has to be.
QTransform OntoPaper(const QPageLayout& paper, const QPageLayout& sheet, double dotsPerInch);
Rect PageRect(const PageSetup& setup);
// The page's size in page units, with their parts: a named paper is no whole number of them wide, and setups
// hold only whole ones. Whatever shows, prints or writes a page as a sheet asks here.
QSizeF TrueSizeOf(const PageSetup& setup);
// Whether two sizes in page units differ only by rounding: then the page fills the sheet to all four edges.
bool IsNearly(QSizeF page, QSizeF sheet);
// The setup whose page is as large as that sheet.
PageSetup SetupFor(const QPageLayout& sheet);
