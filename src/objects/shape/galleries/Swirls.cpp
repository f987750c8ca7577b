#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/outlines/SwirlOutlines.h"

namespace {

constexpr ShapeRow Swirl(int kind, const char* name, float adjust1, float adjust2, Point size = {},
                         AdjustLimits limits = {}) {
  return {kind,         name,   {adjust1, adjust2},
          AddSwirlPath, limits, {.takesPattern = false, .blendsOutlines = false},
          size};
}

constexpr std::array<ShapeRow, 28> kRows{{
    Swirl(1, "Thick spiral", 0.75f, 0.5f),
    Swirl(2, "Growing spiral", 0.2f, 0.8f),
    Swirl(3, "Open spiral", 0.95f, 0.5f),
    Swirl(4, "Curl", 0.85f, 0.75f),
    Swirl(5, "Crescent swoosh", 0.45f, 0.65f),
    Swirl(6, "Hook", 1, 1),
    Swirl(7, "Thin spiral", 0.15f, 0.45f),
    Swirl(8, "Falling hook", 0.55f, 1),
    Swirl(9, "Drop", 0.55f, 0.3f),
    Swirl(10, "Thin hook", 0.7f, 1),
    Swirl(11, "Thin arc", 0.7f, 0.9f),
    Swirl(12, "Wave", 1, 0.8f),
    Swirl(13, "Crescent", 0.65f, 0.75f),
    Swirl(14, "Rising swoosh", 0.4f, 0.25f),
    Swirl(15, "Paisley", 0.55f, 0.3f),
    Swirl(16, "Wing", 1, 0.8f),
    Swirl(17, "Flame", 1, 0.5f),
    Swirl(18, "Tailed curl", 1, 0.5f),
    Swirl(19, "Ornate curl", 0.7f, 0.5f, {}, {.least1 = 0.5f, .most2 = 0.6f}),
    Swirl(20, "Rising hook", 0.9f, 0.25f),
    Swirl(21, "Spiral wave", 0.4f, 0.6f),
    Swirl(22, "S-scroll", 0.8f, 0.8f),
    Swirl(23, "Tapered arc", 0.4f, 0.5f),
    Swirl(24, "Lily", 0.35f, 0.5f),
    Swirl(25, "Thin curl", 1, 0.5f),
    Swirl(26, "Double curl", 0.5f, 0.75f),
    Swirl(27, "Ornate scroll", 0.45f, 0.85f),
    Swirl(28, "", 0.4f, 0.6f),
}};

}  // namespace

std::span<const ShapeRow> Swirls() { return kRows; }
