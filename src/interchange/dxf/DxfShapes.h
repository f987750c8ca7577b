#pragma once

#include <QPainterPath>

#include "interchange/dxf/DxfFile.h"

// The outlines of entities in the drawing's own units, y upwards. Empty for entities that are none.
QPainterPath DxfOutline(const DxfEntity& entity);
// The areas of a hatch.
QPainterPath DxfHatchOutline(const DxfEntity& hatch);
