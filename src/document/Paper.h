#pragma once

#include <QPageLayout>

#include "document/NativeFile.h"

// The sheet that the setup names, turned as it says and without margins. A document without paper has a sheet
// as large as its page.
QPageLayout SheetOf(const PageSetup& setup);
QSizeF SizeInInches(const QPageLayout& sheet);
// The setup whose page is as large as that sheet.
PageSetup SetupFor(const QPageLayout& sheet);
