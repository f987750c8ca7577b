#pragma once

#include <vector>

#include "objects/base/Styles.h"

// The pattern that repeats a symbol of the user's choice.
constexpr int kSymbolPattern = 53;
inline bool ShowsSymbols(const FillStyle& fill) {
  return fill.m_fillKind == FillKind::Pattern && fill.m_patternKind == kSymbolPattern;
}
// As the libraries have it.
BrushOutline FindPatternSymbol(const QString& storedFile, int recordId);
// The ground of a pattern that lets what lies below show through.
constexpr ColorRef kNoGround = 0xFFFFFFFF;

// One painting step of a pattern's cell, counted from the cell's top left.
struct PatternStep {
  enum class Paint { Stroke, Fill, FillAndStroke };

  Paint paint = Paint::Stroke;
  bool isDotted = false;
  VectorPath path;
};

// The geometric patterns; empty for a number that has none. Sizes are whole page units of at least 1.
std::vector<PatternStep> PatternCell(int kind, int width, int height);
