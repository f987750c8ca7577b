#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QClipboard>
#include <QDialog>
#include <QDoubleSpinBox>
#include <QFileDialog>
#include <QLineEdit>
#include <QMessageBox>
#include <QPrinter>
#include <QSemaphore>
#include <QStatusBar>
#include <QTemporaryDir>
#include <QTest>
#include <QThread>
#include <QTimer>

#include "app/MainFrame.h"
#include "commands/FileCommands.h"
#include "dialogs/document/DocumentFileDialogs.h"
#include "document/EditStep.h"
#include "document/LongTables.h"
#include "document/PdfOutput.h"
#include "document/Selecting.h"
#include "document/editing/TableEditing.h"
#include "objects/shape/DrawObject.h"
#include "platform/Settings.h"
#include "ui/ModalDialog.h"
#include "view/FileDrop.h"
#include "view/Printing.h"
#include "view/WorkBeside.h"

namespace {

class FileCommandsTest : public testing::Test {
protected:
  FileCommandsTest() {
    ChangeSettings([&](Settings& settings) {
      settings = {};
      settings.autosaveFolder = m_backups.path();
    });
    m_answering.callOnTimeout([this] { Answer(); });
    m_answering.start(5);
  }
  ~FileCommandsTest() override {
    ChangeSettings([](Settings& settings) { settings = {}; });
    EXPECT_TRUE(m_answers.isEmpty()) << "a dialog did not come: " << m_answers.join(", ").toStdString();
  }

  // What to do with the dialogs, in the order in which they come: the name of a button, or of a file.
  void Expect(const QStringList& answers) { m_answers = answers; }
  // The test has dialogs of its own.
  void LeaveDialogsAlone() { m_answering.stop(); }

  void Draw() {
    EditStep step(m_frame.ActivePage());
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{1, 2, 30, 40}));
    step.Commit();
  }
  CKaliqDoc& Document() { return m_frame.Document(); }
  // Files are read and written beside the window.
  void RunAndWait(CommandId id) {
    m_frame.RunCommand(id);
    WaitForWorkBeside(m_frame);
  }
  void OpenAndWait(const QString& path) {
    OpenBeside(m_frame, path);
    WaitForWorkBeside(m_frame);
  }

  QTemporaryDir m_backups;
  QTemporaryDir m_folder;
  CMainFrame m_frame;
  QStringList m_texts;

private:
  void Answer() {
    auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
    if (!dialog) return;
    const QString answer = m_answers.isEmpty() ? QStringLiteral("unexpected") : m_answers.takeFirst();
    if (const auto* box = qobject_cast<QMessageBox*>(dialog)) m_texts += box->text();
    if (auto* files = qobject_cast<QFileDialog*>(dialog); files && answer != "Cancel") {
      files->findChild<QLineEdit*>()->setText(answer);
      return static_cast<QDialog*>(files)->accept();
    }
    for (QAbstractButton* button : dialog->findChildren<QAbstractButton*>())
      if (button->text().remove('&') == answer) return button->click();
    dialog->reject();
  }

  QStringList m_answers;
  QTimer m_answering;
};

}  // namespace

TEST_F(FileCommandsTest, AskBeforeWorkIsGivenUp) {
  Draw();
  Expect({"Cancel"});
  EXPECT_FALSE(ConfirmDiscard(m_frame));
  EXPECT_EQ(m_texts, QStringList("Save changes to Untitled ?"));
  Expect({"No"});
  EXPECT_TRUE(ConfirmDiscard(m_frame));
  // A save that was cancelled or failed keeps everything.
  Expect({"Yes", "Cancel"});
  EXPECT_FALSE(ConfirmDiscard(m_frame));
  Expect({"Yes", "/missing/folder/a", "OK"});
  m_frame.RunCommand(CommandId::New);
  EXPECT_EQ(m_frame.ActivePage().State().Objects().size(), 1u);
  EXPECT_TRUE(Document().IsModified());

  const QString path = m_folder.filePath("plan");
  Expect({"Yes", path});
  EXPECT_TRUE(ConfirmDiscard(m_frame));
  EXPECT_EQ(Document().Path(), path + ".kqf");
  EXPECT_EQ(CurrentSettings().recentFiles, QStringList(path + ".kqf"));
}

TEST_F(FileCommandsTest, SaveNamesTheFileThatIsWritten) {
  EXPECT_EQ(WithNativeEnding("a/plan"), "a/plan.kqf");
  EXPECT_EQ(WithNativeEnding("a/plan.kqf"), "a/plan.kqf");
  EXPECT_EQ(WithNativeEnding("a/plan.v2"), "a/plan.v2.kqf");

  const QString path = m_folder.filePath("plan.kqf");
  ASSERT_TRUE(QFile(path).open(QIODevice::WriteOnly));
  Expect({m_folder.filePath("plan"), "No", m_folder.filePath("other")});
  RunAndWait(CommandId::Save);
  EXPECT_TRUE(m_texts.value(0).contains(path));
  EXPECT_EQ(QFile(path).size(), 0);
  EXPECT_EQ(Document().Title(), "other.kqf");

  // New asks as Open does.
  const qint64 size = QFile(m_folder.filePath("other.kqf")).size();
  Draw();
  Expect({"No"});
  m_frame.RunCommand(CommandId::New);
  EXPECT_EQ(QFile(m_folder.filePath("other.kqf")).size(), size);
  EXPECT_EQ(Document().Title(), "Untitled");
}

TEST_F(FileCommandsTest, KeepTheDocumentWhenAnotherCannotBeRead) {
  Draw();
  const QString missing = m_folder.filePath("missing.kqf");
  ChangeSettings([&](Settings& settings) { settings.recentFiles = {missing, "other.kqf"}; });
  Expect({"OK"});
  OpenAndWait(missing);
  EXPECT_EQ(m_frame.ActivePage().State().Objects().size(), 1u);
  EXPECT_EQ(CurrentSettings().recentFiles, QStringList("other.kqf"));
}

TEST_F(FileCommandsTest, NameTheWayForFilesThatCameByAnother) {
  const auto make = [this](const char* name) {
    QFile file(m_folder.filePath(name));
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write("Name,Points\n") > 0);
    return file.fileName();
  };
  const QString photo = make("photo.jpg"), cells = make("cells.csv"), drawing = make("plan.svg"),
                fromPhone = make("phone.HEIC"), letter = make("letter.docx");
  Expect({"OK", "OK", photo, "OK", "OK", "OK", fromPhone, "OK", "OK"});
  OpenAndWait(photo);
  OpenAndWait(drawing);
  m_frame.RunCommand(CommandId::Import);
  QMimeData dropped;
  dropped.setUrls({QUrl::fromLocalFile(cells)});
  PlaceDroppedItems(m_frame, dropped, {});
  // The right way, but no photo.
  dropped.setUrls({QUrl::fromLocalFile(photo)});
  PlaceDroppedItems(m_frame, dropped, {});
  m_frame.RunCommand(CommandId::InsertImage);
  dropped.setUrls({QUrl::fromLocalFile(letter)});
  PlaceDroppedItems(m_frame, dropped, {});
  ASSERT_EQ(m_texts.size(), 7);
  const char* ways[] = {"Insert Image", "File > Import", "Insert Image", "Table > Import"};
  for (int i = 0; i < 4; ++i) EXPECT_TRUE(m_texts[i].contains(ways[i])) << m_texts[i].toStdString();
  EXPECT_FALSE(m_texts[4].contains(u'\n'));
  EXPECT_TRUE(m_texts[5].contains("JPEG")) << m_texts[5].toStdString();
  EXPECT_TRUE(m_texts[6].contains("paste it on the page")) << m_texts[6].toStdString();
}

TEST_F(FileCommandsTest, InsertDrawingsAsObjects) {
  QFile file(m_folder.filePath("plan.svg"));
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write(
      "<svg xmlns='http://www.w3.org/2000/svg' width='90' height='90'><rect width='80' height='40'/></svg>");
  file.close();
  Expect({file.fileName()});
  m_frame.RunCommand(CommandId::InsertImage);
  const Page& page = m_frame.ActivePage();
  ASSERT_EQ(page.State().Objects().size(), 1u);
  EXPECT_EQ(page.State().Objects()[0]->m_objectKind, ObjectKind::Shape);
  EXPECT_EQ(page.Selected().ids.size(), 1);
}

// Two windows with one document: the second to save must not wipe out the work of the first unasked.
TEST_F(FileCommandsTest, AskBeforeTheWorkOfAnotherProgramIsReplaced) {
  const QString path = m_folder.filePath("plan.kqf");
  Expect({path});
  RunAndWait(CommandId::Save);
  RunAndWait(CommandId::Save);
  QTest::qWait(20);  // file times count in few milliseconds
  CKaliqDoc other;
  ASSERT_TRUE(other.Open(path).IsGood());
  other.InsertPage(1);
  ASSERT_EQ(other.SaveAs(path), QString());

  Draw();
  Expect({"No"});
  RunAndWait(CommandId::Save);
  EXPECT_TRUE(Document().IsModified());
  EXPECT_EQ(LoadDocumentFile(path).contents.pages.size(), 2u);
  Expect({"Yes"});
  RunAndWait(CommandId::Save);
  RunAndWait(CommandId::Save);
  EXPECT_EQ(LoadDocumentFile(path).contents.pages.size(), 1u);
}

// Files are written while work goes on: whatever follows a save at once must find it done, and what was drawn
// meanwhile is no part of it.
TEST_F(FileCommandsTest, WorkGoesOnDuringASave) {
  const QString path = m_folder.filePath("plan.kqf"), other = m_folder.filePath("other.kqf");
  const auto objectsIn = [](const QString& file) {
    return LoadDocumentFile(file).contents.pages.at(0).state->Objects().size();
  };
  Draw();
  Expect({path});
  m_frame.RunCommand(CommandId::Save);
  EXPECT_TRUE(Document().IsModified());
  Draw();
  WaitForWorkBeside(m_frame);
  EXPECT_EQ(Document().Path(), path);
  EXPECT_TRUE(Document().IsModified());
  EXPECT_EQ(objectsIn(path), 1u);

  // The second one waits for the first, and knows the file that it wrote.
  m_frame.RunCommand(CommandId::Save);
  m_frame.RunCommand(CommandId::Save);
  Expect({other});
  m_frame.RunCommand(CommandId::SaveAs);
  WaitForWorkBeside(m_frame);
  EXPECT_EQ(Document().Path(), other);
  EXPECT_FALSE(Document().IsModified());
  EXPECT_EQ(objectsIn(path), 2u);

  Draw();
  m_frame.RunCommand(CommandId::Save);
  m_frame.RunCommand(CommandId::New);
  EXPECT_TRUE(Document().IsUntitled());
  EXPECT_EQ(objectsIn(other), 3u);
}

TEST_F(FileCommandsTest, TheWindowClosesWhenTheSaveHasEnded) {
  const QDir folder(m_folder.filePath("a"));
  folder.mkpath(".");
  const QString path = folder.filePath("plan.kqf");
  Expect({path});
  RunAndWait(CommandId::Save);
  Draw();
  QDir(folder).removeRecursively();
  m_texts.clear();
  m_frame.RunCommand(CommandId::Save);
  Expect({"OK", "Cancel"});
  EXPECT_FALSE(m_frame.close());
  EXPECT_TRUE(m_texts.value(0).contains("can't be saved"));
  EXPECT_EQ(m_texts.value(1), "Save changes to plan.kqf ?");
  EXPECT_TRUE(Document().IsModified());

  folder.mkpath(".");
  RunAndWait(CommandId::Save);
  EXPECT_FALSE(Document().IsModified());
  // Also what had been saved is unsaved when its file is gone.
  QDir(folder).removeRecursively();
  Expect({"OK"});
  RunAndWait(CommandId::Save);
  EXPECT_TRUE(Document().IsModified());

  folder.mkpath(".");
  m_frame.RunCommand(CommandId::Save);
  EXPECT_TRUE(m_frame.close());
  EXPECT_EQ(LoadDocumentFile(path).contents.pages.at(0).state->Objects().size(), 1u);
}

// Of a drive that went away, its empty folder may be left, on another disk.
TEST_F(FileCommandsTest, NothingIsSavedWhereADriveWas) {
  const QTemporaryDir drive("/dev/shm/drive");
  const QString place = m_folder.filePath("drive");
  ASSERT_TRUE(QFile::link(drive.path(), place));
  Expect({place + "/plan.kqf"});
  RunAndWait(CommandId::Save);
  QFile::remove(place);
  QDir().mkdir(place);
  Draw();
  m_texts.clear();
  Expect({"OK"});
  RunAndWait(CommandId::Save);
  EXPECT_TRUE(m_texts.value(0).contains("perhaps with its drive"));
  EXPECT_TRUE(Document().IsModified());
  EXPECT_TRUE(QDir(place).isEmpty());

  QDir().rmdir(place);
  ASSERT_TRUE(QFile::link(drive.path(), place));
  RunAndWait(CommandId::Save);
  EXPECT_FALSE(Document().IsModified());
}

TEST_F(FileCommandsTest, ClosingAsksForFilesThatAreBeingWritten) {
  std::atomic<bool> mayEnd = false, isCancelled = false;
  QString ended = "not yet";
  const auto write = [&](Progress& progress) {
    while (!mayEnd && !progress.IsCancelled()) QThread::msleep(1);
    isCancelled = progress.IsCancelled();
    return QStringLiteral("ended");
  };
  const auto begin = [&] {
    WorkBeside(
        m_frame, "Writing", write, [&](const QString& reason) { ended = reason; }, AtClosing::Ask);
  };
  begin();
  Expect({"Cancel"});
  EXPECT_FALSE(m_frame.close());
  EXPECT_EQ(m_texts, QStringList("Files are still being written. Wait for them?"));
  mayEnd = true;
  WaitForWorkBeside(m_frame);
  EXPECT_EQ(ended, "ended");

  mayEnd = false;
  auto frame = std::make_unique<CMainFrame>();
  WorkBeside(
      *frame, "Writing", write, [&](const QString&) { ended = "told"; }, AtClosing::Ask);
  Expect({"No"});
  EXPECT_TRUE(frame->close());
  frame.reset();
  EXPECT_TRUE(isCancelled);
  EXPECT_EQ(ended, "ended");
}

// What follows such work may replace the page, so it waits for the hand that has it, and for nothing else.
TEST_F(FileCommandsTest, WorkBesideEndsWhenNobodyHasThePage) {
  m_frame.resize(1000, 800);
  m_frame.show();
  ASSERT_TRUE(QTest::qWaitForWindowExposed(&m_frame));
  bool isDone = false;
  const auto begin = [&] {
    isDone = false;
    WorkBeside(
        m_frame, "Reading", [](Progress&) { return QString(); }, [&](const QString&) { isDone = true; });
  };
  constexpr int kWhile = 400;
  QWidget* page = m_frame.View().viewport();
  QTest::mousePress(page, Qt::LeftButton, {}, {300, 300});
  begin();
  EXPECT_FALSE(QTest::qWaitFor([&] { return isDone; }, kWhile));
  QTest::mouseRelease(page, Qt::LeftButton, {}, {300, 300});
  EXPECT_TRUE(QTest::qWaitFor([&] { return isDone; }));

  // A slider of a pane that tries a value.
  auto step = std::make_unique<EditStep>(m_frame.ActivePage());
  begin();
  EXPECT_FALSE(QTest::qWaitFor([&] { return isDone; }, kWhile));
  step.reset();
  EXPECT_TRUE(QTest::qWaitFor([&] { return isDone; }));

  // A command that has closed one dialog and opens the next.
  m_frame.Try([&] {
    begin();
    EXPECT_FALSE(QTest::qWaitFor([&] { return isDone; }, kWhile));
  });
  EXPECT_TRUE(QTest::qWaitFor([&] { return isDone; }));

  // The press on a dialog closes it, and its release is lost. So is that of a press on the page that opens
  // one.
  LeaveDialogsAlone();
  QTest::mousePress(page, Qt::LeftButton, {}, {300, 300});
  {
    QDialog dialog(&m_frame);
    dialog.setModal(true);
    dialog.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&dialog));
    QTest::mousePress(dialog.windowHandle(), Qt::LeftButton, {}, {5, 5});
  }
  ASSERT_EQ(QApplication::mouseButtons(), Qt::LeftButton);
  begin();
  EXPECT_TRUE(QTest::qWaitFor([&] { return isDone; }));
  QTest::mouseRelease(m_frame.windowHandle(), Qt::LeftButton, {}, {5, 5});
}

TEST_F(FileCommandsTest, TheWindowClosesWithoutADriveThatDoesNotAnswer) {
  const auto answer = std::make_shared<QSemaphore>();
  auto frame = std::make_unique<CMainFrame>();
  WorkBeside(
      *frame, "Opening",
      [answer](Progress&) {
        answer->acquire();
        return QString();
      },
      [](const QString&) { ADD_FAILURE() << "the window has gone"; });
  EXPECT_TRUE(frame->close());
  frame.reset();
  answer->release();
  QTest::qWait(50);
}

// Until the file is read, work goes on in the document before it.
TEST_F(FileCommandsTest, TheNextDocumentReplacesNoWorkUnasked) {
  const QString path = m_folder.filePath("plan.kqf"), other = m_folder.filePath("other.kqf");
  ASSERT_EQ(CKaliqDoc().SaveAs(path), QString());
  ASSERT_EQ(CKaliqDoc().SaveAs(other), QString());
  OpenBeside(m_frame, path);
  Draw();
  Expect({"Cancel"});
  WaitForWorkBeside(m_frame);
  EXPECT_TRUE(Document().IsUntitled() && Document().IsModified());

  // Whatever the user opens or begins last stays.
  OpenBeside(m_frame, path);
  OpenBeside(m_frame, other);
  WaitForWorkBeside(m_frame);
  EXPECT_EQ(Document().Path(), other);
  OpenBeside(m_frame, path);
  m_frame.RunCommand(CommandId::New);
  WaitForWorkBeside(m_frame);
  EXPECT_TRUE(Document().IsUntitled());
}

TEST_F(FileCommandsTest, PdfLiesBesideTheDocumentOrWhereTheUserSays) {
  Expect({"Cancel"});
  RunAndWait(CommandId::OutputToPdf);
  Expect({m_folder.filePath("flyer.pdf")});
  RunAndWait(CommandId::OutputToPdf);
  EXPECT_TRUE(IsPdfWithTitle(m_folder.filePath("flyer.pdf"), "flyer"));
  EXPECT_TRUE(Document().IsUntitled());

  ASSERT_EQ(Document().SaveAs(m_folder.filePath("plan.kqf")), QString());
  RunAndWait(CommandId::OutputToPdf);
  EXPECT_TRUE(QFile::exists(m_folder.filePath("plan.pdf")));
  // Its own file is replaced at once, any other only when the user says so.
  RunAndWait(CommandId::OutputToPdf);
  ASSERT_EQ(WritePdf(Document().Contents(), "Another", m_folder.filePath("plan.pdf")), QString());
  Expect({"No"});
  RunAndWait(CommandId::OutputToPdf);
  EXPECT_TRUE(IsPdfWithTitle(m_folder.filePath("plan.pdf"), "Another"));

  // Its own is also what was printed into a file.
  QPrinter printer;
  PreparePrinter(Document(), printer);
  printer.setDocName("plan");
  printer.setOutputFileName(m_folder.filePath("plan.pdf"));
  Progress progress;
  ASSERT_TRUE(PrintPages(Document().Contents(), printer, progress));
  RunAndWait(CommandId::OutputToPdf);
}

TEST_F(FileCommandsTest, PrintingTellsThatThereIsNoSuchPage) {
  bool isOffered = true;
  InDialog([&](QDialog& dialog) {
    auto* list = dialog.findChild<QAbstractButton*>("pagesRadioButton");
    isOffered = list->isEnabled();
    if (!isOffered) return dialog.reject();
    Expect({"OK"});
    list->setChecked(true);
    dialog.findChild<QLineEdit*>("pagesLineEdit")->setText("7");
    dialog.accept();
  });
  RunAndWait(CommandId::Print);
  if (!isOffered) GTEST_SKIP() << "Newer toolkits offer a list of pages only for real printers.";
  EXPECT_EQ(m_texts, QStringList("The document has no such page."));
}

TEST_F(FileCommandsTest, TheMenuOfAnObjectProposesItsPicture) {
  LeaveDialogsAlone();
  m_frame.show();
  Draw();
  SelectAll(m_frame.ActivePage());
  const auto isSelectionProposed = [&] {
    bool isProposed = false;
    InDialog([&](QDialog& files) {
      files.findChild<QLineEdit*>()->setText(m_folder.filePath("part.png"));
      InDialogThenOk([&](QDialog& dialog) { isProposed = Find<QAbstractButton>(dialog, 1023).isChecked(); });
      files.accept();
    });
    RunAndWait(CommandId::SaveAsImage);
    QFile::remove(m_folder.filePath("part.png"));
    return isProposed;
  };
  EXPECT_FALSE(isSelectionProposed());
  QTest::mouseClick(m_frame.View().viewport(), Qt::RightButton, {},
                    m_frame.View().ToDevice({10, 10}).toPoint());
  EXPECT_TRUE(isSelectionProposed());
  m_frame.View().ForgetContextPoint(m_frame.View().ContextPoint());
  EXPECT_FALSE(isSelectionProposed());
  QContextMenuEvent byKey(QContextMenuEvent::Keyboard, {10, 10}, {10, 10});
  QApplication::sendEvent(m_frame.View().viewport(), &byKey);
  EXPECT_TRUE(isSelectionProposed());
  // The menu has closed by itself.
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EXPECT_FALSE(isSelectionProposed());
}

TEST_F(FileCommandsTest, APageBecomesAnIconAndTheNextOneAPicture) {
  LeaveDialogsAlone();
  constexpr int kWidth = 1024;
  const QString path = m_folder.filePath("icon.png");
  const auto save = [&](auto change) {
    InDialog([&](QDialog& files) {
      files.findChild<QLineEdit*>()->setText(path);
      InDialogThenOk([&](QDialog& dialog) { change(Find<QDoubleSpinBox>(dialog, kWidth)); });
      files.accept();
    });
    RunAndWait(CommandId::SaveAsImage);
    const int width = QImage(path).width();
    QFile::remove(path);
    return width;
  };
  const auto keep = [](QDoubleSpinBox&) {};
  const int usual = save(keep);
  EXPECT_EQ(save([](QDoubleSpinBox& width) { width.setValue(16); }), 16);
  EXPECT_EQ(save(keep), usual);
}

TEST_F(FileCommandsTest, LongTablesTellThatTheyGoOnBelowThePaper) {
  const auto told = [&] { return m_frame.statusBar()->currentMessage().toStdString(); };
  QGuiApplication::clipboard()->setText(QStringLiteral("Ann\t1\n").repeated(80));
  QCoreApplication::processEvents();
  m_frame.RunCommand(CommandId::Paste);
  const CTableObject& table = *ShownTable(m_frame.ActivePage());
  const int end = Document().Setup().height;
  int below = 0;
  for (int row = 0; row < 80; ++row) below += table.GetRowOrColumnRect(true, row).bottom > end;
  ASSERT_GT(below, 5);
  const std::string rest = std::to_string(below) + " row(s) of the table lie below the paper.";
  EXPECT_EQ(told(), rest);

  for (const char* const name : {"names.pdf", "names.png"}) {
    const QString path = m_folder.filePath(name);
    Expect({path});
    RunAndWait(path.endsWith("pdf") ? CommandId::OutputToPdf : CommandId::Export);
    EXPECT_EQ(told(), path.toStdString() + " is written. " + rest);
  }
  EditTable(m_frame.ActivePage(), [&](CTableObject& moved) { moved.MoveBy(0, end - moved.m_rect.bottom); });
  EXPECT_EQ(RowsBelowPaper(Document().Contents()), 0);
}

TEST_F(FileCommandsTest, WhatCouldBeReadOfADamagedFileDoesNotReplaceIt) {
  Draw();
  const QString path = m_folder.filePath("plan.kqf");
  ASSERT_EQ(Document().SaveAs(path), QString());
  QFile(path).resize(QFile(path).size() / 2 + 3000);
  Expect({"OK"});
  OpenAndWait(path);
  EXPECT_TRUE(Document().IsUntitled() && Document().IsModified());
  EXPECT_EQ(CurrentSettings().recentFiles.value(0), path);
  Document().SetModified(false);
}

TEST_F(FileCommandsTest, DrawingsGoOutAndComeBack) {
  constexpr FileFormat kFormats[] = {{"Bitmap", "bmp"}, {"PNG", "png"}, {"JPEG", "jpg"}};
  EXPECT_EQ(WithEnding("a/out", kFormats, 0), "a/out.bmp");
  EXPECT_EQ(WithEnding("a/out.PNG", kFormats, 0), "a/out.PNG");
  EXPECT_EQ(WithEnding("a/out.jpeg", kFormats, 0), "a/out.jpeg");
  EXPECT_EQ(WithEnding("a/out.v2", kFormats, 1), "a/out.v2.png");

  Draw();
  // The format taken last is proposed.
  Expect({m_folder.filePath("first.png")});
  RunAndWait(CommandId::Export);
  Expect({m_folder.filePath("second")});
  RunAndWait(CommandId::Export);
  EXPECT_TRUE(QFile::exists(m_folder.filePath("second.png")));
  Expect({m_folder.filePath("out.svg")});
  RunAndWait(CommandId::Export);
  Expect({m_folder.filePath("out.svg")});
  m_frame.View().SetTool(ToolId::Draw);
  m_frame.RunCommand(CommandId::Import);
  EXPECT_EQ(m_frame.ActivePage().State().Objects().size(), 2u);
  EXPECT_EQ(m_frame.ActivePage().Selected().ids.size(), 1);
  EXPECT_EQ(m_frame.View().CurrentToolId(), ToolId::Select) << "it can be moved at once";
  // Several that come together go together.
  const QString two = QStringLiteral("\"%1/out.svg\" \"%1/again.svg\"").arg(m_folder.path());
  Expect({two});
  ASSERT_TRUE(QFile::copy(m_folder.filePath("out.svg"), m_folder.filePath("again.svg")));
  m_frame.RunCommand(CommandId::Import);
  EXPECT_EQ(m_frame.ActivePage().State().Objects().size(), 4u);
  EXPECT_EQ(m_frame.ActivePage().Selected().ids.size(), 2);
  m_frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(m_frame.ActivePage().State().Objects().size(), 2u);
  m_frame.RunCommand(CommandId::Redo);
  EXPECT_EQ(m_frame.ActivePage().Selected().ids.size(), 2);
  // Which part of the page is asked for every format.
  Expect({m_folder.filePath("out.emf"), "OK"});
  RunAndWait(CommandId::SaveAsImage);
  EXPECT_GT(QFile(m_folder.filePath("out.emf")).size(), 100);
  // Giving up there writes nothing.
  Expect({m_folder.filePath("out.png"), "Cancel"});
  RunAndWait(CommandId::SaveAsImage);
  EXPECT_FALSE(QFile::exists(m_folder.filePath("out.png")));
  // What fails is told.
  Expect({"/missing/folder/out.png", "OK"});
  RunAndWait(CommandId::Export);
  EXPECT_TRUE(m_texts.value(0).contains("/missing/folder/out.png"));
}

TEST_F(FileCommandsTest, PicturesAreNamedLikeADocumentWithPointsInItsName) {
  LeaveDialogsAlone();
  ASSERT_EQ(Document().SaveAs(m_folder.filePath("flyer 3.12 v2.kqf")), QString());
  QString proposed;
  InDialog([&](QDialog& files) {
    proposed = files.findChild<QLineEdit*>()->text();
    files.reject();
  });
  RunAndWait(CommandId::Export);
  EXPECT_EQ(QFileInfo(proposed).completeBaseName(), "flyer 3.12 v2") << proposed.toStdString();
}

TEST_F(FileCommandsTest, TablesGoToTheFolderOfTheirDocument) {
  ASSERT_EQ(Document().SaveAs(m_folder.filePath("plan.kqf")), QString());
  QGuiApplication::clipboard()->setText(QStringLiteral("Ann\t1\nBob\t2\n"));
  QCoreApplication::processEvents();
  m_frame.RunCommand(CommandId::Paste);
  Expect({"prices"});
  m_frame.RunCommand(CommandId::ExportTable);
  EXPECT_TRUE(QFile::exists(m_folder.filePath("prices.csv")));
  Document().SetModified(false);
}

TEST_F(FileCommandsTest, CancelledPageSetupChangesNothing) {
  const PageSetup before = Document().Setup();
  Expect({"Cancel"});
  m_frame.RunCommand(CommandId::PageSetup);
  EXPECT_EQ(Document().Setup(), before);
  EXPECT_FALSE(Document().IsModified());
}

// They have no number in files.
TEST_F(FileCommandsTest, PageSetupKnowsLargePosters) {
  LeaveDialogsAlone();
  InDialogThenOk([](QDialog& dialog) {
    auto& papers = Find<QComboBox>(dialog, 1);
    Choose(papers, papers.findText("A1"));
  });
  m_frame.RunCommand(CommandId::PageSetup);
  EXPECT_EQ(Document().Setup(), (PageSetup{.width = 2245, .height = 3178}));
  InDialogThenOk([](QDialog& dialog) { EXPECT_EQ(Find<QComboBox>(dialog, 1).currentIndex(), 0); });
  m_frame.RunCommand(CommandId::PageSetup);
  EXPECT_EQ(Document().Setup(), (PageSetup{.width = 2245, .height = 3178}));
}

// Nor do the others wait behind it.
TEST_F(FileCommandsTest, OfferACopyThatCannotBeReadOnlyOnce) {
  const auto crash = [this](const char* name, int age) {
    QFile copy(m_backups.filePath(name));
    ASSERT_TRUE(QFile(copy.fileName() + ".unsaved").open(QIODevice::WriteOnly));
    ASSERT_TRUE(copy.open(QIODevice::WriteOnly) && copy.write("damaged") > 0);
    ASSERT_TRUE(
        copy.setFileTime(QDateTime::currentDateTime().addSecs(100 - age), QFile::FileModificationTime));
  };
  const auto kept = [this] { return QDir(m_backups.path()).entryList({"Untitled*.kqf"}).size(); };
  crash("1.kqf", 1);
  Expect({"Open", "OK"});
  OfferRecovery(m_frame);
  EXPECT_TRUE(m_texts.value(0).contains(m_backups.path()));
  EXPECT_EQ(kept(), 1);
  OfferRecovery(m_frame);

  crash("2.kqf", 2);
  crash("3.kqf", 3);
  Expect({"No"});
  OfferRecovery(m_frame);
  WaitForWorkBeside(m_frame);
  EXPECT_EQ(kept(), 3);
  OfferRecovery(m_frame);
}

TEST_F(FileCommandsTest, OfferWhatACrashLeft) {
  OfferRecovery(m_frame);
  const auto crash = [this](int pages) {
    const QString copy = m_backups.filePath(QStringLiteral("%1.kqf").arg(pages));
    ASSERT_TRUE(QFile(copy + ".unsaved").open(QIODevice::WriteOnly));
    CKaliqDoc lost;
    while (lost.PageCount() < pages) lost.InsertPage(1);
    ASSERT_EQ(lost.SaveAs(copy), QString());
    // Two files in one tick of the disk's clock would be as new as each other.
    QFile file(copy);
    ASSERT_TRUE(file.open(QIODevice::ReadWrite) &&
                file.setFileTime(QDateTime::currentDateTime().addSecs(pages), QFile::FileModificationTime));
  };
  crash(2);
  crash(3);
  Expect({"Cancel"});
  OfferRecovery(m_frame);
  EXPECT_EQ(Document().PageCount(), 1);
  // The newest one is chosen at first.
  Expect({"Open"});
  OfferRecovery(m_frame);
  EXPECT_EQ(Document().PageCount(), 3);
  EXPECT_TRUE(Document().IsUntitled());
  EXPECT_TRUE(Document().IsModified());
  // It stays, whatever file the program was started with, and no question puts it at risk.
  OpenFirstFile(m_frame, m_backups.filePath("2.kqf"));
  WaitForWorkBeside(m_frame);
  EXPECT_EQ(Document().PageCount(), 3);
  EXPECT_TRUE(m_frame.statusBar()->currentMessage().startsWith("2.kqf"));
  // The other one waits until it is declined.
  Expect({"No"});
  OfferRecovery(m_frame);
  WaitForWorkBeside(m_frame);
  EXPECT_EQ(QDir(m_backups.path()).entryList({"Untitled*.kqf"}).size(), 1);
  OfferRecovery(m_frame);
}
