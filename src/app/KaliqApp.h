#pragma once

#include <QApplication>

class CMainFrame;
struct StartOptions;

// The program: starts it, and ends it properly when the desktop session ends.
class CKaliqApp final : public QApplication {
  Q_OBJECT

public:
  CKaliqApp(int& argc, char** argv);

  // Runs until the window is closed.
  int Run(const StartOptions& options);

private:
  // What the last run left unsaved, and the file that the user asked for.
  void OpenFirstDocument(CMainFrame& frame, const StartOptions& options) const;
  void FollowSession(CMainFrame& frame);
};
