#include <QAbstractButton>
#include <QClipboard>
#include <QColorDialog>
#include <QComboBox>
#include <QDockWidget>
#include <QLineEdit>
#include <QListWidget>
#include <QMenu>
#include <QMessageBox>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QStatusBar>
#include <QTemporaryDir>
#include <QTimer>
#include <QToolBar>

#include "ViewFixture.h"
#include "controls/XColourPicker.h"
#include "dialogs/text/SearchPhotoDialog.h"
#include "dialogs/text/SpellCheckDlg.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/connector/Connector.h"
#include "objects/table/TableObject.h"
#include "objects/text/CaretPlaces.h"
#include "objects/text/TextArtObject.h"
#include "panes/ColorStripPane.h"
#include "platform/LibraryFolders.h"
#include "ui/ModalDialog.h"
#include "view/InplaceEditor.h"
#include "view/tools/TextTool.h"

namespace {

class TextEditingTest : public ViewTest {
protected:
  CInplaceEditor* Editor() {
    for (auto* editor : View().findChildren<CInplaceEditor*>())
      if (editor->isVisible()) return editor;
    return nullptr;
  }
  const CTextObject& Text() {
    return dynamic_cast<const CTextObject&>(*ActivePage().State().Objects().back());
  }
  // With the text tool, and leaves the editor open.
  void Type(PointF at, const QString& text) {
    View().SetTool(ToolId::Text);
    Click(at);
    QTest::keyClicks(Editor(), text);
  }
  ObjectId AddText(const QString& words, const Rect& frame = {100, 100, 400, 200}) {
    EditStep step(ActivePage());
    auto text = std::make_unique<CTextObject>();
    text->m_text = words;
    text->m_rect = frame;
    const ObjectId id = step.Add(std::move(text)).m_id;
    step.Select(id);
    step.Commit();
    return id;
  }
};

}  // namespace

TEST_F(TextEditingTest, TypesWhereTheUserClicks) {
  Type({100, 100}, "first");
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  QTest::keyClick(Editor(), Qt::Key_Return);
  QTest::keyClicks(Editor(), "second");
  // The page shows every letter at once; a press elsewhere stores them before it does its own work.
  EXPECT_EQ(Text().m_text, "first\r\nsecond");
  Press({600, 600});
  EXPECT_EQ(Text().m_text, "first\r\nsecond");
  EXPECT_FALSE(Editor());
  Release({600, 600});
  ActivePage().Undo();
  EXPECT_EQ(Text().m_text, "");
  EXPECT_EQ(Text().m_rect, (Rect{100, 100, 400, 200}));
}

// Frames that were drawn are as tall as they were given.
TEST_F(TextEditingTest, ClicksBelowOrBesideATextBeginANewOne) {
  Type({100, 100}, "Summer party");
  Type({100, 160}, "Saturday 3 pm");
  EXPECT_EQ(Text().m_text, "Saturday 3 pm");
  const Rect first = ActivePage().State().Objects()[0]->m_rect;
  EXPECT_NEAR(first.Height(), MeasureText(Text().TextFont(), "hq").height, 1);
  View().SetTool(ToolId::Text);
  Drag({500, 100}, {700, 300});
  QTest::keyClicks(Editor(), "Drawn");
  Type({510, 250}, "!");
  EXPECT_EQ(Text().m_rect, (Rect{500, 100, 700, 300}));
  EXPECT_EQ(ActivePage().State().Objects().size(), 3u);
  Type({300, 110}, "Town hall");
  EXPECT_EQ(Text().m_text, "Town hall");
  Type({105, 110}, "!");
  // A little above the line, too, with the whole page in view, but right below it stands the next one.
  View().SetZoom(0.5);
  Type({105, 96}, "!");
  EXPECT_EQ(ActivePage().State().Objects().size(), 4u);
  Type({105, static_cast<float>(first.bottom) + 4}, "Free entry");
  EXPECT_EQ(Text().m_text, "Free entry");
}

// So a label is arranged and grouped by what one sees of it.
TEST_F(TextEditingTest, ClickedFramesEndWithTheirWords) {
  Type({100, 100}, "Gain");
  CInplaceEditor::CommitCurrent();
  const Rect word = Text().m_rect;
  EXPECT_NEAR(word.Width(), MeasureText(Text().TextFont(), "Gain").width, 8);
  EditText(View(), Text().m_id, {});
  QTest::keyClick(Editor(), Qt::Key_Return);
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(Text().m_rect, word) << "nobody wrote on the second line";
  frame.RunCommand(CommandId::TextOnCircle);
  frame.RunCommand(CommandId::NoTextPath);
  EXPECT_EQ(Text().m_rect.Height(), word.Height());
  // What comes later stays on its line.
  EditText(View(), Text().m_id, {});
  QTest::keyClicks(Editor(), " control");
  CInplaceEditor::CommitCurrent();
  // Also where all was deleted first and other letters were chosen.
  EditText(View(), Text().m_id, {});
  QTest::keyClick(Editor(), Qt::Key_A, Qt::ControlModifier);
  QTest::keyClick(Editor(), Qt::Key_Delete);
  frame.RunCommand(CommandId::Italic);
  QTest::keyClicks(Editor(), "Gain and volume control");
  CInplaceEditor::CommitCurrent();
  EditStep step(ActivePage());
  auto& text = step.Modify<CTextObject>(Text().m_id);
  text.m_listOn = true;
  text.m_listKind = ListKind::Signs;
  text.m_listStyle = 1;
  step.Commit();
  EXPECT_EQ(Text().m_rect.Height(), word.Height());
  // The usual width broke these lines.
  Type({100, 300}, QStringLiteral("and words that go on ").repeated(5));
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(Text().m_rect.Width(), 300);
}

TEST_F(TextEditingTest, WordsThatEndedWithReturnAreTakenBackOneByOne) {
  Type({100, 100}, "one two three");
  QTest::keyClick(Editor(), Qt::Key_Return);
  CInplaceEditor::CommitCurrent();
  EditText(View(), Text().m_id, {});
  for (const char* words : {"one two three\r\n", "one two ", "one "}) {
    QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(Text().m_text, words);
  }
  for (int i = 0; i < 3; ++i) QTest::keyClick(Editor(), Qt::Key_Y, Qt::ControlModifier);
  EXPECT_EQ(Text().m_text, "one two three");
}

TEST_F(TextEditingTest, WordsThatRedoBroughtBackAreNotMarked) {
  Type({100, 100}, "old");
  QTest::keyClick(Editor(), Qt::Key_A, Qt::ControlModifier);
  QTest::keyClicks(Editor(), "new words");
  CInplaceEditor::CommitCurrent();
  EditText(View(), Text().m_id, {});
  for (const Qt::Key key : {Qt::Key_Z, Qt::Key_Z, Qt::Key_Y, Qt::Key_Y})
    QTest::keyClick(Editor(), key, Qt::ControlModifier);
  QTest::keyClicks(Editor(), "!");
  EXPECT_EQ(Text().m_text, "new words!");
}

TEST_F(TextEditingTest, CirclesAreAsLargeAsTheirWordsNeed) {
  Type({100, 100}, "Round the clock");
  CInplaceEditor::CommitCurrent();
  frame.RunCommand(CommandId::TextOnCircle);
  const int needed = Text().m_rect.Width();
  Type({100, 500}, "Round the clock");
  frame.RunCommand(CommandId::TextOnCircle);
  EXPECT_EQ(Text().m_rect.Width(), needed) << "also while somebody writes";
  CInplaceEditor::CommitCurrent();
  // A frame that was drawn keeps its size.
  AddText("Round the clock", {400, 100, 600, 240});
  frame.RunCommand(CommandId::TextOnCircle);
  frame.RunCommand(CommandId::NoTextPath);
  EXPECT_EQ(Text().m_rect, (Rect{400, 100, 600, 240}));
}

TEST_F(TextEditingTest, CirclesArePulledAtTheirCornersWhileOneWrites) {
  for (const bool right : {false, true}) {
    Type({200, 200}, "Round the clock");
    frame.RunCommand(CommandId::TextOnCircle);
    SetTextSize(ActivePage(), 48);
    const Rect circle = Text().m_rect;
    const auto corner =
        right ? ToFloat(Point{circle.right, circle.bottom}) : ToFloat(Point{circle.left, circle.top});
    Drag(corner, corner + PointF{60, 60});
    EXPECT_NE(Text().m_rect, circle);
    CInplaceEditor::CommitCurrent();
  }
  // Its letters are marked as before.
  Type({100, 500}, "Round the clock");
  frame.RunCommand(CommandId::TextOnCircle);
  const Rect circle = Text().m_rect;
  Drag({circle.left + 5.f, circle.top + circle.Height() / 2.f}, {circle.right - 5.f, circle.top + 60.f});
  EXPECT_EQ(Text().m_rect, circle);
  EXPECT_TRUE(Editor()->textCursor().hasSelection());
}

TEST_F(TextEditingTest, FramesArePulledAtAllOfAHandleWhileOneWrites) {
  View().SetTool(ToolId::Text);
  Drag({200, 200}, {500, 400});
  QTest::keyClicks(Editor(), "City Chess Open");
  // A click beside the letters goes on with them, also near the frame's edge.
  Click({202, 208});
  ASSERT_TRUE(Editor());
  const Rect frame = Text().m_rect;
  const PointF inside{frame.right - 2.f, frame.bottom - 2.f};
  Drag(inside, inside - PointF{60, 60});
  EXPECT_EQ(Text().m_rect.right, frame.right - 60);
  CInplaceEditor::CommitCurrent();
  // A click there places the caret: the line in the middle is still to be written.
  const Rect address{100, 500, 400, 560};
  AddText("Chess Club\r\n\r\nRiverside", address);
  for (const float x : {address.left + 3.f, address.right - 3.f}) {
    View().SetTool(ToolId::Text);
    Click({110, 505});
    Click({x, 530});
    ASSERT_TRUE(Editor());
    QTest::keyClicks(Editor(), "!");
    CInplaceEditor::CommitCurrent();
  }
  EXPECT_EQ(Text().m_text, "Chess Club\r\n!!\r\nRiverside");
  // Also below a last Return.
  Type({500, 600}, "Apples");
  QTest::keyClick(Editor(), Qt::Key_Return);
  const Rect list = Text().m_rect;
  Drag({float(list.right), float(list.bottom)}, {list.right - 60.f, list.bottom + 40.f});
  EXPECT_EQ(Text().m_rect, (Rect{list.left, list.top, list.right - 60, list.bottom + 40}));
  CInplaceEditor::CommitCurrent();
  // Whoever has typed a title pulls it at its corner next.
  EditStep step(ActivePage());
  auto title = std::make_unique<CTextArtObject>();
  title->m_text = "OPEN";
  const ObjectId id = step.Add(std::move(title)).m_id;
  step.Commit();
  EditText(View(), id, {});
  const Rect letters = ActivePage().Find(id)->m_rect;
  Drag({float(letters.right), float(letters.bottom)}, {letters.right - 60.f, letters.bottom - 20.f});
  EXPECT_LT(ActivePage().Find(id)->m_rect.Width(), letters.Width() - 40);
}

TEST_F(TextEditingTest, ClickedFramesHaveRoomForColumnsAndSunkLetters) {
  Type({100, 100}, "Summer party");
  CInplaceEditor::CommitCurrent();
  const Rect before = Text().m_rect;
  frame.RunCommand(CommandId::VerticalText);
  EXPECT_EQ(Text().m_rect.Height(), 100);
  frame.RunCommand(CommandId::VerticalText);
  EXPECT_EQ(Text().m_rect, before);
  frame.RunCommand(CommandId::Sink2Rows);
  EXPECT_GT(Text().m_rect.Height(), 2 * before.Height());
}

TEST_F(TextEditingTest, FramesTakeTheSizeOfTheirTextWhenTypingEnds) {
  const ObjectId id = AddText("News");
  SetTextSize(ActivePage(), 36);
  EditText(View(), id, {});
  QTest::keyClick(Editor(), Qt::Key_Return);
  ASSERT_TRUE(CInplaceEditor::SizeNext(18));
  QTest::keyClicks(Editor(), "Today ");
  auto* copied = new QMimeData;
  copied->setHtml("<h1>Fair</h1><p>All <b>streets</b> are closed.</p>");
  QGuiApplication::clipboard()->setMimeData(copied);
  Editor()->paste();
  QTest::keyClick(Editor(), Qt::Key_Escape);
  const auto sizeAt = [&](const char* word) {
    const QString markup = Text().Markup();
    return Text().m_fontSize *
           MarkupPart(markup, MarkupWords(markup).indexOf(QLatin1String(word)), 1).front().look.size;
  };
  EXPECT_EQ(Text().m_fontSize, 18);
  EXPECT_NEAR(sizeAt("News"), 36, 0.01);
  EXPECT_NEAR(sizeAt("Fair"), 36, 0.01);
  EXPECT_NEAR(sizeAt("streets"), 18, 0.01);
  ActivePage().Undo();
  EXPECT_EQ(Text().m_fontSize, 36);
}

TEST_F(TextEditingTest, OpensTextsWithADoubleClickAndGrowsThem) {
  AddText("one");
  for (const double zoom : {0.5, 1.0, 2.0}) {
    View().SetZoom(zoom);
    View().ScrollIntoView({50, 50, 450, 300});
    QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({200, 150}));
    ASSERT_TRUE(Editor()) << zoom;
    for (int i = 0; i < 9; ++i) QTest::keyClick(Editor(), Qt::Key_Return);
    QTest::keyClick(Editor(), Qt::Key_Escape);
    const int lines = Text().m_text.count(u'\n') + 1;
    const float needed = static_cast<float>(lines) * MeasureText(Text().TextFont(), "hq").height;
    EXPECT_NEAR(Text().m_rect.Height(), std::max(needed, 100.f), 2) << zoom;
    ActivePage().Undo();
    EXPECT_EQ(Text().m_text, "one");
  }
}

TEST_F(TextEditingTest, TextToolOpensTheTextThatIsClicked) {
  AddText("frame");
  EditStep step(ActivePage());
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = "art";
  art->m_rect = {100, 250, 400, 350};
  step.Add(std::move(art));
  step.Add(std::make_unique<CTableObject>(TableShape::kPlainTable, 2, 2, Rect{100, 400, 400, 500}));
  const std::array line{Point{100, 600}, Point{400, 600}};
  auto label = std::make_unique<CConnector>(ConnectorKind::Arrow, line);
  label->m_labelText = "label";
  label->MeasureLabel();
  step.Add(std::move(label));
  step.Commit();
  const auto objects = [this] { return ActivePage().State().Objects().size(); };
  for (size_t i = 0; i < 4; ++i) {
    const ObjectPtr object = ActivePage().State().Objects()[i];
    View().SetTool(ToolId::Text);
    Click(ToFloat(object->GetBoundRect().Centre()));
    ASSERT_TRUE(Editor()) << i;
    EXPECT_EQ(Editor()->Typed().Object(), object->m_id);
    QTest::keyClick(Editor(), Qt::Key_Escape);
    EXPECT_EQ(objects(), 4u);
  }
  // A drag makes a frame all the same, and so does a click on what hides a text.
  View().SetTool(ToolId::Text);
  Drag({150, 120}, {300, 180});
  QTest::keyClicks(Editor(), "new");
  EXPECT_EQ(Text().m_rect, (Rect{150, 120, 300, 180}));
  QTest::keyClick(Editor(), Qt::Key_Escape);
  AddShape({90, 90, 410, 210});
  Type({200, 150}, "newer");
  EXPECT_EQ(Text().m_text, "newer");
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(objects(), 7u);
}

TEST_F(TextEditingTest, KeysMeanTheTextWhileSomebodyWrites) {
  using enum ParagraphAlign;
  AddText("words");
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({200, 150}));
  const std::pair<Qt::Key, ParagraphAlign> keys[] = {
      {Qt::Key_E, Centre}, {Qt::Key_R, Right}, {Qt::Key_J, Justify}, {Qt::Key_L, Left}};
  for (const auto& [key, alignment] : keys) {
    ASSERT_TRUE(Editor());
    QTest::keyClick(Editor(), key, Qt::ControlModifier);
    EXPECT_EQ(Text().m_alignment, alignment) << key;
    EXPECT_FALSE(Text().m_locked);
  }
  QTest::keyClick(Editor(), Qt::Key_Escape);
}

TEST_F(TextEditingTest, TellsThatATextIsLocked) {
  AddText("words");
  frame.RunCommand(CommandId::Lock);
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({200, 150}));
  EXPECT_FALSE(Editor());
  EXPECT_TRUE(frame.statusBar()->currentMessage().startsWith("This text is locked"));
}

// The first click opens the text of a table, the second selects a word in it.
TEST_F(TextEditingTest, StaysOpenAfterADoubleClick) {
  EditStep step(ActivePage());
  auto table = std::make_unique<CTableObject>(TableShape::kPlainTable, 1, 1, Rect{100, 100, 300, 200});
  table->Cell(0, 0).text = "cell";
  step.Select(step.Add(std::move(table)).m_id);
  step.Commit();
  Click({200, 150});
  ASSERT_TRUE(Editor());
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({200, 150}));
  QApplication::processEvents();
  ASSERT_TRUE(Editor());
  EXPECT_TRUE(Editor()->hasFocus());
  EXPECT_EQ(Editor()->textCursor().selectedText(), "cell");
}

TEST_F(TextEditingTest, TakesTextsOfEveryLength) {
  AddText(QString(CTextObject::kLongestText - 3, u'x'));
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({200, 150}));
  Editor()->moveCursor(QTextCursor::End);
  QTest::keyClicks(Editor(), "ab");
  QTest::keyClick(Editor(), Qt::Key_Return);
  QApplication::clipboard()->setText("one\u00A0two ");
  Editor()->paste();
  QTest::keyClicks(Editor(), "cd");
  QTest::keyClick(Editor(), Qt::Key_Escape);
  // No-break blanks stay, too.
  EXPECT_EQ(Text().m_text.right(13), "b\r\none\u00A0two cd");
  EXPECT_GT(Text().m_text.size(), CTextObject::kLongestText);
}

// Bent letters would follow an empty line, too, and it would count when they are aligned.
TEST_F(TextEditingTest, TextArtEndsWithItsWords) {
  EditStep step(ActivePage());
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = QStringLiteral("Sale");
  const ObjectId id = step.Add(std::move(art)).m_id;
  step.Select(id);
  step.Commit();
  const auto shown = [&]() -> const CTextArtObject& {
    return static_cast<const CTextArtObject&>(*ActivePage().Find(id));
  };
  const Rect place = shown().m_rect;
  EditText(View(), id, {});
  QTest::keyClick(Editor(), Qt::Key_Return);
  Press({600, 600});
  Release({600, 600});
  EXPECT_EQ(shown().m_text, "Sale");
  EXPECT_EQ(shown().m_rect, place);

  // Other letters are chosen before the new words are typed.
  const auto empty = [&] {
    EditText(View(), id, {});
    QTest::keyClick(Editor(), Qt::Key_A, Qt::ControlModifier);
    QTest::keyClick(Editor(), Qt::Key_Delete);
  };
  empty();
  frame.RunCommand(CommandId::Italic);
  QTest::keyClicks(Editor(), "New");
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(shown().m_text, "New");
  // Without new ones it goes.
  empty();
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_FALSE(ActivePage().Find(id));
  ActivePage().Undo();
  EXPECT_EQ(shown().m_text, "New");
}

// An empty line below would lift the words.
TEST_F(TextEditingTest, WordsInTheMiddleEndWithoutAnEmptyLine) {
  constexpr TableShapeId kStep = 34, kHub = 707;
  const auto words = [&] { return ActivePage().Current()->Texts().front().words; };
  const auto write = [&] {
    const std::vector<ObjectText> texts = ActivePage().Current()->Texts();
    EditText(View(), ObjectId(ActivePage().Selected().current), texts.empty() ? TextId() : texts.front().id);
    QTest::keyClicks(Editor(), "Start");
    QTest::keyClick(Editor(), Qt::Key_Return);
    QTest::keyClick(Editor(), Qt::Key_Return);
    QTest::keyClick(Editor(), Qt::Key_Escape);
  };
  for (const TableShapeId shape : {kStep, kHub}) {
    PlaceTableAt(ActivePage(), shape, 1, 1, {}, {100, 100});
    write();
    EXPECT_EQ(words(), "Start") << shape;
    ActivePage().Undo();
    EXPECT_EQ(words(), "") << shape;
  }
  {
    EditStep step(ActivePage());
    const std::array line{Point{100, 100}, Point{500, 100}};
    step.Select(step.Add(std::make_unique<CConnector>(ConnectorKind::Length, line)).m_id);
    step.Commit();
  }
  write();
  EXPECT_EQ(words(), "Start");
}

TEST_F(TextEditingTest, LeavesNothingWhereNobodyWrote) {
  View().SetTool(ToolId::Text);
  Click({100, 100});
  ASSERT_TRUE(Editor());
  Click({600, 600});
  EXPECT_TRUE(ActivePage().State().Objects().empty());
  EXPECT_FALSE(ActivePage().CanUndo() || ActivePage().CanRedo());
  // What was taken back can still come back.
  Type({100, 100}, "ab");
  QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
  QTest::keyClick(Editor(), Qt::Key_Escape);
  ActivePage().Redo();
  EXPECT_EQ(Text().m_text, "ab");
}

// Whoever chooses one there has left the page before.
TEST_F(TextEditingTest, EndsWithTheNextShapeOfAGallery) {
  const auto chooseShape = [this] {
    Editor()->Rest();
    View().SetTool(ToolId::Draw);
    EXPECT_FALSE(Editor());
  };
  View().SetTool(ToolId::Text);
  Click({100, 100});
  chooseShape();
  EXPECT_TRUE(ActivePage().State().Objects().empty());
  Type({100, 100}, "Gain");
  chooseShape();
  EXPECT_NEAR(Text().m_rect.Width(), MeasureText(Text().TextFont(), "Gain").width, 8);
}

// It would be selected and aligned with the rest, and nobody sees it.
TEST_F(TextEditingTest, LeavesNoFrameWhereAllWordsWereDeleted) {
  const ObjectId id = AddText("one two");
  const auto empty = [&] {
    EditText(View(), id, {});
    QTest::keyClick(Editor(), Qt::Key_A, Qt::ControlModifier);
    QTest::keyClick(Editor(), Qt::Key_Delete);
  };
  empty();
  Click({600, 600});
  EXPECT_FALSE(ActivePage().Find(id));
  ActivePage().Undo();
  EXPECT_EQ(Text().m_text, "one two");
  // Who makes it wider writes on.
  empty();
  Drag({400, 200}, {500, 200});
  EXPECT_TRUE(ActivePage().Find(id));
  // A coloured one is seen.
  EditStep step(ActivePage());
  auto& text = step.Modify<CTextObject>(id);
  text.m_text = "one two";
  text.m_fillOn = true;
  step.Commit();
  empty();
  Click({600, 600});
  EXPECT_TRUE(ActivePage().Find(id));
}

TEST_F(TextEditingTest, EndsWhereUndoGoesOnElsewhere) {
  const ObjectId other = AddText("other", {100, 300, 400, 400});
  frame.RunCommand(CommandId::Italic);
  const ObjectId text = AddText("one");
  ActivePage().Select(other);
  frame.RunCommand(CommandId::Underline);
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({110, 110}));
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), "X");
  QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
  ASSERT_TRUE(Editor());
  QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
  EXPECT_FALSE(Editor());
  EXPECT_FALSE(static_cast<const CTextObject*>(ActivePage().Find(other))->m_underline);
}

TEST_F(TextEditingTest, FindsWordsBelowTheirFrame) {
  const ObjectId text = AddText("one\r\ntwo\r\nthree", {100, 100, 400, 160});
  const auto height = [&] { return RectOf(text).Height(); };
  frame.RunCommand(CommandId::LineSpacing30);
  const float needed = 7 * MeasureText(Text().TextFont(), "hq").height;
  EXPECT_NEAR(height(), needed, 2);
  ActivePage().Undo();
  EXPECT_EQ(height(), 60);
  {
    EditStep step(ActivePage());
    step.Modify(text).m_rect.bottom = 120;
    step.Commit();
  }
  Click({600, 600});
  EXPECT_FALSE(ActivePage().Current());
  Click({115, 145});
  EXPECT_TRUE(ActivePage().Current());
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({115, 145}));
  EXPECT_TRUE(Editor());
}

TEST_F(TextEditingTest, FormatsTextAsItIs) {
  AddText("Soup\t3");
  frame.RunCommand(CommandId::Bold);
  InDialogThenOk([](QDialog& dialog) {
    auto& text = Find<QTextEdit>(dialog, 1828);
    for (int i = 0; i < 3; ++i) text.undo();
    EXPECT_EQ(text.toPlainText(), "Soup\t3");
    EXPECT_GE(text.currentCharFormat().fontWeight(), QFont::Bold);
  });
  frame.RunCommand(CommandId::FormattedText);
  EXPECT_EQ(Text().m_text, "<HTML><BODY><STRONG>Soup\t3</STRONG></BODY></HTML>");
  ActivePage().Undo();
  EXPECT_TRUE(Text().m_bold);
}

TEST_F(TextEditingTest, WordsBesideALinkAreNoPartOfItInFormattedTextsEither) {
  const ObjectId id = AddText("shop");
  {
    EditStep step(ActivePage());
    step.Modify<CTextObject>(id).SetMarkup("<HTML><BODY><A HREF=\"x\"><U>shop</U></A></BODY></HTML>");
    step.Commit();
  }
  InDialogThenOk([](QDialog& dialog) {
    auto& text = Find<QTextEdit>(dialog, 1828);
    QTest::keyClick(&text, Qt::Key_End);
    QTest::keyClicks(&text, "s\rTel.");
    text.moveCursor(QTextCursor::Start);
    QTest::keyClicks(&text, "My ");
    text.moveCursor(QTextCursor::NextCharacter);
    QTest::keyClicks(&text, "c");
  });
  frame.RunCommand(CommandId::FormattedText);
  EXPECT_EQ(Text().m_text, "<HTML><BODY>My <A HREF=\"x\"><U>schop</U></A>s\r\nTel.</BODY></HTML>");
}

TEST_F(TextEditingTest, LinksKeepWhatTakesThePlaceOfTheirLetters) {
  const ObjectId id = AddText("shop");
  {
    EditStep step(ActivePage());
    step.Modify<CTextObject>(id).SetMarkup("<HTML><BODY><A HREF=\"x\"><U>my shpo</U></A></BODY></HTML>");
    step.Commit();
  }
  InDialogThenOk([](QDialog& dialog) {
    auto& text = Find<QTextEdit>(dialog, 1828);
    QTest::keyClick(&text, Qt::Key_End);
    EXPECT_FALSE(Find<QAction>(dialog, 32942).isChecked());
    QTest::keyClicks(&text, "\b\bop .\b\b,");
    text.moveCursor(QTextCursor::Start);
    text.moveCursor(QTextCursor::EndOfWord, QTextCursor::KeepAnchor);
    QTest::keyClicks(&text, "our");
  });
  frame.RunCommand(CommandId::FormattedText);
  EXPECT_EQ(Text().m_text, "<HTML><BODY><A HREF=\"x\"><U>our shop</U></A>,</BODY></HTML>");
  // On a line of its own, too, what is typed before it is no part of it.
  InDialogThenOk([](QDialog& dialog) {
    auto& text = Find<QTextEdit>(dialog, 1828);
    text.moveCursor(QTextCursor::Start);
    QTest::keyClick(&text, Qt::Key_Return);
    QTest::keyClicks(&text, "Web:");
  });
  frame.RunCommand(CommandId::FormattedText);
  EXPECT_TRUE(Text().m_text.contains("Web:<A HREF=\"x\"><U>our shop</U></A>"));
}

TEST_F(TextEditingTest, EscapeAsksBeforeItThrowsAFormattedTextAway) {
  AddText("Soup");
  for (const auto answer : {QMessageBox::No, QMessageBox::Yes}) {
    InDialogThenOk([answer](QDialog& dialog) {
      QTest::keyClicks(&Find<QTextEdit>(dialog, 1828), "2");
      InDialog([answer](QDialog& question) { static_cast<QMessageBox&>(question).button(answer)->click(); });
      QTest::keyClick(&dialog, Qt::Key_Escape);
      EXPECT_EQ(dialog.isVisible(), answer == QMessageBox::No);
    });
    frame.RunCommand(CommandId::FormattedText);
  }
}

TEST_F(TextEditingTest, ColorOfTheStripIsThatOfTheLetters) {
  AddText("one two");
  ActivePage().Select(Text().m_id);
  const QWidget* strip = frame.ShowPane(PaneId::QuickProperties);
  auto* field = strip->findChild<CXColourPicker*>(QStringLiteral("1621"));
  const auto choose = [&](ColorRef color) {
    QApplication::processEvents();
    field->SetColour(color);
    emit field->Accepted(color);
  };
  choose(0x0000FF);
  EXPECT_EQ(Text().TextColor(), ToArgb(0x0000FF));
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({125, 110}));
  ASSERT_TRUE(Editor());
  QTest::keyClick(Editor(), Qt::Key_End, Qt::ShiftModifier);
  ASSERT_TRUE(CInplaceEditor::Marked());
  choose(0xFF0000);
  EXPECT_TRUE(Text().m_text.contains("<FONT color=#0000ff>")) << Text().m_text.toStdString();
  EXPECT_EQ(Text().TextColor(), ToArgb(0x0000FF));
}

TEST_F(TextEditingTest, GivesAllSelectedTextsTheSame) {
  const ObjectId first = AddText("one"), second = AddText("two", {100, 300, 400, 400});
  frame.RunCommand(CommandId::Bold);
  ActivePage().Select(Selection{{first, second}, first});
  using enum CommandId;
  for (const CommandId command : {Bold, TextRight, LineSpacing20}) {
    frame.RunCommand(command);
    const auto looks = [&](const ObjectId& id) {
      const auto& text = static_cast<const CTextObject&>(*ActivePage().Find(id));
      return std::tuple(text.m_bold, text.m_alignment, text.m_lineSpacing);
    };
    EXPECT_EQ(looks(first), looks(second)) << static_cast<int>(command);
  }
  EXPECT_TRUE(Text().m_bold);
  for (int i = 0; i < 3; ++i) ActivePage().Undo();
  EXPECT_FALSE(static_cast<const CTextObject*>(ActivePage().Find(first))->m_bold);
}

// Switches give all the same, steps add to what each has.
TEST_F(TextEditingTest, StepsGoOnFromWhatEachTextHas) {
  const ObjectId first = AddText("one"), second = AddText("two", {100, 300, 400, 400});
  using enum CommandId;
  for (const CommandId command : {Sink3Rows, FirstLetterBold, LineSpacing20, IncreaseParagraphSpace})
    frame.RunCommand(command);
  const ObjectId shape = AddShape({500, 500, 600, 600});
  const auto text = [&](const ObjectId& id) -> const CTextObject& {
    return static_cast<const CTextObject&>(*ActivePage().Find(id));
  };
  // Whatever was clicked last, and what can't take the command stays as it is.
  ActivePage().Select(Selection{{first, second, shape}, shape});
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  for (const CommandId command : {IncreaseLineSpacing, IncreaseParagraphSpace, SinkMoreRows, FirstLetterBold})
    frame.RunCommand(command);
  const auto values = [&](const ObjectId& id) {
    return std::tuple(text(id).m_lineSpacing, text(id).m_paragraphSpacing, text(id).m_dropCapLines,
                      text(id).m_dropCapBold);
  };
  EXPECT_EQ(values(first), std::tuple(1.5f, 1.f, 1, false));
  EXPECT_EQ(values(second), std::tuple(2.5f, 2.f, 4, false));
  for (int i = 0; i < 4; ++i) ActivePage().Undo();
  EXPECT_EQ(ActivePage().SharedState(), before);
  frame.RunCommand(TextOnCircle);
  EXPECT_TRUE(text(first).m_arcKind == ArcKind::CircleClockwise &&
              text(second).m_arcKind == ArcKind::CircleClockwise);
  ActivePage().Undo();
  EXPECT_EQ(ActivePage().SharedState(), before);
}

TEST_F(TextEditingTest, LettersChangeOnlyWhereSomebodyChoseThem) {
  const ObjectId first = AddText("one"), second = AddText("two", {100, 300, 400, 400});
  SetTextSize(ActivePage(), 24);
  SetTextFace(ActivePage(), "Courier");
  ActivePage().Select(Selection{{first, second}, first});
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  for (const CommandId command : {CommandId::FontSize, CommandId::FontName}) {
    InDialogThenOk([](QDialog&) {});
    frame.RunCommand(command);
    // With the keyboard, too.
    InDialog([](QDialog& dialog) { QTest::keyClick(dialog.focusWidget(), Qt::Key_Return); });
    frame.RunCommand(command);
    EXPECT_EQ(ActivePage().SharedState(), before) << static_cast<int>(command);
  }
  auto& box = *frame.findChild<QToolBar*>("TextToolBar")->findChildren<QComboBox*>().back();
  QApplication::processEvents();
  EXPECT_EQ(box.currentText(), "16");
  QTest::mouseClick(box.lineEdit(), Qt::LeftButton);
  View().setFocus();
  EXPECT_EQ(ActivePage().SharedState(), before) << "it was only visited";
  // The same again reaches those that differ.
  InDialogThenOk([](QDialog& dialog) {
    auto& sizes = Find<QComboBox>(dialog, 1012);
    sizes.lineEdit()->selectAll();
    QTest::keyClicks(&sizes, "16");
  });
  frame.RunCommand(CommandId::FontSize);
  InDialogThenOk([](QDialog& dialog) {
    auto& faces = Find<QComboBox>(dialog, 1012);
    Choose(faces, faces.currentIndex());
  });
  frame.RunCommand(CommandId::FontName);
  EXPECT_EQ(Text().m_fontSize, 16);
  EXPECT_EQ(Text().m_faceName, static_cast<const CTextObject&>(*ActivePage().Find(first)).m_faceName);
}

TEST_F(TextEditingTest, GoesOnAfterACommand) {
  Type({100, 100}, "ab");
  frame.RunCommand(CommandId::Bullet);
  EXPECT_TRUE(Text().m_listOn);
  EXPECT_EQ(Text().m_text, "ab");
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), "c");
  // Deleting the frame leaves nothing to edit.
  frame.RunCommand(CommandId::Delete);
  EXPECT_FALSE(Editor());
  EXPECT_TRUE(ActivePage().State().Objects().empty());
  ActivePage().Undo();
  EXPECT_EQ(Text().m_text, "abc");
}

TEST_F(TextEditingTest, EndsWithTheSelectionTool) {
  Type({100, 100}, "Prices");
  frame.RunCommand(CommandId::SelectionTool);
  EXPECT_FALSE(Editor());
  EXPECT_EQ(ActivePage().Selected().current, ObjectId(Text().m_id));
  frame.RunCommand(CommandId::Bold);
  EXPECT_TRUE(Text().m_bold);
}

// The rest of the text keeps its look, and typing goes on in it.
TEST_F(TextEditingTest, GivesMarkedWordsALookOfTheirOwn) {
  Type({100, 100}, "one two");
  QTest::keyClick(Editor(), Qt::Key_Left, Qt::ControlModifier | Qt::ShiftModifier);
  QTest::keyClick(Editor(), Qt::Key_B, Qt::ControlModifier);
  EXPECT_EQ(Text().m_text, "<HTML><BODY>one <STRONG>two</STRONG></BODY></HTML>");
  EXPECT_TRUE(QTest::qWaitFor([this] { return frame.Action(CommandId::Bold)->isChecked(); }));
  ASSERT_TRUE(Editor());
  EXPECT_EQ(Editor()->textCursor().selectedText(), "two");
  QTest::keyClick(Editor(), Qt::Key_Right);
  QTest::keyClicks(Editor(), "!");
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text().m_text, "<HTML><BODY>one <STRONG>two!</STRONG></BODY></HTML>");
  frame.RunCommand(CommandId::Underline);
  EXPECT_EQ(Text().m_text, "<HTML><BODY><U>one </U><STRONG><U>two!</U></STRONG></BODY></HTML>")
      << "all of it";
  for (int i = 0; i < 3; ++i) ActivePage().Undo();
  EXPECT_EQ(Text().m_text, "one two");
}

// The keys mean what one types next, and the frame is a marked-up one only as long as that shows.
TEST_F(TextEditingTest, KeysForLettersMeanWhatIsTypedNext) {
  Type({100, 100}, "Eintritt: ");
  QTest::keyClick(Editor(), Qt::Key_B, Qt::ControlModifier);
  QTest::keyClick(Editor(), Qt::Key_I, Qt::ControlModifier);
  QTest::keyClicks(Editor(), "frei");
  QTest::keyClick(Editor(), Qt::Key_I, Qt::ControlModifier);
  QTest::keyClicks(Editor(), "!");
  const QString both = "<HTML><BODY>Eintritt: <STRONG><EM>frei</EM></STRONG><STRONG>!</STRONG></BODY></HTML>";
  EXPECT_EQ(Text().m_text, both);
  for (int i = 0; i < 2; ++i) QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
  EXPECT_EQ(Text().m_text, "Eintritt: ");
  EXPECT_EQ(Text().m_textMode, TextMode::Paragraphs);
  // The same words in their usual letters are other ones.
  QTest::keyClicks(Editor(), "frei!");
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_EQ(Text().m_text, "Eintritt: frei!");

  // A key that was pressed twice, or before the caret went elsewhere, leaves all as it is.
  EditText(View(), Text().m_id, {});
  for (int i = 0; i < 2; ++i) QTest::keyClick(Editor(), Qt::Key_U, Qt::ControlModifier);
  QTest::keyClicks(Editor(), "!");
  QTest::keyClick(Editor(), Qt::Key_U, Qt::ControlModifier);
  QTest::keyClick(Editor(), Qt::Key_Home);
  QTest::keyClicks(Editor(), "A");
  EXPECT_EQ(Text().m_text, "AEintritt: frei!!");
}

TEST_F(TextEditingTest, ButtonsShowTheLettersWhereOneWrites) {
  const auto showsBold = [this](bool isBold) {
    return QTest::qWaitFor([&] { return frame.Action(CommandId::Bold)->isChecked() == isBold; }, 1000);
  };
  Type({100, 100}, "one two");
  for (const bool isBold : {true, false}) {
    QTest::keyClick(Editor(), Qt::Key_B, Qt::ControlModifier);
    EXPECT_TRUE(showsBold(isBold)) << "what is typed next";
  }
  QTest::keyClick(Editor(), Qt::Key_Left, Qt::ControlModifier | Qt::ShiftModifier);
  QTest::keyClick(Editor(), Qt::Key_B, Qt::ControlModifier);
  struct Case {
    Qt::Key key;
    Qt::KeyboardModifiers with;
    bool isBold;
  };
  for (const Case& row : {Case{Qt::Key_Home, {}, false},
                          {Qt::Key_End, {}, true},
                          {Qt::Key_Left, Qt::ShiftModifier, true},
                          {Qt::Key_Home, Qt::ShiftModifier, false},
                          {Qt::Key_End, {}, true}}) {
    QTest::keyClick(Editor(), row.key, row.with);
    EXPECT_TRUE(showsBold(row.isBold)) << row.key;
  }
  // What is written stays.
  frame.RunCommand(CommandId::Bold);
  EXPECT_TRUE(showsBold(false));
  EXPECT_EQ(Text().m_text, "<HTML><BODY>one <STRONG>two</STRONG></BODY></HTML>");
  frame.RunCommand(CommandId::TextCenter);
  QTest::keyClicks(Editor(), "!");
  EXPECT_EQ(Text().m_text, "<HTML><BODY>one <STRONG>two</STRONG>!</BODY></HTML>");
}

// Also by keys; a plain text stays one, which can run along a path.
TEST_F(TextEditingTest, WhoMarksAllWordsMeansTheFrame) {
  Type({100, 100}, "one two");
  for (const bool isOn : {true, false}) {
    QTest::keyClick(Editor(), Qt::Key_A, Qt::ControlModifier);
    QTest::keyClick(Editor(), Qt::Key_B, Qt::ControlModifier);
    EXPECT_EQ(Text().m_bold, isOn);
    EXPECT_EQ(Text().m_text, "one two");
  }
  EXPECT_TRUE(QTest::qWaitFor([this] { return frame.Action(CommandId::TextOnCircle)->isEnabled(); }));
}

TEST_F(TextEditingTest, TellsWhatBelongsToTheWholeText) {
  const auto hasTold = [this] { return frame.statusBar()->currentMessage().contains("whole text"); };
  Type({100, 100}, "one two");
  for (const CommandId command : {CommandId::Bullet, CommandId::TextCenter}) {
    frame.RunCommand(command);
    EXPECT_FALSE(hasTold()) << "nothing is marked";
  }
  QTest::keyClick(Editor(), Qt::Key_Left, Qt::ControlModifier | Qt::ShiftModifier);
  const auto setSize = [this] {
    auto& sizes = *frame.findChild<QToolBar*>("TextToolBar")->findChildren<QComboBox*>().back();
    Choose(sizes, 0);
  };
  const std::function<void()> edits[] = {[this] { frame.RunCommand(CommandId::NumberBullet); },
                                         [this] { frame.RunCommand(CommandId::TextRight); }};
  for (const auto& edit : edits) {
    frame.statusBar()->clearMessage();
    edit();
    EXPECT_TRUE(hasTold());
  }
  frame.statusBar()->clearMessage();
  frame.RunCommand(CommandId::Bold);
  setSize();
  EXPECT_FALSE(hasTold());
  EXPECT_EQ(Text().m_fontSize, 16);
  EXPECT_NE(Text().m_text.indexOf("size="), -1);
}

TEST_F(TextEditingTest, SizeBoxKeepsTheKeyboardAfterAnArrowKeyWhileOneWrites) {
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  Type({100, 100}, "one two");
  QTest::keyClick(Editor(), Qt::Key_Left, Qt::ControlModifier | Qt::ShiftModifier);
  QApplication::processEvents();
  auto& box = *frame.findChild<QToolBar*>("TextToolBar")->findChildren<QComboBox*>().back();
  QTest::mouseClick(box.lineEdit(), Qt::LeftButton);
  for (const auto key : {Qt::Key_Down, Qt::Key_Down, Qt::Key_4, Qt::Key_0, Qt::Key_Return}) {
    QTest::keyClick(QApplication::focusWidget(), key);
    QApplication::processEvents();
  }
  EXPECT_EQ(CInplaceEditor::Letters(ActivePage())->m_fontSize, 40);
  EXPECT_EQ(MarkupWords(Text().Markup()), "one two");
}

TEST_F(TextEditingTest, GivesWhatIsTypedNextItsSize) {
  EditText(View(), AddText("Concert "), {});
  Choose(*frame.findChild<QToolBar*>("TextToolBar")->findChildren<QComboBox*>().back(), 0);
  const std::optional<LetterStyle> next = CInplaceEditor::Letters(ActivePage());
  QTest::keyClicks(Editor(), "free");
  CInplaceEditor::CommitCurrent();
  const std::vector<MarkupRun> words = MarkupPart(Text().Markup(), 0, 100);
  ASSERT_EQ(words.size(), 2);
  EXPECT_EQ(Text().m_fontSize * words[0].look.size, 16);
  EXPECT_EQ(words[1].text, "free");
  EXPECT_NE(next->m_fontSize, 16);
  EXPECT_FLOAT_EQ(Text().m_fontSize * words[1].look.size, next->m_fontSize);
}

TEST_F(TextEditingTest, RedoLeavesWhatWasJustTyped) {
  const ObjectId id = AddText("one");
  for (const int size : {40, 30}) SetTextSize(ActivePage(), size);
  EditText(View(), id, {});
  for (int i = 0; i < 2; ++i) {
    QTest::keyClicks(Editor(), "!");
    QTest::keyClick(Editor(), Qt::Key_Y, Qt::ControlModifier);
    EXPECT_EQ(Text().m_text, QString("one!"));
    // What could come back before is gone with the next letter.
    for (int back = 0; back < 2; ++back) QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(Text().m_text, "one");
  }
}

// An arrow key leads to that end of what is marked, whichever way the words run.
TEST_F(TextEditingTest, LeavesMarkedWordsAtTheirEnds) {
  for (const char* words :
       {"one two three", "\u05D0\u05D1\u05D2 \u05D3\u05D4\u05D5 \u05D6\u05D7\u05D8\u05D9\u05DA"}) {
    const bool runsLeft = QString::fromUtf8(words).isRightToLeft();
    const ObjectId id = AddText(QString::fromUtf8(words));
    for (const Qt::Key key : {Qt::Key_Left, Qt::Key_Right}) {
      EditText(View(), id, {});
      QTextCursor cursor = Editor()->textCursor();
      cursor.setPosition(4);
      cursor.setPosition(7, QTextCursor::KeepAnchor);
      Editor()->setTextCursor(cursor);
      QTest::keyClick(Editor(), key);
      EXPECT_EQ(Editor()->textCursor().position(), (key == Qt::Key_Left) == runsLeft ? 7 : 4) << words;
    }
  }
}

TEST_F(TextEditingTest, CopiesNoBreakBlanks) {
  const QString words = QString::fromUtf8("10\u00A0h\u202F! ");
  const ObjectId id = AddText(words);
  EditText(View(), id, {});
  Editor()->selectAll();
  Editor()->copy();
  EXPECT_EQ(QGuiApplication::clipboard()->text(), words);
  Editor()->moveCursor(QTextCursor::End);
  Editor()->paste();
  EXPECT_EQ(Text().m_text, words + words);
}

TEST_F(TextEditingTest, ANewFrameIsPulledAsItShows) {
  for (const char* words : {"", "new"}) {
    Type({100, 100}, words);
    const float y = ToFloat(Text().m_rect).Centre().y;
    Drag({402, y}, {452, y});
    const auto* text = ActivePage().Current<CTextObject>();
    ASSERT_TRUE(text);
    EXPECT_EQ(text->m_rect.Width(), 350);
    frame.RunCommand(CommandId::Delete);
  }
}

// Else what is typed next takes its place.
TEST_F(TextEditingTest, AClickThatTremblesMarksNoLetter) {
  AddText("some words that are long enough");
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({200, 110}));
  for (float x = 110; x < 130; x += 2) {
    Drag({x, 110}, {x + 3, 110});
    EXPECT_FALSE(Editor()->textCursor().hasSelection()) << x;
  }
  Drag({110, 110}, {160, 110});
  EXPECT_TRUE(Editor()->textCursor().hasSelection());
}

TEST_F(TextEditingTest, MarksWordsAndParagraphsByClicks) {
  EditText(View(), AddText("one two\r\nthree four\r\nfive"), {});
  const PointF at = CaretPlaces(Text().PlaceText({})).CaretAt({11}).Bounds().Centre();
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At(at));
  EXPECT_EQ(Editor()->textCursor().selectedText(), "three");
  Click(at);
  EXPECT_EQ(Editor()->textCursor().selectedText(), "three four");
  Click(at);
  EXPECT_FALSE(Editor()->textCursor().hasSelection());
}

TEST_F(TextEditingTest, MarksNumbersAndShortFormsWhole) {
  for (const char* word : {"12.50", "12,50", "1.500", "don't"}) {
    EditText(View(), AddText(QStringLiteral("at %1, or").arg(QLatin1String(word))), {});
    for (const qsizetype place : {4, 7}) {
      const PointF at = CaretPlaces(Text().PlaceText({})).CaretAt({place}).Bounds().Centre();
      QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At(at));
      EXPECT_EQ(Editor()->textCursor().selectedText(), word) << place;
    }
    QTest::keyClick(Editor(), Qt::Key_Left, Qt::ControlModifier);
    EXPECT_EQ(Editor()->textCursor().position(), 3);
    QTest::keyClick(Editor(), Qt::Key_Right, Qt::ControlModifier);
    EXPECT_GE(Editor()->textCursor().position(), 8);
  }
  EditText(View(), AddText({}), {});
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({200, 150}));
  EXPECT_EQ(Editor()->textCursor().position(), 0);
}

TEST_F(TextEditingTest, TheMenuMeansThePlaceOrTheMarkedWords) {
  EditText(View(), AddText("one two"), {});
  const auto click = [this](qsizetype place) {
    const PointF at = CaretPlaces(Text().PlaceText({})).CaretAt({place}).Bounds().Centre();
    QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At(at));
    return Editor()->textCursor();
  };
  EXPECT_EQ(click(2).position(), 2);
  QTest::keyClick(Editor(), Qt::Key_Right, Qt::ControlModifier | Qt::ShiftModifier);
  EXPECT_EQ(click(3).selectedText(), "e ");
  EXPECT_FALSE(click(6).hasSelection());
  EXPECT_EQ(click(6).position(), 6);
}

// On the page, the same keys resize the frame.
TEST_F(TextEditingTest, MovesByParagraphs) {
  EditText(View(), AddText("one\r\ntwo\r\nthree"), {});
  const auto press = [&](Qt::Key key) {
    QTest::keyClick(Editor(), key, Qt::ControlModifier);
    return Editor()->textCursor().position();
  };
  const std::pair<Qt::Key, int> presses[] = {{Qt::Key_Up, 8},   {Qt::Key_Up, 4},    {Qt::Key_Up, 0},
                                             {Qt::Key_Up, 0},   {Qt::Key_Left, 0},  {Qt::Key_Down, 4},
                                             {Qt::Key_Down, 8}, {Qt::Key_Down, 13}, {Qt::Key_Down, 13}};
  for (const auto& [key, position] : presses) EXPECT_EQ(press(key), position);
  EXPECT_EQ(Text().m_rect, (Rect{100, 100, 400, 200}));
}

TEST_F(TextEditingTest, MovesByWhatTheViewShows) {
  EditText(View(), AddText(QString("line\r\n").repeated(200)), {});
  QTest::keyClick(Editor(), Qt::Key_Home, Qt::ControlModifier);
  const auto caret = [&] { return Editor()->textCursor().position(); };
  const float lineHeight = MeasureText(Text().TextFont(), "hq").height;
  const int lines = static_cast<int>(View().PageLength(View().viewport()->height()) / lineHeight);
  QTest::keyClick(Editor(), Qt::Key_PageDown);
  EXPECT_GT(caret(), 5 * lines / 2);
  EXPECT_LT(caret(), 5 * lines);
  QTest::keyClick(Editor(), Qt::Key_PageUp);
  EXPECT_EQ(caret(), 0);
  const PointF corner = View().ToPage({0, 0});
  QTest::keyClick(Editor(), Qt::Key_A, Qt::ControlModifier);
  EXPECT_EQ(View().ToPage({0, 0}), corner);
  for (int i = 0; i < 200; ++i) QTest::keyClick(Editor(), Qt::Key_PageDown);
  EXPECT_EQ(caret(), 1000);
}

// In another text, which may be plain until then, and taken back like all that is typed. Others get HTML.
TEST_F(TextEditingTest, CopiesTheLooksOfWords) {
  const ObjectId source = AddText({});
  {
    EditStep step(ActivePage());
    step.Modify<CTextObject>(source).SetMarkup(
        "<HTML><BODY>one <STRONG>two</STRONG>\r\n<FONT color=#ff0000>three</FONT></BODY></HTML>");
    step.Commit();
  }
  const ObjectId target = AddText("four five", {100, 300, 400, 400});
  const auto copy = [&](int from, int to) {
    EditText(View(), source, {});
    QTextCursor cursor = Editor()->textCursor();
    cursor.setPosition(from);
    cursor.setPosition(to, QTextCursor::KeepAnchor);
    Editor()->setTextCursor(cursor);
    Editor()->copy();
    EditText(View(), target, {});
    QTest::keyClick(Editor(), Qt::Key_Home, Qt::ControlModifier);
  };
  copy(0, 2);
  Editor()->paste();
  EXPECT_EQ(Text().m_text, "onfour five") << "words like all others are typed";
  copy(4, 13);
  const QMimeData* data = QGuiApplication::clipboard()->mimeData();
  EXPECT_EQ(data->text(), "two\nthree");
  EXPECT_TRUE(data->html().contains("<STRONG>two</STRONG><BR><FONT color=#ff0000>three"));
  Editor()->paste();
  QTest::keyClicks(Editor(), "!");
  const QString pasted =
      "<HTML><BODY><STRONG>two</STRONG>\r\n<FONT color=#ff0000>three!</FONT>onfour five</BODY></HTML>";
  EXPECT_EQ(Text().m_text, pasted);
  for (int i = 0; i < 2; ++i) QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
  EXPECT_EQ(Text().m_text, "onfour five");
  EXPECT_EQ(Editor()->textCursor().position(), 0);
  for (int i = 0; i < 2; ++i) QTest::keyClick(Editor(), Qt::Key_Y, Qt::ControlModifier);
  EXPECT_EQ(Text().m_text, pasted);
  copy(2, 5);
  Editor()->paste();
  EXPECT_TRUE(Text().m_text.startsWith("<HTML><BODY>e <STRONG>ttwo</STRONG>"));
  // The dialog for formatted texts takes and gives them, too, and so does a new text.
  InDialogThenOk([](QDialog& dialog) {
    auto& text = Find<QTextEdit>(dialog, 1828);
    text.selectAll();
    text.paste();
    text.selectAll();
    text.copy();
  });
  frame.RunCommand(CommandId::FormattedText);
  EXPECT_EQ(Text().m_text, "<HTML><BODY>e <STRONG>t</STRONG></BODY></HTML>");
  Editor()->paste();
  EXPECT_EQ(Text().m_text, "<HTML><BODY>e <STRONG>t</STRONG>e <STRONG>t</STRONG></BODY></HTML>");
  QTest::keyClick(Editor(), Qt::Key_Escape);
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(Text().m_text, "<HTML><BODY>e <STRONG>t</STRONG></BODY></HTML>");
}

TEST_F(TextEditingTest, GoesOnAfterAClickInAPane) {
  Pane* layers = frame.ShowPane(PaneId::Layers);
  Type({100, 100}, "ab");
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  QTest::mouseClick(layers->findChild<QWidget*>("1081"), Qt::LeftButton);
  ActivePage().Undo();
  EXPECT_EQ(Text().m_text, "ab") << "the text was stored before";
  ActivePage().Redo();
  QTest::keyClicks(QApplication::focusWidget(), "c");
  EXPECT_EQ(Text().m_text, "abc");
  // There the keyboard is the page's again as soon as the text is gone.
  QTest::mouseClick(layers->findChild<QWidget*>("1081"), Qt::LeftButton);
  ActivePage().SelectNone();
  EXPECT_FALSE(Editor());
  EXPECT_TRUE(View().hasFocus());
}

TEST_F(TextEditingTest, GoesOnWhereTheScrollBarsLead) {
  Type({100, 100}, "ab");
  QTest::keyClick(Editor(), Qt::Key_Left);
  View().SetZoom(4);
  View().ScrollIntoView(Text().m_rect);
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  for (QScrollBar* bar : {View().verticalScrollBar(), View().horizontalScrollBar()}) {
    const int before = bar->value();
    QTest::mouseClick(bar, Qt::LeftButton, {}, {bar->width() * 9 / 10, bar->height() * 9 / 10});
    QCoreApplication::processEvents();
    EXPECT_GT(bar->value(), before);
    ASSERT_TRUE(Editor() && Editor()->hasFocus());
  }
  QTest::keyClicks(Editor(), "-");
  EXPECT_EQ(Text().m_text, "a-b");
}

TEST_F(TextEditingTest, GoesOnAfterADialogOfAPane) {
  Type({100, 100}, "one two");
  QTest::keyClick(Editor(), Qt::Key_Left, Qt::ControlModifier | Qt::ShiftModifier);
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  auto* strip = frame.findChild<CShapeParameterDlg*>();
  InDialogThenOk([](QDialog& dialog) {
    QTest::qWait(10);
    static_cast<QColorDialog&>(dialog).setCurrentColor(Qt::red);
  });
  QTest::mouseClick(strip, Qt::LeftButton, {}, {strip->width() / 88 * 5 / 2, 10});
  EXPECT_EQ(Text().m_text, "<HTML><BODY>one <FONT color=#ff0000>two</FONT></BODY></HTML>");
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), "2");
  EXPECT_EQ(Text().m_text, "<HTML><BODY>one <FONT color=#ff0000>2</FONT></BODY></HTML>");
}

// The pane's title takes the keyboard for a moment.
TEST_F(TextEditingTest, GoesOnWhileAPaneIsMoved) {
  frame.RunCommand(CommandId::StrokeStyle);
  auto* pane = frame.findChild<QDockWidget*>("StrokePane");
  pane->setFloating(true);
  frame.activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  Type({100, 100}, "ab");
  QTest::keyClick(Editor(), Qt::Key_Left);
  pane->activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(pane));
  ASSERT_TRUE(QTest::qWaitFor([this] { return Editor() && Editor()->hasFocus(); }));
  QTest::keyClicks(Editor(), "-");
  EXPECT_EQ(Text().m_text, "a-b");
}

TEST_F(TextEditingTest, GoesOnAfterASearchThatWasGivenUp) {
  frame.activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  Type({100, 100}, "ab");
  QTest::keyClick(Editor(), Qt::Key_Left);
  frame.RunCommand(CommandId::Search);
  auto* dialog = frame.findChild<CSearchPhotoDialog*>();
  ASSERT_TRUE(QTest::qWaitForWindowActive(dialog));
  QTest::qWait(10);
  QTest::keyClick(dialog, Qt::Key_Escape);
  frame.activateWindow();
  ASSERT_TRUE(QTest::qWaitFor([this] { return Editor() && Editor()->hasFocus(); }));
  QTest::keyClicks(Editor(), "-");
  EXPECT_EQ(Text().m_text, "a-b");
}

TEST_F(TextEditingTest, DeleteAndSelectAllMeanTheWords) {
  AddShape({500, 500, 600, 600});
  Type({100, 100}, "one two");
  QTest::keyClick(Editor(), Qt::Key_Left, Qt::ControlModifier | Qt::ShiftModifier);
  const auto run = [this](CommandId id) {
    frame.RunCommand(id);
    QCoreApplication::processEvents();
  };
  run(CommandId::Delete);
  EXPECT_EQ(Text().m_text, "one ");
  run(CommandId::Cut);
  ASSERT_TRUE(Editor()) << "a caret alone takes nothing";
  run(CommandId::SelectAll);
  EXPECT_EQ(ActivePage().Selected().ids.size(), 1);
  run(CommandId::Delete);
  EXPECT_EQ(Text().m_text, "");
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
}

TEST_F(TextEditingTest, EndsWithItsPage) {
  frame.RunCommand(CommandId::AddPage);
  Type({100, 100}, "gone");
  frame.Document().RemovePage(frame.Document().ActiveIndex());
  EXPECT_FALSE(Editor());
  CInplaceEditor::CommitCurrent();
}

TEST_F(TextEditingTest, TypesIntoTheMiddleAndTakesAllBack) {
  AddText("one two three");
  // The caret goes between the letters that were clicked.
  const CaretPlaces places(Text().PlaceText({}));
  const PointF at = places.CaretAt({5}).Bounds().Centre();
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At(at));
  ASSERT_TRUE(Editor());
  EXPECT_EQ(Editor()->textCursor().position(), 5);
  QTest::keyClicks(Editor(), "X");
  frame.RunCommand(CommandId::TextRight);
  QTest::keyClicks(Editor(), "YZ");
  EXPECT_EQ(Text().m_text, "one tXYZwo three");
  EXPECT_EQ(Text().m_alignment, ParagraphAlign::Right);
  const auto now = [&] { return Text().m_text + (Text().m_alignment == ParagraphAlign::Right ? "*" : ""); };
  QStringList back, forth;
  for (int i = 0; i < 3; ++i) {
    QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier);
    back += now();
  }
  EXPECT_EQ(back, QStringList({"one tXwo three*", "one tXwo three", "one two three"}));
  frame.RunCommand(CommandId::Redo);
  forth += now();
  QTest::keyClick(Editor(), Qt::Key_Y, Qt::ControlModifier);
  forth += now();
  QTest::keyClick(Editor(), Qt::Key_Z, Qt::ControlModifier | Qt::ShiftModifier);
  forth += now();
  EXPECT_EQ(forth, QStringList({"one tXwo three", "one tXwo three*", "one tXYZwo three*"}));

  // A click elsewhere in the text moves the caret, one beside it ends the typing.
  Click(CaretPlaces(Text().PlaceText({})).CaretAt({1}).Bounds().Centre());
  ASSERT_TRUE(Editor());
  EXPECT_EQ(Editor()->textCursor().position(), 1);
  Click({700, 700});
  EXPECT_FALSE(Editor());
}

// While somebody types, the page looks as it will be printed.
TEST_F(TextEditingTest, ShowsWhatWillBePrinted) {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  auto turned = std::make_unique<CTextObject>();
  turned->m_text = "Some words in a turned frame";
  turned->m_rect = {100, 100, 250, 200};
  turned->m_rotation = 30;
  turned->m_dropCapLines = 1;
  turned->m_alignment = ParagraphAlign::Justify;
  objects.push_back(std::move(turned));
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = "ARCH";
  art->m_fillOn = true;
  art->m_textArtStyle = TextArtStyle::Envelope;
  art->m_textArtSubStyle = 21;
  art->m_rect = {150, 150, 160, 160};
  objects.push_back(std::move(art));
  auto table = std::make_unique<CTableObject>(TableShape::kPlainTable, 2, 2, Rect{100, 100, 300, 200});
  table->Cell(0, 0).text = "cell";
  objects.push_back(std::move(table));
  const std::array line{Point{100, 100}, Point{300, 200}};
  auto label = std::make_unique<CConnector>(ConnectorKind::Arrow, line);
  label->m_labelText = "slanted";
  label->MeasureLabel();
  objects.push_back(std::move(label));

  const auto picture = [&] {
    View().WaitForPicture();
    QImage image(View().viewport()->size(), QImage::Format_RGB32);
    View().viewport()->render(&image, {}, {}, QWidget::DrawWindowBackground);
    return image;
  };
  for (std::unique_ptr<CDiagramObject>& object : objects) {
    EditStep step(ActivePage());
    const ObjectId id = step.Add(std::move(object)).m_id;
    step.Commit();
    const auto owner = [&]() -> const CDiagramObject& { return *ActivePage().Find(id); };
    for (const double zoom : {0.5, 1.0, 4.0}) {
      View().SetZoom(zoom);
      const TextId text = owner().Texts().front().id;
      const VectorPath caret = CaretPlaces(owner().PlaceText(text)).CaretAt({2});
      View().ScrollIntoView(Covering(caret.Bounds()).Inflated(20, 20));
      QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At(caret.Bounds().Centre()));
      ASSERT_TRUE(Editor()) << static_cast<int>(owner().m_objectKind) << " " << zoom;
      EXPECT_EQ(Editor()->textCursor().position(), 2);
      QTest::keyClicks(Editor(), "xy");
      const QImage typing = picture();
      QTest::keyClick(Editor(), Qt::Key_Escape);
      EXPECT_EQ(owner().Texts().front().words.mid(2, 2), "xy");
      EXPECT_EQ(picture(), typing) << static_cast<int>(owner().m_objectKind) << " " << zoom;
    }
    ActivePage().Reset(std::make_shared<const PageState>());
  }
}

TEST_F(TextEditingTest, SearchesAndReplaces) {
  AddText("A cat and another Cat");
  AddText("no such animal");
  frame.RunCommand(CommandId::Search);
  auto* dialog = frame.findChild<CSearchPhotoDialog*>();
  ASSERT_TRUE(dialog && dialog->isVisible());
  const auto find = [&](const char* id) { return dialog->findChild<QWidget*>(id); };
  EXPECT_FALSE(find("1133")->isEnabled());
  QTest::keyClicks(find("1018"), "cat");
  QTest::mouseClick(find("553"), Qt::LeftButton);
  EXPECT_EQ(ActivePage().Current(), ActivePage().State().Objects()[0].get());
  QTest::mouseClick(find("1390"), Qt::LeftButton);
  QTest::keyClicks(find("1133"), "dog");
  QTest::mouseClick(find("1"), Qt::LeftButton);
  EXPECT_FALSE(dialog->isVisible());
  EXPECT_EQ(static_cast<const CTextObject&>(*ActivePage().State().Objects()[0]).m_text,
            "A dog and another dog");
  // An earlier search is never put in, but Down gives it.
  frame.RunCommand(CommandId::Search);
  QTest::keyClick(find("1018"), Qt::Key_Down);
  EXPECT_EQ(static_cast<QComboBox*>(find("1018"))->currentText(), "cat");
  QTest::mouseClick(find("1"), Qt::LeftButton);
  // The list has it once.
  EXPECT_EQ(static_cast<QComboBox*>(find("1018"))->count(), 1);
  frame.RunCommand(CommandId::Search);
  QTest::keyClicks(find("1018"), "ca");
  EXPECT_EQ(static_cast<QComboBox*>(find("1018"))->currentText(), "ca");
}

TEST_F(TextEditingTest, SearchGoesOnWhereSomebodyWrites) {
  AddText("The cat sat on a very very very good mat");
  frame.RunCommand(CommandId::Search);
  auto* dialog = frame.findChild<CSearchPhotoDialog*>();
  const auto find = [&](const char* id) { return dialog->findChild<QWidget*>(id); };
  const auto marked = [&] { return Editor()->textCursor().selectionStart(); };
  QTest::keyClicks(find("1018"), "very");
  QTest::mouseClick(find("1"), Qt::LeftButton);
  ASSERT_TRUE(Editor());
  EXPECT_EQ(marked(), 17);
  QTest::keyClick(Editor(), Qt::Key_Delete);
  QTest::keyClick(Editor(), Qt::Key_F3);
  EXPECT_EQ(marked(), 18) << "the next one, though it has come nearer";
  QTest::keyClicks(Editor(), "not very");
  QTest::keyClick(Editor(), Qt::Key_F3);
  EXPECT_EQ(marked(), 27) << "not what was just typed";
  // Another word is looked for from the beginning on.
  frame.RunCommand(CommandId::Search);
  QTest::keyClicks(find("1018"), "cat");
  QTest::mouseClick(find("553"), Qt::LeftButton);
  dialog->reject();
  EXPECT_EQ(marked(), 4);
}

TEST_F(TextEditingTest, EnterGoesOnToTheNextMatchAndLeavesTheWords) {
  AddText("a cat, a cat and a cat");
  frame.RunCommand(CommandId::Search);
  auto* dialog = frame.findChild<CSearchPhotoDialog*>();
  ASSERT_TRUE(QTest::qWaitForWindowActive(dialog));
  QTest::keyClicks(dialog->focusWidget(), "cat");
  for (const Qt::Key next : {Qt::Key_F3, Qt::Key_Return}) QTest::keyClick(dialog->focusWidget(), next);
  QTest::keyClick(dialog, Qt::Key_Escape);
  ASSERT_TRUE(Editor());
  EXPECT_EQ(Editor()->textCursor().selectionStart(), 9);
  EXPECT_EQ(Text().m_text, "a cat, a cat and a cat");
  // All are replaced by one.
  frame.RunCommand(CommandId::Search);
  const auto find = [&](const char* id) { return dialog->findChild<QWidget*>(id); };
  QTest::keyClicks(find("1018"), "cat");
  QTest::mouseClick(find("1390"), Qt::LeftButton);
  QTest::keyClicks(find("1133"), "dog");
  QTest::keyClick(find("1133"), Qt::Key_Return);
  EXPECT_FALSE(dialog->isVisible());
  EXPECT_EQ(Text().m_text, "a dog, a dog and a dog");
}

TEST_F(TextEditingTest, SearchHasTheKeyboardAfterItsMessage) {
  frame.RunCommand(CommandId::Search);
  auto* dialog = frame.findChild<CSearchPhotoDialog*>();
  ASSERT_TRUE(QTest::qWaitForWindowActive(dialog));
  QTest::keyClicks(dialog->findChild<QWidget*>("1018"), "cat");
  InDialogThenOk([](QDialog&) {});
  QTest::mouseClick(dialog->findChild<QWidget*>("553"), Qt::LeftButton);
  EXPECT_TRUE(QTest::qWaitForWindowActive(dialog));
}

// It shows as marked, so keys have to mean it.
TEST_F(TextEditingTest, WhatWasFoundIsWrittenIn) {
  AddText("the cat sat on the cat");
  frame.RunCommand(CommandId::AddPage);
  AddText("a cat");
  frame.Document().SetActivePage(0);
  frame.RunCommand(CommandId::Search);
  auto* dialog = frame.findChild<CSearchPhotoDialog*>();
  const auto find = [&](const char* id) { return dialog->findChild<QWidget*>(id); };
  QTest::keyClicks(find("1018"), "cat");
  QTest::mouseClick(find("553"), Qt::LeftButton);
  EXPECT_FALSE(Editor());
  dialog->reject();
  for (const char* text : {"the dog sat on the cat", "the dog sat on the dog", "a dog"}) {
    ASSERT_TRUE(Editor());
    QTest::keyClicks(Editor(), "dog");
    EXPECT_EQ(Text().m_text, text);
    if (frame.Document().ActiveIndex() == 0) QTest::keyClick(Editor(), Qt::Key_F3);
  }
  QTest::keyClick(Editor(), Qt::Key_Escape);
  EXPECT_FALSE(Editor());
  // What is locked is only shown.
  frame.RunCommand(CommandId::Lock);
  frame.RunCommand(CommandId::Search);
  QTest::keyClicks(find("1018"), "dog");
  QTest::mouseClick(find("1"), Qt::LeftButton);
  EXPECT_FALSE(Editor());
  EXPECT_TRUE(View().viewport()->findChild<QWidget*>("WordMark"));
}

TEST_F(TextEditingTest, LettersAndBlanksGoOnWithTheSelectedText) {
  AddText("alpha beta");
  QTest::keyClicks(&View(), " ");
  ASSERT_TRUE(Editor());
  QTest::keyClicks(Editor(), "gamma");
  EXPECT_EQ(Text().m_text, "alpha beta gamma");
  QTest::keyClick(Editor(), Qt::Key_Escape);
  AddText({});
  QTest::keyClicks(&View(), " ");
  EXPECT_FALSE(Editor());
}

TEST_F(TextEditingTest, SpellingCheckChangesAllAtOnce) {
  AddText("teh cat wrold teh end");
  frame.RunCommand(CommandId::AddPage);
  AddText("and teh next page");
  frame.Document().SetActivePage(0);
  const auto text = [&](int page) {
    return static_cast<const CTextObject&>(*frame.Document().PageAt(page).State().Objects()[0]).m_text;
  };
  {
    CSpellCheckDlg dialog(frame, std::make_unique<Speller>());
    dialog.show();
    QTest::keyClicks(&Find<QLineEdit>(dialog, 1801), "the");
    for (auto* button : dialog.findChildren<QAbstractButton*>())
      if (button->text() == "Change All") button->click();
    EXPECT_EQ(Find<QLineEdit>(dialog, 1801).text(), "world") << "the next one";
  }
  EXPECT_EQ(text(0), "the cat wrold the end");
  EXPECT_EQ(text(1), "and the next page");
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(text(0), "teh cat wrold teh end");
  EXPECT_EQ(text(1), "and teh next page");
}

TEST_F(TextEditingTest, SpellingCheckPassesByTheNameThatItWroteInAllPlaces) {
  AddText("Maier and Maier saw Maier wrold");
  CSpellCheckDlg dialog(frame, std::make_unique<Speller>());
  dialog.show();
  QTest::keyClicks(&Find<QLineEdit>(dialog, 1801), "Maier-Meyersson");
  for (auto* button : dialog.findChildren<QAbstractButton*>())
    if (button->text() == "Change All") button->click();
  EXPECT_EQ(Find<QLineEdit>(dialog, 1801).text(), "world");
}

TEST_F(TextEditingTest, SpellingCheckLeavesItsWordInSight) {
  AddText("Teh wrold wrnog");
  CSpellCheckDlg dialog(frame, std::make_unique<Speller>());
  dialog.show();
  const RectF word = CaretPlaces(Text().PlaceText({})).AreaOf(4, 9).Bounds();
  const QPoint shown = View().viewport()->mapToGlobal(At(word.Centre()));
  dialog.move(shown - QPoint(50, 50));
  ASSERT_TRUE(dialog.frameGeometry().contains(shown));
  QTest::keyClick(&Find<QLineEdit>(dialog, 1801), Qt::Key_Return);
  EXPECT_FALSE(dialog.frameGeometry().contains(shown));
  EXPECT_TRUE(View().screen()->availableGeometry().contains(dialog.frameGeometry()));
  // Its buttons stay where they are clicked, and the page moves instead.
  dialog.move(shown - QPoint(50, 50));
  dialog.setAttribute(Qt::WA_UnderMouse);
  QTest::keyClick(&Find<QLineEdit>(dialog, 1801), Qt::Key_Return);
  EXPECT_EQ(dialog.pos(), shown - QPoint(50, 50));
  const RectF next = CaretPlaces(Text().PlaceText({})).AreaOf(10, 15).Bounds();
  EXPECT_FALSE(dialog.frameGeometry().contains(View().viewport()->mapToGlobal(At(next.Centre()))));
}

TEST_F(TextEditingTest, SpellingCheckTakesTypedWordsAfterClicks) {
  AddText("Teh end of teh wrold");
  CSpellCheckDlg dialog(frame, std::make_unique<Speller>());
  dialog.show();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&dialog));
  auto* suggestions = dialog.findChild<QListWidget*>();
  const QListWidgetItem* the =
      suggestions->findItems("The", Qt::MatchExactly | Qt::MatchCaseSensitive).front();
  suggestions->scrollToItem(the);
  QTest::mouseClick(suggestions->viewport(), Qt::LeftButton, {}, suggestions->visualItemRect(the).center());
  for (const char* clicked : {"Change", "Ignore"})
    for (auto* button : dialog.findChildren<QAbstractButton*>())
      if (button->text() == clicked) QTest::mouseClick(button, Qt::LeftButton);
  QTest::keyClicks(dialog.focusWidget(), "world");
  QTest::keyClick(dialog.focusWidget(), Qt::Key_Return);
  EXPECT_EQ(Text().m_text, "The end of teh world");
}

TEST_F(TextEditingTest, SpellingCheckGoesOnByArrowsFromTheSuggestionThatWasClicked) {
  AddText("Maier");
  CSpellCheckDlg dialog(frame, std::make_unique<Speller>());
  dialog.show();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&dialog));
  auto* suggestions = dialog.findChild<QListWidget*>();
  ASSERT_GT(suggestions->count(), 2);
  QTest::mouseClick(suggestions->viewport(), Qt::LeftButton, {},
                    suggestions->visualItemRect(suggestions->item(1)).center());
  QTest::keyClick(dialog.focusWidget(), Qt::Key_Down);
  EXPECT_EQ(Find<QLineEdit>(dialog, 1801).text(), suggestions->item(2)->text());
}

TEST_F(TextEditingTest, SpellingCheckIsUsedByKeysAlone) {
  const QTemporaryDir folder;
  const LibraryRoots before = CurrentLibraryRoots();
  CurrentLibraryRoots().user = folder.path();
  Speller().Learn("Kowalski");
  const ObjectId first = AddText("Teh end"), written = AddText("More");
  CSpellCheckDlg dialog(frame, std::make_unique<Speller>());
  dialog.show();
  auto& word = Find<QLineEdit>(dialog, 1801);
  QTest::keyClicks(&word, "The");
  QTest::keyClick(&word, Qt::Key_Return);
  EXPECT_EQ(static_cast<const CTextObject&>(*ActivePage().Find(first)).m_text, "The end");
  EXPECT_EQ(ActivePage().Selected().current, written) << "one goes on there";
  InDialogThenOk([](QDialog& words) { QTest::keyClicks(&Find<QPlainTextEdit>(words, 1133), "Nowak"); });
  Find<QAbstractButton>(dialog, 1802).click();
  EXPECT_EQ(Speller::OwnWords(), QStringList({"Nowak", "Kowalski"})) << "those of before stay";
  QTest::keyClick(&dialog, Qt::Key_Return);
  EXPECT_FALSE(dialog.isVisible());
  CurrentLibraryRoots() = before;
}

TEST_F(TextEditingTest, RunsTheCommandsOfTheTextMenu) {
  const ObjectId id = AddText("Some words");
  const auto text = [&]() -> const CTextObject& {
    return static_cast<const CTextObject&>(*ActivePage().Find(id));
  };
  using enum CommandId;
  const auto run = [&](std::initializer_list<CommandId> commands) {
    for (const CommandId command : commands) frame.RunCommand(command);
  };
  run({Italic, Underline, TextCenter});
  EXPECT_TRUE(text().m_italic && text().m_underline);
  EXPECT_EQ(text().m_alignment, ParagraphAlign::Centre);
  run({HyphenateLeft});
  EXPECT_TRUE(text().m_alignment == ParagraphAlign::Left && text().m_hyphenation);
  ChangeSettings([](Settings& settings) { settings.hyphenationLetters = 5; });
  run({HyphenateLeft});
  EXPECT_EQ(text().m_fewestDivided, 5) << "as the options say now";
  ChangeSettings([](Settings& settings) { settings = {}; });
  run({IncreaseLineSpacing, IncreaseLineSpacing, IncreaseLineSpacing, IncreaseLineSpacing,
       IncreaseLineSpacing});
  EXPECT_EQ(text().m_lineSpacing, 3);
  run({DecreaseLineSpacing, IncreaseParagraphSpace, IncreaseParagraphSpace, DecreaseParagraphSpace});
  EXPECT_EQ(text().m_lineSpacing, 2.5f);
  EXPECT_EQ(text().m_paragraphSpacing, 1);
  run({DecreaseParagraphSpace, DecreaseParagraphSpace});
  EXPECT_FALSE(text().m_paragraphSpacingOn);
  run({BulletTick});
  EXPECT_TRUE(text().m_listOn && text().m_listKind == ListKind::Signs && text().m_listStyle == 8);
  // Without a sunk letter there is nothing to move.
  run({FirstLetterWiderGap, SinkMoreRows, SinkMoreRows, FirstLetterWiderGap, SinkFewerRows, FirstLetterLeft});
  EXPECT_EQ(text().m_dropCapGap, 2);
  EXPECT_EQ(text().m_dropCapLines, 1);
  EXPECT_EQ(text().m_dropCapOffsetX, -2);
  run({SemicircleClockwise});
  EXPECT_TRUE(text().m_textMode == TextMode::ArcText && text().m_arcKind == ArcKind::HalfCircleClockwise);
  run({NoTextPath});
  EXPECT_TRUE(text().m_textMode == TextMode::Paragraphs && text().m_arcKind == ArcKind::None);
}

TEST_F(TextEditingTest, WrapsAroundWhatIsSelectedWithTheText) {
  const ObjectId text = AddText("Some words");
  const ObjectId picture = AddShape({150, 120, 200, 160}), distant = AddShape({500, 500, 600, 600});
  const auto& frameOf = [&]() -> const CTextObject& {
    return static_cast<const CTextObject&>(*ActivePage().Find(text));
  };
  ActivePage().Select(Selection{{text, distant}, text});
  frame.RunCommand(CommandId::WrapMiddleLeft);
  EXPECT_TRUE(frameOf().m_pictures.empty());
  ActivePage().Select(Selection{{text, picture}, picture});
  frame.RunCommand(CommandId::WrapMiddleLeft);
  const auto room = [&](PictureWrapMode mode, const Rect& rect) {
    return std::vector<PictureRoom>{{mode, rect, picture}};
  };
  EXPECT_EQ(frameOf().m_pictures, room(PictureWrapMode::MiddleLeft, {150, 120, 200, 160}));
  frame.RunCommand(CommandId::WrapUpperLeft);
  EXPECT_EQ(RectOf(picture), (Rect{100, 100, 150, 140}));
  EXPECT_EQ(frameOf().m_pictures, room(PictureWrapMode::UpperLeft, {100, 100, 150, 140}));
  ActivePage().Undo();
  EXPECT_EQ(RectOf(picture), (Rect{150, 120, 200, 160}));
  // The room stays where the picture is.
  Drag({175, 140}, {185, 160});
  EXPECT_EQ(RectOf(picture), (Rect{160, 140, 210, 180}));
  EXPECT_EQ(frameOf().m_pictures, room(PictureWrapMode::MiddleLeft, RectOf(picture)));
}
