#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QDir>
#include <QFile>
#include <QRegularExpression>
#include <QSet>
#include <QTemporaryDir>

#include "platform/FileReplacement.h"
#include "platform/FileSearch.h"
#include "platform/Identifiers.h"
#include "platform/LibraryFolders.h"

namespace {

void Write(const QString& path, const QByteArray& content = {}) {
  QDir().mkpath(QFileInfo(path).path());
  QFile file(path);
  ASSERT_TRUE(file.open(QFile::WriteOnly));
  file.write(content);
}

QByteArray Read(const QString& path) {
  QFile file(path);
  return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

QStringList Below(const QTemporaryDir& folder, QStringList files) {
  for (QString& file : files) file.remove(folder.path() + '/');
  return files;
}

// Two library places of its own, and the former ones again at the end.
class LibraryFoldersTest : public testing::Test {
protected:
  void SetUp() override { CurrentLibraryRoots() = {m_program.path(), m_user.path()}; }
  void TearDown() override { CurrentLibraryRoots() = m_former; }

  const LibraryRoots m_former = CurrentLibraryRoots();
  const QTemporaryDir m_program;
  const QTemporaryDir m_user;
};

}  // namespace

TEST(Identifiers, AreNewTextsOfTheirForm) {
  const QRegularExpression form("^\\{[0-9A-F]{4,8}-[0-9A-F]{4}-[0-9A-F]{4}-[0-9A-F]{4}-[0-9A-F]{12}\\}$");
  QSet<QString> all;
  for (int i = 0; i < 5000; ++i) {
    const QString id = MakeObjectId();
    ASSERT_TRUE(form.match(id).hasMatch()) << id.toStdString();
    all.insert(id);
  }
  EXPECT_EQ(all.size(), 5000);
  const int number = NextGlobalObjectId().toInt();
  EXPECT_EQ(NextGlobalObjectId(), QString::number(number + 1));
}

// Colleagues may reach it only through its group.
TEST(FileReplacement, StaysWithItsGroup) {
  if (geteuid() != 0) GTEST_SKIP() << "only root is in every group";
  const QTemporaryDir folder;
  const QString path = folder.filePath("plan");
  Write(path, "old");
  ASSERT_EQ(chown(QFile::encodeName(path).constData(), 0, 2), 0);
  ASSERT_EQ(ReplaceFile(path, "new"), QString());
  struct stat file {};
  ASSERT_EQ(stat(QFile::encodeName(path).constData(), &file), 0);
  EXPECT_EQ(file.st_gid, 2u);
  EXPECT_EQ(Read(path), "new");
}

TEST(FileSearch, ListsInNaturalOrder) {
  const QTemporaryDir folder;
  for (const char* name :
       {"10.png", "2.PNG", "1/9.png", "1/.hidden.png", ".cache/3.png", "3.Png", "4.pn", "READM", "png;PN"})
    Write(folder.filePath(name));
  const auto find = [&](const char* filter, bool recurse, bool byName = false) {
    return Below(folder, FindFilesRecursive(folder.path(), filter, recurse, byName));
  };
  EXPECT_EQ(find("png;PNG", false), QStringList({"2.PNG", "4.pn", "10.png", "png;PN"}));
  EXPECT_EQ(find("png;PNG", true), QStringList({"1/9.png", "2.PNG", "4.pn", "10.png", "png;PN"}));
  EXPECT_EQ(find("READ", false), QStringList({"READM"}));
  EXPECT_EQ(find(".pNG", true, true), QStringList({"1/9.png", "2.PNG", "3.Png", "10.png"}));
  EXPECT_TRUE(FindFilesRecursive(folder.filePath("missing"), "png", true).isEmpty());
}

TEST(FileSearch, FollowsNoLinkInALoop) {
  const QTemporaryDir folder;
  Write(folder.filePath("a/1.png"));
  ASSERT_TRUE(QFile::link(folder.path(), folder.filePath("a/up")));
  ASSERT_TRUE(QFile::link(folder.filePath("a"), folder.filePath("b")));
  EXPECT_EQ(Below(folder, FindFilesRecursive(folder.path(), "png", true)), QStringList({"a/1.png"}));
}

TEST(FileSearch, FindsPathsInAnySpelling) {
  const QTemporaryDir folder;
  Write(folder.filePath("Brushes/Bristle/Bristle.bsh"));
  const QString expected = folder.filePath("Brushes/Bristle/Bristle.bsh");
  EXPECT_EQ(FindPathIn(folder.path(), "\\Brushes\\Bristle\\bristle.bsh"), expected);
  EXPECT_EQ(FindPathIn(folder.filePath("Brushes"), "..\\Brushes"), QString());
  // Whatever lies in the current folder.
  EXPECT_EQ(FindPathIn({}, QDir::current().entryList(QDir::AllEntries | QDir::NoDotAndDotDot).value(0, "a")),
            QString());
}

TEST_F(LibraryFoldersTest, ReadsBothPlacesAndWritesOne) {
  Write(m_program.filePath("Symbols/1.png"), "shipped");
  Write(m_program.filePath("Symbols/2.png"), "shipped");
  Write(m_user.filePath("Symbols/1b.png"), "own");
  EXPECT_EQ(FindLibraryFile("\\Symbols\\2.png"), m_program.filePath("Symbols/2.png"));

  const QString own = OwnLibraryFile("\\symbols\\2.PNG");
  EXPECT_EQ(Read(own), "shipped");
  Write(own, "changed");
  EXPECT_EQ(Read(m_program.filePath("Symbols/2.png")), "shipped");
  EXPECT_EQ(Read(FindLibraryFile("\\Symbols\\2.png")), "changed");
  // The shipped places keep their numbers.
  EXPECT_EQ(LibraryFiles("\\Symbols", "png;PNG", false),
            QStringList({m_program.filePath("Symbols/1.png"), own, m_user.filePath("Symbols/1b.png")}));
  EXPECT_EQ(OwnLibraryFile("\\..\\outside"), QString());
  EXPECT_EQ(OwnLibraryFile("\\New\\Place\\a.sbm"), m_user.filePath("New/Place/a.sbm"));
}

TEST_F(LibraryFoldersTest, StoresPathsThatOtherMachinesFind) {
  const QString texture = m_program.filePath("Textures/Wood/oak.jpg"),
                own = m_user.filePath("Textures/own.jpg");
  const QString odd = m_user.filePath("Textures/a\\b.jpg");
  for (const QString& path : {texture, own, odd}) {
    Write(path);
    EXPECT_EQ(FindStoredFile(ToStoredPath(path)), path);
  }
  EXPECT_EQ(ToStoredPath(texture), "\\Textures\\Wood\\oak.jpg");
  EXPECT_EQ(FindStoredFile("C:\\Program Files\\Draw\\Textures\\Wood\\Oak.JPG"), texture);
  EXPECT_EQ(FindStoredFile("\\Textures\\missing.jpg"), QString());

  const QTemporaryDir elsewhere;
  const QString photo = elsewhere.filePath("photo.jpg");
  Write(photo);
  const QString around = m_user.filePath("Textures/../../") + QDir(elsewhere.path()).dirName() + "/photo.jpg";
  ASSERT_TRUE(QFile::exists(around));
  for (const QString& path : {photo, around})
    EXPECT_EQ(FindStoredFile(path), QString()) << path.toStdString();
}
