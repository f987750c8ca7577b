#include "app/KaliqApp.h"

#include <QFileInfo>
#include <QScreen>
#include <QSessionManager>
#include <QTimer>

#include "app/MainFrame.h"
#include "app/SplashWnd.h"
#include "app/StartOptions.h"
#include "commands/FileCommands.h"
#include "controls/Icons.h"
#include "controls/Looks.h"
#include "view/WorkBeside.h"

CKaliqApp::CKaliqApp(int& argc, char** argv) : QApplication(argc, argv) {
  // Those of some desktops don't know the kept colours, hide photos whose ending is in capitals, replace
  // files unasked, and let the toolkit delete the menu whose command is running.
  setAttribute(Qt::AA_DontUseNativeDialogs);
  setApplicationName(QStringLiteral("Tavorin"));
  setWindowIcon(ThemeIcon(QStringLiteral("tavorin")));
}

int CKaliqApp::Run(const StartOptions& options) {
  ApplyLook();
  CSplashWnd splash;
  splash.show();
  CMainFrame frame;
  FollowSession(frame);
  // So that the layout finds its room before the window manager answers. With its frame the window has to fit
  // on the screen when it is no longer maximized.
  constexpr double kShareOfScreen = 0.9;
  frame.resize(primaryScreen()->availableSize() * kShareOfScreen);
  frame.showMaximized();
  splash.finish(&frame);
  QTimer::singleShot(0, &frame, [&] { OpenFirstDocument(frame, options); });
  return exec();
}

void CKaliqApp::OpenFirstDocument(CMainFrame& frame, const StartOptions& options) const {
  if (!options.endsWhenShown) OfferRecovery(frame);
  if (!options.file.isEmpty()) OpenFirstFile(frame, QFileInfo(options.file).absoluteFilePath());
  if (!options.endsWhenShown) return;
  WaitForWorkBeside(frame);
  frame.View().WaitForPicture();
  quit();
}

// When the user logs out, unsaved work may hold the session; the next one opens the document again.
void CKaliqApp::FollowSession(CMainFrame& frame) {
  connect(
      this, &QGuiApplication::commitDataRequest, &frame,
      [&frame](QSessionManager& session) {
        if (!frame.Document().IsModified()) return;
        frame.Document().SecureUnsavedWork();
        if (!session.allowsInteraction()) return;
        if (!ConfirmDiscard(frame)) session.cancel();
        session.release();
      },
      Qt::DirectConnection);
  connect(
      this, &QGuiApplication::saveStateRequest, &frame,
      [&frame](QSessionManager& session) {
        QStringList command{applicationFilePath()};
        if (!frame.Document().IsUntitled()) command += frame.Document().Path();
        session.setRestartCommand(command);
      },
      Qt::DirectConnection);
}
