#pragma once

#include <random>

#include "app/MainFrame.h"

// Takes up any mouse tool, or whatever a gallery offers to draw.
void TakeAnyTool(CMainFrame& frame, std::mt19937& random);
