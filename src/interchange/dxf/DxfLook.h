#pragma once

#include "interchange/dxf/DxfPieces.h"

// Colour, width and dashes of an entity: its own, those of its layer or those of the block that shows it.
DxfLook DxfLookOf(const DxfEntity& entity, const DxfLayer& layer, const DxfLook& block);
// One of the format's numbered colours.
ColorRef DxfColor(int number);
