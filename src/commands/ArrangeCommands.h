#pragma once

#include "view/Command.h"

// Stacking order, alignment, sizes, groups and locks.
std::span<const Command> ArrangeCommands();
