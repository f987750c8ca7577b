/*
 * Lays out and paints designs made of tiles, 713 to 715 and 717 to 719. Items() picks a builder by
 * the table's shape, and Fields() and Paint() both take their items from it, so texts and tiles
 * agree. The builders split the frame into spans for columns and rows, and Tiles() turns each
 * crossing into an item. Apart from PlainTiles(), they also add the headings, as tiles, arrows,
 * bars or tabs.
 */
#include "objects/table/designs/TileLayout.h"

// Tiles in rows and columns with headings in tiles, arrows or bars of their own.

namespace {

using Kind = TablePart::Kind;

constexpr TableShapeId kSpaced = 714, kPlain = 715, kArrowAxes = 717, kBars = 718, kCards = 719;

// A heading belongs to the row or column of tiles that has its number.
DesignItem HeadingTile(const CTableObject& table, Kind kind, int number, const RectF& box, ColorRef ofAll) {
  const bool isColumn = kind == Kind::ColumnHeading;
  // Column headings are in row 0 and row headings in column 0, so the number goes to the other
  // coordinate.
  const TablePart part{kind, isColumn ? 0 : number, isColumn ? number : 0};
  const ColorRef color = table.HeadingFillOf(part, ofAll);
  DesignItem tile{RectangleShape(box), color};
  // A number that has no heading in the table still gives a coloured tile, but one without text.
  if (table.HasPart(part)) {
    tile.field = FieldOn(part, box, color);
    tile.field->place = isColumn ? Point{number, 0} : Point{0, number};
  }
  return tile;
}

// One for each place, counted from 1.
template <class MakeTile>
std::vector<DesignItem> Tiles(const Spans& columns, const Spans& rows, PointF shadow, MakeTile make) {
  std::vector<DesignItem> tiles;
  // Goes row by row: with three columns the fourth tile is column 1 of row 2. Places start at 1
  // and spans at 0, hence the - 1 below.
  for (int row = 1; row <= static_cast<int>(rows.size()); ++row) {
    for (int column = 1; column <= static_cast<int>(columns.size()); ++column) {
      const Span &across = columns[static_cast<size_t>(column) - 1],
                 &down = rows[static_cast<size_t>(row) - 1];
      tiles.push_back(make(column, row, Whole({across.start, down.start, across.size, down.size})));
      tiles.back().shadow = shadow;
    }
  }
  return tiles;
}

void Add(std::vector<DesignItem>& items, std::vector<DesignItem> more) {
  std::ranges::move(more, std::back_inserter(items));
}

// --- Heading tiles above and beside, in the sizes of rows and columns ---

std::vector<DesignItem> Matrix(const CTableObject& table) {
  constexpr float kShadow = 5;
  const RectF frame = DesignBox(table);
  const float gap = table.m_shapeId == kSpaced ? 10 : 0;
  // The first band is that of the headings. Sizes 100, 100 and 200 in a length of 500 without a
  // gap give a heading of 95 and, from 110 on, tiles of 130 and 260. There must be at least one
  // band, as HeadedSpans() reads the first size.
  const auto spans = [gap](const auto& bands, float length) {
    std::vector<float> sizes;
    for (const TableBand& band : bands) sizes.push_back(band.size);
    return HeadedSpans(sizes, length, gap);
  };
  const HeadedSpan columns = spans(table.m_columns, frame.width), rows = spans(table.m_rows, frame.height);
  const PointF shadow{kShadow, kShadow};
  const auto heading = [&](Kind kind) {
    // `kind` is copied because Tiles() calls this function after the outer one has returned, when
    // its parameter is gone.
    return [&, kind](int column, int row, const RectF& box) {
      const bool isColumn = kind == Kind::ColumnHeading;
      return HeadingTile(table, kind, isColumn ? column : row, box,
                         isColumn ? table.m_columnHeadingFillColor : table.m_rowHeadingFillColor);
    };
  };
  // The one span makes a single row, so `row` is 1 throughout and the column gives the heading's
  // number. For the row headings below it is the other way round. The corner between them gets no
  // tile.
  std::vector<DesignItem> items = Tiles(columns.others, {rows.heading}, shadow, heading(Kind::ColumnHeading));
  Add(items, Tiles({columns.heading}, rows.others, shadow, heading(Kind::RowHeading)));
  // Rows and columns change places if the table has such a cell: with one heading row and one
  // heading column, the tile in column 2 of row 1 shows row 1, column 0 of the data.
  Add(items, Tiles(columns.others, rows.others, shadow, [&](int column, int row, const RectF& box) {
        return CellTile(table, TurnedTileCell(table, column, row), column, row, box);
      }));
  return items;
}

std::vector<DesignItem> PlainTiles(const CTableObject& table) {
  constexpr float kShadow = 5, kGap = 10;
  const RectF frame = DesignBox(table);
  // EvenSpans() narrows the gap for small tiles: three columns in a width of 90 get 7.5 between
  // tiles of 25.
  return Tiles(EvenSpans(0, frame.width, TileColumns(table), kGap),
               EvenSpans(0, frame.height, TileRows(table), kGap), {kShadow, kShadow},
               [&](int column, int row, const RectF& box) {
                 return CellTile(table, TurnedTileCell(table, column, row), column, row, box);
               });
}

std::vector<DesignItem> CellTiles(const CTableObject& table, const Spans& columns, const Spans& rows,
                                  PointF shadow) {
  // Unlike in Matrix() and PlainTiles(), the tiles keep the table's own rows and columns.
  return Tiles(columns, rows, shadow, [&](int column, int row, const RectF& box) {
    return CellTile(table, GridCell(table, row, column), column, row, box);
  });
}

// --- An arrow above and one beside ---

// To the right, in a box as high as its head.
VectorPath AxisArrow(const RectF& box) {
  constexpr float kLongestHead = 40;
  // The head is 40 long, or a third of a box that is shorter than 120. The shaft takes the middle
  // half of the height.
  const float neck = box.Right() - std::min(kLongestHead, box.width / 3), quarter = box.height / 4;
  return Polygon({{box.x, box.y + quarter},
                  {neck, box.y + quarter},
                  {neck, box.y},
                  {box.Right(), box.Centre().y},
                  {neck, box.Bottom()},
                  {neck, box.Bottom() - quarter},
                  {box.x, box.Bottom() - quarter}});
}

std::vector<DesignItem> ArrowAxes(const CTableObject& table) {
  const RectF frame = DesignBox(table);
  // The thickness of both arrows, and where the tiles begin. A frame of 800 by 400 gives 75, the
  // smaller of 80 and 75.
  const float margin = std::min(.1f * frame.width, .1875f * frame.height);
  const auto columns = static_cast<float>(TileColumns(table)), rows = static_cast<float>(TileRows(table));
  // The tiles share .8 of the width and .75 of the height, and the gaps come on top. Two columns
  // and two rows in 800 by 400 have gaps of 40 and 12.5 and end at 755 and 387.5.
  const PointF gap{.1f * frame.width / columns, (.25f * frame.height - margin) / rows};
  const float right = margin + .8f * frame.width + (columns - 1) * gap.x,
              bottom = margin + .75f * frame.height + (rows - 1) * gap.y;
  std::vector<DesignItem> items =
      CellTiles(table, EvenSpans(margin, right, TileColumns(table), gap.x),
                EvenSpans(margin, bottom, TileRows(table), gap.y),
                {std::min(gap.x / 2, margin / 4), std::min(gap.y / 2, margin / 4)});

  const auto arrow = [&](const TablePart& part, float length) {
    const RectF box{0, 0, length, margin};
    DesignItem item{AxisArrow(box), table.HeadingFillOf(part, table.m_columnHeadingFillColor)};
    // The same neck as in AxisArrow(), so that the words stay on the shaft. Both must change
    // together.
    const float neck = length - std::min(40.f, length / 3);
    item.field = FieldOn(part, {0, margin / 4, neck, margin / 2}, item.color);
    return item;
  };
  DesignItem across = arrow(SecondHeading(table, Kind::ColumnHeading), right - margin);
  across.shape.Translate(margin, 0);
  // The box of the words is no part of the shape and has to be moved as well.
  across.field->box = across.field->box.MovedBy(margin, 0);
  // Built lying down like the other one, then x, y becomes y, x + margin: with a length of 300 and
  // a margin of 75 the tip goes from 300, 37.5 to 37.5, 375.
  DesignItem down = arrow(SecondHeading(table, Kind::RowHeading), bottom - margin);
  // Mirrored about the diagonal. Its text reads upwards.
  down.shape.Transform(QTransform(0, 1, 1, 0, 0, margin));
  // A field's box is given as it is before the turn, so Upwards() swaps width and height about the
  // same centre.
  down.field->box = Upwards({margin / 4, margin, margin / 2, down.field->box.width});
  down.field->angle = -90;
  items.push_back(std::move(across));
  items.push_back(std::move(down));
  return items;
}

// --- A bar below and one beside ---

std::vector<DesignItem> Bars(const CTableObject& table) {
  constexpr float kGap = 13;
  const RectF frame = DesignBox(table);
  // A frame of 800 by 400 gives 60. The tiles then start at 76, the lower bar at 315 and, with a
  // gap of 13, the tiles end at 302.
  const float thickness = std::min(.15f * frame.height, .08f * frame.width);
  const float left = thickness + .02f * frame.width, right = .9767f * frame.width;
  const float barTop = .9375f * frame.height - thickness;
  const float gap = std::min(kGap, .08125f * frame.height);
  const PointF shadow{1.5f, 1.5f};
  std::vector<DesignItem> items = CellTiles(table, EvenSpans(left, right, TileColumns(table), gap),
                                            EvenSpans(0, barTop - gap, TileRows(table), gap), shadow);
  const auto bar = [&](Kind kind, const RectF& box, ColorRef ofAll) {
    const TablePart part = SecondHeading(table, kind);
    const ColorRef color = table.HeadingFillOf(part, ofAll);
    DesignItem item{RectangleShape(box), color, FieldOn(part, box, color), shadow};
    items.push_back(std::move(item));
  };
  bar(Kind::ColumnHeading, Whole({left, barTop, right - left, thickness}), table.m_columnHeadingFillColor);
  bar(Kind::RowHeading, Whole({0, 0, thickness, barTop - gap / 2}), table.m_rowHeadingFillColor);
  // This is the bar of the rows, as it was pushed last. An item added in between would be turned
  // in its place.
  items.back().field->box = Upwards(items.back().field->box);
  items.back().field->angle = -90;
  return items;
}

// --- Cards with a tab each ---

std::vector<DesignItem> Cards(const CTableObject& table) {
  constexpr float kGap = 16;
  const RectF frame = DesignBox(table);
  const Spans columns = EvenSpans(0, frame.width * 29 / 30, TileColumns(table), kGap),
              rows = EvenSpans(0, frame.height, TileRows(table), kGap);
  // The gap that is really used, as EvenSpans() may have narrowed it. A single row or column
  // reports the usual 16.
  const float free = std::min(GapOf(columns, kGap), GapOf(rows, kGap));
  std::vector<DesignItem> items;
  for (DesignItem& card : CellTiles(table, columns, rows, {free / 2, free / 2})) {
    // The first row shows the headings of columns, the second those of rows. There are no more.
    const Point place = *card.field->place;
    const Kind kind = place.y == 1 ? Kind::ColumnHeading : Kind::RowHeading;
    // Row headings are numbered by the card's column: with a row count of 3 the first two cards of
    // the second row get a tab and further ones stay whole.
    if (place.y > 2 || (kind == Kind::RowHeading && place.x >= table.RowCount())) {
      items.push_back(std::move(card));
      continue;
    }
    RectF box = card.field->box;
    // A height of 100 gives a tab of 33 and leaves 67 for the card.
    const float split = std::trunc(box.height / 3);
    DesignItem tab =
        HeadingTile(table, kind, place.x, {box.x, box.y, box.width, split}, table.m_columnHeadingFillColor);
    // HeadingTile() gives a place with a 0 in it. Here the tab shares the place of its card
    // instead.
    if (tab.field) tab.field->place = place;
    tab.shadow = card.shadow;
    box.y += split;
    box.height -= split;
    card.shape = RectangleShape(box);
    card.field->box = box;
    items.push_back(std::move(tab));
    items.push_back(std::move(card));
  }
  return items;
}

std::vector<DesignItem> Items(const CTableObject& table) {
  switch (table.m_shapeId) {
    case kPlain:
      return PlainTiles(table);
    case kArrowAxes:
      return ArrowAxes(table);
    case kBars:
      return Bars(table);
    case kCards:
      return Cards(table);
    // 713 and 714 both come here and differ in the gap.
    default:
      return Matrix(table);
  }
}

std::vector<DesignField> Fields(const CTableObject& table) { return FieldsOf(Items(table)); }

void Paint(const CTableObject& table, Canvas& canvas) { PaintItems(table, canvas, Items(table)); }

}  // namespace

const DesignFamily kTileMatrices{713, 715, Fields, Paint};
const DesignFamily kHeadedTiles{717, 719, Fields, Paint};
