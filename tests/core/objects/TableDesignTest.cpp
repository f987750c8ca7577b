#include <gtest/gtest.h>

#include <QSet>

#include "document/PageState.h"
#include "document/editing/ImageEditing.h"
#include "objects/table/TableGallery.h"
#include "objects/table/designs/TableDesigns.h"
#include "objects/table/outlines/TableOutlines.h"

namespace {

struct Counts {
  int rows;
  int columns;
};
constexpr Counts kCounts[] = {{0, 0}, {1, 1}, {5, 4}, {13, 2}, {2, 13}};
constexpr Point kFrames[] = {{300, 160}, {300, 40}, {40, 200}, {1, 1}};

// Every design in many counts and frames, with a text in each item.
template <class Check>
void ForDesigns(TableShapeId first, TableShapeId last, Check check) {
  for (TableShapeId id = first; id <= last; ++id) {
    for (const Counts& counts : kCounts) {
      for (const Point& frame : kFrames) {
        SCOPED_TRACE(testing::Message() << id << ": " << counts.rows << " x " << counts.columns << ", "
                                        << frame.x << " by " << frame.y);
        CTableObject table(id, 1, 1, {100, 100, 100 + frame.x, 100 + frame.y});
        if (counts.rows > 0) table.SetCounts(counts.rows, counts.columns);
        for (const ObjectText& text : table.Texts())
          table.SetTextOf(TablePart::From(text.id), QStringLiteral("Ab"));
        check(table);
      }
    }
  }
}

bool IsFinite(const RectF& box) {
  return std::isfinite(box.x) && std::isfinite(box.y) && std::isfinite(box.width) &&
         std::isfinite(box.height);
}

}  // namespace

// What a design needs stands in several tables.
TEST(TableDesign, EachIsWhole) {
  constexpr TableShapeId kFarBeyond = 999;
  for (TableShapeId id = TableShape::kFirstDesign; id <= kFarBeyond; ++id) {
    // Files may have them, but nothing is painted for them yet.
    const bool isBlank = id >= 732 && id <= 750;
    const bool isKnown = TableTraitsOf(id).IsDesign();
    const std::span<const TableGalleryItem> items = TableItems();
    const bool isOffered = std::ranges::find(items, id, &TableGalleryItem::id) != items.end();
    const bool isPainted = FindDesignFamily(id) != nullptr;
    if (!isOffered && !isPainted && (isBlank || !isKnown)) continue;
    SCOPED_TRACE(id);
    EXPECT_TRUE(isOffered) << "no row in TableGallery.cpp";
    EXPECT_TRUE(isPainted) << "no family in designs/TableDesigns.cpp";
    EXPECT_TRUE(isKnown) << "no row in TableKinds.cpp";
    CTableObject table;
    table.m_borderWidth = 9;
    table.ApplyStylePreset(id);
    EXPECT_EQ(table.m_borderWidth, 1) << "no row in TablePresets.cpp";
  }
}

// Of several numbers that look the same one is enough.
TEST(TableGallery, OffersEveryOutline) {
  QSet<QByteArray> offered;
  const auto lookOf = [](const OutlineRow& row) { return QByteArray(row.notation) + '>' + row.pointer; };
  for (const std::span<const TableGalleryItem> items : {FlowchartItems(), ProcessItems(), TableItems()})
    for (const TableGalleryItem& item : items)
      if (const OutlineRow* row = FindTableOutline(item.id)) offered.insert(lookOf(*row));
  for (const auto rows : {FlowchartOutlines(), ProcessOutlines(), DiagramOutlines(), CalloutOutlines()})
    for (const OutlineRow& row : rows) {
      // A text alone is what the text tool draws.
      const bool isSeen = *row.notation || *row.pointer;
      EXPECT_TRUE(!isSeen || offered.contains(lookOf(row))) << row.ids.front() << " has no gallery item";
    }
}

TEST(TableDesign, ItemsHaveAPlaceAndATextOfTheirOwnAtAnyCountAndSize) {
  ForDesigns(713, 731, [](const CTableObject& table) {
    std::vector<TablePart> parts;
    for (const DesignField& field : DesignFields(table)) {
      EXPECT_TRUE(table.HasPart(field.part));
      EXPECT_EQ(std::ranges::count(parts, field.part), 0) << "two items show one text";
      parts.push_back(field.part);
      EXPECT_TRUE(IsFinite(field.box) && IsFinite(field.outline.Bounds()));
      EXPECT_GE(field.box.width, 0);
      EXPECT_GE(field.box.height, 0);
    }
    EXPECT_FALSE(parts.empty());
  });
}

TEST(TableDesign, PaintsNothingOutsideItsPaintedArea) {
  ForDesigns(TableShape::kFirstDesign, TableShape::kLastDesign, [](CTableObject& table) {
    table.m_borderWidth = 3;
    const PageState page;
    QImage image(480, 380, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    Canvas canvas(painter);
    table.Render(canvas, page);
    const Rect area = table.PaintedExtent(page);
    painter.setCompositionMode(QPainter::CompositionMode_Clear);
    painter.fillRect(area.left, area.top, area.Width(), area.Height(), Qt::black);
    painter.end();
    QImage empty(image.size(), image.format());
    empty.fill(Qt::transparent);
    EXPECT_TRUE(image == empty);
  });
}

// Of a photo what is round stays round: the card shows its middle, and what lies beside that is cut off.
TEST(TableDesign, ACardCutsItsPhotoAndNeverSqueezesIt) {
  QImage photo(400, 200, QImage::Format_ARGB32);
  photo.fill(Qt::red);
  for (int y = 0; y < 200; ++y)
    for (int x = 100; x < 300; ++x) photo.setPixelColor(x, y, Qt::blue);
  CTableObject card(752, 1, 1, {0, 0, 200, 100});
  card.SetDefaultSize();
  card.m_picture = MakePictureFile(photo, QStringLiteral("photo"));
  QImage shown(card.m_rect.right + 1, card.m_rect.bottom + 1, QImage::Format_ARGB32_Premultiplied);
  shown.fill(Qt::white);
  {
    QPainter painter(&shown);
    Canvas canvas(painter);
    card.Render(canvas, PageState());
  }
  int blue = 0, red = 0;
  for (int x = 0; x < shown.width(); ++x) {
    const QColor color = shown.pixelColor(x, card.m_rect.Centre().y);
    blue += color == QColor(Qt::blue);
    red += color == QColor(Qt::red);
  }
  EXPECT_GT(blue, 30);
  EXPECT_LE(red, 2);
}

TEST(TableDesign, AClickOnAnItemOpensItsText) {
  struct Click {
    TableShapeId id;
    PointF at;  // in the design's own size
    TablePart::Kind kind;
    int row;
    int column;
  };
  using enum TablePart::Kind;
  const Click kClicks[] = {
      {713, {150, 20}, ColumnHeading, 0, 1}, {713, {50, 150}, RowHeading, 2, 0},
      {713, {250, 80}, Cell, 1, 0},          {714, {250, 80}, Cell, 1, 0},
      {715, {20, 120}, Cell, 1, 2},          {716, {140, 20}, ColumnHeading, 0, 1},
      {716, {230, 155}, Cell, 0, 2},         {717, {260, 8}, ColumnHeading, 0, 1},
      {717, {15, 150}, RowHeading, 1, 0},    {718, {5, 60}, RowHeading, 1, 0},
      {718, {200, 20}, Cell, 0, 1},          {719, {200, 100}, RowHeading, 2, 0},
      {720, {0, 80}, ColumnHeading, 0, 1},   {720, {150, 165}, RowHeading, 2, 0},
      {721, {100, 20}, Cell, 0, 0},          {721, {10, 195}, Cell, 4, 0},
      {722, {190, 145}, Cell, 4, 1},         {723, {100, 10}, Cell, 0, 1},
      {724, {100, 100}, Cell, 0, 1},         {724, {40, 40}, Cell, 4, 1},
      {726, {50, 90}, Cell, 1, 0},           {726, {95, 20}, Cell, 0, 0},
      {729, {145, 5}, Cell, 2, 0},           {729, {280, 158}, Cell, 4, 0},
      {730, {20, 150}, Cell, 0, 0},          {731, {270, 60}, Cell, 3, 0},
  };
  for (const Click& click : kClicks) {
    SCOPED_TRACE(testing::Message() << click.id << " at " << click.at.x << ", " << click.at.y);
    CTableObject table(click.id, 1, 1, {10, 20, 110, 120});
    table.SetDefaultSize();
    const std::optional<PlacedPart> hit = table.HitTestCell(click.at + PointF{10, 20});
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->part, (TablePart{click.kind, click.row, click.column}));
  }
}

TEST(TableDesign, ACornerOutsideAPyramidHasNoText) {
  CTableObject table(721, 1, 1, {0, 0, 200, 200});
  EXPECT_FALSE(table.HitTestCell({10, 10}));
}
