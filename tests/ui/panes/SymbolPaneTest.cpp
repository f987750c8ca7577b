#include <QAbstractButton>
#include <QListWidget>
#include <QTemporaryDir>

#include "controls/LibraryTree.h"
#include "controls/SymbolList.h"
#include "dialogs/fill/FillOPatternSelDlg.h"
#include "dialogs/text/CharGrid.h"
#include "objects/symbol/SymbolObject.h"
#include "platform/LibraryFolders.h"
#include "ui/ModalDialog.h"
#include "ui/view/ViewFixture.h"

namespace {

class SymbolPaneTest : public ViewTest {
protected:
  ~SymbolPaneTest() override { CurrentLibraryRoots() = m_before; }

  SymbolList& List() { return *frame.findChild<SymbolList*>(); }
  LibraryTree& Tree() { return *frame.findChild<LibraryTree*>(); }
  const CSymbolObject* CurrentSymbol() { return dynamic_cast<const CSymbolObject*>(ActivePage().Current()); }

  const QTemporaryDir m_user;
  const LibraryRoots m_before = std::exchange(CurrentLibraryRoots(), {TAVORIN_DATA_FOLDER, m_user.path()});
};

}  // namespace

TEST_F(SymbolPaneTest, ChosenSymbolStandsOnThePageWithTheNextClickOnly) {
  frame.RunCommand(CommandId::SymbolLibrary);
  Tree().SetCurrent(QStringLiteral("Animals"));
  List().setCurrentIndex(List().model()->index(1, 0));
  ASSERT_EQ(View().CurrentToolId(), ToolId::SymbolRecord);
  Click({100, 200});
  ASSERT_TRUE(CurrentSymbol());
  EXPECT_EQ(CurrentSymbol()->m_path, List().Find(1)->outline);
  EXPECT_EQ(CurrentSymbol()->m_rect.left, 100);
  EXPECT_EQ(CurrentSymbol()->m_rect.top, 200);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  Click({500, 500});
  EXPECT_EQ(ActivePage().State().Objects().size(), 1u);
  ActivePage().Undo();
  EXPECT_TRUE(ActivePage().State().Objects().empty());
}

TEST_F(SymbolPaneTest, KeptSymbolShowsInThePaneAndItsCategoryCanBeRenamed) {
  ActivePage().Select(AddShape({0, 0, 100, 50}));
  frame.RunCommand(CommandId::SaveAsSymbol);
  EXPECT_EQ(Tree().Folder(), QLatin1String(kOwnSymbols));
  EXPECT_EQ(List().model()->rowCount(), 1);
  Tree().currentItem()->setText(0, QStringLiteral("Logos"));
  QCoreApplication::processEvents();
  EXPECT_EQ(Tree().Folder(), QStringLiteral("Logos"));
  EXPECT_EQ(SymbolsOf(QStringLiteral("Logos")).size(), 1u);
}

TEST_F(SymbolPaneTest, SymbolFillsShapesAsPattern) {
  const ObjectId id = AddShape({0, 0, 300, 300});
  ActivePage().Select(id);
  frame.RunCommand(CommandId::PatternFill);
  auto* dialog = frame.findChild<CFillOPatternSelDlg*>();
  ASSERT_TRUE(dialog);
  InDialog([](QDialog& picker) {
    picker.findChild<LibraryTree*>()->SetCurrent(QStringLiteral("Weather"));
    picker.findChild<SymbolList*>()->SetCurrent(2);
    picker.accept();
  });
  dialog->findChild<QAbstractButton*>(QStringLiteral("1332"))->click();
  dialog->accept();
  const CDiagramObject& object = *ActivePage().Find(id);
  EXPECT_EQ(object.m_patternKind, 53);
  EXPECT_EQ(object.m_patternFile, QStringLiteral("\\Symbols\\Weather.sbm"));
  EXPECT_EQ(object.m_patternRecordId, 3);
}

TEST_F(SymbolPaneTest, CharacterOfTheMapBecomesASymbol) {
  InDialog([](QDialog& map) {
    map.findChild<QListWidget*>()->setCurrentRow(2);
    map.findChild<CXCharGrid*>()->ChooseCharacter(2 * 16 + 3 + 33);
    map.accept();
  });
  frame.RunCommand(CommandId::SymbolCharacter);
  Click({100, 100});
  ASSERT_TRUE(CurrentSymbol());
  EXPECT_EQ(CurrentSymbol()->m_source, SymbolSource::Glyph);
  EXPECT_EQ(CurrentSymbol()->m_fontName, QStringLiteral("Wingdings"));
  EXPECT_EQ(CurrentSymbol()->m_characterCode, 68);
  EXPECT_EQ(CurrentSymbol()->m_rect, (Rect{100, 100, 200, 200}));
}
