#include <QApplication>
#include <QDir>
#include <QStyle>
#include <QTemporaryDir>
#include <QTest>
#include <QToolTip>
#include <QWhatsThis>

#include "CuriousUser.h"
#include "Seed.h"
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
    // The release of a press that opened a menu or a dialog is lost.
    for (const Qt::MouseButton button : {Qt::LeftButton, Qt::RightButton})
      if (QApplication::mouseButtons() & button) QTest::mouseRelease(frame.windowHandle(), button);
    QDir::setCurrent(m_former);
    CurrentLibraryRoots() = m_library;
    UserConfiguration().clear();
    LoadSettings();
    Measure::SetCurrent(Measure::OfSettings());
    QApplication::setStyle(m_style);
    QApplication::setPalette(m_palette);
    QToolTip::setPalette(m_palette);
  }

  const QString m_former;
  const LibraryRoots m_library = CurrentLibraryRoots();
  const QString m_style = QApplication::style()->name();
  const QPalette m_palette = QApplication::palette();
  const QTemporaryDir m_folder;
};

}  // namespace

TEST_F(CuriousUserTest, EndsNothing) {
  constexpr int kActions = 400;
  CuriousUser(frame, m_folder.path(), FirstSeed()).Work(kActions);
  EXPECT_TRUE(ReadDocument(WriteDocument(frame.Document().Contents())).IsGood());
}
