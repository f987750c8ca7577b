#include "Sheet.h"
#include "document/PageState.h"
#include "objects/table/TableObject.h"

namespace {

const char* const kShort[] = {"Plan", "Build", "Test", "Ship", "Learn", "Rest"};
const char* const kLong[] = {"Early adopters", "Requirements analysis", "Ask for feedback",
                             "Continuous delivery"};

template <size_t count>
void Write(CTableObject& table, const char* const (&words)[count]) {
  size_t next = 0;
  for (const ObjectText& text : table.Texts())
    table.SetTextOf(TablePart::From(text.id), QString::fromLatin1(words[next++ % count]));
}

struct Case {
  const char* name;
  double width;  // of the design's own size
  double height;
  int items;  // 0 for the preset's
  bool isLong;
};
constexpr Case kCases[] = {
    {"own", 1, 1, 0, false}, {"wide", 1.3, .45, 0, false}, {"tall", .5, 1.3, 0, false},
    {"one", 1, 1, 1, false}, {"twelve", 1, 1, 12, false},  {"long words", 1, 1, 0, true},
};

// Matrices share their items between rows and columns, steps have two texts each. Some designs have always as
// many as their preset.
void SetItems(CTableObject& table, int items) {
  const TableShapeId id = table.m_shapeId;
  if (id == 720 || id >= 723) return;
  if (id == 716)
    table.SetCounts(2, items == 1 ? 1 : 6);
  else if (id >= 713 && id <= 719)
    table.SetCounts(items == 1 ? 2 : 5, items == 1 ? 2 : 4);
  else
    table.SetCounts(items + (id >= 721 ? 1 : 0), table.ColumnCount());
}

SheetCell Design(TableShapeId id, const Case& variant) {
  return {QStringLiteral("%1 %2").arg(id).arg(variant.name), [=](Canvas& canvas, const RectF& box) {
            CTableObject table(id, 1, 1, Truncate(box));
            if (variant.items > 0) SetItems(table, variant.items);
            table.SetDefaultSize();
            table.m_rect.right = table.m_rect.left + Truncate(table.m_rect.Width() * variant.width);
            table.m_rect.bottom = table.m_rect.top + Truncate(table.m_rect.Height() * variant.height);
            table.FitColumnWidths();
            table.FitRowHeights();
            if (variant.isLong)
              Write(table, kLong);
            else
              Write(table, kShort);
            table.Render(canvas, PageState());
          }};
}

Sheet Designs(TableShapeId first, TableShapeId last, float width, float height) {
  Sheet sheet{{}, width, height};
  for (TableShapeId id = first; id <= last; ++id) {
    sheet.rows.emplace_back();
    for (const Case& variant : kCases) sheet.rows.back().push_back(Design(id, variant));
  }
  return sheet;
}

const SheetEntry cycles("cycles", [] { return Designs(701, 712, 270, 270); });
const SheetEntry matrices("matrices", [] { return Designs(713, 720, 400, 215); });
const SheetEntry pyramids("pyramids", [] { return Designs(721, 728, 270, 270); });
const SheetEntry curves("curves", [] { return Designs(729, 731, 400, 215); });

}  // namespace
