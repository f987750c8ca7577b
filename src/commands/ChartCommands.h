#pragma once

#include "view/Command.h"

// Business charts.
std::span<const Command> ChartCommands();
