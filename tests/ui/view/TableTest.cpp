#include <QClipboard>
#include <QMimeData>
#include <QStatusBar>
#include <QTextEdit>

#include "TypedText.h"
#include "ViewFixture.h"
#include "commands/TableCommands.h"
#include "controls/ThumbnailList.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/connector/Connector.h"
#include "panes/Pane.h"
#include "view/InplaceEditor.h"
#include "view/tools/TextTool.h"

namespace {

class TableViewTest : public ViewTest {
protected:
  // Cells of 50 x 20 from {100, 100}, selected.
  const CTableObject& AddTable(TableShapeId shapeId, int rows = 3, int columns = 3) {
    PlaceTableAt(ActivePage(), shapeId, rows, columns, {}, {100, 100});
    return Table();
  }
  // Where a chart's numbers are typed.
  void AddSheet() {
    const ObjectId table = AddTable(TableShape::kChartData).m_id;
    CreateChartOfShownTable(ActivePage(), ChartOfTable(Table()));
    ActivePage().Select(table);
  }
  const CTableObject& Table() { return *ShownTable(ActivePage()); }
  QTextEdit* Editor() { return View().viewport()->findChild<QTextEdit*>(QStringLiteral("1011")); }
  QString Text(int row, int column) { return Table().Cell(row, column).text; }
};

}  // namespace

TEST_F(TableViewTest, TypingGoesFromCellToCell) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("ab"));
  QTest::keyClick(Editor(), Qt::Key_Tab);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClicks(Editor(), QStringLiteral("c"));
  QTest::keyClick(Editor(), Qt::Key_Down);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClicks(Editor(), QStringLiteral("d"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0), "ab");
  EXPECT_EQ(Text(0, 1), "c");
  EXPECT_EQ(Text(1, 1), "d");
}

TEST_F(TableViewTest, AClickOnWhatWasJustDrawnOpensItsText) {
  constexpr int kHub = 707;
  frame.Tools().shapeToDraw = {ShapeCategory::Tables, ShapeFamily::Basic, kHub};
  View().SetTool(ToolId::Draw);
  Click({100, 100});
  Click({500, 100});
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  EXPECT_FALSE(Editor());
  Click({600, 200});
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("Team"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Table().m_rows.front().heading, "Team");
}

TEST_F(TableViewTest, ADoubleClickOnACardAsksForItsPictureEachTime) {
  constexpr int kPictureAndText = 751;
  AddTable(kPictureAndText);
  for (const bool isFirst : {true, false}) {
    EXPECT_EQ(Table().m_picture.IsEmpty(), isFirst);
    bool isAsked = false;
    QTimer::singleShot(0, [&] {
      QWidget* dialog = QApplication::activeModalWidget();
      isAsked = dialog && dialog->windowTitle() == "Apply Picture";
      if (dialog) dialog->close();
    });
    const Rect& card = Table().m_rect;
    QTest::mouseDClick(View().viewport(), Qt::LeftButton, {},
                       At({card.left + card.Width() / 4.0f, card.top + card.Height() / 2.0f}));
    QApplication::processEvents();
    EXPECT_TRUE(isAsked);
    SetTablePicture(ActivePage(), MakePictureFile(QImage(20, 20, QImage::Format_RGB32), "photo"));
  }
}

// Whatever comes next means it.
TEST_F(TableViewTest, TheCellThatWasWrittenInShowsAlsoInAGroup) {
  AddTable(TableShape::kPlainTable);
  AddShape({300, 300, 350, 350});
  SelectAll(ActivePage());
  frame.RunCommand(CommandId::Group);
  EditText(View(), ObjectId(ActivePage().State().Objects().front()->m_id),
           TablePart{TablePart::Kind::Cell, 1, 1}.Id());
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_TRUE(ActivePage().Selected().cells.HasCells());
  EXPECT_NE(ColorAt({175, 130}), ColorAt({125, 130}));
}

TEST_F(TableViewTest, TheOtherMouseButtonLeavesTheTextOpenForItsMenu) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  QTest::mouseClick(View().viewport(), Qt::RightButton, {}, View().ToDevice({125, 110}).toPoint());
  QCoreApplication::processEvents();
  ASSERT_TRUE(Editor());
  EXPECT_TRUE(Editor()->hasFocus());
}

TEST_F(TableViewTest, TheMenuIsForTheCellThatWasClickedWithAnyTool) {
  AddTable(TableShape::kPlainTable);
  for (const ToolId tool : {ToolId::Select, ToolId::Text, ToolId::Knife}) {
    ActivePage().SelectNone();
    View().SetTool(tool);
    QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At({125, 130}));
    EXPECT_TRUE((ActivePage().Selected().cells == CellPick{CellPick::Kind::Cells, {1, 1, 0, 0}}))
        << static_cast<int>(tool);
  }
}

TEST_F(TableViewTest, TabInTheLastCellBeginsARow) {
  AddTable(TableShape::kPlainTable, 2, 2);
  Click({175, 130});
  QTest::keyClick(Editor(), Qt::Key_Tab);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClicks(Editor(), QStringLiteral("new"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  ASSERT_EQ(Table().RowCount(), 3);
  EXPECT_EQ(Text(2, 0), "new");
  EXPECT_EQ(Table().m_rect, (Rect{100, 100, 200, 160}));
  // Who takes that back writes on where the key was pressed.
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EditText(View(), ObjectId(Table().m_id), TablePart{TablePart::Kind::Cell, 2, 1}.Id());
  QTest::keyClicks(Editor(), QStringLiteral("34"));
  QTest::keyClick(Editor(), Qt::Key_Tab);
  ASSERT_EQ(Table().RowCount(), 4);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  ASSERT_EQ(Table().RowCount(), 3);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("5"));
  EXPECT_EQ(Text(2, 1), "345");
}

TEST_F(TableViewTest, ANewRowStaysWhereCellsArePickedFromIt) {
  AddSheet();
  const auto middleOf = [this](int row) {
    return ToFloat(Table().FrameOf({TablePart::Kind::Cell, row, 0})).Centre();
  };
  Click(middleOf(1));
  QTest::keyClicks(Editor(), QStringLiteral("34"));
  QTest::keyClick(Editor(), Qt::Key_Return);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  ASSERT_EQ(Table().RowCount(), 4);
  Drag(middleOf(2), middleOf(0));
  ASSERT_TRUE((ActivePage().Selected().cells == CellPick{CellPick::Kind::Cells, {1, 3, 1, 1}}));
  EXPECT_EQ(Table().RowCount(), 4);
}

TEST_F(TableViewTest, RowsGrowWithWhatIsTyped) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  QTest::keyClicks(Editor(), QStringLiteral("several words that need some lines"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_GT(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).Height(), 50);
  EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 1, 0}).Height(), 20);
}

TEST_F(TableViewTest, TypingGoesOnAfterTheTableWasPulledLarger) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  QTest::keyClicks(Editor(), QStringLiteral("12"));
  Drag({253, 163}, {303, 193});
  EXPECT_EQ(Table().m_rect.Width(), 200);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("5"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0), "125");
}

TEST_F(TableViewTest, AClickRightBelowAHandleOpensTheCellThere) {
  AddTable(TableShape::kPlainTable);
  View().SetZoom(0.5);
  Click({125, 150});
  QTest::keyClicks(Editor(), QStringLiteral("12"));
  Click({175, 104});
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("5"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(2, 0), "12");
  EXPECT_EQ(Text(0, 1), "5");
}

TEST_F(TableViewTest, BordersAndEdgesAreDragged) {
  AddTable(TableShape::kPlainTable);
  Drag({150, 110}, {170, 110});
  EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 1}), (Rect{170, 100, 200, 120}));
  Drag({125, 120}, {125, 130});
  EXPECT_EQ(Table().m_rect, (Rect{100, 100, 250, 170}));
  ActivePage().Undo();
  ActivePage().Undo();
  EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 1}), (Rect{150, 100, 200, 120}));
  // Beside the handles the edge moves the table.
  Drag({120, 101}, {140, 121});
  EXPECT_EQ(Table().m_rect, (Rect{120, 120, 270, 180}));
}

TEST_F(TableViewTest, CellsArePickedBesideTheirMiddleAlsoWithTheWholePageInView) {
  AddTable(TableShape::kPlainTable);
  const Rect frame = Table().m_rect;
  View().SetZoom(0.5);
  // Three pixels from the table's edge, and from the line above the second row.
  for (const int row : {0, 1}) {
    const float y = 106.f + 20.f * static_cast<float>(row);
    Drag({125, y}, {175, y + 20});
    const CellPick picked{CellPick::Kind::Cells, {row, row + 1, 0, 1}};
    EXPECT_TRUE(ActivePage().Selected().cells == picked) << row;
  }
  // Along a line, also from the cell that somebody writes in.
  for (const bool types : {false, true}) {
    ActivePage().PickOfTable({});
    if (types) Click({125, 130});
    Drag({125, 122}, {225, 122});
    EXPECT_TRUE((ActivePage().Selected().cells == CellPick{CellPick::Kind::Cells, {1, 1, 0, 2}})) << types;
    EXPECT_FALSE(CInplaceEditor::Current());
  }
  EXPECT_EQ(Table().m_rect, frame);
  Drag({125, 120}, {125, 130});
  EXPECT_EQ(Table().m_rect, (Rect{100, 100, 250, 170}));
}

TEST_F(TableViewTest, AClickBesideABorderMeansItsCell) {
  AddTable(TableShape::kPlainTable);
  for (const PointF at : {PointF{125, 110}, PointF{175, 122}, PointF{198, 150}}) {
    Click(at);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    ASSERT_TRUE(Editor());
    QTest::keyClicks(Editor(), QStringLiteral("9"));
  }
  EXPECT_EQ(Text(0, 0) + Text(1, 1) + Text(2, 1), "999");
}

// What is typed next goes there, not on where somebody wrote before.
TEST_F(TableViewTest, AClickOnTheCornerOfHeadingsEndsTheWritingAlsoBesideItsBorder) {
  AddTable(1);
  Click(ToFloat(Table().FrameOf({TablePart::Kind::RowHeading, 0, 0})).Centre());
  ASSERT_TRUE(CInplaceEditor::Current());
  const Rect corner = Table().FrameOfCells({0, 0, 0, 0});
  Click({corner.right - 2.f, (corner.top + corner.bottom) / 2.f});
  EXPECT_FALSE(CInplaceEditor::Current());
}

TEST_F(TableViewTest, AColumnIsNarrowedRightAfterItWasWidened) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  QTest::keyClicks(Editor(), QStringLiteral("90"));
  Drag({150, 110}, {180, 110});
  Drag({178, 110}, {160, 110});
  EXPECT_LT(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).right, 170);
  EXPECT_EQ(Text(0, 0), "90");
}

// On either side of the line.
TEST_F(TableViewTest, TheCaretStaysWhileAColumnIsWidened) {
  for (const float x : {148.f, 150.f, 152.f}) {
    AddTable(TableShape::kPlainTable);
    Click({125, 110});
    QTest::keyClicks(Editor(), QStringLiteral("Pices"));
    for (int i = 0; i < 4; ++i) QTest::keyClick(Editor(), Qt::Key_Left);
    Press({x, 110});
    for (const float way : {4.f, 12.f, 20.f}) MoveTo({x + way, 110});
    Release({x + 20, 110});
    EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).right, 170) << x;
    ASSERT_TRUE(Editor());
    QTest::keyClicks(Editor(), QStringLiteral("r"));
    EXPECT_EQ(Text(0, 0), "Prices") << x;
    // One after the other.
    QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(Text(0, 0), "Pices") << x;
    QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).right, 150) << x;
    EXPECT_EQ(Text(0, 0), "Pices") << x;
    QTest::keyClick(Editor(), Qt::Key_Escape);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    DeleteSelection(ActivePage());
  }
}

// As the mouse's shape tells.
TEST_F(TableViewTest, CellsAreMarkedFromNearlyAllOfTheOneThatIsWrittenIn) {
  AddTable(TableShape::kPlainTable);
  const Rect frame = Table().m_rect;
  // The first one only enters the view.
  MoveTo({});
  for (const float y : {123.f, 130.f, 138.f}) {
    for (const PointF way : {PointF{50, 0}, PointF{0, 20}, PointF{50, 20}}) {
      Click({165, 130});
      MoveTo({165, y});
      EXPECT_EQ(View().viewport()->cursor().shape(), Qt::IBeamCursor) << y;
      Drag({165, y}, PointF{165, y} + way);
      const CellPick picked{CellPick::Kind::Cells, {1, way.y > 0 ? 2 : 1, 1, way.x > 0 ? 2 : 1}};
      EXPECT_TRUE(ActivePage().Selected().cells == picked) << y;
      EXPECT_EQ(Table().m_rect, frame) << y;
    }
  }
  // Its own words also from right before the first one.
  Click({165, 130});
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClicks(Editor(), QStringLiteral("Monday"));
  Drag({151, 130}, {198, 131});
  QTest::keyClicks(Editor(), QStringLiteral("c"));
  EXPECT_EQ(Text(1, 1), "c");
  // The line still goes where it is pulled, and the writing on.
  QTest::keyClicks(Editor(), QStringLiteral("onday"));
  const auto right = [&] { return Table().FrameOf({TablePart::Kind::Cell, 1, 1}).right; };
  const int before = right();
  const auto line = static_cast<float>(before);
  Press({line - 1, 130});
  MoveTo({line - 2, 133});
  for (const float way : {4.f, 12.f, 19.f}) MoveTo({line + way, 130});
  Release({line + 19, 130});
  EXPECT_EQ(right(), before + 20);
  QTest::keyClicks(Editor(), QStringLiteral("s"));
  EXPECT_EQ(Text(1, 1), "condays");
  MoveTo({149, 130});
  EXPECT_EQ(View().viewport()->cursor().shape(), Qt::SplitHCursor);
  Drag({149, 130}, {139, 130});
  EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).right, 140);
  // And back, though there are words right beside it.
  Drag({141, 130}, {151, 130});
  EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).right, 150);
}

TEST_F(TableViewTest, EscapeAndUndoWhileABorderIsPulledMeanThat) {
  for (const bool types : {true, false}) {
    for (const QKeyCombination key : {QKeyCombination(Qt::Key_Escape), Qt::CTRL | Qt::Key_Z}) {
      AddTable(TableShape::kPlainTable);
      Click({125, 110});
      QTest::keyClicks(Editor(), QStringLiteral("12"));
      if (!types) QTest::keyClick(Editor(), Qt::Key_Escape);
      QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
      Press({150, 110});
      for (const float x : {155.f, 165.f}) MoveTo({x, 110});
      ASSERT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).right, 165);
      if (key.key() == Qt::Key_Z && !types)
        frame.RunCommand(CommandId::Undo);
      else
        QTest::keyClick(types ? static_cast<QWidget*>(Editor()) : &View(), key.key(),
                        key.keyboardModifiers());
      MoveTo({170, 110});
      Release({170, 110});
      EXPECT_EQ(Table().FrameOf({TablePart::Kind::Cell, 0, 0}).right, 150);
      EXPECT_TRUE(ActivePage().Selected().cells.HasCells());
      EXPECT_EQ(Editor() != nullptr, types);
      if (types) QTest::keyClicks(Editor(), QStringLiteral("5"));
      EXPECT_EQ(Text(0, 0), types ? "125" : "12");
      CInplaceEditor::CommitCurrent();
      QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
      DeleteSelection(ActivePage());
    }
  }
}

TEST_F(TableViewTest, AClickThatTremblesOpensItsCell) {
  AddTable(TableShape::kPlainTable);
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 0, 0}.Id(), QStringLiteral("12"));
  // The second time beside the line below.
  for (const float y : {110.f, 118.f}) {
    Drag({140, y}, {143, y + 1});
    ASSERT_TRUE(Editor());
    QTest::keyClicks(Editor(), QStringLiteral("5"));
    QTest::keyClick(Editor(), Qt::Key_Escape);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  }
  EXPECT_EQ(Text(0, 0), "1255");
}

TEST_F(TableViewTest, PickedCellsAreMergedAndSplit) {
  AddTable(TableShape::kPlainTable);
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 1, 1}.Id(), QStringLiteral("kept"));
  Drag({125, 110}, {175, 130});
  frame.RunCommand(CommandId::MergeCells);
  ASSERT_EQ(Table().m_mergedCells.size(), 1u);
  EXPECT_EQ(Table().FrameOf({TablePart::Kind::MergedCell}), (Rect{100, 100, 200, 140}));
  EXPECT_EQ(Table().m_mergedCells[0].text, "kept");
}

TEST_F(TableViewTest, WhatIsTypedTakesThePlaceOfANumberedHeading) {
  AddTable(TableShape::kHeadedGrid);
  for (const char* name : {"Monday", "!"}) {
    Click(ToFloat(Table().FrameOf({TablePart::Kind::ColumnHeading, 0, 0})).Centre());
    QTest::keyClicks(Editor(), QString::fromLatin1(name));
    QTest::keyClick(Editor(), Qt::Key_Escape);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  }
  EXPECT_EQ(QString(Table().m_columns.front().heading).remove(u'!'), "Monday");
}

TEST_F(TableViewTest, TypingGoesOnInASplitCell) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  QTest::keyClicks(Editor(), QStringLiteral("a"));
  {
    const CInplaceEditor::Pause command;
    SplitTableCell(ActivePage(), 2, false);
  }
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClicks(Editor(), QStringLiteral("b"));
  EXPECT_EQ(Table().m_splitCells[0].text, "ab");
  for (int i = 0; i < 2; ++i) frame.RunCommand(CommandId::Undo);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("c"));
  EXPECT_EQ(Text(0, 0), "ac");
}

TEST_F(TableViewTest, RowsAreDeletedOneAfterTheOther) {
  AddTable(TableShape::kPlainTable, 4);
  Click({125, 130});
  frame.RunCommand(CommandId::DeleteRow);
  frame.RunCommand(CommandId::DeleteRow);
  EXPECT_EQ(Table().RowCount(), 2);
}

TEST_F(TableViewTest, CommandsChangeWhatIsPicked) {
  AddTable(1, 4, 4);
  const int title = Table().m_titleHeight;
  // The second row's heading, with Shift so that no text is opened.
  Click({125, 100.f + title + 50}, Qt::ShiftModifier);
  frame.RunCommand(CommandId::HighlightBold);
  EXPECT_EQ(Table().Cell(1, 0).fontStyle, 1);
  frame.RunCommand(CommandId::DeleteRow);
  EXPECT_EQ(Table().RowCount(), 3);
  EXPECT_EQ(Table().m_rows[1].heading, "R3");
  EXPECT_EQ(Table().m_rect.Height(), title + 60);
}

TEST_F(TableViewTest, AWrittenHeadingIsFormattedAlone) {
  AddTable(1, 4, 4);
  const auto isItalic = [&](const TablePart& part) { return Table().FontOf(part).italic; };
  Click({175, 110.f + Table().m_titleHeight});
  ASSERT_TRUE(Editor());
  QTest::keyClick(Editor(), Qt::Key_I, Qt::ControlModifier);
  EXPECT_TRUE(isItalic({TablePart::Kind::ColumnHeading, 0, 0}));
  EXPECT_FALSE(isItalic({TablePart::Kind::ColumnHeading, 0, 1}));
  EXPECT_FALSE(isItalic({TablePart::Kind::Cell, 0, 0}));
}

// Each command on tables with everything picked and with nothing: whatever it does is one step.
TEST_F(TableViewTest, EveryCommandIsOneStep) {
  for (const TableShapeId id : {1, 12, 26, 31, 33, 111, 699, 752, 760}) {
    AddTable(id, 4, 4);
    const GridRange all{0, Table().RowCount() - 1, 0, Table().ColumnCount() - 1};
    const std::shared_ptr<const PageState> start = ActivePage().SharedState();
    for (const Command& command : TableCommands()) {
      const std::string text = command.text;
      const bool asks = text == "Table" || text.ends_with("Style") || text == "Color" || text == "Font" ||
                        text == "Alignment" || text == "Column Width" || text == "Row Height" ||
                        text == "Split Cell" || text == "Apply Picture" || text == "Import" ||
                        text == "Export";
      for (const auto kind : {CellPick::Kind::None, CellPick::Kind::Cells, CellPick::Kind::Rows}) {
        if (asks) continue;
        ActivePage().PickOfTable({kind, all});
        frame.RunCommand(command.id);
        const std::shared_ptr<const PageState> changed = ActivePage().SharedState();
        if (changed == start) continue;
        ActivePage().Undo();
        ASSERT_EQ(ActivePage().SharedState(), start) << text << " on " << id;
        ActivePage().Redo();
        EXPECT_EQ(ActivePage().SharedState(), changed) << text << " on " << id;
        ActivePage().Undo();
      }
    }
  }
}

// The clipboard of a spreadsheet, and this program's own.
TEST_F(TableViewTest, CellsComeAndGoByClipboard) {
  AddTable(TableShape::kPlainTable, 2, 2);
  const auto pick = [&](int row, int column) {
    ActivePage().PickOfTable({CellPick::Kind::Cells, {row, row, column, column}});
  };
  pick(1, 1);
  QGuiApplication::clipboard()->setText(QStringLiteral("a\tb\nc\td\n"));
  frame.RunCommand(CommandId::Paste);
  ASSERT_EQ(Table().RowCount(), 3);
  ASSERT_EQ(Table().ColumnCount(), 3);
  EXPECT_EQ(Text(1, 1) + Text(1, 2) + Text(2, 1) + Text(2, 2), "abcd");
  ActivePage().Undo();
  EXPECT_EQ(Table().RowCount(), 2);
  ActivePage().Redo();

  // While typing, text with tabs fills cells and other text stays.
  Click({125, 110});
  QTest::keyClick(Editor(), Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(Text(0, 0) + Text(0, 1) + Text(1, 0) + Text(1, 1), "abcd");
  QGuiApplication::clipboard()->setText(QStringLiteral("x\ny"));
  QTest::keyClick(Editor(), Qt::Key_V, Qt::ControlModifier);
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0), "ax\r\ny");

  // Cut cells keep their look.
  ActivePage().PickOfTable({CellPick::Kind::Cells, {1, 1, 0, 1}});
  EditTable(ActivePage(), [](CTableObject& table) { table.Cell(1, 0).fontStyle = 1; });
  ActivePage().PickOfTable({CellPick::Kind::Cells, {1, 1, 0, 1}});
  frame.RunCommand(CommandId::Cut);
  EXPECT_EQ(Text(1, 0) + Text(1, 1), "");
  EXPECT_EQ(Table().Cell(1, 0).fontStyle, 1);
  EXPECT_EQ(QGuiApplication::clipboard()->text(), "c\td");
  pick(0, 1);
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(Text(0, 1) + Text(0, 2), "cd");
  EXPECT_EQ(Table().Cell(0, 1).fontStyle, 1);
}

TEST_F(TableViewTest, CopiedCellsFillTheEmptyTableThatIsSelected) {
  AddTable(TableShape::kPlainTable);
  // By itself it is copied as it is.
  frame.RunCommand(CommandId::Copy);
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 1, 1}.Id(), QStringLiteral("tea"));
  ActivePage().PickOfTable({CellPick::Kind::Cells, {1, 2, 1, 2}});
  frame.RunCommand(CommandId::Copy);
  AddTable(TableShape::kPlainTable);
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(ActivePage().State().Objects().size(), 3u);
  EXPECT_EQ(Text(0, 0), "tea");
  // Now it has words of its own.
  ActivePage().PickOfTable({});
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(ActivePage().State().Objects().size(), 4u);
  // A whole table is meant as one, also where an empty one is selected.
  frame.RunCommand(CommandId::Copy);
  AddTable(TableShape::kPlainTable);
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(ActivePage().State().Objects().size(), 6u);
}

TEST_F(TableViewTest, OneColumnOfASpreadsheetFillsCells) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  const auto paste = [&](const char* text, const char* rows) {
    auto* cells = new QMimeData;
    cells->setText(QString::fromLatin1(text));
    cells->setHtml(QStringLiteral("<table>%1</table>").arg(QLatin1String(rows)));
    QGuiApplication::clipboard()->setMimeData(cells);
    QTest::keyClick(Editor(), Qt::Key_V, Qt::ControlModifier);
  };
  paste("a\nc\n", "<tr><TD>a</tr><tr><TD>c</tr>");
  EXPECT_EQ(Text(0, 0) + Text(1, 0), "ac");
  // A single one goes among the words.
  paste("b\r\n", "<tr><td>b</tr>");
  // Nor does a page of the web fill others.
  paste("c\nd", "<tr><td>c<br>d</tr>");
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(Text(0, 0), "abc\r\nd");
}

// Its cells have no lines.
TEST_F(TableViewTest, LinesFillTheCellsOfAChartsData) {
  AddSheet();
  Click(ToFloat(Table().FrameOf({TablePart::Kind::Cell, 0, 0})).Centre());
  QGuiApplication::clipboard()->setText(QStringLiteral("100\n200\n"));
  QTest::keyClick(Editor(), Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(Text(0, 0) + u' ' + Text(1, 0), "100 200");
  QGuiApplication::clipboard()->setText(QStringLiteral("300\n"));
  QTest::keyClick(Editor(), Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(Text(0, 0), "300");
}

// But any table can have the same style.
TEST_F(TableViewTest, WordsStayInATableThatIsNoChartsData) {
  AddTable(TableShape::kChartData);
  const PointF cell = ToFloat(Table().FrameOf({TablePart::Kind::Cell, 0, 0})).Centre();
  Click(cell);
  QTest::keyClicks(Editor(), QStringLiteral("Math"));
  CInplaceEditor::CommitCurrent();
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  Click(cell);
  QTest::keyClick(Editor(), Qt::Key_End);
  QTest::keyClick(Editor(), Qt::Key_Return);
  QTest::keyClicks(Editor(), QStringLiteral("2"));
  EXPECT_EQ(Text(0, 0), "Math\r\n2");
}

TEST_F(TableViewTest, ANumberReplacesTheOneThatUndoBroughtBack) {
  AddSheet();
  const auto type = [this](const char* number, Qt::Key key) {
    QTest::keyClicks(Editor(), QString::fromLatin1(number));
    QTest::keyClick(Editor(), key);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  };
  Click(ToFloat(Table().FrameOf({TablePart::Kind::Cell, 0, 0})).Centre());
  for (const char* number : {"10", "77"}) {
    type(number, Qt::Key_Down);
    type("", Qt::Key_Up);
  }
  QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
  EXPECT_EQ(Text(0, 0), "10");
  type("5", Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0), "5");
}

// Cells that are pasted without a table become one, and a new table is filled from its first cell on.
TEST_F(TableViewTest, SpreadsheetsComeAsTables) {
  const auto copyElsewhere = [](const QString& text) {
    QGuiApplication::clipboard()->setText(text);
    QCoreApplication::processEvents();
  };
  copyElsewhere(QStringLiteral("Tulips\t2.80\nLavender\t3.95\n"));
  QAction* paste = frame.Action(CommandId::Paste);
  ASSERT_TRUE(QTest::qWaitFor([&] { return paste->isEnabled(); }));
  paste->trigger();
  ASSERT_TRUE(ShownTable(ActivePage()));
  EXPECT_EQ(Text(0, 0) + Text(1, 1), "Tulips3.95");
  EXPECT_GT(Table().m_rect.left, 0);
  ActivePage().Undo();
  EXPECT_TRUE(ActivePage().State().Objects().empty());

  AddTable(TableShape::kPlainTable);
  frame.RunCommand(CommandId::Paste);
  ASSERT_EQ(ActivePage().State().Objects().size(), 1u);
  EXPECT_EQ(Text(0, 0) + Text(1, 1), "Tulips3.95");

  // No cells, but indented lines.
  ActivePage().Select(Selection());
  copyElsewhere(QStringLiteral("\tOnce upon a time\nthere was"));
  frame.RunCommand(CommandId::Paste);
  EXPECT_FALSE(ShownTable(ActivePage()));
}

TEST_F(TableViewTest, TellsWhenPastedTextsAreTooLong) {
  const int headings = 1;
  AddTable(headings);
  ActivePage().PickOfTable({CellPick::Kind::Cells, {}});
  const QString text(2000, u'a');
  QGuiApplication::clipboard()->setText(text + QStringLiteral("\tb\n") + text + QStringLiteral("\tc"));
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(Table().m_columns[0].heading.size(), TableBand::kLongestHeading);
  EXPECT_EQ(Text(0, 0), text);
  EXPECT_TRUE(frame.statusBar()->currentMessage().startsWith(u'1'));
}

// As in a row that has just been typed.
TEST_F(TableViewTest, DragsOutOfATypedCellPickCells) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  QTest::keyClicks(Editor(), QStringLiteral("ab"));
  Drag({102, 110}, {225, 110});
  EXPECT_EQ(Text(0, 0), "ab");
  EXPECT_EQ(ActivePage().Selected().cells, (CellPick{CellPick::Kind::Cells, {0, 0, 0, 2}}));
  QTest::keyClick(View().viewport(), Qt::Key_B, Qt::ControlModifier);
  EXPECT_TRUE(Table().Cell(0, 0).fontStyle == 1 && Table().Cell(1, 0).fontStyle == 0);
  EXPECT_EQ(Table().m_rect.left, 100);
}

// The steps of a flow chart need no other tool between them.
TEST_F(TableViewTest, StepsAreWrittenInWhereTheyArePlaced) {
  constexpr TableShapeId kStep = 34;
  const auto place = [&](PointF at) {
    frame.Tools().shapeToDraw = {ShapeCategory::FlowChart, {}, kStep};
    View().SetTool(ToolId::Draw);
    Click(at);
  };
  place({100, 100});
  // Elsewhere this key imports a drawing.
  QTest::keyClick(&View(), Qt::Key_M);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("ore"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0), "more");
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  place({100, 250});
  Click({140, 270});
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("less"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0), "less");
  // With the connector between them.
  EXPECT_EQ(ActivePage().State().Objects().size(), 3u);
}

TEST_F(TableViewTest, TheNextStepHangsOnTheOneThatWasClicked) {
  frame.Tools().shapeToDraw = {ShapeCategory::FlowChart, {}, 34};
  View().SetTool(ToolId::Draw);
  Drag({100, 100}, {200, 150});
  const ObjectId first = ActivePage().Selected().current;
  Drag({100, 250}, {200, 300});
  Click({150, 125});
  EXPECT_EQ(ActivePage().Selected().current, first);
  ASSERT_EQ(ActivePage().State().Objects().size(), 3u);
  Drag({400, 100}, {500, 150});
  ASSERT_EQ(ActivePage().State().Objects().size(), 5u);
  EXPECT_EQ(static_cast<const CConnector&>(*ActivePage().State().Objects().back()).m_ends[0].object, first);
}

TEST_F(TableViewTest, StepsOfAProcessAreJoinedByFlowsButNotWithTheirGroup) {
  constexpr TableShapeId kTask = 111, kGroup = 163;
  const auto draw = [&](TableShapeId id, PointF from, PointF to) {
    frame.Tools().shapeToDraw = {ShapeCategory::Bpmn, {}, id};
    View().SetTool(ToolId::Draw);
    Drag(from, to);
  };
  draw(kTask, {100, 100}, {200, 150});
  draw(kTask, {300, 100}, {400, 150});
  ASSERT_EQ(ActivePage().State().Objects().size(), 3u);
  const auto& flow = static_cast<const CConnector&>(*ActivePage().State().Objects().back());
  EXPECT_EQ(flow.m_connectorKind, ConnectorKind::FirstRelation);
  draw(kGroup, {80, 80}, {420, 300});
  draw(kTask, {100, 200}, {200, 250});
  EXPECT_EQ(ActivePage().State().Objects().size(), 5u);
}

TEST_F(TableViewTest, StepsAreDrawnIntoThePoolThatWasJustNamed) {
  Pane& gallery = *frame.ShowPane(PaneId::Drawings);
  gallery.OpenedBy(CommandId::Bpmn);
  auto& list = *gallery.findChild<ThumbnailList*>();
  const auto choose = [&](const char* name) {
    const QModelIndex item =
        list.model()->match(list.model()->index(0, 0), Qt::DisplayRole, QString::fromLatin1(name)).value(0);
    list.scrollTo(item);
    QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, list.visualRect(item).center());
  };
  choose("Pool");
  Drag({100, 100}, {600, 250});
  QTest::keyClick(&View(), Qt::Key_O);
  ASSERT_TRUE(Editor());
  choose("Task");
  Drag({200, 140}, {300, 200});
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  EXPECT_EQ(Table().m_shapeId, 111);
}

TEST_F(TableViewTest, TabSelectsWhatItReaches) {
  AddTable(TableShape::kPlainTable);
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 0, 1}.Id(), QStringLiteral("old"));
  Click({125, 110});
  QTest::keyClick(Editor(), Qt::Key_Tab);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClick(Editor(), Qt::Key_Right);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClick(Editor(), Qt::Key_Backtab, Qt::ShiftModifier);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClicks(Editor(), QStringLiteral("new"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(0, 1), "new");
}

TEST_F(TableViewTest, TabGoesThroughTheWholeOfASplitCell) {
  AddTable(TableShape::kPlainTable);
  ActivePage().PickOfTable({CellPick::Kind::Cells, {0, 0, 1, 1}});
  SplitTableCell(ActivePage(), 2, false);
  Click({125, 110});
  const auto type = [&](const char* words, Qt::Key way, Qt::KeyboardModifiers keys = {}) {
    QTest::keyClicks(Editor(), QString::fromLatin1(words));
    QTest::keyClick(Editor(), way, keys);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  };
  for (const char* words : {"a", "b", "c"}) type(words, Qt::Key_Tab);
  type("d", Qt::Key_Backtab, Qt::ShiftModifier);
  type("e", Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0) + Table().m_splitCells[0].text + Table().m_splitCells[1].text + Text(0, 2), "abed");
}

TEST_F(TableViewTest, KeysMeanPickedCellsAsTheyMeanOpenOnes) {
  AddTable(TableShape::kPlainTable);
  Drag({125, 110}, {175, 130});
  QTest::keyClick(&View(), Qt::Key_R, Qt::ControlModifier);
  EXPECT_EQ(Table().Cell(1, 1).alignment, 2);
  QTest::keyClick(&View(), Qt::Key_Tab);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("b"));
  EXPECT_EQ(Text(0, 1), "b");
}

TEST_F(TableViewTest, ShiftPicksAllFromTheFirstCell) {
  AddTable(TableShape::kPlainTable);
  Click({125, 110});
  Click({175, 150}, Qt::ShiftModifier);
  EXPECT_EQ(ActivePage().Selected().cells, (CellPick{CellPick::Kind::Cells, {0, 2, 0, 1}}));
  Click({225, 130}, Qt::ShiftModifier);
  EXPECT_EQ(ActivePage().Selected().cells, (CellPick{CellPick::Kind::Cells, {0, 1, 0, 2}}));
}

TEST_F(TableViewTest, TabGoesOnBeforeTheTotal) {
  AddTable(6, 3, 2);
  EditTable(ActivePage(), [](CTableObject& table) { table.m_lastRowAsSum = true; });
  const auto at = [&](int row, int column) {
    return ToFloat(Table().FrameOf({TablePart::Kind::Cell, row, column})).Centre();
  };
  Click(at(0, 1));
  QTest::keyClicks(Editor(), QStringLiteral("4"));
  QTest::keyClick(Editor(), Qt::Key_Tab);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClick(Editor(), Qt::Key_Tab);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  QTest::keyClicks(Editor(), QStringLiteral("5"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EXPECT_EQ(Text(1, 1), "5");
  EXPECT_EQ(Table().TextOf({TablePart::Kind::Cell, 2, 1}), "9");
  // A sum is picked, not written, until somebody types in its place.
  Click(at(2, 1));
  EXPECT_FALSE(Editor());
  QTest::keyClick(&View(), Qt::Key_8);
  ASSERT_TRUE(Editor());
  QTest::keyClick(Editor(), Qt::Key_Escape);
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EXPECT_EQ(Table().TextOf({TablePart::Kind::Cell, 2, 1}), "8");
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(Table().TextOf({TablePart::Kind::Cell, 2, 1}), "9");
  // The keyboard is at the sum alone.
  Click(at(2, 1));
  QTest::keyClick(&View(), Qt::Key_A, Qt::ControlModifier);
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(Table().TextOf({TablePart::Kind::Cell, 2, 1}), "");
  EXPECT_EQ(Text(0, 1), "4");
  frame.RunCommand(CommandId::DeleteRow);
  EXPECT_FALSE(Table().m_lastRowAsSum);
  EXPECT_EQ(Table().DataRows(), 2);
}

TEST_F(TableViewTest, TabAddsABranchOnlyAfterTheLastOne) {
  for (const TableShapeId id : {701, 707, 713, 715, 718, 721, 760, 765}) {
    AddTable(id, 1, 1);
    EditTable(ActivePage(), [](CTableObject& table) { table.SetDefaultSize(); });
    const std::vector<ObjectText> texts = Table().Texts();
    EditText(View(), Table().m_id, texts.front().id);
    const auto pressTab = [&] {
      QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
      ASSERT_TRUE(Editor()) << id;
      QTest::keyClick(Editor(), Qt::Key_Tab);
    };
    for (size_t i = 1; i < texts.size(); ++i) pressTab();
    EXPECT_EQ(Table().Texts().size(), texts.size()) << id;
    pressTab();
    EXPECT_GT(Table().Texts().size(), texts.size()) << id;
    // Who takes it back writes on in the last one.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_EQ(Table().Texts().size(), texts.size()) << id;
    ASSERT_TRUE(Editor()) << id;
    QTest::keyClicks(Editor(), QStringLiteral("here"));
    EXPECT_TRUE(Table().FindText(texts.back().id)->words.endsWith("here")) << id;
  }
}

// Elsewhere these keys import and export.
TEST_F(TableViewTest, WhatIsTypedAfterAddingATableStandsInIt) {
  const auto type = [&](const char* words) {
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QTest::keyClick(&View(), words[0]);
    ASSERT_TRUE(Editor()) << words;
    QTest::keyClicks(Editor(), QString::fromLatin1(words + 1));
    QTest::keyClick(Editor(), Qt::Key_Escape);
  };
  for (const TableShapeId id : {1, 13, 33, 699, 707, 713, 761}) {
    AddTable(id);
    type("menu");
    EXPECT_EQ(Table().Texts().front().words, "menu") << id;
  }
  AddTable(TableShape::kPlainTable);
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 1, 1}.Id(), QStringLiteral("old"));
  const ObjectId id = Table().m_id;
  // A table with words takes letters only in picked cells.
  ActivePage().Select(id);
  ActivePage().PickOfTable({CellPick::Kind::Cells, {1, 2, 1, 1}});
  type("quantity");
  EXPECT_EQ(Text(1, 1), "quantity");
  EXPECT_EQ(Text(2, 1), "");
}

// A click selects the table, and letters go on with the text that was clicked.
TEST_F(TableViewTest, LettersGoIntoTheCellThatWasClicked) {
  AddTable(TableShape::kPlainTable);
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 1, 1}.Id(), QStringLiteral("old"));
  const auto type = [&](PointF at, const char* words) {
    ActivePage().SelectNone();
    Click(at);
    ASSERT_FALSE(Editor());
    QTest::keyClick(&View(), words[0]);
    ASSERT_TRUE(Editor());
    QTest::keyClicks(Editor(), QString::fromLatin1(words + 1));
    QTest::keyClick(Editor(), Qt::Key_Escape);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  };
  type({175, 130}, " Mill");
  type({225, 150}, "-500");
  EXPECT_EQ(Text(1, 1), "old Mill");
  EXPECT_EQ(Text(2, 2), "-500");
}

// With dead keys, and for languages of many signs.
TEST_F(TableViewTest, TakesComposedLettersWhileItIsSelected) {
  EXPECT_FALSE(View().testAttribute(Qt::WA_InputMethodEnabled));
  AddTable(TableShape::kPlainTable);
  EXPECT_TRUE(View().testAttribute(Qt::WA_InputMethodEnabled));
  QInputMethodEvent composed;
  composed.setCommitString(QStringLiteral("\u00E9"));
  QCoreApplication::sendEvent(&View(), &composed);
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("t"));
  EXPECT_EQ(Text(0, 0), QStringLiteral("\u00E9t"));
}

TEST_F(TableViewTest, BoxesAreDrawnAndNamedOneAfterTheOther) {
  frame.Tools().shapeToDraw = {ShapeCategory::FlowChart, {}, 34};
  View().SetTool(ToolId::Draw);
  for (const float top : {100.f, 200.f, 300.f}) {
    Drag({100, top}, {200, top + 50});
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QTest::keyClick(&View(), Qt::Key_Question);
    ASSERT_TRUE(Editor());
    QTest::keyClicks(Editor(), QStringLiteral("x"));
  }
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text(0, 0), "?x");
  // With the connectors between them.
  EXPECT_EQ(ActivePage().State().Objects().size(), 5u);
}

// It shows as picked.
TEST_F(TableViewTest, TheCellThatIsWrittenInIsCopiedAndCut) {
  AddTable(TableShape::kPlainTable);
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 0, 0}.Id(), QStringLiteral("tea"));
  const auto press = [&](PointF at, Qt::Key key) {
    Click(at);
    QTest::keyClick(Editor(), key, Qt::ControlModifier);
    QTest::keyClick(Editor(), Qt::Key_Escape);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  };
  TypeText(ActivePage(), Table().m_id, TablePart{TablePart::Kind::Cell, 0, 1}.Id(), QStringLiteral("milk"));
  press({125, 110}, Qt::Key_C);
  press({175, 110}, Qt::Key_V);
  EXPECT_EQ(Text(0, 0), "tea");
  EXPECT_EQ(Text(0, 1), "tea");
  // Who has begun to write means a place among the words.
  Click({225, 110});
  QTest::keyClicks(Editor(), QStringLiteral("a "));
  QTest::keyClick(Editor(), Qt::Key_V, Qt::ControlModifier);
  CInplaceEditor::CommitCurrent();
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EXPECT_EQ(Text(0, 2), "a tea");
  press({125, 110}, Qt::Key_X);
  press({125, 130}, Qt::Key_V);
  EXPECT_EQ(Text(0, 0), "");
  EXPECT_EQ(Text(1, 0), "tea");
}

TEST_F(TableViewTest, TheBranchThatWasClickedIsDeleted) {
  constexpr TableShapeId kHub = 707;
  AddTable(kHub, 1, 1);
  EditTable(ActivePage(), [](CTableObject& table) {
    table.SetDefaultSize();
    for (int row = 0; row < table.RowCount(); ++row)
      table.m_rows[static_cast<size_t>(row)].heading = QString::number(row);
  });
  const int count = Table().RowCount();
  ASSERT_GT(count, 4);
  const auto at = [&](int row) {
    return ToFloat(Table().FrameOf({TablePart::Kind::RowHeading, row, 0})).Centre();
  };
  const auto shown = [&] {
    QString words;
    for (const ObjectText& text : Table().Texts()) words += text.words;
    return words;
  };
  const QString all = shown();
  QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At(at(3)));
  frame.RunCommand(CommandId::DeleteRow);
  EXPECT_EQ(shown(), QString(all).remove(u'3'));
  // Nothing is meant any more.
  frame.RunCommand(CommandId::DeleteRow);
  EXPECT_EQ(shown(), QString(all).remove(u'3').chopped(1));
  // Else it stays pressed for the next tests.
  QTest::mouseRelease(View().viewport(), Qt::RightButton, {}, At(at(3)));
}

TEST_F(TableViewTest, AllMeansThePageWhereOnlyTheTitleIsPicked) {
  AddShape({500, 500, 600, 600});
  AddTable(TableShape::kPlainTable);
  ActivePage().PickOfTable({CellPick::Kind::Title});
  frame.RunCommand(CommandId::SelectAll);
  EXPECT_EQ(ActivePage().Selected().ids.size(), 2);
}

TEST_F(TableViewTest, WhatIsTypedTakesThePlaceOfTheTitlesPrompt) {
  AddTable(1);
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({175, 115}));
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), QStringLiteral("Prices"));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Table().m_title, "Prices");
  ActivePage().Undo();
  EXPECT_EQ(Table().m_title, CTableObject::kTitlePrompt);
}
