#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <QThread>

#include "document/Document.h"
#include "document/EditStep.h"
#include "objects/shape/DrawObject.h"
#include "platform/LibraryFolders.h"
#include "platform/Settings.h"

namespace {

class AutosaveTest : public testing::Test {
protected:
  AutosaveTest() {
    ChangeSettings([&](Settings& settings) { settings.autosaveFolder = m_backups.path(); });
  }
  ~AutosaveTest() override {
    ChangeSettings([](Settings& settings) { settings.autosaveFolder.clear(); });
    QDir(RecoveryFolder()).removeRecursively();
  }

  static QString RecoveryFolder() { return CurrentLibraryRoots().user + QStringLiteral("/recovery"); }
  static void AddShape(CKaliqDoc& document) {
    EditStep step(document.ActivePage());
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{1, 2, 30, 40}));
    step.Commit();
  }

  // Runs in a process of its own that ends without any cleaning up.
  template <class Work>
  static void Crash(Work work) {
    const pid_t child = fork();
    if (child == 0) {
      work();
      _exit(0);
    }
    waitpid(child, nullptr, 0);
  }
  // With one shape that was not saved.
  static void CrashAt(const QString& path) {
    Crash([&] {
      CKaliqDoc document;
      if (!path.isEmpty()) document.SaveAs(path);
      AddShape(document);
      document.SecureUnsavedWork();
      _exit(0);
    });
  }

  QTemporaryDir m_backups;
  QTemporaryDir m_folder;
};

}  // namespace

TEST_F(AutosaveTest, NamesBackupsAfterTheDocumentAndSparesItsFile) {
  CKaliqDoc document;
  document.AutoSaveDocument();
  EXPECT_EQ(document.SaveAs(m_folder.filePath("plan.kqf")), QString());
  document.AutoSaveDocument();
  EXPECT_EQ(document.SaveAs(m_backups.filePath("own.kqf")), QString());
  AddShape(document);
  document.AutoSaveDocument();
  document.WaitForAutosave();
  EXPECT_TRUE(QFile::exists(m_backups.filePath("Untitled.kqf")));
  EXPECT_TRUE(QFile::exists(m_backups.filePath("plan.kqf")));
  EXPECT_EQ(QFile(m_backups.filePath("own.kqf")).size(), 6332);
  EXPECT_EQ(QFile(m_backups.filePath("own.backup.kqf")).size(), 9700);
  EXPECT_TRUE(document.IsModified());
  EXPECT_EQ(document.Title(), "own.kqf");
}

TEST_F(AutosaveTest, WritesABackupOnlyOfChanges) {
  CKaliqDoc document;
  const QString backup = m_backups.filePath("Untitled.kqf");
  const auto isWritten = [&] {
    document.BackUpChanges();
    document.WaitForAutosave();
    return QFile::remove(backup);
  };
  EXPECT_FALSE(isWritten());
  AddShape(document);
  EXPECT_TRUE(isWritten());
  EXPECT_FALSE(isWritten());
  AddShape(document);
  EXPECT_TRUE(isWritten());
}

TEST_F(AutosaveTest, OffersAllThatCrashesLeftUnsaved) {
  const QString path = m_folder.filePath("plan.kqf");
  CrashAt(path);
  CrashAt({});
  CrashAt({});
  std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 3u);
  EXPECT_EQ(copies[0].document.Title(), "Untitled");
  EXPECT_EQ(copies[2].document.path, path);
  EXPECT_FALSE(copies[2].document.HasFileChanged());

  // Another window saves the file in the meantime.
  QThread::msleep(20);
  CKaliqDoc other;
  EXPECT_EQ(other.SaveAs(path), QString());
  EXPECT_TRUE(copies[2].document.HasFileChanged());

  CKaliqDoc document;
  EXPECT_TRUE(document.Recover(copies[2]).IsGood());
  EXPECT_EQ(document.Path(), path);
  EXPECT_TRUE(document.IsModified());
  EXPECT_TRUE(document.HasFileChanged());
  EXPECT_EQ(document.ActivePage().State().Objects().size(), 1u);
  // It is in an open document now, and in no other.
  EXPECT_EQ(FindRecoverableCopies().size(), 2u);
  EXPECT_FALSE(CKaliqDoc().Recover(copies[2]).IsGood());

  EXPECT_TRUE(QFile::exists(SetAsideRecoverableCopy(copies[0])));
  EXPECT_EQ(QDir(m_backups.path()).entryList(QDir::Files).size(), 1);
  EXPECT_EQ(FindRecoverableCopies().size(), 1u);
}

// What was drawn while the file was written is no part of it.
TEST_F(AutosaveTest, FollowsWorkThatWentOnDuringASave) {
  const QString path = m_folder.filePath("plan.kqf");
  Crash([&] {
    CKaliqDoc document;
    AddShape(document);
    document.SecureUnsavedWork();
    DocumentSave save = document.BeginSave(path);
    AddShape(document);
    Progress progress;
    save.Write(progress);
    document.EndSave(save);
    document.WaitForRecovery();
    _exit(0);
  });
  const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 1u);
  CKaliqDoc document;
  ASSERT_TRUE(document.Recover(copies[0]).IsGood());
  EXPECT_EQ(document.Path(), path);
  EXPECT_FALSE(document.HasFileChanged());
  EXPECT_EQ(document.ActivePage().State().Objects().size(), 2u);
  ASSERT_TRUE(document.Open(path).IsGood());
  EXPECT_EQ(document.ActivePage().State().Objects().size(), 1u);
}

// A clock may be set back between the first change and the crash, and a name may fill all that disks allow.
TEST_F(AutosaveTest, OffersCopiesWhateverTheirTimeAndName) {
  const QString path = m_folder.filePath(QString(125, u'\u00E4') + ".kqf");
  CrashAt(path);
  std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 1u);
  EXPECT_EQ(copies[0].document.path, path);
  QFile note(copies[0].path + ".unsaved");
  ASSERT_TRUE(note.open(QIODevice::ReadWrite) &&
              note.setFileTime(copies[0].written.addSecs(3600), QFile::FileModificationTime));
  note.close();
  ASSERT_EQ(FindRecoverableCopies().size(), 1u);
  EXPECT_EQ(QFileInfo(SetAsideRecoverableCopy(copies[0])).dir(), QDir(m_backups.path()));
  EXPECT_TRUE(FindRecoverableCopies().empty());
}

// They kept them among the backup copies, with the document's path alone in the note.
TEST_F(AutosaveTest, OffersWhatEarlierVersionsLeft) {
  CKaliqDoc lost;
  AddShape(lost);
  ASSERT_TRUE(QFile(m_backups.filePath("Untitled.kqf.unsaved")).open(QIODevice::WriteOnly));
  ASSERT_EQ(lost.SaveAs(m_backups.filePath("Untitled.kqf")), QString());
  const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 1u);
  CKaliqDoc document;
  EXPECT_TRUE(document.Recover(copies[0]).IsGood());
  EXPECT_TRUE(document.IsUntitled());
  EXPECT_TRUE(FindRecoverableCopies().empty());
  EXPECT_TRUE(QFile::exists(m_backups.filePath("Untitled.kqf")));
}

TEST_F(AutosaveTest, OffersNothingAfterAnOrderlyEnd) {
  {
    CKaliqDoc document;
    AddShape(document);
    document.SecureUnsavedWork();
    EXPECT_EQ(QDir(RecoveryFolder()).entryList(QDir::Files).size(), 2);
    document.SaveAs(m_folder.filePath("plan.kqf"));
    AddShape(document);
  }
  EXPECT_TRUE(QDir(RecoveryFolder()).isEmpty());
  EXPECT_TRUE(FindRecoverableCopies().empty());
}
