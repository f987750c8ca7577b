#include <gtest/gtest.h>

#include <QGuiApplication>
#include <QSettings>
#include <QTemporaryDir>

#ifdef TAVORIN_WIDGETS
#include <QApplication>
using Application = QApplication;
#else
using Application = QGuiApplication;
#endif

int main(int argc, char** argv) {
  // Before the application exists: no test needs a display or touches the user's settings.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  const QTemporaryDir settings;
  QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, settings.path());
  Application application(argc, argv);
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
