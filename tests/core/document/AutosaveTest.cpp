#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QFile>
#include <QTemporaryDir>

#include "document/Document.h"
#include "document/EditStep.h"
#include "objects/shape/DrawObject.h"
#include "platform/Settings.h"

namespace {

class AutosaveTest : public testing::Test {
protected:
  AutosaveTest() { CurrentSettings().autosaveFolder = m_backups.path(); }
  ~AutosaveTest() override { CurrentSettings().autosaveFolder.clear(); }

  static void AddShape(CKaliqDoc& document) {
    EditStep step(document.ActivePage(), "Draw");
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

  QTemporaryDir m_backups;
  QTemporaryDir m_folder;
};

}  // namespace

TEST_F(AutosaveTest, NamesCopiesAfterTheDocumentAndSparesItsFile) {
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

TEST_F(AutosaveTest, OffersWhatACrashLeftUnsaved) {
  const QString path = m_folder.filePath("plan.kqf");
  Crash([&] {
    CKaliqDoc document;
    document.SaveAs(path);
    AddShape(document);
    document.AutoSaveDocument();
    document.WaitForAutosave();
    _exit(0);
  });
  const std::optional<RecoverableCopy> copy = FindRecoverableCopy();
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->documentPath, path);

  // Another document of that name leaves the copy alone.
  CKaliqDoc other;
  other.SaveAs(path);
  AddShape(other);
  AddShape(other);
  other.AutoSaveDocument();
  other.WaitForAutosave();
  EXPECT_EQ(QFile(copy->path).size(), 9700);

  CKaliqDoc document;
  EXPECT_TRUE(document.Recover(*copy).IsGood());
  EXPECT_EQ(document.Path(), path);
  EXPECT_TRUE(document.IsModified());
  EXPECT_EQ(document.ActivePage().State().Objects().size(), 1u);
  // The copies of documents still open are no crashes.
  EXPECT_FALSE(FindRecoverableCopy());
}

TEST_F(AutosaveTest, OffersNothingAfterAnOrderlyEnd) {
  Crash([&] {
    CKaliqDoc document;
    AddShape(document);
    document.AutoSaveDocument();
    document.WaitForAutosave();
    document.SaveAs(m_folder.filePath("plan.kqf"));
    _exit(0);
  });
  EXPECT_TRUE(QFile::exists(m_backups.filePath("Untitled.kqf")));
  EXPECT_FALSE(FindRecoverableCopy());
}
