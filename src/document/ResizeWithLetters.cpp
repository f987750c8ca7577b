/*
 * Fits an object into a new frame and multiplies its letter sizes by the ratio. ScaleLetters()
 * picks the sizes by the kind of object, rounds them down and keeps them at 1 or more; after that
 * MoveResizeTo() sets the frame. A text is also widened where needed, and its letters shrink by a
 * few steps if it would break into more lines than before. Text art has no sizes scaled here: its
 * new frame is worked out from the bounds it has.
 */
#include "document/ResizeWithLetters.h"

#include "objects/calendar/CalendarObject.h"
#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"

namespace {

// Rounded down, so that texts fit as before.
int Scaled(int size, double ratio) { return Truncate(std::floor(size * ratio + 0.001)); }

// The offsets of cells aren't held to 1 as the sizes are: 0 stays 0 and isn't written, and a
// negative one rounds away from zero, so -3 at ratio 1.5 gives -5.
void ScaleLetters(CTableObject& table, double ratio) {
  for (int* size : {&table.m_titleSize, &table.m_columnHeadingSize, &table.m_rowHeadingSize,
                    &table.m_contentSize, &table.m_titleHeight})
    *size = std::max(Scaled(*size, ratio), 1);
  for (MergedCell& cell : table.m_mergedCells) cell.fontSize = std::max(Scaled(cell.fontSize, ratio), 1);
  for (SplitCell& cell : table.m_splitCells) cell.fontSize = std::max(Scaled(cell.fontSize, ratio), 1);
  // Copies of a table share the rows that nobody writes to.
  for (int row = 0; row < table.RowCount(); ++row)
    for (int column = 0; column < table.ColumnCount(); ++column)
      if (const int offset = std::as_const(table).Cell(row, column).sizeOffset; offset != 0)
        table.Cell(row, column).sizeOffset = Scaled(offset, ratio);
}

void ScaleLetters(CDiagramObject& object, double ratio) {
  const auto scale = [ratio](std::initializer_list<int*> sizes) {
    for (int* size : sizes) *size = std::max(Scaled(*size, ratio), 1);
  };
  if (object.m_objectKind == ObjectKind::Table)
    return ScaleLetters(static_cast<CTableObject&>(object), ratio);
  if (object.m_objectKind == ObjectKind::Chart) {
    ChartSettings& chart = static_cast<CGraphObject&>(object).Settings();
    return scale({&chart.titleFontSize, &chart.axisTitleFontSize, &chart.axisLabelFontSize,
                  &chart.valueFontSize, &chart.legendFontSize});
  }
  if (object.m_objectKind == ObjectKind::Calendar) {
    auto& calendar = static_cast<CCalendarObject&>(object);
    // Unlike tables and charts, a calendar goes on to ChangeLetters() below.
    scale({&calendar.monthTitleFontSize, &calendar.weekdayFontSize});
  }
  object.ChangeLetters([&](LetterStyle& letters) { scale({&letters.m_fontSize}); });
}

int LastLine(const CTextObject& text) {
  const std::vector<TextPiece> pieces = text.PlaceText({}).text.pieces;
  return pieces.empty() ? 0 : pieces.back().line;
}

void ResizeText(CTextObject& text, const Rect& frame, double ratio) {
  // The line count and the width must be taken before the letters and the frame change.
  const int lastLine = LastLine(text);
  const double width = text.m_rect.Width() * ratio;
  ScaleLetters(text, ratio);
  text.MoveResizeTo(frame);
  // A width of 33 at ratio 1.5 is 49.5 and gets 50; the 0.01 keeps a product like 50.000001 from
  // becoming 51.
  text.m_rect.right = std::max(text.m_rect.right, text.m_rect.left + Truncate(std::ceil(width - 0.01)));
  // Large letters may be a little wider than that many small ones.
  constexpr int kTries = 3;
  for (int i = 0; i < kTries && text.m_fontSize > 1 && LastLine(text) > lastLine; ++i) --text.m_fontSize;
}

}  // namespace

void ResizeWithLetters(CDiagramObject& object, const Rect& frame, double ratio) {
  if (object.m_objectKind == ObjectKind::TextArt) {
    // Its frame follows from its letters, which keep their form, and stands in the middle of the new one.
    const Rect own = object.GetBoundRect();
    // An own width of 50 at ratio 2 becomes 100; in a frame from 0 to 140 it then starts at 20.
    const int width = qRound(own.Width() * ratio), height = qRound(own.Height() * ratio);
    const int left = (frame.left + frame.right - width) / 2, top = (frame.top + frame.bottom - height) / 2;
    return object.MoveResizeTo({left, top, left + width, top + height});
  }
  if (ratio != 1 && object.m_objectKind == ObjectKind::Text)
    return ResizeText(static_cast<CTextObject&>(object), frame, ratio);
  if (ratio != 1) ScaleLetters(object, ratio);
  object.MoveResizeTo(frame);
}
