#pragma once

#include <functional>
#include <vector>

#include <QString>

#include "platform/Canvas.h"

// One picture on a contact sheet. The painter gets the canvas in page units and the cell's box.
struct SheetCell {
  QString label;
  std::function<void(Canvas&, const RectF&)> paint;
};

struct Sheet {
  std::vector<std::vector<SheetCell>> rows;
  float cellWidth = 110;
  float cellHeight = 70;
};

// A sheet lives in a file of its own and enters the program by one line:
//   const SheetEntry entry("strokes", [] { return Sheet{...}; });
struct SheetEntry {
  SheetEntry(const QString& name, std::function<Sheet()> build);
};
