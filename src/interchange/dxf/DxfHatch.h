#pragma once

#include <QPainterPath>

#include "interchange/dxf/DxfFile.h"

struct DxfHatch {
  QPainterPath outline;
  bool isSolid = false;
  // Else that of the page which comes nearest.
  int patternKind = 0;
};

DxfHatch ReadDxfHatch(const DxfEntity& hatch);
