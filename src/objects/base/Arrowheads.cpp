/*
 * Sets the caps and arrow shapes at both ends of a pen from an object's arrow settings.
 * AddArrowheads hands each end to SetArrow, which looks the style up in a table and replaces what
 * the pen had there.
 */
#include "objects/base/Arrowheads.h"

#include <array>

namespace {

struct ArrowRow {
  LineCap cap = LineCap::Flat;
  bool isFilled = true;
  // The notch as a share of the length or width that SetArrow is given: with 9, style 4 gives 3
  // and style 5 gives -4.5.
  float inset = 0;
};

// By style.
constexpr std::array<ArrowRow, kLastArrowStyle + 1> kArrows{{{},
                                                             {},
                                                             {LineCap::Arrow, true},
                                                             {LineCap::Arrow, false},
                                                             {LineCap::Arrow, true, 1 / 3.f},
                                                             {LineCap::Arrow, true, -0.5f},
                                                             {LineCap::RoundAnchor}}};

// The notch follows the length of a start and the width of an end.
void SetArrow(LineCap& cap, ArrowShape& shape, int style, int width, int length, int notched) {
  // Styles outside the table fall back to the flat cap of row 0, so the index stays in range.
  const ArrowRow& row = kArrows[style > 0 && style < static_cast<int>(kArrows.size()) ? style : 0];
  cap = row.cap;
  shape = {static_cast<float>(width), static_cast<float>(length), static_cast<float>(notched) * row.inset,
           row.isFilled};
}

}  // namespace

void AddArrowheads(Pen& pen, const ArrowheadStyle& arrows) {
  SetArrow(pen.startCap, pen.startArrow, arrows.m_startArrowStyle, arrows.m_startArrowWidth,
           arrows.m_startArrowLength, arrows.m_startArrowLength);
  // With a width of 6 and a length of 9, style 4 has a notch of 2 here and one of 3 at the start.
  SetArrow(pen.endCap, pen.endArrow, arrows.m_endArrowStyle, arrows.m_endArrowWidth, arrows.m_endArrowLength,
           arrows.m_endArrowWidth);
}
