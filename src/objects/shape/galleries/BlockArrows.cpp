#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/outlines/ArrowOutlines.h"

namespace {

constexpr ShapePaint kPaint{.blendsOutlines = false};

constexpr ShapeRow Arrow(int kind, const char* name, float adjust1, float adjust2, AdjustLimits limits = {}) {
  return {kind, name, {adjust1, adjust2}, AddBlockArrowPath, limits, kPaint};
}

constexpr AdjustLimits kHalves{.most1 = 0.5f, .most2 = 0.5f};
constexpr AdjustLimits kBent{.most1 = 0.3f, .least2 = 0.6f, .most2 = 0.9f};
constexpr AdjustLimits kHooked{.most1 = 0.3f, .least2 = 0.5f};

constexpr std::array<ShapeRow, 28> kRows{{
    Arrow(1, "Right arrow", 0.25f, 0.25f, kHalves),
    Arrow(2, "Slanted arrow", 0.25f, 0.25f, kHalves),
    Arrow(3, "Left-right arrow", 0.25f, 0.6f, {.most1 = 0.5f, .least2 = 0.5f}),
    Arrow(4, "Up-down arrow", 0.25f, 0.6f, {.most1 = 0.5f, .least2 = 0.5f}),
    Arrow(5, "Right callout", 0.35f, 0.65f, {.most1 = 0.4f, .least2 = 0.5f}),
    Arrow(6, "Left-right callout", 0.35f, 0.65f),
    Arrow(7, "Three-way arrow", 0.35f, 0.75f, {.most1 = 0.4f, .least2 = 0.5f}),
    Arrow(8, "Four-way callout", 0.5f, 0.5f, {.most1 = 0.4f, .most2 = 0.5f}),
    Arrow(9, "Striped arrow", 0.35f, 0.35f),
    Arrow(10, "Notched arrow", 0.35f, 0.35f),
    Arrow(11, "Chevron", 0.25f, 0.65f),
    Arrow(12, "Barbed arrow", 0.25f, 0.65f),
    Arrow(13, "Rising arrow", 0.2f, 0.8f, {.most1 = 0.3f}),
    {14, "Turn arrow", {.shapeFlag = 0}, AddBlockArrowPath, {}, kPaint},
    Arrow(15, "Bent-up arrow", 0.15f, 0.65f, kBent),
    Arrow(16, "Left-up arrow", 0.15f, 0.65f, kBent),
    Arrow(17, "Hooked arrow", 0.2f, 0.75f, kHooked),
    Arrow(18, "Sweeping arrow", 0.2f, 0.75f, kHooked),
    Arrow(19, "Double up arrow", 0.15f, 0.85f),
    Arrow(20, "Circular arrow", 0.15f, 0.15f),
    Arrow(21, "Line arrow", 0.15f, 0.15f, kHalves),
    Arrow(22, "Swallow-tailed arrow", 0.7f, 0.7f),
    Arrow(23, "Fletched arrow", 0.7f, 0.7f),
    Arrow(24, "Swept arrow", 0.7f, 0.7f),
    Arrow(25, "Arrow ring", 0.5f, 0.5f),
    Arrow(26, "Swirling ring", 0.85f, 0.85f),
    Arrow(27, "Recycling, striped", 0.85f, 0.85f),
    Arrow(28, "Recycling", 0.85f, 0.85f),
}};

}  // namespace

std::span<const ShapeRow> BlockArrows() { return kRows; }
