#pragma once

#include "platform/Pen.h"

constexpr int kLastArrowStyle = 6;
// Styles: 1 none, 2 filled, 3 hollow, 4 notched, 5 bulging, 6 round. Sizes in pen widths.
struct ArrowheadStyle {
  bool m_startArrowOn = false;
  bool m_endArrowOn = false;
  int m_startArrowStyle = 1;
  int m_endArrowStyle = 1;
  int m_startArrowWidth = 4;
  int m_startArrowLength = 8;
  int m_endArrowWidth = 4;
  int m_endArrowLength = 8;

  bool operator==(const ArrowheadStyle&) const = default;
};

// In place of the pen's own caps.
void AddArrowheads(Pen& pen, const ArrowheadStyle& arrows);
