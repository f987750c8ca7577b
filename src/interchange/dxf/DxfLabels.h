#pragma once

#include "interchange/dxf/DxfPieces.h"

// Texts of a drawing, each where its entity stands in it. Nothing for one that says nothing.
std::optional<DxfLabel> DxfLineLabel(const DxfEntity& entity, const DxfFile& file);
std::optional<DxfLabel> DxfParagraphLabel(const DxfEntity& entity, const DxfFile& file);
// The same inside a block that is shown elsewhere.
DxfLabel PlacedLabel(DxfLabel label, const QTransform& place);

std::optional<DxfDimension> DxfStraightDimension(const DxfEntity& entity);
