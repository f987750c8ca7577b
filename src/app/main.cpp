#include <cstdio>
#include <optional>

#include "app/KaliqApp.h"
#include "app/StartOptions.h"
#include "platform/FontNames.h"

int main(int argc, char** argv) {
  const StartOptions options = StartOptions::From(argc, argv);
  if (!options.answer.empty()) {
    std::puts(options.answer.c_str());
    return 0;
  }
  // Under Wayland the toolkit can't take back the panes and bars that were dragged out of the window.
  if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "xcb;wayland");
  ChooseFontsAlike();
  std::optional<CKaliqApp> program;
  {
    const MissingDisplay explanation;
    program.emplace(argc, argv);
  }
  return program->Run(options);
}
