#include <QAbstractButton>
#include <QDockWidget>
#include <QDragEnterEvent>
#include <QLineEdit>
#include <QListWidget>
#include <QMessageBox>
#include <QMimeData>
#include <QTemporaryDir>
#include <QTest>
#include <QToolButton>

#include "controls/LibraryTree.h"
#include "controls/PictureList.h"
#include "controls/SymbolList.h"
#include "dialogs/fill/FillOPatternSelDlg.h"
#include "dialogs/text/CharGrid.h"
#include "document/PictureShelf.h"
#include "objects/symbol/SymbolObject.h"
#include "platform/LibraryFolders.h"
#include "ui/ModalDialog.h"
#include "ui/view/ViewFixture.h"

namespace {

class SymbolPaneTest : public ViewTest {
protected:
  ~SymbolPaneTest() override { CurrentLibraryRoots() = m_before; }

  PictureList& Pictures() { return *frame.findChild<PictureList*>(); }
  void Drop(ThumbnailList& list, int item, PointF at) {
    const std::unique_ptr<QMimeData> data(list.model()->mimeData({list.model()->index(item, 0)}));
    QDragEnterEvent enter(At(at), Qt::CopyAction, data.get(), Qt::LeftButton, {});
    QCoreApplication::sendEvent(View().viewport(), &enter);
    QDropEvent drop(At(at), Qt::CopyAction, data.get(), Qt::LeftButton, {});
    QCoreApplication::sendEvent(View().viewport(), &drop);
  }
  QString OwnFile(const char* path) { return m_user.filePath(QLatin1String(path)); }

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
  ASSERT_EQ(View().CurrentToolId(), ToolId::Place);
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

// The keyboard goes back to the page with the end of a click, but not from what that has opened.
TEST_F(SymbolPaneTest, NewFolderGetsItsNameInAFloatingPane) {
  frame.RunCommand(CommandId::SymbolLibrary);
  auto* pane = frame.findChild<QDockWidget*>(QStringLiteral("LibraryPane"));
  pane->setFloating(true);
  // Before it shows nothing activates it.
  ASSERT_TRUE(QTest::qWaitForWindowExposed(pane));
  pane->activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(pane));
  const QAction* action = frame.findChild<QAction*>(QStringLiteral("33878"));
  QWidget* button = nullptr;
  for (QObject* place : action->associatedObjects())
    if (auto* found = qobject_cast<QToolButton*>(place)) button = found;
  ASSERT_TRUE(button);
  QTest::mousePress(button, Qt::LeftButton);
  QTest::qWait(50);
  QTest::mouseRelease(button, Qt::LeftButton);
  QTest::qWait(50);
  auto* name = Tree().findChild<QLineEdit*>();
  ASSERT_TRUE(name);
  ASSERT_TRUE(name->hasFocus());
  QTest::keyClicks(name, "Logos");
  QTest::keyClick(name, Qt::Key_Up);
  EXPECT_TRUE(name->hasFocus());
  QTest::keyClick(name, Qt::Key_Return);
  EXPECT_TRUE(QTest::qWaitFor([&] { return Tree().Folder() == "Logos" && View().hasFocus(); }));
  // A click on the folder takes the keyboard there.
  const auto click = [](QAbstractItemView& list, const QModelIndex& item) {
    list.window()->activateWindow();
    EXPECT_TRUE(QTest::qWaitForWindowActive(list.window()));
    QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, list.visualRect(item).center());
    QTest::qWait(150);
  };
  click(Tree(), Tree().currentIndex());
  ASSERT_TRUE(Tree().hasFocus());
  QTest::keyClick(&Tree(), Qt::Key_F2);
  EXPECT_TRUE(Tree().findChild<QLineEdit*>());
  Tree().SetCurrent(QStringLiteral("Animals"));
  click(List(), List().model()->index(1, 0));
  EXPECT_TRUE(View().hasFocus());
}

// The click on the symbol has given the keyboard back to the page.
TEST_F(SymbolPaneTest, DeleteMeansTheChosenSymbolAlsoInAFloatingPane) {
  ActivePage().Select(AddShape({0, 0, 100, 50}));
  frame.RunCommand(CommandId::SaveAsSymbol);
  frame.findChild<QDockWidget*>(QStringLiteral("LibraryPane"))->setFloating(true);
  QTest::mouseClick(List().viewport(), Qt::LeftButton, {},
                    List().visualRect(List().model()->index(0, 0)).center());
  frame.activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  int asked = 0;
  QTimer::singleShot(0, [&] {
    auto* question = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
    if (!question) return;
    ++asked;
    question->button(QMessageBox::Yes)->click();
  });
  QTest::keyClick(&View(), Qt::Key_Delete);
  QCoreApplication::processEvents();
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(List().model()->rowCount(), 0);
  EXPECT_EQ(ActivePage().State().Objects().size(), 1u);
}

// A message within the end of the name's editor would let the toolkit delete that too early.
TEST_F(SymbolPaneTest, FolderKeepsItsNameWhenTheNextOneIsImpossible) {
  frame.RunCommand(CommandId::SymbolLibrary);
  QCoreApplication::processEvents();
  frame.findChild<QAction*>(QStringLiteral("33878"))->trigger();
  QCoreApplication::processEvents();
  const QString folder = Tree().Folder();
  auto* name = Tree().findChild<QLineEdit*>();
  ASSERT_TRUE(name);
  QEventLoop loop;
  QTimer::singleShot(0, &loop, [name] {
    name->setFocus();
    name->selectAll();
    QTest::keyClicks(name, "2024/25");
    QTest::keyClick(name, Qt::Key_Return);
  });
  QString told;
  QTimer answer;
  answer.callOnTimeout([&] {
    auto* message = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
    if (!message) return;
    told = message->text();
    message->accept();
    // Until the keyboard is back on the page.
    QTimer::singleShot(200, &loop, &QEventLoop::quit);
  });
  answer.start(100);
  loop.exec();
  EXPECT_EQ(told, "The folder can't be called \"2024/25\".");
  EXPECT_EQ(Tree().Folder(), folder);
}

TEST_F(SymbolPaneTest, PicturesOfEveryShelfAreClickedAndDroppedByOneRule) {
  frame.RunCommand(CommandId::IconLibrary);
  const char* buttons[] = {"33876", "33879", "33877"};
  for (const char* button : buttons) {
    SCOPED_TRACE(button);
    frame.findChild<QAction*>(QLatin1String(button))->trigger();
    // The first place is the heading of the first folder.
    ASSERT_TRUE(Pictures().Find(0).isEmpty());
    ASSERT_FALSE(Pictures().Find(1).isEmpty());
    Pictures().setCurrentIndex(Pictures().model()->index(1, 0));
    Click({100, 120});
    const std::vector<ObjectPtr> clicked = ActivePage().SelectedObjects();
    ASSERT_FALSE(clicked.empty());
    Rect bounds;
    for (const ObjectPtr& object : clicked) bounds = bounds.United(object->GetBoundRect());
    EXPECT_NEAR(bounds.left, 100, 1);
    EXPECT_NEAR(bounds.top, 120, 1);
    EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
    ActivePage().Undo();
    EXPECT_TRUE(ActivePage().State().Objects().empty());
    Drop(Pictures(), 1, {100, 120});
    EXPECT_EQ(ActivePage().SelectedObjects().size(), clicked.size());
    ActivePage().Undo();
    EXPECT_TRUE(ActivePage().State().Objects().empty());
  }
}

TEST_F(SymbolPaneTest, DroppedSymbolIsTheOneThatWasDragged) {
  frame.RunCommand(CommandId::SymbolLibrary);
  Tree().SetCurrent(QStringLiteral("Animals"));
  Drop(List(), 3, {300, 200});
  ASSERT_TRUE(CurrentSymbol());
  EXPECT_EQ(CurrentSymbol()->m_path, List().Find(3)->outline);
  EXPECT_EQ(CurrentSymbol()->m_rect.left, 300);
  EXPECT_EQ(CurrentSymbol()->m_rect.top, 200);
}

TEST_F(SymbolPaneTest, ImportedPicturesComeToTheFolderAndReplaceNothing) {
  const QString apple = QStringLiteral(TAVORIN_DATA_FOLDER "/Icons/Food/Apple.png");
  const QTemporaryDir outside;
  const QString logo = outside.filePath(QStringLiteral("Logo.png")),
                noPicture = outside.filePath(QStringLiteral("Note.png"));
  ASSERT_TRUE(QFile::copy(apple, logo));
  QFile note(noPicture);
  ASSERT_TRUE(note.open(QFile::WriteOnly) && note.write("words") == 5);
  note.close();
  const QString photo = outside.filePath(QStringLiteral("Photo.jpg"));
  ASSERT_TRUE(QImage(apple).save(photo));
  const QString folder = QStringLiteral("Icons/Food"), endings = QStringLiteral("png;PNG");
  const TakenPictures first = TakePictures({logo, apple, noPicture, photo}, folder, endings);
  EXPECT_EQ(first.taken, QStringList(OwnFile("Icons/Food/Logo.png")));
  EXPECT_EQ(first.refused.size(), 3);
  EXPECT_EQ(TakePictures({logo}, folder, endings).refused.size(), 1);
  frame.RunCommand(CommandId::IconLibrary);
  Tree().SetCurrent(QStringLiteral("Food"));
  EXPECT_EQ(Pictures().Find(8), OwnFile("Icons/Food/Logo.png"));
}

TEST_F(SymbolPaneTest, OwnSymbolIsDeletedAloneAndItsNumberStaysTaken) {
  ActivePage().Select(AddShape({0, 0, 100, 50}));
  frame.RunCommand(CommandId::SaveAsSymbol);
  frame.RunCommand(CommandId::SaveAsSymbol);
  std::vector<LibrarySymbol> symbols = SymbolsOf(QLatin1String(kOwnSymbols));
  ASSERT_EQ(symbols.size(), 2u);
  const int last = symbols[1].id;
  ASSERT_TRUE(DeleteSymbol(symbols[1]));
  EXPECT_FALSE(DeleteSymbol(SymbolsOf(QStringLiteral("Animals")).front()));
  frame.RunCommand(CommandId::SaveAsSymbol);
  symbols = SymbolsOf(QLatin1String(kOwnSymbols));
  ASSERT_EQ(symbols.size(), 2u);
  EXPECT_EQ(symbols[1].id, last + 1);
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
