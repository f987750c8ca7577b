#include <iostream>

#include <QApplication>
#include <QDir>
#include <QStyle>
#include <QTemporaryDir>
#include <QToolTip>
#include <QWhatsThis>

#include "CuriousUser.h"
#include "document/NativeFile.h"
#include "platform/LibraryFolders.h"
#include "platform/Measure.h"
#include "platform/Settings.h"
#include "view/EditingFixture.h"

namespace {

class CuriousUserTest : public EditingTest {
protected:
  CuriousUserTest() : m_former(QDir::currentPath()) {
    // Whatever is typed for a file's name stays here.
    QDir::setCurrent(m_folder.path());
    CurrentLibraryRoots().user = m_folder.filePath("library");
    ChangeSettings([&](Settings& settings) { settings.autosaveFolder = m_folder.filePath("backups"); });
    FillPage();
    SaveDocumentFile(frame.Document().Contents(), m_folder.filePath("plan.kqf"));
    View().WaitForPicture();
    View().viewport()->grab().save(m_folder.filePath("photo.png"));
    QFile table(m_folder.filePath("table.csv"));
    if (table.open(QFile::WriteOnly)) table.write("a,b,c\r\n1,2,3\r\n4,,6\r\n");
  }
  ~CuriousUserTest() override {
    // Nothing that the session changed in the program as a whole stays for other tests.
    QWhatsThis::leaveWhatsThisMode();
    QDir::setCurrent(m_former);
    CurrentLibraryRoots() = m_library;
    UserConfiguration().clear();
    LoadSettings();
    Measure::SetCurrent(Measure::OfSettings());
    QApplication::setStyle(m_style);
    QApplication::setPalette(m_palette);
    QToolTip::setPalette(m_palette);
  }

  static unsigned FromEnvironment(const char* name, unsigned otherwise) {
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariable(name).toUInt() : otherwise;
  }

  const QString m_former;
  const LibraryRoots m_library = CurrentLibraryRoots();
  const QString m_style = QApplication::style()->name();
  const QPalette m_palette = QApplication::palette();
  const QTemporaryDir m_folder;
};

}  // namespace

// TAVORIN_SEED repeats a session, TAVORIN_SECONDS makes it longer.
TEST_F(CuriousUserTest, EndsNothing) {
  const unsigned seed = FromEnvironment("TAVORIN_SEED", std::random_device()());
  // Known even when the program ends.
  std::cout << "TAVORIN_SEED=" << seed << std::endl;
  CuriousUser(frame, m_folder.path(), seed).Work(std::chrono::seconds(FromEnvironment("TAVORIN_SECONDS", 5)));
  EXPECT_TRUE(ReadDocument(WriteDocument(frame.Document().Contents())).IsGood());
}
