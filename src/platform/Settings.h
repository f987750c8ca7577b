#pragma once

// The current value of every setting, for the whole program.
struct Settings {
  int undoSteps = 10;
};

Settings& CurrentSettings();
