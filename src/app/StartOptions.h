#pragma once

#include <string>

#include <QString>

// What the program is started with.
struct StartOptions {
  // To --help and --version, which need no display. Empty when the program is to run.
  std::string answer;
  // Ends as soon as the page is shown completely: tells whether a build starts.
  bool endsWhenShown = false;
  // To be opened; empty for a new document.
  QString file;

  static StartOptions From(int argc, char** argv);
};

// While it lives, the toolkit's start without a display ends with one line that says so. By itself it ends
// the program as if it had crashed.
class MissingDisplay {
public:
  MissingDisplay();
  ~MissingDisplay();
  MissingDisplay(const MissingDisplay&) = delete;
  MissingDisplay& operator=(const MissingDisplay&) = delete;
};
