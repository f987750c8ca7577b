#pragma once

#include <vector>

#include <QStringList>

#include "platform/VectorPath.h"

class Page;

// The library of symbols: one file of outlines for each category.

constexpr const char* kSymbolLibrary = "Symbols";
constexpr const char* kSymbolExtension = "sbm";
// The category that takes what the user keeps.
constexpr const char* kOwnSymbols = "MyCreation";

struct LibrarySymbol {
  QString file;  // as documents store it
  int id = 0;
  VectorPath outline;
};

// The program's, then those that only the user has.
QStringList SymbolCategories();
std::vector<LibrarySymbol> SymbolsOf(const QString& category);

// Moves one of the user's own to the wastebasket, as a file of its own. False when that fails.
bool DeleteSymbol(const LibrarySymbol& symbol);

// The outlines of the selected shapes and curves become one symbol of the user's own. Empty when that went
// well, else the reason.
QString SaveSelectionAsSymbol(const Page& page);
