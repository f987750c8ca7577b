#pragma once

#include <span>

#include "controls/Form.h"
#include "platform/Settings.h"

// One page of the options sheet: a form over the settings.
struct OptionPage {
  // Pages that follow one another in one category stand below its name.
  const char* category;
  const char* caption;
  std::vector<Field<Settings>> (*fields)();
  // What the page's own buttons do; null for a page without any.
  void (*press)(int button, Settings& settings) = nullptr;
};

std::span<const OptionPage> OptionPages();
