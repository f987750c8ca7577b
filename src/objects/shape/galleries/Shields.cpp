#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/outlines/ShieldOutlines.h"

namespace {

constexpr ShapeRow Shield(int kind, const char* name, float adjust1, float adjust2) {
  return {kind, name, {adjust1, adjust2}, AddShieldPath, {}, {.blendsOutlines = false}};
}

constexpr std::array<ShapeRow, 16> kRows{{
    Shield(1, "Shield1", 0.2f, 0.8f),
    Shield(2, "Shield2", 0.2f, 0.85f),
    Shield(3, "Shield3", 0.75f, 0.85f),
    Shield(4, "Shield4", 0.75f, 0.85f),
    Shield(5, "Shield5", 0.8f, 0.8f),
    Shield(6, "Shield6", 0.65f, 0.65f),
    Shield(7, "Shield7", 0.2f, 0.85f),
    Shield(8, "Shield8", 0.15f, 0.85f),
    Shield(9, "Shield9", 0.8f, 0.65f),
    Shield(10, "Shield10", 0.15f, 0.85f),
    Shield(11, "Shield11", 0.65f, 0.65f),
    Shield(12, "Shield12", 0.3f, 0.95f),
    Shield(13, "Shield13", 0.8f, 0.65f),
    Shield(14, "Shield14", 0.15f, 0.6f),
    Shield(15, "Shield15", 0.65f, 0.45f),
    Shield(16, "Shield16", 0.3f, 0.45f),
}};

}  // namespace

std::span<const ShapeRow> Shields() { return kRows; }
