#include <gtest/gtest.h>

#include <QGuiApplication>
#include <QSettings>
#include <QTemporaryDir>
#include <QThread>
#include <QThreadPool>

#include "platform/FontNames.h"
#include "platform/LibraryFolders.h"

#ifdef TAVORIN_WIDGETS
#include <QApplication>
#include <QTest>
using Application = QApplication;

// The toolkit takes what a test held together with its last key for held ever after: the next test's clicks
// would add to a selection.
class ReleasedKeys final : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    QWidget anywhere;
    QTest::keyRelease(&anywhere, Qt::Key_Escape);
  }
};
#else
using Application = QGuiApplication;
#endif

// Libraries that the toolkit loads while it runs, as those that read pictures, keep variables of their own
// for each thread. The leak check can't look at these without falling over, now and then. What the event loop
// and the printing system keep there looks lost then, and what newer systems keep when they load a library.
// And the toolkit forgets which fonts it found for letters that others lack.
extern "C" const char* __lsan_default_options() { return "use_tls=0:print_suppressions=0"; }
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libglib-2.0\nleak:libcups\nleak:libfontconfig\nleak:ld-linux\n";
}

int main(int argc, char** argv) {
  // Before the application exists: no test needs a display or touches the user's settings.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  qputenv("FONTCONFIG_FILE", TAVORIN_FONTS_FILE);
  ChooseFontsAlike();
  const QTemporaryDir settings, library;
  QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, settings.path());
  // The wastebasket, too.
  qputenv("XDG_DATA_HOME", settings.path().toUtf8());
  Application application(argc, argv);
  CurrentLibraryRoots() = {QStringLiteral(TAVORIN_DATA_FOLDER), library.path()};
  testing::InitGoogleTest(&argc, argv);
#ifdef TAVORIN_WIDGETS
  testing::UnitTest::GetInstance()->listeners().Append(new ReleasedKeys);
#endif
  const int result = RUN_ALL_TESTS();
  // The leak check at the program's end stumbles over threads that are just ending.
  QThreadPool::globalInstance()->waitForDone();
  QThread::msleep(50);
  return result;
}
