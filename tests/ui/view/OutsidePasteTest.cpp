#include <QApplication>
#include <QClipboard>

#include "BroughtCopy.h"
#include "ViewFixture.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/text/TextObject.h"
#include "view/InplaceEditor.h"
#include "view/tools/TextTool.h"

namespace {

class OutsidePasteTest : public ViewTest {
protected:
  void Copy(const char* name) {
    QApplication::clipboard()->setMimeData(BroughtCopy(QLatin1String(name)).release());
    QApplication::processEvents();
  }
  void Paste() {
    frame.RunCommand(CommandId::Paste);
    QApplication::processEvents();
    CInplaceEditor::CommitCurrent();
  }
  // Of the first object, above which the others lie.
  QString Words() {
    QStringList words;
    for (const ObjectText& text : ActivePage().State().Objects()[0]->Texts()) words += text.words;
    return words.join(u'\n');
  }
  void StartAgain() {
    while (ActivePage().CanUndo()) ActivePage().Undo();
    ASSERT_TRUE(ActivePage().State().Objects().empty());
  }
};

bool IsOfWords(const BroughtCopyRow& row) {
  return row.words && !QLatin1String(row.onPage).startsWith(QLatin1String("drawing"));
}

}  // namespace

TEST_F(OutsidePasteTest, KeysPutPicturesOnThePageWhileTyping) {
  const ObjectId shape = AddShape({100, 100, 300, 200});
  EditText(View(), shape, {});
  Copy("chromium-image");
  QTest::keyClick(CInplaceEditor::Current(), Qt::Key_V, Qt::ControlModifier);
  QApplication::processEvents();
  ASSERT_EQ(ActivePage().State().Objects().size(), 2u);
  EXPECT_EQ(ActivePage().State().Objects()[1]->m_objectKind, ObjectKind::Image);
}

TEST_F(OutsidePasteTest, OpenTextTakesWordsAndThePageAllElse) {
  for (const BroughtCopyRow& row : kBroughtCopies) {
    auto text = std::make_unique<CTextObject>();
    text->m_rect = {100, 100, 500, 200};
    text->m_text = QStringLiteral("Here: ");
    PlaceNew(ActivePage(), std::move(text), {100, 100});
    Copy(row.name);
    EditText(View(), ActivePage().Selected().current, {});
    CInplaceEditor::Current()->moveCursor(QTextCursor::End);
    const int before = ActivePage().LastEdit();
    Paste();
    EXPECT_NE(ActivePage().LastEdit(), before);
    EXPECT_EQ(ActivePage().State().Objects().size() == 1, IsOfWords(row)) << row.name;
    EXPECT_TRUE(Words().startsWith(u"Here: ")) << row.name;
    EXPECT_EQ(Words().size() > 6, IsOfWords(row)) << row.name;
    if (IsOfWords(row)) {
      EXPECT_TRUE(Words().contains(QString::fromUtf8(row.words))) << row.name << Words().toStdString();
    }
    ActivePage().Undo();
    EXPECT_EQ(Words(), "Here: ") << row.name;
    EXPECT_EQ(ActivePage().State().Objects().size(), 1u) << row.name;
    StartAgain();
  }
}

TEST_F(OutsidePasteTest, PickedCellsTakeCellsWithWhatIsMerged) {
  for (const BroughtCopyRow& row : kBroughtCopies) {
    PlaceTableAt(ActivePage(), TableShape::kPlainTable, 2, 2, {}, {100, 100});
    ActivePage().PickOfTable({CellPick::Kind::Cells, {1, 1, 0, 0}});
    Copy(row.name);
    Paste();
    const auto& table = static_cast<const CTableObject&>(*ActivePage().State().Objects()[0]);
    EXPECT_EQ(ActivePage().State().Objects().size() == 1, IsOfWords(row)) << row.name;
    EXPECT_EQ(std::ssize(table.m_mergedCells), QString::fromLatin1(row.onPage).count(u'(')) << row.name;
    if (IsOfWords(row)) {
      EXPECT_TRUE(Words().contains(QString::fromUtf8(row.words))) << row.name << Words().toStdString();
    }
    StartAgain();
  }
}
