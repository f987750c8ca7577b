#pragma once

#include <array>
#include <vector>

// Lengths of dashes and gaps by m_dashStyle, in pen widths. The first is a solid line.
const std::array<std::vector<float>, 22>& DashStyles();
