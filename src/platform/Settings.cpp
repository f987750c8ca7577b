#include "platform/Settings.h"

Settings& CurrentSettings() {
  static Settings settings;
  return settings;
}
