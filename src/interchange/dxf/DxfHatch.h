#pragma once

#include <QPainterPath>

#include "interchange/dxf/DxfFile.h"

struct DxfHatch {
  QPainterPath outline;
  bool isSolid = false;
  // Of a hatch that isn't solid: the page's pattern that comes nearest to its lines.
  int patternKind = 0;
};

DxfHatch ReadDxfHatch(const DxfEntity& hatch);
