#pragma once

#include <QMimeData>

#include "document/Page.h"
#include "document/editing/Placing.h"
#include "interchange/HtmlMarkup.h"
#include "interchange/ImportDrawing.h"

// What other programs put on the system's clipboard, for the page, for open text and for cells. They offer
// the same in many forms: one list tells which is the best that answers.

// By the names of what is offered, without asking for it.
bool CanPastePicture(const QMimeData& data);
bool CanPasteText(const QMimeData& data);

// The signs and numbers of lists, as letters. A frame that is a list has its own.
enum class ListMarks { Kept, LeftOut };

// Nothing where the best is a picture.
struct OutsideText {
  std::vector<HtmlPart> parts;
  // With looks that cells take, too.
  bool isFormatted = false;

  bool IsEmpty() const { return parts.empty(); }
  // Cells and nothing else.
  bool IsTable() const { return parts.size() == 1 && parts.front().table; }
  // As far as one text has room for them.
  std::vector<MarkupRun> Words(ListMarks marks = ListMarks::Kept) const;
  // What to tell when it hasn't for all; else empty.
  QString Loss() const;
  // All of it in one table: words outside of cells have a row for each line. Null when no table holds so
  // much.
  std::unique_ptr<CTableObject> Cells() const;
};
OutsideText TextFromOutside(const QMimeData& data);

enum class PasteKind { Anything, Picture };
// As objects of the page, in one step, selected, with their top left corner at the place.
ImportedDrawing PasteFromOutside(Page& page, const QMimeData& data, const NewPlace& place,
                                 PasteKind kind = PasteKind::Anything);
