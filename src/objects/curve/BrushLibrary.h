#pragma once

#include <span>
#include <vector>

#include "objects/curve/CurveObject.h"

// The brushes that there are, by kind and number from 1. The first bristle and scatter styles and all of
// calligraphy are painted by code. All others are outlines in one library file for each kind, where those
// that the user keeps follow. A stroke keeps its outline, shared by all strokes of the brush, and documents
// carry it: elsewhere the same number is another brush.

struct BrushStyleRow {
  const char* name;
  // How far it lies from the curve, in brush widths.
  float reach = 0.5f;
};
// Those that come with the program. Empty for a kind without any.
std::span<const BrushStyleRow> BrushStyles(BrushKind kind);

struct LibraryBrush {
  QString name;
  int style = 0;
  // 0 without an outline.
  int recordId = 0;
  BrushOutline outline = {};
};
// The user's own, too.
std::vector<LibraryBrush> BrushesOf(BrushKind kind);

// As documents store it. Empty for a kind without outlines.
QString BrushFileOf(BrushKind kind);
// What lies in that file, of brushes or of symbols, which is read only when it has changed.
BrushOutline FindBrushOutline(const QString& storedFile, int recordId);

// Scatter strokes with this number set down a symbol.
constexpr int kSymbolStyle = 100;

void TakeBrush(BrushStrokeStyle& stroke, BrushKind kind, const LibraryBrush& brush);
// A stroke that only names its brush takes the outline from the library. Older documents name it in other
// fields, whose values are given.
void TakeOutlineFromLibrary(BrushStrokeStyle& stroke, const QString& otherFile, int otherRecordId);
// None for brushes that code paints, and for those that can't be found.
BrushOutline OutlineOf(const BrushStrokeStyle& stroke);
bool IsPaintedByCode(const BrushStrokeStyle& stroke);

// What the next strokes are drawn with.
struct BrushSettings : BrushStrokeStyle {
  // Of bristles, whose hairs are translucent; strokes keep it as the opacity of their outline.
  int m_paintOpacity = 60;

  bool operator==(const BrushSettings&) const = default;
};
BrushSettings BrushSettingsOf(const CCurveObject& curve);
// The curve is drawn with the brush, or with a plain pen again where that has no kind.
void GiveBrush(CCurveObject& curve, const BrushSettings& brush);
