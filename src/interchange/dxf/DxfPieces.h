#pragma once

#include "interchange/ReadDrawing.h"
#include "interchange/dxf/DxfShapes.h"
#include "platform/Text.h"

struct DxfLook {
  ColorRef color = 0;
  float width = 1;  // page units, whatever the drawing's scale
  int dashStyle = 0;
  QString layer = {};
};

// A line, or paragraphs. Lengths are the drawing's, y upwards.
struct DxfLabel {
  QString text;
  Font font = {};
  double height = 1;  // of capitals
  QPointF at = {};    // of the baseline
  QPointF way{1, 0};  // to the right, of length 1
  TextAlign align = TextAlign::Near;
  // Which of the lines stands there.
  TextAlign line = TextAlign::Near;
  double lineHeight = 0;
  // Where lines break; 0 where only the text says so.
  double width = 0;
};

struct DxfDimension {
  QPointF from;
  QPointF to;
  // The line runs through there, in that direction.
  QPointF at;
  QPointF way;
  QString text;
};

// One thing to see, where it lies in the drawing.
struct DxfPiece {
  DxfLook look = {};
  DxfFigure figure = {};
  std::optional<DxfLabel> label = {};
  std::optional<DxfDimension> dimension = {};
  std::optional<int> patternKind = {};
};

// Entities as they lie in the drawing, blocks put in their places.
std::vector<DxfPiece> CollectDxfPieces(const DxfFile& file, DrawingNotes& notes);
