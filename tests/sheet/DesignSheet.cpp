/*
 * Builds sheets of table designs, with a row for each design id and a cell for each variant in
 * kCases. A cell holds a function, and the table is created, given items, stretched, filled with
 * words and painted only when that function runs. The steps depend on their order: the size is
 * measured after the items have changed but before the stretch. The entries at the end tie ranges
 * of ids to a name and a cell size.
 */
#include "Sheet.h"
#include "document/PageState.h"
#include "objects/table/TableObject.h"
#include "objects/table/designs/DesignTable.h"

namespace {

const char* const kShort[] = {"Plan", "Build", "Test", "Ship", "Learn", "Rest"};
const char* const kLong[] = {"Early adopters", "Requirements analysis", "Ask for feedback",
                             "Continuous delivery"};

template <size_t count>
void Write(CTableObject& table, const char* const (&words)[count]) {
  // The words start again when they run out: with the four of kLong, the fifth text gets "Early
  // adopters" once more.
  size_t next = 0;
  for (const ObjectText& text : table.Texts())
    table.SetTextOf(TablePart::From(text.id), QString::fromLatin1(words[next++ % count]));
}

struct Case {
  const char* name;
  float width;  // of the design's own size
  float height;
  int items;  // 0 for the preset's
  bool isLong;
};
constexpr Case kCases[] = {
    {"own", 1, 1, 0, false}, {"wide", 1.3f, .45f, 0, false}, {"tall", .5f, 1.3f, 0, false},
    {"one", 1, 1, 1, false}, {"twelve", 1, 1, 12, false},    {"long words", 1, 1, 0, true},
};

// As users do it. Matrices share their items between rows and columns.
void SetItems(CTableObject& table, int items) {
  const TableShapeId id = table.m_shapeId;
  const bool isMatrix = id >= 713 && id <= 719;
  // Outside the matrices, items sets the rows: with fewestRows at 2, twelve items give 12 + 2 - 1
  // = 13 rows. Matrices aim for five rows whatever the number is.
  const int rows = isMatrix ? 5 : items + TableTraitsOf(id).design.fewestRows - 1,
            columns = id == 716 ? 6 : 4;
  for (const bool isRow : {true, false}) {
    while (items == 1 && CanDeleteItem(table, isRow)) DeleteItem(table, isRow);
    // CanAddItem can end the loop before the goal is reached, so a design may show fewer items
    // than asked for.
    while (items > 1 && CanAddItem(table, isRow) &&
           (isRow ? table.RowCount() < rows : table.ColumnCount() < columns))
      AddItem(table, isRow);
  }
}

SheetCell Design(TableShapeId id, const Case& variant) {
  return {QStringLiteral("%1 %2").arg(id).arg(variant.name), [=](Canvas& canvas, const RectF& box) {
            CTableObject table(id, 1, 1, Truncate(box));
            table.SetDefaultSize();
            if (variant.items > 0) SetItems(table, variant.items);
            // Measured before the stretch, so that the variants share one scale. A design 300 wide
            // in a box of 270 is drawn at 0.9 or less, and its wide variant stays 1.3 times as
            // wide as that.
            const auto width = static_cast<float>(table.m_rect.Width()),
                       height = static_cast<float>(table.m_rect.Height());
            table.MoveResizeTo({table.m_rect.left, table.m_rect.top,
                                table.m_rect.left + Truncate(width * variant.width),
                                table.m_rect.top + Truncate(height * variant.height)});
            if (variant.isLong)
              Write(table, kLong);
            else
              Write(table, kShort);
            const CanvasState state(canvas);
            // Those that grew are shown smaller.
            const float scale = std::min({1.f, box.width / width, box.height / height});
            // Scaling about the corner of the box keeps that corner in place.
            canvas.Translate(box.x, box.y);
            canvas.Transform(QTransform::fromScale(scale, scale));
            canvas.Translate(-box.x, -box.y);
            table.Render(canvas, PageState());
          }};
}

Sheet Designs(TableShapeId first, TableShapeId last, float width, float height) {
  Sheet sheet{{}, width, height};
  // Both ends count: 701 to 712 makes twelve rows.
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
const SheetEntry cards("cards", [] { return Designs(751, 759, 200, 200); });
const SheetEntry branches("branches", [] { return Designs(760, 768, 320, 220); });

}  // namespace
