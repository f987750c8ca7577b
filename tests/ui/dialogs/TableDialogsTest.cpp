#include <gtest/gtest.h>

#include <QCheckBox>
#include <QDoubleSpinBox>
#include <QListWidget>
#include <QTreeWidget>

#include "document/editing/TableEditing.h"
#include "ui/ModalDialog.h"
#include "ui/view/ViewFixture.h"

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

TEST_F(TableDialogsTest, StylesWithoutANameStay) {
  AddTable(TableShape::kHeadedGrid);
  InDialogThenOk([](QDialog& dialog) {
    Find<QListWidget>(dialog, 1141).setFocus(Qt::TabFocusReason);
    Find<QCheckBox>(dialog, 1161).toggle();
  });
  frame.RunCommand(CommandId::TableStyle);
  EXPECT_EQ(Table().m_shapeId, TableShape::kHeadedGrid);
}
