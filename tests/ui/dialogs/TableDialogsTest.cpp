#include <gtest/gtest.h>

#include <QCheckBox>
#include <QDoubleSpinBox>
#include <QLineEdit>
#include <QListWidget>
#include <QRadioButton>
#include <QStatusBar>
#include <QTreeWidget>

#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "ui/ModalDialog.h"
#include "ui/view/ViewFixture.h"
#include "view/InplaceEditor.h"

namespace {

class TableDialogsTest : public ViewTest {
protected:
  const CTableObject& AddTable(TableShapeId shapeId) {
    PlaceTableAt(ActivePage(), shapeId, 3, 3, {}, {100, 100});
    return Table();
  }
  const CTableObject& Table() { return *ShownTable(ActivePage()); }
};

}  // namespace

TEST_F(TableDialogsTest, SizesThatNobodyChangesStay) {
  AddTable(TableShape::kPlainTable);
  EditTable(ActivePage(), [](CTableObject& table) {
    table.Cell(0, 1).text = QStringLiteral("Chrysanthemums");
    table.WidenToWords(1000);
  });
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  for (const CommandId command : {CommandId::ColumnWidth, CommandId::RowHeight}) {
    InDialogThenOk([&](QDialog& dialog) {
      EXPECT_EQ(Find<QCheckBox>(dialog, 1136).isChecked(), command == CommandId::RowHeight);
    });
    frame.RunCommand(command);
    EXPECT_EQ(ActivePage().SharedState(), before);
  }
  // What was typed counts without another button.
  InDialogThenOk([](QDialog& dialog) {
    auto& columns = Find<QTreeWidget>(dialog, 1095);
    columns.setCurrentItem(columns.topLevelItem(2));
    Find<QDoubleSpinBox>(dialog, 1133).setValue(80);
  });
  frame.RunCommand(CommandId::ColumnWidth);
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 2).Width(), 80);
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 0).Width(), 50);
}

TEST_F(TableDialogsTest, ListsBeginAtThePickedCells) {
  AddTable(TableShape::kPlainTable);
  const auto selectedIn = [&](CommandId command, int list) {
    std::vector<int> places;
    InDialogThenOk([&](QDialog& dialog) {
      auto& bands = Find<QTreeWidget>(dialog, list);
      for (int i = 0; i < bands.topLevelItemCount(); ++i)
        if (bands.topLevelItem(i)->isSelected()) places.push_back(i);
    });
    frame.RunCommand(command);
    return places;
  };
  // The cell that somebody writes in.
  Click(ToFloat(Table().FrameOf({TablePart::Kind::Cell, 1, 2})).Centre());
  EXPECT_EQ(selectedIn(CommandId::ColumnWidth, 1095), std::vector{2});
  EXPECT_EQ(selectedIn(CommandId::RowHeight, 1352), std::vector{1});
  ActivePage().PickOfTable({CellPick::Kind::Columns, {0, 2, 1, 2}});
  EXPECT_EQ(selectedIn(CommandId::ColumnWidth, 1095), (std::vector{1, 2}));
  EXPECT_EQ(selectedIn(CommandId::RowHeight, 1352), std::vector{0});
  EXPECT_EQ(selectedIn(CommandId::TableAlignment, 1095), (std::vector{2, 3}));
}

TEST_F(TableDialogsTest, NothingChangesWhereNobodyChangesAnything) {
  const std::vector<CommandId> forAll{CommandId::TableColor, CommandId::TableLineStyle, CommandId::TableFont,
                                      CommandId::RowHeight};
  const std::vector<CommandId> forGrids{CommandId::TableStyle, CommandId::TableAlignment};
  // Plain, with headings, and boxes on branches.
  for (const TableShapeId shapeId : {TableShape::kPlainTable, 14, 760}) {
    AddTable(shapeId);
    EditTable(ActivePage(), [](CTableObject& table) {
      table.m_bandColor1 = table.m_backgroundColor = 0x123456;
      // More than the dialog offers.
      table.m_contentLetters.m_fontSize = 40;
      table.FitRowsToTexts();
    });
    const std::shared_ptr<const PageState> before = ActivePage().SharedState();
    std::vector<CommandId> commands = forAll;
    if (TableTraitsOf(shapeId).IsGrid()) commands.insert(commands.end(), forGrids.begin(), forGrids.end());
    if (TableTraitsOf(shapeId).IsStyledGrid()) commands.push_back(CommandId::SubheadingStyle);
    for (const CommandId command : commands) {
      InDialogThenOk([](QDialog&) {});
      frame.RunCommand(command);
      EXPECT_EQ(ActivePage().SharedState(), before) << shapeId << ": " << static_cast<int>(command);
    }
  }
}

TEST_F(TableDialogsTest, WhatWasTypedCountsAndWhatIsThereShows) {
  AddTable(14);
  EditTable(ActivePage(), [](CTableObject& table) { table.m_titleLetters.m_fontSize = 72; });
  InDialogThenOk([](QDialog& dialog) { EXPECT_EQ(Find<QDoubleSpinBox>(dialog, 1133).value(), 72); });
  frame.RunCommand(CommandId::TableFont);
  // Return without "Add".
  InDialogThenOk([](QDialog& dialog) { QTest::keyClicks(&Find<QLineEdit>(dialog, 1639), "Summer"); });
  frame.RunCommand(CommandId::SubheadingStyle);
  EXPECT_EQ(Table().m_columns.front().groupCaption, "Summer");
}

TEST_F(TableDialogsTest, FontMeansMarkedCellsAlone) {
  AddTable(TableShape::kPlainTable);
  const TableFonts fonts = Table().Fonts();
  const auto sizeIn = [&](int row) { return Table().FontOf({TablePart::Kind::Cell, row, 0}).size; };
  ActivePage().PickOfTable({CellPick::Kind::Cells, {0, 0, 0, 2}});
  for (const int size : {18, 24}) {
    const float before = sizeIn(0);
    InDialogThenOk([&](QDialog& dialog) {
      EXPECT_EQ(Find<QDoubleSpinBox>(dialog, 1192).value(), before);
      Find<QDoubleSpinBox>(dialog, 1192).setValue(size);
    });
    frame.RunCommand(CommandId::TableFont);
    EXPECT_EQ(sizeIn(0), size);
    EXPECT_EQ(Table().Fonts(), fonts);
  }
}

TEST_F(TableDialogsTest, StylesWithoutANameStay) {
  AddTable(TableShape::kHeadedGrid);
  InDialogThenOk([](QDialog& dialog) {
    Find<QListWidget>(dialog, 1141).setFocus(Qt::TabFocusReason);
    Find<QCheckBox>(dialog, 1161).click();
  });
  frame.RunCommand(CommandId::TableStyle);
  EXPECT_EQ(Table().m_shapeId, TableShape::kHeadedGrid);
}

// Styles make headings of cells, and each text has another name then.
TEST_F(TableDialogsTest, LettersStayInTheirCellWhateverTheStyle) {
  for (const bool isTyping : {true, false}) {
    AddTable(TableShape::kPlainTable);
    EditTable(ActivePage(), [](CTableObject& table) {
      for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
          table.Cell(row, column).text = QStringLiteral("cell %1%2").arg(row).arg(column);
    });
    const Rect clicked = Table().FrameOf({TablePart::Kind::Cell, 1, 1});
    if (!isTyping) ActivePage().SelectNone();
    Click(ToFloat(clicked).Centre());
    ASSERT_EQ(CInplaceEditor::Current() != nullptr, isTyping);
    InDialogThenOk([](QDialog& dialog) { Find<QListWidget>(dialog, 1141).setCurrentRow(3); });
    frame.RunCommand(CommandId::TableStyle);
    ASSERT_EQ(Table().HeadingRows(), 1);
    const auto type = [&] {
      QWidget* editor = CInplaceEditor::Current();
      QTest::keyClick(editor ? editor : &View(), 'x');
    };
    const auto textIn = [&](int row) { return Table().TextOf(*Table().PartInCell(row, 1)); };
    type();
    EXPECT_EQ(textIn(1), isTyping ? "cell 11x" : "cell 11");
    EXPECT_EQ(textIn(2), "cell 21");
    if (!isTyping) continue;
    // Back to the plain table.
    frame.RunCommand(CommandId::Undo);
    frame.RunCommand(CommandId::Undo);
    ASSERT_EQ(Table().HeadingRows(), 0);
    type();
    EXPECT_EQ(textIn(0), "cell 01");
    EXPECT_EQ(textIn(1), "cell 11x");
    CInplaceEditor::CommitCurrent();
  }
}

TEST_F(TableDialogsTest, StylesTellThatMergedCellsComeApart) {
  AddTable(TableShape::kPlainTable);
  const auto chooseStyle = [&](int row) {
    InDialogThenOk([row](QDialog& dialog) { Find<QListWidget>(dialog, 1141).setCurrentRow(row); });
    frame.RunCommand(CommandId::TableStyle);
    return frame.statusBar()->currentMessage().contains(QStringLiteral("come apart"));
  };
  EXPECT_FALSE(chooseStyle(2));
  ActivePage().Undo();
  ActivePage().PickOfTable({CellPick::Kind::Cells, {1, 1, 0, 1}});
  MergeTableCells(ActivePage());
  EXPECT_TRUE(chooseStyle(2));
  chooseStyle(0);
  EXPECT_EQ(Table().m_shapeId, TableShape::kPlainTable);
  EXPECT_EQ(Table().PartInCell(1, 0)->kind, TablePart::Kind::MergedCell);
}

TEST_F(TableDialogsTest, AllSelectedTablesTakeOnlyWhatWasChanged) {
  const ObjectId narrow = AddTable(6).m_id;
  PlaceTableAt(ActivePage(), 2, 4, 5, {}, {100, 400});
  const ObjectId wide = Table().m_id;
  const auto table = [&](const ObjectId& id) -> const CTableObject& {
    return static_cast<const CTableObject&>(*ActivePage().Find(id));
  };
  for (const ObjectId& id : {narrow, wide}) {
    EditStep step(ActivePage());
    auto& own = step.Modify<CTableObject>(id);
    own.m_title = own.m_columns[1].heading = id;
    own.m_backgroundColor = id == narrow ? 0x111111 : 0x222222;
    own.m_titleLetters.m_fontSize = id == narrow ? 20 : 30;
    step.Commit();
  }
  ActivePage().Select(Selection{{narrow, wide}, wide});
  struct Case {
    CommandId command;
    std::function<void(QDialog&)> change;
    std::function<bool(const CTableObject&)> has;
  };
  // The first column of data, wherever headings put it.
  const auto choose = [](QDialog& dialog, int item) {
    auto& columns = Find<QTreeWidget>(dialog, 1095);
    columns.setCurrentItem(columns.topLevelItem(item));
  };
  ASSERT_NE(table(narrow).HeadingColumns(), table(wide).HeadingColumns());
  const Case cases[] = {
      {CommandId::TableColor, [](QDialog& dialog) { Find<QCheckBox>(dialog, 1156).click(); },
       [](const CTableObject& now) { return now.m_shadowShown; }},
      {CommandId::TableFont, [](QDialog& dialog) { Find<QDoubleSpinBox>(dialog, 1192).setValue(18); },
       [](const CTableObject& now) { return now.m_contentLetters.m_fontSize == 18; }},
      {CommandId::TableLineStyle, [](QDialog& dialog) { Find<QDoubleSpinBox>(dialog, 1133).setValue(7); },
       [](const CTableObject& now) { return now.m_borderWidth == 7; }},
      {CommandId::TableAlignment,
       [&](QDialog& dialog) {
         choose(dialog, 1 + table(wide).HeadingColumns());
         Find<QRadioButton>(dialog, 1023).click();
       },
       [](const CTableObject& now) { return now.m_columns[0].alignment == 2; }},
      {CommandId::ColumnWidth,
       [&](QDialog& dialog) {
         choose(dialog, table(wide).HeadingColumns());
         Find<QDoubleSpinBox>(dialog, 1133).setValue(90);
       },
       [](const CTableObject& now) {
         return now.m_columns[static_cast<size_t>(now.HeadingColumns())].size == 90;
       }},
      {CommandId::TableStyle, [](QDialog& dialog) { Find<QListWidget>(dialog, 1141).setCurrentRow(3); },
       [](const CTableObject& now) { return now.m_shapeId == 3; }},
  };
  for (const auto& [command, change, has] : cases) {
    const std::shared_ptr<const PageState> before = ActivePage().SharedState();
    ASSERT_FALSE(has(table(narrow)) && has(table(wide))) << static_cast<int>(command);
    InDialogThenOk(change);
    frame.RunCommand(command);
    for (const ObjectId& id : {narrow, wide}) {
      const CTableObject& now = table(id);
      EXPECT_TRUE(has(now)) << static_cast<int>(command);
      EXPECT_EQ(now.m_title, id) << static_cast<int>(command);
      EXPECT_EQ(now.ColumnCount(), id == narrow ? 3 : 5);
      // That decides where headings stand and how all looks.
      if (command == CommandId::TableStyle) continue;
      EXPECT_EQ(now.m_columns[1].heading, id) << static_cast<int>(command);
      EXPECT_EQ(now.m_backgroundColor, id == narrow ? 0x111111u : 0x222222u) << static_cast<int>(command);
      EXPECT_EQ(now.m_titleLetters.m_fontSize, id == narrow ? 20 : 30) << static_cast<int>(command);
    }
    ActivePage().Undo();
    EXPECT_EQ(ActivePage().SharedState(), before) << static_cast<int>(command);
  }
}
