#pragma once

#include <array>
#include <vector>

constexpr int kDashStyleCount = 22;
// Lengths of dashes and gaps by m_dashStyle, in pen widths. The first is a solid line.
const std::array<std::vector<float>, kDashStyleCount>& DashStyles();
