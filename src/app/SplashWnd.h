#pragma once

#include <QSplashScreen>

// The program's name while it starts. It blocks nothing, and a click takes it away.
class CSplashWnd final : public QSplashScreen {
  Q_OBJECT

public:
  static void ShowSplashScreen();

private:
  CSplashWnd();
};
