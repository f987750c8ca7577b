#pragma once

#include <QSplashScreen>

// The program's name until the window shows. A click takes it away.
class CSplashWnd final : public QSplashScreen {
  Q_OBJECT

public:
  CSplashWnd();
};
