#include <gtest/gtest.h>

#include "document/editing/TableCellEditing.h"
#include "objects/table/designs/DesignTable.h"
#include "objects/table/designs/TableDesigns.h"

namespace {

// In its own size, with a number in each item.
struct Design : std::unique_ptr<CTableObject> {
  explicit Design(TableShapeId id);
};

Design::Design(TableShapeId id)
    : std::unique_ptr<CTableObject>(new CTableObject(id, 1, 1, {100, 100, 300, 300})) {
  CTableObject& table = **this;
  table.SetDefaultSize();
  int number = 0;
  for (const ObjectText& text : table.Texts())
    table.SetTextOf(TablePart::From(text.id), QString::number(++number));
}

std::vector<QString> Written(const CTableObject& table) {
  std::vector<QString> texts;
  for (const ObjectText& text : table.Texts())
    if (!text.words.isEmpty()) texts.push_back(text.words);
  std::ranges::sort(texts);
  return texts;
}

std::vector<ColorRef> Colors(const CTableObject& table) {
  std::vector<ColorRef> colors;
  for (const DesignField& field : DesignFields(table))
    if (const CellContent* look = table.ContentOf(field.LookPart())) colors.push_back(look->backgroundColor);
  return colors;
}

}  // namespace

TEST(DesignItems, ComeEmptyAndInAColourOfTheirOwn) {
  for (TableShapeId id = TableShape::kFirstDesign; id <= TableShape::kLastDesign; ++id) {
    for (const bool isRow : {true, false}) {
      const Design design(id);
      CTableObject& table = *design;
      if (!CanAddItem(table, isRow)) continue;
      const std::vector<QString> texts = Written(table);
      const size_t count = table.Texts().size();
      AddItem(table, isRow);
      EXPECT_EQ(Written(table), texts) << id;
      EXPECT_TRUE(count == 0 || table.Texts().size() > count) << id;
      if (id > 712) continue;
      std::vector<ColorRef> colors = Colors(table);
      std::ranges::sort(colors);
      EXPECT_EQ(std::ranges::adjacent_find(colors), colors.end()) << id;
    }
  }
}

// Whoever writes from circle to circle goes round, and nothing written moves to another place in the order.
TEST(DesignItems, OfARingFollowOneAnotherClockwiseFromTheTop) {
  for (const TableShapeId id : {707, 708, 709, 710, 711, 712}) {
    const Design design(id);
    CTableObject& table = *design;
    const bool hasHub = id != 708 && id != 710 && id != 711;
    const auto expectOrder = [&](int written) {
      const std::vector<DesignField> fields = DesignFields(table);
      const PointF middle = DesignBox(table).Centre();
      double former = -1;
      for (size_t i = 0; i < fields.size(); ++i) {
        const int number = static_cast<int>(i) + 1;
        EXPECT_EQ(table.TextOf(fields[i].part), number <= written ? QString::number(number) : QString())
            << id;
        if (i == 0 && hasHub) continue;
        const PointF way = fields[i].outline.Bounds().Centre() - middle;
        const double turn = std::fmod(std::atan2(way.x, -way.y) + 2 * M_PI + .01, 2 * M_PI);
        EXPECT_GT(turn, former) << id << ' ' << i;
        if (former < 0) {
          EXPECT_NEAR(turn, .01, .005) << id;
        }
        former = turn;
      }
    };
    const int count = table.RowCount();
    expectOrder(count);
    AddItem(table, true);
    expectOrder(count);
    for (int i = 0; i < 2; ++i) DeleteItem(table, true);
    expectOrder(count - 1);
  }
}

TEST(DesignItems, LeaveFromTheEndWithTheirText) {
  for (const TableShapeId id : {701, 702, 707, 708, 712, 760, 761, 765}) {
    const Design design(id);
    CTableObject& table = *design;
    while (CanDeleteItem(table, true)) {
      const size_t count = table.Texts().size();
      DeleteItem(table, true);
      EXPECT_EQ(table.Texts().size(), count - 1) << id;
    }
    EXPECT_EQ(Written(table), std::vector{QStringLiteral("1")}) << id;
    AddItem(table, true);
    EXPECT_EQ(Written(table).size(), 1u) << id;
  }
}

// At the edge of the page they become smaller instead, until others leave.
TEST(DesignItems, StayOnThePageAndLeaveTheFrameAsItWas) {
  for (TableShapeId id = TableShape::kFirstDesign; id <= TableShape::kLastDesign; ++id) {
    for (const bool isRow : {true, false}) {
      const Design design(id);
      CTableObject& table = *design;
      if (!CanAddItem(table, isRow)) continue;
      table.MoveResizeTo({100, 100, 500, 400});
      const Rect frame = table.m_rect;
      const float height = table.m_rows.front().size;
      const Point edge{frame.right + 30, frame.bottom + 30};
      for (int i = 0; i < 5; ++i) AddItem(table, isRow, edge);
      EXPECT_TRUE(table.m_rect.right <= edge.x && table.m_rect.bottom <= edge.y) << id << isRow;
      for (int i = 0; i < 5; ++i) DeleteItem(table, isRow);
      EXPECT_NEAR(table.m_rect.right, frame.right, 2) << id << isRow;
      EXPECT_NEAR(table.m_rect.bottom, frame.bottom, 2) << id << isRow;
      EXPECT_NEAR(table.m_rows.front().size, height, 1) << id << isRow;
    }
  }
}

// Something stands above the line to all of them, or beside it.
TEST(DesignItems, OfBranchesComeOnBothSidesOfTheirStem) {
  for (const TableShapeId id : {760, 763, 764, 765}) {
    const Design design(id);
    design->MoveResizeTo({300, 300, 500, 400});
    const PointF middle = ToFloat(design->m_rect).Centre();
    AddItem(*design, true, {800, 800});
    EXPECT_LE(Distance(ToFloat(design->m_rect).Centre(), middle), 1) << id;
  }
}

// A row goes with all that is written in it, and nothing else changes its words or colour.
TEST(DesignItems, LeaveAloneWhenTheyAreMeant) {
  using Place = std::pair<int, int>;
  for (TableShapeId id = TableShape::kFirstDesign; id <= TableShape::kLastDesign; ++id) {
    for (const bool isRow : {true, false}) {
      const Design design(id);
      CTableObject& table = *design;
      if (!CanAddItem(table, isRow) || table.Texts().empty()) continue;
      for (int i = 0; i < 2; ++i) AddItem(table, isRow);
      // Each says where it stands.
      const auto placeOf = [](const DesignField& field) {
        return field.place ? Place(field.place->x, field.place->y)
                           : Place(field.part.column + 1, field.part.row + 1);
      };
      const bool havePlaces =
          std::ranges::any_of(DesignFields(table), [](const DesignField& f) { return f.place.has_value(); });
      const auto numberOf = [&](const DesignField& field) {
        if (havePlaces && !field.place) return 0;
        return isRow ? placeOf(field).second : placeOf(field).first;
      };
      QStringList kept;
      std::optional<TablePart> second;
      int number = 0;
      for (const DesignField& field : DesignFields(table)) {
        const QString words = QStringLiteral("T%1").arg(++number);
        table.SetTextOf(field.part, words);
        if (CellContent* look = table.ContentOf(field.LookPart()))
          look->backgroundColor = static_cast<ColorRef>(number);
        if (numberOf(field) == 2)
          second = field.part;
        else
          kept += words;
      }
      ASSERT_TRUE(second) << id;
      DeleteItem(table, isRow, second);
      QStringList left;
      for (const DesignField& field : DesignFields(table)) {
        const QString words = table.TextOf(field.part);
        left += words;
        const CellContent* look = table.ContentOf(field.LookPart());
        EXPECT_TRUE(!look || QStringLiteral("T%1").arg(look->backgroundColor) == words) << id;
      }
      // Only cards in the first two rows have headings.
      left.removeAll(QString());
      EXPECT_EQ(left, kept) << id << isRow;
    }
  }
}

// A click on a heading and a colour.
TEST(DesignItems, HaveHeadingsInColoursOfTheirOwn) {
  for (const TableShapeId id : {713, 716, 717, 718, 719, 720}) {
    const Design design(id);
    CTableObject& table = *design;
    const auto colours = [&] {
      std::vector<std::optional<ColorRef>> grounds;
      for (const DesignField& field : DesignFields(table))
        if (!table.ContentOf(field.LookPart())) grounds.push_back(field.ground);
      return grounds;
    };
    for (const DesignField& field : DesignFields(table)) {
      if (table.ContentOf(field.LookPart())) continue;
      const bool isColumn = field.part.kind == TablePart::Kind::ColumnHeading;
      const CellPick pick{isColumn ? CellPick::Kind::Columns : CellPick::Kind::Rows,
                          table.CellsOf(field.part)};
      const auto before = colours();
      FillItems(table, pick, 0x123456 + static_cast<ColorRef>(field.part.column + 8 * field.part.row));
      const auto after = colours();
      int changed = 0;
      for (size_t i = 0; i < after.size(); ++i) changed += after[i] != before[i] ? 1 : 0;
      // The cross of quadrants is one piece.
      EXPECT_EQ(changed, id == 720 ? static_cast<int>(after.size()) : 1) << id;
    }
    FillItems(table, {}, 0x654321);
    for (const std::optional<ColorRef>& ground : colours()) EXPECT_EQ(ground, 0x654321u) << id;
  }
}

TEST(DesignItems, KeepTheirSizeAndNeverOverlap) {
  for (TableShapeId id = 760; id <= 765; ++id) {
    const Design design(id);
    CTableObject& table = *design;
    const RectF first = DesignFields(table).front().box;
    for (int i = 0; i < 9; ++i) AddItem(table, true);
    const std::vector<DesignField> fields = DesignFields(table);
    EXPECT_NEAR(fields.front().box.height, first.height, 1.5) << id;
    EXPECT_NEAR(fields.front().box.width, first.width, 1.5) << id;
    for (size_t i = 1; i < fields.size(); ++i)
      EXPECT_FALSE(Truncate(fields[i].box).Intersects(Truncate(fields[i - 1].box))) << id;
  }
}

// Sizes that nobody thought of: no item may vanish, and nothing is no number.
TEST(DesignItems, StayInOneFrameAtAnyCount) {
  for (TableShapeId id = 701; id <= 712; ++id) {
    for (const int rows : {1, 2, 3, 12, 60}) {
      for (const Rect& frame : {Rect{0, 0, 200, 200}, Rect{0, 0, 400, 60}, Rect{0, 0, 20, 300}}) {
        CTableObject table(id, 1, 1, frame);
        table.SetCounts(rows, table.ColumnCount());
        for (const DesignField& field : DesignFields(table)) {
          const RectF bounds = field.outline.Bounds();
          EXPECT_TRUE(bounds.width > 0 && bounds.height > 0) << id << ' ' << rows;
          EXPECT_TRUE(ToFloat(frame).Inflated(16, 16).Contains(bounds.Centre())) << id << ' ' << rows;
          EXPECT_TRUE(std::isfinite(field.box.x + field.box.width)) << id << ' ' << rows;
        }
      }
    }
  }
}

TEST(DesignItems, AreLaidOutOnceForEachStateOfThePage) {
  const Design design(707);
  design->SettleOnPage();
  const std::shared_ptr<const DesignLayout> layout = design->LaidOut();
  EXPECT_EQ(design->LaidOut(), layout);
  const std::unique_ptr<CDiagramObject> copy = design->Clone();
  auto& edited = static_cast<CTableObject&>(*copy);
  edited.m_rows.front().heading = QStringLiteral("New");
  edited.SettleOnPage();
  EXPECT_EQ(edited.LaidOut()->texts.front().text, "New");
  EXPECT_EQ(layout->texts.front().text, "1");
}

TEST(DesignTexts, ShrinkBeforeTheirWordsAreDividedAndTurnWhiteOnDark) {
  CTableObject table(708, 1, 1, {0, 0, 200, 200});
  const auto text = [&] {
    return DesignText(table, *FindDesignField(table, {TablePart::Kind::RowHeading, 0, 0}));
  };
  table.m_rows[0].heading = QStringLiteral("Go");
  EXPECT_EQ(text().font.size, 13);
  table.m_rows[0].heading = QStringLiteral("Considerations");
  EXPECT_LT(text().font.size, 13);
  EXPECT_GE(text().font.size, 8);
  table.m_rows[0].heading = QStringLiteral("Go");
  table.Cell(0, 0).backgroundColor = 0x200000;
  EXPECT_EQ(text().color, 0xFFFFFFFF);
  table.Cell(0, 0).textColor = 0x0000FF;
  EXPECT_EQ(text().color, 0xFFFF0000);
}

TEST(DesignTexts, AreWhiteOnlyWhereTheyStandOnTheirItem) {
  CTableObject table(704, 1, 1, {0, 0, 200, 200});
  const auto colorOf = [&](const char* words) {
    table.Cell(3, 0).text = QString::fromLatin1(words);
    return DesignText(table, *FindDesignField(table, {TablePart::Kind::Cell, 3, 0})).color;
  };
  EXPECT_EQ(colorOf("Continuous delivery"), 0xFFFFFFFF);
  EXPECT_EQ(colorOf("Incomprehensibilities"), 0xFF000000);
}
