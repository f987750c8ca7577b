#include <cstdio>
#include <optional>

#include "app/KaliqApp.h"
#include "app/StartOptions.h"

int main(int argc, char** argv) {
  const StartOptions options = StartOptions::From(argc, argv);
  if (!options.answer.empty()) {
    std::puts(options.answer.c_str());
    return 0;
  }
  std::optional<CKaliqApp> program;
  {
    const MissingDisplay explanation;
    program.emplace(argc, argv);
  }
  return program->Run(options);
}
