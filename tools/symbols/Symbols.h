#pragma once

#include <vector>

#include "Area.h"

struct SymbolCategory {
  const char* name;
  // In the order shown. Documents know a symbol by its place, so new ones go to the end.
  std::vector<Area (*)()> symbols;
};

SymbolCategory Animals();
SymbolCategory Arrows();
SymbolCategory Business();
SymbolCategory Food();
SymbolCategory Holidays();
SymbolCategory Nature();
SymbolCategory People();
SymbolCategory Sport();
SymbolCategory Transport();
SymbolCategory Weather();
