#include <csignal>
#include <gtest/gtest.h>
#include <random>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <QThread>

#include "document/Autosave.h"
#include "document/Document.h"
#include "document/EditStep.h"
#include "document/PicturesBeside.h"
#include "document/editing/ClipboardEditing.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "platform/FileReplacement.h"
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

  // Only its bytes count, and no file has them.
  static PictureFile Photo(int number) {
    return {QStringLiteral("%1.jpg").arg(number), QByteArray(300'000, static_cast<char>(number))};
  }
  static void AddPhoto(CKaliqDoc& document, int number) {
    auto image = std::make_unique<CImageObject>();
    image->Take(Photo(number));
    EditStep step(document.ActivePage());
    step.Add(std::move(image));
    step.Commit();
  }
  static void DeleteAllButOne(CKaliqDoc& document) {
    EditStep step(document.ActivePage());
    QSet<ObjectId> ids;
    for (const ObjectPtr& object : document.ActivePage().State().Objects()) ids.insert(object->m_id);
    ids.erase(ids.begin());
    step.Remove(ids);
    step.Commit();
  }
  // How many there are, each as it was.
  static int CountPhotos(const CKaliqDoc& document) {
    int count = 0;
    for (const ObjectPtr& object : document.Contents().pages[0].state->Objects())
      if (const auto* image = dynamic_cast<const CImageObject*>(object.get())) {
        EXPECT_EQ(image->m_file, Photo(image->m_file.Name().section(u'.', 0, 0).toInt()));
        ++count;
      }
    return count;
  }
  // Of all copies.
  static QStringList StoredPictures() {
    QStringList names;
    const QDir folder(RecoveryFolder());
    for (const QString& pictures : folder.entryList({"*.pictures"}, QDir::Dirs))
      names += QDir(folder.filePath(pictures)).entryList(QDir::Files);
    return names;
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

TEST_F(AutosaveTest, TypedFoldersBeginAtHome) {
  for (const char* typed : {"~/Copies", "Copies", "/Copies"}) {
    ChangeSettings([&](Settings& settings) { settings.autosaveFolder = typed; });
    EXPECT_EQ(BackupFolder(), *typed == '/' ? "/Copies" : QDir::homePath() + "/Copies") << typed;
  }
}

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

  EXPECT_EQ(SetAsideRecoverableCopy(copies[0]), QString());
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
  EXPECT_EQ(SetAsideRecoverableCopy(copies[0]), QString());
  EXPECT_EQ(QDir(m_backups.path()).entryList(QDir::Files).size(), 1);
  EXPECT_TRUE(FindRecoverableCopies().empty());
}

// They kept them among the backup copies, with all pictures inside and the document's path alone in the note.
TEST_F(AutosaveTest, OffersWhatEarlierVersionsLeft) {
  CKaliqDoc lost;
  AddPhoto(lost, 1);
  ASSERT_TRUE(QFile(m_backups.filePath("Untitled.kqf.unsaved")).open(QIODevice::WriteOnly));
  ASSERT_EQ(lost.SaveAs(m_backups.filePath("Untitled.kqf")), QString());
  const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 1u);
  CKaliqDoc document;
  EXPECT_TRUE(document.Recover(copies[0]).IsGood());
  EXPECT_TRUE(document.IsUntitled());
  EXPECT_EQ(CountPhotos(document), 1);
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

TEST_F(AutosaveTest, WritesPicturesOnceAndOnlyWhileTheyAreNeeded) {
  CKaliqDoc document;
  AddPhoto(document, 1);
  AddPhoto(document, 2);
  AddPhoto(document, 2);
  document.SecureUnsavedWork();
  const QStringList both = StoredPictures();
  EXPECT_EQ(both.size(), 2);
  const auto inode = [] {
    const QString path = QDir(RecoveryFolder()).entryInfoList({"*.pictures"}, QDir::Dirs).value(0).filePath();
    struct stat file {};
    stat(QFile::encodeName(path + u'/' + QString::fromLatin1(Photo(1).Hash())).constData(), &file);
    return file.st_ino;
  };
  const ino_t first = inode();
  document.ActivePage().Undo();
  document.ActivePage().Undo();
  document.SecureUnsavedWork();
  EXPECT_EQ(StoredPictures(), QStringList(QString::fromLatin1(Photo(1).Hash())));
  document.ActivePage().Redo();
  document.SecureUnsavedWork();
  EXPECT_EQ(StoredPictures(), both);
  // Also where the work goes on after it was saved.
  ASSERT_EQ(document.SaveAs(m_folder.filePath("plan.kqf")), QString());
  document.WaitForRecovery();
  EXPECT_TRUE(FindRecoverableCopies().empty());
  AddShape(document);
  document.SecureUnsavedWork();
  EXPECT_EQ(StoredPictures(), both);
  EXPECT_EQ(inode(), first);
  document.StartNew();
  document.WaitForRecovery();
  EXPECT_TRUE(QDir(RecoveryFolder()).isEmpty());
}

// What was cut is nowhere else.
TEST_F(AutosaveTest, BringsBackTheClipboard) {
  Crash([] {
    CKaliqDoc document;
    AddPhoto(document, 1);
    AddShape(document);
    document.ActivePage().Select(document.ActivePage().State().Objects()[0]->m_id);
    CutSelection(document);
    document.SecureUnsavedWork();
    _exit(0);
  });
  const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 1u);
  CKaliqDoc document;
  EXPECT_EQ(document.Recover(copies[0]).warning, QString());
  EXPECT_EQ(document.PageCount(), 1);
  EXPECT_EQ(CountPhotos(document), 0);
  PasteObjects(document, {});
  EXPECT_EQ(CountPhotos(document), 1);
}

TEST_F(AutosaveTest, MakesWholeFilesOfRecoveredWork) {
  for (int crash = 0; crash < 2; ++crash)
    Crash([&] {
      CKaliqDoc document;
      AddPhoto(document, 1);
      AddPhoto(document, 2);
      document.SecureUnsavedWork();
      _exit(0);
    });
  const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 2u);
  CKaliqDoc document;
  ASSERT_TRUE(document.Recover(copies[0]).IsGood());
  ASSERT_EQ(document.SaveAs(m_folder.filePath("plan.kqf")), QString());
  ASSERT_EQ(SetAsideRecoverableCopy(copies[1]), QString());
  document.StartNew();
  document.WaitForRecovery();
  EXPECT_TRUE(QDir(RecoveryFolder()).isEmpty());
  const QDir backups(m_backups.path());
  for (const QString& path :
       {m_folder.filePath("plan.kqf"), backups.filePath(backups.entryList(QDir::Files).value(0))}) {
    EXPECT_EQ(document.Open(path).warning, QString());
    EXPECT_EQ(CountPhotos(document), 2);
  }
}

// As tools do that clean up. Whoever begins meanwhile may take the name of a copy that was there.
TEST_F(AutosaveTest, GoesOnWhenItsFolderWasEmptied) {
  Crash([] {
    const auto draw = [](CKaliqDoc& document) {
      AddShape(document);
      document.SecureUnsavedWork();
    };
    CKaliqDoc document, other;
    AddPhoto(document, 1);
    draw(document);
    // Old files alone: the note is older than the copy.
    for (const QFileInfo& note : QDir(RecoveryFolder()).entryInfoList({"*.unsaved"}))
      QFile::remove(note.filePath());
    draw(document);
    if (FindRecoverableCopies().size() != 0 || QDir(RecoveryFolder()).entryList(QDir::Files).size() != 2)
      _exit(1);
    auto closed = std::make_unique<CKaliqDoc>();
    draw(*closed);
    QDir(RecoveryFolder()).removeRecursively();
    draw(other);
    CKaliqDoc second;
    draw(second);
    closed.reset();
    draw(document);
    _exit(0);
  });
  std::vector<size_t> counts;
  for (const RecoverableCopy& copy : FindRecoverableCopies()) {
    CKaliqDoc document;
    EXPECT_EQ(document.Recover(copy).error, QString());
    counts.push_back(document.ActivePage().State().Objects().size());
    EXPECT_EQ(CountPhotos(document), counts.back() == 1 ? 0 : 1);
  }
  EXPECT_EQ(counts, (std::vector<size_t>{4, 1, 1}));
}

TEST_F(AutosaveTest, KeepsCopiesThatCannotBeReadAsTheyAre) {
  const auto open = [](const RecoverableCopy& copy) { return CKaliqDoc().Recover(copy).error; };
  for (const bool isOpened : {true, false}) {
    Crash([] {
      CKaliqDoc document;
      AddPhoto(document, 1);
      document.SecureUnsavedWork();
      _exit(0);
    });
    const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
    ASSERT_EQ(copies.size(), 1u);
    ASSERT_EQ(ReplaceFile(copies[0].path, "damaged"), QString());
    if (isOpened)
      EXPECT_TRUE(open(copies[0]).contains(m_backups.path()));
    else
      EXPECT_EQ(SetAsideRecoverableCopy(copies[0]), QString());
    EXPECT_TRUE(QDir(RecoveryFolder()).isEmpty());
    const QFileInfoList kept = QDir(m_backups.path()).entryInfoList(QDir::Files);
    ASSERT_EQ(kept.size(), 1);
    QFile file(kept[0].filePath());
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    EXPECT_EQ(file.readAll(), "damaged");
    EXPECT_EQ(PicturesBeside(file.fileName()).Find(Photo(1).Hash()).Bytes(), Photo(1).Bytes());
    file.remove();
  }
}

TEST_F(AutosaveTest, RemovesWhatKilledProgramsHadNotFinished) {
  CrashAt({});
  CKaliqDoc running;
  AddShape(running);
  running.SecureUnsavedWork();
  const QDir folder(RecoveryFolder());
  for (const char* name : {"Untitled 1.kqf.cUiiNY", "Untitled 2.kqf.cUiiNY", "gone 1.kqf.cUiiNY"})
    ASSERT_EQ(ReplaceFile(folder.filePath(name), "part"), QString());
  EXPECT_EQ(FindRecoverableCopies().size(), 1u);
  EXPECT_EQ(folder.entryList({"*.cUiiNY"}), QStringList("Untitled 2.kqf.cUiiNY"));
}

// Killed at any moment, a program leaves a copy with all of its pictures; so does the one that goes on with
// it.
TEST_F(AutosaveTest, KeepsPicturesWhenProgramsAreKilled) {
  const int kills = qEnvironmentVariableIntValue("TAVORIN_KILLS") ?: 10;
  constexpr int kWindows = 2;
  Crash([] {
    for (int i = 0; i < kWindows; ++i) {
      auto* document = new CKaliqDoc;
      AddPhoto(*document, 1);
      document->SecureUnsavedWork();
    }
  });
  std::mt19937 random(3);
  for (int i = 0; i < kills; ++i) {
    std::vector<RecoverableCopy> copies = FindRecoverableCopies();
    ASSERT_EQ(copies.size(), size_t(kWindows));
    std::vector<pid_t> children;
    for (const RecoverableCopy& copy : copies) {
      children.push_back(fork());
      if (children.back() != 0) continue;
      CKaliqDoc document;
      if (!document.Recover(copy).warning.isEmpty() || CountPhotos(document) == 0) _exit(1);
      for (int number = static_cast<int>(random() % 100);; ++number) {
        AddPhoto(document, number % 100);
        document.SecureUnsavedWork();
        if (number % 3 == 0) document.ActivePage().Undo();
        if (number % 7 == 0) DeleteAllButOne(document);
        document.SecureUnsavedWork();
      }
    }
    usleep(50'000 + random() % 100'000);
    for (const pid_t child : children) {
      int status = 0;
      kill(child, SIGKILL);
      waitpid(child, &status, 0);
      EXPECT_FALSE(WIFEXITED(status)) << "A picture was missing.";
    }
  }
}

// The limit stands for a disk that has room for letters and no more for photos.
TEST_F(AutosaveTest, KeepsTheFormerCopyWhereTheDiskIsFull) {
  Crash([] {
    CKaliqDoc document;
    AddPhoto(document, 1);
    document.SecureUnsavedWork();
    signal(SIGXFSZ, SIG_IGN);
    const rlimit limit{100'000, 100'000};
    setrlimit(RLIMIT_FSIZE, &limit);
    AddPhoto(document, 2);
    document.SecureUnsavedWork();
    // Letters alone need little.
    document.ActivePage().Undo();
    AddShape(document);
    document.SecureUnsavedWork();
    AddPhoto(document, 3);
    document.SecureUnsavedWork();
    _exit(0);
  });
  EXPECT_EQ(StoredPictures().size(), 1);
  const std::vector<RecoverableCopy> copies = FindRecoverableCopies();
  ASSERT_EQ(copies.size(), 1u);
  CKaliqDoc document;
  EXPECT_EQ(document.Recover(copies[0]).warning, QString());
  EXPECT_EQ(CountPhotos(document), 1);
  EXPECT_EQ(document.ActivePage().State().Objects().size(), 2u);
}
