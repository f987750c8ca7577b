#include "objects/connector/DimensionLines.h"

namespace {

using enum DimensionForm;
using enum DimensionText;

constexpr ConnectorKind Kind(int number) { return static_cast<ConnectorKind>(number); }

constexpr DimensionRow kRows[] = {
    {.kind = Kind(119), .name = "Length", .form = Ticked, .startArrow = 3, .endArrow = 3, .text = AlongLine},
    {.kind = Kind(120), .name = "Length", .form = Ticked, .startArrow = 3, .endArrow = 3, .text = AlongLine},
    {.kind = Kind(121), .name = "Length", .form = Sideways, .startArrow = 3, .endArrow = 3},
    {.kind = Kind(122), .name = "Height", .form = Upright, .startArrow = 3, .endArrow = 3, .text = Upward},
    {.kind = Kind(123), .name = "Gap 1", .form = Sideways, .startArrow = 1, .endArrow = 3, .isOutside = true},
    {.kind = Kind(124),
     .name = "Gap 2",
     .form = Upright,
     .startArrow = 1,
     .endArrow = 3,
     .text = Upward,
     .isOutside = true},
    {.kind = Kind(125), .name = "Gap 3", .form = Gap, .startArrow = 0, .endArrow = 3, .text = AlongLine},
    {.kind = Kind(126), .name = "Radius1", .form = Leader, .startArrow = 3, .endArrow = 1, .prefix = u"R"},
    {.kind = Kind(127),
     .name = "Radius2",
     .form = Plain,
     .startArrow = 1,
     .endArrow = 3,
     .text = AlongLine,
     .prefix = u"R"},
    {.kind = Kind(128), .name = "Radius3", .form = Shoulder, .startArrow = 3, .endArrow = 1, .prefix = u"R"},
    {.kind = Kind(129),
     .name = "Diameter1",
     .form = Leader,
     .startArrow = 3,
     .endArrow = 1,
     .prefix = u"\u00D8"},
    {.kind = Kind(130),
     .name = "Diameter2",
     .form = Plain,
     .startArrow = 3,
     .endArrow = 3,
     .text = AlongLine,
     .prefix = u"\u00D8"},
    {.kind = Kind(131),
     .name = "Diameter3",
     .form = Shoulder,
     .startArrow = 3,
     .endArrow = 3,
     .prefix = u"\u00D8"},
    {.kind = Kind(132), .name = "Angle1", .form = Arc, .startArrow = 3, .endArrow = 3},
    {.kind = Kind(133), .name = "Angle2", .form = Arc, .startArrow = 3, .endArrow = 3, .hasTicks = true},
    {.kind = Kind(134),
     .name = "Angle3",
     .form = Arc,
     .startArrow = 1,
     .endArrow = 3,
     .isOutside = true,
     .hasTicks = true},
    {.kind = Kind(135), .name = "Height", .form = Offset, .startArrow = 3, .endArrow = 3, .text = Upward},
    {.kind = Kind(136), .name = "Length", .form = Offset, .startArrow = 3, .endArrow = 3},
    {.kind = Kind(137), .name = "Width", .form = Offset, .startArrow = 3, .endArrow = 3, .text = AlongLine},
    {.kind = Kind(138), .name = "Custom1", .form = Offset, .startArrow = 3, .endArrow = 3, .text = AlongLine},
    {.kind = Kind(139), .name = "Custom2", .form = Offset, .startArrow = 3, .endArrow = 3, .text = AlongLine},
};

}  // namespace

std::span<const DimensionRow> DimensionRows() { return kRows; }

const DimensionRow* FindDimensionRow(ConnectorKind kind) {
  return IsDimension(kind)
             ? &kRows[static_cast<size_t>(kind) - static_cast<size_t>(ConnectorKind::FirstDimension)]
             : nullptr;
}
